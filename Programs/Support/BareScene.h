#pragma once

#include "Project/Scenes/FadableScene.h"

// Only the background: it stands in for a scene of the game where a popup or a manager is tried on its own.
class BareScene : public FadableScene
{
    void LateLoadScene() override { DoFadeIn(); }
};
