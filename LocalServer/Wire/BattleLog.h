#pragma once

#include "LocalServer/Book.h"
#include "LocalServer/Realm/Fight.h"

namespace LocalServer
{
// Fights the battle again, and tells it blow by blow.
void WriteBattleLog(Json& reply, const Sides& sides, const Book& book);
} // namespace LocalServer
