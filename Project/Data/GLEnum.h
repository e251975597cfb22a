#pragma once
// The enumerations that the whole game shares. Values travel in tables and replies, and names form clip names, archive
// names, settings keys and language-file tags, so both are fixed, misspellings included.

#include "Project/Data/GLEnum/Application.h"
#include "Project/Data/GLEnum/Army.h"
#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Data/GLEnum/Guilds.h"
#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Data/GLEnum/Lands.h"
#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/GLEnum/Quests.h"
#include "Project/Data/GLEnum/Shop.h"
#include "Project/Data/GLEnum/Sounds.h"
