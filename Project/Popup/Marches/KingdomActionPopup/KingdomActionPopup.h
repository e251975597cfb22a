#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

struct ActionData;

// Sets up a march to a land of a kingdom. When the player taps "OK", the popup first checks what it can without the
// server. Then it asks the player to confirm each consequence, and sends the march.
//
//     const auto setUp = PopupMgr().ShowPopup<KingdomActionPopup>();
//     setUp->m_SelectedLandData = land;
//     setUp->m_SelectedActionType = KingdomActionType::Convoy;
class KingdomActionPopup : public MarchSetupPopup
{
public:
    static void ShowIntercept(const ActionData& enemy);
    // Returns false if the player has reached the limit of towns or villages, or can't settle there from the current
    // holding. An alert then tells the player, and `afterwards` is called when it closes.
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
    // Called when the march isn't possible. Closes the popup, and reads the target again, since it may have changed.
    void GiveUp();
};
