// Functions that write single values into a reply.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
void Write(Json& reply, std::initializer_list<Json::Member> keys);

std::string TimeText(DateTime time);
// The task's `BuildingStatus`, as a number.
int StatusOf(const Task& work);
// Returns the name in double quotes. The client expects names in this form under keys that end in "Value".
std::string Quoted(std::string_view name);
// Whether a name can be quoted: it mustn't contain double quotes or control characters.
bool IsQuotable(std::string_view name);
// Rows of "UnitType" and "UnitCount".
Json UnitList(const Units& units);
// A row with "RewardType", "RewardCount", "RewardTarget" and "ReplaceTarget".
Json RewardRow(const Reward& reward);
} // namespace LocalServer
