#include "Project/Scenes/MainUI/UserNameBarUI.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Popup/Quests/WeekEventPopup/WeekEventPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"
#include "Project/Popup/Shop/VIPInfoPopup/VIPInfoPopup.h"

constexpr int64_t COUNT_DIA_MAX = 999'999;

void UserNameBarUI::OnCreate()
{
    const View view(Node());
    view.OnTap("VIPIconSprite", {this, [] { PopupMgr().ShowPopup<VIPInfoPopup>(); }});
    view.OnTap("ChargeBtn", {this, [] { PopupMgr().ShowPopup<ShopItemListPopup>(); }});
    view.OnTap("DecoBGSprite", {this, [] { PopupMgr().ShowPopup<WeekEventPopup>(); }});
}

void UserNameBarUI::OnHoldingChanged()
{
    if (!m_User)
        return;
    Listen(m_User->DiamondCountUpdatedCallBack, HANDLER(ShowDiamonds));
    Listen(m_User->VIPPointUpdatedCallBack, HANDLER(ShowVIP));
    ShowDiamonds();
    ShowVIP();
    const GLEnum::EventSeasonType season = DM::Inst().EventData()->GetActiveWeeklyEventSeasonType();
    View(Node()).SetSprite("DecoBGSprite", SNConst::GetMainUIDecoSpriteName(season));
}

void UserNameBarUI::ShowDiamonds()
{
    View(Node()).SetText("Cash_Diamond/CountLabel", StringUtil::GetCountString(COUNT_DIA_MAX, m_User->m_DiamondCount));
}

void UserNameBarUI::ShowVIP()
{
    const Ptr<VIPInfoData> level = DM::Inst().GetVIPInfoDataByPoint(m_User->m_VIPPoint);
    const Ref<Sprite> token = View(Node()).Get<Sprite>("VIPIconSprite");
    token->Node().SetActive(bool(level));
    if (level)
        token->SetSprite(GL::Inst().LoadResMgrShopItemProfileAtlas(), level->m_IconSprite);
}
