#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/MainScreen.h"

// Ends the effect on its object. A tween of a template may name either operation as its end:
//
//   <effect-end type="ShineEffect"/>  <tween-alpha to="0" end="DestroyViaEffectManager"/>
class EffectCommonEventDele : public Component
{
public:
    EffectCommonEventDele();

    // Adds one to the effect, and gives the handler that ends it.
    static Handler<> EndOf(SceneObject& effect, GLEnum::EffectType type);

    void DestroyViaEffectManager();
    void DestroySelf();

    void Read(const Attributes& attributes) override;

    GLEnum::EffectType m_ThisEffectType = GLEnum::EffectType::None;
};
