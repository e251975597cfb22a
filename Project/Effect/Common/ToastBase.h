#pragma once

#include "Project/Effect/Common/TimedEffect.h"

class Timer;

// A message that floats over everything: it fades in, stays until its time is up or it is tapped, and fades out.
class ToastBase : public TimedEffect
{
public:
    static constexpr float FADEOUT_DURATION = 0.2f;
    static constexpr float DEFAULT_DURATION = 1.5f;
    static constexpr float MESSAGE_ALPHA = 0.85f;

    ToastBase() { m_IgnoreTimeScale = true; }

    std::string m_Message;
    // 0 or less: the default.
    float m_Duration = 0;

protected:
    // Background and label are each that much narrower than the screen; the background grows with the text.
    void Show(std::string_view bgPath, float bgInset, std::string_view labelPath, float labelInset, Handler<> onGone);

private:
    void EndEffect();
    void OnBGClick();

    Ref<Timer> m_EndEffectTimer;
    Handler<> m_OnGone;
};
