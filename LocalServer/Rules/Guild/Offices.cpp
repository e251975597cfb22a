// Who may join the guild, who has to leave, who holds which office, and who is on the hit list.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Guilds.h"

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

GuildJoinApproveCBData::Code Approve(const Turn& turn)
{
    using Result = GuildJoinApproveCBData;
    Guild* guild = GovernedBy(turn, Personnel);
    const int64_t lordID = turn.request.GetLong("MemberUserID");
    if (!guild)
        return Result::APPROVE_FAIL_INVALIDGUILD;
    if (!IsCandidate(*guild, lordID, false) || GuildOf(turn, lordID))
        return Result::APPROVE_FAIL_INVALIDDATA;
    if (std::ssize(guild->Members) >= MemberLimit(turn, *guild))
        return Result::APPROVE_FAIL_MEMBERCOUNT;
    JoinGuild(turn, *guild, lordID);
    SendAnswer(turn, lordID, Says::TakenIn, {Quoted(guild->Name), Quoted(turn.lord.Name)});
    return Result::APPROVE_SUCCESS;
}

GuildJoinRefuseCBData::Code Refuse(const Turn& turn)
{
    using Result = GuildJoinRefuseCBData;
    Guild* guild = GovernedBy(turn, Personnel);
    const int64_t lordID = turn.request.GetLong("MemberUserID");
    if (!guild)
        return Result::REFUSE_FAIL_INVALIDGUILD;
    if (!IsCandidate(*guild, lordID, false))
        return Result::REFUSE_FAIL_INVALIDDATA;
    DropCandidate(turn, *guild, lordID);
    SendAnswer(turn, lordID, Says::TurnedDown, {Quoted(guild->Name), Quoted(turn.lord.Name)});
    return Result::REFUSE_SUCCESS;
}

GuildInviteCancelCBData::Code CancelInvitation(const Turn& turn)
{
    using Result = GuildInviteCancelCBData;
    Guild* guild = GovernedBy(turn, Personnel);
    const int64_t lordID = turn.request.GetLong("InviteeUserID");
    if (!guild)
        return Result::INVITE_FAIL_INVALIDGUILD;
    if (!IsCandidate(*guild, lordID, true))
        return Result::INVITE_FAIL_INVALID;
    DropCandidate(turn, *guild, lordID);
    return Result::CANCEL_SUCCESS;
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

GuildForceLeaveCBData::Code Expel(const Turn& turn)
{
    using Result = GuildForceLeaveCBData;
    Guild* guild = GovernedBy(turn, Personnel);
    if (!guild)
        return Result::FORCE_FAIL_INVALIDGUILD;
    if (!SubordinateOf(turn, *guild, EVERY_RIGHT))
        return Result::FORCE_FAIL_INVALIDDATA;
    LeaveGuild(turn, *guild, turn.request.GetLong("MemberUserID"));
    return Result::FORCE_SUCCESS;
}

GuildAuthorityAppointCBData::Code Appoint(const Turn& turn)
{
    using Result = GuildAuthorityAppointCBData;
    Guild* guild = GovernedBy(turn);
    const int rights = turn.request.GetInt("AuthorityID");
    const std::string office = Text::Trim(turn.request.GetString("AuthorityName"));
    if (!guild || ((rights & MANAGER_RIGHT) && turn.lord.ID != guild->MasterID))
        return Result::APPOINT_FAIL_INVALIDGUILD;
    Member* member = SubordinateOf(turn, *guild, MANAGER_RIGHT);
    if (!member)
        return Result::APPOINT_FAIL_INVALIDMEMBER;
    const Json& rules = GuildRules(turn.book);
    if (rights <= 0 || rights > EVERY_RIGHT || Text::Length(office) < rules.GetInt("MinCharAuthorityName") ||
        Text::Length(office) > rules.GetInt("MaxCharAuthorityName") || !IsQuotable(office))
        return Result::APPOINT_FAIL_INVALIDDATA;
    member->Rights = rights;
    member->Office = office;
    return Result::APPOINT_SUCCESS;
}

GuildAuthorityDismissCBData::Code Dismiss(const Turn& turn)
{
    using Result = GuildAuthorityDismissCBData;
    Guild* guild = GovernedBy(turn);
    if (!guild)
        return Result::DISMISS_FAIL_INVALIDGUILD;
    Member* member = SubordinateOf(turn, *guild, MANAGER_RIGHT);
    if (!member)
        return Result::DISMISS_FAIL_INVALIDMEMBER;
    Relieve(*member);
    return Result::DISMISS_SUCCESS;
}

GuildAuthorityResignCBData::Code Resign(const Turn& turn)
{
    using Result = GuildAuthorityResignCBData;
    Guild* guild = GuildOf(turn);
    if (!guild || guild->MasterID == turn.lord.ID || RightsOf(*guild, turn.lord.ID) == 0)
        return Result::RESIGN_FAIL_INVALIDDATA;
    Relieve(guild->Members.at(turn.lord.ID));
    return Result::RESIGN_SUCCESS;
}

GuildMasterDelegateCBData::Code HandOver(const Turn& turn)
{
    using Result = GuildMasterDelegateCBData;
    Guild* guild = GuildOf(turn);
    if (!guild || guild->MasterID != turn.lord.ID)
        return Result::DELEGATE_FAIL_INVALIDGUILD;
    Member* heir = SubordinateOf(turn, *guild, EVERY_RIGHT);
    if (!heir)
        return Result::DELEGATE_FAIL_INVALIDDATA;
    Relieve(*heir);
    Relieve(guild->Members.at(turn.lord.ID));
    DismissEnvoys(turn, *guild, turn.lord.ID);
    guild->MasterID = turn.request.GetLong("MemberUserID");
    return Result::DELEGATE_SUCCESS;
}

GuildBlockUserCBData::Code Block(Turn& turn)
{
    using Result = GuildBlockUserCBData;
    Guild* guild = GovernedBy(turn, Personnel);
    const Lord* foe = LordNamed(turn, turn.request.GetString("NickName"));
    if (!guild)
        return Result::BLOCK_FAIL_AUTH;
    if (!foe)
        return Result::BLOCK_FAIL_INVALIDUSER;
    if (guild->Members.contains(foe->ID))
        return Result::BLOCK_FAIL_MEMBER;
    if (guild->Grudges.contains(foe->ID))
        return Result::BLOCK_FAIL_ALREADY;
    if (std::ssize(guild->Grudges) >= int(GuildEffect(turn, *guild, NONE, GuildBuffEffectType::PlusBlockUserCount)))
        return Result::BLOCK_FAIL_LIMIT;
    if (!PayFromStock(*guild, GuildRules(turn.book).GetLong("GuildUserBlockDiaCount")))
        return Result::BLOCK_FAIL_LACKDIA;
    guild->Grudges[foe->ID] = {turn.lord.Name, turn.now};
    Chronicle(turn, *guild, GuildDiplomacyReqType::BlockUser,
              Say(Says::Treaty + int(GuildDiplomacyReqType::BlockUser), {Quoted(turn.lord.Name), Quoted(foe->Name)}));
    turn.reply["BlockUserID"] = foe->ID;
    return Result::BLOCK_SUCCESS;
}

GuildDeleteBlockUserCBData::Code Unblock(const Turn& turn)
{
    using Result = GuildDeleteBlockUserCBData;
    Guild* guild = GovernedBy(turn, Personnel);
    if (!guild)
        return Result::BLOCK_DELETE_FAIL_AUTH;
    return guild->Grudges.erase(turn.request.GetLong("BlockUserID")) ? Result::BLOCK_DELETE_SUCCESS
                                                                     : Result::BLOCK_DELETE_FAIL_INVALID;
}

const Rules RULES = {
    {GUILD_JOIN_APPROVE, [](Turn& turn) { turn.reply["ApproveResCode"] = Approve(turn); }},
    {GUILD_JOIN_REFUSE, [](Turn& turn) { turn.reply["RefuseResCode"] = Refuse(turn); }},
    {GUILD_FORCE_LEAVE, [](Turn& turn) { turn.reply["ForceResCode"] = Expel(turn); }},
    {GUILD_MASTER_DELEGATE, [](Turn& turn) { turn.reply["DelegateResCode"] = HandOver(turn); }},
    {GUILD_AUTHORITY_RESIGN, [](Turn& turn) { turn.reply["ResignResCode"] = Resign(turn); }},
    {GUILD_AUTHORITY_APPOINT, [](Turn& turn) { turn.reply["AppointResCode"] = Appoint(turn); }},
    {GUILD_INVITE_CANCEL, [](Turn& turn) { turn.reply["CancelResCode"] = CancelInvitation(turn); }},
    {GUILD_AUTHORITY_DISMISS, [](Turn& turn) { turn.reply["DismissResCode"] = Dismiss(turn); }},
    {GUILD_BLOCK_USER, [](Turn& turn) { AnswerWithStock(turn, "BlockResCode", Block(turn)); }},
    {GUILD_DELETE_BLOCK_USER, [](Turn& turn) { turn.reply["DeleteResCode"] = Unblock(turn); }},
};
} // namespace
} // namespace LocalServer
