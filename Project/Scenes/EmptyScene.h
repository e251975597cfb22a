#pragma once

#include "Project/Scenes/FadableScene.h"

// Only the background: what the player sees of a scene type that has no class.
class EmptyScene : public FadableScene
{
    void LateLoadScene() override { DoFadeIn(); }
};
