#pragma once

#include "Project/Effect/Common/TimedEffect.h"

// Two wheels of rays that turn against each other and flicker. They go with their parent.
class BackShineEffect : public TimedEffect
{
public:
    // Starts again, with the fields as they are now.
    void ShowEffect();

    Vec2 m_Position;
    Vec2 m_Scale{1, 1};

private:
    void OnCreate() override { ShowEffect(); }
};
