/*
 * Polls the watched kinds of data and asks for a kind again once it's out of date and the open
 * scene shows it. Each change to m_Watched starts a new routine with a higher number and its own
 * copy of the keys, and the previous routine stops at its next comparison of numbers. A repeated
 * request also counts as such a change, so it restarts the round.
 */
#include "Project/Global/Managers/DataRefresh/DataRefreshManager.h"

#include "Project/Data/Common/IHolding.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
bool IsShown(GLEnum::RefreshDataType refreshType)
{
    using enum GLEnum::SceneType;
    const IHolding* holding = CurrentHolding();
    switch (SceneMgr().CurrSceneType())
    {
    case TerritoryScene: return holding != nullptr;
    case KingdomScene:
    case WorldScene:
    case ShrineScene:
    case ArmyBaseScene:
        // Only towns have trade links.
        return holding &&
               (refreshType != GLEnum::RefreshDataType::TradeData || !(holding->IsShrine() || holding->IsArmyBase()));
    default: return false;
    }
}
} // namespace

void DataRefreshManager::SetUpdateDateTime(GLEnum::RefreshDataType refreshType, Handler<> askAgain)
{
    m_Watched[refreshType] = {TimeMgr().ServerTime(), std::move(askAgain)};
    StartCheck();
}

void DataRefreshManager::RemoveRefreshData(GLEnum::RefreshDataType refreshType)
{
    m_Watched.Remove(refreshType);
    StartCheck();
}

Routine DataRefreshManager::RefreshData(int check)
{
    const std::vector<GLEnum::RefreshDataType> kinds = m_Watched.Keys();
    while (!kinds.empty())
    {
        for (const GLEnum::RefreshDataType refreshType : kinds)
        {
            // Both methods that change m_Watched raise m_LatestCheck, so past this test the key is
            // still in the map.
            if (check != m_LatestCheck)
                co_return;
            RefreshIfDue(refreshType);
            co_await Seconds(REFRESH_CALL_INTERVAL);
        }
        // With two kinds, a round in which nothing is due takes 2 * 3 + 10 = 16 seconds.
        co_await Seconds(CHECK_LOOP_INTERVAL);
    }
}

void DataRefreshManager::RefreshIfDue(GLEnum::RefreshDataType refreshType)
{
    // A copy, so the handler outlives any change that its own call makes to m_Watched.
    const Watched watched = m_Watched.Get(refreshType);
    if (!IsShown(refreshType) ||
        (TimeMgr().ServerTime() - watched.lastUpdate).TotalSeconds() <= REFRESH_UPDATE_INTERVAL)
        return;
    // This counts as an update even if the request fails, so the next try is ten minutes away.
    SetUpdateDateTime(refreshType, watched.askAgain);
    watched.askAgain();
}

DataRefreshManager& DataRefreshMgr()
{
    return Manager<DataRefreshManager>();
}
