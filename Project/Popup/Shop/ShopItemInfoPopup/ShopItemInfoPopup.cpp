#include "Project/Popup/Shop/ShopItemInfoPopup/ShopItemInfoPopup.h"

#include "Engine/Interface/Panel.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/View.h"

namespace
{
void ShowNotice(const LordNews::ItemNotice& notice)
{
    ItemNoticePopup& popup = *PopupMgr().EnqueuePopup<ItemNoticePopup>();
    popup.m_ShopItemData = notice.m_ShopItemData;
    popup.m_TitleString = notice.m_TitleString;
    popup.m_MainString = notice.m_MainString;
    popup.m_SubString = notice.m_SubString;
    popup.m_InfoString = notice.m_InfoString;
    popup.m_AppLinkString = notice.m_AppLinkString;
}

const AtLaunch REMIND([] { LordNews::Inst().SubscriptionEnding.Add(ShowNotice); });
} // namespace

void ShopItemInfoPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonShopItemProfileUI>("ProfileUI")->SetData(m_ShopItemData);
    view.OnTap("OK", HANDLER(OnOKBtnClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
    SetUIData(view);
    ScalablePopupBase::InitScripts();
}

void ShopItemInfoPopup::SetUIData(const View& view)
{
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::ShopItemInfoPopup));
    view.SetText("DescLabel", m_ShopItemData->Description());
    view.Get<Panel>("DescPanel")->SetDepth(m_PopupPanel->Depth() + 1);
}

void ShopItemInfoPopup::OnOKBtnClick()
{
    m_IsOK = true;
    ClosePopup();
}

void ShopItemInfoPopup::DestroyPopup()
{
    Report(m_CloseAction, m_IsOK);
    ScalablePopupBase::DestroyPopup();
}

void ItemNoticePopup::SetUIData(const View& view)
{
    view.SetText("TitleLabel", m_TitleString.empty()
                                   ? LocalStringMgr().GetPopupTitle(GLEnum::PopupType::ItemNoticePopup)
                                   : m_TitleString);
    view.SetText("MainLabel", m_MainString);
    view.SetText("SubLabel", m_SubString);
    view.SetText("InfoLabel", m_InfoString);
    m_CloseAction = OnYes([link = m_AppLinkString] { GL::Inst().OpenCustomURL(link, LinkSource::Server); });
}
