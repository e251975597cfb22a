#pragma once

#include "Engine/Scene/SceneObject.h"

// An effect that runs in game time, unless it is told to go on while the game stands still.
class TimedEffect : public Component
{
public:
    bool m_IgnoreTimeScale = false;

protected:
    Clock EffectClock() const { return m_IgnoreTimeScale ? Clock::Real : Clock::Game; }
};
