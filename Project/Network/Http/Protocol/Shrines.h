#pragma once
// The results of the requests about a shrine: its tax, its notices to the kingdom, its quests and its explorations.

#include "Project/Network/Http/CommonCBData.h"

struct SetShrineTaxRateCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDSHRINE = 1;
    static constexpr int CHANGE_FAIL_INVALIDRATE = 2;
    static constexpr int CHANGE_FAIL_TIME = 3;

    int ChangeResCode = 0;
};

struct SetShrineNoticeCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDSHRINE = 1;
    static constexpr int CHANGE_FAIL_INVALIDINPUT = 2;
    static constexpr int CHANGE_FAIL_DIAMOND = 3;

    int ChangeResCode = 0;
};

struct SetShrineMessageCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDSHRINE = 1;
    static constexpr int CHANGE_FAIL_INVALIDINPUT = 2;
    static constexpr int CHANGE_FAIL_DIAMOND = 3;
    static constexpr int CHANGE_FAIL_ALREADY = 4;

    int ChangeResCode = 0;
};

struct ShrineMessageDelayCBData : CommonCBData
{
    static constexpr int DELAY_SUCCESS = 0;
    static constexpr int DELAY_FAIL_INVALIDSHRINE = 1;
    static constexpr int DELAY_FAIL_INVALIDINPUT = 2;
    static constexpr int DELAY_FAIL_DIAMOND = 3;

    int DelayResCode = 0;
};

struct ShrineMessageDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_INVALIDSHRINE = 1;

    int DeleteResCode = 0;
};

struct ShrineMessageChangeCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDSHRINE = 1;
    static constexpr int CHANGE_FAIL_INVALIDINPUT = 2;
    static constexpr int CHANGE_FAIL_DIAMOND = 3;
    static constexpr int CHANGE_FAIL_NODATA = 4;

    int ChangeResCode = 0;
};

struct ShrineTradeTaxReceiveCBData : CommonCBData
{
    static constexpr int RECV_SUCCESS = 0;
    static constexpr int RECV_FAIL_INVALIDSHRINE = 1;
    static constexpr int RECV_FAIL_INVALIDTARGET = 2;

    int ReceiveResCode = 0;
    int64_t TaxGoldCount = 0;
};

struct ShrineQuestProgressOrderCBData : CommonCBData
{
    static constexpr int ORDER_SUCCESS = 0;
    static constexpr int ORDER_FAIL_INVAILDSHRINE = 1;
    static constexpr int ORDER_FAIL_INVAILDTARGET = 2;

    int QuestResCode = 0;
};

struct ShrineQuestProgressEndCBData : CommonCBData
{
    static constexpr int END_SUCCESS = 0;
    static constexpr int END_FAIL_INVAILDSHRINE = 1;
    static constexpr int END_FAIL_INVAILDTARGET = 2;
    static constexpr int END_FAIL_TIMEOUT = 3;
    static constexpr int END_FAIL_DUPLICATEHERO = 4;
    static constexpr int END_FAIL_UNABLESHRINE = 5;
    static constexpr int END_FAIL_LACKSTORAGE = 6;

    int QuestResCode = 0;
    int64_t HiredLogID = 0;
};

struct ShrineExplorationInviteCBData : CommonCBData
{
    static constexpr int INVITE_SUCCESS = 0;
    static constexpr int INVITE_FAIL_INVAILDSHRINE = 1;
    static constexpr int INVITE_FAIL_BEGINNER = 2;
    static constexpr int INVITE_FAIL_INVALIDFAMILY = 3;
    static constexpr int INVITE_FAIL_INVAILDEXPLORATION = 4;
    static constexpr int INVITE_FAIL_ALREADYEXPLORATION = 5;
    static constexpr int INVITE_FAIL_EXPLORATIONCOOLTIME = 6;
    static constexpr int INVITE_FAIL_DUPLICATEUSER = 7;
    static constexpr int INVITE_FAIL_INVITECOOLTIME = 8;
    static constexpr int INVITE_FAIL_FULLMEMBER = 9;

    int InviteResCode = 0;
};

struct ShrineExpInvitationApproveCBData : CommonCBData
{
    static constexpr int APPROVE_SUCCESS = 0;
    static constexpr int APPROVE_FAIL_INVALIDSHRINE = 1;
    static constexpr int APPROVE_FAIL_INVALIDINVITE = 2;
    static constexpr int APPROVE_FAIL_BEGINNER = 3;
    static constexpr int APPROVE_FAIL_INVALIDEXPLORATION = 4;
    static constexpr int APPROVE_FAIL_ALREADYEXPLORATION = 5;
    static constexpr int APPROVE_FAIL_ALREADYAPPROVE = 6;
    static constexpr int APPROVE_FAIL_MAXMEMBER = 7;
    static constexpr int APPROVE_FAIL_UNABLEMOVE = 8;
    static constexpr int APPROVE_FAIL_ARMCORP = 9;
    static constexpr int APPROVE_FAIL_EXPLORECOOLTIME = 10;

    int ApproveResCode = 0;
    // Both are copied from the request.
    int64_t HiredID = 0;
    bool IsApproveFlag = false;
};

struct ShrineExpMemberDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_INVALIDSHRINE = 1;
    static constexpr int DELETE_FAIL_INVALIDEXPLORATION = 2;
    static constexpr int DELETE_FAIL_NOTMEMBER = 3;
    static constexpr int DELETE_FAIL_ALREADYEXPLORATION = 4;

    int DeleteResCode = 0;
};

struct ShrineExplorationStartCBData : CommonCBData
{
    static constexpr int START_SUCCESS = 0;
    static constexpr int START_FAIL_INVALIDSHRINE = 1;
    static constexpr int START_FAIL_REQUIREEXPLORATION = 2;
    static constexpr int START_FAIL_INVALIDEXPLORATION = 3;
    static constexpr int START_FAIL_ALREADYEXPLORATION = 4;
    static constexpr int START_FAIL_EXPLORATIONCOOLTIME = 5;
    static constexpr int START_FAIL_LEADER = 6;
    static constexpr int START_FAIL_OVERMEMBER = 7;
    static constexpr int START_FAIL_STARTCOOLTIME = 8;

    int StartResCode = 0;
    DateTime EndTime;
};

struct ShrineExplorationRewardCBData : CommonCBData
{
    static constexpr int REWARD_SUCCESS = 0;
    static constexpr int REWARD_FAIL_TIME = 1;
    static constexpr int REWARD_FAIL_INVALID = 2;

    int RewardResCode = 0;
};

struct ShrineExplorationCancelCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDSHRINE = 1;
    static constexpr int CANCEL_FAIL_INVALIDTARGET = 2;
    static constexpr int CANCEL_FAIL_INVALIDEXPLORATION = 3;
    static constexpr int CANCEL_FAIL_ALREADYSTART = 4;

    int CancelResCode = 0;
};

struct ShrineExpMemberChoiceCBData : CommonCBData
{
    static constexpr int CHOICE_SUCCESS = 0;
    static constexpr int CHOICE_FAIL_INVALIDSHRINE = 1;
    static constexpr int CHOICE_FAIL_INVALIDEXPLORATION = 2;
    static constexpr int CHOICE_FAIL_ALREADYEXPLORATION = 3;
    static constexpr int CHOICE_FAIL_INVALIDMEMBER = 4;

    int ChoiceResCode = 0;
};
