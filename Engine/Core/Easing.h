// Easing curves, in single precision. While the progress goes from 0 to 1, a curve goes from `start` to
// `start + delta`. The progress is not clamped.
#pragma once

namespace MathUtil
{
// If `second` is set, `first` is the shape of the curve's first half, and `second` that of the other half. Otherwise
// `first` is the shape of the whole curve.
struct Curve
{
    using Shape = float (*)(float progress);

    float operator()(float progress, float start = 0, float delta = 1) const;

    Shape first;
    Shape second = nullptr;
};

extern const Curve LinearProgress;
// Overshoots the end, and then settles there. Unlike the other curves, it clamps the progress.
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

// Elastic curves swing back and forth. A `period` of 0 means 0.3 * `duration`, or 0.45 * `duration` in ElasticInOut.
float ElasticIn(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
float ElasticOut(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
float ElasticInOut(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
float ElasticOutIn(float time, float duration, float start, float delta, float amplitude = 0, float period = 0);
} // namespace MathUtil
