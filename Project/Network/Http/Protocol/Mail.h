#pragma once
// The results of the mailbox's requests.

#include "Project/Network/Http/CommonCBData.h"

struct MessageCountCBData : CommonCBData
{
};

struct MessageListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t TotalMessageCount = 0;
};

struct MessageDetailInfoCBData : CommonCBData
{
};

struct MessageGiftCBData : CommonCBData
{
    enum Code : int
    {
        GIFT_SUCCESS = 0,
        GIFT_FAIL_ALREADY = 1,
        GIFT_FAIL_INVALID = 2,
        GIFT_FAIL_INVALIDSHRINE = 3, // the player no longer has the shrine
        GIFT_FAIL_DUPLICATEHERO = 4,
        GIFT_FAIL_RECEVEDSHRINE = 5, // this gift can't be taken at a shrine
        GIFT_FAIL_LACKSTORAGE = 6,
        GIFT_FAIL_UNABLEHIREHERO = 7
    };

    int GiftResCode = 0;
    int64_t HiredLogID = 0;
    // Whether the gift is a hero that the player has not had before.
    bool IsNewHero = false;
};

struct MessageGiftResellCBData : CommonCBData
{
    enum Code : int
    {
        RESELL_SUCCESS = 0,
        RESELL_FAIL_NOREWARD = 1,
        RESELL_FAIL_ALREADY = 2,
        RESELL_FAIL_CANTSELL = 3 // the player doesn't have this hero yet
    };

    int ResellResCode = 0;
};

// This struct is empty, because the battle log from the reply is stored in `DM`.
struct MessageBattleLogInfoCBData : CommonCBData
{
};

struct MessageSendCBData : CommonCBData
{
    enum Code : int
    {
        SEND_SUCCESS = 0,
        SEND_FAIL_INVALID_NICKNAME = 1,
        SEND_FAIL_INVALID_CONTENTS = 2,
        SEND_FAIL_BLOCK = 3
    };

    int SendResCode = 0;
};

struct MessageDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_INVALID = 1 // one of the mails still contains a gift
    };

    int DeleteResCode = 0;
};

struct MessageKeepListCBData : CommonCBData
{
};

struct MessageKeepCBData : CommonCBData
{
    enum Code : int
    {
        KEEP_SUCCESS = 0,
        KEEP_FAIL_MAXCOUNT = 1,
        KEEP_FAIL_INVALID = 2
    };

    int KeepResCode = 0;
};

struct MessageForwardingCBData : CommonCBData
{
    enum Code : int
    {
        FORWARD_SUCCESS = 0,
        FORWARD_FAIL_INVALID_TARGET = 1,
        FORWARD_FAIL_INVALID_MESSAGE = 2,
        FORWARD_FAIL_UNABLE = 3
    };

    int ForwardingResCode = 0;
};
