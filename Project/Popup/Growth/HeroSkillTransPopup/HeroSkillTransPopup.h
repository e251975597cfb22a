#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Global/DisplayText.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Growth/CardTransferPopupBase.h"

class HeroSkillTransActionPopup;

// Moves a skill between the two heroes that the caller sets. On the first panel, the player picks the slots. The second
// panel shows how the skill would change the target hero, and offers the ways to pay.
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
