#pragma once

#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Effect/Common/TimedEffect.h"

// An icon that flies from one position to another, fades out there, and ends by itself. The positions are relative to
// the parent.
class FlyingEffect : public TimedEffect
{
public:
    static constexpr float FADEOUT_DURATION = 0.2f;

    Vec2 m_FromPosition;
    Vec2 m_ToPosition;
    Vec2 m_FromScale{1, 1};
    Vec2 m_ToScale{1, 1};
    float m_Duration = 0;

protected:
    void Fly(GLEnum::EffectType type, std::string_view iconName);
};
