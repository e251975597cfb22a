// Diplomacy between guilds. A declaration of war, and the end of an alliance, a peace or a dependency take effect at
// once. Everything else is a proposal, which lapses if the other guild doesn't answer it.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Values.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"

namespace LocalServer
{
namespace
{
using Status = GuildDiplomacyStatus;
using Step = GuildDiplomacyReqType;

bool MustWait(const Moment& moment, const Guild& guild)
{
    const Json& rules = GuildRules(moment.book);
    if (const Treaty* bond = BondOf(moment, guild.ID))
        return moment.now < bond->Time.AddSeconds(rules.GetDouble("IndependenceReqInterval"));
    const double share = 1 - GuildEffect(moment, guild, NONE, GuildBuffEffectType::ReducingGuildDiplomacyReqInterval);
    return moment.now < guild.DiplomacyTime.AddSeconds(std::floor(rules.GetDouble("DiplomacyReqInterval") * share));
}

Seat MasterOf(const Moment& moment, const Guild& guild)
{
    return AtHome(moment, Get(moment.realm.Lords, guild.MasterID));
}

// An NPC guild agrees to become another guild's vassal only if the other guild ranks higher.
bool WouldSurrender(const Moment& moment, const Guild& guild, const Guild& other)
{
    const Ranking leagues(moment, RankingType::Guild);
    return leagues.PointsOf(guild.ID) < leagues.PointsOf(other.ID);
}

void SendEnvoy(const Turn& turn, const Guild& from, const Guild& to, Status status)
{
    Propose(turn, turn.lord, from, to, status);
    const auto answer = [&](bool isYes) {
        return Answer{GUILD_DIPLOMACY_APPROVE, Json::Object({{"SGuildID", from.ID}, {"ApproveFlag", isYes}})};
    };
    const Seat asked = MasterOf(turn, to);
    // After a lost battle, a guild whose master is an NPC lord always agrees to end the war.
    const Treaty* war = status == Status::Armistice ? TreatyBetween(turn, from.ID, to.ID) : nullptr;
    if (war && war->BeatenIDs.contains(to.ID) && PersonaOf(turn, to.MasterID).IsLocal())
        SendOnErrand(asked, turn.now.AddSeconds(10), GUILD_DIPLOMACY_APPROVE, answer(true).request);
    else
        Ask(asked, answer(status != Status::Dependency || WouldSurrender(turn, to, from)), answer(false));
}

// The allies of both sides join the war. A guild that is allied with both has to choose a side.
void CallAllies(const Moment& moment, Guild& from, Guild& to)
{
    const int64_t warID = TreatyBetween(moment, from.ID, to.ID)->ID;
    for (auto& [id, ally] : moment.realm.Guilds)
    {
        const auto stands = [&](const Guild& side, Status status)
        {
            const Treaty* treaty = TreatyBetween(moment, id, side.ID);
            return treaty && treaty->Status == status;
        };
        const bool isWithFrom = stands(from, Status::Alliance);
        if (isWithFrom == stands(to, Status::Alliance))
            continue;
        if (isWithFrom && !stands(to, Status::War))
            Conclude(moment, ally, to, Status::War, warID);
        else if (!isWithFrom && !stands(from, Status::War))
            Conclude(moment, from, ally, Status::War, warID);
    }
}

void DeclareWar(const Turn& turn, Guild& from, Guild& to)
{
    Conclude(turn, from, to, Status::War);
    CallAllies(turn, from, to);
    SendMail(turn, to.MasterID,
             MailFrom(turn.lord, MessageType::User, Say(Says::EnvoysTitle, {Quoted(from.Name)}),
                      {Say(Says::Proposal + int(Status::War), {Quoted(from.Name)})}));
    const auto side = [&](WarPosition position)
    {
        return Answer{GUILD_CHOOSE_ALLIANCE,
                      Json::Object({{"SGuildID", from.ID}, {"DGuildID", to.ID}, {"AllianceFlag", int(position)}})};
    };
    for (const auto& [id, ally] : turn.realm.Guilds)
        for (const Dilemma& dilemma : DilemmasOf(turn, id))
            if (dilemma.attackerID == from.ID && dilemma.defenderID == to.ID)
                Ask(MasterOf(turn, ally), side(WarPosition::Attack), side(WarPosition::Defense));
}

GuildDiplomacyRequestCBData::Code Approach(const Turn& turn)
{
    using Result = GuildDiplomacyRequestCBData;
    const Status status = Status(turn.request.GetInt("DiplomacyType"));
    if (status < Status::Alliance || status > Status::Dependency)
        throw BadRequest("no such proposal");
    Guild* own = GovernedBy(turn, GuildAuthorityType::Diplomacy);
    Guild* other = Find(turn.realm.Guilds, turn.request.GetLong("RGuildID"));
    if (!own)
        return Result::REQUEST_FAIL_AUTHORIZED;
    if (!other || other == own)
        return Result::REQUEST_FAIL_INVALIDGUILD;
    if (BondOf(turn, own->ID))
        return Result::REQUEST_FAIL_SLAVE;
    if (BondOf(turn, other->ID))
        return Result::REQUEST_FAIL_OTHER_SLAVE;
    if (IsBankrupt(turn, *own))
        return Result::REQUEST_FAIL_MYGUILDBANKRUPTCY;
    if (IsBankrupt(turn, *other))
        return Result::REQUEST_FAIL_BANKRUPTCY;
    if (ProposalBetween(turn, own->ID, other->ID))
        return Result::REQUEST_FAIL_ALREADY;
    if (TreatyBetween(turn, own->ID, other->ID))
        return Result::REQUEST_FAIL_DONE;
    if (MustWait(turn, *own))
        return Result::REQUEST_FAIL_COOLDOWN;
    own->DiplomacyTime = turn.now;
    if (status == Status::War)
        DeclareWar(turn, *own, *other);
    else
        SendEnvoy(turn, *own, *other, status);
    return Result::REQUEST_SUCCESS;
}

// Ends the treaty between the lord's guild and another, or proposes to end their war. The request only names the other
// guild. What happens depends on the treaty that the two have now.
GuildDiplomacyDeleteCBData::Code Withdraw(const Turn& turn)
{
    using Result = GuildDiplomacyDeleteCBData;
    Guild* own = GovernedBy(turn, GuildAuthorityType::Diplomacy);
    Guild* other = Find(turn.realm.Guilds, turn.request.GetLong("RGuildID"));
    if (!own)
        return Result::DELETE_FAIL_AUTHORIZED;
    const Treaty* treaty = other ? TreatyBetween(turn, own->ID, other->ID) : nullptr;
    if (!treaty || (treaty->Status == Status::Dependency && treaty->FromID == own->ID))
        return Result::DELETE_FAIL_INVALID;
    if (ProposalBetween(turn, own->ID, other->ID) || !DilemmasOf(turn, own->ID).empty())
        return Result::DELETE_FAIL_CHOICE;
    if (MustWait(turn, *own))
        return Result::DELETE_FAIL_COOLDOWN;
    own->DiplomacyTime = turn.now;
    switch (treaty->Status)
    {
    case Status::War: SendEnvoy(turn, *own, *other, Status::Armistice); break;
    case Status::Alliance: Renounce(turn, *own, *other, Step::RenounceAnAlliance); break;
    case Status::Peace: Renounce(turn, *own, *other, Step::CancelPeaceTreaty); break;
    default: Renounce(turn, *own, *other, Step::RequestIndependence);
    }
    return Result::DELETE_SUCCESS;
}

GuildDiplomacyApproveCBData::Code AnswerEnvoy(const Turn& turn)
{
    using Result = GuildDiplomacyApproveCBData;
    Guild* own = GovernedBy(turn, GuildAuthorityType::Diplomacy);
    if (!own)
        return Result::APPROVE_FAIL_AUTHORIZED;
    const Treaty* proposal = ProposalBetween(turn, own->ID, turn.request.GetLong("SGuildID"));
    if (!proposal || proposal->ToID != own->ID)
        return Result::APPROVE_FAIL_INVALID;
    Guild& asking = Get(turn.realm.Guilds, proposal->FromID);
    if (turn.request.GetBool("ApproveFlag"))
        Conclude(turn, asking, *own, proposal->Status);
    else
    {
        DropProposal(turn, *proposal);
        SendAnswer(turn, asking.MasterID, Says::EnvoysDeclined, {Quoted(own->Name), Quoted(turn.lord.Name)});
    }
    return Result::APPROVE_SUCCESS;
}

GuildChooseAllianceCBData::Code ChooseSide(const Turn& turn)
{
    using Result = GuildChooseAllianceCBData;
    Guild* own = GovernedBy(turn, GuildAuthorityType::Diplomacy);
    if (!own)
        return Result::CHHOSE_FAIL_AUTHORIZED;
    const WarPosition side = WarPosition(turn.request.GetInt("AllianceFlag"));
    if (side != WarPosition::Attack && side != WarPosition::Defense)
        return Result::CHOOSE_FAIL_INVALIDDATA;
    for (const Dilemma& dilemma : DilemmasOf(turn, own->ID))
        if (dilemma.attackerID == turn.request.GetLong("SGuildID") &&
            dilemma.defenderID == turn.request.GetLong("DGuildID"))
        {
            const int64_t enemyID = side == WarPosition::Attack ? dilemma.defenderID : dilemma.attackerID;
            Conclude(turn, *own, Get(turn.realm.Guilds, enemyID), Status::War, dilemma.warID);
            return Result::CHOOSE_SUCCESS;
        }
    return Result::CHOOSE_FAIL_INVALIDDATA;
}

GuildReceiveTradeTaxCBData::Code CollectTribute(Turn& turn)
{
    using Result = GuildReceiveTradeTaxCBData;
    Guild* own = GovernedBy(turn, GuildAuthorityType::Diplomacy);
    if (!own)
        return Result::RECV_FAIL_AUTHORIZED;
    const Treaty* bond = BondOf(turn, turn.request.GetLong("TaxGuildID"));
    if (!bond || bond->FromID != own->ID)
        return Result::RECV_FAIL_INVALIDDATA;
    turn.reply["TaxGoldCount"] = PayTribute(turn, *bond);
    return Result::RECV_SUCCESS;
}

// A proposal lapses if nobody answers it. A guild that has to choose a side in a war joins the attacker if it doesn't
// choose in time.
const Settling LAPSES(
    [](const Moment& moment, Agenda& agenda)
    {
        const double patience = GuildRules(moment.book).GetDouble("DiplomacyReqDurationTime");
        for (const auto& [id, treaty] : moment.realm.Treaties)
            if (treaty.IsProposal)
                agenda.Add(treaty.Time.AddSeconds(patience), id,
                           [proposal = &treaty](const Moment& then) { DropProposal(then, *proposal); });
        for (auto& [id, guild] : moment.realm.Guilds)
            for (const Dilemma& dilemma : DilemmasOf(moment, id))
                agenda.Add(
                    dilemma.since.AddSeconds(patience), id,
                    [own = &guild, dilemma](const Moment& then)
                    { Conclude(then, *own, then.realm.Guilds.at(dilemma.defenderID), Status::War, dilemma.warID); });
    });

const Rules RULES = {
    {GUILD_DIPLOMACY_REQ, [](Turn& turn) { turn.reply["RequestResCode"] = Approach(turn); }},
    {GUILD_DIPLOMACY_DELETE, [](Turn& turn) { turn.reply["DeleteResCode"] = Withdraw(turn); }},
    {GUILD_DIPLOMACY_APPROVE,
     [](Turn& turn)
     {
         turn.reply["ApproveResCode"] = AnswerEnvoy(turn);
         turn.reply["DiplomacyTime"] = TimeText(turn.now);
     }},
    {GUILD_CHOOSE_ALLIANCE, [](Turn& turn) { turn.reply["ChooseResCode"] = ChooseSide(turn); }},
    {GUILD_RECEIVE_TRADETAX, [](Turn& turn) { turn.reply["ReceiveResCode"] = CollectTribute(turn); }},
};
} // namespace
} // namespace LocalServer
