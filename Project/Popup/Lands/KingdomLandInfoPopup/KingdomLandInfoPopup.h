#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct ActionData;
struct KingdomLandData;

// One land of a kingdom: who holds it, how it stands, what it yields if it is a village, and what the player can do
// there. It follows the land's record.
//
//     PopupMgr().ShowPopup<KingdomLandInfoPopup>()->m_SelectedLandData = land;
class KingdomLandInfoPopup : public MiniFramePopupBase
{
public:
    void UpdatePopup() override;

    Ptr<KingdomLandData> m_SelectedLandData;
    // Without the button that leads to trade.
    bool m_HideDiplomacyButton = false;
    // The march from whose row it was opened: a summoned army can be scouted.
    Ptr<ActionData> m_ActionData;
    // An own village then offers the way to its map.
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

    // ---- What the buttons do (KingdomLandInfoPopup.Actions.cpp)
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

    Facts m_Drawn;
    // Of an own village, once the server has told its units.
    Ptr<TerritoryData> m_ResVilTerritoryData;
};
