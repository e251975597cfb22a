// The lord of a shrine gathers a party and sends it through the hell gate. Each lord who is invited may lend a hero to
// it.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"
#include "Project/Network/Http/Protocol/Shrines.h"

namespace LocalServer
{
namespace
{
// How many heroes can join a party. The shrine's lord then chooses which of them go.
constexpr size_t MOST_MEMBERS = 10;

Exploration* PartyNamed(const Turn& turn)
{
    return Find(turn.realm.Explorations, turn.request.GetLong("ExplorationID"));
}

// Returns the party that the request names, or null if it doesn't belong to the lord's current holding.
Exploration* OwnParty(const Turn& turn)
{
    Exploration* party = PartyNamed(turn);
    return party && party->ShrineID == turn.holding.ID ? party : nullptr;
}

bool IsOut(const Exploration& party)
{
    return party.Status == ExplorationStatus::Exploring;
}

DateTime After(const Turn& turn, DateTime time, std::string_view interval)
{
    return time.AddSeconds(turn.book.manage.GetDouble(interval));
}

// ---- Listing explorations

Json ExplorerRow(const Moment& moment, const Exploration& party, const Hero& hero)
{
    const Seat home = moment.At(*moment.realm.HomeOf(hero.ID));
    const CombatValues values = ValuesOf(home, hero);
    return Json::Object({{"HiredID", hero.ID},
                         {"HeroID", hero.HeroID},
                         {"Level", hero.Level},
                         {"UserNickName", home.lord.Name},
                         {"AttackPoint", values.attack},
                         {"ArmorPoint", values.lightArmor + values.heavyArmor + values.magicArmor},
                         {"HitPoint", hero.HitPoints},
                         {"ParticipatedFlag", std::ranges::count(party.ChosenIDs, hero.ID)}});
}

void List(Turn& turn)
{
    turn.reply["ShrineExplorationList"] = Json::List();
    if (!turn.holding.IsShrine())
        return;
    const Exploration& party = PartyOf(turn);
    const auto row = [&](const Hero* hero) { return ExplorerRow(turn, party, *hero); };
    std::vector<Hero*> absent;
    for (const int64_t id : party.AbsentIDs)
        if (Hero* hero = turn.realm.FindHero(id))
            absent.push_back(hero);
    turn.reply["ShrineExplorationList"].Add(
        Json::Object({{"ExplorationID", party.ID},
                      {"ExplorationStatus", int(party.Status)},
                      {"StartTime", TimeText(party.StartTime)},
                      {"EndTime", TimeText(party.EndTime)},
                      {"InviteTime", TimeText(party.InviteTime)},
                      {"CheckTime", TimeText(party.CheckTime)},
                      {"MasterHiredID", party.LeaderID},
                      {"HellgateBuildingLevel", party.GateLevel},
                      {"HeroList", ListOf(HeroesAt(turn, PostKind::Exploration, party.ID), row)},
                      {"AbsenceHeroList", ListOf(absent, row)}}));
}

// ---- Inviting and choosing members of an exploration

ShrineExplorationInviteCBData::Code Invite(const Turn& turn)
{
    using Result = ShrineExplorationInviteCBData;
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return Result::INVITE_FAIL_INVAILDSHRINE;
    if (party && IsResting(turn, *party))
        return Result::INVITE_FAIL_EXPLORATIONCOOLTIME;
    if (!party || party->LeaderID == NONE)
        return Result::INVITE_FAIL_INVAILDEXPLORATION;
    if (IsOut(*party))
        return Result::INVITE_FAIL_ALREADYEXPLORATION;
    if (turn.now < After(turn, party->InviteTime, "ShrineExpInviteInterval"))
        return Result::INVITE_FAIL_INVITECOOLTIME;
    if (MembersOf(turn, *party).size() >= MOST_MEMBERS)
        return Result::INVITE_FAIL_FULLMEMBER;

    const std::vector<Lord*> family = FamilyOf(turn, turn.lord.ID);
    std::map<int64_t, Lord*> guests;
    for (const Json& id : turn.request.GetList("InviteUserIDList"))
    {
        const auto guest = std::ranges::find(family, id.AsLong(), &Lord::ID);
        if (guest == family.end())
            return Result::INVITE_FAIL_INVALIDFAMILY;
        if (!(*guest)->IsReal)
            return Result::INVITE_FAIL_BEGINNER;
        if (HeroLentBy(turn, *party, id.AsLong()))
            return Result::INVITE_FAIL_DUPLICATEUSER;
        guests[id.AsLong()] = *guest;
    }
    if (guests.empty())
        return Result::INVITE_FAIL_INVALIDFAMILY;
    party->InviteTime = turn.now;
    for (const auto& [id, guest] : guests)
        InviteToExplore(turn, *party, *guest);
    return Result::INVITE_SUCCESS;
}

// The codes of `SHRINE_EXPINVITATION_APPROVE`. This request either appoints the leader of an exploration or answers an
// invitation to one.
using ApprovalCode = ShrineExpInvitationApproveCBData::Code;

ApprovalCode Fitness(const Turn& turn, const Hero* hero)
{
    if (!hero || !IsFreeToExplore(turn, *hero))
        return ApprovalCode::APPROVE_FAIL_UNABLEMOVE;
    return hero->Units.empty() ? ApprovalCode::APPROVE_SUCCESS : ApprovalCode::APPROVE_FAIL_ARMCORP;
}

ApprovalCode NameLeader(Turn& turn, Hero* hero)
{
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return ApprovalCode::APPROVE_FAIL_INVALIDSHRINE;
    if (!party)
        return ApprovalCode::APPROVE_FAIL_INVALIDEXPLORATION;
    if (IsOut(*party))
        return ApprovalCode::APPROVE_FAIL_ALREADYEXPLORATION;
    if (IsResting(turn, *party))
        return ApprovalCode::APPROVE_FAIL_EXPLORECOOLTIME;
    if (const ApprovalCode refusal = Fitness(turn, hero))
        return refusal;
    Lead(turn, *party, *hero);
    turn.reply["HellgateBuildingLevel"] = party->GateLevel;
    return ApprovalCode::APPROVE_SUCCESS;
}

ApprovalCode Join(const Turn& turn, Exploration& party, Hero* hero)
{
    if (!turn.lord.IsReal)
        return ApprovalCode::APPROVE_FAIL_BEGINNER;
    if (MembersOf(turn, party).size() >= MOST_MEMBERS)
        return ApprovalCode::APPROVE_FAIL_MAXMEMBER;
    if (const ApprovalCode refusal = Fitness(turn, hero))
        return refusal;
    Enlist(turn, party, *hero);
    // If the shrine belongs to an NPC lord, that lord may later start or cancel the exploration.
    const Json about = Json::Object({{"ExplorationID", party.ID}});
    Ask(turn.At(Get(turn.realm.Holdings, party.ShrineID)), {SHRINE_EXPLORATION_START, about},
        {SHRINE_EXPLORATION_CANCEL, about}, turn.book.manage.GetDouble("ShrineExpStartInterval"));
    return ApprovalCode::APPROVE_SUCCESS;
}

ApprovalCode AnswerInvitation(const Turn& turn, Hero* hero)
{
    Exploration* party = PartyNamed(turn);
    if (!party)
    {
        CloseRequest(turn, turn.lord.ID, MessageReqType::ShrineExplore, turn.request.GetLong("ExplorationID"));
        return ApprovalCode::APPROVE_FAIL_INVALIDEXPLORATION;
    }
    if (HeroLentBy(turn, *party, turn.lord.ID))
        return ApprovalCode::APPROVE_FAIL_ALREADYAPPROVE;
    if (IsOut(*party))
        return ApprovalCode::APPROVE_FAIL_ALREADYEXPLORATION;
    if (!std::ranges::count(party->InvitedIDs, turn.lord.ID))
        return ApprovalCode::APPROVE_FAIL_INVALIDINVITE;
    const ApprovalCode approval =
        turn.request.GetBool("ApproveFlag") ? Join(turn, *party, hero) : ApprovalCode::APPROVE_SUCCESS;
    if (approval == ApprovalCode::APPROVE_SUCCESS)
        CloseInvitation(turn, *party, turn.lord.ID);
    return approval;
}

void Approve(Turn& turn)
{
    Hero* hero = turn.OwnHero(turn.request.GetLong("HiredID"));
    const ApprovalCode approval =
        turn.request.GetBool("HeroMasterFlag") ? NameLeader(turn, hero) : AnswerInvitation(turn, hero);
    turn.reply["ApproveResCode"] = approval;
    WriteExplorers(turn.reply, turn);
}

// The members whom the request names, or nothing if one of them isn't in the party.
std::optional<std::vector<Hero*>> MembersNamed(const Turn& turn, const Exploration& party)
{
    std::vector<Hero*> named = MembersOf(turn, party);
    const std::vector<Json>& ids = turn.request.GetList("HiredIDList");
    std::erase_if(named, [&](const Hero* hero) { return !std::ranges::count(ids, hero->ID, &Json::AsLong); });
    return named.size() == ids.size() ? std::optional(named) : std::nullopt;
}

ShrineExpMemberChoiceCBData::Code Choose(const Turn& turn)
{
    using Result = ShrineExpMemberChoiceCBData;
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return Result::CHOICE_FAIL_INVALIDSHRINE;
    if (!party)
        return Result::CHOICE_FAIL_INVALIDEXPLORATION;
    if (IsOut(*party))
        return Result::CHOICE_FAIL_ALREADYEXPLORATION;
    const auto chosen = MembersNamed(turn, *party);
    if (!chosen || std::ssize(*chosen) > PlacesOf(turn.book, *party))
        return Result::CHOICE_FAIL_INVALIDMEMBER;
    party->ChosenIDs.clear();
    for (const Hero* hero : *chosen)
        party->ChosenIDs.push_back(hero->ID);
    return Result::CHOICE_SUCCESS;
}

// A lord may call back their own hero, and the shrine's lord may send any member home.
ShrineExpMemberDeleteCBData::Code Dismiss(const Turn& turn)
{
    using Result = ShrineExpMemberDeleteCBData;
    Exploration* party = PartyNamed(turn);
    if (!party)
        return Result::DELETE_FAIL_INVALIDEXPLORATION;
    if (IsOut(*party))
        return Result::DELETE_FAIL_ALREADYEXPLORATION;
    const auto leaving = MembersNamed(turn, *party);
    const auto mayDismiss = [&](const Hero* hero) { return OwnParty(turn) || turn.OwnHero(hero->ID); };
    if (!leaving || !std::ranges::all_of(*leaving, mayDismiss))
        return Result::DELETE_FAIL_NOTMEMBER;
    for (Hero* hero : *leaving)
    {
        hero->Post = {};
        std::erase(party->ChosenIDs, hero->ID);
    }
    return Result::DELETE_SUCCESS;
}

// ---- Starting and cancelling an exploration

ShrineExplorationStartCBData::Code Start(Turn& turn)
{
    using Result = ShrineExplorationStartCBData;
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return Result::START_FAIL_INVALIDSHRINE;
    if (!party)
        return Result::START_FAIL_INVALIDEXPLORATION;
    if (IsOut(*party))
        return Result::START_FAIL_ALREADYEXPLORATION;
    if (IsResting(turn, *party))
        return Result::START_FAIL_EXPLORATIONCOOLTIME;
    if (party->LeaderID == NONE)
        return Result::START_FAIL_LEADER;
    if (std::ssize(ChosenOf(turn, *party)) > PlacesOf(turn.book, *party))
        return Result::START_FAIL_OVERMEMBER;
    if (turn.now < After(turn, party->CheckTime, "ShrineExpStartInterval"))
        return Result::START_FAIL_STARTCOOLTIME;
    SetOut(turn, *party);
    turn.reply["EndTime"] = TimeText(party->EndTime);
    return Result::START_SUCCESS;
}

ShrineExplorationCancelCBData::Code Cancel(const Turn& turn)
{
    using Result = ShrineExplorationCancelCBData;
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return Result::CANCEL_FAIL_INVALIDSHRINE;
    if (!party || party->LeaderID == NONE)
        return Result::CANCEL_FAIL_INVALIDEXPLORATION;
    if (IsOut(*party))
        return Result::CANCEL_FAIL_ALREADYSTART;
    Disband(turn, *party);
    return Result::CANCEL_SUCCESS;
}

// ---- Announcing the reward of an exploration

// The reward was already sent by mail when the exploration ended. This request succeeds only once, so that the client
// tells the player about the reward only once.
ShrineExplorationRewardCBData::Code Claim(const Turn& turn)
{
    using Result = ShrineExplorationRewardCBData;
    Exploration* party = PartyNamed(turn);
    if (party && IsOut(*party) && HeroLentBy(turn, *party, turn.lord.ID))
        return Result::REWARD_FAIL_TIME;
    return party && std::erase(party->UntoldIDs, turn.lord.ID) ? Result::REWARD_SUCCESS : Result::REWARD_FAIL_INVALID;
}

// ---- Requests and the functions that answer them

const Rules RULES = {
    {SHRINE_EXPLORATION_LIST, List},
    {SHRINE_EXPLORATION_INVITE, [](Turn& turn) { turn.reply["InviteResCode"] = Invite(turn); }},
    {SHRINE_EXPINVITATION_APPROVE, Approve},
    {SHRINE_EXPMEMBER_DELETE, [](Turn& turn) { turn.reply["DeleteResCode"] = Dismiss(turn); }},
    {SHRINE_EXPLORATION_START, [](Turn& turn) { turn.reply["StartResCode"] = Start(turn); }},
    {SHRINE_EXPLORATION_REWARD, [](Turn& turn) { turn.reply["RewardResCode"] = Claim(turn); }},
    {SHRINE_EXPLORATION_CANCEL, [](Turn& turn) { turn.reply["CancelResCode"] = Cancel(turn); }},
    {SHRINE_EXPLORATION_MEMBER_CHOICE, [](Turn& turn) { turn.reply["ChoiceResCode"] = Choose(turn); }},
};
} // namespace
} // namespace LocalServer
