#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"

#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/Managers/Social/ISocialManager.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ShopItemListItemUI.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleDeployItemUI.h"
#include "Project/Popup/Town/CastleInfoPopup/LordInfoPageUI.h"

using enum Message;
using Tab = CastleInfoPopup::Tab;

void CastleInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"]);
    m_LordPage = view["LordPage"]->Add<LordInfoPageUI>();
    view.OnTap("LordBlock/AchievementsBtn", {this, [] { SocialMgr().ShowAchievements(); }});
    view.OnTap("LordBlock/LeaderboardBtn", {this, [] { SocialMgr().ShowLeaderboard(); }});
    for (const char* button : {"LordBlock/AchievementsBtn", "LordBlock/LeaderboardBtn"})
        view.Show(button, SocialMgr().IsSignedIn());

    const TerritoryData& holding = Holding();
    for (const Event<>* change :
         {&holding.HeroDataUpdatedCallBack, &holding.LordHeroUpdatedCallBack, &holding.ArmUnitCountUpdatedCallBack,
          &holding.HeroItemDataUpdatedCallBack, &holding.HeroDeployBuildingUpdateCallBack})
        change->Add(HANDLER(UpdateItemUIStates));
    holding.HeroStatResetCallBack.Add(HANDLER(UpdateItemUIStates));
}

void CastleInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    if (tabIndex != STATE_TAB)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::CastleInfoPopup, tabIndex));
    m_List->Clear();
    m_LordPage->Hide();

    const Tab tab{tabIndex};
    if (tab == Tab::BuildingHero)
        UpdateItemUIStates();
    else if (tab == Tab::Setting)
        SetShopListItem();
    else if (tab == Tab::LordInfo)
        m_LordPage->Show(HANDLER(ClosePopup));
}

void CastleInfoPopup::UpdateItemUIStates()
{
    if (Tab(ActiveTab()) == Tab::BuildingHero)
    {
        m_List->m_EmptyMessage = NoSelectableBuilding;
        m_List->Show<CastleDeployItemUI>("DeployItemUI", Holding().GetHeroDeployableBuildingDataList());
    }
}

void CastleInfoPopup::SetShopListItem()
{
    m_List->m_EmptyMessage = NoInfoShopItemMessage;
    const auto items = DM::Inst().GetShopItemList(GLEnum::ShopItemCategory::ETC);
    m_List->Show<ShopItemListItemUI>("ShopItemUI", {items.begin(), items.end()});
}
