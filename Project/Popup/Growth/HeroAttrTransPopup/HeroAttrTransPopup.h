#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Growth/CardTransferPopupBase.h"

class HeroAttrTransActionPopup;
class PlainListUI;
class SceneBase;

// Moves a property to the target of a pending transmission, in three steps: the player chooses the sacrifice; he
// chooses the slots or leaves them to chance, and pays; he carries out what the server has fixed, or cancels it.
class HeroAttrTransPopup : public MiniFramePopupBase, public HeroTransmission
{
public:
    HeroAttrTransPopup();
    void UpdatePopup() override;
    // What is paid for is left only by cancelling it.
    void HidePopup() override;

private:
    using Step = GLEnum::HeroAttrTransPopupType;

    void InitDefaults() override { SetPopupSize(1020, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ClosePopupWithDirect() { MiniFramePopupBase::HidePopup(); }
    void SetContentsType(Step step);

    void ShowCandidates();
    void SelectTransHeroData(const Ptr<TerritoryHeroData>& hero);

    View Column(bool isTarget) const;
    void ShowColumn(bool isTarget);
    void Tick(bool isTarget, int slotID);
    bool IsLocked(bool isTarget, int slotID) const;
    GLEnum::HeroAttrTransType TransType() const;
    void ShowTicks();
    void OnTransBtnClick();
    void Prepare();

    void OnHeroesRead();
    void OnOKBtnClick();
    void CancelTransmision();
    void OnCancelled(int64_t loss);
    Routine ShowLoss(int level, int64_t expPoint, int64_t loss);

    Step m_CurrectContentsType = Step::None;
    Ref<PlainListUI> m_List;
    // It goes with this one, also when it has waited in the queue through the change.
    Ref<SceneBase> m_Scene;
    RoutineHandle m_Loss;
    Ref<HeroAttrTransActionPopup> m_Action;
};

// Carries out the transmission that the server has fixed.
class HeroAttrTransActionPopup : public CardTransferPopupBase
{
    void ResetUIData() override;
    void OnOKBtnClick() override;
    void CallHeroAttrTrans();
    void OnEnding(Ending ending) override;
};
