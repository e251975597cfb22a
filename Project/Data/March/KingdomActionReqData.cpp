#include "Project/Data/March/KingdomActionReqData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

#include <cmath>

using namespace GLEnum;

namespace
{
using Hero = KingdomActionReqData::Hero;

// Calls `visit` for each hero. To save time, the holding's buffs are calculated only once.
template <class Visit>
void ForEach(const std::vector<Hero>& heroes, Visit visit)
{
    std::optional<TerritoryData::Stillness> whileCounting;
    if (!heroes.empty() && heroes.front()->m_TerritoryData)
        whileCounting.emplace(*heroes.front()->m_TerritoryData);
    for (const Hero& hero : heroes)
        visit(*hero);
}

template <class Value>
int64_t SumOver(const std::vector<Hero>& heroes, Value value)
{
    int64_t sum = 0;
    ForEach(heroes, [&](const TerritoryHeroData& hero) { sum = SaturatedSum(sum, std::invoke(value, hero)); });
    return sum;
}

// How many kingdoms apart these two addresses are.
float KingdomsBetween(int64_t address, int64_t otherAddress)
{
    return std::abs(float(SaturatedDifference(address, otherAddress)));
}

double DistanceScaleRate()
{
    return User().m_DistanceScaleRate;
}
} // namespace

KingdomActionReqData::KingdomActionReqData() : m_ArmCorpsData(MakePtr<ArmCorpsData>()) {}

void KingdomActionReqData::SetStartTerritory(const Ptr<TerritoryData>& holding)
{
    m_TerritoryData = holding;
    m_ArmCorpsData->m_TerritoryData = holding ? holding->Link() : HoldingRef();
}

Ptr<ArmyBaseLandData> KingdomActionReqData::TargetArmyBaseData() const
{
    return m_TargetLandData.As<ArmyBaseLandData>();
}

// ---- Heroes chosen for the march

std::vector<int64_t> KingdomActionReqData::HeroHiredIDList() const
{
    std::vector<int64_t> ids;
    for (const Hero& hero : m_HeroList)
        ids.push_back(hero->m_HiredID);
    return ids;
}

int KingdomActionReqData::HeroAvgLevel() const
{
    return m_HeroList.empty() ? 0 : int(SumOver(m_HeroList, &TerritoryHeroData::m_Level) / HeroCount());
}

Hero KingdomActionReqData::LordHeroData() const
{
    for (const Hero& hero : m_HeroList)
        if (hero->m_HiredID == m_LordHeroHiredID)
            return hero;
    return nullptr;
}

Hero KingdomActionReqData::Chosen(const Hero& hero) const
{
    for (const Hero& chosen : m_HeroList)
        if (chosen->m_HiredID == hero->m_HiredID)
            return chosen;
    return nullptr;
}

void KingdomActionReqData::Drop(const Hero& chosen)
{
    Edit(chosen)->SetCommanderHiredID(-1);
    std::erase(m_HeroList, chosen);
}

bool KingdomActionReqData::RegisterCorpsHero(const Hero& hero)
{
    const Hero chosen = Chosen(hero);
    if (chosen)
        Drop(chosen);
    else
        m_HeroList.push_back(hero);
    for (const Hero& member : m_HeroList)
        Edit(member)->SetCommanderHiredID(MasterHero()->m_HiredID);
    ReloadArmUnitList();
    return !chosen;
}

bool KingdomActionReqData::RegisterLordHero(const Hero& hero)
{
    const Hero chosen = Chosen(hero);
    if (const Hero leaving = chosen ? chosen : LordHeroData())
        Drop(leaving);
    if (!chosen)
        m_HeroList.push_back(hero);
    m_LordHeroHiredID = chosen ? -1 : hero->m_HiredID;
    ReloadArmUnitList();
    return !chosen;
}

void KingdomActionReqData::SetCorpsHeroes(std::vector<Hero> heroes)
{
    UnregisterCorpsAllHero();
    m_HeroList = std::move(heroes);
    for (const Hero& hero : m_HeroList)
        Edit(hero)->SetCommanderHiredID(MasterHero()->m_HiredID);
    ReloadArmUnitList();
}

void KingdomActionReqData::UnregisterCorpsAllHero()
{
    ClearHeroCollaboHeroList();
    m_HeroList.clear();
    m_LordHeroHiredID = -1;
    ReloadArmUnitList();
}

void KingdomActionReqData::ClearHeroCollaboHeroList()
{
    for (const Hero& hero : m_HeroList)
        Edit(hero)->SetCommanderHiredID(-1);
}

// ---- The heroes' units

void KingdomActionReqData::ReloadArmUnitList()
{
    m_ArmCorpsData->ClearArmUnitList();
    for (const Hero& hero : m_HeroList)
        for (const int unitType : hero->GetArmUnitTypeList())
            m_ArmCorpsData->AddArmUnitCount(unitType, hero->GetArmUnitCount(unitType));
}

int64_t KingdomActionReqData::GetCorpsUnitCount() const
{
    return SumOver(m_HeroList, &TerritoryHeroData::GetCorpsUnitCount);
}

int64_t KingdomActionReqData::GetCorpsAttackPoint() const
{
    return SumOver(m_HeroList, [this](const auto& hero) { return hero.GetCorpsAttackPoint(IsCorpsEffect()); });
}

int64_t KingdomActionReqData::GetCorpsArmorPoint() const
{
    return SumOver(m_HeroList, [this](const auto& hero) { return hero.GetCorpsArmorPoint(IsCorpsEffect()); });
}

int64_t KingdomActionReqData::GetCorpsHitPoint() const
{
    return SumOver(m_HeroList, [this](const auto& hero) { return hero.GetCorpsHitPoint(IsCorpsEffect()); });
}

int64_t KingdomActionReqData::GetCorpsBattleReqFood() const
{
    return SumOver(m_HeroList, &TerritoryHeroData::GetCorpsBattleReqFood);
}

double KingdomActionReqData::GetCorpsBattleRawReqFood() const
{
    double food = 0;
    ForEach(m_HeroList, [&](const TerritoryHeroData& hero) { food += hero.GetCorpsBattleRawReqFood(); });
    return food;
}

int64_t KingdomActionReqData::GetCorpsConvoyPoint() const
{
    return SumOver(m_HeroList, &TerritoryHeroData::GetCorpsConvoyPoint);
}

int64_t KingdomActionReqData::GetCorpsMovingPoint() const
{
    int64_t slowest = m_HeroList.empty() ? 1 : INT64_MAX;
    ForEach(m_HeroList,
            [&](const TerritoryHeroData& hero) { slowest = std::min(slowest, hero.GetCorpsMovingPoint()); });
    return slowest;
}

// ---- Distance, travel time and resources

double KingdomActionReqData::ActionMovDistance() const
{
    const ManageInfoData& rules = Tuning();
    const double scale = DistanceScaleRate();
    if (!m_TargetLandData)
        return rules.m_ExploreDistance * scale;

    const TerritoryData& start = *m_TerritoryData;
    const KingdomLandData& target = *m_TargetLandData;
    if (start.IsArmyBase() || target.IsArmyBase())
    {
        // An army base counts as a land in the kingdom with the address 0.
        const float kingdoms = KingdomsBetween(start.IsArmyBase() ? 0 : start.m_KingdomAddress,
                                               target.IsArmyBase() ? 0 : target.m_Kingdom.m_KingdomAddress);
        return kingdoms * rules.m_KingdomDistance * scale + rules.m_WorldDistance * scale;
    }
    const double dx = double(start.m_KingdomLandAddrX) - target.m_AddrX;
    const double dy = double(start.m_KingdomLandAddrY) - target.m_AddrY;
    const float kingdoms = KingdomsBetween(start.m_KingdomAddress, target.m_Kingdom.m_KingdomAddress);
    return (rules.m_KingdomDistance * kingdoms + std::sqrt(float(dx * dx + dy * dy))) * scale;
}

double KingdomActionReqData::ActionDimensionDistance() const
{
    if (!m_TargetLandData || m_TerritoryData->IsArmyBase() || m_TargetLandData->IsArmyBase())
        return 0;
    const double worlds =
        std::abs(double(m_TerritoryData->m_WorldAddress) - m_TargetLandData->m_Kingdom.m_WorldAddress);
    return Tuning().m_WorldDistance * worlds * DistanceScaleRate();
}

int64_t KingdomActionReqData::ActionReqSeconds() const
{
    const double speed = double(GetCorpsMovingPoint());
    const double seconds =
        std::ceil(ActionMovDistance() / speed) +
        std::ceil(ActionDimensionDistance() / speed * m_TerritoryData->DimensionTimeRateFromEffectValue());
    return ToLong(m_TargetLandData ? seconds
                                   : std::ceil(m_TerritoryData->ExplorationTimeRateFromEffectValue() * seconds));
}

int64_t KingdomActionReqData::ActionReqFood() const
{
    const double rate = Tuning().m_ActionReqFoodRate;
    return ToLong(std::ceil(GetCorpsBattleRawReqFood() * rate * double(ActionReqSeconds())));
}

int64_t KingdomActionReqData::TotalResCount() const
{
    return ToLong(m_GoldCount + m_FoodCount + m_WoodCount + m_IronCount + double(ActionReqFood()));
}

bool KingdomActionReqData::IsLackResources() const
{
    const TerritoryData& start = *m_TerritoryData;
    return start.Count(Stock::Food) < m_FoodCount + double(ActionReqFood()) || start.Count(Stock::Gold) < m_GoldCount ||
           start.Count(Stock::Wood) < m_WoodCount || start.Count(Stock::Iron) < m_IronCount;
}

// ---- Warnings before the march starts

bool KingdomActionReqData::IsShieldAction() const
{
    if (!m_TerritoryData || m_TerritoryData->IsNormalState())
        return false;
    const bool hasUnits = GetCorpsUnitCount() > 0;
    const bool isAgainstLord = m_TargetLandData && m_TargetLandData->IsHeldByLord();
    switch (m_ActionType)
    {
    case KingdomActionType::Moving:
    case KingdomActionType::Settlement: return hasUnits;
    case KingdomActionType::Scouting: return isAgainstLord;
    case KingdomActionType::Attack:
        return isAgainstLord || (m_TargetLandData && m_TargetLandData->IsShrine() && hasUnits);
    default: return false;
    }
}

bool KingdomActionReqData::IsShrineAttack() const
{
    return m_ActionType == KingdomActionType::Attack && m_TargetLandData->IsShrine();
}

// ---- Chance to find a fortress

float KingdomActionReqData::GetBigCrackProbability() const
{
    const ManageInfoData& rules = Tuning();
    const float each = rules.GetBigCrackProbIncData(HeroAvgLevel()) + m_TerritoryData->BigCrackProbability() +
                       rules.m_CreateBigCrackProb;
    return rules.m_ExpBigCrackProb * each * float(HeroCount());
}
