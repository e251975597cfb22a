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
    // In seconds. If 0 or less, DEFAULT_DURATION is used.
    float m_Duration = 0;

protected:
    // `bgInset` and `labelInset`: how much narrower than the screen the background and the label are.
    void Show(std::string_view bgPath, float bgInset, std::string_view labelPath, float labelInset, Handler<> onGone);

private:
    void EndEffect();
    void OnBGClick();

    Ref<Timer> m_EndEffectTimer;
    Handler<> m_OnGone;
};
