#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Scene/Routine.h"

// Calls `onNewDay` after each daily reset on the server, for screens that are still open then:
//     StartRoutine(this, EachNewDay(HANDLER(AskForNewQuests)));
Routine EachNewDay(Handler<> onNewDay);
