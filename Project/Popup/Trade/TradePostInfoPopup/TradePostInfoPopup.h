#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class CountChoiceUI;
class NeighborListUI;
class PlainListUI;

// The trade post: its state, the profit to collect, the neighbours, and the results of the trade with each of them. The
// tabs are those of TradePostInfoType.
class TradePostInfoPopup : public BuildingInfoPopupBase
{
public:
    TradePostInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::TradePostInfoPopup, int(Tab::Count)) {}

    // If not -1, the list of neighbours shows only this one.
    int64_t m_TargetTerritoryID = -1;

private:
    using Tab = GLEnum::TradePostInfoType;

    void InitScripts() override;
    void OnTabShown(int tabIndex) override;
    void ShowProfit();
    void OnTradeGoldCollectClick();
    void SetTradeInfoList();
    void ShowTradeInfo();
    void OnCaravansChanged();

    Ref<NeighborListUI> m_Neighbors;
    Ref<CountChoiceUI> m_Amount;
    Ref<PlainListUI> m_StatusList;
    int64_t m_ShownProfit = -1;
    bool m_IsLoadTradeInfo = false;
};
