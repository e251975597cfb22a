#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Quests.h"

// Makes a person or an effect on the story's stage come or go, once its object has its pictures and its place. What
// has gone is destroyed.
class VNFadableUI : public Component
{
public:
    GLEnum::VNSpriteFadeType m_SpriteFadeType = GLEnum::VNSpriteFadeType::Normal;
    // Unseen until then.
    float m_EffectDelay = 0;
    // Played when the delay is over.
    std::string m_Sound;

private:
    void OnCreate() override;
    Routine Play();
    void Apply(float progress);
    void Zoom(float alpha, float scale);

    Vec2 m_InitialPosition;
    Vec2 m_InitialScale;
    // At this distance from the middle it is just out of view.
    Vec2 m_Offstage;
};
