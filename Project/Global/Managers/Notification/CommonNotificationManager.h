#pragma once

#include "Engine/Device/Notifications.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Network/Http/CommonCBData.h"

#include "Engine/Scene/Component.h"

#include <array>
#include <deque>
#include <map>

// For each kind of task (construction, research and drill), the device shows a notification when the next task is
// complete. Four reminders follow later, in case the player doesn't return to the game. There is a derived class for
// Android and one for iPhones.
class CommonNotificationManager : public Component, public INotificationManager
{
public:
    // The notification and the four reminders appear this many days after the task is complete.
    static constexpr std::array ADDNOTIFYDAYS = {0, 1, 3, 20, 60};
    // The number of notification IDs that are reserved for each kind.
    static constexpr int NOTIFYTYPEGAP = 10000;

    void Init();

    void InitNotifyData() override;
    void ClearNotifyData() final;
    void UpdateNotifySetting() final;
    void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                       DateTime startTime, int64_t reqTime) final;
    void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                       const std::string& endTime) final;
    void ResetActionTime(DateTime compStartTime, int64_t compReqTime, GLEnum::CompleteType type, int notifyVariable,
                         const std::string& territoryName, const std::string& endTime) final;
    void RemoveActionTime(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime) final;
    void EmptyNotifyData(GLEnum::CompleteType type) final;

protected:
    static Notifications& Service() { return App().Single<Notifications>(); }

    virtual void SendNotify(Notifications::Message message) { Service().Schedule(message); }
    // Cancels all notifications on the device. The caller then updates `m_Kinds`.
    virtual void RemoveAllNotify();

private:
    struct NotificationData
    {
        int NotifyVariable = 0;
        std::string TerritoryNameValue;
    };

    struct Kind
    {
        int Id(size_t reminder) const;

        GLEnum::CompleteType type{};
        std::map<DateTime, NotificationData> completions;
        // `Id` computes the IDs of the notifications from this number.
        int notifyNo = 0;
        // The end time of the task for which notifications are scheduled, or none.
        DateTime notifyTime;
    };

    // Null for a value that isn't a kind of task.
    Kind* KindOf(GLEnum::CompleteType type);
    void Add(GLEnum::CompleteType type, DateTime endTime, NotificationData data);
    void SendNotifyMessage(Kind& kind);
    void SendLocalNotification(Kind& kind, DateTime endTime, Notifications::Message message);
    void RemoveLocalNotification(Kind& kind);
    static void RemoveNotify(const Kind& kind);
    static void Unschedule(Kind& kind);

    void StartTimer();
    Routine NotifyTimer();
    void AskForNext();
    void NotifyInfoCallBack(const Ptr<CommonCBData>& cbData);

    bool m_IsNotifyEnable = false;
    std::array<Kind, size_t(GLEnum::CompleteType::Count)> m_Kinds;
    // For these kinds of tasks, the game will ask the server which task ends next.
    std::deque<GLEnum::CompleteType> m_NotifyQueue;
    RoutineHandle m_Timer;
};
