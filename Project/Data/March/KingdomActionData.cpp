#include "Project/Data/March/KingdomActionData.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
using MarchStore = Store<int64_t, ActionData>;
using Marches = KingdomActionData::Marches;

constexpr double LONGEST_PAUSE = 30; // real seconds; the longest pause before a retry while the connection is down

template <class Test>
Ptr<ActionData> First(const MarchStore& store, Test test)
{
    for (const auto& [id, march] : store)
        if (test(*march))
            return march;
    return nullptr;
}

int CountOf(const MarchStore& store, KingdomActionType type)
{
    return int(Where(store, [=](const ActionData& march) { return march.m_ActionType == type; }).size());
}

bool IsAttackOrScouting(KingdomActionType type)
{
    return type == KingdomActionType::Attack || type == KingdomActionType::Scouting;
}

// Lands that nobody holds all have the ID -1, so -1 identifies no single land.
bool IsHeadingFor(const MarchStore& store, KingdomActionType type, int64_t territoryID)
{
    return territoryID != -1 && First(store,
                                      [=](const ActionData& march) {
                                          return march.m_ActionType == type && march.IsOutgoing() &&
                                                 march.m_TargetLandData->m_TerritoryID == territoryID;
                                      });
}

Marches HeadingInto(const MarchStore& store, int64_t kingdomID)
{
    return Where(store, [=](const ActionData& march)
                 { return march.IsOutgoing() && march.m_TargetLandData->m_Kingdom.m_KingdomID == kingdomID; });
}

KingdomActionData::ByLand ByTarget(const Marches& marches)
{
    KingdomActionData::ByLand groups;
    for (const Ptr<ActionData>& march : marches)
        groups[march->m_TargetLandData->m_LandIndex].push_back(march->m_ActionID);
    return groups;
}

std::vector<int64_t> IDsOf(const Marches& marches)
{
    std::vector<int64_t> ids;
    for (const Ptr<ActionData>& march : marches)
        ids.push_back(march->m_ActionID);
    return ids;
}

// Removes all marches except those with these IDs, and returns the removed ones.
Marches KeepOnly(MarchStore& store, const std::vector<int64_t>& ids)
{
    Marches dropped;
    for (const int64_t id : store.Keys())
        if (std::ranges::find(ids, id) == ids.end())
        {
            dropped.push_back(store.Get(id));
            store.Remove(id);
        }
    return dropped;
}

void RemoveFrom(MarchStore& store, int64_t actionID, std::string_view who)
{
    if (!store.Remove(actionID))
        WarnMissingKey(who, std::to_string(actionID));
}

// The server's clock may be up to a second ahead of the client's. So a march that ends within the next second may
// already have ended on the server.
DateTime LatestServerTime()
{
    return TimeMgr().ServerTime().AddSeconds(1);
}

double RealTime()
{
    return App().Time().Now(Clock::Real);
}

bool MayWinOrLoseALand(const ActionData& march)
{
    const KingdomLandData& target = *march.m_TargetLandData;
    return march.m_ActionType == KingdomActionType::Settlement ||
           (march.m_ActionType == KingdomActionType::Attack && (target.IsShrine() || target.IsResourceVil()));
}

// The quest conditions that may have progressed when a march of this type arrives. `HeroLevel` is among them if the
// heroes may have fought, and so gained experience.
std::vector<QuestEndType> DeedsOf(KingdomActionType type)
{
    using enum QuestEndType;
    switch (type)
    {
    case KingdomActionType::Attack:
    case KingdomActionType::BaseAttack:
    case KingdomActionType::Intercept:
    case KingdomActionType::Exploration:
    case KingdomActionType::TotalExploration:
        return {CrackCount, BigCrackCount, ExplorationCount, VillageCount, HeroLevel};
    case KingdomActionType::Scouting:
    case KingdomActionType::BaseScouting: return {ScoutingCount};
    default: return {};
    }
}

// Whether this was an enemy's attack on the shrine or army base where the player is. The game then returns to the
// player's main town, even if the attack has failed.
bool DrivesThePlayerOut(const ActionData& march)
{
    const KingdomLandData& target = *march.m_TargetLandData;
    const bool isAssault = (march.m_ActionType == KingdomActionType::Attack && target.IsShrine()) ||
                           (march.m_ActionType == KingdomActionType::BaseAttack && target.IsArmyBase());
    return march.m_IsEnemyData && isAssault && target.IsCurrentTerritory();
}

// Whether the player has lost the current shrine, for instance while the game was paused. Its governor is then in
// another holding.
bool HasCurrentShrineFallen()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    const Ptr<TerritoryHeroData> governor = holding && holding->IsShrine() ? holding->GetLordHero() : nullptr;
    return governor && governor->m_TerritoryID != holding->m_TerritoryID;
}

// Whether the player seems to have lost access to the current army base, for instance after leaving the guild. There
// are two signs: the base has no governor, or its governor is the player's hero and is now in another holding.
bool SeemsExpelledFromBase()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (!holding || !holding->IsArmyBase())
        return false;
    const Ptr<TerritoryHeroData> governor = holding->GetLordHero();
    return !governor || (governor->m_UserID == User().m_UserID && governor->m_TerritoryID != holding->m_TerritoryID);
}

void LeaveLostHolding(const Marches& ended)
{
    if (std::ranges::any_of(ended, [](const auto& march) { return DrivesThePlayerOut(*march); }) ||
        HasCurrentShrineFallen())
        MarchNews::Inst().SentHome.Raise(User().m_PrimaryTerritoryID);
    else if (SeemsExpelledFromBase())
        MarchNews::Inst().LeftBase.Raise();
}
} // namespace

MarchNews& MarchNews::Inst()
{
    return App().Single<MarchNews>();
}

KingdomActionData::KingdomActionData() = default;

KingdomActionData::~KingdomActionData() = default;

// ---- Finding marches

int KingdomActionData::EnemyDispatchCount() const
{
    return CountOf(m_EnemyDataDict, KingdomActionType::Dispatch);
}

int KingdomActionData::FilterActionCount() const
{
    return CountOf(m_EnemyDataDict, KingdomActionType::BaseConvoy) +
           CountOf(m_EnemyDataDict, KingdomActionType::BaseMoving);
}

Ptr<ActionData> KingdomActionData::GetActionData(int64_t actionID) const
{
    return m_ActionDataDict.Get(actionID, "KingdomActionData::GetActionData");
}

Ptr<ActionData> KingdomActionData::GetEnemyData(int64_t actionID) const
{
    return m_EnemyDataDict.Get(actionID, "KingdomActionData::GetEnemyData");
}

Ptr<ActionData> KingdomActionData::GetActionData(const TerritoryHeroData& hero) const
{
    return First(m_ActionDataDict, [&](const ActionData& march) { return march.HasHero(hero.m_HiredID); });
}

KingdomActionData::ByLand KingdomActionData::GetCurKingdomActionDataList(int64_t kingdomID) const
{
    return ByTarget(HeadingInto(m_ActionDataDict, kingdomID));
}

KingdomActionData::ByLand KingdomActionData::GetCurKingdomEnemyDataList(int64_t kingdomID) const
{
    return ByTarget(HeadingInto(m_EnemyDataDict, kingdomID));
}

std::vector<int64_t> KingdomActionData::GetCurArmyBaseActionIDList(int64_t kingdomID) const
{
    return IDsOf(HeadingInto(m_ActionDataDict, kingdomID));
}

std::vector<int64_t> KingdomActionData::GetCurArmyBaseEnemyIDList(int64_t kingdomID) const
{
    return IDsOf(HeadingInto(m_EnemyDataDict, kingdomID));
}

KingdomActionData::ByLand KingdomActionData::GetEtcKingdomActionDataList(int64_t kingdomID) const
{
    const auto isLeaving = [=](const ActionData& march)
    {
        return march.IsOutgoing() && march.m_StartLandData->m_Kingdom.m_KingdomID == kingdomID &&
               march.m_TargetLandData->m_Kingdom.m_KingdomID != kingdomID;
    };
    return ByTarget(Where(m_ActionDataDict, isLeaving));
}

bool KingdomActionData::HasAlreadyMovingAction(const KingdomActionReqData& request) const
{
    const Ptr<KingdomLandData>& target = request.m_TargetLandData;
    if (!target || !IsAttackOrScouting(request.m_ActionType))
        return false;
    return std::ranges::any_of(HeadingInto(m_ActionDataDict, target->m_Kingdom.m_KingdomID),
                               [&](const Ptr<ActionData>& march) {
                                   return march->m_ActionType == request.m_ActionType &&
                                          march->m_TargetLandData->m_LandIndex == target->m_LandIndex;
                               });
}

bool KingdomActionData::HasAttackScoutingAction(int64_t startTerritoryID) const
{
    const auto isHostile = [=](const ActionData& march)
    {
        return IsAttackOrScouting(march.m_ActionType) && march.m_StartLandData->m_TerritoryID == startTerritoryID &&
               march.m_TargetLandData->IsHeldByLord();
    };
    return bool(First(m_ActionDataDict, isHostile));
}

bool KingdomActionData::HasAttackingAction(int64_t targetTerritoryID) const
{
    return IsHeadingFor(m_ActionDataDict, KingdomActionType::Attack, targetTerritoryID);
}

bool KingdomActionData::HasDispatchingAction(int64_t targetTerritoryID) const
{
    return IsHeadingFor(m_ActionDataDict, KingdomActionType::Dispatch, targetTerritoryID);
}

// ---- Changing the stored marches

void KingdomActionData::UpdateActionData(const std::vector<int64_t>& actionIDList,
                                         const std::vector<int64_t>& enemyIDList)
{
    m_IsActionCheckFailed = false;
    m_BadLinePause = 0;
    m_LastRemovedActionDataSet = KeepOnly(m_ActionDataDict, actionIDList);
    KeepOnly(m_EnemyDataDict, enemyIDList);
}

void KingdomActionData::AddActionData(const Ptr<ActionData>& march)
{
    Edit(march)->m_IsEnemyData = false;
    m_ActionDataDict.Set(march->m_ActionID, march);
}

void KingdomActionData::AddEnemyData(const Ptr<ActionData>& march)
{
    Edit(march)->m_IsEnemyData = true;
    m_EnemyDataDict.Set(march->m_ActionID, march);
}

void KingdomActionData::RemoveActionData(int64_t actionID)
{
    RemoveFrom(m_ActionDataDict, actionID, "KingdomActionData::RemoveActionData");
}

void KingdomActionData::RemoveEnemyData(int64_t actionID)
{
    RemoveFrom(m_EnemyDataDict, actionID, "KingdomActionData::RemoveEnemyData");
}

std::vector<Ptr<KingdomLandData>> KingdomActionData::LandCopies() const
{
    std::vector<Ptr<KingdomLandData>> lands;
    for (const MarchStore* store : {&m_ActionDataDict, &m_EnemyDataDict})
        for (const auto& [id, march] : *store)
            lands.insert(lands.end(), {march->m_StartLandData, march->m_TargetLandData});
    return lands;
}

void KingdomActionData::UpdateKingdomLordHero(const Ptr<TerritoryHeroData>& lordHero)
{
    for (const Edit<KingdomLandData> land : LandCopies())
        if (land->m_TerritoryID == lordHero->m_TerritoryID)
        {
            land->m_LordHeroHiredID = lordHero->m_HiredID;
            land->m_LordHeroData = lordHero;
        }
}

void KingdomActionData::UpdateTerrName(int64_t territoryID, const std::string& changedTerrName)
{
    for (const Edit<KingdomLandData> land : LandCopies())
        if (land->m_TerritoryID == territoryID)
            land->Rename(changedTerrName);
}

void KingdomActionData::UpdateUserNickName()
{
    for (const Edit<KingdomLandData> land : LandCopies())
        if (land->IsMine())
            land->m_UserNickName = User().m_NickName;
}

// ---- Requesting the results of ended marches

bool KingdomActionData::IsActionChecking() const
{
    return RealTime() < m_NextCheckTime;
}

void KingdomActionData::Update() const
{
    if (m_IsActionCheckFailed || IsActionChecking())
        return;
    if (RealTime() >= m_NextSignalTime)
        return CheckAll();
    if (const Ptr<ActionData> ended = EndedBy(TimeMgr().ServerTime()))
        CheckAction(ended);
}

Ptr<ActionData> KingdomActionData::EndedBy(DateTime time) const
{
    const auto hasEnded = [time](const ActionData& march) { return march.HasEnded(time); };
    const Ptr<ActionData> own = First(m_ActionDataDict, hasEnded);
    return own ? own : First(m_EnemyDataDict, hasEnded);
}

void KingdomActionData::UpdateHeroAction(int64_t hiredID) const
{
    if (const auto march = First(m_ActionDataDict, [=](const ActionData& own) { return own.HasHero(hiredID); }))
        CheckAction(march);
}

void KingdomActionData::CheckAll() const
{
    m_NextSignalTime = NEVER;
    // A march that the client never knew of may have taken one of the player's lands.
    HttpNetMgr().TerritoryList({});
    if (const Ptr<ActionData> ended = EndedBy(LatestServerTime()))
        return CheckAction(ended);
    const auto onReply = [model = weak_from_this()](const Ptr<CommonCBData>& result)
    {
        const auto marches = model.lock();
        if (!marches)
            return;
        if (result->ResCode == CommonCBData::FAIL)
            marches->m_NextSignalTime = marches->NextTry();
        if (result->ResCode != CommonCBData::SUCCESS)
            return;
        // A signal from the chat server may have led to this check. Such a signal can also mean that a new mail has
        // arrived.
        UserInfoData::UpdateMessageCount();
        marches->RefreshTouchedLands();
        LeaveLostHolding({});
    };
    HttpNetMgr().KingdomActionCheck(onReply, true);
}

// Makes each pause longer than the one before, up to a limit, since the connection may be lost for hours.
double KingdomActionData::NextTry() const
{
    m_BadLinePause = std::clamp<double>(2 * m_BadLinePause, ACTION_CHECK_INTERVAL, LONGEST_PAUSE);
    return RealTime() + m_BadLinePause;
}

void KingdomActionData::CheckAction(const Ptr<ActionData>& march) const
{
    m_NextCheckTime = NEVER;
    // Remember the other marches that have arrived, since they are removed when the reply is read.
    const auto hasArrived = [&, time = LatestServerTime()](const ActionData& other)
    { return &other != &*march && other.IsOutgoing() && other.HasEnded(time); };
    Marches ended = {march};
    for (const MarchStore* store : {&m_ActionDataDict, &m_EnemyDataDict})
        std::ranges::copy(Where(*store, hasArrived), std::back_inserter(ended));
    const auto onReply = [model = weak_from_this(), ended](const Ptr<CommonCBData>& result)
    {
        if (const auto marches = model.lock())
            marches->KingdomActionCheckCallBack(ended, *result);
    };
    HttpNetMgr().KingdomActionCheck(onReply, true);
}

void KingdomActionData::KingdomActionCheckCallBack(const Marches& ended, const CommonCBData& result) const
{
    const bool isLineBad = result.ResCode == CommonCBData::FAIL;
    m_NextCheckTime = isLineBad ? NextTry() : RealTime() + ACTION_CHECK_INTERVAL;
    if (result.ResCode != CommonCBData::SUCCESS)
    {
        // If the connection is fine, the server has refused the check. Stop checking, since it would refuse again.
        m_IsActionCheckFailed |= !isLineBad;
        return;
    }

    UserInfoData::UpdateMessageCount();
    for (const Ptr<ActionData>& march : ended)
        if (std::ranges::count(m_LastRemovedActionDataSet, march) == 0)
            m_LastRemovedActionDataSet.push_back(march);
    RefreshTouchedLands();
    if (std::ranges::any_of(m_LastRemovedActionDataSet, [](const auto& march) { return MayWinOrLoseALand(*march); }))
        HttpNetMgr().TerritoryList({});

    for (const Ptr<ActionData>& march : ended)
        User().CheckQuestEndCondition(DeedsOf(march->m_ActionType));
    LeaveLostHolding(ended);
}

// Reloads the lands on the current maps that the ended marches may have changed.
void KingdomActionData::RefreshTouchedLands() const
{
    const UserInfoData& user = User();
    const int baseWorldID = user.m_ArmyBaseData->CurrBaseWorldID();
    std::vector<KingdomLandIndex> lands;
    bool isBaseTouched = false;
    for (const Ptr<ActionData>& march : m_LastRemovedActionDataSet)
    {
        const KingdomLandData& target = *march->m_TargetLandData;
        if (target.m_Kingdom.m_KingdomID == user.m_CurrKingdomID && !IsExploration(march->m_ActionType))
            lands.push_back(target.m_LandIndex);
        // An army base may be the start of the march or its target.
        for (const Ptr<KingdomLandData>& end : {march->m_StartLandData, march->m_TargetLandData})
            isBaseTouched |= end->IsArmyBase() && end->m_Kingdom.m_WorldID == baseWorldID;
    }
    if (!lands.empty())
        HttpNetMgr().KingdomLandList(user.m_CurrKingdomID, lands, {});
    if (isBaseTouched)
        HttpNetMgr().ArmyBaseAddrInfo(baseWorldID, -1, {});
}
