#pragma once
// Packages for the price of a coffee, each of which is sold once. The first popup offers them, the second says thanks.

#include "Project/Data/Lord/LordNews.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

class CoffeeAdPopup : public ScalablePopupBase
{
public:
    static constexpr size_t TOTAL_ITEM_COUNT = 9;

    std::vector<LordNews::CoffeeOfferRow> m_InfoDataList;

private:
    void InitScripts() override;
    void OnCheckBtnClick();
    void OnDetailBtnClick();
};

class CoffeeCompletePopup : public ScalablePopupBase
{
    void InitScripts() override;
    void OnHiding() override;
};
