#include "Project/Data/Common/ReplyReading.h"

#include "Project/Global/Managers/Time/TimeManager.h"

bool IsRefusal(const Json& reply)
{
    return std::ranges::any_of(reply.Members(), [](const Json::Member& member)
                               { return member.name.ends_with("ResCode") && member.value.AsLong() != 0; });
}

DateTime GetTime(const Json& row, std::string_view key)
{
    return TimeManager::ParseExact(row.GetString(key));
}
