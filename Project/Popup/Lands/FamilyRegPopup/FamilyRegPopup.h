#pragma once

#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"

// Asks for another lord's name: for the family, or for a guild's invitation.
class FamilyRegPopup : public IconTextInputPopup
{
public:
    // The type gives the frame's title and the tip, the caption stands over the field. It takes what has the length of
    // a lord's name, and calls with that once it has closed.
    static FamilyRegPopup& Ask(GLEnum::PopupType type, Caption caption, Handler<std::string> onName);

private:
    void InitDefaults() override { SetPopupSize(620, 420); }
};
