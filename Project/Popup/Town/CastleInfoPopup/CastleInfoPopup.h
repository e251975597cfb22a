#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class LordInfoPageUI;
class PlainListUI;

// The castle: its state, who holds which post, the lord's standing, and the settings that the shop sells.
class CastleInfoPopup : public BuildingInfoPopupBase
{
public:
    using Tab = GLEnum::CastleInfoType;

    CastleInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::CastleInfoPopup, int(Tab::Count)) {}

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void UpdateItemUIStates();
    void SetShopListItem();

    Ref<PlainListUI> m_List;
    Ref<LordInfoPageUI> m_LordPage;
};
