#pragma once
// What the castle's popup shows: the lord's rank and limits, and some facts about the current holding.

#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Common/Record.h"

class Json;

struct LordInfoData
{
    explicit LordInfoData(const Json& reply);
    static ArmUnitTypeData ReadArmUnitList(const Json& reply);

    // How many heroes the player can hire, including the extra places that were bought in the shop.
    int HiringHeroMaxCount() const;
    std::string TerritoryName() const { return FormatText(m_TerritoryNameValue); }
    std::string KingdomLandAddress() const;

    std::string m_LordName;
    std::string m_GuildName;
    int64_t m_RankingID = 0; // the lord's rank; below 1 for none
    int64_t m_RankingPoint = 0;
    int m_ReputationValue = 0;
    int m_ConstructionMaxCount = 0;
    int m_TechResearchMaxCount = 0;
    int m_HiringHeroCurrCount = 0;
    int m_HiringHeroLineCount = 0;
    int m_KingdomResvilCurrCount = 0;
    int m_KingdomResvilMaxCount = 0;
    int m_KingdomSettleCurrCount = 0;
    int m_KingdomSettleMaxCount = 0;
    int m_KingdomShrineCurrCount = 0;

    std::string m_TerritoryNameValue;
    int m_WorldAddress = 0;
    int64_t m_KingdomAddress = 0;
    int m_KingdomLandID = 0;
    int64_t m_TerritoryCurrProsperity = 0;
    int m_TerritoryWallHitPoint = 0;
    int m_TerritoryHeroAllCount = 0;
    int m_TerritoryHeroMovableCount = 0;
    ArmUnitTypeData m_ArmUnitTypeData; // the holding's units, counted by army section
};
