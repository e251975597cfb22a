#pragma once

#include "Project/Scenes/FadableScene.h"

// An empty scene, in which a popup or a manager can be tried on its own.
class BareScene : public FadableScene
{
    void LateLoadScene() override { DoFadeIn(); }
};
