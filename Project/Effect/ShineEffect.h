#pragma once

#include "Project/Effect/Common/TimedEffect.h"

// Rays that turn and pulse behind something new, until their owner has the EffectManager end them.
class ShineEffect : public TimedEffect
{
public:
    static constexpr float DEFAULT_DURATION = 1.5f;

    Vec2 m_Position;
    Vec2 m_FromScale{1, 1};
    Vec2 m_ToScale{1, 1};
    // Of one swing; 0 or less: the default.
    float m_Duration = 0;

private:
    void OnCreate() override;
};
