// A guild's officer invites a lord, who accepts or refuses.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Guilds.h"

namespace LocalServer
{
namespace
{
GuildInviteMemberCBData::Code Invite(const Turn& turn)
{
    using Result = GuildInviteMemberCBData;
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Personnel);
    Lord* guest = LordNamed(turn, turn.request.GetString("NickName"));
    if (!guild)
        return Result::INVITE_FAIL_INVALIDGUILD;
    if (!guest)
        return Result::INVITE_FAIL_INVALIDUSER;
    if (GuildOf(turn, guest->ID))
        return Result::INVITE_FAIL_ALREADYGUILD;
    if (const Candidate* known = Find(guild->Candidates, guest->ID))
        return known->IsInvitation ? Result::INVITE_FAIL_ALREADYUSER : Result::INVITE_FAIL_ALREADYJOIN;
    if (IsBankrupt(turn, *guild))
        return Result::INVITE_FAIL_BANKRUPTCY;
    if (WaitsAfterBankruptcy(turn, *guest))
        return Result::INVITE_FAIL_BANKRUPTCYUSER;

    guild->Candidates[guest->ID] = {true, turn.now};
    Mail mail = MailFrom(turn.lord, MessageType::RequestSubmit, Say(Says::InvitationTitle, {Quoted(guild->Name)}),
                         {Say(Says::Invitation, {Quoted(turn.lord.Name), Quoted(guild->Name)})});
    mail.Request = MessageReqType::InviteGuild;
    mail.RequestID = guild->ID;
    SendMail(turn, guest->ID, std::move(mail));
    const Json about = Json::Object({{"GuildID", guild->ID}});
    Ask(AtHome(turn, *guest), {GUILD_INVITE_APPROVE, about}, {GUILD_INVITE_REFUSE, about});
    return Result::INVITE_SUCCESS;
}

// The guild that the request names, or null if it hasn't invited the lord.
Guild* InviterOf(const Turn& turn)
{
    Guild* guild = Find(turn.realm.Guilds, turn.request.GetLong("GuildID"));
    const Candidate* candidate = guild ? Find(guild->Candidates, turn.lord.ID) : nullptr;
    return candidate && candidate->IsInvitation ? guild : nullptr;
}

void TellMaster(const Turn& turn, const Guild& guild, Says title)
{
    SendAnswer(turn, guild.MasterID, title, {Quoted(turn.lord.Name), Quoted(guild.Name)});
}

GuildInviteApproveCBData::Code Accept(const Turn& turn)
{
    using Result = GuildInviteApproveCBData;
    Guild* guild = InviterOf(turn);
    if (!guild)
        return Result::APPROVE_FAIL_INVALIDUSER;
    if (GuildOf(turn))
        return Result::APPROVE_FAIL_ALREADYGUILD;
    if (GuildAppliedTo(turn))
        return Result::APPROVE_FAIL_ALREADYREQGUILD;
    if (std::ssize(guild->Members) >= MemberLimit(turn, *guild))
        return Result::APPROVE_FAIL_MEMBEROVER;
    JoinGuild(turn, *guild, turn.lord.ID);
    TellMaster(turn, *guild, Says::GuestJoined);
    return Result::APPROVE_SUCCESS;
}

void Decline(Turn& turn)
{
    using Result = GuildInviteRefuseCBData;
    Guild* guild = InviterOf(turn);
    if (guild)
    {
        DropCandidate(turn, *guild, turn.lord.ID);
        TellMaster(turn, *guild, Says::GuestDeclined);
    }
    turn.reply["RefuseResCode"] = guild ? Result::REFUSE_SUCCESS : Result::REFUSE_FAIL_INVITE;
}

const Rules RULES = {
    {GUILD_INVITE_MEMBER, [](Turn& turn) { turn.reply["InviteResCode"] = Invite(turn); }},
    {GUILD_INVITE_APPROVE,
     [](Turn& turn)
     {
         turn.reply["ApproveResCode"] = Accept(turn);
         WriteResources(turn.reply, turn);
         WriteTemple(turn.reply, turn);
     }},
    {GUILD_INVITE_REFUSE, Decline},
};
} // namespace
} // namespace LocalServer
