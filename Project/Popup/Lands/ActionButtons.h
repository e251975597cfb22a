#pragma once

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Popup/Common/View.h"

// Something that the player can do at a land, in a kingdom or among the army bases.
struct ActionOffer
{
    GLEnum::KingdomActionType action;
    bool isDisabled = false;
};

// Fills "Popup/Lands/ActionButtons": a button for each, centred and named after its action. `finish` gives it its
// picture and its handler.
void ShowActionButtons(View view, const std::vector<ActionOffer>& offers,
                       const std::function<void(View button, ActionOffer)>& finish);
