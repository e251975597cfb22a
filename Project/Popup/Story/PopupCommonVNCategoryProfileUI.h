#pragma once

#include "Project/Popup/Common/Portraits/PortraitUI.h"

// The picture of a chapter or of one of its stories: a "Popup/Common/Portrait" with story-portrait="yes".
class PopupCommonVNCategoryProfileUI : public PortraitUI
{
public:
    // If `spriteName` is empty, the picture is blank.
    void SetData(const std::string& spriteName, std::string_view caption = {});
};
