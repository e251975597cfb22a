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

namespace LocalServer
{
namespace
{
// How many heroes can join a party. The shrine's lord then chooses which of them go.
constexpr size_t MOST_MEMBERS = 10;
// Result codes in the replies to several requests.
constexpr int DONE = 0;
constexpr int NO_SHRINE = 1;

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

int Invite(const Turn& turn)
{
    enum
    {
        BEGINNER = 2,
        NOT_OF_THE_FAMILY,
        NO_PARTY,
        IS_OUT,
        RESTING,
        HAS_COME,
        TOO_SOON,
        FULL
    };
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return NO_SHRINE;
    if (party && IsResting(turn, *party))
        return RESTING;
    if (!party || party->LeaderID == NONE)
        return NO_PARTY;
    if (IsOut(*party))
        return IS_OUT;
    if (turn.now < After(turn, party->InviteTime, "ShrineExpInviteInterval"))
        return TOO_SOON;
    if (MembersOf(turn, *party).size() >= MOST_MEMBERS)
        return FULL;

    const std::vector<Lord*> family = FamilyOf(turn, turn.lord.ID);
    std::map<int64_t, Lord*> guests;
    for (const Json& id : turn.request.GetList("InviteUserIDList"))
    {
        const auto guest = std::ranges::find(family, id.AsLong(), &Lord::ID);
        if (guest == family.end())
            return NOT_OF_THE_FAMILY;
        if (!(*guest)->IsReal)
            return BEGINNER;
        if (HeroLentBy(turn, *party, id.AsLong()))
            return HAS_COME;
        guests[id.AsLong()] = *guest;
    }
    if (guests.empty())
        return NOT_OF_THE_FAMILY;
    party->InviteTime = turn.now;
    for (const auto& [id, guest] : guests)
        InviteToExplore(turn, *party, *guest);
    return DONE;
}

// The result codes of `SHRINE_EXPINVITATION_APPROVE`. This request either appoints the leader of an exploration or
// answers an invitation to one.
enum class Approval
{
    Done,
    NoShrine,
    NotInvited,
    Beginner,
    NoParty,
    IsOut,
    HasCome,
    Full,
    NotFree,
    LeadsUnits,
    Resting
};

Approval Fitness(const Turn& turn, const Hero* hero)
{
    if (!hero || !IsFreeToExplore(turn, *hero))
        return Approval::NotFree;
    return hero->Units.empty() ? Approval::Done : Approval::LeadsUnits;
}

Approval NameLeader(Turn& turn, Hero* hero)
{
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return Approval::NoShrine;
    if (!party)
        return Approval::NoParty;
    if (IsOut(*party))
        return Approval::IsOut;
    if (IsResting(turn, *party))
        return Approval::Resting;
    if (const Approval fitness = Fitness(turn, hero); fitness != Approval::Done)
        return fitness;
    Lead(turn, *party, *hero);
    turn.reply["HellgateBuildingLevel"] = party->GateLevel;
    return Approval::Done;
}

Approval Join(const Turn& turn, Exploration& party, Hero* hero)
{
    if (!turn.lord.IsReal)
        return Approval::Beginner;
    if (MembersOf(turn, party).size() >= MOST_MEMBERS)
        return Approval::Full;
    if (const Approval fitness = Fitness(turn, hero); fitness != Approval::Done)
        return fitness;
    Enlist(turn, party, *hero);
    // If the shrine belongs to an NPC lord, that lord may later start or cancel the exploration.
    const Json about = Json::Object({{"ExplorationID", party.ID}});
    Ask(turn.At(Get(turn.realm.Holdings, party.ShrineID)), {SHRINE_EXPLORATION_START, about},
        {SHRINE_EXPLORATION_CANCEL, about}, turn.book.manage.GetDouble("ShrineExpStartInterval"));
    return Approval::Done;
}

Approval AnswerInvitation(const Turn& turn, Hero* hero)
{
    Exploration* party = PartyNamed(turn);
    if (!party)
    {
        CloseRequest(turn, turn.lord.ID, MessageReqType::ShrineExplore, turn.request.GetLong("ExplorationID"));
        return Approval::NoParty;
    }
    if (HeroLentBy(turn, *party, turn.lord.ID))
        return Approval::HasCome;
    if (IsOut(*party))
        return Approval::IsOut;
    if (!std::ranges::count(party->InvitedIDs, turn.lord.ID))
        return Approval::NotInvited;
    const Approval approval = turn.request.GetBool("ApproveFlag") ? Join(turn, *party, hero) : Approval::Done;
    if (approval == Approval::Done)
        CloseInvitation(turn, *party, turn.lord.ID);
    return approval;
}

void Approve(Turn& turn)
{
    Hero* hero = turn.OwnHero(turn.request.GetLong("HiredID"));
    const Approval approval =
        turn.request.GetBool("HeroMasterFlag") ? NameLeader(turn, hero) : AnswerInvitation(turn, hero);
    turn.reply["ApproveResCode"] = int(approval);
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

int Choose(const Turn& turn)
{
    enum
    {
        NO_PARTY = 2,
        IS_OUT,
        NO_MEMBER
    };
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return NO_SHRINE;
    if (!party)
        return NO_PARTY;
    if (IsOut(*party))
        return IS_OUT;
    const auto chosen = MembersNamed(turn, *party);
    if (!chosen || std::ssize(*chosen) > PlacesOf(turn.book, *party))
        return NO_MEMBER;
    party->ChosenIDs.clear();
    for (const Hero* hero : *chosen)
        party->ChosenIDs.push_back(hero->ID);
    return DONE;
}

// A lord may call back their own hero, and the shrine's lord may send any member home.
int Dismiss(const Turn& turn)
{
    enum
    {
        NO_PARTY = 2,
        NO_MEMBER,
        IS_OUT
    };
    Exploration* party = PartyNamed(turn);
    if (!party)
        return NO_PARTY;
    if (IsOut(*party))
        return IS_OUT;
    const auto leaving = MembersNamed(turn, *party);
    const auto mayDismiss = [&](const Hero* hero) { return OwnParty(turn) || turn.OwnHero(hero->ID); };
    if (!leaving || !std::ranges::all_of(*leaving, mayDismiss))
        return NO_MEMBER;
    for (Hero* hero : *leaving)
    {
        hero->Post = {};
        std::erase(party->ChosenIDs, hero->ID);
    }
    return DONE;
}

// ---- Starting and cancelling an exploration

int Start(Turn& turn)
{
    enum
    {
        NO_PARTY = 3,
        IS_OUT,
        RESTING,
        NO_LEADER,
        TOO_MANY,
        TOO_SOON
    };
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return NO_SHRINE;
    if (!party)
        return NO_PARTY;
    if (IsOut(*party))
        return IS_OUT;
    if (IsResting(turn, *party))
        return RESTING;
    if (party->LeaderID == NONE)
        return NO_LEADER;
    if (std::ssize(ChosenOf(turn, *party)) > PlacesOf(turn.book, *party))
        return TOO_MANY;
    if (turn.now < After(turn, party->CheckTime, "ShrineExpStartInterval"))
        return TOO_SOON;
    SetOut(turn, *party);
    turn.reply["EndTime"] = TimeText(party->EndTime);
    return DONE;
}

int Cancel(const Turn& turn)
{
    enum
    {
        NO_PARTY = 3,
        IS_OUT
    };
    Exploration* party = OwnParty(turn);
    if (!turn.holding.IsShrine())
        return NO_SHRINE;
    if (!party || party->LeaderID == NONE)
        return NO_PARTY;
    if (IsOut(*party))
        return IS_OUT;
    Disband(turn, *party);
    return DONE;
}

// ---- Announcing the reward of an exploration

// The reward was already sent by mail when the exploration ended. This request succeeds only once, so that the client
// tells the player about the reward only once.
int Claim(const Turn& turn)
{
    enum
    {
        TOO_SOON = 1,
        NOTHING
    };
    Exploration* party = PartyNamed(turn);
    if (party && IsOut(*party) && HeroLentBy(turn, *party, turn.lord.ID))
        return TOO_SOON;
    return party && std::erase(party->UntoldIDs, turn.lord.ID) ? DONE : NOTHING;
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
