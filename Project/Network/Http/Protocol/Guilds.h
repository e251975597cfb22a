#pragma once
// The results of the requests that list guilds and their members, and of those about joining and leaving a guild. The
// lists themselves are in `GuildData`.

#include "Project/Network/Http/CommonCBData.h"

struct GuildListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t GuildCount = 0;
};

struct MyGuildInfoCBData : CommonCBData
{
    // Whether this reply shows that the player has joined a guild, left it, or moved to another one.
    bool GuildIDChange = false;
};

struct GuildMemberListCBData : CommonCBData
{
    int CountPerPage = 0;
    int MemberCount = 0;
};

using GuildMemberMgrListCBData = GuildMemberListCBData;

struct GuildRequestListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t GuildRequestCount = 0;
};

struct GuildInvitationListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t GuildInvitationCount = 0;
};

struct CreateGuildCBData : CommonCBData
{
    static constexpr int CREATE_SUCCESS = 0;
    static constexpr int CREATE_FAIL_INVALIDDATA = 1;
    static constexpr int CREATE_FAIL_ALREADYEXIST = 2;
    static constexpr int CREATE_FAIL_ALREADYREQUESTED = 3;
    static constexpr int CREATE_FAIL_ALREADYJOINED = 4;
    static constexpr int CREATE_FAIL_BANKRUPTCYUSER = 5;
    static constexpr int CREATE_FAIL_INVALIDMARK = 6;
    static constexpr int CREATE_FAIL_DIACOUNT = 7;
    static constexpr int CREATE_FAIL_ABNORMAL = 99;

    int CreateResCode = 0;
};

struct GuildRequestJoinCBData : CommonCBData
{
    static constexpr int JOIN_SUCCESS = 0;
    static constexpr int JOIN_FAIL_NOTEXIST = 1;
    static constexpr int JOIN_FAIL_MEMBERCOUNT = 2;
    static constexpr int JOIN_FAIL_ALREADYREQUESTED = 3;
    static constexpr int JOIN_FAIL_ALREADYJOINED = 4;
    static constexpr int JOIN_FAIL_NOJOIN = 5;
    static constexpr int JOIN_FAIL_INVITE = 6;
    static constexpr int JOIN_FAIL_BANKRUPTCYGUILD = 7;
    static constexpr int JOIN_FAIL_BANKRUPTCYUSER = 8;
    static constexpr int JOIN_FAIL_ABNORMAL = 99;

    int JoinResCode = 0;
};

struct GuildCancelJoinCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDDATA = 1;

    int CancelResCode = 0;
};

struct GuildJoinApproveCBData : CommonCBData
{
    static constexpr int APPROVE_SUCCESS = 0;
    static constexpr int APPROVE_FAIL_INVALIDDATA = 1;
    static constexpr int APPROVE_FAIL_MEMBERCOUNT = 2;
    static constexpr int APPROVE_FAIL_INVALIDGUILD = 3;
    static constexpr int APPROVE_FAIL_ABNORMAL = 99;

    int ApproveResCode = 0;
};

struct GuildJoinRefuseCBData : CommonCBData
{
    static constexpr int REFUSE_SUCCESS = 0;
    static constexpr int REFUSE_FAIL_INVALIDDATA = 1;
    static constexpr int REFUSE_FAIL_INVALIDGUILD = 2;

    int RefuseResCode = 0;
};

struct GuildLeaveCBData : CommonCBData
{
    static constexpr int LEAVE_SUCCESS = 0;
    static constexpr int LEAVE_FAIL_INVALIDDATA = 1;

    int LeaveResCode = 0;
};

struct GuildForceLeaveCBData : CommonCBData
{
    static constexpr int FORCE_SUCCESS = 0;
    static constexpr int FORCE_FAIL_INVALIDDATA = 1;
    static constexpr int FORCE_FAIL_INVALIDGUILD = 2;

    int ForceResCode = 0;
};

struct GuildInviteMemberCBData : CommonCBData
{
    static constexpr int INVITE_SUCCESS = 0;
    static constexpr int INVITE_FAIL_INVALIDUSER = 1;
    static constexpr int INVITE_FAIL_INVALIDGUILD = 2;
    static constexpr int INVITE_FAIL_ALREADYJOIN = 3;
    static constexpr int INVITE_FAIL_ALREADYGUILD = 4;
    static constexpr int INVITE_FAIL_ALREADYUSER = 5;
    static constexpr int INVITE_FAIL_BANKRUPTCY = 6;
    static constexpr int INVITE_FAIL_BANKRUPTCYUSER = 7;
    static constexpr int INVITE_FAIL_INVALID = 99;

    int InviteResCode = 0;
};

struct GuildInviteCancelCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int INVITE_FAIL_INVALIDGUILD = 1;
    static constexpr int INVITE_FAIL_INVALID = 2;

    int CancelResCode = 0;
};

struct GuildInviteApproveCBData : CommonCBData
{
    static constexpr int APPROVE_SUCCESS = 0;
    static constexpr int APPROVE_FAIL_INVALIDUSER = 1;
    static constexpr int APPROVE_FAIL_MEMBEROVER = 2;
    static constexpr int APPROVE_FAIL_ALREADYREQGUILD = 3;
    static constexpr int APPROVE_FAIL_ALREADYGUILD = 4;
    static constexpr int APPROVE_FAIL_INVALID = 99;

    int ApproveResCode = 0;
};

struct GuildInviteRefuseCBData : CommonCBData
{
    static constexpr int REFUSE_SUCCESS = 0;
    static constexpr int REFUSE_FAIL_INVITE = 1;

    int RefuseResCode = 0;
};
