#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The portrait and the name of the holding's lord. A tap opens the lord's card. An army base is shown by its own
// picture instead, and a tap on that shows the base on the map of the army bases.
class HeroProfileUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    void UpdateProfileUI();
    void OnArmyBaseProfileClick();
};
