#pragma once
// The army-base map of the world that was read last: its lands, the ways out at its edges, and what its capital's lord
// has decreed.

#include "Project/Data/Kingdom/KingdomLandData.h"

class TerritoryData;
struct ArmyBaseCodeData;

// Who occupies an army base, and with what.
struct ArmyBaseOccupation
{
    bool IsGuild() const { return m_GuildID != -1; }
    std::string GuildPositionName() const { return FormatText(m_GuildPositionFmID); }

    int64_t m_GuildID = -1;
    std::string m_GuildName;
    int64_t m_GuildRanking = 0;
    int m_GuildMarkID = 0;
    int m_LordHeroID = -1;
    int m_LordMarkID = -1;
    int m_LordMarkColorID = -1;
    int m_LordFlagID = -1;
    int m_LordFlagColorID = -1;
    std::string m_GuildPositionFmID;
    int m_LordCorpsFlagID = 0;
    int m_OccupiedPct = 0;
    int64_t m_UnitCount = 0;
    int m_CorpsCount = 0;
    double m_FoodCount = 0;
    bool m_HeroInBaseFlag = false; // the player has heroes there
};

// Its lord is the land's holder: m_UserID, m_UserNickName, m_LordHeroData.
struct ArmyBaseLandData : KingdomLandData, ArmyBaseOccupation
{
    // The capital's name follows from the world.
    void Place(const KingdomHeader& map, GLEnum::KingdomLandIndex landID, GLEnum::KingdomLandType landType);

    int WorldID() const { return m_Kingdom.m_WorldID; }
    int LandID() const { return int(m_LandIndex); }
    std::string ArmyBaseKey() const;
    // Its row of the table, or none.
    Ptr<ArmyBaseCodeData> CodeData() const;
    int UIX() const;
    int UIY() const;

    bool HasRouteFrom(const TerritoryData& base) const;
    bool IsCurrBase() const;
    bool IsCurrentTerritory() const override;
    GLEnum::ArmyBaseLandHoldingType ArmyBaseLandHoldingType() const;
    std::string CapitalName() const { return FormatText(m_CapitalNameFmID); }
    std::string AddrString() const override;

    int CompareTo(const ArmyBaseLandData& other) const;
    bool Equals(const ArmyBaseLandData& other) const;
    int GetHashCode() const { return int(unsigned(WorldID()) << 8) ^ LandID(); }

    std::string m_CapitalNameFmID;
    mutable int m_CurrectTapIndex = 0; // the tab that its row in the list of holdings shows
};

struct ArmyBaseData
{
    using Land = Ptr<ArmyBaseLandData>;

    // The capital's; -1 without one.
    int CurrBaseWorldID() const;
    int64_t KingdomID() const;

    // A whole map, in place of the last. Of a repeated land the first stays.
    void SetLands(const std::vector<Land>& lands);
    // Takes over who occupies the land now. False when the map doesn't have it.
    bool UpdateArmyBaseData(const ArmyBaseLandData& land);
    // Asks for one land again, if its world is the one that is shown.
    void CheckUpdateArmyBaseLandData(int worldID, int64_t territoryID) const;

    // Misses are silent.
    Land GetArmyBaseData(int worldID, int landID) const;
    Land GetArmyBaseData(int64_t territoryID) const;
    Land GetCurrArmyBaseData() const;
    // Sorted. Without a guild, `myGuild` gives the lands that nobody occupies.
    std::vector<Land> GetArmyBaseDataList(bool myGuild = false) const;
    // A land for one of the player's army bases, made without the map.
    static Land GetCurrArmyBaseLandData(const TerritoryData& holding);

    bool IsTargetLand() const { return m_TargetLandIndex != -1; }
    void ResetTargetLandIndex() const { m_TargetLandIndex = -1; }

    std::string m_KingdomNotice;
    float m_ArmyBaseTaxRate = 0;
    float m_ResourceDecrease = 0;
    int m_PublicSecurity = 0;
    Land m_CapitalLandData;
    // Where the routes lead that leave the map; -1 for nowhere.
    int m_LeftWorldID = -1;
    int m_LeftLandID = -1;
    int m_RightWorldID = -1;
    int m_RightLandID = -1;
    mutable int m_TargetLandIndex = -1; // the land to look at when the map next opens

private:
    Store<std::string, ArmyBaseLandData> m_ArmyBaseLandDict;
};
