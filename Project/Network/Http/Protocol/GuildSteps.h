#pragma once
// What the three families of guild requests share.

#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Network/Http/Protocol/Family.h"

// Makes the change and tells the screens; nothing happens without an own guild. When it throws, the guild's fields are
// as they were.
void ChangeMyGuild(const std::function<void(MyGuildData&)>& change);

// For a change of the guild's buffs: the holding's resources and its temple come along, and are read after it. When
// they are broken, the change is not made.
void WithNewYield(const Json& reply, const std::function<void()>& change);
