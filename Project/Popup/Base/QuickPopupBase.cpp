#include "Project/Popup/Base/QuickPopupBase.h"

#include "Engine/Interface/Tweens.h"

void QuickPopupBase::SetPopupInitPos()
{
    PanelPopupBase::SetPopupInitPos();
    AddTween<TweenAlpha>(
        m_PopupBGPlaneObj, 0.f, DEFAULT_POPUP_BGPLANE_ALPHA,
        {.duration = DEFAULT_POPUP_BGPLANE_ALPHA_ANI_TIME, .delay = DEFAULT_POPUP_BGPLANE_ALPHA_DELAY});
}

void QuickPopupBase::BeginMotion()
{
    if (IsPopupShowing())
    {
        m_PopupState = PopupState::Shown;
        OnShowingEnd();
        return;
    }
    m_PopupState = PopupState::Hidden;
    OnHidingEnd();
    PlayPopupSound();
}
