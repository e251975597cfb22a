#include "Project/Popup/Army/MilitaryMovementPopup/MilitaryMovementPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Popup/Army/MovementListUI.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

namespace
{
constexpr float SWITCH_ROOM = 180;

// Whether a march of the player belongs to the tab `NormalMove`: an exploration, or an attack on a bandits' camp.
bool IsGeneral(const ActionData& march)
{
    return IsExploration(march.m_ActionType) ||
           (march.m_ActionType == KingdomActionType::Attack && march.m_TargetLandData->IsCrack());
}

bool BelongsTo(MilitaryMovementType tab, const ActionData& march)
{
    using enum MilitaryMovementType;
    return tab == AllMove || tab == (march.m_IsEnemyData ? MilitaryMove : IsGeneral(march) ? NormalMove : SpecialMove);
}

// The player can hide only the marches of others, so the player's own are always active.
KingdomInactiveFlag FlagOf(const ActionData& march)
{
    return march.m_IsEnemyData ? march.m_InactiveFlag : KingdomInactiveFlag::Active;
}

bool TouchesCurrentHolding(const ActionData& march)
{
    return march.m_StartLandData->IsCurrentTerritory() || march.m_TargetLandData->IsCurrentTerritory();
}
} // namespace

void MilitaryMovementPopup::InitScripts()
{
    const View view = Contents();
    m_List = view.Get<MovementListUI>("ListUI");
    view.OnTap("Here", {this, [this] { ShowOnlyHere(true); }});
    view.OnTap("AllKingdom", {this, [this] { ShowOnlyHere(false); }});
    view.OnTap("HidingUI/Active", {this, [this] { ShowOnly(KingdomInactiveFlag::Active); }});
    view.OnTap("HidingUI/Inactive", {this, [this] { ShowOnly(KingdomInactiveFlag::InActive); }});
    User().ActionDataUpdatedCallBack.Add(HANDLER(SetButtonsUIData));
    TabbedFramePopupBase::InitScripts();
}

void MilitaryMovementPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::MilitaryMovementPopup, int(MilitaryMovementType::Count));
    m_CommonFrameUI->SetTipSpace(SWITCH_ROOM);
    HttpNetMgr().KingdomActionList(Reply().Behind(Cover::Quiet));
}

void MilitaryMovementPopup::OnTabShown(int tabIndex)
{
    const auto tab = MilitaryMovementType(tabIndex);
    Config().LastMilitaryMovementTab = tab;
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::MilitaryMovementPopup, tabIndex));
    m_List->Show(
        [this, tab](const ActionData& march)
        {
            return BelongsTo(tab, march) && FlagOf(march) == m_InactiveFlag &&
                   (!m_IsThisKingdom || TouchesCurrentHolding(march));
        });
    SetButtonsUIData();
    if (m_MoveHiredID != -1)
        m_List->ShowMarchOf(std::exchange(m_MoveHiredID, -1));
}

void MilitaryMovementPopup::ShowOnlyHere(bool isThisKingdom)
{
    m_IsThisKingdom = isThisKingdom;
    SetButtonsUIData();
    m_List->Refresh();
}

void MilitaryMovementPopup::ShowOnly(KingdomInactiveFlag inactiveFlag)
{
    m_InactiveFlag = inactiveFlag;
    SetButtonsUIData();
    m_List->Refresh();
}

void MilitaryMovementPopup::SetButtonsUIData()
{
    using enum KingdomInactiveFlag;
    const auto captioned = [this](Caption caption, KingdomInactiveFlag flag)
    {
        const auto marches = MovementListUI::Marches(
            [=, this](const ActionData& march)
            { return BelongsTo(MilitaryMovementType(ActiveTab()), march) && FlagOf(march) == flag; });
        return Format("{0} [ff9c00]{1}[-]", Words(caption), marches.size());
    };
    const View view = Contents();
    view.Show("Here", !m_IsThisKingdom);
    view.Show("AllKingdom", m_IsThisKingdom);
    view.Show("HidingUI/Active", m_InactiveFlag == InActive);
    view.Show("HidingUI/Inactive", m_InactiveFlag == Active);
    view.SetText("HidingUI/Active", captioned(Caption::MilitatyMovementActive, Active));
    view.SetText("HidingUI/Inactive", captioned(Caption::MilitatyMovementInactive, InActive));
}
