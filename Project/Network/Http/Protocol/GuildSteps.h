#pragma once
// Functions for the requests in Guilds.cpp, GuildAdmin.cpp and GuildWorks.cpp.

#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Network/Http/Protocol/Family.h"

// Applies a change to the player's guild and notifies the screens. Does nothing if the player has no guild. If `change`
// throws, the guild's fields are restored.
void ChangeMyGuild(const std::function<void(MyGuildData&)>& change);

// First checks the holding's resources and temple in `reply`, and throws an exception if they are malformed. Then calls
// `change`, and updates the resources and the temple.
void WithNewYield(const Json& reply, const std::function<void()>& change);
