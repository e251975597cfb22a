#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The player's diamonds, the token of his VIP level, and a sprig of the week's season.
class UserNameBarUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    void ShowDiamonds();
    void ShowVIP();
};
