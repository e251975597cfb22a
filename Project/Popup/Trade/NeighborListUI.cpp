#include "Project/Popup/Trade/NeighborListUI.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Effect/GoldEffect.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Network/Http/Protocol/Trade.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Trade/AllTradePopup/AllTradePopup.h"

using enum Message;

namespace
{
constexpr int64_t MAX_GOODS = 9999;
constexpr int64_t MAX_GOLD = 999'999'999;
constexpr float GOODS_SPACE = 200;
constexpr float ALL_TRADE_SPACE = 200;
constexpr float GOODS_EFFECT_SECONDS = 0.8f;

int CoinsFor(int64_t gold)
{
    constexpr std::pair<int64_t, int> ABOVE[] = {
        {10'000'000, 30}, {1'000'000, 25}, {100'000, 16}, {10'000, 8}, {1'000, 4}};
    for (const auto& [limit, coins] : ABOVE)
        if (gold > limit)
            return coins;
    return 2;
}
} // namespace

void NeighborListUI::OnCreate()
{
    View(Node()).OnTap("AllTrade", AllTradePopup::Offer);
    m_TerritoryData->NeighborDataUpdatedCallBack.Add(HANDLER(ResetTradeListItem));
    m_TerritoryData->NeighborTradeDataUpdatedCallBack.Add(HANDLER(UpdateTradeListItem));
}

void NeighborListUI::Show(bool isShown)
{
    ClearViewItem();
    Node().SetActive(isShown);
    if (!isShown)
        return;
    const View view = Node();
    view.Show("AllTrade", m_TerritoryData->IsAllTradeTechComplete());
    view["TradeBoxUI"]->SetX(GOODS_SPACE - TipSpace());
    RequestNeighborList();
}

float NeighborListUI::TipSpace() const
{
    return GOODS_SPACE + (m_TerritoryData->IsAllTradeTechComplete() ? ALL_TRADE_SPACE : 0);
}

void NeighborListUI::OnUpdate()
{
    const int64_t goods = m_TerritoryData->UICount(Stock::Goods);
    if (std::exchange(m_ShownGoods, goods) != goods)
        View(Node()).SetText("TradeBoxUI", Words(Caption::TradeGoods, StringUtil::GetCountString(MAX_GOODS, goods)));
}

// ---- The list of neighbours

void NeighborListUI::RequestNeighborList()
{
    HttpNetMgr().TerritoryNeighborList(Reply().Behind(Cover::Quiet).Failed(m_OnFailed));
}

void NeighborListUI::ResetTradeListItem()
{
    if (!Node().IsActive())
        return;
    m_Neighbors = m_TerritoryData->GetNeighborKLandDataList();
    if (m_TargetTerritoryID != -1)
        std::erase_if(m_Neighbors, [this](const Neighbor& land) { return land->m_TerritoryID != m_TargetTerritoryID; });
    if (IsListLoaded())
        return UpdateTradeListItem();
    const Ref<SceneObject> panel = View(Node()).Get<CommonListUI>("NeighborList")->ItemPanel();
    SetRecyclerView<DiplomacyTradeItemUI>(panel, panel->Find("TradeItemUI"), m_Neighbors,
                                          [this](DiplomacyTradeItemUI& row)
                                          {
                                              row.m_TerritoryData = m_TerritoryData;
                                              row.m_OnAction = HANDLER(OnAction);
                                          });
}

// The order stays, so that no row moves away from the finger.
void NeighborListUI::UpdateTradeListItem()
{
    if (IsListLoaded())
        ReplaceRecyclerView(m_Neighbors);
}

void NeighborListUI::ShowEmptyMessageUI(bool isEmpty)
{
    View(Node()).Get<CommonListUI>("NeighborList")->ShowEmptyMessage(isEmpty, NoInfoTradeMessage);
}

// ---- Sending and receiving caravans

void NeighborListUI::OnAction(DiplomacyTradeItemUI::Action action, Neighbor neighbor, Vec2 place)
{
    using Action = DiplomacyTradeItemUI::Action;
    const Ptr<TradeData> sent = m_TerritoryData->GetNeighborTradeData(*neighbor, true);
    if (action == Action::Send)
        Send(neighbor, place);
    else if (action == Action::Receive)
        Receive(neighbor, place);
    else if (!sent)
        UpdateTradeListItem();
    else if (action == Action::Immediate)
        OfferImmediate(sent);
    else if (action == Action::Cancel)
        OfferCancel(sent->m_TradeID);
    else
        OfferQuickSale(sent->m_TradeID, place);
}

void NeighborListUI::Send(const Neighbor& neighbor, Vec2 place)
{
    if (m_TerritoryData->UICount(Stock::Goods) <= 0)
        return GL::Inst().ShowAlertPopup(LackTradeGoodsTitle, LackTradeGoodsMessage);
    const int64_t id = neighbor->m_TerritoryID;
    const auto sent = [=, this](const TradeDealCBData& deal)
    {
        OnDeal(deal, place);
        if (deal.TradeGoldCount < 1)
            GL::Inst().ShowRewardEffect(place, GLEnum::QuestRewardType::TradeGoods, -1, GOODS_EFFECT_SECONDS);
        for (const Ref<DiplomacyTradeItemUI>& row : ViewItemUIDataList<DiplomacyTradeItemUI>())
            if (row->m_Data->m_TerritoryID == id)
                row->ShowGreetingMessage();
    };
    using Result = RequestTradeCBData;
    HttpNetMgr().RequestTrade(id, Reply<Result>(&Result::TradeResCode)
                                      .Behind(Cover::Quiet)
                                      .Then({this, sent})
                                      .Alert(Result::TRADE_FAIL_GOODSCOUNT, LackTradeGoodsTitle, LackTradeGoodsMessage)
                                      .Invalid({Result::TRADE_FAIL_INVALIDTARGET, Result::TRADE_FAIL_INVALIDKINGDOM,
                                                Result::TRADE_FAIL_ALREADY},
                                               HANDLER(RequestNeighborList)));
}

void NeighborListUI::Receive(const Neighbor& neighbor, Vec2 place)
{
    const Ptr<TradeData> coming = m_TerritoryData->GetNeighborTradeData(*neighbor, false);
    if (!coming)
        return UpdateTradeListItem();
    const auto taken = [=, this](const TradeDealCBData& deal) { OnDeal(deal, place); };
    using Result = ReceiveTradeCBData;
    HttpNetMgr().ReceiveTrade(
        coming->m_TradeID,
        Reply<Result>(&Result::TradeResCode)
            .Behind(Cover::Quiet)
            .Then({this, taken})
            .Invalid({Result::TRADE_FAIL_INVALIDTARGET, Result::TRADE_FAIL_INVALIDKINGDOM, Result::TRADE_FAIL_ALREADY},
                     HANDLER(RequestNeighborList)));
}

void NeighborListUI::OfferImmediate(const Ptr<TradeData>& sent)
{
    // Without goods, no other caravan could set out.
    if (m_TerritoryData->UICount(Stock::Goods) <= 0)
        return GL::Inst().ShowAlertPopup(LackTradeGoodsTitle, LackTradeGoodsMessage);
    const auto finish = [this, id = sent->m_TradeID]
    {
        using Result = ImmediateTradeCBData;
        HttpNetMgr().ImmediateTrade(id, Reply(&Result::TradeResCode)
                                            .Behind(Cover::Quiet)
                                            .Alert(Result::TRADE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                            .Invalid({Result::TRADE_FAIL_INVALIDTARGET}, HANDLER(RequestNeighborList)));
    };
    ConfirmSkip(ImmediateTaskConfirmTitle, ImmediateTastConfirmMessage, WaitKind::ETC,
                [sent] { return sent->RemainingSeconds(); }, {this, finish});
}

void NeighborListUI::OfferCancel(int64_t tradeID)
{
    using Result = CancelTradeCBData;
    const auto cancel = [=, this]
    {
        HttpNetMgr().CancelTrade(tradeID,
                                 Reply(&Result::CancelResCode)
                                     .Behind(Cover::Quiet)
                                     .Then(HANDLER(UpdateTradeListItem))
                                     .Invalid({Result::CANCEL_FAIL_INVALIDTARGET, Result::CANCEL_FAIL_INVALIDKINGDOM,
                                               Result::CANCEL_FAIL_ALREADY},
                                              HANDLER(RequestNeighborList)));
    };
    Confirm(CancelTradeConfirmTitle, CancelTradeConfirmMessage, {this, cancel});
}

void NeighborListUI::OfferQuickSale(int64_t tradeID, Vec2 place)
{
    using Result = QuickSaleTradeCBData;
    const auto sold = [=, this](const TradeDealCBData& deal) { OnDeal(deal, place); };
    const auto sell = [=, this]
    {
        HttpNetMgr().QuickSaleTrade(tradeID,
                                    Reply<Result>(&Result::TradeResCode)
                                        .Behind(Cover::Quiet)
                                        .Then({this, sold})
                                        .Invalid({Result::TRADE_FAIL_INVALIDTARGET, Result::TRADE_FAIL_INVALIDKINGDOM,
                                                  Result::TRADE_FAIL_ALREADY, Result::TRADE_FAIL_INVALIDTIME},
                                                 HANDLER(RequestNeighborList)));
    };
    const std::string share = StringUtil::GetPercentString(Tuning().m_TradeQuickSaleRedRate, 0, false, false);
    Confirm(TradeQuickSaleTitle, Words(TradeQuickSaleMessage, share), {this, sell});
}

void NeighborListUI::OnDeal(const TradeDealCBData& deal, Vec2 place)
{
    UpdateTradeListItem();
    const int64_t gold = ToLong(std::floor(deal.TradeGoldCount));
    const auto setUp = [=](GoldEffect& effect)
    {
        effect.m_Pos = place;
        effect.m_PrintString = StringUtil::GetCountString(MAX_GOLD, gold, true);
        effect.m_ParticleCnt = CoinsFor(gold);
    };
    if (gold > 0)
        EffectMgr().ShowEffect<GoldEffect>({}, setUp);
}
