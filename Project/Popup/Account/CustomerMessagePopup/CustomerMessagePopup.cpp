#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopup.h"

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopupContentsUI.h"

void CustomerMessagePopup::LateLoadPopup()
{
    GoogleADMgr().HideBottomBanner();
    MiniFramePopupBase::LateLoadPopup();
}

void CustomerMessagePopup::InitScripts()
{
    AddContents<CustomerMessagePopupContentsUI>([this](CustomerMessagePopupContentsUI& ui)
                                                { ui.m_CustomerPopup = this; });
    MiniFramePopupBase::InitScripts();
}

void CustomerMessagePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::CustomerMessagePopup);
    if (!m_Title.empty())
        m_CommonFrameUI->SetTitle(m_Title);
}
