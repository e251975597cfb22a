#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The player's diamonds and VIP level, with a decoration for the season of the current weekly event.
class UserNameBarUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    void ShowDiamonds();
    void ShowVIP();
};
