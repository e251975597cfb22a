#include "Project/Network/Http/Protocol/Community.h"

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Community/HeroCommentData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Support/RequestTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using CommunityRequestsTest = RequestTest;

using namespace HeaderIDs;

namespace
{
const HeroCommentData& Comments()
{
    return DM::Inst().HeroCommentData();
}

std::vector<int64_t> IDsOf(const HeroCommentData::Comments& comments)
{
    std::vector<int64_t> ids;
    for (const auto& comment : comments)
        ids.push_back(comment->m_CommentID);
    return ids;
}
} // namespace

TEST_F(CommunityRequestsTest, TopCommentsAndPagesAreKeptApartInTheirOwnOrders)
{
    const std::string three = R"({"CountPerPage": 10, "CommentCount": 31, "MyContents": "Bold", "CommentList": [
        {"CommentID": 1, "LikeCount": 9, "CreatedTime": "2030-05-01 12:00:00"},
        {"CommentID": 2, "LikeCount": 4, "CreatedTime": "2030-05-02 12:00:00"},
        {"CommentID": 3, "LikeCount": 4, "CreatedTime": "2030-05-01 12:00:00"}]})";
    const std::string page = R"({"HeroID": 105, "PageIndex": 2})";
    const Call askForPage = CALL(HeroCommentList(105, 2, callBack));
    ExpectRequests({
        {HERO_COMMENT_LIST, CALL(HeroCommentList(105, -1, callBack)), R"({"HeroID": 105, "PageIndex": -1})", three,
         RESULT(HeroCommentListCBData, EXPECT_EQ(result.CountPerPage, 10); EXPECT_EQ(result.CommentCount, 31))},
        {HERO_COMMENT_LIST, askForPage, page, three},
        {HERO_COMMENT_LIST, askForPage, page, R"({"CommentList": [], "MyContents": 5})",
         [](const Exchange& broken)
         {
             EXPECT_EQ(broken.result->ResCode, CommonCBData::FAIL);
             EXPECT_THAT(IDsOf(Comments().GetUserCommentList()), ElementsAre(2, 3, 1));
             EXPECT_EQ(Comments().MyContents(), "Bold");
         }},
        {HERO_COMMENT_LIST, askForPage, page},
    });
    EXPECT_THAT(IDsOf(Comments().GetTopUserCommentList()), ElementsAre(1, 3, 2));
    EXPECT_THAT(Comments().GetUserCommentList(), IsEmpty());
    EXPECT_EQ(Comments().MyContents(), "");
}

TEST_F(CommunityRequestsTest, EachSendsItsKeysAndReadsItsReply)
{
    using enum GLEnum::RankingType;
    TimeMgr().SetServerTime(DateTime(2030, 5, 1));
    const std::string invitations = R"("FBInvitationList": [{"InvitationID": 1, "InviteeFBID": 8,
        "InvitationTime": "2030-05-01 00:00:00", "DurationTime": 600}]})";
    const auto invited = [] { return ::User().GetFBInvitationExcludeIDList(); };
    const auto isRead = [](GLEnum::RankingType type)
    { return ::User().GetUserRankingDataList(type, GLEnum::RankingDataType::List).has_value(); };
    ExpectRequests({
        {HERO_COMMENT, CALL(HeroComment(105, "Bold", callBack)), R"({"HeroID": 105, "Contents": "Bold"})",
         R"({"CommentResCode": 1})", RESULT(HeroCommentCBData, EXPECT_EQ(result.CommentResCode, 1))},
        {HERO_COMMENT_DELETE, CALL(HeroCommentDelete(7, callBack)), R"({"CommentID": 7})", R"({"DeleteResCode": 1})",
         RESULT(HeroCommentDeleteCBData, EXPECT_EQ(result.DeleteResCode, 1))},
        {HERO_COMMENT_ACTION, CALL(HeroCommentAction(7, GLEnum::HeroCommentActionType::Report, callBack)),
         R"({"CommentID": 7, "ActionType": 1})", R"({"ActionResCode": 3})",
         RESULT(HeroCommentActionCBData, EXPECT_EQ(result.ActionResCode, 3))},
        {USER_RANKING_LIST, CALL(UserRankingList(War, 3, callBack)), R"({"RankType": 101, "PageIndex": 3})",
         R"({"RankingCountPerPage": 20, "UserCount": 61, "RankingList": [{"RankingID": 61}]})",
         RESULT(UserRankingListCBData, EXPECT_EQ(result.CountPerPage, 20); EXPECT_EQ(result.TotalRankingCount, 61);
                EXPECT_TRUE(isRead(War) && !isRead(Raid)))},
        {FB_LOGIN, CALL(FBLogin(5000000000, callBack)), R"({"FacebookID": 5000000000})"},
        {FB_INVITE_FRIENDS, CALL(FBInviteFriends(4, {8, 9}, callBack)),
         R"({"RequestID": 4, "FBInviteeIDList": [8, 9]})", R"({"InviteResCode": 1, )" + invitations,
         RESULT(FBInviteFriendsCBData, EXPECT_THAT(invited(), ElementsAre(8)))},
        {FB_INVITE_FRIENDS, CALL(FBInviteFriends(4, {}, callBack)), R"({"RequestID": 4, "FBInviteeIDList": []})",
         R"({"InviteResCode": 2})",
         RESULT(FBInviteFriendsCBData, EXPECT_EQ(result.InviteResCode, 2); EXPECT_THAT(invited(), ElementsAre(8)))},
        {FB_INVITE_LIST, CALL(FBInvitationList(callBack)), "{}", "{}",
         RESULT(FBInvitationListCBData, EXPECT_THAT(invited(), IsEmpty()))},
        {FB_BOAST_REWARD_RECEIVE, CALL(FBBoastRewardReceive(2, -1, callBack)),
         R"({"FBBoastID": 2, "ConditionValue": -1})", R"({"ReceiveResCode": 2})",
         RESULT(FBBoastRewardReceiveCBData, EXPECT_EQ(result.ReceiveResCode, 2))},
        {DIZED_INVITE_LIST, CALL(DizedInvitationList(callBack))},
        {DIZED_INVITE_FRIENDS, CALL(DizedInviteFriends({"a"}, {"b"}, {}, callBack)),
         R"({"DizedInviteFriendList": ["a"], "DizedInviteBlockList": ["b"], "DizedInviteAlreadyList": []})"},
        {NOTIFYINFO, CALL(NotifyInfo(GLEnum::CompleteType::ArmUnitDrill, callBack)), R"({"NotifyType": 2})"},
    });
}

TEST_F(CommunityRequestsTest, AnAdvertsOfferStaysThroughARefusalWhileItsTimeMoves)
{
    const auto offer = [] { return std::pair(int(User().m_ADRewardData->RewardCount()), int(User().m_ADInterval)); };
    const Call ask = CALL(AdvertisementRewardInfo(callBack));
    Play(AD_REWARD_INFO, ask, R"({"RewardType": 1, "RewardCount": 5, "ADInterval": 60})");
    EXPECT_EQ(offer(), std::pair(5, 60));
    Play(AD_REWARD_INFO, ask, R"({"RewardResCode": 1, "RewardCount": 9, "ADInterval": 70})");
    EXPECT_EQ(offer(), std::pair(5, 70));
    Play(AD_REWARD_INFO, ask, R"({"RewardCount": 9, "ADInterval": "soon"})");
    EXPECT_EQ(offer(), std::pair(5, 70));
    const Exchange claim = Play(AD_REWARD_RECEIVE, CALL(AdvertisementRewardReceive(callBack)),
                                R"({"ReceiveResCode": 1, "ADInterval": 80})");
    EXPECT_EQ(claim.As<AdvertisementRewardReceiveCBData>().ReceiveResCode, 1);
    EXPECT_EQ(offer(), std::pair(5, 80));
}
