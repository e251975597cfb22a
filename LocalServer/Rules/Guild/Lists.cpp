// Looking at guilds. Names, ranks and treaties are public; the rest is for members, and some of it for officers.

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Realm/Taxes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
// Returns the lord's guild, or an empty guild if the lord has none. If `rights` are given, the lord needs one of them.
const Guild& InsideOf(const Seat& seat, std::initializer_list<GuildAuthorityType> rights = {})
{
    static const Guild none;
    const Guild* guild = GuildOf(seat);
    const auto has = [&](GuildAuthorityType right) { return HasRight(*guild, seat.lord.ID, right); };
    return guild && (rights.size() == 0 || std::ranges::any_of(rights, has)) ? *guild : none;
}

const Guild& RollsOf(const Seat& seat)
{
    return InsideOf(seat, {GuildAuthorityType::Manager, GuildAuthorityType::Personnel});
}

template <class Map>
std::vector<int64_t> KeysOf(const Map& records)
{
    std::vector<int64_t> keys;
    for (const auto& [key, record] : records)
        keys.push_back(key);
    return keys;
}

Json GuildRow(const Moment& moment, int64_t guildID, const Ranking& guilds, const Treaty* treaty = nullptr)
{
    Json row = Json::Object({{"DiplomacyType", int(treaty ? treaty->Status : GuildDiplomacyStatus::None)},
                             {"DiplomacyTime", TimeText(treaty ? treaty->Time : DateTime())}});
    WriteGuild(row, moment, Find(moment.realm.Guilds, guildID), guilds);
    return row;
}

Json ListedGuild(const Seat& seat, int64_t guildID, const Ranking& guilds)
{
    const int64_t ownID = InsideOf(seat).ID;
    Json row = GuildRow(seat, guildID, guilds, RelationBetween(seat, ownID, guildID));
    row["DiplomacyFlag"] = int(ownID != NONE && ownID != guildID && !ProposalBetween(seat, ownID, guildID));
    return row;
}

void AllGuilds(Turn& turn)
{
    const Ranking guilds(turn, RankingType::Guild);
    WritePage(turn.reply, turn.request, "GuildList", "GuildCount", guilds.Entries(),
              [&](const Ranking::Entry& entry) { return ListedGuild(turn, entry.id, guilds); });
}

void Search(Turn& turn)
{
    const Ranking guilds(turn, RankingType::Guild);
    const std::string part = Text::ToLower(Text::Trim(turn.request.GetString("GuildName")));
    turn.reply["GuildList"] = Json::List();
    for (const Ranking::Entry& entry : guilds.Entries())
        if (Text::Contains(Text::ToLower(turn.realm.Guilds.at(entry.id).Name), part))
            turn.reply["GuildList"].Add(ListedGuild(turn, entry.id, guilds));
}

void OneGuild(Turn& turn)
{
    turn.reply = GuildRow(turn, turn.request.GetLong("GuildID"), Ranking(turn, RankingType::Guild));
}

void OwnGuild(Turn& turn)
{
    WriteOwnGuild(turn.reply, turn);
}

void Buildings(Turn& turn)
{
    WriteGuildBuildings(turn.reply, GuildOf(turn));
}

Json LordRow(const Moment& moment, int64_t lordID, const Ranking& lords)
{
    const Lord& lord = Get(moment.realm.Lords, lordID);
    Json row = Json::Object({{"UserID", lordID},
                             {"NickName", lord.Name},
                             {"RankingID", lords.PlaceOf(lordID)},
                             {"RankingPoint", lords.PointsOf(lordID)}});
    WriteRenown(row, moment.book, lord);
    return row;
}

// Writes the whole list on the first page.
void WriteMembers(Turn& turn, const Guild& guild, bool withLogins)
{
    const Ranking lords(turn);
    const std::vector<int64_t> ids = KeysOf(guild.Members);
    const int64_t pageSize = std::max<int64_t>(MemberLimit(turn, guild), std::ssize(ids));
    turn.reply["CountPerPage"] = pageSize;
    turn.reply["MemberCount"] = ids.size();
    turn.reply["MemberList"] = ListOf(PageOf(ids, turn.request.GetLong("PageIndex"), pageSize),
                                      [&](int64_t id)
                                      {
                                          Json row = LordRow(turn, id, lords);
                                          row["MemberUserID"] = id;
                                          row["AuthorityID"] = RightsOf(guild, id);
                                          row["AuthorityNameValue"] = OfficeOf(&guild, id);
                                          row["Contribution"] = guild.Members.at(id).Contribution;
                                          row["FamilyState"] = int(FamilyStateOf(turn, turn.lord.ID, id));
                                          if (withLogins)
                                              row["LastLoginTime"] = TimeText(LastSeen(turn, turn.realm.Lords.at(id)));
                                          return row;
                                      });
}

void Members(Turn& turn)
{
    WriteMembers(turn, InsideOf(turn), false);
}

void MembersForOfficers(Turn& turn)
{
    // Officers with any right may read this list, not only those who manage the members.
    using enum GuildAuthorityType;
    WriteMembers(turn, InsideOf(turn, {Manager, Building, Diplomacy, Personnel}), true);
}

void Candidates(Turn& turn)
{
    const Guild& guild = RollsOf(turn);
    const Ranking lords(turn);
    WritePage(turn.reply, turn.request, "GuildRequestList", "GuildRequestCount", KeysOf(guild.Candidates),
              [&](int64_t id)
              {
                  Json row = LordRow(turn, id, lords);
                  row["ReqGuildFlag"] = int(!guild.Candidates.at(id).IsInvitation);
                  row["CreatedTime"] = TimeText(guild.Candidates.at(id).Time);
                  return row;
              });
}

void Invitations(Turn& turn)
{
    const Ranking guilds(turn, RankingType::Guild);
    std::vector<int64_t> ids = KeysOf(turn.realm.Guilds);
    std::erase_if(ids, [&](int64_t id) { return !turn.realm.Guilds.at(id).Candidates.contains(turn.lord.ID); });
    WritePage(turn.reply, turn.request, "GuildInvitationList", "GuildInvitationCount", ids,
              [&](int64_t id)
              {
                  const Candidate& candidate = turn.realm.Guilds.at(id).Candidates.at(turn.lord.ID);
                  Json row = GuildRow(turn, id, guilds);
                  row["ReqGuildFlag"] = int(!candidate.IsInvitation);
                  row["InvitationTime"] = TimeText(candidate.Time);
                  return row;
              });
}

void HitList(Turn& turn)
{
    const Guild& guild = InsideOf(turn);
    turn.reply["GuildID"] = guild.ID;
    // The client expects this misspelt key.
    turn.reply["GuildBlcokUserList"] = ListOf(guild.Grudges,
                                              [&](const auto& entry)
                                              {
                                                  const Lord& lord = Get(turn.realm.Lords, entry.first);
                                                  Json row = Json::Object({{"UserID", lord.ID},
                                                                           {"NickName", lord.Name},
                                                                           {"MemberNickName", entry.second.ByName},
                                                                           {"BlockTime", TimeText(entry.second.Time)}});
                                                  WriteRenown(row, turn.book, lord);
                                                  WriteGuildBadge(row, turn, GuildOf(turn, lord.ID));
                                                  return row;
                                              });
}

Json PartnersOf(const Moment& moment, int64_t guildID, const Ranking& guilds,
                std::optional<GuildDiplomacyStatus> status = std::nullopt)
{
    Json rows = Json::List();
    for (const auto& [id, other] : moment.realm.Guilds)
        if (const Treaty* treaty = RelationBetween(moment, guildID, id);
            treaty && (!status || treaty->Status == status))
            rows.Add(GuildRow(moment, id, guilds, treaty));
    return rows;
}

// With a "SlaveFlag", the client asks about a vassal of the guild `guildID`. All vassals of a guild have the same
// relations, so this returns the ID of the first one.
int64_t WhoseRelations(const Turn& turn, int64_t guildID)
{
    if (turn.request.GetInt("SlaveFlag") != 0)
        for (const auto& [id, guild] : turn.realm.Guilds)
            if (const Treaty* bond = BondOf(turn, id); bond && bond->FromID == guildID)
                return id;
    return guildID;
}

// The guild's history. The client sorts its lines by ID, so each line gets a new ID here, in the order of their times.
Json HistoryOf(const Guild& guild, int64_t readerID)
{
    std::vector<HistoryLine> lines = guild.History;
    // Only members see the lines about the hit list and about donations.
    if (!guild.Members.contains(readerID))
        std::erase_if(lines, [](const HistoryLine& line) { return line.Icon > GuildDiplomacyReqType::Bankruptcy; });
    std::ranges::stable_sort(lines, {}, &HistoryLine::Time);
    Json rows = Json::List();
    for (int64_t place = 1; const HistoryLine& line : lines)
        rows.Add(Json::Object({{"HistoryID", place++},
                               {"IconType", int(line.Icon)},
                               {"ContentsFmID", line.Text.FormatID},
                               {"Contents", line.Text.Value},
                               {"HistoryTime", TimeText(line.Time)}}));
    return rows;
}

void Treaties(Turn& turn)
{
    const int64_t guildID = turn.request.GetLong("GuildID");
    const Guild* guild = Find(turn.realm.Guilds, guildID);
    turn.reply["DiplomacyList"] = PartnersOf(turn, WhoseRelations(turn, guildID), Ranking(turn, RankingType::Guild));
    turn.reply["HistoryList"] = guild ? HistoryOf(*guild, turn.lord.ID) : Json::List();
}

void Proposals(Turn& turn)
{
    const Ranking guilds(turn, RankingType::Guild);
    turn.reply["DiplomacyReqList"] = Json::List();
    for (const auto& [id, treaty] : turn.realm.Treaties)
        if (treaty.IsProposal && treaty.ToID == InsideOf(turn).ID)
        {
            Json& row = turn.reply["DiplomacyReqList"].Add(GuildRow(turn, treaty.FromID, guilds, &treaty));
            row["NickName"] = treaty.EnvoyName;
            row["DGuildID"] = treaty.ToID;
        }
    for (const Dilemma& dilemma : DilemmasOf(turn, InsideOf(turn).ID))
    {
        const Treaty war{.Status = GuildDiplomacyStatus::War, .Time = dilemma.since};
        Json& row = turn.reply["DiplomacyReqList"].Add(GuildRow(turn, dilemma.attackerID, guilds, &war));
        row["NickName"] = dilemma.envoyName;
        row["DGuildID"] = dilemma.defenderID;
    }
}

void Alliances(Turn& turn)
{
    const Ranking guilds(turn, RankingType::Guild);
    for (const std::string side : {"S", "D"})
    {
        const int64_t guildID = turn.request.GetLong(side + "GuildID");
        const Json guild = GuildRow(turn, guildID, guilds);
        for (const char* key : {"GuildID", "GuildMarkID", "Name", "Ranking"})
            turn.reply[side + key] = guild[key];
        turn.reply[side + "AllianceList"] = Json::List();
        // List the allies of this side in a war. Leave out the lord's own guild, which hasn't chosen a side yet.
        const Json allies = PartnersOf(turn, guildID, guilds, GuildDiplomacyStatus::Alliance);
        for (const Json& ally : allies.Items())
            if (ally.GetLong("GuildID") != InsideOf(turn).ID)
                turn.reply[side + "AllianceList"].Add(ally);
    }
}

void Vassals(Turn& turn)
{
    const Ranking guilds(turn, RankingType::Guild);
    turn.reply["GuildTradeTaxList"] = Json::List();
    for (const auto& [id, guild] : turn.realm.Guilds)
        if (const Treaty* bond = BondOf(turn, id); bond && bond->FromID == InsideOf(turn).ID)
        {
            LevyFor(turn, HoldingsOf(turn, guild));
            turn.reply["GuildTradeTaxList"].Add(GuildRow(turn, id, guilds))["TaxGoldCount"] = bond->Tax;
        }
}

const Rules RULES = {
    {GUILD_LIST, AllGuilds},
    {MY_GUILD_INFO, OwnGuild},
    {GUILD_SEARCH_LIST, Search},
    {GUILD_MEMBER_LIST, Members},
    {GUILD_MEMBERMGR_LIST, MembersForOfficers},
    {GUILD_REQUEST_LIST, Candidates},
    {GUILD_INVITE_LIST, Invitations},
    {GUILD_INFO, OneGuild},
    {GUILD_BUILDING_LIST, Buildings},
    {GUILD_BLOCK_USER_LIST, HitList},
    {GUILD_DIPLOMACY_LIST, Treaties},
    {GUILD_DIPLOMACY_REQ_LIST, Proposals},
    {GUILD_ALLIANCE_INFO, Alliances},
    {GUILD_TRADETAX_LIST, Vassals},
};
} // namespace
} // namespace LocalServer
