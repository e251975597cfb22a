#pragma once
// The enumerations that the whole game shares. Their values are sent in tables and replies, and their names are parts
// of the names of clips, archives, settings and texts. So neither may change, not even to correct a misspelling.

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
