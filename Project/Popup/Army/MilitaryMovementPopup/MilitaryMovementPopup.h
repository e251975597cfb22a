#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MovementListUI;

// The marches under way, the player's own and those against him. Its tabs are those of MilitaryMovementType; the one
// last shown is kept in ConfigData::LastMilitaryMovementTab.
//
//     PopupMgr().ShowPopup<MilitaryMovementPopup>()->m_MoveHiredID = hero->m_HiredID;
class MilitaryMovementPopup : public TabbedFramePopupBase
{
public:
    // The march that this hero leads is brought into view.
    int64_t m_MoveHiredID = -1;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void ShowOnlyHere(bool isThisKingdom);
    void ShowOnly(GLEnum::KingdomInactiveFlag inactiveFlag);
    void SetButtonsUIData();

    Ref<MovementListUI> m_List;
    bool m_IsThisKingdom = false;
    // Whether the list has the marches that are shown, or those that the player has hidden.
    GLEnum::KingdomInactiveFlag m_InactiveFlag{};
};
