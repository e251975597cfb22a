/*
 * Builds display texts from a format ID and a comma-separated list of arguments. The pattern comes
 * from m_FormatDataDict, ArgumentText turns each argument into text, and TryFormatList puts them
 * together. An argument is a quoted server time, other quoted text, or the ID of another format
 * whose contents are inserted. If the pattern is missing or doesn't fit, the escaped contents are
 * returned after a warning.
 */
#include "Project/Global/Managers/LocalString/FormatCodeData.h"

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using GLEnum::DateFormatUIType;

namespace
{
bool IsQuoted(std::string_view value)
{
    // The size test keeps a single quote character from counting as both ends.
    return value.size() >= 2 && value.front() == '"' && value.back() == '"';
}

std::string_view Unquoted(std::string_view value)
{
    // Needs a value that passed IsQuoted; with one character, size() - 2 would wrap around.
    return value.substr(1, value.size() - 2);
}

bool LooksLikeServerTime(std::string_view value)
{
    constexpr std::string_view SHAPE = "\"####-##-## ##:##:##\"";
    // A # accepts any character, not just a digit, so DateTime::Parse can still fail on a match.
    return std::ranges::equal(value, SHAPE, [](char given, char wanted) { return wanted == '#' || given == wanted; });
}
} // namespace

void FormatCodeData::AddFormatData(FormatData formatData)
{
    // emplace keeps the first contents of an ID; a duplicate is dropped.
    if (!m_FormatDataDict.emplace(formatData.FormatID, std::move(formatData.Contents)).second)
        Log::Warning(Format("LocalStringManager::AddFormatData({0}) key has already existed!", formatData.FormatID));
}

std::string FormatCodeData::GetFormatContents(int64_t formatID) const
{
    const auto found = m_FormatDataDict.find(formatID);
    return found == m_FormatDataDict.end() ? std::string() : found->second;
}

std::string FormatCodeData::GetFormatContents(std::string_view formatValue) const
{
    if (formatValue.empty())
        return {};
    if (IsQuoted(formatValue))
        return std::string(Unquoted(formatValue));
    // Zero and text that isn't a number both end up below, where the value itself is returned.
    if (const int64_t formatID = Text::ParseLong(formatValue).value_or(0))
        return GetFormatContents(formatID);
    Log::Warning(Format("FormatCodeData::GetFormatContents long.Parse Fail : {0}", formatValue));
    return std::string(formatValue);
}

std::string FormatCodeData::GetFormatContents(int64_t formatID, std::string_view contents, Escape escape) const
{
    if (contents.empty())
    {
        Log::Warning(Format("FormatCodeData::GetFormatContents contents is NULL!!! : {0}", formatID));
        return {};
    }
    if (formatID <= 0)
        return std::string(contents);
    const std::string pattern = GetFormatContents(formatID);
    if (pattern.empty())
    {
        Log::Warning(Format("FormatCodeData::GetFormatContents formatData is NULL!!! : {0}", formatID));
        return escape(contents);
    }

    std::vector<AnyValue> arguments;
    // The size before adding is the argument's place. With the contents "Town",12 the argument at
    // place 0 is Town, and the one at place 1 is the contents of format 12.
    for (const std::string& value : StringUtil::CommaStringSplit(contents))
        arguments.emplace_back(ArgumentText(value, pattern, int(arguments.size()), escape));
    if (std::optional<std::string> text = TryFormatList(pattern, arguments))
        return std::move(*text);
    Log::Warning(Format("LocalStringManager::GetFormatContents Format Exception Error : {0}({1}) / {2}\n({3})", pattern,
                        formatID, contents, "the text does not fit its arguments"));
    return escape(contents);
}

std::string FormatCodeData::GetFormatContents(const std::vector<std::pair<int64_t, std::string>>& codes) const
{
    std::string text;
    for (const auto& [formatID, contents] : codes)
        text += GetFormatContents(formatID, contents);
    return text;
}

DateFormatUIType FormatCodeData::GetDateFormatUIType(std::string_view oriString, int num)
{
    // For num 1 and the text {1:Abc} the style is Abc, which then has to equal a member's name.
    const std::string style = StringUtil::GetPartString(oriString, Format("{{{0}:", num), "}");
    for (const DateFormatUIType type : MembersOf<DateFormatUIType>())
        if (NameOf(type) == style)
            return type;
    return DateFormatUIType::None;
}

std::string FormatCodeData::ArgumentText(std::string_view value, std::string_view pattern, int place,
                                         Escape escape) const
{
    // Server times are quoted as well, so they have to be tested for first.
    if (!LooksLikeServerTime(value))
        return IsQuoted(value) ? escape(Unquoted(value)) : GetFormatContents(value);
    if (const std::optional<DateTime> time = DateTime::Parse(Unquoted(value)))
        return TimeMgr().DateTimeToString(GetDateFormatUIType(pattern, place), *time);
    Log::Warning(Format("LocalStringManager::GetFormatContents DateTime.ParseExact Error!!! : {0}", value));
    return std::string(value);
}
