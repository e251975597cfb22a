#pragma once

#include "Project/Popup/Common/Portraits/PortraitUI.h"

// The picture of a chapter or of one of its stories: a "Popup/Common/Portrait" with story-portrait="yes".
class PopupCommonVNCategoryProfileUI : public PortraitUI
{
public:
    // Without a sprite it is a blank.
    void SetData(const std::string& spriteName, std::string_view caption = {});
};
