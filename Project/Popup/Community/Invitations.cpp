#include "Project/Popup/Community/Invitations.h"

#include "Project/Data/Guild/GuildData.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace Invitations
{
namespace
{
Handler<> AfterToast(Message message, const Handler<>& next)
{
    return [=]
    {
        GL::Inst().ShowInstantMessage(message);
        next.CallIfAlive();
    };
}

template <class Result>
Reply<Result> FamilyReply(int Result::*code, typename Result::Code noRequest, Handler<> onDone, Handler<> onOutdated,
                          Handler<> onFailed)
{
    return Reply(code).Then(onDone).Failed(onFailed).Alert(noRequest, NoInfoFamilyTitle, NoInfoFamilyMessage,
                                                           onOutdated);
}

Handler<> AfterReadingGuild(const Handler<>& next)
{
    return [next]
    {
        GuildData::ReadMyGuild();
        next.CallIfAlive();
    };
}
} // namespace

void WithFreeFamilyRequest(Handler<> next)
{
    if (User().IsCanFamilyReq())
        return next.CallIfAlive();
    const auto onCounted = [next]
    {
        if (User().IsCanFamilyReq())
            next.CallIfAlive();
        else
            GL::Inst().ShowAlertPopup(NoInfoFamilyTitle, MaxReqFamilyMessage);
    };
    HttpNetMgr().FamilyMgrReqList(0, Reply().Then(onCounted));
}

void AskIntoFamily(const std::string& nickName, const FamilyOutcomes& outcomes)
{
    using Result = FamilyRequestCBData;
    HttpNetMgr().FamilyRequest(
        nickName,
        Reply(&Result::RequestResCode)
            .Then([asked = outcomes.asked] { asked.CallIfAlive(); })
            .Alert(Result::REQ_FAIL_UNKNOW, NoInfoFamilyTitle, UnknowFamilyMessage, outcomes.isNoOtherLord)
            .Alert(Result::REQ_FAIL_MAX, NoInfoFamilyTitle, MaxReqFamilyMessage, outcomes.isAtLimit)
            // Not titled as an error: if the other lord had asked first, he has joined the family just now.
            .Alert(Result::REQ_FAIL_ALREADY, FamilyReqTitle, AlreadyFamilyMessage, outcomes.isFamily)
            .Alert(Result::REQ_FAIL_ALREADY_REQ, NoInfoFamilyTitle, AlreadyReqFamilyMessage, outcomes.askedBefore)
            .Alert(Result::REQ_FAIL_ME, NoInfoFamilyTitle, NotReqMySelfFamilyMessage, outcomes.isNoOtherLord));
}

void OfferFamily(const std::string& nickName, const FamilyOutcomes& outcomes)
{
    const auto ask = [=] { AskIntoFamily(nickName, outcomes); };
    WithFreeFamilyRequest([=] { Confirm(FamilyRequestTitle, Words(FamilyRequestMessage, Literal(nickName)), ask); });
}

void WithdrawFromFamily(int64_t userID, Handler<> onDone, Handler<> onOutdated, Handler<> onFailed)
{
    using Result = FamilyRequestCancelCBData;
    HttpNetMgr().FamilyRequestCancel(
        userID, FamilyReply(&Result::CancelResCode, Result::CANCEL_FAIL_NODATA, onDone, onOutdated, onFailed));
}

void AnswerFamily(int64_t userID, bool isAccept, Handler<> onDone, Handler<> onOutdated, Handler<> onFailed)
{
    using Yes = FamilyApproveCBData;
    using No = FamilyRefuseCBData;
    if (isAccept)
        HttpNetMgr().FamilyApprove(
            userID, FamilyReply(&Yes::ApproveResCode, Yes::APPROVE_FAIL_NODATA, onDone, onOutdated, onFailed));
    else
        HttpNetMgr().FamilyRefuse(
            userID, FamilyReply(&No::RefuseResCode, No::REFUSE_FAIL_NODATA, onDone, onOutdated, onFailed));
}

void InviteToGuild(const std::string& nickName, Handler<> onDone, Handler<> onOutdated)
{
    using Result = GuildInviteMemberCBData;
    const Handler<> follow = AfterReadingGuild(onOutdated);
    HttpNetMgr().GuildInviteMember(
        nickName, Reply(&Result::InviteResCode)
                      .Then(AfterToast(GuildInviteSuccess, onDone))
                      .Alert(Result::INVITE_FAIL_INVALIDUSER, GuildInviteTitle, GuildCantInviteNoLoad)
                      .Alert(Result::INVITE_FAIL_INVALIDGUILD, GuildInviteTitle, InvalidTargetMessage, follow)
                      .Alert(Result::INVITE_FAIL_ALREADYJOIN, GuildInviteTitle, GuildCantInviteAlreadyJoinReq, follow)
                      .Alert(Result::INVITE_FAIL_ALREADYGUILD, GuildInviteTitle, GuildCantInviteAlreadyJoin, follow)
                      .Alert(Result::INVITE_FAIL_ALREADYUSER, GuildInviteTitle, GuildCantInviteAlreadyMember, follow)
                      .Alert(Result::INVITE_FAIL_BANKRUPTCY, GuildInviteTitle, GuildCantInviteBankruptcy)
                      .Alert(Result::INVITE_FAIL_BANKRUPTCYUSER, GuildInviteTitle, GuildCantInviteBankruptcyUser)
                      .Alert(Result::INVITE_FAIL_INVALID, GuildInviteTitle, GuildCantInviteInvalid));
}

void Withdraw(int64_t userID, Handler<> onDone, Handler<> onOutdated)
{
    using Result = GuildInviteCancelCBData;
    const Handler<> follow = AfterReadingGuild(onOutdated);
    HttpNetMgr().GuildInviteCancel(
        userID, Reply(&Result::CancelResCode)
                    .Then([onDone] { onDone.CallIfAlive(); })
                    .Alert(Result::INVITE_FAIL_INVALIDGUILD, GuildInviteCancelTitle, InvalidTargetMessage, follow)
                    .Alert(Result::INVITE_FAIL_INVALID, GuildInviteCancelTitle, InvalidTargetMessage, follow));
}

void Accept(int64_t guildID, Handler<> onDone, Handler<> onOutdated)
{
    using Result = GuildInviteApproveCBData;
    HttpNetMgr().GuildInviteApprove(
        guildID,
        Reply(&Result::ApproveResCode)
            .Then(AfterToast(GuildInviteApproveSuccess, onDone))
            .Failed(onDone)
            .Alert(Result::APPROVE_FAIL_INVALIDUSER, GuildInviteApproveTitle, GuildCantInviteApproveInfo,
                   onOutdated ? onOutdated : onDone)
            .Alert(Result::APPROVE_FAIL_MEMBEROVER, GuildInviteApproveTitle, GuildCantInviteApproveMaxMember)
            .Alert(Result::APPROVE_FAIL_ALREADYREQGUILD, GuildInviteApproveTitle, GuildCantInviteApproveAlreadyReq)
            .Alert(Result::APPROVE_FAIL_ALREADYGUILD, GuildInviteApproveTitle, GuildCantInviteApproveAlreadyJoin)
            .Alert(Result::APPROVE_FAIL_INVALID, GuildInviteApproveTitle, InvalidTargetMessage));
}

void Decline(int64_t guildID, Handler<> onDone, Handler<> onFailed)
{
    using Result = GuildInviteRefuseCBData;
    HttpNetMgr().GuildInviteRefuse(
        guildID, Reply(&Result::RefuseResCode)
                     .Then(AfterToast(GuildInviteRefuseSuccess, onDone))
                     .Failed(onFailed)
                     .Alert(Result::REFUSE_FAIL_INVITE, GuildInviteRefuseTitle, InvalidTargetMessage, onDone));
}
} // namespace Invitations
