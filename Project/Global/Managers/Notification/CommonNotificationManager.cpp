#include "Project/Global/Managers/Notification/CommonNotificationManager.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using GLEnum::CompleteType;

namespace
{
template <class Record>
std::string NameOrNothing(const Ptr<Record>& record)
{
    return record ? record->Name() : "";
}

// Empty for a kind of task without notifications.
std::optional<Notifications::Message> MakeNotifyMessage(CompleteType type, int variable, const std::string& holding)
{
    using enum Message;
    const DM& dm = DM::Inst();
    const auto message = [](Message title, Message text, const auto&... arguments)
    { return Notifications::Message{.title = Words(title), .text = Words(text, arguments...)}; };
    switch (type)
    {
    case CompleteType::Building:
        return message(NotifyBuildingTitle, NotifyBuildingMessage, holding,
                       NameOrNothing(dm.GetBuildingData(GLEnum::BuildingType(variable))));
    case CompleteType::Research:
        return message(NotifyResearchTitle, NotifyResearchNotifyMessage, NameOrNothing(dm.GetTechData(variable)));
    case CompleteType::ArmUnitDrill:
        return message(NotifyArmUnitDrillTitle, NotifyArmUnitDrillNotifyMessage, holding,
                       NameOrNothing(dm.GetArmUnitData(variable)));
    default: return std::nullopt;
    }
}
} // namespace

void CommonNotificationManager::Init()
{
    m_IsNotifyEnable = Config().NotifyAlarmOn();
    for (size_t index = 0; index < m_Kinds.size(); ++index)
        m_Kinds[index].type = CompleteType(index);
}

void CommonNotificationManager::InitNotifyData()
{
    StartTimer();
}

// The notifications to cancel may come from the last run, so their IDs are read from the settings.
void CommonNotificationManager::ClearNotifyData()
{
    m_NotifyQueue.clear();
    for (Kind& kind : m_Kinds)
    {
        kind.completions.clear();
        kind.notifyNo = std::max(Config().NotifyNo(kind.type).Get(), 0) % NOTIFYTYPEGAP;
        kind.notifyTime = TimeManager::ParseExact(Config().NotifyTime(kind.type).Get());
    }
    RemoveAllNotify();
    for (Kind& kind : m_Kinds)
        Unschedule(kind);
}

void CommonNotificationManager::UpdateNotifySetting()
{
    m_IsNotifyEnable = Config().NotifyAlarmOn();
    ClearNotifyData();
    // The player may be signed out here: a sign-out also closes the options, which then call this function.
    if (!m_IsNotifyEnable || User().m_UserID == 0)
        return;
    m_NotifyQueue = {CompleteType::Building, CompleteType::Research, CompleteType::ArmUnitDrill};
    AskForNext();
}

// ---- Completion times of tasks

void CommonNotificationManager::SetActionTime(CompleteType type, int notifyVariable, const std::string& territoryName,
                                              DateTime startTime, int64_t reqTime)
{
    Add(type, TimeManager::GetCompleteTime(startTime, double(reqTime)), {notifyVariable, territoryName});
}

void CommonNotificationManager::SetActionTime(CompleteType type, int notifyVariable, const std::string& territoryName,
                                              const std::string& endTime)
{
    Add(type, TimeManager::ParseExact(endTime), {notifyVariable, territoryName});
}

void CommonNotificationManager::ResetActionTime(DateTime compStartTime, int64_t compReqTime, CompleteType type,
                                                int notifyVariable, const std::string& territoryName,
                                                const std::string& endTime)
{
    if (Kind* kind = KindOf(type))
        kind->completions.erase(TimeManager::GetCompleteTime(compStartTime, double(compReqTime)));
    SetActionTime(type, notifyVariable, territoryName, endTime);
}

void CommonNotificationManager::RemoveActionTime(CompleteType type, DateTime startTime, int64_t reqTime)
{
    Kind* kind = KindOf(type);
    if (!kind)
        return;
    kind->completions.erase(TimeManager::GetCompleteTime(startTime, double(reqTime)));
    SendNotifyMessage(*kind);
}

void CommonNotificationManager::EmptyNotifyData(CompleteType type)
{
    if (Kind* kind = KindOf(type))
        RemoveLocalNotification(*kind);
}

CommonNotificationManager::Kind* CommonNotificationManager::KindOf(CompleteType type)
{
    return size_t(type) < m_Kinds.size() ? &m_Kinds[size_t(type)] : nullptr;
}

void CommonNotificationManager::Add(CompleteType type, DateTime endTime, NotificationData data)
{
    Kind* kind = KindOf(type);
    if (!kind || !m_IsNotifyEnable)
        return;
    kind->completions.emplace(endTime, std::move(data));
    SendNotifyMessage(*kind);
}

// ---- Notifications on the device

int CommonNotificationManager::Kind::Id(size_t reminder) const
{
    return int(type) * NOTIFYTYPEGAP + (notifyNo + int(reminder)) % NOTIFYTYPEGAP;
}

void CommonNotificationManager::SendNotifyMessage(Kind& kind)
{
    const auto next = kind.completions.upper_bound(TimeMgr().ServerTime());
    if (next == kind.completions.end())
        return RemoveLocalNotification(kind);
    const auto& [endTime, data] = *next;
    if (endTime == kind.notifyTime)
        return;
    if (const auto message = MakeNotifyMessage(kind.type, data.NotifyVariable, FormatText(data.TerritoryNameValue)))
        SendLocalNotification(kind, endTime, *message);
}

void CommonNotificationManager::SendLocalNotification(Kind& kind, DateTime endTime, Notifications::Message message)
{
    RemoveLocalNotification(kind);
    message.sound = Config().NotifySoundOn();
    message.vibrate = IsVibrateSupport() && Config().NotifyVibrateOn();
    for (size_t reminder = 0; reminder < ADDNOTIFYDAYS.size(); ++reminder)
    {
        message.id = kind.Id(reminder);
        message.delaySeconds =
            int64_t(TimeMgr().GetRemainTime(endTime.AddDays(ADDNOTIFYDAYS[reminder])).TotalSeconds());
        SendNotify(message);
    }
    kind.notifyTime = endTime;
    Config().SetNotifyData(kind.type, kind.notifyNo, TimeManager::DateTimeString(endTime));
}

void CommonNotificationManager::RemoveLocalNotification(Kind& kind)
{
    RemoveNotify(kind);
    Unschedule(kind);
}

void CommonNotificationManager::RemoveAllNotify()
{
    for (const Kind& kind : m_Kinds)
        RemoveNotify(kind);
}

void CommonNotificationManager::RemoveNotify(const Kind& kind)
{
    if (kind.notifyTime.IsNone())
        return;
    for (size_t reminder = 0; reminder < ADDNOTIFYDAYS.size(); ++reminder)
        Service().Cancel(kind.Id(reminder));
}

void CommonNotificationManager::Unschedule(Kind& kind)
{
    if (std::exchange(kind.notifyTime, {}).IsNone())
        return;
    Config().NotifyTime(kind.type).Remove();
    kind.notifyNo = (kind.notifyNo + int(ADDNOTIFYDAYS.size())) % NOTIFYTYPEGAP;
}

// ---- Timer for the next finished task
// After a task has ended, asks the server when the next one ends. The timer stops while the server is asked, and after
// a failure.

void CommonNotificationManager::StartTimer()
{
    if (m_IsNotifyEnable && !m_Timer.IsRunning())
        m_Timer = StartRoutine(NotifyTimer());
}

Routine CommonNotificationManager::NotifyTimer()
{
    co_await Seconds(3);
    while (m_IsNotifyEnable)
    {
        for (const Kind& kind : m_Kinds)
            if (!kind.notifyTime.IsNone() && kind.notifyTime < TimeMgr().ServerTime())
                m_NotifyQueue.push_back(kind.type);
        if (!m_NotifyQueue.empty())
            co_return AskForNext();
        co_await Seconds(1);
    }
}

void CommonNotificationManager::AskForNext()
{
    const CompleteType type = m_NotifyQueue.front();
    m_NotifyQueue.pop_front();
    HttpNetMgr().NotifyInfo(type, HANDLER(NotifyInfoCallBack));
}

void CommonNotificationManager::NotifyInfoCallBack(const Ptr<CommonCBData>& cbData)
{
    if (cbData->ResCode == CommonCBData::SUCCESS)
        m_NotifyQueue.empty() ? StartTimer() : AskForNext();
}
