#include "Project/Popup/Base/LoadingPopupBase.h"

void LoadingPopupBase::SetPopupFade(float share)
{
    constexpr float FIRST_TRACE = 0.01f;
    SetPopupAlpha(share + (IsPopupHiding() ? 0 : FIRST_TRACE));
    m_PopupBGPlaneObj->SetAlpha(POPUP_BGPLANE_ALPHA_MAX * share + (IsPopupShowing() ? FIRST_TRACE : 0));
}
