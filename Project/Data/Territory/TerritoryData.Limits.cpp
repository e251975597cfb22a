// The reports, timers, prosperity and limits of a holding.

#include "Project/Data/Territory/TerritoryData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

using Effect = GLEnum::BuffEffectType;

namespace
{
int64_t SecondsUntil(DateTime time)
{
    return ToLong(std::ceil(std::max(TimeMgr().GetRemainTime(time).TotalSeconds(), 0.0)));
}

template <class Key, class Task>
int64_t SoonestEnd(const Store<Key, Task>& tasks)
{
    int64_t soonest = 0;
    for (const auto& [key, task] : tasks)
        if (const int64_t left = task->RemainingSeconds(); left > 0 && (soonest == 0 || left < soonest))
            soonest = left;
    return soonest;
}

int64_t Prosperity(const TerritoryData& holding, bool withUnfinished)
{
    int64_t sum = 0;
    for (const auto& [index, land] : holding.m_LandDataDict)
    {
        if (!land->m_BuildingData || land->m_BuildingLevel < 1)
            continue;
        if (const auto level =
                land->m_BuildingData->GetLevelData(withUnfinished ? land->m_BuildingLevel : land->ActualLevel()))
            sum += level->m_Prosperity;
    }
    return sum;
}

// Rounds to 15 digits first, so that a sum of 2.9999999999999996 counts as 3.
int WholeLimit(double sum)
{
    return Low32(Decimal(sum).Floor());
}

// An army base belongs to no kingdom, so its distance to any kingdom is 0.
double KingdomDistance(const TerritoryData& holding, const KingdomLandData& target)
{
    if (holding.IsArmyBase() || target.IsArmyBase())
        return 0;
    return std::abs(double(holding.m_KingdomAddress) - double(target.m_Kingdom.m_KingdomAddress));
}
} // namespace

// ---- Heroes included in the town's next report

DateTime TerritoryData::GetPatrolDepolyTime(int64_t hiredID) const
{
    return hiredID == m_PatrolMasterHiredID ? m_PatrolMasterDeployTime : m_HeroPatrolDataList.Get(hiredID);
}

bool TerritoryData::CanPatrolReportHero(int64_t hiredID) const
{
    const DateTime since = GetPatrolDepolyTime(hiredID);
    return !since.IsNone() && since <= m_ReportUpdateTime;
}

int TerritoryData::GetPatrolReportHeroCount() const
{
    if (m_PatrolMasterHiredID < 0)
        return 0;
    int count = CanPatrolReportHero(m_PatrolMasterHiredID);
    for (const auto& [hiredID, since] : m_HeroPatrolDataList)
        count += CanPatrolReportHero(hiredID);
    return count;
}

int TerritoryData::GetDeployReportHeroCount() const
{
    int count = 0;
    for (const auto& [index, land] : m_LandDataDict)
        count += land->m_HiredID != -1 && land->m_DeployTime < m_ReportUpdateTime;
    return count;
}

int TerritoryData::GetTotalDeployHeroCount() const
{
    int count = 0;
    for (const auto& [index, land] : m_LandDataDict)
        count += land->m_HiredID != -1;
    return count;
}

// ---- Remaining times of shields, tasks and waits

int64_t TerritoryData::GetShieldRemainSeconds() const
{
    if (IsNormalState())
        return 0;
    return SecondsLeft(TimeMgr().GetTimeProgressValue(m_StateStartTime, double(m_StateDurationTime)),
                       m_StateDurationTime);
}

int64_t TerritoryData::GetRecentFinishConstructRemainSeconds() const
{
    return SoonestEnd(m_LandDataDict);
}

int64_t TerritoryData::GetRecentFinishArmUnitRemainSeconds() const
{
    return SoonestEnd(m_ArmUnitDrillDict);
}

int64_t TerritoryData::GetRecentFinishTechRemainSeconds() const
{
    return SoonestEnd(m_ResearchDataDict);
}

int64_t TerritoryData::GetUpdateTempleHeroListRemainSeconds() const
{
    return IsTemple() ? TempleHeroRemainingSeconds() : 0;
}

int64_t TerritoryData::LordHeroRemainingSeconds() const
{
    return SecondsUntil(m_LordHeroUpdateTime);
}

int64_t TerritoryData::RestrictProtectRemainingSeconds() const
{
    return SecondsUntil(m_RestrictStartTime.AddSeconds(double(Tuning().m_TerrProtectionRestrictInterval)));
}

// ---- Prosperity

int64_t TerritoryData::TotalProsperity() const
{
    return Prosperity(*this, false);
}

int64_t TerritoryData::TotalProsperityForGoKingdom() const
{
    return Prosperity(*this, true);
}

bool TerritoryData::HasOutgrownBeginners() const
{
    return m_HasUser && User()->IsBeginnerKingdom() &&
           TotalProsperityForGoKingdom() >= Tuning().m_KingdomTerritoryPoint;
}

void TerritoryData::CheckCanGoingWorld()
{
    if (HasOutgrownBeginners())
        CanGoingWorldCallBack.Raise();
}

// ---- Values that buffs change, such as limits and tax rates

bool TerritoryData::CanStudyRaise(Effect effect) const
{
    return std::ranges::any_of(DM::Inst().GetTechList(effect), [this](const Ptr<TechnologyData>& art)
                               { return GetTechnologyLevel(art->m_TechnologyType) < art->m_MaxLevel; });
}

int TerritoryData::SettlementMaxCount() const
{
    return WholeLimit(GetBuffEffectValue(Effect::SettlementMaxCount));
}

int TerritoryData::ResourceVilMaxCount() const
{
    return WholeLimit(GetBuffEffectValue(Effect::ResourceVilMaxCount));
}

double TerritoryData::UnionHeroExpPointRate() const
{
    return GetBuffEffectValue(Effect::UnionExpPointRate) +
           GetItemUsingCount(GLEnum::ShopItemType::IncreasingHeroUnionPoint);
}

float TerritoryData::BigCrackProbability() const
{
    return float(GetBuffEffectValue(Effect::PlusBigCrackProbability));
}

float TerritoryData::TradeTaxRateMin() const
{
    return float(GetBuffEffectValue(Effect::MinTradeTaxRate));
}

float TerritoryData::TradeTaxRateMax() const
{
    return float(GetBuffEffectValue(Effect::MaxTradeTaxRate));
}

float TerritoryData::PlusArmUnitDrillResIncRate() const
{
    return float(GetBuffEffectValue(Effect::PlusArmUnitDrillResIncRate));
}

int TerritoryData::UpdateTempleHeroCount() const
{
    return TemplePlaces(GetBuffEffectValueBuildingTech(Effect::TempleHeroMaxCount));
}

int TerritoryData::HealingHeroCount() const
{
    return TemplePlaces(GetBuffEffectValueAllBuildingTech(Effect::TempleHeroMaxCount));
}

int TerritoryData::TemplePlaces(double byBuildings) const
{
    return ToInt(byBuildings + GetLordItemBuffEffectValue(Effect::TempleHeroMaxCount, Lord()) +
                 GetBuffEffectValueLord(Effect::TempleHeroMaxCount, Lord()) +
                 std::trunc(GetVIPBuffEffectValue(GLEnum::VIPBuffEffectType::PlusTempleHeroCount)));
}

double TerritoryData::GetHeroItemEnchantIncRate() const
{
    constexpr auto TYPE = GLEnum::VIPBuffEffectType::PlusItemEnchantProbability;
    return GetVIPBuffEffectValue(TYPE) + GetUserVIPBuffEffectValue(TYPE);
}

// ---- Technologies for exploring with all heroes, and trading from all towns

bool TerritoryData::IsAllExploreTechComplete() const
{
    return GetTechnologyLevel(Tuning().m_AllExpReqTechType) > 0;
}

bool TerritoryData::IsAllTradeTechComplete() const
{
    return GetTechnologyLevel(Tuning().m_AllTradeReqTechType) > 0;
}

// ---- Penalties for distant attacks

float TerritoryData::GetKingdomAttackReduceRate(const KingdomLandData& target) const
{
    const double beyond = KingdomDistance(*this, target) - Tuning().m_ATKRedKingdomDiff;
    return beyond < 1 ? 0 : std::min(1.f, Tuning().m_ATKRedRatePerKingdom * float(beyond));
}

bool TerritoryData::IsShrineAttackPenalty(const KingdomLandData& target) const
{
    const int reach = Tuning().m_ShrineTempBattleKingdomDiff;
    return target.IsShrine() && !target.IsEmpty() && reach != -1 && KingdomDistance(*this, target) > reach;
}
