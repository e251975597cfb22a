#pragma once

#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"

// Asks for the name of the lord whom the player wants to invite into the family or into the guild.
class FamilyRegPopup : public IconTextInputPopup
{
public:
    // `type` determines the title and the tip; `caption` is shown above the field. `onName` gets the typed name and a
    // handler. To close the popup, `onName` must call this handler with true.
    static FamilyRegPopup& Ask(GLEnum::PopupType type, Caption caption, Handler<std::string, Handler<bool>> onName);

private:
    void InitDefaults() override { SetPopupSize(620, 420); }
};
