// Founding a guild, applying to one and leaving it, and changing the notice for its members.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Guilds.h"

namespace LocalServer
{
namespace
{
constexpr int LONGEST_TEXT = 2000;

bool IsFreeMark(const Book& book, int markID)
{
    return std::ranges::any_of(GuildRules(book).GetList("GuildMarkDataList"), [&](const Json& row)
                               { return row.GetInt("MarkID") == markID && row.GetInt("MarkCategory") == 0; });
}

CreateGuildCBData::Code FoundGuild(const Turn& turn)
{
    using Result = CreateGuildCBData;
    const std::string name = Text::Trim(turn.request.GetString("GuildName"));
    const std::string description = turn.request.GetString("Description");
    const int markID = turn.request.GetInt("MarkID");
    if (GuildOf(turn))
        return Result::CREATE_FAIL_ALREADYJOINED;
    if (GuildAppliedTo(turn))
        return Result::CREATE_FAIL_ALREADYREQUESTED;
    if (WaitsAfterBankruptcy(turn, turn.lord))
        return Result::CREATE_FAIL_BANKRUPTCYUSER;
    if (!IsFitGuildName(turn.book, name) || Text::Length(description) > LONGEST_TEXT)
        return Result::CREATE_FAIL_INVALIDDATA;
    if (GuildNamed(turn, name))
        return Result::CREATE_FAIL_ALREADYEXIST;
    if (!IsFreeMark(turn.book, markID))
        return Result::CREATE_FAIL_INVALIDMARK;
    if (!PayDiamonds(turn, GuildRules(turn.book).GetLong("GuildCreateDiaCount")))
        return Result::CREATE_FAIL_DIACOUNT;

    const int64_t id = turn.NewID();
    Guild& guild = turn.realm.Guilds[id] = {.ID = id,
                                            .Name = name,
                                            .Description = description,
                                            .MarkID = markID,
                                            .BoughtMarkIDs = {markID},
                                            .CreatedTime = turn.now,
                                            .MasterID = turn.lord.ID};
    JoinGuild(turn, guild, turn.lord.ID);
    GreetFounder(turn);
    return Result::CREATE_SUCCESS;
}

GuildRequestJoinCBData::Code Apply(const Turn& turn)
{
    using Result = GuildRequestJoinCBData;
    Guild* guild = Find(turn.realm.Guilds, turn.request.GetLong("GuildID"));
    if (!guild)
        return Result::JOIN_FAIL_NOTEXIST;
    if (GuildOf(turn))
        return Result::JOIN_FAIL_ALREADYJOINED;
    if (GuildAppliedTo(turn))
        return Result::JOIN_FAIL_ALREADYREQUESTED;
    if (guild->Candidates.contains(turn.lord.ID))
        return Result::JOIN_FAIL_INVITE;
    if (std::ssize(guild->Members) >= MemberLimit(turn, *guild))
        return Result::JOIN_FAIL_MEMBERCOUNT;
    if (!guild->IsOpen)
        return Result::JOIN_FAIL_NOJOIN;
    if (IsBankrupt(turn, *guild))
        return Result::JOIN_FAIL_BANKRUPTCYGUILD;
    if (WaitsAfterBankruptcy(turn, turn.lord))
        return Result::JOIN_FAIL_BANKRUPTCYUSER;

    guild->Candidates[turn.lord.ID] = {false, turn.now};
    const Json him = Json::Object({{"MemberUserID", turn.lord.ID}});
    Ask(AtHome(turn, Get(turn.realm.Lords, guild->MasterID)), {GUILD_JOIN_APPROVE, him}, {GUILD_JOIN_REFUSE, him});
    return Result::JOIN_SUCCESS;
}

void WithdrawApplication(Turn& turn)
{
    using Result = GuildCancelJoinCBData;
    Guild* guild = GuildAppliedTo(turn);
    turn.reply["CancelResCode"] = guild ? Result::CANCEL_SUCCESS : Result::CANCEL_FAIL_INVALIDDATA;
    if (!guild)
        return;
    guild->Candidates.erase(turn.lord.ID);
    std::erase_if(turn.realm.Errands,
                  [&](const auto& entry)
                  {
                      const Errand& errand = entry.second;
                      return (errand.ProtocolID == GUILD_JOIN_APPROVE || errand.ProtocolID == GUILD_JOIN_REFUSE) &&
                             errand.Request.GetLong("MemberUserID") == turn.lord.ID;
                  });
}

void Leave(Turn& turn)
{
    using Result = GuildLeaveCBData;
    Guild* guild = GuildOf(turn);
    turn.reply["LeaveResCode"] = guild ? Result::LEAVE_SUCCESS : Result::LEAVE_FAIL_INVALIDDATA;
    if (guild)
        LeaveGuild(turn, *guild, turn.lord.ID);
    // Don't use `turn.holding` here. If it was an army base, it may no longer exist.
    const Seat seat = turn.At(turn.lord);
    WriteResources(turn.reply, seat);
    WriteTemple(turn.reply, seat);
}

GuildChangeNoticeCBData::Code PostNotice(const Turn& turn)
{
    using Result = GuildChangeNoticeCBData;
    Guild* guild = GovernedBy(turn);
    const std::string notice = turn.request.GetString("Notice");
    if (!guild)
        return Result::CHANGE_FAIL_INVALIDGUILD;
    if (Text::Length(notice) > LONGEST_TEXT)
        return Result::CHANGE_FAIL_INVALIDDATA;
    guild->Notice = notice;
    return Result::CHANGE_SUCCESS;
}

const Rules RULES = {
    {GUILD_CREATE,
     [](Turn& turn)
     {
         turn.reply["CreateResCode"] = FoundGuild(turn);
         WriteDiamonds(turn.reply, turn);
     }},
    {GUILD_JOIN_REQUEST, [](Turn& turn) { turn.reply["JoinResCode"] = Apply(turn); }},
    {GUILD_JOIN_CANCEL, WithdrawApplication},
    {GUILD_LEAVE, Leave},
    {GUILD_CHANGE_NOTICE, [](Turn& turn) { turn.reply["ChangeResCode"] = PostNotice(turn); }},
};
} // namespace
} // namespace LocalServer
