#pragma once

#include "Engine/Scene/SceneObject.h"

// The sign that a hero has set out to explore. It is shown for a moment, and fades out.
class ExploreEffect : public Component
{
public:
    Vec2 m_StartPos;

private:
    void OnCreate() override { Node().Find("EffectUI")->SetPosition(m_StartPos); }
};
