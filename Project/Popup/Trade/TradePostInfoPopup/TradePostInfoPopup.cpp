#include "Project/Popup/Trade/TradePostInfoPopup/TradePostInfoPopup.h"

#include "Project/Network/Http/Protocol/Trade.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Trade/NeighborListUI.h"

using namespace HeroViews;
using enum Message;

namespace
{
constexpr int64_t MAX_PROFIT = 999'999;
constexpr int64_t MAX_IN_A_ROW = 999'999'999;

struct TradeInfoItemUI : RecyclerRow<TradeStatusData>
{
    void SetUIData() override
    {
        const TradeStatusData& partner = *m_Data;
        const View view = Node();
        LordViews::ShowLord(view, m_Data, partner.m_VIPPoint);
        view.SetText("AddressLabel", Titled(Caption::TradeKingdomAddr, partner.AddrString()));
        view.SetText("LikeLabel", Titled(Caption::TradePrefer, std::to_string(partner.m_PreferPoint)));
        view.SetText("TradeGoldLabel", Titled(Caption::LastTradeGoldCount, partner.m_LastTradeGoldCount, MAX_IN_A_ROW));
        view.SetText("TradeUnitLabel", Titled(Caption::DailyTradingCount, partner.m_DailyTradingCount, MAX_IN_A_ROW));
        view.Show("GuildLabel", partner.m_UserGuildID > 0);
        view.SetText("GuildLabel", Titled(Caption::TradeGuildName, Literal(partner.m_UserGuildName)));
    }
};
} // namespace

void TradePostInfoPopup::InitScripts()
{
    const View view = Contents();
    m_Neighbors = view["NeighborTab"]->Add<NeighborListUI>(
        [this](NeighborListUI& list)
        {
            list.m_TerritoryData = CurrTerritory();
            list.m_TargetTerritoryID = m_TargetTerritoryID;
            list.m_OnFailed = HANDLER(ClosePopup);
        });
    m_StatusList = PlainListUI::On(view["StatusList"], NoInfoTradeMessage);
    m_StatusList->m_KeepsPlaces = true;
    m_Amount = view.Get<CountChoiceUI>("ManageTab/Amount");
    view.OnTap("ManageTab/Collect", HANDLER(OnTradeGoldCollectClick));
    view.Get<PopupCommonLandProfileUI>("ManageTab/Land")->OpenProfileOnTap();
    Holding().NeighborTradeDataUpdatedCallBack.Add(HANDLER(OnCaravansChanged));
    BuildingInfoPopupBase::InitScripts();
}

void TradePostInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    const Tab tab = Tab(tabIndex);
    if (tab != Tab::State)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::TradePostInfoPopup, tabIndex));
    m_CommonFrameUI->SetTipSpace(tab == Tab::TradeList ? m_Neighbors->TipSpace() : 0);
    Contents().Show("ManageTab", tab == Tab::TradeManage);
    Contents().Show("StatusList", tab == Tab::TradeInfo);
    m_Neighbors->Show(tab == Tab::TradeList);
    m_StatusList->Clear();
    ShowProfit();
    if (tab == Tab::TradeInfo)
        SetTradeInfoList();
}

void TradePostInfoPopup::ShowProfit()
{
    if (Tab(ActiveTab()) != Tab::TradeManage)
        return;
    const TerritoryData& town = Holding();
    const Hero governor = town.GetLordHero();
    const int64_t gold = town.m_TotalTradeGoldCount;
    const View view = Contents().At("ManageTab");
    view.Get<PopupCommonLandProfileUI>("Land")->SetData(User().GetUserTerrKLandData(town.m_TerritoryID));
    view.SetText("UserLabel",
                 Titled(Caption::TradeLordName, governor ? NameOfHero(governor) : Words(Caption::KingdomEmpty)));
    view.SetText("AddressLabel", Titled(Caption::TradeKingdomAddr,
                                        StringUtil::GetKingdomLandAddressString(
                                            town.m_WorldAddress, town.m_KingdomAddress, int(town.m_KingdomLandID))));
    view.SetText("TradeGoldLabel", Titled(Caption::TradeGold, gold, MAX_PROFIT));
    view.SetText("ProtectGoldLabel", Titled(Caption::TradeProtectGold, town.SecretStorageCount(), MAX_PROFIT));
    view.Show("Choice", gold > 0);
    view.Show("Collect", gold > 0);
    view.Show("Unable", gold <= 0);
    // When the profit changes, the whole of it is proposed, unless the player is typing an amount.
    if (std::exchange(m_ShownProfit, gold) != gold)
        m_Amount->SetRange(1, gold, m_Amount->IsTyping() ? m_Amount->Count() : gold);
}

void TradePostInfoPopup::OnTradeGoldCollectClick()
{
    using Result = CollectTradeGoldCountCBData;
    if (!m_Amount->IsInRange())
        return GL::Inst().ShowAlertPopup(CollectTradeGoldTitle, LackCollectTradeGoldMessage);
    const auto collected = [this](const Result& result)
    {
        ShowProfit();
        GL::Inst().ShowRewardEffect(Contents()["ManageTab/Collect"]->WorldPosition() - Vec2{50, 0},
                                    GLEnum::QuestRewardType::Gold, result.CollectGoldCount);
    };
    HttpNetMgr().CollectTradeGoldCount(
        m_Amount->Count(), Reply(&Result::CollectResCode)
                               .Then({this, collected})
                               .Alert(Result::COLLECT_FAIL_NOBUILDING, CollectTradeGoldTitle, NoTradePostMessage)
                               .Alert(Result::COLLECT_FAIL_INVALIDGOLD, CollectTradeGoldTitle,
                                      LackCollectTradeGoldMessage, HANDLER(ShowProfit)));
}

void TradePostInfoPopup::SetTradeInfoList()
{
    const auto loaded = [this]
    {
        m_IsLoadTradeInfo = true;
        ShowTradeInfo();
    };
    if (m_IsLoadTradeInfo)
        return ShowTradeInfo();
    HttpNetMgr().TerrTradeStatusList(Reply().Behind(Cover::Quiet).Then({this, loaded}).Failed(HANDLER(ClosePopup)));
}

void TradePostInfoPopup::ShowTradeInfo()
{
    if (Tab(ActiveTab()) == Tab::TradeInfo)
        m_StatusList->Show<TradeInfoItemUI>("TradeInfoItemUI", Holding().GetTradeStatusDataList());
}

// A caravan that has arrived changes the profit and the row of its trade partner. If the tab with the trade partners is
// open, they are read again without a loading cover.
void TradePostInfoPopup::OnCaravansChanged()
{
    ShowProfit();
    m_IsLoadTradeInfo = false;
    if (Tab(ActiveTab()) == Tab::TradeInfo)
        HttpNetMgr().TerrTradeStatusList(Reply().Then(HANDLER(ShowTradeInfo)).Unasked(HANDLER(OnCaravansChanged)));
}
