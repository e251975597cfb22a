#include "Project/Popup/Account/NotifyPopup/NotifyPopup.h"

#include "Project/Popup/Account/NotifyPopup/NotifyPopupContentsUI.h"

void NotifyPopup::InitScripts()
{
    AddContents<NotifyPopupContentsUI>([this](NotifyPopupContentsUI& ui) { ui.m_NotifyPopup = this; });
    ScalablePopupBase::InitScripts();
}

void NotifyPopup::DestroyPopup()
{
    Report(m_CloseCallBack);
    ScalablePopupBase::DestroyPopup();
}
