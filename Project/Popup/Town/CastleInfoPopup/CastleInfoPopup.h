#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class LordInfoPageUI;
class PlainListUI;

// The popup of the castle. Its tabs show the building, the assigned heroes, the lord, and a few shop items.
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
