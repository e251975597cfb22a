#include "Project/Data/Territory/TerritoryData.h"

#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/UserInfoData.h"

namespace
{
// Adds up the corps that are stationed here. `weigh` gets the master of a corps, and returns what to add for this
// corps.
TerritoryData::Presence CorpsPresence(const TerritoryData& holding, int64_t (*weigh)(const TerritoryHeroData&))
{
    TerritoryData::Presence presence;
    for (const Ptr<TerritoryHeroData>& master : holding.GetCorpsMasterHeroDataList())
    {
        if (master->m_TerritoryID != holding.m_TerritoryID)
            continue;
        presence.total += weigh(*master);
        if (!AllMarches().IsMovingHero(*master))
            presence.cur += weigh(*master);
    }
    return presence;
}
} // namespace

void TerritoryData::SetArmUnitCount(int unitType, int64_t count)
{
    Edit(m_ArmCorpsData)->SetArmUnitCount(unitType, count);
}

void TerritoryData::AddArmUnitCount(int unitType, int64_t count)
{
    Edit(m_ArmCorpsData)->AddArmUnitCount(unitType, count);
}

int64_t TerritoryData::GetArmUnitCount(int unitType) const
{
    return m_ArmCorpsData->GetArmUnitCount(unitType);
}

int64_t TerritoryData::GetCorpsUnitCount() const
{
    return m_ArmCorpsData->GetCorpsUnitCount();
}

int64_t TerritoryData::GetCorpsAttackPoint() const
{
    return m_ArmCorpsData->GetCorpsAttackPoint();
}

int64_t TerritoryData::GetCorpsArmorPoint() const
{
    return m_ArmCorpsData->GetCorpsArmorPoint();
}

int64_t TerritoryData::GetCorpsHitPoint() const
{
    return m_ArmCorpsData->GetCorpsHitPoint();
}

int64_t TerritoryData::GetCorpsBattleReqFood() const
{
    return m_ArmCorpsData->GetCorpsBattleReqFood();
}

int64_t TerritoryData::GetCorpsMovingPoint() const
{
    return m_ArmCorpsData->GetCorpsMovingPoint();
}

int64_t TerritoryData::GetCorpsConvoyPoint() const
{
    return m_ArmCorpsData->GetCorpsConvoyPoint();
}

std::vector<int> TerritoryData::GetArmUnitTypeList() const
{
    return m_ArmCorpsData->GetArmUnitTypeList();
}

std::vector<Ptr<ArmUnitData>> TerritoryData::GetArmUnitList() const
{
    return m_ArmCorpsData->GetArmUnitList();
}

void TerritoryData::ClearArmUnitList()
{
    Edit(m_ArmCorpsData)->ClearArmUnitList();
}

void TerritoryData::AddArmUnitInjuredCount(int unitType, int64_t count)
{
    Edit(m_ArmUnitInjuredData)->AddArmUnitCount(unitType, count);
}

int64_t TerritoryData::GetArmUnitInjuredCount(int unitType) const
{
    return m_ArmUnitInjuredData->GetArmUnitCount(unitType);
}

bool TerritoryData::CanHeroSetArmunit(int64_t hiredID) const
{
    const bool hasPost = IsPatrolHero(hiredID) || IsHeroDeployedBuilding(hiredID) || IsTrainingHero(hiredID);
    return !IsCorpsFollower(hiredID) && (hiredID == m_LordHeroHiredID || !hasPost);
}

void TerritoryData::ReleaseTotalArmUnitFromHero(int64_t hiredID)
{
    if (const Ptr<TerritoryHeroData> hero = GetHeroData(hiredID))
        DeployHeroArmUnitList(hiredID, {}, OrderedMap(hero->m_ArmCorpsData.m_ArmUnitDict));
}

int64_t TerritoryData::GetResCount(GLEnum::ReqResourceType resType) const
{
    using enum GLEnum::ReqResourceType;
    const UserInfoData& player = ::User();
    switch (resType)
    {
    case Gold: return UICount(Stock::Gold);
    case Wood: return UICount(Stock::Wood);
    case Food: return UICount(Stock::Food);
    case Iron: return UICount(Stock::Iron);
    case Diamond: return player.m_DiamondCount;
    case Water: return player.m_WaterCount;
    case Fire: return player.m_FireCount;
    case Light: return player.m_LightCount;
    case Wind: return player.m_WindCount;
    case Earth: return player.m_EarthCount;
    default: return 0;
    }
}

int64_t TerritoryData::GetArmyBaseCorpsCount() const
{
    return std::ssize(GetTerritoryCorpsCommanderDataList(false));
}

int64_t TerritoryData::GetArmyBaseArmyCount() const
{
    int64_t count = 0;
    for (const Ptr<TerritoryHeroData>& hero : GetTerritoryHeroDataList(false))
        count += hero->GetAllArmUnitCount();
    return count;
}

TerritoryData::Presence TerritoryData::GetArmyBaseCorpsCountInfo() const
{
    return CorpsPresence(*this, [](const TerritoryHeroData&) { return int64_t(1); });
}

TerritoryData::Presence TerritoryData::GetArmyBaseArmUnitCountInfo() const
{
    return CorpsPresence(*this, [](const TerritoryHeroData& master) { return master.GetAllArmUnitCount(); });
}
