#include "Project/Network/Http/Protocol/Community.h"

#include "Project/Data/Community/HeroCommentData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

// ---- Comments on heroes

void HttpNetworkManager::HeroCommentList(int heroID, int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_COMMENT_LIST, {{"HeroID", heroID}, {"PageIndex", pageIndex}}, callBack,
         [pageIndex](const Json& reply, HeroCommentListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.CommentCount = reply.GetLong("CommentCount");
             if (pageIndex == HeroCommentListCBData::TOP_COMMENTS)
                 EditDM().HeroCommentData().ParseTopUserCommentList(reply);
             else
                 EditDM().HeroCommentData().ParseUserCommentList(reply);
         });
}

void HttpNetworkManager::HeroComment(int heroID, const std::string& contents, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_COMMENT, {{"HeroID", heroID}, {"Contents", contents}}, callBack,
         OWN_CODE(HeroCommentCBData, CommentResCode));
}

void HttpNetworkManager::HeroCommentDelete(int64_t commentID, NetCallBack callBack)
{
    Send(HeaderIDs::HERO_COMMENT_DELETE, {{"CommentID", commentID}}, callBack,
         OWN_CODE(HeroCommentDeleteCBData, DeleteResCode));
}

void HttpNetworkManager::HeroCommentAction(int64_t commentID, GLEnum::HeroCommentActionType actionType,
                                           NetCallBack callBack)
{
    Send(HeaderIDs::HERO_COMMENT_ACTION, {{"CommentID", commentID}, {"ActionType", int(actionType)}}, callBack,
         OWN_CODE(HeroCommentActionCBData, ActionResCode));
}

// ---- Rankings

void HttpNetworkManager::UserRankingList(GLEnum::RankingType rankingType, int64_t pageIndex, NetCallBack callBack)
{
    Send(HeaderIDs::USER_RANKING_LIST, {{"RankType", int(rankingType)}, {"PageIndex", pageIndex}}, callBack,
         [rankingType](const Json& reply, UserRankingListCBData& result)
         {
             result.CountPerPage = reply.GetInt("RankingCountPerPage");
             result.TotalRankingCount = reply.GetLong("UserCount");
             EditUser().ExtractUserRankingData(rankingType, reply);
         },
         {.role = Role::Aside});
}

// ---- Inviting friends to the game

void HttpNetworkManager::FBLogin(int64_t facebookID, NetCallBack callBack)
{
    Send(HeaderIDs::FB_LOGIN, {{"FacebookID", facebookID}}, callBack, [](const Json&, FBLoginCBData&) {});
}

void HttpNetworkManager::FBInviteFriends(int64_t requestID, IDList inviteeIDList, NetCallBack callBack)
{
    Send(HeaderIDs::FB_INVITE_FRIENDS, {{"RequestID", requestID}, {"FBInviteeIDList", inviteeIDList}}, callBack,
         [](const Json& reply, FBInviteFriendsCBData& result)
         {
             result.InviteResCode = reply.GetInt("InviteResCode");
             if (Tells(reply, "FBInvitationList"))
                 EditUser().ExtractFBInvitationList(reply);
         });
}

void HttpNetworkManager::FBInvitationList(NetCallBack callBack)
{
    Send(HeaderIDs::FB_INVITE_LIST, {}, callBack,
         [](const Json& reply, FBInvitationListCBData&) { EditUser().ExtractFBInvitationList(reply); });
}

void HttpNetworkManager::DizedInvitationList(NetCallBack callBack)
{
    Send(HeaderIDs::DIZED_INVITE_LIST, {}, callBack, [](const Json&, CommonCBData&) {});
}

void HttpNetworkManager::DizedInviteFriends(const std::vector<std::string>& inviteFriendIDList,
                                            const std::vector<std::string>& inviteBlockFriendIDList,
                                            const std::vector<std::string>& inviteAlreadyFriendIDList,
                                            NetCallBack callBack)
{
    Send(HeaderIDs::DIZED_INVITE_FRIENDS,
         {{"DizedInviteFriendList", inviteFriendIDList},
          {"DizedInviteBlockList", inviteBlockFriendIDList},
          {"DizedInviteAlreadyList", inviteAlreadyFriendIDList}},
         callBack, [](const Json&, CommonCBData&) {});
}

// ---- Rewards for Facebook posts and watched advertisements

void HttpNetworkManager::FBBoastRewardReceive(int fbBoastID, int64_t conditionValue, NetCallBack callBack)
{
    Send(HeaderIDs::FB_BOAST_REWARD_RECEIVE, {{"FBBoastID", fbBoastID}, {"ConditionValue", conditionValue}}, callBack,
         OWN_CODE(FBBoastRewardReceiveCBData, ReceiveResCode));
}

void HttpNetworkManager::AdvertisementRewardInfo(NetCallBack callBack)
{
    Send(HeaderIDs::AD_REWARD_INFO, {}, callBack,
         [](const Json& reply, AdvertisementRewardInfoCBData& result)
         {
             result.RewardResCode = reply.GetInt("RewardResCode");
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor&)
                 {
                     if (result.RewardResCode == AdvertisementRewardInfoCBData::REWARD_SUCCESS)
                         user.ExtractADRewardData(reply);
                     user.ExtractNextADTime(reply);
                 });
         });
}

void HttpNetworkManager::AdvertisementRewardReceive(NetCallBack callBack)
{
    Send(HeaderIDs::AD_REWARD_RECEIVE, {}, callBack,
         [](const Json& reply, AdvertisementRewardReceiveCBData& result)
         {
             result.ReceiveResCode = reply.GetInt("ReceiveResCode");
             EditUser().ExtractNextADTime(reply);
         });
}

// ---- Device notifications of finished tasks

// Here the holding's name comes under another key than in every other reply.
void HttpNetworkManager::NotifyInfo(GLEnum::CompleteType notifyType, NetCallBack callBack)
{
    Send(HeaderIDs::NOTIFYINFO, {{"NotifyType", int(notifyType)}}, callBack,
         [notifyType](const Json& reply, NotifyInfoCBData&)
         {
             const int variable = reply.GetInt("NotifyVariable");
             if (variable == -1)
                 return NotifyMgr().EmptyNotifyData(notifyType);
             NotifyMgr().SetActionTime(notifyType, variable, reply.GetString("NotifyTerritoryName"),
                                       reply.GetString("NotifyEndTime"));
         });
}
