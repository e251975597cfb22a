#pragma once

#include "Engine/Interface/KeyCurve.h"
#include "Engine/Scene/SceneObject.h"

// In, Out and InOut are the sine forms.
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

// Changes one value of its object over time; Tweens.h has the kinds. It writes nothing before its delay is over, and
// disables itself at its end. Every field may change while it runs. In a template:
//
//   <tween-alpha from="0" to="1" duration="0.3" delay="0.1" ease="out" repeat="pingpong" clock="game"/>
//   keys="0 0  0.7 1.2  1 1"     a curve in place of the easing: times and values; smooth="yes" smooths its keys
//   end="OnFadedIn"              published by a component at or above the object
//   enabled="no"                 waits until code enables or plays it
class Tween : public Component
{
public:
    TweenTiming m_Timing;
    // With keys it stands in for the easing, and may leave 0 to 1.
    KeyCurve m_Curve;
    // At either end of a tween that plays once.
    Handler<> m_OnEnd;

    // From where it stands. Backwards there is no delay.
    void PlayForward();
    void PlayBackward();
    // To the start, whose value is written at once, and before the delay.
    void Rewind();
    // From 0 to 1, before the easing.
    float Progress() const;

    void Read(const Attributes& attributes) override;
    void OnAnimate() override;

protected:
    // 0 stands for "from", 1 for "to".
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
