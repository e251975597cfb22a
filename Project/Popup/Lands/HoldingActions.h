// What the player can do with any of his towns, current or not. Each asks first, and tells what came of it.
#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"

struct KingdomLandData;

namespace HoldingActions
{
using Land = Ptr<KingdomLandData>;

// It ends in that town.
void MakePrimary(const Land& town);
// Also a shrine. `onEnd` follows the server's yes or no.
void Desert(const Land& holding, Handler<> onEnd = {});
void Protect(const Land& town);
void ExtendBarrier(const Land& town);
void Rename(const Land& town, Handler<> onRenamed);
} // namespace HoldingActions
