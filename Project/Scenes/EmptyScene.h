#pragma once

#include "Project/Scenes/MapScene.h"

// Only the background: what the player sees of a scene type that has no class.
class EmptyScene : public FadableScene
{
    void LateLoadScene() override { DoFadeIn(); }
};

// The same for a map: the main display over a plain ground.
class EmptyMapScene : public MapScene
{
public:
    EmptyMapScene()
    {
        m_ShowBGPattern = false;
        m_BGColor = Color::Rgb(0xC9D3AC);
    }
};
