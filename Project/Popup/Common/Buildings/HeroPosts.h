// Heroes who work in a building of the current holding or on patrol: what they contribute, and how to assign them.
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
    // Whether `value` is a relative change: 0.05 means 5% more.
    bool isGap = false;
};
// What the current holding yields if `hero` is its lord. With `isMilitary`: how strong the units are under this lord.
// With `asGaps`: the changes compared with the present lord.
std::vector<Figure> LordFigures(const TerritoryHeroData& hero, bool isMilitary, bool asGaps = false);
// One line of text for each effect of the hero on the building.
DisplayText EffectsOf(const TerritoryHeroData& hero, const BuildingData& building);

// Deploy assigns a hero to the building, or no hero if `hiredID` is -1. DeployPatrol sends heroes on patrol, or ends
// the patrol if the list is empty. Both tell the player if the server refuses. `onFailed` is called if the request
// fails, for example without a connection.
void Deploy(const BuildingData& building, int64_t hiredID, Handler<> onDone = {});
void DeployPatrol(const std::vector<int64_t>& hiredIDs, Handler<> onDone = {}, Handler<> onFailed = {});
void OfferRelease(const Ptr<BuildingData>& building, Handler<> onDone = {});
} // namespace HeroPosts
