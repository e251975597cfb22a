#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum.h"

// Tells the player about finished constructions, research and drills while the game is closed: NotifyMgr().
//
// A completion is identified by its kind and its time. `notifyVariable` is the type of the building, technology or
// unit. `territoryName` is the holding's name as the server sends it. `endTime` is a server time as text.
class INotificationManager
{
public:
    virtual ~INotificationManager() = default;

    virtual bool IsNotifySupport() const = 0;
    virtual bool IsSoundSupport() const = 0;
    virtual bool IsVibrateSupport() const = 0;

    // Called when the player's account has been read. From now on, the server is asked for the next completion whenever
    // a task is complete.
    virtual void InitNotifyData() = 0;
    // Forgets all completions, and cancels the notifications that this run or the last one has scheduled.
    virtual void ClearNotifyData() = 0;
    // Called when one of the three switches in the options has changed, or when the player has lost a holding. Forgets
    // all completions, and asks the server for the next ones.
    virtual void UpdateNotifySetting() = 0;

    virtual void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                               DateTime startTime, int64_t reqTime) = 0;
    virtual void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                               const std::string& endTime) = 0;
    // Called when a task has changed. Removes the completion of that task, which `compStartTime` and `compReqTime`
    // identify. Then adds the next completion of the same kind, which the other parameters describe.
    virtual void ResetActionTime(DateTime compStartTime, int64_t compReqTime, GLEnum::CompleteType type,
                                 int notifyVariable, const std::string& territoryName, const std::string& endTime) = 0;
    virtual void RemoveActionTime(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime) = 0;
    // Called when the server knows no further completion of this kind. Cancels the kind's notifications.
    virtual void EmptyNotifyData(GLEnum::CompleteType type) = 0;
};

INotificationManager& NotifyMgr();
