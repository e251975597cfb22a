// What a lord orders whenever he looks in, by the requests of his client.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// A month, or as long as JADE_DAYS says.
int DaysToPlay();

// True when it was done.
bool Order(const Seat& seat, int protocolID, std::string_view codeKey, std::initializer_list<Json::Member> fields = {});

void HealAll(const Seat& seat);
void Trade(const Seat& seat);
// Some of the best soldiers that can be had.
void Drill(const Seat& seat, int64_t count);
// Whatever is lowest and can be had.
void GrowTown(const Seat& seat);
} // namespace LocalServer
