#pragma once

#include "Engine/Core/Event.h"
#include "Project/Global/DisplayText.h"

// Messages that the models show to the player. The handlers stay subscribed when a new sign-in replaces the models.
struct News
{
    static News& Inst();

    // Replaces the toast that is shown.
    Event<const DisplayText&> Toast;
    // Says that a construction, research or drill has ended. Shown like `Toast`, but with a sound.
    Event<const DisplayText&> TaskDone;
    // Appears after the toasts that are shown or waiting.
    Event<const DisplayText&> QueuedToast;
    // The title, the message, and a callback for when the player has closed the alert.
    Event<const DisplayText&, const DisplayText&, Handler<>> Alert;
};
