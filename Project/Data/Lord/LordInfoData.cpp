#include "Project/Data/Lord/LordInfoData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"

LordInfoData::LordInfoData(const Json& reply) : m_ArmUnitTypeData(ReadArmUnitList(reply))
{
    READ_FIELDS(TableRow(reply), m_LordName, m_GuildName, m_RankingID, m_RankingPoint, m_ReputationValue,
                m_ConstructionMaxCount, m_TechResearchMaxCount, m_HiringHeroCurrCount, m_HiringHeroLineCount,
                m_KingdomResvilCurrCount, m_KingdomResvilMaxCount, m_KingdomSettleCurrCount, m_KingdomSettleMaxCount,
                m_KingdomShrineCurrCount, m_TerritoryNameValue, m_WorldAddress, m_KingdomAddress, m_KingdomLandID,
                m_TerritoryCurrProsperity, m_TerritoryWallHitPoint, m_TerritoryHeroAllCount,
                m_TerritoryHeroMovableCount);
}

ArmUnitTypeData LordInfoData::ReadArmUnitList(const Json& reply)
{
    ArmUnitTypeData army;
    for (const Json& units : reply.GetList("ArmUnitList"))
        army.SetArmUnitData(units.GetInt("UnitType"), units.GetLong("UnitCount"));
    return army;
}

int LordInfoData::HiringHeroMaxCount() const
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return FloorToInt(m_HiringHeroLineCount +
                      (holding ? holding->GetItemUsingCount(GLEnum::ShopItemType::HiringHeroLineCount) : 0));
}

std::string LordInfoData::KingdomLandAddress() const
{
    return StringUtil::GetKingdomLandAddressString(m_WorldAddress, m_KingdomAddress, m_KingdomLandID);
}
