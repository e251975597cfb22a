// A guild's officer invites a lord, who accepts or refuses.

#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
int Invite(const Turn& turn)
{
    enum
    {
        DONE,
        NO_SUCH_LORD,
        NO_RIGHT,
        HAS_APPLIED,
        HAS_A_GUILD,
        ALREADY_INVITED,
        BANKRUPT,
        WAS_BANKRUPT
    };
    Guild* guild = GovernedBy(turn, GuildAuthorityType::Personnel);
    Lord* guest = LordNamed(turn, turn.request.GetString("NickName"));
    if (!guild)
        return NO_RIGHT;
    if (!guest)
        return NO_SUCH_LORD;
    if (GuildOf(turn, guest->ID))
        return HAS_A_GUILD;
    if (const Candidate* known = Find(guild->Candidates, guest->ID))
        return known->IsInvitation ? ALREADY_INVITED : HAS_APPLIED;
    if (IsBankrupt(turn, *guild))
        return BANKRUPT;
    if (WaitsAfterBankruptcy(turn, *guest))
        return WAS_BANKRUPT;

    guild->Candidates[guest->ID] = {true, turn.now};
    Mail mail = MailFrom(turn.lord, MessageType::RequestSubmit, Say(Says::InvitationTitle, {Quoted(guild->Name)}),
                         {Say(Says::Invitation, {Quoted(turn.lord.Name), Quoted(guild->Name)})});
    mail.Request = MessageReqType::InviteGuild;
    mail.RequestID = guild->ID;
    SendMail(turn, guest->ID, std::move(mail));
    const Json about = Json::Object({{"GuildID", guild->ID}});
    Ask(AtHome(turn, *guest), {GUILD_INVITE_APPROVE, about}, {GUILD_INVITE_REFUSE, about});
    return DONE;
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

int Accept(const Turn& turn)
{
    enum
    {
        DONE,
        NOT_INVITED,
        FULL,
        HAS_APPLIED,
        HAS_A_GUILD
    };
    Guild* guild = InviterOf(turn);
    if (!guild)
        return NOT_INVITED;
    if (GuildOf(turn))
        return HAS_A_GUILD;
    if (GuildAppliedTo(turn))
        return HAS_APPLIED;
    if (std::ssize(guild->Members) >= MemberLimit(turn, *guild))
        return FULL;
    JoinGuild(turn, *guild, turn.lord.ID);
    TellMaster(turn, *guild, Says::GuestJoined);
    return DONE;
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
    {GUILD_INVITE_REFUSE,
     [](Turn& turn)
     {
         Guild* guild = InviterOf(turn);
         if (guild)
         {
             DropCandidate(turn, *guild, turn.lord.ID);
             TellMaster(turn, *guild, Says::GuestDeclined);
         }
         turn.reply["RefuseResCode"] = guild ? 0 : 1;
     }},
};
} // namespace
} // namespace LocalServer
