#include "Project/Global/Managers/Time/TimeManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Device/TimeAway.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Manager.h"

using GLEnum::DateFormatType;

namespace
{
struct DatePatterns
{
    std::string_view dateTime, dateTimeShort, date, dateShort;
};

const DatePatterns& PatternsOf(DateFormatType order)
{
    static constexpr DatePatterns YMD{"yyyy-MM-dd HH:mm:ss", "MM-dd HH:mm", "yyyy-MM-dd", "yy.MM.dd"};
    static constexpr DatePatterns DMY{"dd-MM-yyyy HH:mm:ss", "dd-MM HH:mm", "dd-MM-yyyy", "dd.MM.yy"};
    static constexpr DatePatterns MDY{"MM-dd-yyyy HH:mm:ss", "MM-dd HH:mm", "MM-dd-yyyy", "MM.dd.yy"};
    return order == DateFormatType::DMY ? DMY : order == DateFormatType::MDY ? MDY : YMD;
}

std::optional<DateTime> Parse(std::string_view text, std::string_view pattern, std::string_view who)
{
    if (text.empty() || text == TimeManager::DATETIME_STRING_MIN)
        return std::nullopt;
    const std::optional<DateTime> time = DateTime::Parse(text, pattern);
    if (!time)
        Log::Warning(Format("TimeManager::{0} DateTime.ParseExact Error!!! : {1}", who, text));
    return time;
}

bool IsDaily(DateTime startTime)
{
    return startTime.Date().IsNone();
}

// Returns when the event starts. For a daily event, this is today, or yesterday if yesterday's event is still running.
DateTime CurrentStart(DateTime startTime, double reqSeconds, DateTime now)
{
    if (!IsDaily(startTime))
        return startTime;
    const DateTime today = now.Date() + startTime.TimeOfDay();
    const DateTime yesterday = today.AddDays(-1);
    return now < today && now < yesterday.AddSeconds(reqSeconds) ? yesterday : today;
}
} // namespace

void TimeManager::Init()
{
    // A guess, until the server sends its time. During an earthquake it may send none.
    SetServerTime(App().Device().UtcNow().AddHours(SERVER_TIME_OFFSET));
    m_DateOrder = ParseDateFormat(Build::DeviceDatePattern());
    m_TimeZoneDiffHours = App().Device().utcOffset.TotalHours() - SERVER_TIME_OFFSET;
}

double TimeManager::Elapsed()
{
    return App().Time().Now(Clock::Real) + App().Single<TimeAway>().seconds;
}

DateTime TimeManager::ServerTime()
{
    const double now = Elapsed();
    if (now - m_LastRefreshTime >= UPDATE_SERVERTIME_INTERVAL)
        AutoUpdateServerTime();
    return m_ServerTime.AddSeconds(now - m_ClientStartupTime);
}

void TimeManager::SetServerTime(DateTime time)
{
    m_ServerTime = time;
    m_ClientStartupTime = m_LastRefreshTime = Elapsed();
}

// ---- Parsing and formatting dates

DateTime TimeManager::ParseExact(std::string_view text)
{
    return Parse(text, DATETIME_FORMAT, "ParseExact").value_or(DateTime());
}

DateTime TimeManager::ParseExactOneStore(std::string_view text)
{
    return Parse(text, DATETIME_ONESTORE_FORMAT, "ParseExactOneStore").value_or(DateTime());
}

DateTime TimeManager::ParseExactTime(std::string_view text) const
{
    const std::optional<DateTime> time = Parse(text, "H:mm:ss", "ParseExactTime");
    return time ? m_ServerTime.Date() + time->TimeOfDay() : DateTime();
}

DateFormatType TimeManager::ParseDateFormat(std::string_view devicePattern)
{
    std::string order;
    for (const char letter : devicePattern)
        if ((letter == 'y' || letter == 'M' || letter == 'd') && !order.ends_with(letter))
            order += letter;
    if (order.starts_with("yM"))
        return DateFormatType::YMD;
    if (order.starts_with("dM"))
        return DateFormatType::DMY;
    return order.starts_with("Md") ? DateFormatType::MDY : DateFormatType::None;
}

std::string TimeManager::DateTimeBaseString(DateTime time) const
{
    return ToLocal(time).ToString(PatternsOf(m_DateOrder).dateTime);
}

std::string TimeManager::DateTimeShortString(DateTime time) const
{
    return ToLocal(time).ToString(PatternsOf(m_DateOrder).dateTimeShort);
}

std::string TimeManager::DateString(DateTime time) const
{
    return ToLocal(time).ToString(PatternsOf(m_DateOrder).date);
}

std::string TimeManager::DateShortString(DateTime time) const
{
    return ToLocal(time).ToString(PatternsOf(m_DateOrder).dateShort);
}

std::string TimeManager::TimeString(DateTime time) const
{
    return ToLocal(time).ToString(ONLYTIME_FORMAT);
}

std::string TimeManager::DateTimeToString(GLEnum::DateFormatUIType uiType, DateTime time) const
{
    // In the order of `DateFormatUIType`.
    static constexpr std::array WRITERS = {&TimeManager::DateString, &TimeManager::TimeString,
                                           &TimeManager::DateTimeBaseString, &TimeManager::DateShortString,
                                           &TimeManager::DateTimeShortString};
    const size_t index = static_cast<size_t>(uiType);
    return index < WRITERS.size() ? (this->*WRITERS[index])(time) : "";
}

std::string TimeManager::TimeZoneDiff() const
{
    return ToLocal(DateTime(2017, 1, 1)).ToString(ONLYTIMEWITHOUTSECOND_FORMAT);
}

// ---- Durations, progress and end times

TimeSpan TimeManager::GetTimeSpan(int64_t seconds)
{
    constexpr int64_t LONGEST = INT64_MAX / TimeSpan::TICKS_PER_SECOND;
    return TimeSpan(std::clamp(seconds, -LONGEST, LONGEST) * TimeSpan::TICKS_PER_SECOND);
}

float TimeManager::GetTimeProgressValue(DateTime startTime, double reqSeconds)
{
    if (reqSeconds <= 0)
        return 1;
    return static_cast<float>(std::clamp(GetProgressTime(startTime).TotalSeconds() / reqSeconds, 0.0, 1.0));
}

DateTime TimeManager::GetEventCompleteTime(DateTime startTime, double reqSeconds)
{
    return CurrentStart(startTime, reqSeconds, ServerTime()).AddSeconds(reqSeconds);
}

TimeSpan TimeManager::GetEventRemainTime(DateTime startTime, double reqSeconds)
{
    const DateTime now = ServerTime();
    const DateTime start = CurrentStart(startTime, reqSeconds, now);
    const bool isOverForToday = IsDaily(startTime) && start.AddSeconds(reqSeconds) < now;
    return (isOverForToday ? start.AddDays(1) : start) - now;
}

TimeManager& TimeMgr()
{
    return Manager<TimeManager>();
}
