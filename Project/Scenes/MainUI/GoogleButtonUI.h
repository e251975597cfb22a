#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// Recording, leaderboard and achievements, for a player who has signed in with the games service.
class GoogleButtonUI : public MainUIPart
{
    void OnCreate() override;
};
