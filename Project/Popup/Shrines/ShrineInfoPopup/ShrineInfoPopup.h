#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class LordChoiceUI;
class LordInfoPageUI;

// The main building of a shrine: its state, the choice of its lord, and a summary of the lord and the player.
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
