#pragma once

#include "Engine/Scene/SceneObject.h"

class Timer;

// A message that floats over everything: it fades in, stays until its time is up or it is tapped, and fades out.
class ToastBase : public Component
{
public:
    static constexpr float FADEOUT_DURATION = 0.2f;
    static constexpr float DEFAULT_DURATION = 1.5f;
    static constexpr float MESSAGE_ALPHA = 0.85f;

    std::string m_Message;
    // 0 or less: the default.
    float m_Duration = 0;
    bool m_IgnoreTimeScale = true;

protected:
    // Background and label are each that much narrower than the screen; the background grows with the text.
    void Show(std::string_view bgPath, float bgInset, std::string_view labelPath, float labelInset, Handler<> onGone);
    Clock ToastClock() const { return m_IgnoreTimeScale ? Clock::Real : Clock::Game; }

private:
    void EndEffect();
    void OnBGClick();

    Ref<Timer> m_EndEffectTimer;
    Handler<> m_OnGone;
};
