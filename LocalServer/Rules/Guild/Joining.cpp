// Founding a guild, applying to one and leaving it, and changing the notice for its members.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Holdings.h"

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

int FoundGuild(const Turn& turn)
{
    enum
    {
        DONE,
        UNFIT,
        TAKEN,
        HAS_APPLIED,
        HAS_A_GUILD,
        WAS_BANKRUPT,
        NO_SUCH_MARK,
        TOO_POOR
    };
    const std::string name = Text::Trim(turn.request.GetString("GuildName"));
    const std::string description = turn.request.GetString("Description");
    const int markID = turn.request.GetInt("MarkID");
    if (GuildOf(turn))
        return HAS_A_GUILD;
    if (GuildAppliedTo(turn))
        return HAS_APPLIED;
    if (WaitsAfterBankruptcy(turn, turn.lord))
        return WAS_BANKRUPT;
    if (!IsFitGuildName(turn.book, name) || Text::Length(description) > LONGEST_TEXT)
        return UNFIT;
    if (GuildNamed(turn, name))
        return TAKEN;
    if (!IsFreeMark(turn.book, markID))
        return NO_SUCH_MARK;
    if (!PayDiamonds(turn, GuildRules(turn.book).GetLong("GuildCreateDiaCount")))
        return TOO_POOR;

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
    return DONE;
}

int Apply(const Turn& turn)
{
    enum
    {
        DONE,
        NO_SUCH_GUILD,
        FULL,
        HAS_APPLIED,
        HAS_A_GUILD,
        CLOSED,
        IS_INVITED,
        BANKRUPT,
        WAS_BANKRUPT
    };
    Guild* guild = Find(turn.realm.Guilds, turn.request.GetLong("GuildID"));
    if (!guild)
        return NO_SUCH_GUILD;
    if (GuildOf(turn))
        return HAS_A_GUILD;
    if (GuildAppliedTo(turn))
        return HAS_APPLIED;
    if (guild->Candidates.contains(turn.lord.ID))
        return IS_INVITED;
    if (std::ssize(guild->Members) >= MemberLimit(turn, *guild))
        return FULL;
    if (!guild->IsOpen)
        return CLOSED;
    if (IsBankrupt(turn, *guild))
        return BANKRUPT;
    if (WaitsAfterBankruptcy(turn, turn.lord))
        return WAS_BANKRUPT;

    guild->Candidates[turn.lord.ID] = {false, turn.now};
    const Json him = Json::Object({{"MemberUserID", turn.lord.ID}});
    Ask(AtHome(turn, Get(turn.realm.Lords, guild->MasterID)), {GUILD_JOIN_APPROVE, him}, {GUILD_JOIN_REFUSE, him});
    return DONE;
}

void WithdrawApplication(Turn& turn)
{
    Guild* guild = GuildAppliedTo(turn);
    turn.reply["CancelResCode"] = guild ? 0 : 1;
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
    Guild* guild = GuildOf(turn);
    turn.reply["LeaveResCode"] = guild ? 0 : 1;
    if (guild)
        LeaveGuild(turn, *guild, turn.lord.ID);
    // Don't use `turn.holding` here. If it was an army base, it may no longer exist.
    const Seat seat = turn.At(turn.lord);
    WriteResources(turn.reply, seat);
    WriteTemple(turn.reply, seat);
}

int PostNotice(const Turn& turn)
{
    enum
    {
        DONE,
        NO_RIGHT,
        UNFIT
    };
    Guild* guild = GovernedBy(turn);
    const std::string notice = turn.request.GetString("Notice");
    if (!guild)
        return NO_RIGHT;
    if (Text::Length(notice) > LONGEST_TEXT)
        return UNFIT;
    guild->Notice = notice;
    return DONE;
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
