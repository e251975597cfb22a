#include "Engine/Interface/Tween.h"

#include "Engine/Core/Easing.h"
#include "Engine/Interface/FindNear.h"
#include "Engine/Scene/Attributes.h"

#include <cmath>

namespace
{
// Allows for rounding errors: 18 frames of 1/60 s must end a tween of 0.3 s.
constexpr double SLACK = 1e-6;

float Eased(Ease ease, float progress)
{
    static const MathUtil::Curve* const CURVES[] = {&MathUtil::LinearProgress, &MathUtil::SinusoidalIn,
                                                    &MathUtil::SinusoidalOut, &MathUtil::SinusoidalInOut};
    return progress == 0 || progress == 1 ? progress : (*CURVES[static_cast<int>(ease)])(progress);
}
} // namespace

void Tween::Read(const Attributes& attributes)
{
    m_Timing.duration = attributes.Number("duration", m_Timing.duration);
    m_Timing.delay = attributes.Number("delay", m_Timing.delay);
    m_Timing.ease = attributes.Choice("ease", m_Timing.ease);
    m_Timing.repeat = attributes.Choice("repeat", m_Timing.repeat);
    m_EndName = attributes.Text("end", m_EndName);

    m_Timing.clock = attributes.Choice("clock", m_Timing.clock);

    const std::vector<float> keys = attributes.Numbers("keys");
    if (keys.size() % 2 != 0)
        attributes.ReportBad("keys");
    if (!keys.empty())
        m_Curve.keys.clear();
    for (size_t at = 0; at + 1 < keys.size(); at += 2)
        m_Curve.keys.push_back({keys[at], keys[at + 1], attributes.Flag("smooth")});

    if (attributes.Has("enabled"))
        SetEnabled(attributes.Flag("enabled"));
}

void Tween::PlayForward()
{
    m_IsBackward = false;
    SetEnabled(true);
}

void Tween::PlayBackward()
{
    m_IsBackward = true;
    SetEnabled(true);
}

void Tween::Rewind()
{
    m_Played = m_Waited = 0;
    m_HasBegun = m_IsBackward = false;
    Write(ShareAt(0));
}

float Tween::Progress() const
{
    if (m_Timing.duration <= 0)
        return m_HasBegun && !m_IsBackward ? 1 : 0;
    const double turns = m_Played / m_Timing.duration;
    switch (m_Timing.repeat)
    {
    case Repeat::Loop: return float(turns - std::floor(turns));
    case Repeat::PingPong: return float(std::abs(std::remainder(turns, 2)));
    default: return float(std::clamp(turns, 0., 1.));
    }
}

float Tween::ShareAt(float progress) const
{
    return m_Curve.keys.empty() ? Eased(m_Timing.ease, progress) : m_Curve.At(progress);
}

// Writes the start value. If the tween was added after this frame's tweens had run, its object would otherwise be drawn
// without that value.
void Tween::OnStart()
{
    if (m_Timing.delay <= 0 && !m_HasBegun)
        Write(ShareAt(0));
}

void Tween::OnAnimate()
{
    double seconds = StepSeconds(m_Timing.clock);
    if (!m_HasBegun && !m_IsBackward)
    {
        m_Waited += seconds;
        if (m_Waited + SLACK < m_Timing.delay)
            return;
        seconds = std::clamp(m_Waited - m_Timing.delay, 0., seconds);
    }
    m_HasBegun = true;
    m_Played += m_IsBackward ? -seconds : seconds;

    const bool isAtEnd = m_IsBackward ? m_Played <= SLACK : m_Played + SLACK >= m_Timing.duration;
    if (isAtEnd && (m_Timing.repeat == Repeat::Once || m_Timing.duration <= 0))
        return End();
    Write(ShareAt(Progress()));
}

void Tween::End()
{
    m_Played = m_IsBackward ? 0 : m_Timing.duration;
    Write(ShareAt(m_IsBackward ? 0 : 1));
    // Disable the tween before the handler is called, since the handler may play the tween again.
    SetEnabled(false);
    if (m_OnEnd)
        m_OnEnd.CallIfAlive();
    else if (!m_EndName.empty())
        FindHandlerNear(Node(), m_EndName)();
}
