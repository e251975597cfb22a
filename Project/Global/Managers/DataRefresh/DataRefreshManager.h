#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"

// Marches and trade links get out of date while the player looks at a map. This manager asks the server for them again
// once they are more than ten minutes old, but only while a scene is open that shows them.
class DataRefreshManager : public Component
{
public:
    // Data that are older than this number of seconds are requested again.
    static constexpr double REFRESH_UPDATE_INTERVAL = 600;
    // The pause after each type of data has been checked, in seconds.
    static constexpr float REFRESH_CALL_INTERVAL = 3;
    // The additional pause after all types have been checked, in seconds.
    static constexpr float CHECK_LOOP_INTERVAL = 10;

    // Called when a reply with data of this type has been read. `askAgain` requests the same data again.
    void SetUpdateDateTime(GLEnum::RefreshDataType refreshType, Handler<> askAgain);
    void RemoveRefreshData(GLEnum::RefreshDataType refreshType);

private:
    struct Watched
    {
        DateTime lastUpdate;
        Handler<> askAgain;
    };

    void StartCheck() { StartRoutine(RefreshData(++m_LatestCheck)); }
    Routine RefreshData(int check);
    void RefreshIfDue(GLEnum::RefreshDataType refreshType);

    OrderedMap<GLEnum::RefreshDataType, Watched> m_Watched;
    // The number of the latest check routine. An older routine ends as soon as it finds that it isn't the latest.
    int m_LatestCheck = 0;
};

DataRefreshManager& DataRefreshMgr();
