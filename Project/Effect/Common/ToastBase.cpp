#include "Project/Effect/Common/ToastBase.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Timer.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float TEXT_PADDING = 25;
}

void ToastBase::Show(std::string_view bgPath, float bgInset, std::string_view labelPath, float labelInset,
                     Handler<> onGone)
{
    m_OnGone = std::move(onGone);
    const float screenWidth = GL::Inst().UICameraScreenSize().x;
    const Ref<Label> label = Node().Find<Label>(labelPath);
    GL::StretchUIWidget(*label, screenWidth - labelInset);
    label->SetText(m_Message);

    const Ref<Widget> bg = Node().Find<Widget>(bgPath);
    GL::StretchUIWidget(*bg, {screenWidth - bgInset, TEXT_PADDING + label->PrintedSize().y * label->Node().Scale().y});
    View(bg->Node()).On(ButtonTrigger::OnClick, {}, HANDLER(OnBGClick));

    m_EndEffectTimer = Node().Add<Timer>();
    m_EndEffectTimer->m_Interval = m_Duration > 0 ? m_Duration : DEFAULT_DURATION;
    m_EndEffectTimer->m_Clock = EffectClock();
    m_EndEffectTimer->m_Handler = HANDLER(EndEffect);

    Node().SetAlpha(0);
    AddTween<TweenAlpha>(Node(), 0.f, MESSAGE_ALPHA, {.duration = FADEOUT_DURATION, .clock = EffectClock()});
}

void ToastBase::EndEffect()
{
    Destroy(m_EndEffectTimer);
    RemoveTweens<TweenAlpha>(Node());
    AddTween<TweenAlpha>(Node(), MESSAGE_ALPHA, 0.f, {.duration = FADEOUT_DURATION, .clock = EffectClock()},
                         std::move(m_OnGone));
}

void ToastBase::OnBGClick()
{
    if (m_EndEffectTimer)
        EndEffect();
}
