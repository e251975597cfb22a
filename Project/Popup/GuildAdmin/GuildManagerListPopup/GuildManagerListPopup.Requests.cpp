#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"

#include "Engine/Core/Sort.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Community/Invitations.h"
#include "Project/Popup/Lands/FamilyRegPopup/FamilyRegPopup.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
void Approve(int64_t userID)
{
    using Result = GuildJoinApproveCBData;
    HttpNetMgr().GuildJoinApprove(
        userID, Reply(&Result::ApproveResCode)
                    .Then([] { GL::Inst().ShowInstantMessage(GuildJoinApproveSuccessMessage); })
                    .Alert(Result::APPROVE_FAIL_INVALIDDATA, GuildJoinApproveTitle, InvalidTargetMessage,
                           GuildData::ReadMyGuild)
                    .Alert(Result::APPROVE_FAIL_MEMBERCOUNT, GuildJoinApproveTitle, GuildApproveMaxMemberMessage)
                    .Alert(Result::APPROVE_FAIL_INVALIDGUILD, GuildJoinApproveTitle, InvalidTargetMessage,
                           GuildData::ReadMyGuild)
                    .Alert(Result::APPROVE_FAIL_ABNORMAL, GuildJoinApproveTitle, GuildErrorAbnormalMessage));
}

void Refuse(int64_t userID)
{
    using Result = GuildJoinRefuseCBData;
    HttpNetMgr().GuildJoinRefuse(userID, Reply(&Result::RefuseResCode)
                                             .Then([] { GL::Inst().ShowInstantMessage(GuildJoinRefuseSuccessMessage); })
                                             .Alert(Result::REFUSE_FAIL_INVALIDDATA, GuildJoinRefuseTitle,
                                                    InvalidTargetMessage, GuildData::ReadMyGuild)
                                             .Alert(Result::REFUSE_FAIL_INVALIDGUILD, GuildJoinRefuseTitle,
                                                    InvalidTargetMessage, GuildData::ReadMyGuild));
}

void ShowCandidate(View row, const Ptr<RequestData>& lord)
{
    LordViews::ShowVIP(row, lord->m_VIPPoint);
    row.SetText("RankLabel", StringUtil::GetCountString(lord->m_Ranking));
    row.SetText("NickName", Literal(lord->m_NickName));
    row.SetText("Reputation", lord->ReputationName());

    const auto offer = [&](const char* button, bool isShown, Message title, Message question, void (*send)(int64_t))
    {
        row.Show(button, isShown);
        row.OnTap(button, [=, id = lord->m_UserID] { Confirm(title, question, [=] { send(id); }); });
    };
    offer("CancelBtn", lord->m_ReqGuildFlag, GuildInviteCancelTitle, GuildInviteCancelConfirm,
          [](int64_t userID) { Invitations::Withdraw(userID); });
    offer("ApproveBtn", !lord->m_ReqGuildFlag, GuildJoinApproveTitle, GuildJoinApproveConfirm, Approve);
    offer("RefuseBtn", !lord->m_ReqGuildFlag, GuildJoinRefuseTitle, GuildJoinRefuseConfirm, Refuse);
}
} // namespace

void GuildManagerListPopup::RequestCandidates()
{
    View(m_PopupPanelObj)
        .SetText("InviteBtn",
                 Words(Caption::GuildInvite, m_MyGuildData->m_MemberCount, m_MyGuildData->m_GuildMemberMaxCount));
    const auto show = [this]
    {
        std::vector<Ptr<RequestData>> lords = Guilds().GetGuildRequestDataList();
        StableSort(lords, [](const auto& a, const auto& b) { return a->CompareTo(*b); });
        ShowFilledRows(*m_List, "Row", lords, ShowCandidate);
    };
    HttpNetMgr().GuildRequestList(0, Reply().Then({this, show}).Failed(HANDLER(ClosePopup)));
}

void GuildManagerListPopup::OnInviteClick()
{
    if (m_MyGuildData->m_IsBankruptcy)
        return GL::Inst().ShowAlertPopup(GuildInviteTitle, GuildCantInviteBankruptcy);
    // The dialog closes after a success, or if the client's data about the guild was outdated. After other refusals it
    // stays open, so that the player can correct the name.
    const auto invite = [](const std::string& nickName, Handler<bool> answer)
    {
        const auto close = [answer] { answer.CallIfAlive(true); };
        Invitations::InviteToGuild(nickName, close, close);
    };
    FamilyRegPopup::Ask(GLEnum::PopupType::GuildInvitePopup, Caption::GuildInviteTitle, invite);
}
