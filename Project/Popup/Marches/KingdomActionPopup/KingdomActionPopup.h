#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

struct ActionData;

// A march to a land of a kingdom. Its OK refuses what the client knows to be impossible, asks about every consequence
// in turn, and sends it.
//
//     const auto setUp = PopupMgr().ShowPopup<KingdomActionPopup>();
//     setUp->m_SelectedLandData = land;
//     setUp->m_SelectedActionType = KingdomActionType::Convoy;
class KingdomActionPopup : public MarchSetupPopup
{
public:
    static void ShowIntercept(const ActionData& enemy);
    // False when the player has as many towns or villages as he may, or can't settle there from here; he is told, and
    // `afterwards` follows the alert.
    static bool CheckLimits(GLEnum::KingdomActionType action, const KingdomLandData& target, Handler<> afterwards = {});

private:
    void OnResBtnClick() override;
    void OnOkBtnClick() override;
    void Ask(size_t question);
    void AskForTownName();
    void SettleTerritoryNameInputCallBack(bool inputOK, std::string name);
    void ReadGuild();
    void CheckGuildDiplomacy();
    void RequestActionStart();
    // The target is not as the player thought: the popup closes, and the land is read again.
    void GiveUp();
};
