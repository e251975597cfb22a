#pragma once

#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class LaboratoryInfoPopupContentsUI;

// The laboratory's state, and a tab for each kind of technology. The tabs are those of LaboratoryInfoType.
class LaboratoryInfoPopup : public BuildingInfoPopupBase
{
public:
    LaboratoryInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::LaboratoryPopup, 4) {}

private:
    void InitScripts() override;
    void OnTabShown(int tabIndex) override;

    Ref<LaboratoryInfoPopupContentsUI> m_ContentsUI;
};
