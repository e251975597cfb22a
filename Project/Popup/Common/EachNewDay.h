#pragma once

#include "Engine/Core/Handler.h"
#include "Engine/Scene/Routine.h"

// Calls `onNewDay` whenever a new day begins on the server, for screens that stay open past midnight:
//     StartRoutine(this, EachNewDay(HANDLER(AskForNewQuests)));
Routine EachNewDay(Handler<> onNewDay);
