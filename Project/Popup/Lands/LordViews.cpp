#include "Project/Popup/Lands/LordViews.h"

#include "Engine/Interface/Sprite.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

namespace LordViews
{
void ShowVIP(View row, int vipPoint)
{
    const Ptr<VIPInfoData> vip = DM::Inst().GetVIPInfoDataByPoint(vipPoint);
    row.Show("VIPIcon", bool(vip));
    if (vip)
        row.Get<Sprite>("VIPIcon")->SetSprite(GL::Inst().LoadResMgrShopItemProfileAtlas(), vip->m_IconSprite);
}

void ShowLord(View row, const Ptr<KingdomLandData>& land, int vipPoint)
{
    const Ref<PopupCommonHeroProfileUI> portrait = row.Get<PopupCommonHeroProfileUI>("Portrait");
    portrait->SetForeign(land->m_LordHeroData, land->m_UserNickName);
    portrait->SetProfileClickCallback(
        [land]
        {
            const Ref<KingdomLandInfoPopup> info = PopupMgr().ShowPopup<KingdomLandInfoPopup>();
            info->m_SelectedLandData = land;
            info->m_HideDiplomacyButton = true;
        });
    row.OnTap("MailBtn", [name = land->m_UserNickName] { MessageListPopup::WriteTo(name); });
    row.SetText("NameLabel", Literal(land->m_UserNickName));
    ShowVIP(row, vipPoint);
}

std::string NameAndAddress(const std::string& name, const std::string& address)
{
    return Format("{0} [c0c0c0]({1})[-]", Literal(name), address);
}

std::string RankOrNone(int64_t rank)
{
    return rank > 0 ? Words(Caption::FamilyRank, rank) : Words(Caption::KingdomEmpty);
}

void Visit(const Ptr<KingdomLandData>& land)
{
    MapScene::PastTheBeginnersGate([land] { HoldingSwitch::RequestTargetKingdomMap(land); });
}

int BoughtFamilyLines()
{
    return int(CurrTerritory()->GetItemUsingCount(GLEnum::ShopItemType::FamilyLineCount));
}
} // namespace LordViews
