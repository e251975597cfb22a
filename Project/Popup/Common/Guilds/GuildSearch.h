#pragma once

#include "Engine/Core/Handler.h"

// Asks for a guild's name, or a part of it. It calls once the guild data holds what was found, if anything was.
void SearchGuilds(Handler<> onFound);
