#include "Project/Popup/Common/EachNewDay.h"

#include "Project/Data/DM.h"
#include "Project/Global/Managers/Time/TimeManager.h"

Routine EachNewDay(Handler<> onNewDay)
{
    while (true)
    {
        // Wait one more second, so that the server's own clock has passed the reset too.
        const DateTime nextDay = DM::Inst().NextDailyReset().AddSeconds(1);
        co_await Until([&] { return TimeMgr().ServerTime() >= nextDay; });
        onNewDay.CallIfAlive();
    }
}
