#include "Project/Popup/Base/LoadingPopupBase.h"

void LoadingPopupBase::SetPopupFade(float share)
{
    constexpr float FIRST_TRACE = 0.01f;
    // Once closed, the popup only gets fainter. Otherwise the screen would flash at each quick reply.
    m_Share = IsPopupClosed() ? std::min(share, m_Share) : share;
    SetPopupAlpha(m_Share + (IsPopupHiding() ? 0 : FIRST_TRACE));
    m_PopupBGPlaneObj->SetAlpha(POPUP_BGPLANE_ALPHA_MAX * m_Share + (IsPopupShowing() ? FIRST_TRACE : 0));
}
