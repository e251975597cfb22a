#include "Project/Popup/NotifyPopup/NotifyPopup.h"

#include "Project/Popup/NotifyPopup/NotifyPopupContentsUI.h"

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
