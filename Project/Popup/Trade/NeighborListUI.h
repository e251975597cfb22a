#pragma once

#include "Project/Popup/List/RecyclerView.h"
#include "Project/Popup/Trade/DiplomacyTradeItemUI.h"

class Label;
struct TradeDealCBData;

// The tab of the neighbours, in the social screen and in the trade post: their list, the trade goods in stock, and the
// trade with all at once. It goes on a "Popup/Trade/NeighborTab".
class NeighborListUI : public RecyclerView
{
public:
    // Each showing asks for the neighbours anew.
    void Show(bool isShown);
    // What it takes of the frame's tip bar.
    float TipSpace() const;

    Ptr<TerritoryData> m_TerritoryData;
    // Only this neighbour, unless it is -1.
    int64_t m_TargetTerritoryID = -1;
    // The list did not come.
    Handler<> m_OnFailed;

private:
    using Neighbor = Ptr<NeighborLandData>;

    void OnCreate() override;
    void OnUpdate() override;
    void ShowEmptyMessageUI(bool isEmpty) override;
    void RequestNeighborList();
    void ResetTradeListItem();
    void UpdateTradeListItem();

    void OnAction(DiplomacyTradeItemUI::Action action, Neighbor neighbor, Vec2 place);
    void Send(const Neighbor& neighbor, Vec2 place);
    void Receive(const Neighbor& neighbor, Vec2 place);
    void OfferImmediate(const Ptr<TradeData>& sent);
    void OfferCancel(int64_t tradeID);
    void OfferQuickSale(int64_t tradeID, Vec2 place);
    void OnDeal(const TradeDealCBData& deal, Vec2 place);
    // Its refusals 1 to `lastCode` say that the list is out of date.
    template <class Result>
    auto ReplyOf(int Result::*code, int lastCode);

    std::vector<Neighbor> m_Neighbors;
    int64_t m_ShownGoods = -1;
};
