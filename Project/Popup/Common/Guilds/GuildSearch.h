#pragma once

#include "Engine/Core/Handler.h"

// Asks the player for a guild's name, or a part of it, and searches for it. If there are any results, `onFound` is
// called after they have been stored in GuildData.
void SearchGuilds(Handler<> onFound);
