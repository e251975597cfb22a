// How single values travel.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Sets these keys.
void Write(Json& reply, std::initializer_list<Json::Member> keys);

std::string TimeText(DateTime time);
// A BuildingStatus.
int StatusOf(const Task& work);
// A name as a "...Value".
std::string Quoted(std::string_view name);
// Whether a typed name may travel so: without quotes and control characters.
bool IsQuotable(std::string_view name);
// Rows of "UnitType" and "UnitCount".
Json UnitList(const Units& units);
// "RewardType", "RewardCount", "RewardTarget" and "ReplaceTarget".
Json RewardRow(const Reward& reward);
} // namespace LocalServer
