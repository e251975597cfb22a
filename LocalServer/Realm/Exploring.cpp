#include "LocalServer/Realm/Exploring.h"

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
// The rules for an exploration that starts from a shrine, depending on the level of the shrine's building "hell gate".
struct Venture
{
    std::string TitleFmID;
    int MemberMaxCount = 0;
    double HellItemProb = 0;
    std::vector<Reward> RewardList;
};

struct VentureBook
{
    explicit VentureBook(CodeTables& tables)
    {
        for (const Json& row : tables.Reply(BUILDING_CODE_DATA).GetList("ShrineExplorationDataList"))
        {
            Venture& venture = byLevel[row.GetInt("HellgateBuildingLevel")] = {
                row["TitleFmID"].ToText(), row.GetInt("MemberMaxCount"), row.GetDouble("HellItemProb")};
            for (const Json& reward : row.GetList("RewardList"))
                venture.RewardList.push_back(FromJson<Reward>(reward));
        }
    }

    std::map<int, Venture> byLevel;
};

const Venture& VentureOf(const Book& book, const Exploration& party)
{
    return Get(book.Chapter<VentureBook>().byLevel, party.GateLevel);
}

int GateLevelOf(const Holding& shrine)
{
    const Slot* gate = shrine.SlotOf(BuildingType::HellGate);
    return gate ? gate->Level : 1;
}

int64_t LordOf(const Moment& moment, const Hero& hero)
{
    return moment.realm.HomeOf(hero.ID)->OwnerID;
}

// Alerts all lords who have lent a hero to the party. Their clients then reload their heroes.
void AlertMembers(const Moment& moment, const Exploration& party)
{
    for (const Hero* member : MembersOf(moment, party))
        Alert(moment, LordOf(moment, *member));
}

void CloseInvitations(const Moment& moment, Exploration& party)
{
    while (!party.InvitedIDs.empty())
        CloseInvitation(moment, party, party.InvitedIDs.back());
}

// The mail with the reward. Each lord in the party gets the amounts in the table, or less if the party isn't full.
Mail ReportOf(const Moment& moment, const Exploration& party)
{
    const Venture& venture = VentureOf(moment.book, party);
    const int64_t members = std::ssize(MembersOf(moment, party));
    const double alone = moment.book.rules.GetDouble("LoneExplorerShare");
    const double share = std::lerp(alone, 1.0, std::min(1.0, double(members) / std::max(venture.MemberMaxCount, 1)));
    Mail report{.Type = MessageType::Exploration,
                .Image = MessageImageType::ShrineExploreResult,
                .Title = Say(Says::ManorSearchedTitle, {Get(moment.realm.Holdings, party.ShrineID).NameValue}),
                .Body = {Say(Says::ManorSearched, {venture.TitleFmID, Figure(members + 1)})},
                .Gifts = venture.RewardList};
    for (Reward& gift : report.Gifts)
    {
        gift.RewardCount = int64_t(std::ceil(double(gift.RewardCount) * share));
        if (const auto shown = ValueOf<MessageItemType>(NameOf(gift.RewardType)))
            report.Counts[*shown] = gift.RewardCount;
    }
    return report;
}

void Return(const Moment& moment, Exploration& party)
{
    const Mail report = ReportOf(moment, party);
    const Reward rarity{Resource::HeroItem, 1, moment.book.manage.GetInt("ShrineExpHellItemID")};
    party.UntoldIDs.clear();
    for (const Hero* hero : HeroesAt(moment, PostKind::Exploration, party.ID))
    {
        const Seat home = moment.At(*moment.realm.HomeOf(hero->ID));
        party.UntoldIDs.push_back(home.lord.ID);
        const int64_t reportID = SendMail(moment, home.lord.ID, report).ID;
        // This gift needs a mail of its own, since a mail can't hold two gifts of one type.
        if (moment.Chance(VentureOf(moment.book, party).HellItemProb, reportID, "rarity"))
            SendGift(home, Says::ManorRarityTitle, rarity);
    }
    Disband(moment, party);
}

// If `Return` fails, `Disband` sends the heroes home a minute later.
const Settling RETURNS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, party] : moment.realm.Explorations)
            if (party.Status == ExplorationStatus::Exploring)
            {
                agenda.Add(party.EndTime, id, [&party = party](const Moment& then) { Return(then, party); });
                agenda.Add(party.EndTime.AddMinutes(1), id,
                           [&party = party](const Moment& then) { Disband(then, party); });
            }
    });
} // namespace

Json ExplorerRequest(const Exploration& party, int64_t hiredID)
{
    return Json::Object({{"ExplorationID", party.ID},
                         {"HiredID", hiredID},
                         {"ApproveFlag", hiredID != NONE},
                         {"HeroMasterFlag", false}});
}

Exploration& PartyOf(const Seat& shrine)
{
    for (auto& [id, party] : shrine.realm.Explorations)
        if (party.ShrineID == shrine.holding.ID)
            return party;
    const int64_t id = shrine.NewID();
    return shrine.realm.Explorations[id] = {
               .ID = id, .ShrineID = shrine.holding.ID, .GateLevel = GateLevelOf(shrine.holding)};
}

bool IsResting(const Moment& moment, const Exploration& party)
{
    return party.Status == ExplorationStatus::Ready && !party.EndTime.IsNone() &&
           moment.now < party.EndTime.AddSeconds(moment.book.manage.GetDouble("ShrineExpInterval"));
}

int PlacesOf(const Book& book, const Exploration& party)
{
    return VentureOf(book, party).MemberMaxCount;
}

std::vector<Hero*> MembersOf(const Moment& moment, const Exploration& party)
{
    std::vector<Hero*> heroes = HeroesAt(moment, PostKind::Exploration, party.ID);
    std::erase_if(heroes, [&](const Hero* hero) { return hero->ID == party.LeaderID; });
    return heroes;
}

std::vector<Hero*> ChosenOf(const Moment& moment, const Exploration& party)
{
    std::vector<Hero*> heroes = MembersOf(moment, party);
    std::erase_if(heroes, [&](const Hero* hero) { return !std::ranges::count(party.ChosenIDs, hero->ID); });
    return heroes;
}

Hero* HeroLentBy(const Moment& moment, const Exploration& party, int64_t lordID)
{
    for (Hero* hero : HeroesAt(moment, PostKind::Exploration, party.ID))
        if (LordOf(moment, *hero) == lordID)
            return hero;
    return nullptr;
}

bool IsFreeToExplore(const Moment& moment, const Hero& hero)
{
    return hero.Post.Kind == PostKind::Idle && hero.HitPoints > 0 &&
           moment.realm.HomeOf(hero.ID)->GovernorID != hero.ID;
}

Hero* VolunteerOf(const Seat& seat)
{
    for (auto& [id, hero] : seat.holding.Heroes)
        if (IsFreeToExplore(seat, hero) && hero.Units.empty())
            return &hero;
    return nullptr;
}

void Lead(const Seat& shrine, Exploration& party, Hero& leader)
{
    if (Hero* former = shrine.realm.FindHero(party.LeaderID))
        former->Post = {};
    else
    {
        party.GateLevel = GateLevelOf(shrine.holding);
        party.CheckTime = shrine.now;
    }
    party.LeaderID = leader.ID;
    leader.Post = {PostKind::Exploration, party.ID, shrine.now};
}

void InviteToExplore(const Seat& shrine, Exploration& party, Lord& guest)
{
    CloseInvitation(shrine, party, guest.ID);
    party.InvitedIDs.push_back(guest.ID);
    Mail mail =
        MailFrom(shrine.lord, MessageType::RequestSubmit, Say(Says::ManorPatrolTitle, {shrine.holding.NameValue}),
                 {Say(Says::ManorPatrol, {Quoted(shrine.lord.Name)})});
    mail.Request = MessageReqType::ShrineExplore;
    mail.RequestID = party.ID;
    SendMail(shrine, guest.ID, std::move(mail));

    const Seat home = AtHome(shrine, guest);
    const Hero* volunteer = VolunteerOf(home);
    Ask(home, {SHRINE_EXPINVITATION_APPROVE, ExplorerRequest(party, volunteer ? volunteer->ID : NONE)},
        {SHRINE_EXPINVITATION_APPROVE, ExplorerRequest(party, NONE)});
}

void CloseInvitation(const Moment& moment, Exploration& party, int64_t lordID)
{
    std::erase(party.InvitedIDs, lordID);
    CloseRequest(moment, lordID, MessageReqType::ShrineExplore, party.ID);
}

void Enlist(const Moment& moment, Exploration& party, Hero& member)
{
    member.Post = {PostKind::Exploration, party.ID, moment.now};
    party.ChosenIDs.push_back(member.ID);
}

void SetOut(const Moment& moment, Exploration& party)
{
    AlertMembers(moment, party);
    for (Hero* member : MembersOf(moment, party))
        if (!std::ranges::count(party.ChosenIDs, member->ID))
        {
            member->Post = {};
            party.AbsentIDs.push_back(member->ID);
        }
    CloseInvitations(moment, party);
    party.Status = ExplorationStatus::Exploring;
    party.StartTime = moment.now;
    party.EndTime = moment.now.AddSeconds(moment.book.manage.GetDouble("ShrineExpDurationTime"));
}

void Disband(const Moment& moment, Exploration& party)
{
    if (party.Status == ExplorationStatus::Ready)
        AlertMembers(moment, party);
    for (Hero* hero : HeroesAt(moment, PostKind::Exploration, party.ID))
        hero->Post = {};
    CloseInvitations(moment, party);
    party = {.ID = party.ID,
             .ShrineID = party.ShrineID,
             .GateLevel = party.GateLevel,
             .UntoldIDs = party.UntoldIDs,
             .EndTime = moment.now};
}

Exploration* HostExploration(const Moment& moment, Lord& host, Lord& guest)
{
    const std::vector<Holding*> holdings = moment.realm.HoldingsOf(host);
    const auto held = std::ranges::find_if(holdings, &Holding::IsShrine);
    if (held == holdings.end())
        return nullptr;
    const Seat shrine = moment.At(**held);
    Exploration& party = PartyOf(shrine);
    if (party.Status != ExplorationStatus::Ready || IsResting(moment, party) || HeroLentBy(moment, party, guest.ID))
        return nullptr;
    if (party.LeaderID == NONE)
    {
        Hero* leader = VolunteerOf(AtHome(moment, host));
        if (!leader)
            return nullptr;
        Lead(shrine, party, *leader);
    }
    InviteToExplore(shrine, party, guest);
    return &party;
}
} // namespace LocalServer
