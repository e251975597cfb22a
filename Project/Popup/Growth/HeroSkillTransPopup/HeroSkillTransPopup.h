#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Global/DisplayText.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Growth/CardTransferPopupBase.h"

class HeroSkillTransActionPopup;

// Moves a skill between the two heroes that the opener sets. The player picks the slots on one panel; on the other he
// sees what the target would become, and chooses how to pay.
class HeroSkillTransPopup : public MiniFramePopupBase, public HeroTransmission
{
    void InitDefaults() override { SetPopupSize(1020, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnRosterChanged();

    void ShowBasePanel();
    void ShowPicker(View column, const Ptr<TerritoryHeroData>& hero, int& slotID, Message prompt);
    void OnOKBtnClick();

    void ShowAdvancePanel();
    void ShowHeroSkillActionPopup(GLEnum::SkillTransPayType payType);

    Ref<HeroSkillTransActionPopup> m_Action;
};
