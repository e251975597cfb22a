#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"

#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using enum Message;
using Action = GLEnum::KingdomActionType;
using GLEnum::BuffEffectType;

namespace
{
std::string Duration(int64_t seconds)
{
    return StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds));
}

void Refuse(DisplayText title, DisplayText message, Handler<> afterwards = {})
{
    GL::Inst().ShowAlertPopup(title, message, [=] { afterwards.CallIfAlive(); });
}

// The alert names the technologies that raise the limit. If all of them have their highest level, it shows the limit
// instead.
void TellLimit(Message title, Message message, BuffEffectType effect, DisplayText limit, Handler<> afterwards)
{
    if (CurrTerritory()->CanStudyRaise(effect))
        GL::Inst().ShowTechLackAlertPopup(title, message, effect, [=] { afterwards.CallIfAlive(); });
    else
        Refuse(title, std::move(limit), afterwards);
}

void TellTownLimit(Handler<> afterwards)
{
    // The player's first town doesn't count as a settlement, so add it.
    TellLimit(CantActionSettleCountTitle, CantActionSettleCountMessage, BuffEffectType::SettlementMaxCount,
              Words(LordInfoKingdomSettleMaxCount, CurrTerritory()->SettlementMaxCount() + 1), afterwards);
}

void TellVillageLimit(Handler<> afterwards)
{
    TellLimit(CantActionResVilCountTitle, CantActionResVilCountMessage, BuffEffectType::ResourceVilMaxCount,
              Words(LordInfoKingdomResvilMaxCount, CurrTerritory()->ResourceVilMaxCount()), afterwards);
}

// ---- Cool-downs after founding a town or attacking a shrine

struct CoolDown
{
    void Tell(Handler<> afterwards = {}) const
    {
        Refuse(title, Words(message, Duration((User().*remaining)())), afterwards);
    }

    void OfferReset() const
    {
        using Result = KingdomShrineActResetCBData;
        const auto secondsLeft = [this] { return (User().*remaining)(); };
        const auto question = [=, this](int64_t price) { return Words(offer, Duration(secondsLeft()), price); };
        const auto pay = [this]
        {
            (HttpNetMgr().*reset)(Reply(&Result::ResetResCode)
                                      .Then([this] { GL::Inst().ShowInstantMessage(done); })
                                      .Alert(Result::RESET_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                      .Invalid({Result::RESET_FAIL_INVALID}));
        };
        ConfirmSkip(offerTitle, question, kind, secondsLeft, pay);
    }

    WaitKind kind;
    int64_t (UserInfoData::*remaining)() const;
    void (HttpNetworkManager::*reset)(NetCallBack);
    Message title, message, offerTitle, offer, done;
};

constexpr CoolDown SETTLING{WaitKind::Settle,
                            &UserInfoData::SettlementActionRemainingSeconds,
                            &HttpNetworkManager::KingdomSettleActReset,
                            CantActionSettlementIntervalTitle,
                            CantActionSettlementIntervalMessage,
                            SettlementIntervalResetConfirmTitle,
                            SettlementIntervalResetConfirmMessage,
                            SettlementIntervalResetSuccessMessage};
constexpr CoolDown SHRINE{WaitKind::ETC,
                          &UserInfoData::ShrineActionRemainingSeconds,
                          &HttpNetworkManager::KingdomShrineActReset,
                          CantActionShrineIntervalTitle,
                          CantActionShrineIntervalMessage,
                          ShrineIntervalResetConfirmTitle,
                          ShrineIntervalResetConfirmMessage,
                          ShrineIntervalResetSuccessMessage};

// ---- Questions before the march starts

struct Question
{
    bool applies;
    Message title;
    DisplayText message;
};

// The warning before an attack that loses strength because the target is so far away.
std::string FatigueWarning(const KingdomActionReqData& march)
{
    const TerritoryData& holding = *march.StartTerritory();
    const KingdomLandData& target = *march.m_TargetLandData;
    const int64_t distance = std::abs(holding.m_KingdomAddress - target.m_Kingdom.m_KingdomAddress);
    return Words(AttackPenaltyMessage, StringUtil::GetCountString(distance),
                 StringUtil::GetPercentString(holding.GetKingdomAttackReduceRate(target), 0, false, false),
                 StringUtil::GetCountString(Tuning().m_ATKRedKingdomDiff));
}

// An attack on a lord on the guild's hitlist costs no reputation.
bool IsOnHitlist(const KingdomLandData& target)
{
    return Guilds().IsMyGuild() && Guilds().MyGuild()->IsGuildBlockUser(target.m_UserID);
}

// `count`: how many legions (HeroCorpsData) this march moves to another holding. `room`: how many more legions that
// holding can take.
struct Newcomers
{
    int count = 0, room = 0;
};

Newcomers LegionsMovingIn(const KingdomActionReqData& march)
{
    const TerritoryData& start = *march.StartTerritory();
    const bool isMove = march.m_ActionType == Action::Moving;
    const Ptr<KingdomLandData> holding =
        isMove ? User().GetUserTerrKLandData(march.m_TargetLandData->m_TerritoryID) : nullptr;
    if (!holding && march.m_ActionType != Action::Settlement)
        return {};
    Newcomers legions{.room = holding ? holding->FreeCorpsCount() : start.GetMaxCorpsCountOfNewTown()};
    for (const Ptr<TerritoryHeroData>& hero : march.HeroList())
        if (const Ptr<HeroCorpsData> corps = start.GetHeroCorpsData(hero->m_HiredID);
            corps && corps->IsCorpsMaster(*hero))
            // Don't count a legion that already belongs to the target holding.
            legions.count += !holding || !holding->m_CorpsIDs.contains(corps->m_CorpsID);
    return legions;
}

std::vector<Question> QuestionsAbout(const KingdomActionReqData& march)
{
    const TerritoryData& holding = *march.StartTerritory();
    const KingdomLandData& target = *march.m_TargetLandData;
    const ManageInfoData& tuning = Tuning();
    const bool isAttack = march.m_ActionType == Action::Attack;
    const bool isNeighbor = target.IsTerritory() && target.m_Kingdom.m_KingdomID == holding.m_KingdomID;
    const double shrineWait =
        double(tuning.m_ShrineActionInterval) * Guilds().GetReducingShrineActionIntervalEffectValue();
    const Newcomers legions = LegionsMovingIn(march);
    using StringUtil::GetCountString;
    return {
        {march.m_ActionType == Action::Convoy && march.TotalResCount() == march.ActionReqFood(), ConvoyEmptyTitle,
         ConvoyEmptyMessage},
        {AllMarches().HasAlreadyMovingAction(march), ActionAlreadyConfirmTitle, ActionAlreadyConfirmMessage},
        {isAttack && holding.IsKingdomAttackPenalty(target), AttackPenaltyTitle, FatigueWarning(march)},
        {isAttack && holding.IsShrineAttackPenalty(target), ShrineAttackPenaltyTitle,
         Words(ShrineAttackPenaltyMessage, GetCountString(tuning.m_ShrineTempBattleKingdomDiff))},
        {isAttack && target.IsCrack() && march.MasterHero()->IsInventoryFull(), ItemWarningTitle,
         ItemHeroInventoryFull},
        {legions.count > legions.room, CorpsInfoTitle,
         Words(ActionMovingCorpsConfirmMessage, Literal(target.LandNameForUI()), legions.room)},
        {march.IsShieldAction(), ActionAttackShieldConfirmTitle,
         Words(ActionAttackShieldConfirmNewMessage, Duration(tuning.m_TerrProtectionRestrictInterval))},
        {isAttack && isNeighbor && !holding.IsShrine() && !IsOnHitlist(target), ActionAttackNeighborConfirmTitle,
         ActionAttackNeighborConfirmMessage},
        {march.IsShrineAttack(), ShrineIntervalConfirmTitle,
         Words(ShrineIntervalConfirmMessage, Duration(int64_t(std::ceil(shrineWait))))},
    };
}

// ---- Messages when the server refuses a march

using Started = KingdomActionStartCBData;

struct Refusal
{
    Started::Code code;
    Message title, message;
    // Whether the popup stays open, so that the player can correct the march.
    bool stays = false;
};

constexpr Refusal REFUSALS[] = {
    {Started::ACTION_FAIL_ATTACK_OWN, CantActionOwnAttackTitle, CantActionOwnAttackMessage},
    {Started::ACTION_FAIL_ATTACK_SHIELD, CantActionAttackTitle, CantActionAttackMessage},
    {Started::ACTION_FAIL_SCOUT_MULTICORPS, CantActionScoutingTitle, CantActionScoutingMessage},
    {Started::ACTION_FAIL_MOVING_OTHER, CantActionOthersTitle, CantActionOthersMessage},
    {Started::ACTION_FAIL_MOVING_SELF, CantActionSelfTitle, CantActionSelfMessage},
    {Started::ACTION_FAIL_SETTLEMENT_OTHER, CantActionNotEmptyTitle, CantActionNotEmptyMessage},
    {Started::ACTION_FAIL_SETTLEMENT_STRONG, CantActionSettleStrongTitle, CantActionSettleStrongMessage},
    {Started::ACTION_FAIL_INVALIDINPUT, InvalidInputTitle, InvalidInputMessage},
    {Started::ACTION_FAIL_RESCOUNT, CantActionLackResourcesTitle, CantActionLackResourcesMessage, true},
    {Started::ACTION_FAIL_CONVOYCOUNT, CantActionLackConvoyTitle, CantActionLackConvoyMessage, true},
    {Started::ACTION_FAIL_ATTACKDISPATCH, CantActionAttackDispatchTitle, CantActionAttackDispatchMessage},
    {Started::ACTION_FAIL_SETTLEMENT_SHRINE, CantActionSettleShrineTitle, CantActionSettleShrineMessage, true},
    {Started::ACTION_FAIL_DESTROYED_CRACK, CantActionAttackDestroyedCrackTitle, CantActionAttackDestroyedCrackMessage},
    {Started::ACTION_FAIL_DEPENDENCY, CantActionAttackDependencyTitle, CantActionAttackDependencyMessage},
    {Started::ACTION_FAIL_GUILD_MEMBER, CantActionAttackGuildMemberTitle, CantActionAttackGuildMemberMessage},
    {Started::ACTION_FAIL_RESEARCH, CantActionAllExploreResearchTitle, CantActionAllExploreResearchMessage},
    {Started::ACTION_FAIL_LOCKEXPLORE, CantActionLockHeroTitle, CantActionLockHeroMessage},
    {Started::ACTION_FAIL_BANKRUPTCYLANDATK, CantActionBankruptcyTitle, CantActionBankruptcyMessage},
    {Started::ACTION_FAIL_BANKRUPTCYLANDDISPATCH, CantActionBankruptcyTitle, CantActionBankruptcyDispatchMessage},
    {Started::ACTION_FAIL_ALREADYINTERCEPT, CantActionAlreadyInterceptTitle, CantActionAlreadyInterceptMessage},
};
} // namespace

// ---- Intercepting a march

void KingdomActionPopup::ShowIntercept(const ActionData& enemy)
{
    const Ref<KingdomActionPopup> popup = PopupMgr().ShowPopup<KingdomActionPopup>();
    popup->m_SelectedLandData = enemy.m_StartLandData;
    popup->m_SelectedActionType = Action::Intercept;
    popup->m_SelectedTarget = enemy.m_ActionID;
}

// ---- Checks before founding a town or taking a village

namespace
{
// The number of towns that the player will have once the pioneers who are on their way have founded theirs.
int64_t TownsToBe()
{
    const auto isFounding = [](const Ptr<ActionData>& march)
    { return march->m_ActionType == Action::Settlement && march->IsOutgoing(); };
    return User().GetUserTerrKLandCount(GLEnum::KingdomLandType::Territory) +
           std::ranges::count_if(AllMarches().GetActionDataList(), isFounding);
}
} // namespace

bool KingdomActionPopup::CheckLimits(Action action, const KingdomLandData& target, Handler<> afterwards)
{
    const TerritoryData& holding = *CurrTerritory();
    if (action == Action::Attack && target.IsResourceVil() &&
        User().GetUserTerrKLandResourceVilCount() >= holding.ResourceVilMaxCount())
        TellVillageLimit(afterwards);
    else if (action != Action::Settlement)
        return true;
    else if (holding.IsShrine())
        Refuse(CantActionSettleShrineTitle, CantActionSettleShrineMessage, afterwards);
    else if (TownsToBe() - 1 >= holding.SettlementMaxCount())
        TellTownLimit(afterwards);
    else if (holding.m_KingdomAddress < target.m_Kingdom.m_KingdomAddress)
        Refuse(CantActionSettleStrongTitle, CantActionSettleStrongMessage, afterwards);
    else
        return true;
    return false;
}

// ---- Choosing the resources to carry

void KingdomActionPopup::OnResBtnClick()
{
    if (m_SelectedActionType == Action::Dispatch)
        return Refuse(CantActionDispatchResTitle, CantActionDispatchResMessage);
    LoadWith(*PopupMgr().ShowPopup<KingdomActionResPopup>());
}

// ---- Checking and starting the march

void KingdomActionPopup::OnOkBtnClick()
{
    const KingdomActionReqData& march = *m_ActionReqData;
    const KingdomActionData& marches = AllMarches();
    const Action action = march.m_ActionType;
    // The enemy may have arrived while the player was choosing.
    if (action == Action::Intercept && !marches.FindEnemyData(m_SelectedTarget))
        return TellInvalidTarget(HANDLER(GiveUp));
    const int64_t targetID = march.m_TargetLandData->m_TerritoryID;
    const bool supports =
        march.StartTerritory()->HasDispatchingHero(targetID) || marches.HasDispatchingAction(targetID);
    if ((action == Action::Attack && supports) || (action == Action::Dispatch && marches.HasAttackingAction(targetID)))
        return Refuse(CantActionAttackDispatchTitle, CantActionAttackDispatchMessage, HANDLER(GiveUp));
    if (!CheckLimits(action, *march.m_TargetLandData, HANDLER(GiveUp)))
        return;
    if (march.IsShrineAttack() && User().ShrineActionProgressValue() < 1)
        return SHRINE.Tell({this, [] { SHRINE.OfferReset(); }});
    if (action == Action::Settlement && User().SettlementActionProgressValue() < 1)
        return SETTLING.Tell({this, [] { SETTLING.OfferReset(); }});
    if (!CheckLoad())
        return;
    // Load the list of holdings again: it says how many legions the target can take, and may be out of date.
    if (action == Action::Moving && LegionsMovingIn(march).count > 0)
        HttpNetMgr().TerritoryList(Reply().Then({this, [this] { Ask(0); }}));
    else
        Ask(0);
}

// Asks the player the first question that applies, starting with the question at this index. If none applies, goes on
// with the march.
void KingdomActionPopup::Ask(size_t question)
{
    // While a question was open, the last hero may have been removed from the march.
    if (m_ActionReqData->HeroCount() == 0)
        return;
    const std::vector<Question> questions = QuestionsAbout(*m_ActionReqData);
    for (size_t i = question; i < questions.size(); ++i)
        if (questions[i].applies)
            return Confirm(questions[i].title, questions[i].message, {this, [this, i] { Ask(i + 1); }});
    m_SelectedActionType == Action::Settlement ? AskForTownName() : ReadGuild();
}

void KingdomActionPopup::AskForTownName()
{
    const ManageInfoData& tuning = Tuning();
    const Ref<InputWithTipPopup> input = PopupMgr().ShowPopup<InputWithTipPopup>();
    input->SetPopupTitle(Words(SettlementIntervalConfirmTitle));
    input->SetTipText(Words(SettlementInputNameTip));
    input->SetMessageText(Words(InputCharLengthMessage, Words(Caption::KingdomTerrName), tuning.m_MinCharTerrName,
                                tuning.m_MaxCharTerrName));
    input->SetInputTitle(Words(Caption::KingdomTerrName));
    input->SetMinCharCount(tuning.m_MinCharTerrName);
    input->SetMaxCharCount(tuning.m_MaxCharTerrName);
    input->SetFilterText(tuning.NameFilterText());
    input->SetInputEndingCallBack(HANDLER(SettleTerritoryNameInputCallBack));
}

void KingdomActionPopup::SettleTerritoryNameInputCallBack(bool inputOK, std::string name)
{
    if (!inputOK || name.empty() || IsPopupClosed())
        return;
    m_ActionReqData->m_Value = std::move(name);
    Confirm(SettlementIntervalConfirmTitle,
            Words(SettlementIntervalConfirmMessage, Duration(Tuning().m_SettlementActionInterval)),
            HANDLER(RequestActionStart));
}

// Loads the player's guild again before an attack. It may have made a treaty with the target's guild meanwhile.
void KingdomActionPopup::ReadGuild()
{
    if (m_SelectedActionType != Action::Attack || !Guilds().IsMyGuild() || m_SelectedLandData->m_UserGuildID == -1)
        return RequestActionStart();
    HttpNetMgr().MyGuildInfo(Reply().Then(HANDLER(CheckGuildDiplomacy)));
}

void KingdomActionPopup::CheckGuildDiplomacy()
{
    using Status = GLEnum::GuildDiplomacyStatus;
    const KingdomLandData& target = *m_SelectedLandData;
    const GuildData& guilds = Guilds();
    if (!guilds.IsMyGuild())
        return RequestActionStart();

    const Status status = guilds.MyGuild()->GetGuildDiplomacy(target.m_UserGuildID);
    if (status == Status::Alliance)
        Confirm(ActionAttackAllianceGuildConfirmTitle, ActionAttackAllianceGuildConfirmMessage,
                HANDLER(RequestActionStart));
    else if (status == Status::Peace)
        Confirm(ActionAttackPeaceGuildConfirmTitle, ActionAttackPeaceGuildConfirmMessage, HANDLER(RequestActionStart));
    else if (target.IsResourceVil())
        RequestActionStart();
    else if (status == Status::Dependency)
        Refuse(ActionAttackDependencyGuildAlertTitle, ActionAttackDependencyGuildAlertMessage, HANDLER(GiveUp));
    else if (status == Status::Master)
        Refuse(ActionAttackMasterGuildAlertTitle, ActionAttackMasterGuildAlertMessage, HANDLER(GiveUp));
    else if (guilds.IsSameGuild(target.m_UserGuildID))
        Refuse(ActionAttackGuildMemberAlertTitle, ActionAttackGuildMemberAlertMessage, HANDLER(GiveUp));
    else
        RequestActionStart();
}

void KingdomActionPopup::RequestActionStart()
{
    if (m_ActionReqData->HeroCount() == 0)
        return;
    const Handler<> giveUp = HANDLER(GiveUp);
    auto reply = Reply(&Started::ActionResCode);
    for (const Refusal& refusal : REFUSALS)
        reply.Alert(refusal.code, refusal.title, refusal.message, refusal.stays ? Handler<>() : giveUp);
    reply.Then(HANDLER(OnStarted))
        .On(Started::ACTION_FAIL_SETTLEMENT_COUNT, [giveUp] { TellTownLimit(giveUp); })
        .On(Started::ACTION_FAIL_RESVIL_COUNT, [giveUp] { TellVillageLimit(giveUp); })
        .On(Started::ACTION_FAIL_SHRINEINTERVAL, [] { SHRINE.Tell(); })
        .On(Started::ACTION_FAIL_SETTLEMENTINTERVAL, [] { SETTLING.Tell(); })
        .On(Started::ACTION_FAIL_TRANSNOTCOMPLETE, [] {})
        .Alert(Started::ACTION_FAIL_ABNORMAL, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage,
               [] { HoldingSwitch::RefreshCurrTerritoryInfo(); })
        .Otherwise([] { HoldingSwitch::RefreshCurrTerritoryInfo(); });
    HttpNetMgr().KingdomActionStart(m_ActionReqData, reply);
}

void KingdomActionPopup::GiveUp()
{
    ClosePopup();
    HttpNetMgr().KingdomLandList(m_SelectedLandData->m_Kingdom.m_KingdomID, m_SelectedLandData->m_LandIndex, {});
}
