#pragma once

#include "Engine/Scene/SceneObject.h"

// Coins burst out, and a text rises from them.
class GoldEffect : public Component
{
public:
    GoldEffect();

    void EffectFinish();
    void UILabelEnd();

    Vec2 m_Pos;
    std::string m_PrintString;
    int m_ParticleCnt = 0;

private:
    void OnCreate() override;
    Routine EndSoon();
};
