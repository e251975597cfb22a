#pragma once

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Popup/Common/View.h"

// Something that the player can do at a land or at an army base.
struct ActionOffer
{
    GLEnum::KingdomActionType action;
    bool isDisabled = false;
};

// Fills the template "Popup/Lands/ActionButtons" with a centred row of buttons, each named after its action. `finish`
// sets the picture and the handler of a button.
void ShowActionButtons(View view, const std::vector<ActionOffer>& offers,
                       const std::function<void(View button, ActionOffer)>& finish);
