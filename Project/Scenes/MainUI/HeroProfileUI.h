#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The lord of the holding with his name, which opens his card; for an army base its picture, which leads to its map.
class HeroProfileUI : public MainUIPart
{
    void OnCreate() override;
    void OnHoldingChanged() override;
    void UpdateProfileUI();
    void OnArmyBaseProfileClick();
};
