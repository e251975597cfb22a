#pragma once

#include "Engine/Device/Notifications.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Network/Http/CommonCBData.h"

#include "Engine/Scene/Component.h"

#include <array>
#include <deque>
#include <map>

// Of each kind, the earliest completion that is still to come is scheduled, with four reminders for a player who stays
// away. When it has passed, the server is asked for the next. A phone's back-end derives from this.
class CommonNotificationManager : public Component, public INotificationManager
{
public:
    // When a completion is announced, in days after it.
    static constexpr std::array ADDNOTIFYDAYS = {0, 1, 3, 20, 60};
    // The width of each kind's range of IDs.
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
    // Cancels what the device has of the kinds; they are forgotten afterwards.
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
        // By their ends.
        std::map<DateTime, NotificationData> completions;
        // Where its IDs in use begin.
        int notifyNo = 0;
        // The end that is scheduled, or none.
        DateTime notifyTime;
    };

    // None for what is no kind.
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
    // The kinds whose next completion the server is to be asked for.
    std::deque<GLEnum::CompleteType> m_NotifyQueue;
    RoutineHandle m_Timer;
};
