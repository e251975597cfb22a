#pragma once

#include "LocalServer/Book.h"
#include "LocalServer/Realm/Fight.h"

namespace LocalServer
{
// Computes the battle again, and writes it blow by blow.
void WriteBattleLog(Json& reply, const Sides& sides, const Book& book);
} // namespace LocalServer
