#include "Project/Popup/Base/MovablePopupBase.h"

#include "Engine/Core/Easing.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/GL.h"

namespace
{
// The value of `m_AnimStartTime` while the animation waits for the next update.
constexpr double AT_FIRST_SIGHT = std::numeric_limits<double>::infinity();
} // namespace

void MovablePopupBase::InitVariables()
{
    m_PopupEFM = GLEnum::GlobalSound::EFM_PopupNormal;
}

void MovablePopupBase::SetPopupInitPos()
{
    PanelPopupBase::SetPopupInitPos();
    m_ShowingStartPos = {0, -GL::Inst().UICameraScreenSize().y};
    SetPopupPos(m_ShowingStartPos);
}

double MovablePopupBase::Now() const
{
    return App().Time().Now(m_IgnoreTimeScale ? Clock::Real : Clock::Game);
}

void MovablePopupBase::BeginMotion()
{
    m_AnimStartTime = IsPopupShowing() ? AT_FIRST_SIGHT : Now();
}

void MovablePopupBase::UpdatePopup()
{
    // The animation starts at the first update, not when the popup was created: filling the popup may take so long that
    // the animation would be over at once, and the popup would take taps before anyone has seen it.
    if (m_AnimStartTime == AT_FIRST_SIGHT)
        m_AnimStartTime = Now() - Application::FRAME;
    if (IsPopupShowing() && Advance(m_ShowDuration, &MovablePopupBase::DoShowing))
    {
        m_PopupState = PopupState::Shown;
        OnShowingEnd();
    }
    if (IsPopupHiding() && Advance(m_HideDuration, &MovablePopupBase::DoHiding))
    {
        m_PopupState = PopupState::Hidden;
        OnHidingEnd();
    }
    PanelPopupBase::UpdatePopup();
}

bool MovablePopupBase::Advance(float duration, void (MovablePopupBase::*pose)(float))
{
    const float elapsed = static_cast<float>(Now() - m_AnimStartTime);
    (this->*pose)(std::min(elapsed, duration));
    return elapsed >= duration;
}

void MovablePopupBase::DoShowing(float elapsedTime)
{
    const float way = m_ShowingEndPos.y - m_ShowingStartPos.y;
    SetPopupPos({0, MathUtil::QuinticOut(ShowProgress(elapsedTime), m_ShowingStartPos.y, way)});
}

void MovablePopupBase::DoHiding(float elapsedTime)
{
    const float way = m_ShowingStartPos.y - m_ShowingEndPos.y;
    SetPopupPos({0, MathUtil::QuinticIn(HideProgress(elapsedTime), m_ShowingEndPos.y, way)});
}
