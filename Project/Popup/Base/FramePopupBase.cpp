#include "Project/Popup/Base/FramePopupBase.h"

#include "Project/Popup/Common/View.h"

template <class Motion, class Frame>
void FramePopupBase<Motion, Frame>::FindObjects()
{
    m_CommonFrameUI = PopupCommonFrameUI::Load<Frame>(*this->m_PopupPanelObj, m_FrameKind);
    Motion::FindObjects();
}

template <class Motion, class Frame>
void FramePopupBase<Motion, Frame>::InitScripts()
{
    m_CommonFrameUI->m_TabBtnClickCallBack = HANDLER(OnTabBtnClick);
    m_CommonFrameUI->m_CloseBtnClickCallBack = HANDLER(OnCloseBtnClick);
    Motion::InitScripts();
}

template <class Motion, class Frame>
void FramePopupBase<Motion, Frame>::LateLoadPopup()
{
    this->m_LoadPopupComplete = true;
    // If one of these calls throws an exception, the popup must still be shown. Otherwise the invisible popup would
    // block all taps forever.
    if (m_CommonFrameUI)
    {
        Caller::Run(this, "SetCommonFrameUIData", [this] { SetCommonFrameUIData(); });
        Caller::Run(this, "OnTabShown", [this] { SetActiveTab(m_ActiveTab); });
    }
    Motion::LateLoadPopup();
}

template <class Motion, class Frame>
void FramePopupBase<Motion, Frame>::SetActiveTab(int tabIndex)
{
    m_ActiveTab = tabIndex;
    if (!this->m_LoadPopupComplete)
        return;
    m_CommonFrameUI->SetActiveTab(tabIndex);
    OnTabShown(tabIndex);
}

template <class Motion, class Frame>
void FramePopupBase<Motion, Frame>::OnTabBtnClick(int tabIndex)
{
    PlayButtonSound();
    SetActiveTab(tabIndex);
}

template <class Motion, class Frame>
void FramePopupBase<Motion, Frame>::OnCloseBtnClick()
{
    this->HidePopup();
}

template class FramePopupBase<MovablePopupBase, PopupCommonMainFrameUI>;
template class FramePopupBase<ScalablePopupBase, PopupCommonMiniFrameUI>;
template class FramePopupBase<ScalablePopupBase, PopupCommonTwinTabFrameUI>;

void MainFramePopupBase::InitScripts()
{
    m_CommonFrameUI->m_TabShiftOffset = m_TabShiftOffset;
    FramePopupBase::InitScripts();
}

void MiniFramePopupBase::InitVariables()
{
    FramePopupBase::InitVariables();
    const Vec2 size = PopupCommonMiniFrameUI::DefaultSize(m_FrameKind);
    SetPopupSize(size.x, size.y);
}

void MiniFramePopupBase::SetPopupSize(float width, float height)
{
    m_PopupWidth = width;
    m_PopupHeight = height;
}

void MiniFramePopupBase::InitScripts()
{
    m_CommonFrameUI->m_PopupWidth = m_PopupWidth;
    m_CommonFrameUI->m_PopupHeight = m_PopupHeight;
    m_CommonFrameUI->m_PopupXOffset = m_PopupXOffset;
    FramePopupBase::InitScripts();
}

void MiniFramePopupBase::ChangePopupSize(float width, float height)
{
    if (m_CommonFrameUI)
        m_CommonFrameUI->ChangePopupSize(width, height);
}

void TwinTabFramePopupBase::InitScripts()
{
    m_CommonFrameUI->m_Left = {{m_LeftTabWidth, m_LeftTabHeight}, HANDLER(OnLeftTabBtnClick), m_LeftTabObjs};
    m_CommonFrameUI->m_Right = {{m_RightTabWidth, m_RightTabHeight}, HANDLER(OnRightTabBtnClick), m_RightTabObjs};
    m_CommonFrameUI->m_TabGap = m_TabGap;
    FramePopupBase::InitScripts();
}
