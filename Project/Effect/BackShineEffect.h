#pragma once

#include "Project/Effect/Common/TimedEffect.h"

// Two wheels of rays that turn in opposite directions and flicker. They stay as long as their parent exists.
class BackShineEffect : public TimedEffect
{
public:
    // Restarts the effect with the current values of the fields.
    void ShowEffect();

    Vec2 m_Position;
    Vec2 m_Scale{1, 1};

private:
    void OnCreate() override { ShowEffect(); }
};
