#pragma once
// One land of a kingdom's map, with the player who holds it.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Patience.h"
#include "Project/Data/Common/Record.h"

#include <climits>
#include <set>

struct ArmCorpsData;
struct HeroUnitData;

bool IsArmyBaseLand(GLEnum::KingdomLandType type);

// Identifies a kingdom. Most requests use the IDs; players see the addresses.
struct KingdomHeader
{
    std::string Name() const { return FormatText(m_NameValue); }

    int m_WorldID = 0;
    int m_WorldAddress = 0;
    int64_t m_KingdomID = 0;
    int64_t m_KingdomAddress = 0;
    std::string m_NameValue;
    // The lord of the kingdom's shrine sets the tax rate and the notice. They are known only for the kingdom that is
    // shown, and for the kingdom of the current holding.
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
    // Whether this is a town, shrine or garrison that a player holds. Attacking or scouting it ends the attacker's
    // shield.
    bool IsHeldByLord() const { return (IsTerritory() || IsShrine() || IsMilitaryGarrison()) && !IsEmpty(); }
    bool IsMine() const;
    bool IsPrimaryTerritory() const;
    bool IsUserGuildBankruptcy() const { return m_UserGuildBankruptcy > 0; }
    // `IsCurrentWorld` and `IsCurrentKingdom`: whether this land is in the same world or kingdom as the current
    // holding. `IsCurrentTerritory`: whether it is the current holding. All are false if there is no current holding.
    bool IsCurrentWorld() const;
    bool IsCurrentKingdom() const;
    virtual bool IsCurrentTerritory() const;
    bool IsSameKingdom(const Ptr<KingdomLandData>& targetLand) const;
    bool IsSameTerritory(const Ptr<KingdomLandData>& targetLand) const;

    std::string LandName() const { return FormatText(m_LandNameValue); }
    std::string TerritoryName() const { return FormatText(m_TerritoryNameValue); }
    // The name to show. For a town or shrine with a holder, this is `TerritoryName`; for other lands, `LandName`.
    std::string LandNameForUI() const;
    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    virtual std::string AddrString() const;
    // Sets the holding's name. It is shown exactly as the player has typed it.
    void Rename(const std::string& territoryName);

    // Sets whether the land has a shield (`Abnormal`) or not (`Normal`), and when the shield began and how long it
    // lasts.
    void SetState(GLEnum::KingdomLandState state, DateTime startTime, int64_t durationTime);
    float ProgressValue() const;
    int64_t RemainingSeconds() const;
    bool IsNormalState() const { return RemainingSeconds() <= 0; }
    // Called each frame on the map. When a shield has expired, asks the server for the land's current state.
    void Update();
    // `DoManualComplete` removes an expired shield. `DoManualImmediateComplete` removes any shield.
    void DoManualComplete();
    void DoManualImmediateComplete();

    // For some time after `m_RestrictStartTime`, the holding can't get a shield. This is the part of that time that has
    // passed, from 0 to 1.
    float RestrictProgressValue() const;
    int64_t RestrictRemainingSeconds() const;
    bool IsRestrictProtect() const { return RestrictProgressValue() < 1; }

    int DispatchedCount() const { return int(m_DispathedArmUnitDict.Count()); }
    int64_t DispatchedUnitCount() const;
    int FreeCorpsCount() const { return std::max(m_CorpsMaxCount - int(m_CorpsIDs.size()), 0); }
    bool IsPatrolHero(int64_t hiredID) const;
    bool IsDeployedHero(int64_t hiredID) const;
    bool IsHeroTrainingHiredID(int64_t hiredID) const { return m_HeroTrainingHiredID == hiredID; }

    // Compares in the sort order that the player has chosen for lists of lands.
    int CompareTo(const KingdomLandData& other) const;
    bool Equals(const KingdomLandData& other) const { return m_TerritoryID == other.m_TerritoryID; }
    int GetHashCode() const { return int(m_TerritoryID ^ (m_TerritoryID >> 32)); }

    KingdomHeader m_Kingdom;
    GLEnum::KingdomLandIndex m_LandIndex{};
    GLEnum::KingdomLandType m_LandType{};
    std::string m_LandNameValue;
    int m_AddrX = 0;
    int m_AddrY = 0;
    int m_Value1 = -1; // for an abandoned town: how many more times it can be attacked

    int64_t m_UserID = 0; // -1 for nobody
    std::string m_UserNickName;
    int m_MarkID = -1;
    int m_MarkColorID = -1;
    int m_FlagID = -1;
    int m_FlagColorID = -1;
    int64_t m_UserGuildID = 0; // 0 or -1 for none
    std::string m_UserGuildName;
    int m_UserGuildMarkID = 0;
    int m_UserGuildBankruptcy = 0;
    int m_UserGuildBuildingType = 0; // the type of the guild's statue; 0 or -1 for none
    int m_ReputationValue = 0;
    int64_t m_ReputationNameFmID = 0;
    // Mutable, since screens change this field in a const record.
    mutable GLEnum::FamilyState m_FamilyState{};

    int64_t m_TerritoryID = 0;
    std::string m_TerritoryNameValue;
    int64_t m_LordHeroHiredID = 0;
    Ptr<HeroUnitData> m_LordHeroData;
    DateTime m_RestrictStartTime;
    DateTime m_OccupyStartTime;
    GLEnum::KingdomLandState m_LandState{}; // `Abnormal` while a shield protects the land
    DateTime m_StateStartTime;
    int64_t m_StateDurationTime = 0;

    // Known only for the player's own holdings.
    int m_BuildingCount = 0;
    int m_DrillCount = 0;
    int m_TradeCount = 0;
    int m_TradePossibleCount = 0;
    double m_GoodsCount = 0;
    int m_ItemStorageCount = 0;
    std::set<int64_t> m_CorpsIDs; // the IDs of the corps that are there or on their way there
    int m_CorpsMaxCount = INT_MAX;
    std::set<int64_t> m_CorpsFollowers; // the hired IDs of the heroes who are in a corps, except the masters
    Ptr<ArmCorpsData> m_ArmCorpsData;   // the garrison, never null
    OrderedMap<int64_t, int64_t> m_DispathedArmUnitDict; // how many units each hero has brought, by hired ID
    std::vector<int64_t> m_HeroPatrolList;
    OrderedMap<GLEnum::BuildingType, int64_t> m_DeployHeroDataDict;
    int64_t m_HeroTrainingHiredID = -1;

private:
    bool HasShieldRunOut() const { return m_LandState == GLEnum::KingdomLandState::Abnormal && IsNormalState(); }
    DateTime ShieldEnd() const { return m_StateStartTime.AddSeconds(double(m_StateDurationTime)); }

    bool m_IsCheckingComplete = false; // the server is being asked whether the shield has run out
    Patience m_Patience;
};
