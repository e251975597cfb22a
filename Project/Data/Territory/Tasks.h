#pragma once
// The timed tasks of a holding, such as a construction. When the time of a task is over, TerritoryData::Update ends the
// task or asks the server for the result.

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

// A task in the list that the quick button opens.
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
    // From 0 to 1. It is 1 if the task isn't running.
    virtual float ProgressValue() const;
    int64_t RemainingSeconds() const { return SecondsLeft(ProgressValue(), m_ReqTime); }
    DateTime End() const { return m_StartTime.AddSeconds(double(m_ReqTime)); }
    // Whether `TerritoryData::Update` must act now because the task's time is over.
    virtual bool IsDue() const { return IsRunning() && RemainingSeconds() <= 0; }
    // These end the task without asking the server. `DoManualComplete` does nothing while the task has time left.
    void DoManualComplete();
    virtual void DoManualImmediateComplete();

    std::string GetTaskRemainingTime() const override;
    float GetTaskProgressValue() const override { return ProgressValue(); }

    HoldingRef m_TerritoryData;
    GLEnum::BuildingStatus m_Status = GLEnum::BuildingStatus::Building;
    DateTime m_StartTime;
    int64_t m_ReqTime = 0;             // seconds
    bool m_IsCheckingComplete = false; // the server is being asked whether the task has ended
};

// A building plot in a holding. The status and the times are those of the last construction there.
struct TerritoryLandData : TimedTask
{
    bool Holds(GLEnum::BuildingType type) const;
    bool IsLordsSeat() const;
    // The completed level, which is one lower than m_BuildingLevel during a construction.
    int ActualLevel() const { return m_BuildingLevel - IsRunning(); }
    bool IsBuildingMaxLevel() const;
    // Whether the holding has enough gold, food, wood and iron for the next level of this building.
    bool CheckBuildingResources(const BuildingData& building) const;

    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;
    std::string GetTaskDescriptionWithTitle() const;

    GLEnum::TerritoryLandIndex m_LandIndex{};
    GLEnum::TerritoryLandType m_LandType{};
    Ptr<BuildingData> m_BuildingData; // null on an empty land
    int m_BuildingLevel = 0;          // during a construction, the level being built
    int64_t m_HiredID = -1;           // the hero deployed here
    DateTime m_DeployTime;
    mutable bool m_IsRuinShown = false; // whether the ruin of a demolished building has been shown
};

// A building that affects a holding, but isn't on one of its lands.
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
    // A completed drill is due as long as the number of units is unsure.
    bool IsDue() const override { return IsRunning() ? TimedTask::IsDue() : m_IsCountUnsure; }
    void DoManualImmediateComplete() override;
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;

    Ptr<ArmUnitData> m_UnitData;
    int64_t m_DrillCount = 0;
    // The last request about this drill has failed. If another reply has already contained the new units, they are
    // counted twice until the server tells their number.
    bool m_IsCountUnsure = false;
};

struct HeroHealingData : TimedTask
{
    void DoManualImmediateComplete() override;
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;

    int64_t m_HealingID = 0;
    Ptr<HeroUnitData> m_HeroData;
};

// A caravan. It waits until the receiver accepts it. Then its status becomes `Completed`, and the task counts down the
// time until the next trade.
struct TradeData : TimedTask
{
    float ProgressValue() const override;
    // Whether the next trade can begin. Always false in the holding that receives the caravan.
    bool IsDue() const override;
    void DoManualImmediateComplete() override;
    std::string GetTaskTitle() const override { return {}; }
    std::string GetTaskDescription() const override;

    int64_t m_TradeID = 0;
    int64_t m_STerritoryID = 0; // the sender
    int64_t m_RTerritoryID = 0; // the receiver
};

// A shop item in use. It lasts for `m_ReqTime` seconds, or permanently if that is 0.
struct ItemUsingData : TimedTask
{
    bool IsDue() const override { return m_ReqTime > 0 && RemainingSeconds() <= 0; }
    void DoManualImmediateComplete() override;
    bool Is(GLEnum::ShopItemType type) const;
    // Whether the item was bought for a period, and not permanently.
    bool IsTimed() const;
    // The price of buying the item once more.
    int64_t ItemPayCount() const;
    std::string GetTaskTitle() const override;
    std::string GetTaskDescription() const override;

    int64_t m_ItemUsingID = 0;
    Ptr<ShopItemData> m_ShopItemData; // null if the shop's table no longer contains the item
    double m_ItemCount = 0;
};

// A message with which a shrine advertises its kingdom. The player pays to show it for some time. `IsPromotion` stays
// true even after that time.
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
    // How many free town sites, towns, garrisons and players the shrine's kingdom has.
    int m_EmptyTerrCount = 0;
    int m_OccupyTerrCount = 0;
    int m_OccupyGarrisonCount = 0;
    int m_OccupyUserCount = 0;
};
