#pragma once

#include "Project/Effect/Common/FlyingEffect.h"

// The icon of an exploration, construction, research or drill that has just begun. It rises from the tapped button.
class CommonPopupEffect : public FlyingEffect
{
public:
    GLEnum::CommmonPopupEffectType m_CommonPopupEffectType = GLEnum::CommmonPopupEffectType::None;

private:
    void OnCreate() override;
};
