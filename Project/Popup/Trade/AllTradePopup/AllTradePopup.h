#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

struct AllTradeInfoCBData;

// Lets every town that can trade do so at once, for a price per town.
class AllTradePopup : public MiniFramePopupBase
{
public:
    // Asks the server how many towns can trade, and opens the popup if there are any.
    static void Offer();

private:
    static void Ask(const AllTradeInfoCBData& outlook);
    void InitDefaults() override { SetPopupSize(700, 520); }
    void SetCommonFrameUIData() override;
    void OnBtnOKClick();
    void Trade();

    int m_TerritoryTotalCount = 0;
    int m_AllTradeCount = 0;
};
