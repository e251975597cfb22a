#pragma once

#include "Engine/Scene/SceneObject.h"

// An effect that runs in game time, or, with m_IgnoreTimeScale, in real time even while the game is paused.
class TimedEffect : public Component
{
public:
    bool m_IgnoreTimeScale = false;

protected:
    Clock EffectClock() const { return m_IgnoreTimeScale ? Clock::Real : Clock::Game; }
};
