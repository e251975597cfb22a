#include "Engine/Core/Easing.h"

#include "Engine/Core/Numbers.h"

#include <cmath>
#include <numbers>

namespace MathUtil
{
namespace
{
constexpr float PI = std::numbers::pi_v<float>;

float Spring(float progress)
{
    const float p = Clamp01(progress);
    return (p + std::sin(p * PI * (0.2f + 2.5f * p * p * p)) * std::pow(1 - p, 2.2f)) * (1 + 1.2f * (1 - p));
}

// The sine wave of an elastic curve at full strength. The callers make it grow or fade.
float Swing(float time, float duration, float delta, float amplitude, float period)
{
    if (period == 0)
        period = 0.3f * duration;
    const bool byDelta = std::abs(delta) > amplitude;
    const float phase = byDelta ? period / 4 : period / (2 * PI) * std::asin(delta / amplitude);
    return (byDelta ? delta : amplitude) * std::sin((time - phase) * 2 * PI / period);
}
} // namespace

float Curve::operator()(float progress, float start, float delta) const
{
    if (!second)
        return start + delta * first(progress);
    if (progress < 0.5f)
        return start + delta / 2 * first(2 * progress);
    return start + delta / 2 + delta / 2 * second(2 * progress - 1);
}

constexpr Curve LinearProgress{[](float p) { return p; }};
constexpr Curve SpringProgress{Spring};

constexpr Curve QuadraticIn{[](float p) { return p * p; }};
constexpr Curve QuadraticOut{[](float p) { return p * (2 - p); }};
constexpr Curve CubicIn{[](float p) { return p * p * p; }};
constexpr Curve CubicOut{[](float p) { return CubicIn.first(p - 1) + 1; }};
constexpr Curve QuarticIn{[](float p) { return p * p * p * p; }};
constexpr Curve QuarticOut{[](float p) { return 1 - QuarticIn.first(p - 1); }};
constexpr Curve QuinticIn{[](float p) { return p * p * p * p * p; }};
constexpr Curve QuinticOut{[](float p) { return QuinticIn.first(p - 1) + 1; }};
constexpr Curve SinusoidalIn{[](float p) { return 1 - std::sin((1 - p) * PI / 2); }};
constexpr Curve SinusoidalOut{[](float p) { return std::sin(p * PI / 2); }};
constexpr Curve ExponentialIn{[](float p) { return std::exp2(10 * (p - 1)); }};
constexpr Curve ExponentialOut{[](float p) { return p == 1 ? 1 : 1 - std::exp2(-10 * p); }};
constexpr Curve CircularIn{[](float p) { return 1 - std::sqrt(1 - p * p); }};
constexpr Curve CircularOut{[](float p) { return std::sqrt(1 - (p - 1) * (p - 1)); }};

constexpr Curve QuadraticInOut{QuadraticIn.first, QuadraticOut.first};
constexpr Curve QuadraticOutIn{QuadraticOut.first, QuadraticIn.first};
constexpr Curve CubicInOut{CubicIn.first, CubicOut.first};
constexpr Curve CubicOutIn{CubicOut.first, CubicIn.first};
constexpr Curve QuarticInOut{QuarticIn.first, QuarticOut.first};
constexpr Curve QuarticOutIn{QuarticOut.first, QuarticIn.first};
constexpr Curve QuinticInOut{QuinticIn.first, QuinticOut.first};
constexpr Curve QuinticOutIn{QuinticOut.first, QuinticIn.first};
constexpr Curve SinusoidalInOut{SinusoidalIn.first, SinusoidalOut.first};
constexpr Curve SinusoidalOutIn{SinusoidalOut.first, SinusoidalIn.first};
constexpr Curve ExponentialInOut{ExponentialIn.first, ExponentialOut.first};
constexpr Curve ExponentialOutIn{ExponentialOut.first, ExponentialIn.first};
constexpr Curve CircularInOut{CircularIn.first, CircularOut.first};
constexpr Curve CircularOutIn{CircularOut.first, CircularIn.first};

float Punch(float progress, float amplitude, float period)
{
    if (progress == 0 || progress == 1)
        return 0;
    return std::exp2(-10 * progress) * amplitude * std::sin(progress * 2 * PI / period);
}

float ElasticIn(float time, float duration, float start, float delta, float amplitude, float period)
{
    if (time == 0 || delta == 0)
        return start;
    if (duration == 0 || time / duration == 1)
        return start + delta;
    return start - std::exp2(10 * (time / duration - 1)) * Swing(time - duration, duration, delta, amplitude, period);
}

float ElasticOut(float time, float duration, float start, float delta, float amplitude, float period)
{
    if (time == 0 || delta == 0)
        return start;
    if (duration == 0 || time / duration == 1)
        return start + delta;
    return start + delta + std::exp2(-10 * time / duration) * Swing(time, duration, delta, amplitude, period);
}

float ElasticInOut(float time, float duration, float start, float delta, float amplitude, float period)
{
    if (period == 0)
        period = 0.45f * duration;
    if (2 * time < duration)
        return ElasticIn(2 * time, duration, start, delta / 2, amplitude, period);
    return ElasticOut(2 * time - duration, duration, start + delta / 2, delta / 2, amplitude, period);
}

float ElasticOutIn(float time, float duration, float start, float delta, float amplitude, float period)
{
    if (2 * time < duration)
        return ElasticOut(2 * time, duration, start, delta / 2, amplitude, period);
    return ElasticIn(2 * time - duration, duration, start + delta / 2, delta / 2, amplitude, period);
}
} // namespace MathUtil
