#pragma once

#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"

// Asks for another lord's name: for the family, or for a guild's invitation.
class FamilyRegPopup : public IconTextInputPopup
{
public:
    // The type gives the frame's title and the tip, the caption stands over the field. What has the length of a lord's
    // name goes to `onName`, which closes the popup by replying true. Until then the player can correct the name.
    static FamilyRegPopup& Ask(GLEnum::PopupType type, Caption caption, Handler<std::string, Handler<bool>> onName);

private:
    void InitDefaults() override { SetPopupSize(620, 420); }
};
