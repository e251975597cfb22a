#pragma once

#include "Project/Scenes/MapScene.h"

// A map that has no class: the main display over a plain ground.
class EmptyMapScene : public MapScene
{
public:
    EmptyMapScene()
    {
        m_ShowBGPattern = false;
        m_BGColor = Color::Rgb(0xC9D3AC);
    }
};
