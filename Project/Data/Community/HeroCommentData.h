#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"

#include <vector>

class Json;

// Players' comments on a hero. Only the comments that were loaded last are kept.
class HeroCommentData
{
public:
    struct UserComment
    {
        explicit UserComment(const Json& row);

        int64_t m_CommentID;
        int64_t m_UserID;
        std::string m_NickName;
        // The author's place in the ranking; 0 or less for none.
        int64_t m_RankingID;
        std::string m_Contents;
        int m_LikeCount;
        DateTime m_CreatedTime;
    };
    using Comments = std::vector<Ptr<UserComment>>;

    // The player's own comment, or "".
    const std::string& MyContents() const { return m_MyContents; }
    // The comments for the hero's card. Those with the most likes come first.
    const Comments& GetTopUserCommentList() const { return m_TopCommentList; }
    // One page of all comments on the hero. The newest come first.
    const Comments& GetUserCommentList() const { return m_CommentList; }

    void ParseTopUserCommentList(const Json& reply);
    void ParseUserCommentList(const Json& reply);

private:
    std::string m_MyContents;
    Comments m_TopCommentList;
    Comments m_CommentList;
};
