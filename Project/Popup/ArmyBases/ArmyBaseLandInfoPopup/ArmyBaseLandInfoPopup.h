#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ArmyBaseLandData;

// One land on the map of the army bases: its holder, its terrain, its neighbours, and buttons for what the player can
// do there. The lord of a capital can also set its notice and its tax here.
//
//     PopupMgr().ShowPopup<ArmyBaseLandInfoPopup>()->m_ArmyBaseLandData = land;
class ArmyBaseLandInfoPopup : public MiniFramePopupBase
{
public:
    Ptr<ArmyBaseLandData> m_ArmyBaseLandData;

private:
    void SetCommonFrameUIData() override;
    void UpdateTerritoryData();
    void SetUIData();
    void ShowHolder() const;
    void ShowSurroundings() const;
    // Returns false if there are no buttons to show.
    bool SetButtonUI();

    // ---- Button handlers (ArmyBaseLandInfoPopup.Actions.cpp)

    void OnActionBtnClick(GLEnum::KingdomActionType action);
    void ExplainNoAttack() const;
    void Visit();
    void CheckStanding();
    void Abandon();
    static void OnPolicyBtnClick();
    static void OnTaxBtnClick();
};
