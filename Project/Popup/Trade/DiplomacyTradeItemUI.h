#pragma once

#include "Project/Data/Territory/NeighborData.h"
#include "Project/Popup/List/RecyclerRow.h"

class TerritoryData;
struct TradeData;

// The row of a neighbour: the state of the trade with this lord, and the one button that fits this state.
class DiplomacyTradeItemUI : public RecyclerRow<NeighborLandData>
{
public:
    enum class Action
    {
        Send,
        Receive,
        Immediate,
        Cancel,
        QuickSale
    };

    // Shows the greeting of the neighbour's governor, after a caravan was sent there. The greeting fades by itself.
    void ShowGreetingMessage();

    Ptr<TerritoryData> m_TerritoryData;
    // Called with the position of the tapped button.
    Handler<Action, Ptr<NeighborLandData>, Vec2> m_OnAction;

private:
    void FindObjects() override;
    void SetUIData() override;
    void ShowTrade();
    void ShowCoolDown(const TradeData& sent);
    // Returns whether the goods have waited long enough to be sold off.
    bool ShowWaiting(const TradeData& sent);
    Routine Greet(float seconds);

    RoutineHandle m_Greeting;
    int64_t m_GreeterID = -1;
};
