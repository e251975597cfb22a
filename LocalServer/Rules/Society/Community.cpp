// Listening to the chat; comments on heroes; rankings.

#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Mail.h"
#include "LocalServer/Wire/Pages.h"

namespace LocalServer
{
namespace
{
bool MayListen(const Seat& seat, ChannelName channel)
{
    const auto liesThere = [&](const Holding* holding) { return holding->Place.KingdomID == channel.number; };
    const Guild* guild = GuildOf(seat, seat.lord.ID);
    switch (channel.letter)
    {
    case ChattingChannel::K:
        return liesThere(&seat.holding) || std::ranges::any_of(seat.realm.HoldingsOf(seat.lord), liesThere);
    case ChattingChannel::G: return guild && guild->ID == channel.number;
    case ChattingChannel::P: return seat.lord.ID == channel.number;
    default: return true;
    }
}

void Listen(Turn& turn)
{
    turn.reply["ChattingDataList"] = Json::List();
    for (const Json& asked : turn.request.GetList("ChattingReqList"))
    {
        const std::optional<ChannelName> channel = ChannelName::Parse(asked.GetString("ChattingChannel"));
        if (!channel || !MayListen(turn, *channel))
            continue;
        Json& row = turn.reply["ChattingDataList"].Add(Json::Object({{"ChattingChannel", asked["ChattingChannel"]}}));
        WriteChat(row, turn, *channel, asked.GetLong("LastMessageID"));
    }
}

void Speaker(Turn& turn)
{
    const Lord* other = LordNamed(turn, turn.request.GetString("NickName"));
    turn.reply["InfoResCode"] = other ? 0 : 1;
    if (!other)
        return;
    const Guild* guild = GuildOf(turn, other->ID);
    const Guild* own = GuildOf(turn, turn.lord.ID);
    const Candidate* candidate = own ? Find(own->Candidates, other->ID) : nullptr;
    WriteGuild(turn.reply, turn, guild, Ranking(turn, RankingType::Guild));
    WriteRenown(turn.reply, turn.book, *other);
    turn.reply["UserID"] = other->ID;
    turn.reply["GuildPositionFmID"] = OfficeOf(guild, other->ID);
    turn.reply["FamilyState"] = int(FamilyStateOf(turn, turn.lord.ID, other->ID));
    turn.reply["BlockFlag"] = std::ranges::count(PersonaOf(turn, turn.lord.ID).BlockedIDs, other->ID);
    turn.reply["KingdomType"] = int(other->IsReal ? KingdomType::Real : KingdomType::Beginner);
    turn.reply["InviteGuildFlag"] = int(candidate && candidate->IsInvitation);
}

void Comments(Turn& turn)
{
    constexpr int64_t TOP_PAGE = -1;
    constexpr int64_t TOP_COMMENTS = 3;
    const int64_t heroID = turn.request.GetLong("HeroID");
    const bool isTop = turn.request.GetLong("PageIndex") == TOP_PAGE;
    std::vector<const Comment*> comments;
    turn.reply["MyContents"] = "";
    for (const auto& [id, comment] : turn.realm.Comments)
        if (comment.HeroID == heroID)
        {
            comments.push_back(&comment);
            if (comment.LordID == turn.lord.ID)
                turn.reply["MyContents"] = comment.Text;
        }
    std::ranges::sort(comments, std::greater(),
                      [&](const Comment* comment)
                      { return std::tuple(isTop ? comment->LikerIDs.size() : 0, comment->Time, comment->ID); });

    const Ranking lords(turn);
    const auto row = [&](const Comment* comment)
    {
        return Json::Object({{"CommentID", comment->ID},
                             {"UserID", comment->LordID},
                             {"NickName", Get(turn.realm.Lords, comment->LordID).Name},
                             {"RankingID", lords.PlaceOf(comment->LordID)},
                             {"Contents", comment->Text},
                             {"LikeCount", comment->LikerIDs.size()},
                             {"CreatedTime", TimeText(comment->Time)}});
    };
    WritePage(turn.reply, turn.request, "CommentList", "CommentCount", comments, row);
    if (isTop)
        turn.reply["CommentList"] = ListOf(PageOf(comments, 0, TOP_COMMENTS), row);
}

void Rankings(Turn& turn)
{
    const RankingType type = turn.request.GetEnum<RankingType>("RankType");
    if (type == RankingType::Guild)
        throw BadRequest("guilds are ranked in their list");
    const Ranking ranking(turn, type);
    const auto row = [&](int64_t lordID, RankingDataType kind)
    {
        const Lord& lord = Get(turn.realm.Lords, lordID);
        const int grade = PositionGrade(turn, lord);
        Json entry = Json::Object({{"RankingID", ranking.PlaceOf(lordID)},
                                   {"RankingPoint", ranking.PointsOf(lordID)},
                                   {"RankingDataType", int(kind)},
                                   {"RankingChangePoint", 0},
                                   {"UserID", lordID},
                                   {"NickName", lord.Name},
                                   {"Country", PersonaOf(turn, lordID).Country},
                                   {"PositionGrade", grade},
                                   {"PositionGradeFmID", Named(Says::Grade + grade)}});
        WriteRenown(entry, turn.book, lord);
        WriteGuildBadge(entry, turn, GuildOf(turn, lordID));
        return entry;
    };
    WritePage(turn.reply, turn.request, "RankingList", "UserCount", ranking.Entries(),
              [&](const Ranking::Entry& entry) { return row(entry.id, RankingDataType::List); });
    turn.reply["RankingList"].Add(row(turn.lord.ID, RankingDataType::Mine));
    turn.reply["RankingCountPerPage"] = ROWS_ON_A_PAGE;
}

const Rules RULES = {{1900, Comments}, {2520, Speaker}, {11950, Rankings}, {12500, Listen}};
} // namespace
} // namespace LocalServer
