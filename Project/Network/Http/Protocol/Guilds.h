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
    enum Code : int
    {
        CREATE_SUCCESS = 0,
        CREATE_FAIL_INVALIDDATA = 1,
        CREATE_FAIL_ALREADYEXIST = 2,     // another guild has this name
        CREATE_FAIL_ALREADYREQUESTED = 3, // the player has applied to a guild
        CREATE_FAIL_ALREADYJOINED = 4,
        CREATE_FAIL_BANKRUPTCYUSER = 5, // the player was in a guild that recently went bankrupt
        CREATE_FAIL_INVALIDMARK = 6,
        CREATE_FAIL_DIACOUNT = 7,
        CREATE_FAIL_ABNORMAL = 99
    };

    int CreateResCode = 0;
};

struct GuildRequestJoinCBData : CommonCBData
{
    enum Code : int
    {
        JOIN_SUCCESS = 0,
        JOIN_FAIL_NOTEXIST = 1,
        JOIN_FAIL_MEMBERCOUNT = 2,      // the guild is full
        JOIN_FAIL_ALREADYREQUESTED = 3, // the player has applied to a guild
        JOIN_FAIL_ALREADYJOINED = 4,
        JOIN_FAIL_NOJOIN = 5, // the guild takes no new members
        JOIN_FAIL_INVITE = 6, // the guild has already invited the player
        JOIN_FAIL_BANKRUPTCYGUILD = 7,
        JOIN_FAIL_BANKRUPTCYUSER = 8, // the player was in a guild that recently went bankrupt
        JOIN_FAIL_ABNORMAL = 99
    };

    int JoinResCode = 0;
};

struct GuildCancelJoinCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDDATA = 1 // the player hasn't applied to a guild
    };

    int CancelResCode = 0;
};

struct GuildJoinApproveCBData : CommonCBData
{
    enum Code : int
    {
        APPROVE_SUCCESS = 0,
        APPROVE_FAIL_INVALIDDATA = 1,  // the other lord hasn't applied
        APPROVE_FAIL_MEMBERCOUNT = 2,  // the guild is full
        APPROVE_FAIL_INVALIDGUILD = 3, // the player lacks the right
        APPROVE_FAIL_ABNORMAL = 99
    };

    int ApproveResCode = 0;
};

struct GuildJoinRefuseCBData : CommonCBData
{
    enum Code : int
    {
        REFUSE_SUCCESS = 0,
        REFUSE_FAIL_INVALIDDATA = 1, // the other lord hasn't applied
        REFUSE_FAIL_INVALIDGUILD = 2 // the player lacks the right
    };

    int RefuseResCode = 0;
};

struct GuildLeaveCBData : CommonCBData
{
    enum Code : int
    {
        LEAVE_SUCCESS = 0,
        LEAVE_FAIL_INVALIDDATA = 1 // the player is in no guild
    };

    int LeaveResCode = 0;
};

struct GuildForceLeaveCBData : CommonCBData
{
    enum Code : int
    {
        FORCE_SUCCESS = 0,
        FORCE_FAIL_INVALIDDATA = 1, // not a member whom the player may expel
        FORCE_FAIL_INVALIDGUILD = 2 // the player lacks the right
    };

    int ForceResCode = 0;
};

struct GuildInviteMemberCBData : CommonCBData
{
    enum Code : int
    {
        INVITE_SUCCESS = 0,
        INVITE_FAIL_INVALIDUSER = 1,
        INVITE_FAIL_INVALIDGUILD = 2, // the player lacks the right
        INVITE_FAIL_ALREADYJOIN = 3,  // the other lord has applied to this guild
        INVITE_FAIL_ALREADYGUILD = 4, // the other lord is in a guild
        INVITE_FAIL_ALREADYUSER = 5,  // the other lord is already invited
        INVITE_FAIL_BANKRUPTCY = 6,
        INVITE_FAIL_BANKRUPTCYUSER = 7, // the other lord was in a guild that recently went bankrupt
        INVITE_FAIL_INVALID = 99
    };

    int InviteResCode = 0;
};

struct GuildInviteCancelCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        INVITE_FAIL_INVALIDGUILD = 1, // the player lacks the right
        INVITE_FAIL_INVALID = 2       // the other lord isn't invited
    };

    int CancelResCode = 0;
};

struct GuildInviteApproveCBData : CommonCBData
{
    enum Code : int
    {
        APPROVE_SUCCESS = 0,
        APPROVE_FAIL_INVALIDUSER = 1, // the player isn't invited
        APPROVE_FAIL_MEMBEROVER = 2,
        APPROVE_FAIL_ALREADYREQGUILD = 3, // the player has applied to another guild
        APPROVE_FAIL_ALREADYGUILD = 4,    // the player is in a guild
        APPROVE_FAIL_INVALID = 99
    };

    int ApproveResCode = 0;
};

struct GuildInviteRefuseCBData : CommonCBData
{
    enum Code : int
    {
        REFUSE_SUCCESS = 0,
        REFUSE_FAIL_INVITE = 1 // the player isn't invited
    };

    int RefuseResCode = 0;
};
