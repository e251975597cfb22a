// Heroes at work in the current holding: what they bring, and how they are put there.
#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"
#include "Project/Global/DisplayText.h"

#include <vector>

struct BuildingData;
struct TerritoryHeroData;

namespace HeroPosts
{
struct Figure
{
    Caption title;
    double value = 0;
    // The value is a change against the present lord: 0.05 is five in a hundred more.
    bool isGap = false;
};
// What the holding yields under this lord, or what his units are worth.
std::vector<Figure> LordFigures(const TerritoryHeroData& hero, bool isMilitary, bool asGaps = false);
// A line for each.
DisplayText EffectsOf(const TerritoryHeroData& hero, const BuildingData& building);

// These two are whole, with their refusals. -1 empties the building; no heroes end the patrol. `onFailed` follows when
// no reply has come.
void Deploy(const BuildingData& building, int64_t hiredID, Handler<> onDone = {});
void DeployPatrol(const std::vector<int64_t>& hiredIDs, Handler<> onDone = {}, Handler<> onFailed = {});
void OfferRelease(const Ptr<BuildingData>& building, Handler<> onDone = {});
} // namespace HeroPosts
