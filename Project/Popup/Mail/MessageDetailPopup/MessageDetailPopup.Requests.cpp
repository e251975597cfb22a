#include "Project/Popup/Mail/MessageDetailPopup/MessageDetailPopup.h"

#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Community/Invitations.h"
#include "Project/Popup/GuildAdmin/GuildActionPopup/GuildActionPopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

using enum Message;

namespace
{
constexpr int64_t NO_HERO = -1;

void OnOwnGuildRead()
{
    if (Guilds().HasJoinedGuild())
        HttpNetMgr().GuildBuildingList(Reply().Behind(Cover::None));
    else if (CurrTerritory()->IsArmyBase())
        HoldingSwitch::ReturnBaseAlert();
}
} // namespace

void MessageDetailPopup::RequestCall(bool isAccept)
{
    switch (m_UserMessageData->m_RequestType)
    {
    case GLEnum::MessageReqType::ShrineExplore: return RequestShrineExplore(isAccept);
    case GLEnum::MessageReqType::ReqFamily:
        return Confirm(FamilyReqTitle, isAccept ? FamilyReqApproveMessage : FamilyReqRefuseMessage,
                       {this, [=, this] { AnswerFamily(isAccept); }});
    case GLEnum::MessageReqType::InviteGuild:
        return Confirm(isAccept ? GuildInviteApproveTitle : GuildInviteRefuseTitle,
                       isAccept ? GuildInviteApproveMessage : GuildInviteRefuseMessage,
                       {this, [=, this] { AnswerInvitation(isAccept); }});
    case GLEnum::MessageReqType::DiplomacyGuild: return RequestDiplomacyGuild(isAccept);
    default: return;
    }
}

// If the server has refused the player's answer, or the request has failed, loads the mail again. Only the server knows
// whether the player has already answered the mail, or whether its sender has withdrawn the question.
void MessageDetailPopup::OnAnswered()
{
    ShowButtons();
    if (m_UserMessageData->AwaitsAnswer())
        ReadContents();
}

// ---- Answering an exploration invitation

void MessageDetailPopup::RequestShrineExplore(bool isAccept)
{
    if (!isAccept)
        return Confirm(ShrineExplorationRefuseTitle, ShrineExplorationRefuseMessage,
                       {this, [this] { AnswerExploration(NO_HERO); }});
    const auto pickHero = [this]
    {
        const Ref<HeroSelectPopup> picker = PopupMgr().ShowPopup<HeroSelectPopup>();
        picker->m_HeroSelectionType = GLEnum::HeroSelectionType::NoArmCorp;
        picker->SelectHeroCallBack = {this, [this](const Ptr<TerritoryHeroData>& hero)
                                      { AnswerExploration(hero->m_HiredID); }};
    };
    Confirm(ShrineExplorationAcceptTitle, ShrineExplorationAcceptMessage, {this, pickHero});
}

void MessageDetailPopup::AnswerExploration(int64_t hiredID)
{
    using Result = ShrineExpInvitationApproveCBData;
    const auto onAnswered = [this](const Result& result)
    {
        ShowButtons();
        GL::Inst().ShowInstantMessage(result.IsApproveFlag ? HeroApproveSuccess : HeroApproveRefuseSuccess);
    };
    HttpNetMgr().ShrineExpInvitationApprove(
        m_UserMessageData->m_RequestValue1, hiredID, hiredID != NO_HERO, false,
        Reply(&Result::ApproveResCode)
            .Behind(Cover::Quiet)
            .Then({this, onAnswered})
            .Failed(HANDLER(OnAnswered))
            .Invalid({Result::APPROVE_FAIL_INVALIDSHRINE, Result::APPROVE_FAIL_INVALIDINVITE,
                      Result::APPROVE_FAIL_INVALIDEXPLORATION, Result::APPROVE_FAIL_EXPLORECOOLTIME},
                     HANDLER(OnAnswered))
            .Alert(Result::APPROVE_FAIL_BEGINNER, HeroApproveTitle, HeroApproveFailBeginner)
            .Alert(Result::APPROVE_FAIL_ALREADYEXPLORATION, HeroApproveTitle, HeroApproveFailExplorationAlreadyStart)
            .Alert(Result::APPROVE_FAIL_ALREADYAPPROVE, HeroApproveTitle, HeroApproveFailExplorationAlreadyJoin,
                   HANDLER(OnAnswered))
            .Alert(Result::APPROVE_FAIL_MAXMEMBER, HeroApproveTitle, HeroApproveFailMaxMember)
            .Alert(Result::APPROVE_FAIL_UNABLEMOVE, HeroApproveTitle, HeroApproveFailMoveableHero)
            .Alert(Result::APPROVE_FAIL_ARMCORP, HeroApproveTitle, HeroApproveFailArmunit));
}

// ---- Answering family and guild invitations

void MessageDetailPopup::AnswerFamily(bool isAccept)
{
    const Handler<> answered = HANDLER(OnAnswered);
    Invitations::AnswerFamily(m_UserMessageData->m_RequestValue1, isAccept, answered, answered, answered);
}

void MessageDetailPopup::AnswerInvitation(bool isAccept)
{
    const int64_t guildID = m_UserMessageData->m_RequestValue1;
    const auto join = [=, this] { Invitations::Accept(guildID, HANDLER(OnGuildJoined)); };
    if (isAccept)
        MapScene::PastTheBeginnersGate({this, join});
    else
        Invitations::Decline(guildID, HANDLER(OnAnswered), HANDLER(OnAnswered));
}

void MessageDetailPopup::OnGuildJoined()
{
    OnAnswered();
    HttpNetMgr().MyGuildInfo(Reply().Then([] { OnOwnGuildRead(); }));
}

// ---- Answering a diplomacy request

void MessageDetailPopup::RequestDiplomacyGuild(bool isAccept)
{
    if (!Guilds().IsMyGuild())
        return TellInvalidTarget(HANDLER(OnAnswered));
    const auto onListed = [=, this]
    {
        const Ptr<DiplomacyReqData> request = Guilds().GetDiplomacyReqData(m_UserMessageData->m_RequestValue1);
        if (!request)
            return TellInvalidTarget(HANDLER(OnAnswered));
        GuildActionPopup::Answer(request, isAccept, HANDLER(OnAnswered), HANDLER(OnAnswered));
    };
    HttpNetMgr().GuildDiplomacyReqList(Reply().Then({this, onListed}));
}
