#pragma once
// The army-base map that was loaded last: its lands, the routes at its edges into other worlds, and what the lord of
// its capital has decreed, such as the tax.

#include "Project/Data/Kingdom/KingdomLandData.h"

class TerritoryData;
struct ArmyBaseCodeData;

// The guild and lord who occupy an army base, and their units and food there.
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

// A land of the army-base map. The base's lord is stored as the land's holder: m_UserID, m_UserNickName,
// m_LordHeroData.
struct ArmyBaseLandData : KingdomLandData, ArmyBaseOccupation
{
    // Sets where the land is, and the name of its world's capital.
    void Place(const KingdomHeader& map, GLEnum::KingdomLandIndex landID, GLEnum::KingdomLandType landType);

    int WorldID() const { return m_Kingdom.m_WorldID; }
    int LandID() const { return int(m_LandIndex); }
    std::string ArmyBaseKey() const;
    // The land's row in the army-base table, or null.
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
    mutable int m_CurrectTapIndex = 0; // 0 or 1: the tab that TerritoryListPopup shows for this land
};

struct ArmyBaseData
{
    using Land = Ptr<ArmyBaseLandData>;

    // The IDs of the capital's world and kingdom; -1 without a capital.
    int CurrBaseWorldID() const;
    int64_t KingdomID() const;

    // Replaces the whole map. If `lands` contains a land twice, the first entry is used.
    void SetLands(const std::vector<Land>& lands);
    // Updates who occupies the land. Returns false if the map doesn't have the land.
    bool UpdateArmyBaseData(const ArmyBaseLandData& land);
    // Loads the land from the server again if its world's map is loaded, or if the army-base scene is open.
    void CheckUpdateArmyBaseLandData(int worldID, int64_t territoryID) const;

    // These return null for an unknown land, without a warning.
    Land GetArmyBaseData(int worldID, int landID) const;
    Land GetArmyBaseData(int64_t territoryID) const;
    Land GetCurrArmyBaseData() const;
    // The lands, sorted by kingdom and land ID. With `myGuild`, the list contains only the lands of the player's guild
    // or, if the player has no guild, the lands that nobody occupies.
    std::vector<Land> GetArmyBaseDataList(bool myGuild = false) const;
    // Makes a land record for one of the player's army bases. It needs only the holding, so the map needn't be loaded.
    static Land GetCurrArmyBaseLandData(const TerritoryData& holding);

    bool IsTargetLand() const { return m_TargetLandIndex != -1; }
    void ResetTargetLandIndex() const { m_TargetLandIndex = -1; }

    std::string m_KingdomNotice;
    float m_ArmyBaseTaxRate = 0;
    float m_ResourceDecrease = 0;
    int m_PublicSecurity = 0;
    Land m_CapitalLandData;
    // Where the routes at the left and right edges of the map lead; -1 without such a route.
    int m_LeftWorldID = -1;
    int m_LeftLandID = -1;
    int m_RightWorldID = -1;
    int m_RightLandID = -1;
    mutable int m_TargetLandIndex = -1; // the land that the map moves to when it next opens

private:
    Store<std::string, ArmyBaseLandData> m_ArmyBaseLandDict;
};
