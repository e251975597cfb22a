#include "Project/Global/Managers/Time/TimeManager.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Session.h"

namespace
{
bool IsAtTheTitle()
{
    return SceneMgr().CurrSceneType() == GLEnum::SceneType::LoginScene;
}
} // namespace

void TimeManager::AutoUpdateServerTime()
{
    m_LastRefreshTime = Elapsed();
    if (!IsAtTheTitle())
        HttpNetMgr().ServerTime(HANDLER(AutoServerTimeCallBack), false);
}

void TimeManager::AutoServerTimeCallBack(const Ptr<CommonCBData>& cbData)
{
    // Nobody asked for this refresh, so a bad line is not worth an alert.
    if (cbData->ResCode == CommonCBData::NT_ALREADY || cbData->ResCode == CommonCBData::FAIL)
        return;
    if (!GL::Inst().CheckNTCommonCBData(cbData))
        return;
    SetServerTime(cbData.As<ServerTimeCBData>()->CurrServerTime);
    HttpNetMgr().CheckSession([](const Ptr<CommonCBData>& reply) { GL::Inst().CheckNTCommonCBData(reply); });
    User().CheckDailyAttendance(false);
    UserInfoData::CheckQeustReset();
}

void TimeManager::SyncServerData(bool isActionCheck)
{
    const auto onChecked = [=, this](const Ptr<CommonCBData>& cbData)
    {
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
        SetServerTime(cbData.As<ServerTimeCBData>()->CurrServerTime);
    // After a long pause a map's own refresh already asks for the time. The marches are to be checked all the same.
    else if (cbData->ResCode != CommonCBData::NT_ALREADY)
        return RetryTimeCall(isActionCheck);
    // Whoever has signed out meanwhile has none.
    if (isActionCheck && !IsAtTheTitle())
        HttpNetMgr().KingdomActionCheck(HANDLER(ActionCheckCallBack), false);
}

void TimeManager::ActionCheckCallBack(const Ptr<CommonCBData>& cbData)
{
    if (cbData->ResCode != CommonCBData::SUCCESS)
        RetryTimeCall(true);
}

void TimeManager::RetryTimeCall(bool isActionCheck)
{
    m_TimeCoroutine.Stop();
    m_TimeCoroutine = StartRoutine(RetryTimeCheck(isActionCheck));
}

Routine TimeManager::RetryTimeCheck(bool isActionCheck)
{
    co_await Seconds(TIMECHECK_RETRY_INTERVER);
    UpdateServerTime(isActionCheck);
}
