#pragma once
// What runs against the clock in a holding. The server starts and changes each task; the client counts it down, and the
// holding acts when its time is up (TerritoryData::Update).

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Data/GLEnum/Lands.h"
#include "Project/Data/GLEnum/Shop.h"
#include "Project/Data/Territory/HoldingRef.h"

struct ArmUnitData;
struct BuildingData;
struct HeroUnitData;
struct ShopItemData;
struct TechnologyData;

// A line of the quick task list.
struct IQuickButtonTaskData
{
    virtual ~IQuickButtonTaskData() = default;

    virtual std::string GetTaskTitle() const = 0;
    virtual std::string GetTaskDescription() const = 0;
    virtual std::string GetTaskRemainingTime() const = 0;
    virtual float GetTaskProgressValue() const = 0;
};

struct TimedTask : IQuickButtonTaskData
{
    bool IsRunning() const { return m_Status == GLEnum::BuildingStatus::Building; }
    // From 0 to 1; 1 unless it runs.
    virtual float ProgressValue() const;
    int64_t RemainingSeconds() const { return SecondsLeft(ProgressValue(), m_ReqTime); }
    // Its time is up, and the holding has something to do about that.
    virtual bool IsDue() const { return IsRunning() && RemainingSeconds() <= 0; }
    // Ends it without the server: if its time is up, or whatever the time. Drilled units join the pool; healings,
    // caravans and boosts leave the holding.
    void DoManualComplete();
    virtual void DoManualImmediateComplete();

    std::string GetTaskRemainingTime() const override;
    float GetTaskProgressValue() const override { return ProgressValue(); }

    HoldingRef m_TerritoryData;
    GLEnum::BuildingStatus m_Status = GLEnum::BuildingStatus::Building;
    DateTime m_StartTime;
    int64_t m_ReqTime = 0;             // seconds
    bool m_IsCheckingComplete = false; // the server is being asked whether it has ended
};

// One of the twelve lands, with its building. Status and times are those of its last construction.
struct TerritoryLandData : TimedTask
{
    bool Holds(GLEnum::BuildingType type) const;
    bool IsLordsSeat() const;
    // The level that stands: one lower while it is being built.
    int ActualLevel() const { return m_BuildingLevel - IsRunning(); }
    bool IsBuildingMaxLevel() const;
    // Whether the four resources pay for this building at the land's next level.
    bool CheckBuildingResources(const BuildingData& building) const;

    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;
    std::string GetTaskDescriptionWithTitle() const;

    GLEnum::TerritoryLandIndex m_LandIndex{};
    GLEnum::TerritoryLandType m_LandType{};
    Ptr<BuildingData> m_BuildingData; // none on an empty land
    int m_BuildingLevel = 0;          // during a construction, the level being built
    int64_t m_HiredID = -1;           // the hero deployed here
    DateTime m_DeployTime;
    mutable bool m_IsRuinShown = false; // of a building that has been torn down
};

// A building that counts only in the sums over all buildings.
struct TotalLandData
{
    Ptr<BuildingData> m_BuildingData;
    int m_BuildingLevel = 0;
};

struct TechResearchData : TimedTask
{
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;
    std::string GetTaskDescriptionWithTitle() const;

    Ptr<TechnologyData> m_TechData;
};

struct ArmUnitDrillData : TimedTask
{
    void DoManualImmediateComplete() override;
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;

    Ptr<ArmUnitData> m_UnitData;
    int64_t m_DrillCount = 0;
};

struct HeroHealingData : TimedTask
{
    void DoManualImmediateComplete() override;
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;

    int64_t m_HealingID = 0;
    Ptr<HeroUnitData> m_HeroData;
};

// A caravan: under way while it runs; once `Completed`, its times are the wait until the next trade.
struct TradeData : TimedTask
{
    float ProgressValue() const override;
    // At the end of the wait, in the holding that sent it.
    bool IsDue() const override;
    void DoManualImmediateComplete() override;
    std::string GetTaskTitle() const override { return {}; }
    std::string GetTaskDescription() const override;

    int64_t m_TradeID = 0;
    int64_t m_STerritoryID = 0; // the sender
    int64_t m_RTerritoryID = 0; // the receiver
};

// A shop item in use. It lasts `m_ReqTime` seconds, or for good when that is 0.
struct ItemUsingData : TimedTask
{
    bool IsDue() const override { return m_ReqTime > 0 && RemainingSeconds() <= 0; }
    void DoManualImmediateComplete() override;
    bool Is(GLEnum::ShopItemType type) const;
    // Bought for a period, and not for good.
    bool IsTimed() const;
    // The price of buying it once more.
    int64_t ItemPayCount() const;
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;

    int64_t m_ItemUsingID = 0;
    Ptr<ShopItemData> m_ShopItemData; // none when the shop no longer knows it
    double m_ItemCount = 0;
};

// The message that a shrine shows to the world for a paid time. It stays a promotion until it is reset.
struct PromotionData
{
    bool IsPromotion() const { return !m_PromotionStartTime.IsNone(); }
    float ProgressValue() const;
    int64_t RemainingSeconds() const { return SecondsLeft(ProgressValue(), m_DurationTime); }

    void StartPromotion(std::string message);
    void EditPromotionMessage(std::string message) { m_KingdomMessage = std::move(message); }
    void AddPromotionExtension();
    void ResetPromoData();

    std::string m_KingdomMessage;
    DateTime m_PromotionStartTime;
    int64_t m_DurationTime = 0; // seconds
    // Figures of the kingdom.
    int m_EmptyTerrCount = 0;
    int m_OccupyTerrCount = 0;
    int m_OccupyGarrisonCount = 0;
    int m_OccupyUserCount = 0;
};
