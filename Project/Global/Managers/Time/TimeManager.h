#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"

struct CommonCBData;

// The server's clock: the last time that the server has sent, plus the real time since then. Every task, event and
// cool-down is measured with this clock and never with the device's. All times are in the server's time zone.
// DateTime() stands for "no time".
class TimeManager : public Component
{
public:
    static constexpr int SERVER_TIME_OFFSET = 9;
    static constexpr double UPDATE_SERVERTIME_INTERVAL = 600;
    static constexpr float TIMECHECK_RETRY_INTERVER = 5;
    static constexpr std::string_view DATETIME_FORMAT = DateTime::STANDARD_PATTERN;
    static constexpr std::string_view DATETIME_ONESTORE_FORMAT = "yyyyMMddHHmmss";
    static constexpr std::string_view DATETIME_STRING_MIN = "0000-00-00 00:00:00";
    static constexpr std::string_view ONLYTIME_FORMAT = "HH:mm:ss";
    static constexpr std::string_view ONLYTIMEWITHOUTSECOND_FORMAT = "HH:mm";

    void Init();

    // Real seconds since the game was started, pauses included.
    static double Elapsed();
    // If the last refresh is ten minutes old or older, this also asks the server for the time.
    DateTime ServerTime();
    void SetServerTime(DateTime time);
    // Both functions ask the server for the time, and with `isActionCheck` also for the marches. If there is no answer,
    // they try again five seconds later. `SyncServerData` first checks whether the session is still valid.
    void SyncServerData(bool isActionCheck);
    void UpdateServerTime(bool isActionCheck);

    // ---- Parsing dates from the server
    // An empty text gives DateTime(); an invalid one also causes a warning.

    static DateTime ParseExact(std::string_view text);
    static DateTime ParseExactOneStore(std::string_view text);
    // Reads a time of day. The date is taken from `m_ServerTime`.
    DateTime ParseExactTime(std::string_view text) const;

    // ---- Formatting dates
    // `DateTimeString` uses the server's format. The others use the device's time zone and date order.

    static std::string DateTimeString(DateTime time) { return time.ToString(DATETIME_FORMAT); }
    std::string DateTimeBaseString(DateTime time) const;
    std::string DateTimeShortString(DateTime time) const;
    std::string DateString(DateTime time) const;
    std::string DateShortString(DateTime time) const;
    std::string TimeString(DateTime time) const;
    std::string DateTimeToString(GLEnum::DateFormatUIType uiType, DateTime time) const;
    // The time that the device's clock shows when a day begins on the server.
    std::string TimeZoneDiff() const;
    static GLEnum::DateFormatType ParseDateFormat(std::string_view devicePattern);

    // ---- Comparing days

    // Whether the two times are on different days. The first function uses the player's time zone, the second the
    // server's.
    bool DateDayDiff(DateTime time, DateTime other) const { return !ToLocal(time).IsSameDay(ToLocal(other)); }
    static bool DateDayDiffByServerDate(DateTime time, DateTime other) { return !time.IsSameDay(other); }

    // ---- Durations, progress and end times

    static bool IsTimeOverOneMonth(int64_t seconds) { return seconds >= 30 * 24 * 3600; }
    static TimeSpan GetTimeSpan(int64_t seconds);
    static DateTime GetCompleteTime(DateTime startTime, double reqSeconds) { return startTime.AddSeconds(reqSeconds); }
    DateTime GetCompleteDateTime(int64_t remainSeconds) { return ServerTime() + GetTimeSpan(remainSeconds); }
    TimeSpan GetProgressTime(DateTime startTime) { return ServerTime() - startTime; }
    TimeSpan GetRemainTime(DateTime startTime) { return startTime - ServerTime(); }
    // From 0 before the start to 1 at the end.
    float GetTimeProgressValue(DateTime startTime, double reqSeconds);
    // If the start has no date, it's a time of day, and the event takes place every day.
    DateTime GetEventCompleteTime(DateTime startTime, double reqSeconds);
    // The start of the event minus the current time, so it's negative while the event is running. When a daily event
    // has ended, its next start counts.
    TimeSpan GetEventRemainTime(DateTime startTime, double reqSeconds);

private:
    DateTime ToLocal(DateTime time) const { return time.AddHours(m_TimeZoneDiffHours); }
    void AutoUpdateServerTime();
    void ServerTimeCallBack(const Ptr<CommonCBData>& cbData, bool isActionCheck);
    void ActionCheckCallBack(const Ptr<CommonCBData>& cbData);
    void Retry(void (TimeManager::*step)(bool), bool isActionCheck);
    Routine RetryLater(void (TimeManager::*step)(bool), bool isActionCheck);

    DateTime m_ServerTime;
    // These two are in real seconds since the game was started.
    double m_ClientStartupTime = 0; // when `m_ServerTime` was set
    double m_LastRefreshTime = 0;
    GLEnum::DateFormatType m_DateOrder = GLEnum::DateFormatType::None;
    double m_TimeZoneDiffHours = 0;
    RoutineHandle m_TimeCoroutine;
};

TimeManager& TimeMgr();
