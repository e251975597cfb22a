#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Growth/CardTransferPopupBase.h"

class HeroAttrTransActionPopup;
class PlainListUI;
class SceneBase;

// Transfers a property to the target hero from another hero, who is sacrificed. The player chooses the sacrifice and
// pays, and the server prepares the transfer. Then the player carries out the transfer or cancels it.
class HeroAttrTransPopup : public MiniFramePopupBase, public HeroTransmission
{
public:
    HeroAttrTransPopup();
    void UpdatePopup() override;
    // Once the player has paid, this asks whether to cancel the transfer.
    void HidePopup() override;

private:
    using Step = GLEnum::HeroAttrTransPopupType;

    void InitDefaults() override { SetPopupSize(1020, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ClosePopupWithDirect() { MiniFramePopupBase::HidePopup(); }
    void SetContentsType(Step step);
    void ShowNewStats();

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
    // The scene in which the popup was created. In another scene the popup closes, even if it was still waiting in the
    // queue of popups when the scene changed.
    Ref<SceneBase> m_Scene;
    RoutineHandle m_Loss;
    Ref<HeroAttrTransActionPopup> m_Action;
};

// The last step, after the server has prepared the transfer: shows both properties, and transfers at a tap on OK.
class HeroAttrTransActionPopup : public CardTransferPopupBase
{
    void ResetUIData() override;
    void OnOKBtnClick() override;
    void CallHeroAttrTrans();
    void OnEnding(Ending ending) override;
};
