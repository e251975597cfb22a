#include "Project/Popup/GuildAdmin/GuildActionPopup/GuildActionPopup.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/CLConst.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Icon = GLEnum::PopupIconType;
using Step = GLEnum::GuildDiplomacyReqType;

namespace
{
constexpr float INFO_ITEM_HEIGHT = 38;

struct Card
{
    Caption title;
    Message sendQuestion;
    // Replaces `sendQuestion` when the player answers another guild's request.
    std::optional<Message> recvQuestion;
    Icon fromIcon, toIcon;
};

// Indexed by Step.
constexpr Card CARDS[] = {
    {Caption::GuildAskAlliance, GuildAskAllianceSendMsg, GuildAskAllianceRecvMsg, Icon::Alliance, Icon::Alliance},
    {Caption::GuildDemandPeace, GuildDemandPeaceSendMsg, GuildDemandPeaceRecvMsg, Icon::DemandPeace, Icon::DemandPeace},
    {Caption::GuildDeclarationWar, GuildDeclarationWarMsg, GuildDeclarationWarMsg, Icon::War, Icon::War},
    {Caption::GuildDependency, GuildDependencySendMsg, GuildDependencyRecvMsg, Icon::DiplomacyMaster, Icon::Dependency},
    {Caption::GuildArmistice, GuildArmisticeSendMsg, GuildArmisticeRecvMsg, Icon::Armistice, Icon::Armistice},
    {Caption::GuildCancelPeaceTreaty, GuildCancelPeaceTreatyMsg, {}, Icon::CancelPeace, Icon::CancelPeace},
    {Caption::GuildRenounceAnAlliance,
     GuildRenounceAnAllianceMsg,
     {},
     Icon::RenounceAnAlliance,
     Icon::RenounceAnAlliance},
    {Caption::GuildRequestIndependence, GuildRequestIndependenceMsg, {}, Icon::Independence, Icon::DiplomacyMaster}};

// The steps that the player can refuse, each with the title and the text of the alert that asks for confirmation.
constexpr std::tuple<Step, Message, Message> REFUSALS[] = {
    {Step::AskAlliance, GuildAskAllianceRefuseTitle, GuildAskAllianceRefuseMsg},
    {Step::DemandPeace, GuildDemandPeaceRefuseTitle, GuildDemandPeaceRefuseMsg},
    {Step::Dependency, GuildDependencyRefuseTitle, GuildDependencyRefuseMsg},
    {Step::Armistice, GuildArmisticeRefuseTitle, GuildArmisticeRefuseMsg}};

std::string About(Message message, const GuildBaseData& guild)
{
    return Words(message, Literal(guild.m_GuildName));
}

DisplayText ExplanationOf(Step step, bool isReceived)
{
    const GuildCodeData& table = GuildTable();
    const LocalStringManager& texts = LocalStringMgr();
    switch (step)
    {
    case Step::AskAlliance:
        return texts.GetMessageString(GuildAskAllianceInfo, table.m_AllianceTradeGoldIncRate * 100,
                                      table.m_AllianceATKPointRedRate * 100, -table.m_AllianceReputationPoint);
    case Step::DemandPeace:
        return texts.GetMessageString(GuildDemandPeaceInfo, table.m_PeaceATKPointRedRate * 100,
                                      -table.m_PeaceReputationPoint);
    case Step::DeclarationWar:
        return texts.GetMessageString(GuildDeclarationWarInfo, table.m_WarTradeGoldRedRate * 100,
                                      table.m_WarATKPointIncRate * 100, table.m_WarExpPointIncRate * 100);
    case Step::Dependency:
        return texts.GetMessageString(isReceived ? GuildDependencyRecvInfo : GuildDependencySendInfo,
                                      table.m_SlaveTaxRate * 100);
    case Step::Armistice: return GuildArmisticeInfo;
    case Step::CancelPeaceTreaty: return GuildCancelPeaceTreatyInfo;
    case Step::RenounceAnAlliance: return GuildRenounceAnAllianceInfo;
    default: return GuildRequestIndependenceInfo;
    }
}

void ShowSide(View side, const Ptr<GuildBaseData>& guild, Icon icon)
{
    AdminViews::ShowGuild(side, guild);
    AdminViews::ShowIcon(side, "Icon", icon);
}

// Shows one side of the war. If the player's guild joins this side, it is listed second, after the leader.
void ShowCamp(View view, const char* row, const Ptr<GuildBaseData>& leader, std::vector<Ptr<GuildBaseData>> guilds,
              bool isJoined)
{
    if (const Ptr<MyGuildData>& own = Guilds().MyGuild(); own && isJoined)
        guilds.insert(guilds.begin(), own);
    guilds.insert(guilds.begin(), leader);
    const Color color = CLConst::GetDiplomacyStatusColor(isJoined ? GLEnum::GuildDiplomacyStatus::Alliance
                                                                  : GLEnum::GuildDiplomacyStatus::War);
    const auto fill = [&](View line, size_t index)
    {
        AdminViews::ShowGuild(line, guilds[index]);
        line.SetText("GuildName", StringUtil::Colored(color, Literal(guilds[index]->m_GuildName)));
        line.Show("MyGuildBGSprite", isJoined && index == 1);
    };
    view.Repeat(row, guilds.size(), {0, -INFO_ITEM_HEIGHT}, fill);
}
} // namespace

void GuildActionPopup::Answer(const Ptr<DiplomacyReqData>& request, bool isAccept, Handler<> onAnswered,
                              Handler<> afterwards)
{
    using Result = GuildDiplomacyApproveCBData;
    const auto tell = [=]
    {
        GL::Inst().ShowAlertPopup(
            GuildDiplomacyTitle, About(isAccept ? GuildDiplomacyReqSuccess : GuildDiplomacyReqRefucseSuccess, *request),
            [=] { afterwards.CallIfAlive(); });
        onAnswered.CallIfAlive();
        // Read the guild again, since other relations change too: a new vassal takes over its master's relations, and
        // an armistice also ends the wars of the allies.
        if (isAccept)
            GuildData::ReadMyGuild();
    };
    const auto send = [=]
    {
        HttpNetMgr().GuildDiplomacyApprove(
            request->m_DiplomacyStatus, request->m_GuildID, isAccept,
            Reply(&Result::ApproveResCode)
                .Then(tell)
                .Failed(afterwards)
                .Alert(Result::APPROVE_FAIL_INVALID, GuildDiplomacyTitle, GuildInvalidDiplomacy, afterwards)
                .Alert(Result::APPROVE_FAIL_AUTHORIZED, GuildDiplomacyTitle, GuildDiplomacyFailAuthorized, afterwards));
    };
    // The first five steps have the same numbers as the statuses that they lead to. For example, AskAlliance and
    // Alliance are both 0.
    const Step step = Step(request->m_DiplomacyStatus);
    if (!isAccept)
    {
        for (const auto& [refused, title, question] : REFUSALS)
            if (refused == step)
                Confirm(title, About(question, *request), send);
        return;
    }
    const Ref<GuildActionPopup> card = PopupMgr().ShowPopup<GuildActionPopup>();
    card->m_ActionType = ActionType::Recv;
    card->m_GuildDiplomacyRequest = step;
    card->m_FromGuildData = request;
    card->m_ToGuildData = Guilds().MyGuild();
    card->m_PopupCloseCallBack = OnYes(send);
}

void GuildActionPopup::SetCommonFrameUIData()
{
    const View view = View(m_PopupPanelObj)["Card"];
    view.On(ButtonTrigger::OnClick, "OK", HANDLER(OnOKBtnClick));
    view.On(ButtonTrigger::OnClick, "Cancel", HANDLER(ClosePopup));
    if (m_ActionType >= ActionType::Attack)
        ShowSides(view);
    else if (size_t(m_GuildDiplomacyRequest) < std::size(CARDS) && m_FromGuildData && m_ToGuildData)
        ShowStep(view);
}

void GuildActionPopup::ShowStep(View view)
{
    const Card& card = CARDS[int(m_GuildDiplomacyRequest)];
    const bool isReceived = m_ActionType == ActionType::Recv;
    m_CommonFrameUI->SetTitle(DisplayText(card.title));
    ShowSide(view["From"], m_FromGuildData, card.fromIcon);
    ShowSide(view["To"], m_ToGuildData, card.toIcon);
    view.SetSprite("DiplomacyActionSprite", SNConst::GetGuildDiplomacyReqSpriteName(m_GuildDiplomacyRequest));
    view.SetText("InfoLabel", ExplanationOf(m_GuildDiplomacyRequest, isReceived));
    view.SetText("MsgLabel", isReceived && card.recvQuestion ? About(*card.recvQuestion, *m_FromGuildData)
                                                             : About(card.sendQuestion, *m_ToGuildData));
}

void GuildActionPopup::ShowSides(View view)
{
    const bool isAttack = m_ActionType == ActionType::Attack;
    const Ptr<GuildBaseData>& attacker = m_AllianceInfo->m_SGuildData;
    const Ptr<GuildBaseData>& defender = m_AllianceInfo->m_DGuildData;
    m_CommonFrameUI->SetTitle(DisplayText(Caption::GuildChoiceAlliance));
    ShowSide(view["From"], attacker, isAttack ? Icon::Alliance : Icon::War);
    ShowSide(view["To"], defender, isAttack ? Icon::War : Icon::Alliance);
    view.SetSprite("DiplomacyActionSprite", SNConst::GetGuildDiplomacyChoiceName());
    view.SetText("MsgLabel",
                 Words(Caption::GuildChoiceAllianceConfirm, Literal((isAttack ? attacker : defender)->m_GuildName),
                       Literal((isAttack ? defender : attacker)->m_GuildName)));
    view.Show("Camps", true);
    view.SetSprite("ArrowSprite", isAttack ? "Arrow_Left" : "Arrow_Right");
    ShowCamp(view, "Attacker", attacker, m_AllianceInfo->m_SAllianceList, isAttack);
    ShowCamp(view, "Defender", defender, m_AllianceInfo->m_DAllianceList, !isAttack);
    view.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void GuildActionPopup::OnOKBtnClick()
{
    using Result = GuildChooseAllianceCBData;
    if (m_ActionType < ActionType::Attack)
        return Conclude();
    // The choice turns one of the guild's allies into an enemy, so read the guild's data again.
    const auto onChosen = [this]
    {
        GuildData::ReadMyGuild();
        Conclude();
    };
    HttpNetMgr().GuildChooseAlliance(
        m_AllianceInfo->m_SGuildData->m_GuildID, m_AllianceInfo->m_DGuildData->m_GuildID,
        m_ActionType == ActionType::Attack ? GLEnum::WarPosition::Attack : GLEnum::WarPosition::Defense,
        Reply(&Result::ChooseResCode)
            .Then({this, onChosen})
            .Failed(HANDLER(Conclude))
            .Alert(Result::CHOOSE_FAIL_INVALIDDATA, GuildChoiceAlliance, InvalidTargetMessage, HANDLER(Conclude))
            .Alert(Result::CHHOSE_FAIL_AUTHORIZED, GuildChoiceAlliance, GuildDiplomacyFailAuthorized,
                   HANDLER(Conclude)));
}

void GuildActionPopup::Conclude()
{
    m_IsOK = true;
    ClosePopup();
}

void GuildActionPopup::DestroyPopup()
{
    Report(m_PopupCloseCallBack, m_IsOK);
    MiniFramePopupBase::DestroyPopup();
}
