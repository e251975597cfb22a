#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Sort.h"
#include "Engine/Interface/Button.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using GLEnum::GuildActionType;

namespace
{
constexpr int64_t MAX_RANKING_POINT = 999'999'999'999;

void ShowMember(View row, const MemberBaseData& member, int64_t masterID)
{
    row.Show("AuthoritySprite", member.IsAuthority());
    row.SetSprite("AuthoritySprite", SNConst::GetGuildAuthorityName(member.m_UserID, true, masterID));
    row.SetText("Authority", Literal(member.AuthorityName()));
    row.SetText("NickName", Literal(member.m_NickName));
    row.SetText("Contribution", StringUtil::GetCountString(ToLong(member.m_Contribution)));
}

std::string About(Message message, const MemberBaseData& member)
{
    return Words(message, Literal(member.m_NickName));
}
} // namespace

void GuildManagerListPopup::Show(GuildActionType page)
{
    PopupMgr().ShowPopup<GuildManagerListPopup>()->m_GuildActionType = page;
}

void GuildManagerListPopup::SetCommonFrameUIData()
{
    constexpr auto TYPE = GLEnum::PopupType::GuildManagerListPopup;
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTabTitle(TYPE, int(m_GuildActionType)));
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(TYPE, int(m_GuildActionType)));
    m_MyGuildData = Guilds().MyGuild();
    if (!m_MyGuildData)
        return ClosePopup();
    HallViews::CloseWithGuild(*this);

    const View view = m_PopupPanelObj;
    const auto follow = [](Handler<> refresh)
    {
        Guilds().MyGuildDataUpdateCallBack.Add(refresh);
        refresh();
    };
    const auto showTable = [&](const char* table, const char* button, Handler<> action, Message whenEmpty)
    {
        view.Show(table, true);
        m_List = PlainListUI::On(view.At(table)["ListUI"], whenEmpty);
        view.Show(button, true);
        view.On(ButtonTrigger::OnClick, button, std::move(action));
    };
    switch (m_GuildActionType)
    {
    case GuildActionType::Appoint:
        showTable("Members", "AppointBtn", HANDLER(OnAppointClick), NoInfoGuildMemberDataMessage);
        return follow(HANDLER(RequestMembers));
    case GuildActionType::MasterDelegate:
        showTable("Members", "DelegateBtn", HANDLER(OnDelegateClick), NoInfoGuildMemberDataMessage);
        return follow(HANDLER(RequestMembers));
    case GuildActionType::Member:
        showTable("Roll", "KickBtn", HANDLER(OnForceLeaveClick), NoInfoGuildMemberDataMessage);
        return follow(HANDLER(RequestMembers));
    case GuildActionType::JoinRequest:
        showTable("Requests", "InviteBtn", HANDLER(OnInviteClick), NoInfoGuildMemberRequestDataMessage);
        return follow(HANDLER(RequestCandidates));
    case GuildActionType::MarkBuy:
    case GuildActionType::MarkChange: SetUpMarks(); return follow(HANDLER(ShowMarkSigns));
    default: return;
    }
}

// ---- Listing and managing members

void GuildManagerListPopup::RequestMembers()
{
    const NetCallBack show = Reply().Then(HANDLER(ShowMembers)).Failed(HANDLER(ClosePopup));
    m_Selected = {};
    if (m_GuildActionType == GuildActionType::Member)
        HttpNetMgr().GuildMemberMgrList(0, show);
    else
        HttpNetMgr().GuildMemberList(0, show);
}

void GuildManagerListPopup::ShowMembers()
{
    const auto show = [this](auto members, auto showRest)
    {
        StableSort(members, [](const auto& a, const auto& b) { return a->CompareTo(*b); });
        ShowFilledRows(*m_List, "Row", members,
                       [this, showRest](View row, const auto& member)
                       {
                           ShowMember(row, *member, m_MyGuildData->m_MasterUserID);
                           showRest(row, *member);
                           row.Show("Tick", m_Selected && m_Selected->m_UserID == member->m_UserID);
                           row.On(ButtonTrigger::OnClick, "BGSprite", {this, [this, member] { Select(member); }});
                       });
    };
    const GuildData& guilds = Guilds();
    if (m_GuildActionType == GuildActionType::Member)
        return show(guilds.GetGuildMemberMgrDataList(),
                    [](View row, const MemberMgrData& member)
                    {
                        row.SetText("RankingPoint",
                                    StringUtil::GetCountString(MAX_RANKING_POINT, member.m_RankingPoint));
                        row.SetSprite("Lamp", SNConst::GetSignalLightName(member.m_SignalLightType));
                    });
    show(guilds.GetGuildMemberDataList(),
         [this](View row, const MemberData& member)
         {
             row.SetText("RankLabel", StringUtil::GetRankString(member.m_Ranking));
             row.OnTap("Mail", {this, [name = member.m_NickName] { MessageListPopup::WriteTo(name); }});
         });
}

void GuildManagerListPopup::Select(Ptr<MemberBaseData> member)
{
    m_Selected = m_Selected == member ? Ptr<MemberBaseData>() : member;
    ShowMembers();
}

void GuildManagerListPopup::OnAppointClick()
{
    const auto refuse = [](Message why) { GL::Inst().ShowAlertPopup(GuildSetAppointTitle, why); };
    if (!m_Selected)
        return refuse(GuildCantAppointChoice);
    if (m_Selected->m_UserID == m_MyGuildData->m_MasterUserID)
        return refuse(GuildCantAppointMaster);
    if (m_Selected->IsMe())
        return refuse(GuildCantAppointMyself);
    if (m_Selected->IsAllowAccess(GLEnum::GuildAuthorityType::Manager) && !m_MyGuildData->IsGuildMaster())
        return refuse(GuildCantAppointManager);
    GuildManagerPopup::Show(GuildActionType::Appoint).m_MemberID = m_Selected->m_UserID;
}

void GuildManagerListPopup::OnDelegateClick()
{
    using Result = GuildMasterDelegateCBData;
    if (!m_Selected)
        return GL::Inst().ShowAlertPopup(GuildSetMasterDelegateTitle, GuildCantMasterDelegateChoice);
    if (m_Selected->m_UserID == m_MyGuildData->m_MasterUserID)
        return GL::Inst().ShowAlertPopup(GuildSetMasterDelegateTitle, GuildCantMasterDelegateMyself);
    const auto send = [this, heirID = m_Selected->m_UserID]
    {
        HttpNetMgr().GuildMasterDelegate(heirID,
                                         Reply(&Result::DelegateResCode)
                                             .Alert(Result::DELEGATE_SUCCESS, GuildSetMasterDelegateTitle,
                                                    GuildSetMasterDelegateSuccess, HANDLER(ClosePopup))
                                             .Alert(Result::DELEGATE_FAIL_INVALIDGUILD, GuildSetMasterDelegateTitle,
                                                    InvalidTargetMessage, GuildData::ReadMyGuild)
                                             .Alert(Result::DELEGATE_FAIL_INVALIDDATA, GuildSetMasterDelegateTitle,
                                                    InvalidTargetMessage, GuildData::ReadMyGuild));
    };
    Confirm(GuildSetMasterDelegateTitle, About(GuildSetMasterDelegateConfirm, *m_Selected), {this, send});
}

void GuildManagerListPopup::OnForceLeaveClick()
{
    using Result = GuildForceLeaveCBData;
    const auto refuse = [](Message why) { GL::Inst().ShowAlertPopup(GuildMemberForceLeaveTitle, why); };
    if (!m_Selected)
        return refuse(GuildCantMemberForceLeaveChoice);
    if (m_Selected->m_UserID == m_MyGuildData->m_MasterUserID)
        return refuse(GuildCantMemberForceLeaveMaster);
    if (m_Selected->IsMe())
        return refuse(GuildCantMemberForceLeaveMyself);
    if (m_Selected->IsAuthority() && !m_MyGuildData->IsGuildMaster())
        return refuse(GuildCantMemberForceLeaveManager);
    const auto send = [memberID = m_Selected->m_UserID]
    {
        HttpNetMgr().GuildForceLeave(memberID,
                                     Reply(&Result::ForceResCode)
                                         .Then([] { GL::Inst().ShowInstantMessage(GuildForceOffSuccessMessage); })
                                         .Alert(Result::FORCE_FAIL_INVALIDDATA, GuildMemberForceLeaveTitle,
                                                InvalidTargetMessage, GuildData::ReadMyGuild)
                                         .Alert(Result::FORCE_FAIL_INVALIDGUILD, GuildMemberForceLeaveTitle,
                                                InvalidTargetMessage, GuildData::ReadMyGuild));
    };
    Confirm(GuildMemberForceLeaveTitle, About(GuildMemberForceLeaveConfirm, *m_Selected), {this, send});
}
