#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

struct AllTradeInfoCBData;

// Every town that can trade does so at once, for a price a town.
class AllTradePopup : public MiniFramePopupBase
{
public:
    // Asks the server how many can, and opens if any.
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
