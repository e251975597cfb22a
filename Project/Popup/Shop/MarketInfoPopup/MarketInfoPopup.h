#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class PlainListUI;

// The market: the player buys resources with silver, sells them for silver, or buys them with diamonds.
class MarketInfoPopup : public BuildingInfoPopupBase
{
public:
    MarketInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::MarketInfoPopup, int(GLEnum::MarketInfoType::Count)) {}

private:
    void InitScripts() override;
    void OnTabShown(int tabIndex) override;

    Ref<PlainListUI> m_List;
};
