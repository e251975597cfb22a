#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class PlainListUI;

// The market: resources bought for silver, sold for it, and bought for diamonds.
class MarketInfoPopup : public BuildingInfoPopupBase
{
public:
    MarketInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::MarketInfoPopup, int(GLEnum::MarketInfoType::Count)) {}

private:
    void InitScripts() override;
    void OnTabShown(int tabIndex) override;

    Ref<PlainListUI> m_List;
};
