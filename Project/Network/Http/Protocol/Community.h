#pragma once
// The results of the requests about hero comments, rankings, invitations, rewards and notifications.

#include "Project/Network/Http/CommonCBData.h"

// The comments are in DM::Inst().HeroCommentData().
struct HeroCommentListCBData : CommonCBData
{
    // A page index that asks for the best liked comments instead of a page.
    static constexpr int64_t TOP_COMMENTS = -1;

    int CountPerPage = 0;
    int64_t CommentCount = 0;
};

struct HeroCommentCBData : CommonCBData
{
    enum Code : int
    {
        COMMENT_SUCCESS = 0,
        COMMENT_FAIL_INVALIDDATA = 1
    };

    int CommentResCode = 0;
};

struct HeroCommentDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_INVALIDDATA = 1
    };

    int DeleteResCode = 0;
};

struct HeroCommentActionCBData : CommonCBData
{
    enum Code : int
    {
        ACTION_SUCCESS = 0,
        ACTION_FAIL_INVALIDDATA = 1,
        ACTION_FAIL_ALREADY = 2,
        ACTION_FAIL_MYSELF = 3
    };

    int ActionResCode = 0;
};

// The ranking itself is in `UserInfoData`.
struct UserRankingListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t TotalRankingCount = 0;
};

struct FBLoginCBData : CommonCBData
{
};

struct FBInviteFriendsCBData : CommonCBData
{
    enum Code : int
    {
        INVITE_SUCCESS = 0,
        INVITE_FAIL_DAILYCOUNT = 1,
        INVITE_FAIL_NOT_LOGIN = 2
    };

    int InviteResCode = 0;
};

struct FBInvitationListCBData : CommonCBData
{
};

struct FBBoastRewardReceiveCBData : CommonCBData
{
    enum Code : int
    {
        RECEIVE_SUCCESS = 0,
        RECEIVE_FAIL_INVALID = 1,
        RECEIVE_FAIL_ALREADY = 2
    };

    int ReceiveResCode = 0;
};

struct AdvertisementRewardInfoCBData : CommonCBData
{
    enum Code : int
    {
        REWARD_SUCCESS = 0,
        REWARD_FAIL_COOLTIME = 1
    };

    int RewardResCode = 0;
};

struct AdvertisementRewardReceiveCBData : CommonCBData
{
    enum Code : int
    {
        RECEIVE_SUCCESS = 0,
        RECEIVE_FAIL_INVALID = 1 // too soon after the last reward
    };

    int ReceiveResCode = 0;
};

struct NotifyInfoCBData : CommonCBData
{
};
