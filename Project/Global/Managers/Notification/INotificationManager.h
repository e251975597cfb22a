#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum.h"

// Tells the player about finished constructions, research and drills while the game is closed.
//
// A task is identified by its kind and its end time. `notifyVariable` is the type of the building, technology or unit.
// `territoryName` is the holding's name as the server sends it. `endTime` is a server time as text.
class INotificationManager
{
public:
    virtual ~INotificationManager() = default;

    virtual bool IsNotifySupport() const = 0;
    virtual bool IsSoundSupport() const = 0;
    virtual bool IsVibrateSupport() const = 0;

    // Called when the player's account has been read. From then on, whenever a task is complete, the game asks the
    // server which task of that kind ends next. It stops asking when such a request fails.
    virtual void InitNotifyData() = 0;
    // Forgets all tasks and cancels their notifications, even those from the last run of the game.
    virtual void ClearNotifyData() = 0;
    // Called for example when one of the three switches in the options has changed, or when the player has lost a
    // holding. Forgets all tasks. If notifications are switched on, asks the server which tasks end next.
    virtual void UpdateNotifySetting() = 0;

    virtual void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                               DateTime startTime, int64_t reqTime) = 0;
    virtual void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                               const std::string& endTime) = 0;
    // Called when a task was shortened, finished early or cancelled. `compStartTime` and `compReqTime` are the task's
    // times before that. The other parameters describe the task of the same kind that ends next.
    virtual void ResetActionTime(DateTime compStartTime, int64_t compReqTime, GLEnum::CompleteType type,
                                 int notifyVariable, const std::string& territoryName, const std::string& endTime) = 0;
    virtual void RemoveActionTime(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime) = 0;
    // Called when no task of this kind is running any more. Cancels the notifications for this kind.
    virtual void EmptyNotifyData(GLEnum::CompleteType type) = 0;
};

INotificationManager& NotifyMgr();
