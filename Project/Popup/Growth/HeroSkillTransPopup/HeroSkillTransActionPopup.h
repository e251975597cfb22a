#pragma once

#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Popup/Growth/CardTransferPopupBase.h"

struct HeroSkillData;

// Asks for confirmation, with the names of the transferred and the replaced skill. The code that opens the popup sets
// the fields.
class HeroSkillTransConfirmPopup : public ScalablePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<HeroSkillData> m_SelectedSkillData;
    Ptr<HeroSkillData> m_TargetSkillData;
    Handler<bool> m_CloseAction;

private:
    void InitScripts() override;

    bool m_IsOK = false;
};

// Requests the transfer of a skill, and shows the outcome. After a failure the player may try again.
class HeroSkillTransActionPopup : public CardTransferPopupBase
{
public:
    static constexpr int64_t COUNT_MAX = 9'999'999;
    // Returns null if the table has no price for this transfer.
    static Ptr<ManageInfoData::SkillTransPaymentData> PriceOf(const HeroTransmission& transmission);

    GLEnum::SkillTransPayType m_SelectedPaymentType = GLEnum::SkillTransPayType::Diamond;

private:
    bool PaysGold() const { return m_SelectedPaymentType == GLEnum::SkillTransPayType::Gold; }
    int64_t Price() const;
    void ShowSkills() const;
    void ResetUIData() override;
    void OnOKBtnClick() override;
    void CallHeroSkillTrans();
    void OnAnswer(Ending ending);
    void OnEnding(Ending ending) override;
};
