#pragma once
// One land of a kingdom's map with its holder. The player's own holdings are listed as such lands too, and each march
// keeps a copy of the two between which it runs.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

#include <climits>
#include <set>

struct ArmCorpsData;
struct HeroUnitData;

bool IsArmyBaseLand(GLEnum::KingdomLandType type);

// Which kingdom. IDs are what requests name, addresses what players see.
struct KingdomHeader
{
    std::string Name() const { return FormatText(m_NameValue); }

    int m_WorldID = 0;
    int m_WorldAddress = 0;
    int64_t m_KingdomID = 0;
    int64_t m_KingdomAddress = 0;
    std::string m_NameValue;
    // Of the lord of its shrine. Known of the kingdom that is shown, and of the current holding's.
    float m_KingdomTaxRate = 0;
    std::string m_KingdomNotice;
};

struct KingdomLandData : std::enable_shared_from_this<KingdomLandData>
{
    KingdomLandData();
    virtual ~KingdomLandData();

    bool IsTerritory() const { return m_LandType == GLEnum::KingdomLandType::Territory; }
    bool IsShrine() const { return m_LandType == GLEnum::KingdomLandType::Shrine; }
    bool IsMilitaryGarrison() const { return m_LandType == GLEnum::KingdomLandType::MilitaryGarrison; }
    bool IsCrack() const;
    bool IsResourceVil() const;
    bool IsArmyBase() const { return IsArmyBaseLand(m_LandType); }

    bool IsEmpty() const { return m_UserID == -1; }
    // A town, shrine or garrison with a holder: whoever moves against it loses his shield.
    bool IsHeldByLord() const { return (IsTerritory() || IsShrine() || IsMilitaryGarrison()) && !IsEmpty(); }
    bool IsMine() const;
    bool IsPrimaryTerritory() const;
    bool IsUserGuildBankruptcy() const { return m_UserGuildBankruptcy > 0; }
    // Whether the current holding lies in the same world, in the same kingdom, on this land; false without one.
    bool IsCurrentWorld() const;
    bool IsCurrentKingdom() const;
    virtual bool IsCurrentTerritory() const;
    bool IsSameKingdom(const Ptr<KingdomLandData>& targetLand) const;
    bool IsSameTerritory(const Ptr<KingdomLandData>& targetLand) const;

    std::string LandName() const { return FormatText(m_LandNameValue); }
    std::string TerritoryName() const { return FormatText(m_TerritoryNameValue); }
    // A town or a shrine goes by the name that its holder gave it.
    std::string LandNameForUI() const;
    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    virtual std::string AddrString() const;
    // To a name that a player typed.
    void Rename(const std::string& territoryName);

    // The shield.
    void SetState(GLEnum::KingdomLandState state, DateTime startTime, int64_t durationTime);
    float ProgressValue() const;
    int64_t RemainingSeconds() const;
    bool IsNormalState() const { return RemainingSeconds() <= 0; }
    // Each frame on the map: a shield that has run out asks the server how the land stands now.
    void Update();
    // The shield is down by the player's own clock, or before its time.
    void DoManualComplete();
    void DoManualImmediateComplete();

    // The time in which the holding may not take a new shield.
    float RestrictProgressValue() const;
    int64_t RestrictRemainingSeconds() const;
    bool IsRestrictProtect() const { return RestrictProgressValue() < 1; }

    int DispatchedCount() const { return int(m_DispathedArmUnitDict.Count()); }
    int64_t DispatchedUnitCount() const;
    int FreeCorpsCount() const { return std::max(m_CorpsMaxCount - int(m_CorpsIDs.size()), 0); }
    bool IsPatrolHero(int64_t hiredID) const;
    bool IsDeployedHero(int64_t hiredID) const;
    bool IsHeroTrainingHiredID(int64_t hiredID) const { return m_HeroTrainingHiredID == hiredID; }

    // In the order that the player has chosen for lists of lands.
    int CompareTo(const KingdomLandData& other) const;
    bool Equals(const KingdomLandData& other) const { return m_TerritoryID == other.m_TerritoryID; }
    int GetHashCode() const { return int(m_TerritoryID ^ (m_TerritoryID >> 32)); }

    KingdomHeader m_Kingdom;
    GLEnum::KingdomLandIndex m_LandIndex{};
    GLEnum::KingdomLandType m_LandType{};
    std::string m_LandNameValue;
    int m_AddrX = 0;
    int m_AddrY = 0;
    int m_Value1 = -1; // of an abandoned town: how often it may be attacked

    int64_t m_UserID = 0; // -1 for nobody
    std::string m_UserNickName;
    int m_MarkID = -1;
    int m_MarkColorID = -1;
    int m_FlagID = -1;
    int m_FlagColorID = -1;
    int64_t m_UserGuildID = 0; // -1 for none
    std::string m_UserGuildName;
    int m_UserGuildMarkID = 0;
    int m_UserGuildBankruptcy = 0;
    int m_UserGuildBuildingType = 0; // the guild's statue; -1 for none
    int m_ReputationValue = 0;
    int64_t m_ReputationNameFmID = 0;
    // Of a copy in a march or a list only the screen that shows it learns more.
    mutable GLEnum::FamilyState m_FamilyState{};

    int64_t m_TerritoryID = 0;
    std::string m_TerritoryNameValue;
    int64_t m_LordHeroHiredID = 0;
    Ptr<HeroUnitData> m_LordHeroData;
    DateTime m_RestrictStartTime;
    DateTime m_OccupyStartTime;
    GLEnum::KingdomLandState m_LandState{}; // Abnormal under a shield
    DateTime m_StateStartTime;
    int64_t m_StateDurationTime = 0;

    // Known of the player's own holdings only.
    int m_BuildingCount = 0;
    int m_DrillCount = 0;
    int m_TradeCount = 0;
    int m_TradePossibleCount = 0;
    double m_GoodsCount = 0;
    int m_ItemStorageCount = 0;
    std::set<int64_t> m_CorpsIDs; // of the corps there, and of those that are moving there
    int m_CorpsMaxCount = INT_MAX;
    Ptr<ArmCorpsData> m_ArmCorpsData;                    // the garrison, never none
    OrderedMap<int64_t, int64_t> m_DispathedArmUnitDict; // units by the hired ID of the hero who brought them
    std::vector<int64_t> m_HeroPatrolList;
    OrderedMap<GLEnum::BuildingType, int64_t> m_DeployHeroDataDict;
    int64_t m_HeroTrainingHiredID = -1;

private:
    bool HasShieldRunOut() const { return m_LandState == GLEnum::KingdomLandState::Abnormal && IsNormalState(); }

    double m_NextCheckTime = 0; // on the real clock; never while a check is out
};
