#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class LordChoiceUI;
class LordInfoPageUI;

// The popup of a shrine's main building. Its tabs show the building, the heroes who can become the lord of the shrine,
// and the current lord.
class ShrineInfoPopup : public BuildingInfoPopupBase
{
public:
    using Tab = GLEnum::ShrineInfoType;

    ShrineInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::ShrineInfoPopup, int(Tab::Count)) {}

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ShowChoice(bool withLord);
    void ShowLordButtons(bool hasCandidates);

    Ref<LordChoiceUI> m_Choice;
    Ref<LordInfoPageUI> m_LordPage;
    bool m_IsShowLordInfo = false;
};
