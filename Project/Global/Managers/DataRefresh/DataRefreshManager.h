#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"

// Marches and trade links age while the player looks at a map. This asks the server again for what is more than ten
// minutes old, as long as a scene that shows it is open.
class DataRefreshManager : public Component
{
public:
    // In seconds: the first of server time, the others of game time.
    static constexpr double REFRESH_UPDATE_INTERVAL = 600;
    static constexpr float REFRESH_CALL_INTERVAL = 3;
    static constexpr float CHECK_LOOP_INTERVAL = 10;

    // The reader of such data tells that it has arrived, and which request brings it again.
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
    // Each start makes the routine before it end, also from inside that one.
    int m_LatestCheck = 0;
};

DataRefreshManager& DataRefreshMgr();
