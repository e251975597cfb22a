#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

#include "Project/Popup/Common/View.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopupBodyUI.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopupButtonUI.h"

void AlertPopup::InitScripts()
{
    AddContents<AlertPopupButtonUI>(
        [this](AlertPopupButtonUI& buttons)
        {
            buttons.m_AlertPopup = this;
            buttons.m_Settings = m_Settings;
        },
        "Anchor_MM/Offset/ButtonUI");
    AlertPopupBodyUI::Show(*m_PopupPanelObj->Find("Anchor_MM/Offset"), m_Settings);
    ScalablePopupBase::InitScripts();
}

void AlertPopup::Answer(bool ok)
{
    if (IsPopupClosed())
        return;
    PlayButtonSound();
    m_BtnOKClicked = ok;
    HidePopup();
}

void AlertPopup::OnBGClick()
{
    if (m_isBGClick)
        ScalablePopupBase::OnBGClick();
}

void AlertPopup::DestroyPopup()
{
    Report(m_AlertPopupCallBack, m_BtnOKClicked);
    ScalablePopupBase::DestroyPopup();
}
