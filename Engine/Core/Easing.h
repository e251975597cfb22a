// Easing curves, in single precision. A curve maps a progress, normally from 0 to 1 and not clamped, to a value from
// `start` to `start + delta`.
#pragma once

namespace MathUtil
{
// A curve made of one shape for each half of the way, or of one for the whole. Call it like a function.
struct Curve
{
    using Shape = float (*)(float progress);

    float operator()(float progress, float start = 0, float delta = 1) const;

    Shape first;
    Shape second = nullptr;
};

extern const Curve LinearProgress;
// Overshoots and settles. Only this one clamps its progress.
extern const Curve SpringProgress;

extern const Curve QuadraticIn, QuadraticOut, QuadraticInOut, QuadraticOutIn;
extern const Curve CubicIn, CubicOut, CubicInOut, CubicOutIn;
extern const Curve QuarticIn, QuarticOut, QuarticInOut, QuarticOutIn;
extern const Curve QuinticIn, QuinticOut, QuinticInOut, QuinticOutIn;
extern const Curve SinusoidalIn, SinusoidalOut, SinusoidalInOut, SinusoidalOutIn;
extern const Curve ExponentialIn, ExponentialOut, ExponentialInOut, ExponentialOutIn;
extern const Curve CircularIn, CircularOut, CircularInOut, CircularOutIn;

// A shake around 0 that dies away.
float Punch(float progress, float amplitude, float period = 0.3f);

// These swing around their ends. A period of 0 stands for 0.3 of the duration, in ElasticInOut for 0.45 of it.
float ElasticIn(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
float ElasticOut(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
float ElasticInOut(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
float ElasticOutIn(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
} // namespace MathUtil
