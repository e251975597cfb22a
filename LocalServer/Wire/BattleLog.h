#pragma once

#include "Engine/Data/Json.h"
#include "LocalServer/Realm/Fight.h"

namespace LocalServer
{
// Fights the battle again, and tells it blow by blow.
void WriteBattleLog(Json& reply, const Sides& sides, const Tactics& tactics);
} // namespace LocalServer
