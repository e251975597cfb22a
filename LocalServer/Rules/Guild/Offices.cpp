// Who may join the guild, who has to leave, who holds which office, and who is on the hit list.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"

namespace LocalServer
{
namespace
{
using enum GuildAuthorityType;

constexpr int MANAGER_RIGHT = 1 << int(Manager);

bool IsCandidate(const Guild& guild, int64_t lordID, bool isInvited)
{
    const Candidate* candidate = Find(guild.Candidates, lordID);
    return candidate && candidate->IsInvitation == isInvited;
}

int Approve(const Turn& turn)
{
    enum
    {
        DONE,
        HAS_NOT_APPLIED,
        FULL,
        NO_RIGHT
    };
    Guild* guild = GovernedBy(turn, Personnel);
    const int64_t lordID = turn.request.GetLong("MemberUserID");
    if (!guild)
        return NO_RIGHT;
    if (!IsCandidate(*guild, lordID, false) || GuildOf(turn, lordID))
        return HAS_NOT_APPLIED;
    if (std::ssize(guild->Members) >= MemberLimit(turn, *guild))
        return FULL;
    JoinGuild(turn, *guild, lordID);
    SendAnswer(turn, lordID, Says::TakenIn, {Quoted(guild->Name), Quoted(turn.lord.Name)});
    return DONE;
}

int Refuse(const Turn& turn)
{
    enum
    {
        DONE,
        HAS_NOT_APPLIED,
        NO_RIGHT
    };
    Guild* guild = GovernedBy(turn, Personnel);
    const int64_t lordID = turn.request.GetLong("MemberUserID");
    if (!guild)
        return NO_RIGHT;
    if (!IsCandidate(*guild, lordID, false))
        return HAS_NOT_APPLIED;
    DropCandidate(turn, *guild, lordID);
    SendAnswer(turn, lordID, Says::TurnedDown, {Quoted(guild->Name), Quoted(turn.lord.Name)});
    return DONE;
}

int CancelInvitation(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        NOT_INVITED
    };
    Guild* guild = GovernedBy(turn, Personnel);
    const int64_t lordID = turn.request.GetLong("InviteeUserID");
    if (!guild)
        return NO_RIGHT;
    if (!IsCandidate(*guild, lordID, true))
        return NOT_INVITED;
    DropCandidate(turn, *guild, lordID);
    return DONE;
}

// Returns the member whom the request names, or null if the lord may not decide about that member. Only the guild's
// master may decide about members who have one of the `shieldingRights`.
Member* SubordinateOf(const Turn& turn, Guild& guild, int shieldingRights)
{
    const int64_t lordID = turn.request.GetLong("MemberUserID");
    const bool isAbove = turn.lord.ID == guild.MasterID || (RightsOf(guild, lordID) & shieldingRights) == 0;
    return isAbove && lordID != turn.lord.ID ? Find(guild.Members, lordID) : nullptr;
}

void Relieve(Member& member)
{
    member.Rights = 0;
    member.Office.clear();
}

int Expel(const Turn& turn)
{
    enum
    {
        DONE,
        NOT_HIM,
        NO_RIGHT
    };
    Guild* guild = GovernedBy(turn, Personnel);
    if (!guild)
        return NO_RIGHT;
    if (!SubordinateOf(turn, *guild, EVERY_RIGHT))
        return NOT_HIM;
    LeaveGuild(turn, *guild, turn.request.GetLong("MemberUserID"));
    return DONE;
}

int Appoint(const Turn& turn)
{
    enum
    {
        DONE,
        UNFIT,
        NO_RIGHT,
        NOT_HIM
    };
    Guild* guild = GovernedBy(turn);
    const int rights = turn.request.GetInt("AuthorityID");
    const std::string office = Text::Trim(turn.request.GetString("AuthorityName"));
    if (!guild || ((rights & MANAGER_RIGHT) && turn.lord.ID != guild->MasterID))
        return NO_RIGHT;
    Member* member = SubordinateOf(turn, *guild, MANAGER_RIGHT);
    if (!member)
        return NOT_HIM;
    const Json& rules = GuildRules(turn.book);
    if (rights <= 0 || rights > EVERY_RIGHT || Text::Length(office) < rules.GetInt("MinCharAuthorityName") ||
        Text::Length(office) > rules.GetInt("MaxCharAuthorityName") || !IsQuotable(office))
        return UNFIT;
    member->Rights = rights;
    member->Office = office;
    return DONE;
}

int Dismiss(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        NOT_HIM
    };
    Guild* guild = GovernedBy(turn);
    if (!guild)
        return NO_RIGHT;
    Member* member = SubordinateOf(turn, *guild, MANAGER_RIGHT);
    if (!member)
        return NOT_HIM;
    Relieve(*member);
    return DONE;
}

bool Resign(const Turn& turn)
{
    Guild* guild = GuildOf(turn);
    if (!guild || guild->MasterID == turn.lord.ID || RightsOf(*guild, turn.lord.ID) == 0)
        return false;
    Relieve(guild->Members.at(turn.lord.ID));
    return true;
}

int HandOver(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        NOT_HIM
    };
    Guild* guild = GuildOf(turn);
    if (!guild || guild->MasterID != turn.lord.ID)
        return NO_RIGHT;
    Member* heir = SubordinateOf(turn, *guild, EVERY_RIGHT);
    if (!heir)
        return NOT_HIM;
    Relieve(*heir);
    Relieve(guild->Members.at(turn.lord.ID));
    DismissEnvoys(turn, *guild, turn.lord.ID);
    guild->MasterID = turn.request.GetLong("MemberUserID");
    return DONE;
}

int Block(Turn& turn)
{
    enum
    {
        DONE,
        NO_SUCH_LORD,
        NO_RIGHT,
        FULL,
        IS_A_MEMBER,
        ALREADY,
        TOO_POOR
    };
    Guild* guild = GovernedBy(turn, Personnel);
    const Lord* foe = LordNamed(turn, turn.request.GetString("NickName"));
    if (!guild)
        return NO_RIGHT;
    if (!foe)
        return NO_SUCH_LORD;
    if (guild->Members.contains(foe->ID))
        return IS_A_MEMBER;
    if (guild->Grudges.contains(foe->ID))
        return ALREADY;
    if (std::ssize(guild->Grudges) >= int(GuildEffect(turn, *guild, NONE, GuildBuffEffectType::PlusBlockUserCount)))
        return FULL;
    if (!PayFromStock(*guild, GuildRules(turn.book).GetLong("GuildUserBlockDiaCount")))
        return TOO_POOR;
    guild->Grudges[foe->ID] = {turn.lord.Name, turn.now};
    Chronicle(turn, *guild, GuildDiplomacyReqType::BlockUser,
              Say(Says::Treaty + int(GuildDiplomacyReqType::BlockUser), {Quoted(turn.lord.Name), Quoted(foe->Name)}));
    turn.reply["BlockUserID"] = foe->ID;
    return DONE;
}

int Unblock(const Turn& turn)
{
    enum
    {
        DONE,
        NOT_LISTED,
        NO_RIGHT
    };
    Guild* guild = GovernedBy(turn, Personnel);
    if (!guild)
        return NO_RIGHT;
    return guild->Grudges.erase(turn.request.GetLong("BlockUserID")) ? DONE : NOT_LISTED;
}

const Rules RULES = {
    {GUILD_JOIN_APPROVE, [](Turn& turn) { turn.reply["ApproveResCode"] = Approve(turn); }},
    {GUILD_JOIN_REFUSE, [](Turn& turn) { turn.reply["RefuseResCode"] = Refuse(turn); }},
    {GUILD_FORCE_LEAVE, [](Turn& turn) { turn.reply["ForceResCode"] = Expel(turn); }},
    {GUILD_MASTER_DELEGATE, [](Turn& turn) { turn.reply["DelegateResCode"] = HandOver(turn); }},
    {GUILD_AUTHORITY_RESIGN, [](Turn& turn) { turn.reply["ResignResCode"] = Resign(turn) ? 0 : 1; }},
    {GUILD_AUTHORITY_APPOINT, [](Turn& turn) { turn.reply["AppointResCode"] = Appoint(turn); }},
    {GUILD_INVITE_CANCEL, [](Turn& turn) { turn.reply["CancelResCode"] = CancelInvitation(turn); }},
    {GUILD_AUTHORITY_DISMISS, [](Turn& turn) { turn.reply["DismissResCode"] = Dismiss(turn); }},
    {GUILD_BLOCK_USER, [](Turn& turn) { AnswerWithStock(turn, "BlockResCode", Block(turn)); }},
    {GUILD_DELETE_BLOCK_USER, [](Turn& turn) { turn.reply["DeleteResCode"] = Unblock(turn); }},
};
} // namespace
} // namespace LocalServer
