// What the sentiment and the peace of a world mean for its lords. Guilds raise them by their quests.
#pragma once

#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
// Factors: for what the reports bring in, and for the time that a beaten camp stays empty.
double YieldRate(const Moment& moment, int world);
double CampPauseRate(const Moment& moment, int world);
// Of the units and the load of a march from a town to an army base, the share that bandits take on the way.
double RoadLoss(const Moment& moment, int world);

// The reward of a guild's quest. Any that is not about a region changes nothing.
void Improve(const Moment& moment, int world, Resource figure, int64_t by);
} // namespace LocalServer
