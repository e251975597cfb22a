#include "Project/Global/Managers/LocalString/StringUtil.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/Words.h"

namespace StringUtil
{
namespace
{
std::string ColoredByLack(bool lacking, std::string_view text)
{
    return Colored(lacking ? CLConst::LACK_CONDITION_COLOR : CLConst::DEFAULT_RESOURCES_COLOR, text);
}

SystemLanguage Language()
{
    return LocalStringMgr().Language();
}

bool HasOrdinals(SystemLanguage language)
{
    return language == SystemLanguage::English || language == SystemLanguage::French;
}

const char* EnglishOrdinalEnding(int64_t number)
{
    constexpr const char* ENDINGS[] = {"th", "st", "nd", "rd"};
    return number % 100 / 10 == 1 || number % 10 > 3 ? "th" : ENDINGS[number % 10];
}

std::string WithUnit(int count, Caption unit)
{
    return std::to_string(count) + Words(unit);
}
} // namespace

std::string GetCountString(int64_t count)
{
    return Format("{0:N0}", count);
}

std::string GetCountString(int64_t countMax, int64_t count)
{
    std::string_view mark;
    for (const std::string_view larger : {MARK_KILO, MARK_MEGA, MARK_GIGA, MARK_TERA})
    {
        // A mark such as "K" takes the place of one digit.
        const int64_t most = mark.empty() ? countMax : countMax / 10;
        // Stop if the count fits, or if another division would make it 0.
        if ((count <= most && count >= -most) || count / 1000 == 0)
            break;
        count /= 1000;
        mark = larger;
    }
    return GetCountString(count).append(mark);
}

std::string GetCountString(int64_t countMax, int64_t reqCount, int64_t haveCount)
{
    return ColoredByLack(haveCount < reqCount, GetCountString(countMax, reqCount));
}

std::string GetOverString(int64_t limitCount, int64_t haveCount)
{
    return ColoredByLack(haveCount > limitCount, std::to_string(haveCount));
}

std::string GetKingdomActionConvoyString(int64_t resource, int64_t convoyPoint, int64_t maxCount)
{
    return ColoredByLack(convoyPoint < resource,
                         GetCountString(maxCount, resource) + " / " + GetCountString(maxCount, convoyPoint));
}

std::string GetKingdomActionFoodString(int64_t requiredCount, int64_t foodCount, int64_t maxCount)
{
    return GetCountString(maxCount, requiredCount, foodCount);
}

std::string GetRankString(int64_t count)
{
    return count > 0 ? GetCountString(count) : GetNoInfoSimbol();
}

std::string GetOderText(int64_t cntNum)
{
    if (!HasOrdinals(Language()))
        return GetCountString(cntNum);
    if (cntNum <= 0)
        return "0";
    if (Language() == SystemLanguage::French)
        return GetCountString(cntNum) + (cntNum == 1 ? "er" : "ème");
    return GetCountString(cntNum) + EnglishOrdinalEnding(cntNum);
}

std::string GetRankText(int64_t rank)
{
    if (HasOrdinals(Language()))
        return GetOderText(rank);
    return GetOderText(rank) + LocalStringMgr().TextIfAny(Message::GuildActionTextRank);
}

std::string GetPercentString(double count, int pointLength, bool isFixedPoint, bool isPlusMark)
{
    const auto places = size_t(std::max(pointLength, 0));
    const std::string format = isFixedPoint ? "N" + std::to_string(places) : "0." + std::string(places, '#');
    return (isPlusMark && count > 0 ? "+" : "") + Format("{0:" + format + "}", count * 100) + GetPercentSimbol();
}

std::string GetTextTime(TimeSpan span)
{
    if (span.TotalSeconds() < 1)
        return " " + WithUnit(0, Caption::TimeSecond);
    std::string text = span.Days() > 0 ? WithUnit(span.Days(), Caption::TimeDay) : "";
    for (const auto& [count, unit] :
         {std::pair(span.Hours(), Caption::TimeHour), std::pair(span.Minutes(), Caption::TimeMinute),
          std::pair(span.Seconds(), Caption::TimeSecond)})
        if (count > 0)
            text += " " + WithUnit(count, unit);
    return text;
}

std::string TimeInWords(TimeSpan span)
{
    return Text::Trim(GetTextTime(span));
}

std::string GetBuildTimeString(TimeSpan span)
{
    span = std::max(span, TimeSpan());
    if (span.Days() == 0)
        return Format("{0:00}:{1:00}:{2:00}", span.Hours(), span.Minutes(), span.Seconds());
    const std::string days = WithUnit(span.Days(), Caption::TimeDay);
    return span.Hours() == 0 ? days : days + " " + WithUnit(span.Hours(), Caption::TimeHour);
}
} // namespace StringUtil
