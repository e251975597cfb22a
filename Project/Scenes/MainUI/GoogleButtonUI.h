#pragma once

#include "Project/Scenes/MainUI/MainUIPart.h"

// The buttons for the video recorder, the leaderboard and the achievements, for a player who has signed in with the
// games service.
class GoogleButtonUI : public MainUIPart
{
    void OnCreate() override;
};
