#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Button.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Common/Guilds/GuildListItemUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Community/Invitations.h"
#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using namespace HallViews;
using GLEnum::FamilyState;
using StringUtil::GetCountString;
using enum Message;

// ---- Guild invitations, and the player's request to join

void GuildListPopup::ShowInvitations()
{
    const auto onRead = [this]
    {
        m_IsGuildInviteLoaded = true;
        ShowInvitations();
    };
    if (!m_IsGuildInviteLoaded)
        return HttpNetMgr().GuildInvitationList(0, Reply().Then({this, onRead}).Failed(HANDLER(ClosePopup)));
    const std::vector<Ptr<InviteData>> invitations = Guilds().GetGuildInviteDataList();
    View(m_PopupPanelObj).Show("InviteTitles", !invitations.empty());
    m_Table->m_EmptyMessage = NoInfoGuildInviteDataMessage;
    ShowFilledRows(*m_Table, "InviteItemUI", invitations, std::bind_front(&GuildListPopup::FillInvitation, this));
}

void GuildListPopup::FillInvitation(View row, const Ptr<InviteData>& invitation)
{
    const int64_t id = invitation->m_GuildID;
    ShowRankingPlace(row, invitation->m_Ranking);
    row.Get<PopupCommonGuildMarkUI>("Mark")->SetMark(invitation->m_GuildMarkID);
    row.SetSprite("LockSprite", SNConst::GetLockSpriteName(!invitation->m_IsJoin));
    row.SetText("NameLabel", Literal(invitation->m_GuildName));
    row.SetText("MasterLabel", Literal(invitation->m_MasterNickName));
    row.SetText("MemberLabel", Format("{0}/{1}", GetCountString(invitation->m_MemberCount),
                                      GetCountString(invitation->m_GuildMemberMaxCount)));
    row.Show("OwnMark", Guilds().MyGuild() && Guilds().MyGuild()->m_GuildID == id);
    row.OnTap("BGSprite", {this, [invitation] { GuildInfoPopup::Show(invitation); }});

    const auto offer =
        [&](const char* button, bool isShown, auto title, auto message, void (GuildListPopup::*send)(int64_t))
    {
        const Handler<> onYes{this, [=, this] { (this->*send)(id); }};
        row.Show(button, isShown);
        row.On(ButtonTrigger::OnClick, button, {this, [=] { Confirm(title, message, onYes); }});
    };
    const bool isInvited = invitation->m_ReqGuildFlag;
    offer("Cancel", !isInvited, GuildCancelJoinTitle, GuildCancelJoinMessage, &GuildListPopup::CancelJoin);
    offer("Approve", isInvited, GuildInviteApproveTitle, GuildInviteApproveMessage, &GuildListPopup::ApproveInvitation);
    offer("Refuse", isInvited, GuildInviteRefuseTitle, GuildInviteRefuseMessage, &GuildListPopup::RefuseInvitation);
}

void GuildListPopup::CancelJoin(int64_t)
{
    using Result = GuildCancelJoinCBData;
    const auto onDone = [this]
    {
        GL::Inst().ShowInstantMessage(GuildJoinCancelSuccessMessage);
        ShowInvitations();
    };
    HttpNetMgr().GuildCancelJoin(Reply(&Result::CancelResCode)
                                     .Then({this, onDone})
                                     .Failed(HANDLER(ReadInvitations))
                                     .Invalid({Result::CANCEL_FAIL_INVALIDDATA}, HANDLER(ReadInvitations)));
}

void GuildListPopup::ApproveInvitation(int64_t guildID)
{
    Invitations::Accept(guildID, HANDLER(ReadInvitations), HANDLER(ShowInvitations));
}

void GuildListPopup::RefuseInvitation(int64_t guildID)
{
    Invitations::Decline(guildID, HANDLER(ShowInvitations), HANDLER(ReadInvitations));
}

// Called after an invitation was accepted, and after a failure: the player may be in a guild by now.
void GuildListPopup::ReadInvitations()
{
    ReadAndShowTab(ActiveTab());
}

// ---- Members of the guild

void GuildListPopup::ShowMembers()
{
    const auto onRead = [this]
    {
        m_IsGuildMemberLoaded = true;
        ShowMembers();
    };
    if (!m_IsGuildMemberLoaded)
        return HttpNetMgr().GuildMemberList(0, Reply().Then({this, onRead}).Failed(HANDLER(ClosePopup)));
    const std::vector<Ptr<MemberData>> members = Sorted(Guilds().GetGuildMemberDataList());
    View(m_PopupPanelObj).Show("MemberTitles", !members.empty());
    View(m_PopupPanelObj).Show("AllMessage", !members.empty());
    m_Table->m_EmptyMessage = NoInfoMyGuildDataMessage;
    ShowFilledRows(*m_Table, "MemberItemUI", members, std::bind_front(&GuildListPopup::FillMember, this));
}

void GuildListPopup::FillMember(View row, const Ptr<MemberData>& member)
{
    const int64_t masterID = Guilds().MyGuild() ? Guilds().MyGuild()->m_MasterUserID : -1;
    row.SetSprite("OfficeSprite",
                  member->IsAuthority() ? SNConst::GetGuildAuthorityName(member->m_UserID, true, masterID) : "");
    row.SetText("OfficeLabel", Literal(member->AuthorityName()));
    row.SetText("NameLabel", Literal(member->m_NickName));
    row.SetText("RankLabel", member->m_Ranking > 0 ? GetCountString(member->m_Ranking) : StringUtil::GetNoInfoSimbol());
    row.SetText("ContributionLabel", GetCountString(ToLong(member->m_Contribution)));
    row.Show("OwnMark", member->IsMe());
    row.Show("Mail", !member->IsMe());
    row.Show("FamilyMark", !member->IsMe() && member->m_FamilyState == FamilyState::Family);
    row.Show("FamilyReq", !member->IsMe() && member->m_FamilyState == FamilyState::None);
    row.Show("FamilyWait", !member->IsMe() && member->m_FamilyState == FamilyState::Wait);
    row.OnTap("Mail", {this, [member] { MessageListPopup::WriteTo(member->m_NickName); }});
    row.OnTap("FamilyReq", {this, [this, member] { OfferFamily(member); }});
    const Handler<> withdraw{this, [this, member] { CancelFamilyRequest(member); }};
    row.OnTap("FamilyWait", {this, [withdraw] { Confirm(FamilyReqTitle, FamilyReqCancelMessage, withdraw); }});
}

void GuildListPopup::OfferFamily(const Ptr<MemberData>& member)
{
    const Handler<> redraw = HANDLER(ShowMembers);
    Invitations::OfferFamily(member->m_NickName, {.asked = redraw, .askedBefore = redraw, .isFamily = redraw});
}

void GuildListPopup::CancelFamilyRequest(const Ptr<MemberData>& member)
{
    const auto onDone = [this]
    {
        GL::Inst().ShowInstantMessage(FamilyCanceledMessage);
        ShowMembers();
    };
    // Load the members again: this member may have answered the request meanwhile, or the request may no longer exist.
    const auto readAnew = [this]
    {
        m_IsGuildMemberLoaded = false;
        ShowMembers();
    };
    Invitations::WithdrawFromFamily(member->m_UserID, {this, onDone}, {this, readAnew}, {this, readAnew});
}
