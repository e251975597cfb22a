#pragma once

#include "Engine/Scene/Component.h"

// Calls when its sum exceeds the interval, and keeps the rest; at most once a frame. It stands still while hidden.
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
