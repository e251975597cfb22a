#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct ActionData;
struct KingdomLandData;

// Shows one land of a kingdom: its lord and state, its yields if it is a village, and what the player can do there. The
// popup is redrawn when the land's type, state or lord changes.
//
//     PopupMgr().ShowPopup<KingdomLandInfoPopup>()->m_SelectedLandData = land;
class KingdomLandInfoPopup : public MiniFramePopupBase
{
public:
    void UpdatePopup() override;

    Ptr<KingdomLandData> m_SelectedLandData;
    bool m_HideDiplomacyButton = false;
    // The march, if the popup was opened from a list of marches. It is needed to scout a summoned army.
    Ptr<ActionData> m_ActionData;
    // If true, the popup about a village of the player has a button that opens the map.
    bool m_IsOpenFromList = false;

private:
    using Facts = std::tuple<GLEnum::KingdomLandType, bool, int64_t>;

    void InitScripts() override;
    void SetCommonFrameUIData() override { SetUIData(); }
    void FollowOwnLands();
    Facts FactsNow() const;
    void SetUIData();
    void SetProfileUI();
    void UpdateStateUI();
    void SetButtonUI();

    // ---- Button handlers (KingdomLandInfoPopup.Actions.cpp)

    void OnActionBtnClick(GLEnum::KingdomActionType action);
    void OnActionStart(GLEnum::KingdomActionType action);
    void AskForVillage();
    void OnActionRecruiting();
    void OnActionResVilAbandon();
    void GiveUpLand();
    void OfferHellArmUnit();
    void OnActionCallHellArmUnit();
    void OnFamilyReqBtnClick();
    void CancelFamilyRequest();
    void ShowFamilyState(GLEnum::FamilyState state);

    // ---- Member variables

    Facts m_Drawn;
    // The player's own village with its units; null until the server has sent them.
    Ptr<TerritoryData> m_ResVilTerritoryData;
};
