// How a world's sentiment (`PeopleMind`) and peace (`PublicSecurity`) affect its lords. Guild quests raise both values.
#pragma once

#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
// The factor for the resources that a lord gets with a town's hourly report.
double YieldRate(const Moment& moment, int world);
// The factor for the time that a beaten camp stays empty.
double CampPauseRate(const Moment& moment, int world);
// The share of units and load that a march loses to bandits on the way from a town to an army base.
double RoadLoss(const Moment& moment, int world);

// Adds `by` to the world's sentiment, peace or prosperity, as `figure` says. Any other `figure` changes nothing.
void Improve(const Moment& moment, int world, Resource figure, int64_t by);
} // namespace LocalServer
