#include "Project/Popup/Base/ScalablePopupBase.h"

#include "Engine/Core/Easing.h"
#include "Project/Popup/Common/View.h"

void ScalablePopupBase::InitVariables()
{
    m_ShowDuration = DEFAULT_POPUP_SHOW_DURATION;
    m_HideDuration = DEFAULT_POPUP_HIDE_DURATION;
    m_PopupBGPlaneAlpha = 0;
}

void ScalablePopupBase::SetPopupInitPos()
{
    SetPopupPos({});
    SetPopupFade(0);
    SetPopupScale(POPUP_SCALE_FROM);
}

void ScalablePopupBase::DoShowing(float elapsedTime)
{
    const float progress = ShowProgress(elapsedTime);
    SetPopupFade(MathUtil::CircularOut(progress));
    SetPopupScale(MathUtil::SpringProgress(progress, POPUP_SCALE_FROM, 1 - POPUP_SCALE_FROM));
}

void ScalablePopupBase::DoHiding(float elapsedTime)
{
    const float gone = MathUtil::QuinticIn(HideProgress(elapsedTime));
    SetPopupFade(1 - gone);
    SetPopupScale(1 - (1 - POPUP_SCALE_FROM) * gone);
}

void ScalablePopupBase::OnBGClick()
{
    PlayButtonSound();
    HidePopup();
}

void ScalablePopupBase::SetPopupFade(float share)
{
    SetPopupAlpha(share);
    m_PopupBGPlaneObj->SetAlpha(POPUP_BGPLANE_ALPHA_MAX * share);
}

void ScalablePopupBase::SetPopupScale(float scale)
{
    if (m_PopupPanelObj)
        m_PopupPanelObj->SetScale(scale);
}
