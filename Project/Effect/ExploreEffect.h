#pragma once

#include "Engine/Scene/SceneObject.h"

// The sign of a hero setting out to explore: it stands for a moment, and fades.
class ExploreEffect : public Component
{
public:
    Vec2 m_StartPos;

private:
    void OnCreate() override { Node().Find("EffectUI")->SetPosition(m_StartPos); }
};
