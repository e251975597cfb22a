#pragma once

#include "Project/Effect/Common/TimedEffect.h"

// Rotating and pulsing rays of light. They don't end by themselves: destroy them through the EffectManager, or together
// with their parent.
class ShineEffect : public TimedEffect
{
public:
    static constexpr float DEFAULT_DURATION = 1.5f;

    Vec2 m_Position;
    Vec2 m_FromScale{1, 1};
    Vec2 m_ToScale{1, 1};
    // The time from `m_FromScale` to `m_ToScale`, in seconds. If 0 or less, DEFAULT_DURATION is used.
    float m_Duration = 0;

private:
    void OnCreate() override;
};
