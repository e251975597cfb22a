#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MovementListUI;

// Lists the player's own marches, and the marches of others to the player's holdings. The tabs are the values of
// MilitaryMovementType. ConfigData::LastMilitaryMovementTab stores which tab was shown last.
//
//     PopupMgr().ShowPopup<MilitaryMovementPopup>()->m_MoveHiredID = hero->m_HiredID;
class MilitaryMovementPopup : public TabbedFramePopupBase
{
public:
    // If set, the list scrolls to the march of this hero.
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
    // Whether the list shows the normal marches, or those that the player has hidden.
    GLEnum::KingdomInactiveFlag m_InactiveFlag{};
};
