// Everyday requests of a player, for tests that play for many days.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// The number of days that a long test plays: JADE_DAYS from the environment, or 30.
int DaysToPlay();

// Lets the server's rules handle the request. True if the reply has the code 0 (success) under `codeKey`.
bool Order(const Seat& seat, int protocolID, std::string_view codeKey, std::initializer_list<Json::Member> fields = {});

void HealAll(const Seat& seat);
void Trade(const Seat& seat);
// Drills soldiers of the best type that the server accepts now.
void Drill(const Seat& seat, int64_t count);
// Starts one construction. Free lands come first, then the buildings with the lowest levels.
void GrowTown(const Seat& seat);
} // namespace LocalServer
