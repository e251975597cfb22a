// The chat; comments on heroes; rankings; invitations through other platforms.

#include "Project/Network/Http/Protocol/Community.h"

#include "Engine/Core/Text.h"
#include "LocalServer/Acts/Lords.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Lands.h"
#include "LocalServer/Wire/Mail.h"
#include "LocalServer/Wire/Pages.h"
#include "Project/Network/Http/Protocol/Chat.h"

namespace LocalServer
{
namespace
{
// What the client needs to know about the chat, such as the length of the longest line.
constexpr char CHAT_SETTINGS[] = "Data/Chat.json";

bool MayListen(const Seat& seat, ChannelName channel)
{
    const auto liesThere = [&](const Holding* holding) { return holding->Place.KingdomID == channel.number; };
    const Guild* guild = GuildOf(seat);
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

// The typed text as one line of valid UTF-8. Empty if the text is blank or too long.
std::optional<std::string> Tidied(const std::string& typed, int longest)
{
    std::u32string letters = Text::Decode(typed);
    std::ranges::replace_if(
        letters, [](char32_t letter) { return letter < U' '; }, U' ');
    const std::string text = Text::Trim(Text::Encode(letters));
    return text.empty() || Text::Length(text) > longest ? std::nullopt : std::optional(text);
}

// Adds a line to the chat, under the lord's own name, whichever name the request gives.
void Speak(Turn& turn)
{
    using Result = ChatSendMessageCBData;
    const std::optional<ChannelName> channel = ChannelName::Parse(turn.request.GetString("ChattingChannel"));
    if (!channel || channel->letter == ChattingChannel::P || !MayListen(turn, *channel) ||
        turn.now < turn.conditions.chatBanEnd)
        throw BadRequest("he may not speak there");
    const std::optional<std::string> text =
        Tidied(turn.request.GetString("Contents"), ReadData(CHAT_SETTINGS).GetInt("MaxMessageCharCount"));
    if (text)
    {
        SetCountry(turn, turn.request.GetString("Country"));
        Announce(turn, *channel, ChattingMessageClass::User, {0, *text}, turn.lord.ID);
    }
    turn.reply["SendResCode"] = text ? Result::CHATTING_SEND_SUCCESS : Result::CHATTING_INVALID_MESSAGE;
    WriteChat(turn.reply, turn, *channel, turn.request.GetLong("LastMessageID"));
}

void Speaker(Turn& turn)
{
    using Result = ChatUserInfoCBData;
    const Lord* other = LordNamed(turn, turn.request.GetString("NickName"));
    turn.reply["InfoResCode"] = other ? Result::USER_INFO_SUCCESS : Result::USER_NOT_EXIST;
    if (!other)
        return;
    const Guild* guild = GuildOf(turn, other->ID);
    const Guild* own = GuildOf(turn);
    const Candidate* candidate = own ? Find(own->Candidates, other->ID) : nullptr;
    WriteGuild(turn.reply, turn, guild, Ranking(turn, RankingType::Guild));
    WriteRenown(turn.reply, turn.book, *other);
    turn.reply["UserID"] = other->ID;
    turn.reply["GuildPositionFmID"] = OfficeOf(guild, other->ID);
    turn.reply["FamilyState"] = int(FamilyStateOf(turn, turn.lord.ID, other->ID));
    // Only the player's device knows whom the player has blocked.
    turn.reply["BlockFlag"] = 0;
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

// Each lord can have one comment on a hero. A new comment replaces the old text and keeps the likes.
void WriteComment(Turn& turn)
{
    using Result = HeroCommentCBData;
    const int heroID = turn.request.GetInt("HeroID");
    const std::optional<std::string> text =
        Tidied(turn.request.GetString("Contents"), turn.book.manage.GetInt("MaxCharHeroComment"));
    const bool isFit = text && turn.book.heroes.contains(heroID);
    turn.reply["CommentResCode"] = isFit ? Result::COMMENT_SUCCESS : Result::COMMENT_FAIL_INVALIDDATA;
    if (!isFit)
        return;
    const auto earlier =
        std::ranges::find_if(turn.realm.Comments, [&](const auto& entry)
                             { return entry.second.HeroID == heroID && entry.second.LordID == turn.lord.ID; });
    const int64_t id = earlier != turn.realm.Comments.end() ? earlier->first : turn.NewID();
    Comment& comment = turn.realm.Comments.try_emplace(id, Comment{id, heroID, turn.lord.ID}).first->second;
    comment.Text = *text;
    comment.Time = turn.now;
}

void DeleteComment(Turn& turn)
{
    using Result = HeroCommentDeleteCBData;
    const Comment* comment = Find(turn.realm.Comments, turn.request.GetLong("CommentID"));
    const bool isOwn = comment && comment->LordID == turn.lord.ID;
    if (isOwn)
        turn.realm.Comments.erase(turn.request.GetLong("CommentID"));
    turn.reply["DeleteResCode"] = isOwn ? Result::DELETE_SUCCESS : Result::DELETE_FAIL_INVALIDDATA;
}

HeroCommentActionCBData::Code LikeOrReport(const Turn& turn)
{
    using Result = HeroCommentActionCBData;
    using enum HeroCommentActionType;
    const auto action = turn.request.GetEnum<HeroCommentActionType>("ActionType");
    Comment* comment = Find(turn.realm.Comments, turn.request.GetLong("CommentID"));
    if (!comment || (action != Like && action != Report))
        return Result::ACTION_FAIL_INVALIDDATA;
    if (comment->LordID == turn.lord.ID)
        return Result::ACTION_FAIL_MYSELF;
    std::vector<int64_t>& lords = action == Like ? comment->LikerIDs : comment->ReporterIDs;
    if (std::ranges::count(lords, turn.lord.ID) > 0)
        return Result::ACTION_FAIL_ALREADY;
    lords.push_back(turn.lord.ID);
    return Result::ACTION_SUCCESS;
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
                                   {"RankingChangePoint", ranking.RiseOf(turn, lordID)},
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

// This server can't ask another platform who the player is there.
void InviteFriends(Turn& turn)
{
    turn.reply["InviteResCode"] = FBInviteFriendsCBData::INVITE_FAIL_NOT_LOGIN;
}

const Rules RULES = {{HERO_COMMENT_LIST, Comments},
                     {HERO_COMMENT, WriteComment},
                     {HERO_COMMENT_DELETE, DeleteComment},
                     {HERO_COMMENT_ACTION, [](Turn& turn) { turn.reply["ActionResCode"] = LikeOrReport(turn); }},
                     {CHAT_CONFIG_DATA, [](Turn& turn) { turn.reply = ReadData(CHAT_SETTINGS); }},
                     {CHAT_USER_INFO, Speaker},
                     {USER_RANKING_LIST, Rankings},
                     {CHAT_MESSAGE_LIST, Listen},
                     {CHAT_MESSAGE_SEND, Speak},
                     {FB_INVITE_FRIENDS, InviteFriends},
                     {FB_INVITE_LIST, [](Turn& turn) { turn.reply["FBInvitationList"] = Json::List(); }},
                     // No screen sends these, and the client reads nothing from their replies.
                     {FB_LOGIN, [](Turn&) {}},
                     {DIZED_INVITE_LIST, [](Turn&) {}},
                     {DIZED_INVITE_FRIENDS, [](Turn&) {}}};
} // namespace
} // namespace LocalServer
