#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/MainScreen.h"

// Destroys its own object, an effect, when a tween ends. The tween names one of the two Destroy functions below:
//
//   <effect-end type="ShineEffect"/>  <tween-alpha to="0" end="DestroyViaEffectManager"/>
class EffectCommonEventDele : public Component
{
public:
    EffectCommonEventDele();

    // Adds this component to the effect, and returns a handler that ends the effect.
    static Handler<> EndOf(SceneObject& effect, GLEnum::EffectType type);

    void DestroyViaEffectManager();
    void DestroySelf();

    void Read(const Attributes& attributes) override;

    GLEnum::EffectType m_ThisEffectType = GLEnum::EffectType::None;
};
