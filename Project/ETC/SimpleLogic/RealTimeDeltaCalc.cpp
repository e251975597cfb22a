#include "Project/ETC/SimpleLogic/RealTimeDeltaCalc.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Scene/Application.h"

void RealTimeDeltaCalc::StartCalc()
{
    m_HandedOut = App().Time().Now(Clock::Real);
}

float RealTimeDeltaCalc::UpdateRealTimeDelta()
{
    if (!m_HandedOut)
        StartCalc();
    const double delta = std::max(0.0, RoundEven(App().Time().Now(Clock::Real) - *m_HandedOut, 3));
    *m_HandedOut += delta;
    return static_cast<float>(delta);
}
