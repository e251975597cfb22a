#include "Project/Popup/Dialogs/LoadingPopup/QLoadingPopup.h"

#include "Engine/Scene/Application.h"

void QLoadingPopup::SetDelayTime(float seconds)
{
    m_delayTime = DEFAULT_POPUP_BGPLANE_ALPHA_DELAY + std::max(seconds, DEFAULT_LOADIND_DELAY);
}

void QLoadingPopup::FindObjects()
{
    LoadingCover::FindObjects();
    m_IconParentObj->SetActive(false);
}

void QLoadingPopup::UpdatePopup()
{
    const double now = App().Time().Now(Clock::Real);
    if (!m_FirstUpdateTime)
        m_FirstUpdateTime = now;
    if (now - *m_FirstUpdateTime > m_delayTime)
        m_IconParentObj->SetActive(true);
    LoadingCover::UpdatePopup();
}
