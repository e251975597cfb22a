#include "Engine/Scene/Timer.h"

void Timer::OnAnimate()
{
    m_Sum += StepSeconds(m_Clock);
    if (m_Sum <= m_Interval)
        return;
    m_Sum -= m_Interval;
    m_Handler.CallIfAlive();
}
