#include "Project/Data/Common/ReplyReading.h"

#include "Project/Global/Managers/Time/TimeManager.h"

bool IsRefusal(const Json& reply)
{
    return std::ranges::any_of(reply.Members(), [](const Json::Member& member)
                               { return member.name.ends_with("ResCode") && member.value.AsLong() != 0; });
}

bool Tells(const Json& reply, std::string_view key)
{
    return reply.Has(key) || !IsRefusal(reply);
}

Json TreatAsSuccess(Json reply, std::string_view key, std::initializer_list<int> codes)
{
    if (std::ranges::count(codes, reply.GetInt(key)) > 0)
        reply.Remove(key);
    return reply;
}

DateTime GetTime(const Json& row, std::string_view key)
{
    return TimeManager::ParseExact(row.GetString(key));
}
