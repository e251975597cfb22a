#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ptr.h"

struct ActionData;
struct KingdomLandData;

// What the player can do about a march under way. Each is whole: the question, the request and its refusals.
namespace MarchActions
{
// His own: on the way out, and on the way home.
void Retreat(const Ptr<ActionData>& march);
int64_t FinishPrice(const ActionData& march);
void FinishNow(const Ptr<ActionData>& march);

// Another lord's: a guest, an attack, and a summoned army, whose first scouting is free.
void AskGuest(const Ptr<ActionData>& march);
void Intercept(const Ptr<ActionData>& march);
// Out of the list of marches, and back into it.
void HideOrShow(const Ptr<ActionData>& march);
int64_t ScoutPrice(const ActionData& march);
// The diamonds fly from that place.
void Scout(const Ptr<ActionData>& march, Vec2 buttonPosition);

// One of its two ends.
void ShowLand(const Ptr<KingdomLandData>& land, const Ptr<ActionData>& march);
} // namespace MarchActions
