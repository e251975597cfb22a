/*
 * Shifts the object's x by speed times real elapsed time.
 */
#include "Project/ETC/SimpleLogic/Drift.h"

#include "Engine/Scene/Templates.h"

#include <cmath>

REGISTER_COMPONENT(Drift, "drift");

void Drift::Read(const Attributes& attributes)
{
    m_Speed = attributes.Number("speed", m_Speed);
    m_Span = attributes.Number("span", m_Span);
}

void Drift::OnAnimate()
{
    const float x = Node().Position().x + m_Speed * StepSeconds(Clock::Real);
    // The result lies within half a span of 0: with a span of 2200, 1101 becomes -1099. Without a
    // positive span, x isn't wrapped.
    Node().SetX(m_Span > 0 ? std::remainder(x, m_Span) : x);
}
