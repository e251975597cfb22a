#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"

struct CommonCBData;

// The server's clock: the time that it last told, plus the real time since. Every task, event and cool-down is measured
// by it and never by the device's clock. All times are in the server's zone; DateTime() stands for none.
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

    // Reading it after ten minutes without a refresh asks the server again.
    DateTime ServerTime();
    void SetServerTime(DateTime time);
    // These two try again every five seconds until the server answers, and bear it in silence.
    // After a pause: checks the session, then reads the time, then checks the marches if asked to.
    void SyncServerData(bool isActionCheck);
    void UpdateServerTime(bool isActionCheck);

    // ---- Reading the server's texts. An empty text gives none, a bad one also a warning.

    static DateTime ParseExact(std::string_view text);
    static DateTime ParseExactOneStore(std::string_view text);
    // A time of day, on the date that the server last told.
    DateTime ParseExactTime(std::string_view text) const;

    // ---- Texts. The first is the server's own form; the others are in the device's zone and date order.

    static std::string DateTimeString(DateTime time) { return time.ToString(DATETIME_FORMAT); }
    std::string DateTimeBaseString(DateTime time) const;
    std::string DateTimeShortString(DateTime time) const;
    std::string DateString(DateTime time) const;
    std::string DateShortString(DateTime time) const;
    std::string TimeString(DateTime time) const;
    std::string DateTimeToString(GLEnum::DateFormatUIType uiType, DateTime time) const;
    // What the device's clock shows when a server day begins.
    std::string TimeZoneDiff() const;
    static GLEnum::DateFormatType ParseDateFormat(std::string_view devicePattern);

    // ---- Days and durations

    // Whether they fall on different days, for the player or for the server.
    bool DateDayDiff(DateTime time, DateTime other) const { return !ToLocal(time).IsSameDay(ToLocal(other)); }
    static bool DateDayDiffByServerDate(DateTime time, DateTime other) { return !time.IsSameDay(other); }
    static bool IsTimeOverOneMonth(int64_t seconds) { return seconds >= 30 * 24 * 3600; }
    static TimeSpan GetTimeSpan(int64_t seconds);
    static DateTime GetCompleteTime(DateTime startTime, double reqSeconds) { return startTime.AddSeconds(reqSeconds); }
    DateTime GetCompleteDateTime(int64_t remainSeconds) { return ServerTime() + GetTimeSpan(remainSeconds); }
    TimeSpan GetProgressTime(DateTime startTime) { return ServerTime() - startTime; }
    TimeSpan GetRemainTime(DateTime startTime) { return startTime - ServerTime(); }
    // From 0 before the start to 1 at the end.
    float GetTimeProgressValue(DateTime startTime, double reqSeconds);
    // A start without a date is a time of day, and the event comes back daily.
    DateTime GetEventCompleteTime(DateTime startTime, double reqSeconds);
    // Until the next start; negative while the event runs.
    TimeSpan GetEventRemainTime(DateTime startTime, double reqSeconds);

private:
    // Real seconds since the start, pauses included.
    static double Elapsed();
    DateTime ToLocal(DateTime time) const { return time.AddHours(m_TimeZoneDiffHours); }
    void AutoUpdateServerTime();
    void ServerTimeCallBack(const Ptr<CommonCBData>& cbData, bool isActionCheck);
    void ActionCheckCallBack(const Ptr<CommonCBData>& cbData);
    void Retry(void (TimeManager::*step)(bool), bool isActionCheck);
    Routine RetryLater(void (TimeManager::*step)(bool), bool isActionCheck);

    DateTime m_ServerTime;
    // Both on the application's real clock.
    double m_ClientStartupTime = 0;
    double m_LastRefreshTime = 0;
    GLEnum::DateFormatType m_DateOrder = GLEnum::DateFormatType::None;
    double m_TimeZoneDiffHours = 0;
    RoutineHandle m_TimeCoroutine;
};

TimeManager& TimeMgr();
