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

// Changes one value of its object over time; Tweens.h has the kinds. It writes nothing until its delay is over, and
// disables itself at its end. Every field may change while it runs. In a template:
//
//   <tween-alpha from="0" to="1" duration="0.3" delay="0.1" ease="out" repeat="pingpong" clock="game"/>
//   keys="0 0  0.7 1.2  1 1"     a curve that replaces the easing: times and values; smooth="yes" smooths its keys
//   end="OnFadedIn"              called at the end; a component at or above the object must publish it
//   enabled="no"                 waits until code enables or plays it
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
