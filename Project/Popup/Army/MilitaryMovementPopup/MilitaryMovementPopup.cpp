#include "Project/Popup/Army/MilitaryMovementPopup/MilitaryMovementPopup.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Army/MovementListUI.h"
#include "Project/Popup/Common/View.h"

using namespace GLEnum;

namespace
{
constexpr float SWITCH_ROOM = 180;

// Patrols and attacks on camps.
bool IsGeneral(const ActionData& march)
{
    return IsExploration(march.m_ActionType) ||
           (march.m_ActionType == KingdomActionType::Attack && march.m_TargetLandData->IsCrack());
}

bool BelongsTo(MilitaryMovementType tab, const ActionData& march)
{
    using enum MilitaryMovementType;
    if (march.m_IsEnemyData && march.m_InactiveFlag == KingdomInactiveFlag::InActive)
        return false;
    return tab == AllMove || tab == (march.m_IsEnemyData ? MilitaryMove : IsGeneral(march) ? NormalMove : SpecialMove);
}

bool TouchesCurrentHolding(const ActionData& march)
{
    return march.m_StartLandData->IsCurrentTerritory() || march.m_TargetLandData->IsCurrentTerritory();
}
} // namespace

void MilitaryMovementPopup::InitScripts()
{
    const View view = View(m_PopupPanelObj).At("ContentsUI");
    m_List = view.Get<MovementListUI>("ListUI");
    view.OnTap("Here", {this, [this] { ShowOnlyHere(true); }});
    view.OnTap("AllKingdom", {this, [this] { ShowOnlyHere(false); }});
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
    m_List->Show([this, tab](const ActionData& march)
                 { return BelongsTo(tab, march) && (!m_IsThisKingdom || TouchesCurrentHolding(march)); });
    if (m_MoveHiredID != -1)
        m_List->ShowMarchOf(std::exchange(m_MoveHiredID, -1));
}

void MilitaryMovementPopup::ShowOnlyHere(bool isThisKingdom)
{
    m_IsThisKingdom = isThisKingdom;
    const View view = View(m_PopupPanelObj).At("ContentsUI");
    view.Show("Here", !isThisKingdom);
    view.Show("AllKingdom", isThisKingdom);
    m_List->Refresh();
}
