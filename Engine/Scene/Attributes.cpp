#include "Engine/Scene/Attributes.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Theme.h"

#include <algorithm>
#include <charconv>

const std::string* Attributes::Find(std::string_view name) const
{
    for (const Entry& entry : m_Entries)
        if (entry.name == name)
        {
            entry.read = true;
            return &entry.value;
        }
    return nullptr;
}

std::string Attributes::Text(std::string_view name, std::string_view fallback) const
{
    const std::string* value = Find(name);
    return value ? *value : std::string(fallback);
}

std::vector<float> Attributes::Numbers(std::string_view name) const
{
    std::vector<float> numbers;
    const std::string* value = Find(name);
    if (!value)
        return numbers;
    const char* end = value->data() + value->size();
    for (const char* at = value->data(); (at = std::find_if(at, end, [](char c) { return c != ' '; })) != end;)
    {
        const auto [stop, error] = std::from_chars(at, end, numbers.emplace_back());
        if (error != std::errc())
        {
            ReportBad(name);
            return {};
        }
        at = stop;
    }
    return numbers;
}

float Attributes::Number(std::string_view name, float fallback) const
{
    const std::vector<float> numbers = Numbers(name);
    return numbers.empty() ? fallback : numbers.front();
}

int Attributes::Int(std::string_view name, int fallback) const
{
    const std::string* value = Find(name);
    if (!value)
        return fallback;
    const char* end = value->data() + value->size();
    int number = 0;
    const auto [stop, error] = std::from_chars(value->data(), end, number);
    if (error == std::errc() && stop == end)
        return number;
    ReportBad(name);
    return fallback;
}

Vec2 Attributes::Vector(std::string_view name, Vec2 fallback) const
{
    const std::vector<float> numbers = Numbers(name);
    return numbers.empty() ? fallback : Vec2{numbers[0], numbers[numbers.size() > 1 ? 1 : 0]};
}

bool Attributes::Flag(std::string_view name, bool fallback) const
{
    const std::string* value = Find(name);
    if (value && (*value == "yes" || *value == "no"))
        return *value == "yes";
    if (value)
        ReportBad(name);
    return fallback;
}

Color Attributes::Colour(std::string_view name, Color fallback) const
{
    const std::string* value = Find(name);
    const std::optional<Color> color = value ? Theme::Current().FindColor(*value) : fallback;
    if (!color)
        ReportBad(name);
    return color.value_or(fallback);
}

Clock Attributes::Choice(std::string_view name, Clock fallback) const
{
    const std::string* value = Find(name);
    if (value && (*value == "game" || *value == "real"))
        return *value == "game" ? Clock::Game : Clock::Real;
    if (value)
        ReportBad(name);
    return fallback;
}

int Attributes::Member(std::string_view name, const EnumNames& names, int fallback) const
{
    const std::string* value = Find(name);
    const std::optional<int> member = value ? names.Value(*value, true) : fallback;
    if (!member)
        ReportBad(name);
    return member.value_or(fallback);
}

void Attributes::Set(std::string_view name, std::string value)
{
    const auto found = std::ranges::find(m_Entries, name, &Entry::name);
    if (found == m_Entries.end())
        m_Entries.push_back({std::string(name), std::move(value)});
    else
        found->value = std::move(value);
}

void Attributes::Inherit(const Attributes& style)
{
    for (const Entry& entry : style.m_Entries)
        if (std::ranges::find(m_Entries, entry.name, &Entry::name) == m_Entries.end())
            m_Entries.push_back({entry.name, entry.value, true});
}

std::vector<std::string> Attributes::Names() const
{
    std::vector<std::string> names;
    for (const Entry& entry : m_Entries)
        names.push_back(entry.name);
    return names;
}

void Attributes::ReportUnread() const
{
    for (const Entry& entry : m_Entries)
        if (!std::exchange(entry.read, true))
            Log::Error(m_Where + ": nothing here knows the attribute \"" + entry.name + "\"");
}

void Attributes::ReportBad(std::string_view name) const
{
    Log::Error(m_Where + ": " + std::string(name) + "=\"" + Text(name) + "\" can't be read");
}
