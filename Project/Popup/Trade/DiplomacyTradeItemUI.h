#pragma once

#include "Project/Data/Territory/NeighborData.h"
#include "Project/Popup/List/RecyclerRow.h"

class TerritoryData;
struct TradeData;

// A neighbour, how trade stands with him, and the one button that this allows.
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

    // His governor's answer to a caravan. It fades by itself.
    void ShowGreetingMessage();

    Ptr<TerritoryData> m_TerritoryData;
    // With where the button is.
    Handler<Action, Ptr<NeighborLandData>, Vec2> m_OnAction;

private:
    void FindObjects() override;
    void SetUIData() override;
    void ShowTrade();
    void ShowCoolDown(const TradeData& sent);
    // Tells whether it can be sold off by now.
    bool ShowWaiting(const TradeData& sent);
    Routine Greet(float seconds);

    RoutineHandle m_Greeting;
    int64_t m_GreeterID = -1;
};
