#pragma once

#include "Engine/Scene/Component.h"

// Calls its handler after each interval, but at most once a frame. The timer pauses while its object is hidden.
class Timer : public Component
{
public:
    float m_Interval = 1;
    Clock m_Clock = Clock::Game;
    Handler<> m_Handler;

private:
    void OnAnimate() override;
    void OnDestroy() override { m_Handler = {}; }

    float m_Sum = 0;
};
