#pragma once

#include "Project/Popup/List/RecyclerView.h"
#include "Project/Popup/Trade/DiplomacyTradeItemUI.h"

class Label;
struct TradeDealCBData;

// The tab with the neighbours, in DiplomacyPopup and in TradePostInfoPopup: their list, the trade goods in stock, and a
// button that lets all of the player's towns trade at once. The template is "Popup/Trade/NeighborTab".
class NeighborListUI : public RecyclerView
{
public:
    // Requests the neighbours again each time the tab is shown.
    void Show(bool isShown);
    // The width that this tab needs in the frame's tip bar.
    float TipSpace() const;

    Ptr<TerritoryData> m_TerritoryData;
    // If not -1, the list shows only this neighbour.
    int64_t m_TargetTerritoryID = -1;
    // Called if the list can't be loaded.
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

    std::vector<Neighbor> m_Neighbors;
    int64_t m_ShownGoods = -1;
};
