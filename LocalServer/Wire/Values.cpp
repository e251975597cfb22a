#include "LocalServer/Wire/Values.h"

#include "Engine/Core/Text.h"

namespace LocalServer
{
std::string TimeText(DateTime time)
{
    return time.IsNone() ? "0000-00-00 00:00:00" : time.ToString();
}

int StatusOf(const Task& work)
{
    return int(work.IsRunning ? BuildingStatus::Building : BuildingStatus::Completed);
}

std::string Quoted(std::string_view name)
{
    return '"' + std::string(name) + '"';
}

bool IsQuotable(std::string_view name)
{
    return std::ranges::none_of(Text::Decode(name),
                                [](char32_t c) { return c < ' ' || c == '"' || (c >= 0x7F && c < 0xA0); });
}

Json UnitList(const Units& units)
{
    Json rows = Json::List();
    for (const auto& [type, count] : units)
        rows.Add(Json::Object({{"UnitType", type}, {"UnitCount", count}}));
    return rows;
}

Json RewardRow(const Reward& reward)
{
    return Json::Object({{"RewardType", int(reward.RewardType)},
                         {"RewardCount", reward.RewardCount},
                         {"RewardTarget", reward.RewardTarget},
                         {"ReplaceTarget", reward.ReplaceTarget}});
}

void Write(Json& reply, std::initializer_list<Json::Member> keys)
{
    for (const Json::Member& key : keys)
        reply[key.name] = key.value;
}
} // namespace LocalServer
