// Actions for any of the player's towns, not only the current one. The player has to confirm each action.
#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

struct KingdomLandData;

namespace HoldingActions
{
using Land = Ptr<KingdomLandData>;

// On success, the game shows that town.
void MakePrimary(const Land& town);
// Gives up a town or a shrine. `onEnd` is called when the request has ended, with success or without.
void Desert(const Land& holding, Handler<> onEnd = {});
void Protect(const Land& town);
void ExtendBarrier(const Land& town);
void Rename(const Land& town, Handler<> onRenamed);
} // namespace HoldingActions
