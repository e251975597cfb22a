#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum.h"

// Tells the player, while the game is closed, that a construction, a research or a drill is done: NotifyMgr().
//
// A completion is known by its kind and its end. `notifyVariable` is the type of the building, the technology or the
// unit; `territoryName` is the holding's name value as the server sent it; `endTime` is a server time as text.
class INotificationManager
{
public:
    virtual ~INotificationManager() = default;

    virtual bool IsNotifySupport() const = 0;
    virtual bool IsSoundSupport() const = 0;
    virtual bool IsVibrateSupport() const = 0;

    // A lord has been read: from now on the server is asked for the next completion when one has passed.
    virtual void InitNotifyData() = 0;
    // Forgets every completion, and cancels what this run or the last has scheduled.
    virtual void ClearNotifyData() = 0;
    // One of the three switches in the options has changed, or works have gone with their holding. Begins anew with
    // what the server knows.
    virtual void UpdateNotifySetting() = 0;

    virtual void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                               DateTime startTime, int64_t reqTime) = 0;
    virtual void SetActionTime(GLEnum::CompleteType type, int notifyVariable, const std::string& territoryName,
                               const std::string& endTime) = 0;
    // The task that began at `compStartTime` has changed, and this is now the kind's next completion.
    virtual void ResetActionTime(DateTime compStartTime, int64_t compReqTime, GLEnum::CompleteType type,
                                 int notifyVariable, const std::string& territoryName, const std::string& endTime) = 0;
    virtual void RemoveActionTime(GLEnum::CompleteType type, DateTime startTime, int64_t reqTime) = 0;
    // The server knows no further completion of this kind.
    virtual void EmptyNotifyData(GLEnum::CompleteType type) = 0;
};

INotificationManager& NotifyMgr();
