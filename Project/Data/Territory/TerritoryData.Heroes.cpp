#include "Project/Data/Territory/TerritoryData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritorySimpleData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

using namespace GLEnum;

namespace
{
using HeroList = TerritoryData::HeroList;
using OwnedHero = const TerritoryHeroData&;

bool IsMarching(OwnedHero hero)
{
    return AllMarches().IsMovingHero(hero);
}

bool IsAway(const TerritoryData& holding, OwnedHero hero)
{
    return IsMarching(hero) || holding.IsShirineExploreHero(hero) || holding.IsDispatchingHero(hero);
}

bool IsAwayAnywhere(const TerritoryData& holding, OwnedHero hero)
{
    return IsMarching(hero) || holding.IsShirineExploreHero(hero) || holding.IsTerritoryDispatchingHero(hero.m_HiredID);
}

bool IsAway(const TerritoryData& holding, const TerritorySimpleData& summary, OwnedHero hero)
{
    return IsMarching(hero) || holding.IsShirineExploreHero(hero) || summary.IsDispatchHero(hero.m_HiredID) ||
           summary.IsArmyBaseHero(hero.m_HiredID);
}

bool PatrolsOrTrains(const TerritoryData& holding, OwnedHero hero)
{
    return holding.IsPatrolHero(hero.m_HiredID) || holding.IsTrainingHero(hero.m_HiredID);
}

bool IsBusy(const TerritoryData& holding, OwnedHero hero)
{
    return IsAway(holding, hero) || PatrolsOrTrains(holding, hero) ||
           holding.IsHeroDeployedBuildingExceptLord(hero.m_HiredID);
}

// Whether the hero is on patrol, in training or in a building, including the lord's seat.
bool HasPost(const TerritoryData& holding, OwnedHero hero)
{
    return PatrolsOrTrains(holding, hero) || holding.IsHeroDeployedBuilding(hero.m_HiredID);
}

bool HasPost(const KingdomLandData& land, OwnedHero hero)
{
    const int64_t id = hero.m_HiredID;
    return land.IsPatrolHero(id) || land.IsHeroTrainingHiredID(id) || land.IsDeployedHero(id);
}

using Test = std::function<bool(OwnedHero)>;

// The heroes of the holding `territoryID` who pass the test, including those who are on a march. `holding` also has
// records of the heroes of other holdings.
HeroList StandingIn(const TerritoryData& holding, int64_t territoryID, const Test& test)
{
    return Where(holding.m_HeroDataDict,
                 [&](OwnedHero hero) { return hero.m_TerritoryID == territoryID && test(hero); });
}

HeroList Here(const TerritoryData& holding, const Test& test)
{
    return Sorted(StandingIn(holding, holding.m_TerritoryID, test));
}

HeroList Idle(const TerritoryData& holding, bool includeLord, const Test& test)
{
    return Here(holding, [&](OwnedHero hero)
                { return (includeLord || !holding.IsLordHero(hero)) && !IsBusy(holding, hero) && test(hero); });
}

// Sorts by holding first, if the player has chosen that in the settings.
HeroList SortedAcrossHoldings(HeroList heroes, const TerritorySimpleData& summary)
{
    const bool byHolding = Config().HeroOrderPriorityTerr();
    StableSort(heroes,
               [&](const Ptr<TerritoryHeroData>& a, const Ptr<TerritoryHeroData>& b)
               {
                   const auto first = summary.GetTerrInfoData(a->m_TerritoryID);
                   const auto second = summary.GetTerrInfoData(b->m_TerritoryID);
                   const int order = byHolding && first && second ? first->CompareTo(*second) : 0;
                   return order != 0 ? order : a->CompareTo(*b);
               });
    return heroes;
}

int BoughtHiringLines(const TerritoryData& holding)
{
    return FloorToInt(holding.GetItemUsingCount(ShopItemType::HiringHeroLineCount));
}
} // namespace

// ---- Adding, removing and finding heroes

void TerritoryData::AddHeroData(const Ptr<TerritoryHeroData>& hero)
{
    if (m_HeroDataDict.Add(hero->m_HiredID, hero, "TerritoryData::AddHeroData"))
        Edit(hero)->SetCurrTerritory(Link());
}

void TerritoryData::UnhireHero(int64_t hiredID)
{
    if (!m_HeroDataDict.Contains(hiredID))
        return;
    ReleaseTotalArmUnitFromHero(hiredID);
    m_HeroDataDict.Remove(hiredID);
    HeroCountUpdatedCallBack.Raise();
    HeroDataUpdatedCallBack.Raise();
}

Ptr<TerritoryHeroData> TerritoryData::GetHeroDataByHeroID(int heroID) const
{
    for (const auto& [hiredID, hero] : m_HeroDataDict)
        if (hero->m_ID == heroID && hero->m_UserID == ::User().m_UserID)
            return hero;
    return nullptr;
}

HeroList TerritoryData::GetHeroData(const std::vector<int64_t>& hiredIDList) const
{
    HeroList heroes;
    for (const int64_t hiredID : hiredIDList)
        if (Ptr<TerritoryHeroData> hero = GetHeroData(hiredID))
            heroes.push_back(std::move(hero));
    return heroes;
}

bool TerritoryData::IsLordHero(OwnedHero hero) const
{
    // A hero in a preview has the hired ID -1. `m_LordHeroHiredID` is also -1 if the holding has no lord.
    return hero.m_HiredID != -1 && hero.m_HiredID == m_LordHeroHiredID;
}

// ---- Limit of hired heroes

int TerritoryData::HiringHeroMaxCount() const
{
    return m_HiringHeroLineCount + BoughtHiringLines(*this);
}

int TerritoryData::HiredHeroCount() const
{
    const auto takesRoom = [](OwnedHero hero)
    { return hero.m_UserID == ::User().m_UserID && !hero.IsNPCorUniqueHero(); };
    return int(Where(m_HeroDataDict, takesRoom).size());
}

int TerritoryData::CurrHeroMaxPlusDiaCount() const
{
    const ManageInfoData& rules = Tuning();
    return FloorToInt(rules.m_HeroMaxPlusDiaCount *
                      std::pow(1 + double(rules.m_HeroMaxPlusDiaIncRate), BoughtHiringLines(*this)));
}

// ---- Heroes for hire in the temple

void TerritoryData::SetTempleHeroList(std::vector<Ptr<HeroUnitData>> heroes)
{
    m_TempleHeroList = std::move(heroes);
    TempleHeroUpdatedCallBack.Raise();
}

int64_t TerritoryData::TempleHeroRemainingSeconds() const
{
    return ToLong(std::ceil(std::max(TimeMgr().GetRemainTime(::User().m_TempleHeroUpdateTime).TotalSeconds(), 0.0)));
}

// ---- Lists of heroes

HeroList TerritoryData::GetTerritoryHeroDataList(bool isMovingHero) const
{
    return Here(*this, [&](OwnedHero hero) { return IsBusy(*this, hero) == isMovingHero; });
}

HeroList TerritoryData::GetTerritoryCorpsCommanderDataList(bool isMovingHero) const
{
    return Here(*this, [&](OwnedHero hero)
                { return IsHeroCorpsMaster(hero.m_HiredID) && IsBusy(*this, hero) == isMovingHero; });
}

HeroList TerritoryData::GetTerritoryPatrolableHeroDataList(bool isMovingHero) const
{
    const auto isBusy = [this](OwnedHero hero)
    { return IsAway(*this, hero) || IsHeroDeployedBuilding(hero.m_HiredID) || IsTrainingHero(hero.m_HiredID); };
    return Here(*this, [&](OwnedHero hero) { return isBusy(hero) == isMovingHero; });
}

HeroList TerritoryData::GetTerritoryHeroDataExceptDeployBuildingList(bool isMovingHero) const
{
    return Here(*this,
                [&](OwnedHero hero) { return (IsAway(*this, hero) || PatrolsOrTrains(*this, hero)) == isMovingHero; });
}

HeroList TerritoryData::GetMovableHeroDataList(bool includeLordHero) const
{
    return Idle(*this, includeLordHero, [](OwnedHero hero) { return !hero.IsHurt(); });
}

HeroList TerritoryData::GetConsumableHeroDataList(int64_t expectHiredID) const
{
    return Idle(*this, false,
                [&](OwnedHero hero) { return hero.m_HiredID != expectHiredID && !hero.IsNPCorUniqueHero(); });
}

HeroList TerritoryData::GetItemReceiveHeroDataList(bool includeLordHero) const
{
    return Idle(*this, includeLordHero, [](OwnedHero) { return true; });
}

HeroList TerritoryData::GetTrainingableHeroDataList(bool ignoreCorpHero) const
{
    return Idle(*this, false, [&](OwnedHero hero) { return !ignoreCorpHero || !IsHeroCorpsData(hero.m_HiredID); });
}

HeroList TerritoryData::GetMovableHeroDataListWithCorpsMaster(int64_t territoryID) const
{
    HeroList heroes = GetMovableHeroDataListWithCorpsMasterIgnoreHP(territoryID);
    std::erase_if(heroes, [](const Ptr<TerritoryHeroData>& hero) { return hero->IsHurt(); });
    return heroes;
}

HeroList TerritoryData::GetMovableHeroDataListWithCorpsMasterIgnoreHP(int64_t territoryID) const
{
    const auto canLead = [this](OwnedHero hero)
    { return !IsLordHero(hero) && !IsBusy(*this, hero) && !IsCorpsFollower(hero.m_HiredID); };
    return Sorted(StandingIn(*this, territoryID, canLead));
}

HeroList TerritoryData::GetMovablePatrolableHeroDataList(bool includeLordHero) const
{
    HeroList heroes = GetTerritoryPatrolableHeroDataList(false);
    std::erase_if(heroes, [&](const Ptr<TerritoryHeroData>& hero)
                  { return hero->IsHurt() || (!includeLordHero && IsLordHero(*hero)); });
    return heroes;
}

HeroList TerritoryData::GetHealingHeroDataList() const
{
    HeroList hurt = GetTerritoryHeroDataExceptDeployBuildingList(false);
    std::erase_if(hurt, [](const Ptr<TerritoryHeroData>& hero) { return !hero->IsHurt(); });
    for (size_t i = 0; i < hurt.size(); ++i)
        for (size_t j = i + 1; j < hurt.size(); ++j)
            if (hurt[i]->m_HitPoint > hurt[j]->m_HitPoint)
                std::swap(hurt[i], hurt[j]);
    return hurt;
}

HeroList TerritoryData::GetUserHeroDataList(bool includeDispatchedHero) const
{
    return Sorted(
        Where(m_HeroDataDict, [&](OwnedHero hero) { return includeDispatchedHero || !IsDispatchedHero(hero); }));
}

HeroList TerritoryData::GetTerritoryAllHeroDataList(const TerritorySimpleData& summary, bool isMovingHero) const
{
    if (!Config().ShowAllTerrHero())
        return GetTerritoryHeroDataList(summary, isMovingHero);
    const auto fits = [&](OwnedHero hero)
    { return summary.GetTerrInfoData(hero.m_TerritoryID) && IsAway(*this, summary, hero) == isMovingHero; };
    return SortedAcrossHoldings(Where(m_HeroDataDict, fits), summary);
}

HeroList TerritoryData::GetTerritoryHeroDataList(const TerritorySimpleData& summary, bool isMovingHero) const
{
    const auto fits = [&](OwnedHero hero) { return IsAway(*this, summary, hero) == isMovingHero; };
    return Sorted(StandingIn(*this, ::User().m_CurrTerritoryID, fits));
}

HeroList TerritoryData::GetTerritoryMovableHeroDataList(const TerritorySimpleData& summary, bool isMovingHero,
                                                        bool includeCorps, bool isDeployed) const
{
    const auto fits = [&](OwnedHero hero)
    {
        if (hero.IsHurt())
            return false;
        if (const Ptr<HeroCorpsData> corps = GetHeroCorpsData(hero.m_HiredID))
            return includeCorps && corps->IsCorpsMaster(hero);
        return (isDeployed && !HasPost(*this, hero)) || IsAway(*this, summary, hero) == isMovingHero;
    };
    return Sorted(StandingIn(*this, ::User().m_CurrTerritoryID, fits));
}

// ---- Counts of heroes and units

int TerritoryData::GetTerritoryHeroCount(const KingdomLandData& land, bool onlyWaiting) const
{
    const auto isWaiting = [&](OwnedHero hero)
    {
        const int64_t id = hero.m_HiredID;
        // This holding has no records of the posts and corps in other holdings.
        const bool isBound = land.m_TerritoryID == m_TerritoryID
                                 ? HasPost(*this, hero) || IsCorpsFollower(id)
                                 : HasPost(land, hero) || land.m_CorpsFollowers.contains(id);
        return !isBound && !IsAwayAnywhere(*this, hero) && !hero.IsHurt() && id != land.m_LordHeroHiredID;
    };
    return int(
        StandingIn(*this, land.m_TerritoryID, [&](OwnedHero hero) { return !onlyWaiting || isWaiting(hero); }).size());
}

int TerritoryData::GetTerritoryHurtHeroCount(const KingdomLandData& land) const
{
    const auto canBeHealed = [&](OwnedHero hero)
    {
        const int64_t id = hero.m_HiredID;
        const bool patrols = land.m_TerritoryID == m_TerritoryID ? IsPatrolHero(id) : land.IsPatrolHero(id);
        return hero.IsHurt() && !patrols && !IsTrainingHero(id) && !IsAwayAnywhere(*this, hero);
    };
    return int(StandingIn(*this, land.m_TerritoryID, canBeHealed).size());
}

int TerritoryData::GetTerritoryDispatchingHeroCount(int64_t territoryID) const
{
    const auto isSent = [this](OwnedHero hero) { return IsTerritoryDispatchingHero(hero.m_HiredID); };
    return int(StandingIn(*this, territoryID, isSent).size());
}

int64_t TerritoryData::GetTerritoryHeroAllUnitCount(int64_t territoryID) const
{
    int64_t count = 0;
    for (const auto& [hiredID, hero] : m_HeroDataDict)
        if (hero->m_TerritoryID == territoryID && !IsMarching(*hero) && !IsTerritoryDispatchingHero(hiredID))
            count += hero->GetAllArmUnitCount();
    return count;
}

// ---- Popups and badges about heroes

void TerritoryData::OpenHeroAttrTransPopup() const
{
    const bool isPaid = m_AttrTransSlotID >= 0;
    if (!isPaid && ::User().m_AttrOfferedHiredID == m_AttrTargetHiredID)
        return;
    // The server may still name a holding that the player has lost. It would refuse the switch to that holding, and the
    // alert below would come back each time. The list of the player's holdings is complete if it contains this one.
    if (LandOnMap() && !::User().GetUserTerrKLandData(m_AttrTransTerritoryID))
        return;
    if (m_AttrTransTerritoryID != m_TerritoryID)
        return News::Inst().Alert.Raise(Message::HeroAttrTransConfirmTitle, Message::HeroAttrTransErrorInvaildTerritory,
                                        [there = m_AttrTransTerritoryID]
                                        { HeroNews::Inst().AttrTransElsewhere.Raise(there); });
    EditUser().m_AttrOfferedHiredID = m_AttrTargetHiredID;
    HeroNews::Inst().AttrTransPending.Raise(
        {GetHeroData(m_AttrTargetHiredID), m_AttrTargetSlotID, GetHeroData(m_AttrTransHiredID), m_AttrTransSlotID});
}

void TerritoryData::SetNewHeroItemUIData() const
{
    const bool hasNewItem = IsNewHeroItemInHero(-1);
    TerritoryBuildingStatusChangedCallBack.Raise();
    HeroNews::Inst().NewItemMark.Raise(hasNewItem);
}

void TerritoryData::ShowTargetHeroInfo(int64_t hiredID) const
{
    const Ptr<TerritoryHeroData> hero = GetHeroData(hiredID);
    if (!hero)
        return;
    if (hero->IsHurt())
        return HeroNews::Inst().ShowHealing.Raise(hiredID);
    HeroNews::Inst().ShowHeroAction.Raise(hiredID, IsDispatchingHero(*hero) ? HeroActionType::Dispatching
                                                                            : HeroActionType::Management);
}

HeroSklllNotifyMgr& TerritoryData::SklllNotifyMgr() const
{
    if (!m_HeroSklllNotifyMgr)
        m_HeroSklllNotifyMgr = MakePtr<HeroSklllNotifyMgr>(Link());
    return *m_HeroSklllNotifyMgr;
}
