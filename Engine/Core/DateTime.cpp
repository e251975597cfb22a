#include "Engine/Core/DateTime.h"

#include "Engine/Core/Text.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <ostream>

namespace
{
namespace chrono = std::chrono;

constexpr int LAST_YEAR = 9999;
constexpr chrono::sys_days FIRST_DAY = chrono::year(1) / 1 / 1;

// The letters that patterns use for year, month, day, hour, minute and second. `Parts` holds these six numbers in the
// same order.
constexpr std::string_view PART_LETTERS = "yMdHms";
using Parts = std::array<int, PART_LETTERS.size()>;

chrono::year_month_day CalendarDay(DateTime time)
{
    return FIRST_DAY + chrono::days(TimeSpan(time.Ticks()).Days());
}

// Removes the first run of equal characters from the pattern and returns it.
std::string_view TakeRun(std::string_view& pattern)
{
    const std::string_view run = pattern.substr(0, pattern.find_first_not_of(pattern[0]));
    pattern.remove_prefix(run.size());
    return run;
}

// Removes a number from the start of the text and returns it. `letters` is the length of its pattern: "dd" needs two
// digits, and "d" accepts one or two.
std::optional<int> TakeNumber(std::string_view& text, size_t letters)
{
    const size_t digits = std::min({text.find_first_not_of("0123456789"), text.size(), std::max<size_t>(letters, 2)});
    if (digits < letters)
        return std::nullopt;
    const std::optional<int> number = Text::ParseInt(text.substr(0, digits));
    text.remove_prefix(digits);
    return number;
}

std::optional<DateTime> FromParts(const Parts& parts)
{
    const auto [year, month, day, hour, minute, second] = parts;
    if (year < 1 || year > LAST_YEAR || month < 1 || month > 12 || day < 1 ||
        day > DateTime::DaysInMonth(year, month) || hour > 23 || minute > 59 || second > 59)
        return std::nullopt;
    return DateTime(year, month, day, hour, minute, second);
}
} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
{
    const chrono::sys_days first = chrono::year(std::clamp(year, 0, LAST_YEAR + 1)) / std::clamp(month, 1, 12) / 1;
    const double days = double((first - FIRST_DAY).count()) + day - 1;
    *this = DateTime().AddSeconds(((days * 24 + hour) * 60 + minute) * 60 + second);
}

int DateTime::DaysInMonth(int year, int month)
{
    return int(unsigned((chrono::year(year) / std::clamp(month, 1, 12) / chrono::last).day()));
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern)
{
    Parts parts = {1, 1, 1, 0, 0, 0};
    while (!pattern.empty())
    {
        const std::string_view run = TakeRun(pattern);
        const size_t part = PART_LETTERS.find(run[0]);
        if (part == std::string_view::npos)
        {
            if (!text.starts_with(run))
                return std::nullopt;
            text.remove_prefix(run.size());
            continue;
        }
        const std::optional<int> number = TakeNumber(text, run.size());
        if (!number)
            return std::nullopt;
        parts[part] = run == "yy" ? 2000 + *number : *number;
    }
    return text.empty() ? FromParts(parts) : std::nullopt;
}

std::string DateTime::ToString(std::string_view pattern) const
{
    const Parts parts = {Year(), Month(), Day(), Hour(), Minute(), Second()};
    std::string text;
    while (!pattern.empty())
    {
        const std::string_view run = TakeRun(pattern);
        const size_t part = PART_LETTERS.find(run[0]);
        if (part == std::string_view::npos)
            text += run;
        else
            text += Text::PadLeft(std::to_string(run == "yy" ? parts[part] % 100 : parts[part]), run.size(), '0');
    }
    return text;
}

int DateTime::Year() const
{
    return int(CalendarDay(*this).year());
}

int DateTime::Month() const
{
    return int(unsigned(CalendarDay(*this).month()));
}

int DateTime::Day() const
{
    return int(unsigned(CalendarDay(*this).day()));
}

DateTime DateTime::AddMonths(int64_t months) const
{
    const int current = Year() * 12 + Month() - 1;
    if (months < 12 - current)
        return {};
    if (months >= (LAST_YEAR + 1) * 12 - current)
        return MaxValue();
    const int year = int(current + months) / 12;
    const int month = int(current + months) % 12 + 1;
    return DateTime(year, month, std::min(Day(), DaysInMonth(year, month))) + TimeOfDay();
}

std::ostream& operator<<(std::ostream& stream, DateTime time)
{
    return stream << time.ToString();
}
