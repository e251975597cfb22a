#pragma once

#include "Engine/Core/Geometry.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Quests.h"

// Makes an object of a story, such as a person, appear or disappear. Add this component only when the object has its
// pictures and its position. An object that has disappeared is destroyed.
class VNFadableUI : public Component
{
public:
    GLEnum::VNSpriteFadeType m_SpriteFadeType = GLEnum::VNSpriteFadeType::Normal;
    // How many seconds the object stays invisible before it appears.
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
    // An object at this distance from the middle is just out of view.
    Vec2 m_Offstage;
};
