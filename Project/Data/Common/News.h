#pragma once

#include "Engine/Core/Event.h"
#include "Project/Global/DisplayText.h"

// What any model may have to tell the player. It outlives the models, so the interface subscribes once for the run.
struct News
{
    static News& Inst();

    // In place of the toast that is shown.
    Event<const DisplayText&> Toast;
    // A toast as well, but one that is heard: a construction, research or drill has ended.
    Event<const DisplayText&> TaskDone;
    // After those that are shown or waiting.
    Event<const DisplayText&> QueuedToast;
    // Title, message, and what follows when the player has closed it.
    Event<const DisplayText&, const DisplayText&, Handler<>> Alert;
};
