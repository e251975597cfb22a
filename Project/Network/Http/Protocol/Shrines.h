#pragma once
// The results of the requests about a shrine: its tax, its notices to the kingdom, its quests and its explorations.

#include "Project/Network/Http/CommonCBData.h"

struct SetShrineTaxRateCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDSHRINE = 1,
        CHANGE_FAIL_INVALIDRATE = 2,
        CHANGE_FAIL_TIME = 3
    };

    int ChangeResCode = 0;
};

struct SetShrineNoticeCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDSHRINE = 1,
        CHANGE_FAIL_INVALIDINPUT = 2,
        CHANGE_FAIL_DIAMOND = 3
    };

    int ChangeResCode = 0;
};

struct SetShrineMessageCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDSHRINE = 1,
        CHANGE_FAIL_INVALIDINPUT = 2,
        CHANGE_FAIL_DIAMOND = 3,
        CHANGE_FAIL_ALREADY = 4
    };

    int ChangeResCode = 0;
};

struct ShrineMessageDelayCBData : CommonCBData
{
    enum Code : int
    {
        DELAY_SUCCESS = 0,
        DELAY_FAIL_INVALIDSHRINE = 1,
        DELAY_FAIL_INVALIDINPUT = 2, // no promotion is running
        DELAY_FAIL_DIAMOND = 3
    };

    int DelayResCode = 0;
};

struct ShrineMessageDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_INVALIDSHRINE = 1
    };

    int DeleteResCode = 0;
};

struct ShrineMessageChangeCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDSHRINE = 1,
        CHANGE_FAIL_INVALIDINPUT = 2,
        CHANGE_FAIL_DIAMOND = 3,
        CHANGE_FAIL_NODATA = 4 // no promotion is running
    };

    int ChangeResCode = 0;
};

struct ShrineTradeTaxReceiveCBData : CommonCBData
{
    enum Code : int
    {
        RECV_SUCCESS = 0,
        RECV_FAIL_INVALIDSHRINE = 1,
        RECV_FAIL_INVALIDTARGET = 2
    };

    int ReceiveResCode = 0;
    int64_t TaxGoldCount = 0;
};

struct ShrineQuestProgressOrderCBData : CommonCBData
{
    enum Code : int
    {
        ORDER_SUCCESS = 0,
        ORDER_FAIL_INVAILDSHRINE = 1,
        ORDER_FAIL_INVAILDTARGET = 2
    };

    int QuestResCode = 0;
};

struct ShrineQuestProgressEndCBData : CommonCBData
{
    enum Code : int
    {
        END_SUCCESS = 0,
        END_FAIL_INVAILDSHRINE = 1,
        END_FAIL_INVAILDTARGET = 2, // no such quest, not fulfilled, or the lord lacks what it takes
        END_FAIL_TIMEOUT = 3,
        END_FAIL_DUPLICATEHERO = 4,
        END_FAIL_UNABLESHRINE = 5, // this reward can't be taken at a shrine
        END_FAIL_LACKSTORAGE = 6
    };

    int QuestResCode = 0;
    int64_t HiredLogID = 0;
};

struct ShrineExplorationInviteCBData : CommonCBData
{
    enum Code : int
    {
        INVITE_SUCCESS = 0,
        INVITE_FAIL_INVAILDSHRINE = 1,
        INVITE_FAIL_BEGINNER = 2,
        INVITE_FAIL_INVALIDFAMILY = 3,
        INVITE_FAIL_INVAILDEXPLORATION = 4,
        INVITE_FAIL_ALREADYEXPLORATION = 5,
        INVITE_FAIL_EXPLORATIONCOOLTIME = 6,
        INVITE_FAIL_DUPLICATEUSER = 7, // the invited lord has already lent a hero
        INVITE_FAIL_INVITECOOLTIME = 8,
        INVITE_FAIL_FULLMEMBER = 9
    };

    int InviteResCode = 0;
};

struct ShrineExpInvitationApproveCBData : CommonCBData
{
    enum Code : int
    {
        APPROVE_SUCCESS = 0,
        APPROVE_FAIL_INVALIDSHRINE = 1,
        APPROVE_FAIL_INVALIDINVITE = 2,
        APPROVE_FAIL_BEGINNER = 3,
        APPROVE_FAIL_INVALIDEXPLORATION = 4,
        APPROVE_FAIL_ALREADYEXPLORATION = 5,
        APPROVE_FAIL_ALREADYAPPROVE = 6,
        APPROVE_FAIL_MAXMEMBER = 7,
        APPROVE_FAIL_UNABLEMOVE = 8,
        APPROVE_FAIL_ARMCORP = 9, // the hero leads units
        APPROVE_FAIL_EXPLORECOOLTIME = 10
    };

    int ApproveResCode = 0;
    // Both are copied from the request.
    int64_t HiredID = 0;
    bool IsApproveFlag = false;
};

struct ShrineExpMemberDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_INVALIDSHRINE = 1,
        DELETE_FAIL_INVALIDEXPLORATION = 2,
        DELETE_FAIL_NOTMEMBER = 3,
        DELETE_FAIL_ALREADYEXPLORATION = 4
    };

    int DeleteResCode = 0;
};

struct ShrineExplorationStartCBData : CommonCBData
{
    enum Code : int
    {
        START_SUCCESS = 0,
        START_FAIL_INVALIDSHRINE = 1,
        START_FAIL_REQUIREEXPLORATION = 2,
        START_FAIL_INVALIDEXPLORATION = 3,
        START_FAIL_ALREADYEXPLORATION = 4,
        START_FAIL_EXPLORATIONCOOLTIME = 5,
        START_FAIL_LEADER = 6,
        START_FAIL_OVERMEMBER = 7,
        START_FAIL_STARTCOOLTIME = 8
    };

    int StartResCode = 0;
    DateTime EndTime;
};

struct ShrineExplorationRewardCBData : CommonCBData
{
    enum Code : int
    {
        REWARD_SUCCESS = 0,
        REWARD_FAIL_TIME = 1,
        REWARD_FAIL_INVALID = 2
    };

    int RewardResCode = 0;
};

struct ShrineExplorationCancelCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDSHRINE = 1,
        CANCEL_FAIL_INVALIDTARGET = 2,
        CANCEL_FAIL_INVALIDEXPLORATION = 3,
        CANCEL_FAIL_ALREADYSTART = 4
    };

    int CancelResCode = 0;
};

struct ShrineExpMemberChoiceCBData : CommonCBData
{
    enum Code : int
    {
        CHOICE_SUCCESS = 0,
        CHOICE_FAIL_INVALIDSHRINE = 1,
        CHOICE_FAIL_INVALIDEXPLORATION = 2,
        CHOICE_FAIL_ALREADYEXPLORATION = 3,
        CHOICE_FAIL_INVALIDMEMBER = 4
    };

    int ChoiceResCode = 0;
};
