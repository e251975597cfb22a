#include "Project/Data/Community/HeroCommentData.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"

using UserComment = HeroCommentData::UserComment;

namespace
{
// Parses the comments and sorts them by `order`, then by ID. The highest values come first.
template <class Value>
HeroCommentData::Comments ReadComments(const Json& reply, Value UserComment::*order)
{
    HeroCommentData::Comments comments;
    for (const Json& row : reply.GetList("CommentList"))
        comments.push_back(MakePtr<UserComment>(row));
    const auto key = [order](const Ptr<UserComment>& comment)
    { return std::pair((*comment).*order, comment->m_CommentID); };
    StableSort(comments, [&](const Ptr<UserComment>& a, const Ptr<UserComment>& b) { return Compare(key(b), key(a)); });
    return comments;
}
} // namespace

UserComment::UserComment(const Json& row)
    : m_CommentID(row.GetLong("CommentID")), m_UserID(row.GetLong("UserID")), m_NickName(row.GetString("NickName")),
      m_RankingID(row.GetLong("RankingID")), m_Contents(row.GetString("Contents")),
      m_LikeCount(row.GetInt("LikeCount")), m_CreatedTime(GetTime(row, "CreatedTime"))
{
}

void HeroCommentData::ParseTopUserCommentList(const Json& reply)
{
    std::tie(m_TopCommentList, m_MyContents) =
        std::pair(ReadComments(reply, &UserComment::m_LikeCount), reply.GetString("MyContents"));
}

void HeroCommentData::ParseUserCommentList(const Json& reply)
{
    std::tie(m_CommentList, m_MyContents) =
        std::pair(ReadComments(reply, &UserComment::m_CreatedTime), reply.GetString("MyContents"));
}

const HeroCommentData& DM::HeroCommentData() const
{
    return App().Single<::HeroCommentData>();
}

HeroCommentData& DM::HeroCommentData()
{
    return App().Single<::HeroCommentData>();
}
