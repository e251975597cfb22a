#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Ptr.h"

struct ActionData;
struct KingdomLandData;

// What the player can do about a running march. Where needed, these functions first ask the player for confirmation.
// They also show a message if the server refuses.
namespace MarchActions
{
// For the player's own marches. Retreat turns back a march that is on its way to the target. FinishNow ends the way
// back at once, for diamonds.
void Retreat(const Ptr<ActionData>& march);
int64_t FinishPrice(const ActionData& march);
void FinishNow(const Ptr<ActionData>& march);

// For the marches that other lords send to the player. AskGuest lets the player send back or capture heroes who come as
// support. Intercept lets the player send a march that stops an attack on its way.
void AskGuest(const Ptr<ActionData>& march);
void Intercept(const Ptr<ActionData>& march);
// Hides the march from the list of marches, or shows it there again.
void HideOrShow(const Ptr<ActionData>& march);
int64_t ScoutPrice(const ActionData& march);
// Scouts a summoned army, which comes from a land of type Hell. The first scouting is free. Later ones cost diamonds,
// and the animation of the payment starts at `buttonPosition`.
void Scout(const Ptr<ActionData>& march, Vec2 buttonPosition);

// Opens the information about `land`, which is the start or the target of `march`.
void ShowLand(const Ptr<KingdomLandData>& land, const Ptr<ActionData>& march);
} // namespace MarchActions
