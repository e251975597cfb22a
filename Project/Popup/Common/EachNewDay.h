#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Scene/Routine.h"

// Calls whenever a new day has begun on the server, for a screen that is still open then:
//     StartRoutine(this, EachNewDay(HANDLER(AskForNewQuests)));
Routine EachNewDay(Handler<> onNewDay);
