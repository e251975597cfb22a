#pragma once

#include "Engine/Interface/KeyCurve.h"
#include "Engine/Scene/SceneObject.h"

// In, Out and InOut follow a sine curve.
NAMED_ENUM(Ease, Linear, In, Out, InOut);
NAMED_ENUM(Repeat, Once, Loop, PingPong);

struct TweenTiming
{
    float duration = 1;
    float delay = 0;
    Ease ease = Ease::Linear;
    Repeat repeat = Repeat::Once;
    Clock clock = Clock::Real;
};

// Changes one value of its object over time, for example the alpha. Tweens.h has a subclass for each value. Until the
// delay is over, the object keeps its value. At its end, the tween disables itself. Code may change the fields of a
// running tween. In a template:
//
//   <tween-alpha from="0" to="1" duration="0.3" delay="0.1" ease="out" repeat="pingpong" clock="game"/>
//   keys="0 0  0.7 1.2  1 1"     a curve that replaces the easing: times and values; smooth="yes" smooths its keys
//   end="OnFadedIn"              calls this function at the end
//   enabled="no"                 waits until code enables or plays it
//
// The `end` function belongs to a component of the object or of one of its parents. The constructor of that component
// must contain PUBLISH(OnFadedIn).
class Tween : public Component
{
public:
    TweenTiming m_Timing;
    // If this curve has keys, it replaces the easing. Its values may lie outside 0 to 1.
    KeyCurve m_Curve;
    // Called when a tween that plays once reaches its end, or its start if it plays backward.
    Handler<> m_OnEnd;

    // Play from the current position. PlayBackward skips the delay.
    void PlayForward();
    void PlayBackward();
    // Goes back to before the delay, and writes the start value at once.
    void Rewind();
    // From 0 to 1, without the easing.
    float Progress() const;

    void Read(const Attributes& attributes) override;
    void OnAnimate() override;

protected:
    // Sets the object's value: the start value if `share` is 0, the end value if it is 1.
    virtual void Write(float share) = 0;

private:
    void OnStart() override;

    float ShareAt(float progress) const;
    void End();

    // Seconds since the delay was over.
    double m_Played = 0;
    double m_Waited = 0;
    bool m_HasBegun = false;
    bool m_IsBackward = false;
    std::string m_EndName;
};
