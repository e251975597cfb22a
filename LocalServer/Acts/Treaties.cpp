#include "LocalServer/Acts/Treaties.h"

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
namespace
{
using Status = GuildDiplomacyStatus;

void TurnPage(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyReqType step);

template <class Test>
std::vector<Treaty> TreatiesWhere(const Moment& moment, Test test)
{
    std::vector<Treaty> found;
    for (const auto& [id, treaty] : moment.realm.Treaties)
        if (test(treaty))
            found.push_back(treaty);
    return found;
}

template <class Test>
void EndTreaties(const Moment& moment, Test test)
{
    const std::vector<Treaty> ended = TreatiesWhere(moment, test);
    for (const Treaty& treaty : ended)
    {
        if (treaty.IsProposal)
        {
            DropProposal(moment, treaty);
            continue;
        }
        if (treaty.Status == Status::Dependency)
            PayTribute(moment, treaty);
        moment.realm.Treaties.erase(treaty.ID);
    }
    for (const Treaty& cause : ended)
        for (const Treaty& war : TreatiesWhere(moment, [&](const Treaty& other) { return other.CauseID == cause.ID; }))
            TurnPage(moment, Get(moment.realm.Guilds, war.FromID), Get(moment.realm.Guilds, war.ToID),
                     GuildDiplomacyReqType::Armistice);
}

// Ends the treaty, war or proposal between the two guilds, and adds `step` to the history of both. The texts from
// `Says::Treaty` on have the same order as `GuildDiplomacyReqType`.
void TurnPage(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyReqType step)
{
    EndTreaties(moment, [&](const Treaty& treaty)
                { return std::minmax(treaty.FromID, treaty.ToID) == std::minmax(from.ID, to.ID); });
    for (Guild* guild : {&from, &to})
        Chronicle(moment, *guild, step, Say(Says::Treaty + int(step), {Quoted(from.Name), Quoted(to.Name)}));
}
} // namespace

bool WaitsAfterBankruptcy(const Moment& moment, const Lord& lord)
{
    return moment.now <
           lord.GuildBankruptcy.AddSeconds(GuildRules(moment.book).GetDouble("BankruptcyGuildJoinInterval"));
}

bool IsFitGuildName(const Book& book, const std::string& name)
{
    return Text::Length(name) >= GuildRules(book).GetInt("MinCharGuildName") &&
           Text::Length(name) <= GuildRules(book).GetInt("MaxCharGuildName") && IsQuotable(name);
}

Guild* GuildNamed(const Moment& moment, const std::string& name)
{
    for (auto& [id, guild] : moment.realm.Guilds)
        if (Text::EqualsIgnoringCase(guild.Name, name))
            return &guild;
    return nullptr;
}

Guild* GovernedBy(const Seat& seat, GuildAuthorityType right)
{
    Guild* guild = GuildOf(seat);
    const auto has = [&](GuildAuthorityType some) { return HasRight(*guild, seat.lord.ID, some); };
    return guild && (has(right) || has(GuildAuthorityType::Manager)) ? guild : nullptr;
}

void DropCandidate(const Moment& moment, Guild& guild, int64_t lordID)
{
    guild.Candidates.erase(lordID);
    CloseRequest(moment, lordID, MessageReqType::InviteGuild, guild.ID);
}

void JoinGuild(const Moment& moment, Guild& guild, int64_t lordID)
{
    const Lord& lord = Get(moment.realm.Lords, lordID);
    LevyFor(moment, moment.realm.HoldingsOf(lord));
    guild.Members[lordID] = {.JoinTime = moment.now};
    // Add the guild's bonus to the lord's yield now, not only when the player next looks at the holdings.
    RenewRates(moment, lord);
    guild.Grudges.erase(lordID);
    for (auto& [id, other] : moment.realm.Guilds)
        DropCandidate(moment, other, lordID);
    // Create the guild's quests of this week now, in case no member has opened the list of quests yet. From now on the
    // new member's actions count for these quests.
    RenewGuildQuests(moment, guild);
}

void DismissEnvoys(const Moment& moment, const Guild& guild, int64_t lordID)
{
    for (const auto& [id, treaty] : moment.realm.Treaties)
        if (treaty.IsProposal && treaty.ToID == guild.ID)
            CloseRequest(moment, lordID, MessageReqType::DiplomacyGuild, treaty.FromID);
}

void LeaveGuild(const Moment& moment, Guild& guild, int64_t lordID)
{
    const Lord& lord = Get(moment.realm.Lords, lordID);
    LevyFor(moment, moment.realm.HoldingsOf(lord));
    LeaveAllBases(moment, lordID);
    DismissEnvoys(moment, guild, lordID);
    guild.Members.erase(lordID);
    RenewRates(moment, lord);
    if (!guild.Members.empty())
    {
        const auto contribution = [](const auto& entry) { return entry.second.Contribution; };
        if (guild.MasterID == lordID)
            guild.MasterID = std::ranges::max_element(guild.Members, {}, contribution)->first;
        return;
    }
    const int64_t id = guild.ID;
    EndTreatiesOf(moment, id);
    for (const auto& [readerID, box] : moment.realm.Mailboxes)
        for (const MessageReqType request : {MessageReqType::InviteGuild, MessageReqType::DiplomacyGuild})
            CloseRequest(moment, readerID, request, id);
    // Remove the scheduled requests (`Errand`) that concern this guild.
    std::erase_if(moment.realm.Errands,
                  [id](const auto& entry)
                  {
                      const Json& request = entry.second.Request;
                      return request["GuildID"] == Json(id) || request["RGuildID"] == Json(id) ||
                             request["SGuildID"] == Json(id);
                  });
    moment.realm.QuestLogs.erase(id);
    moment.realm.Channels.erase(ChannelName{ChattingChannel::G, id}.Key());
    moment.realm.Guilds.erase(id);
}

bool PayFromStock(Guild& guild, int64_t diamonds)
{
    if (CountOf(guild.Stock, GuildResourceType::Diamond) < diamonds)
        return false;
    guild.Stock[GuildResourceType::Diamond] -= diamonds;
    return true;
}

void Chronicle(const Moment& moment, Guild& guild, GuildDiplomacyReqType icon, const Phrase& text)
{
    constexpr size_t MOST_LINES = 100;
    guild.History.push_back({moment.NewID(), icon, text, moment.now});
    if (guild.History.size() > MOST_LINES)
        guild.History.erase(guild.History.begin());
    // From AskAlliance on, the message classes have the same order as the icons.
    Announce(moment, {ChattingChannel::G, guild.ID},
             ChattingMessageClass(int(ChattingMessageClass::AskAlliance) + int(icon)), text);
}

void Propose(const Moment& moment, const Lord& envoy, const Guild& from, const Guild& to, Status status)
{
    const int64_t id = moment.NewID();
    moment.realm.Treaties[id] = {id, from.ID, to.ID, status, true, envoy.Name, moment.now};
    Mail mail = MailFrom(envoy, MessageType::RequestSubmit, Say(Says::EnvoysTitle, {Quoted(from.Name)}),
                         {Say(Says::Proposal + int(status), {Quoted(from.Name)})});
    mail.Request = MessageReqType::DiplomacyGuild;
    mail.RequestID = from.ID;
    SendMail(moment, to.MasterID, std::move(mail));
}

const Treaty* ProposalBetween(const Moment& moment, int64_t guildID, int64_t otherID)
{
    for (const auto& [id, treaty] : moment.realm.Treaties)
        if (treaty.IsProposal && std::minmax(treaty.FromID, treaty.ToID) == std::minmax(guildID, otherID))
            return &treaty;
    return nullptr;
}

void DropProposal(const Moment& moment, const Treaty& proposal)
{
    // The proposal was mailed to the guild's master, but the guild may have another master now. So search the mails of
    // all members.
    if (const Guild* asked = Find(moment.realm.Guilds, proposal.ToID))
        for (const auto& [memberID, member] : asked->Members)
            CloseRequest(moment, memberID, MessageReqType::DiplomacyGuild, proposal.FromID);
    moment.realm.Treaties.erase(int64_t(proposal.ID));
}

void Conclude(const Moment& moment, Guild& from, Guild& to, Status status, int64_t causeID)
{
    // This cast works because the statuses up to `Armistice` have the same order in `GuildDiplomacyReqType`.
    TurnPage(moment, from, to, GuildDiplomacyReqType(status));
    if (status == Status::Armistice)
        return;
    // A vassal has no treaty except the one with its master.
    if (status == Status::Dependency)
    {
        EndTreatiesOf(moment, to.ID);
        LevyFor(moment, HoldingsOf(moment, to));
    }
    from.WarsDeclared += status == Status::War;
    const int64_t id = moment.NewID();
    moment.realm.Treaties[id] = {.ID = id,
                                 .FromID = from.ID,
                                 .ToID = to.ID,
                                 .Status = status,
                                 .EnvoyName = Get(moment.realm.Lords, from.MasterID).Name,
                                 .Time = moment.now,
                                 .CauseID = causeID};
}

void Renounce(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyReqType how)
{
    TurnPage(moment, from, to, how);
    from.TreatiesBroken += how != GuildDiplomacyReqType::RequestIndependence;
}

void EndTreatiesOf(const Moment& moment, int64_t guildID)
{
    EndTreaties(moment, [&](const Treaty& treaty) { return treaty.FromID == guildID || treaty.ToID == guildID; });
}

std::vector<Dilemma> DilemmasOf(const Moment& moment, int64_t guildID)
{
    std::vector<Dilemma> dilemmas;
    for (const auto& [id, war] : moment.realm.Treaties)
    {
        if (war.Status != Status::War)
            continue;
        const Treaty* one = TreatyBetween(moment, guildID, war.FromID);
        const Treaty* other = TreatyBetween(moment, guildID, war.ToID);
        if (one && other && one->Status == Status::Alliance && other->Status == Status::Alliance)
            dilemmas.push_back({id, war.FromID, war.ToID, war.EnvoyName, std::max({war.Time, one->Time, other->Time})});
    }
    return dilemmas;
}

void NoteDefeat(const Moment& moment, int64_t victorID, int64_t loserID)
{
    const Guild *victor = GuildOf(moment, victorID), *loser = GuildOf(moment, loserID);
    const Treaty* treaty = victor && loser ? TreatyBetween(moment, victor->ID, loser->ID) : nullptr;
    if (treaty && treaty->Status == Status::War)
        moment.realm.Treaties.at(treaty->ID).BeatenIDs.insert(loser->ID);
}

double TreatyTradeRate(const Moment& moment, int64_t lordID, int64_t partnerID)
{
    switch (StatusBetween(moment, lordID, partnerID))
    {
    case Status::Alliance: return GuildRules(moment.book).GetDouble("AllianceTradeGoldIncRate");
    case Status::War: return -GuildRules(moment.book).GetDouble("WarTradeGoldRedRate");
    default: return 0;
    }
}

double TreatyAttackRate(const Moment& moment, int64_t lordID, int64_t targetLordID)
{
    switch (StatusBetween(moment, lordID, targetLordID))
    {
    case Status::Alliance: return -GuildRules(moment.book).GetDouble("AllianceATKPointRedRate");
    case Status::Peace: return -GuildRules(moment.book).GetDouble("PeaceATKPointRedRate");
    case Status::War: return GuildRules(moment.book).GetDouble("WarATKPointIncRate");
    default: return 0;
    }
}

int64_t LevyTribute(const Moment& moment, int64_t kingdomID, int64_t tax)
{
    const auto isItsShrine = [&](const Holding* holding)
    { return holding->IsShrine() && holding->Place.KingdomID == kingdomID; };
    for (auto& [id, bond] : moment.realm.Treaties)
        if (bond.Status == Status::Dependency && !bond.IsProposal &&
            std::ranges::any_of(HoldingsOf(moment, Get(moment.realm.Guilds, bond.ToID)), isItsShrine))
        {
            const auto tribute = int64_t(double(tax) * GuildRules(moment.book).GetDouble("SlaveTaxRate"));
            bond.Tax += tribute;
            return tribute;
        }
    return 0;
}

int64_t PayTribute(const Moment& moment, const Treaty& bond)
{
    LevyFor(moment, HoldingsOf(moment, Get(moment.realm.Guilds, bond.ToID)));
    const int64_t tribute = std::exchange(moment.realm.Treaties.at(bond.ID).Tax, 0);
    Get(moment.realm.Guilds, bond.FromID).Stock[GuildResourceType::Gold] += tribute;
    return tribute;
}
} // namespace LocalServer
