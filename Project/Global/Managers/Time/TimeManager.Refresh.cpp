#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Session.h"

namespace
{
// A new day may have begun, so the daily attendance and the quests are checked too.
void TakeTime(const ServerTimeCBData& reply)
{
    TimeMgr().SetServerTime(reply.CurrServerTime);
    User().CheckDailyAttendance(false);
    UserInfoData::CheckQeustReset();
}
} // namespace

void TimeManager::AutoUpdateServerTime()
{
    m_LastRefreshTime = Elapsed();
    if (IsAtTheTitle())
        return;
    const auto onReply = [](const ServerTimeCBData& reply)
    {
        HttpNetMgr().CheckSession(Reply().Unasked());
        TakeTime(reply);
    };
    HttpNetMgr().ServerTime(Reply<ServerTimeCBData>().Then(onReply).Unasked(), false);
}

void TimeManager::SyncServerData(bool isActionCheck)
{
    if (IsAtTheTitle())
        return;
    const auto onChecked = [=, this](const Ptr<CommonCBData>& cbData)
    {
        // A phone often regains its connection only some seconds after the player returns to the game.
        if (cbData->ResCode == CommonCBData::FAIL)
            return Retry(&TimeManager::SyncServerData, isActionCheck);
        if (GL::Inst().CheckNTCommonCBData(cbData))
            UpdateServerTime(isActionCheck);
    };
    HttpNetMgr().CheckSession({this, onChecked});
}

void TimeManager::UpdateServerTime(bool isActionCheck)
{
    m_LastRefreshTime = Elapsed();
    const auto onReply = [=, this](const Ptr<CommonCBData>& cbData) { ServerTimeCallBack(cbData, isActionCheck); };
    HttpNetMgr().ServerTime({this, onReply}, false);
}

void TimeManager::ServerTimeCallBack(const Ptr<CommonCBData>& cbData, bool isActionCheck)
{
    if (cbData->ResCode == CommonCBData::SUCCESS)
        TakeTime(*cbData.As<ServerTimeCBData>());
    // `NT_ALREADY` needs no retry: another request for the time is pending. The marches are checked all the same.
    else if (cbData->ResCode != CommonCBData::NT_ALREADY)
        return Retry(&TimeManager::UpdateServerTime, isActionCheck);
    // If the player has signed out meanwhile, there are no marches.
    if (isActionCheck && !IsAtTheTitle())
        HttpNetMgr().KingdomActionCheck(HANDLER(ActionCheckCallBack), false);
}

void TimeManager::ActionCheckCallBack(const Ptr<CommonCBData>& cbData)
{
    if (cbData->ResCode != CommonCBData::SUCCESS)
        Retry(&TimeManager::UpdateServerTime, true);
}

void TimeManager::Retry(void (TimeManager::*step)(bool), bool isActionCheck)
{
    m_TimeCoroutine.Stop();
    m_TimeCoroutine = StartRoutine(RetryLater(step, isActionCheck));
}

Routine TimeManager::RetryLater(void (TimeManager::*step)(bool), bool isActionCheck)
{
    co_await Seconds(TIMECHECK_RETRY_INTERVER);
    (this->*step)(isActionCheck);
}
