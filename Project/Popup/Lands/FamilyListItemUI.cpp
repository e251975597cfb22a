#include "Project/Popup/Lands/FamilyListItemUI.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Lands/LordViews.h"

using namespace LordViews;
using enum Message;

void FamilyListItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    View(Node()).OnTap("CheckBox", HANDLER(OnCheckBoxClick));
}

void FamilyListItemUI::SetUIData()
{
    const FamilyMgrData& member = *m_Data;
    const View view = Node();
    ShowVIP(view, member.m_VIPPoint);
    if (member.m_IsDummy)
        view.Show("VIPIcon", false);
    view.Show("AlphaGo", member.m_IsDummy);
    view.SetText("AlphaGo", std::to_string(-member.m_UserID));
    view.SetText("RankingLabel", RankOrNone(member.m_RankingID));
    view.SetText("LordNameLabel", Literal(member.m_UserNickName));
    view.SetText("ContributionLabel", std::to_string(member.m_Contribution));
    view.SetSprite("Lamp", SNConst::GetSignalLightName(member.m_SignalLightType));
    view.Show("FamilyIcon", !member.m_IsReqFamily);
    view.Show("Tick", m_SelectedIDs->contains(member.m_UserID));
}

void FamilyListItemUI::OnCheckBoxClick()
{
    if (m_Data->m_IsDummy)
        GL::Inst().ShowAlertPopup(FamilyDeleteTitle, ChoiceFailFamilyAlphaGoMessage);
    else if (!m_SelectedIDs->erase(m_Data->m_UserID))
        m_SelectedIDs->insert(m_Data->m_UserID);
    SetUIData();
}
