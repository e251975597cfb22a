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
    static constexpr int GIFT_SUCCESS = 0;
    static constexpr int GIFT_FAIL_ALREADY = 1;
    static constexpr int GIFT_FAIL_INVALID = 2;
    static constexpr int GIFT_FAIL_INVALIDSHRINE = 3;
    static constexpr int GIFT_FAIL_DUPLICATEHERO = 4;
    static constexpr int GIFT_FAIL_RECEVEDSHRINE = 5;
    static constexpr int GIFT_FAIL_LACKSTORAGE = 6;
    static constexpr int GIFT_FAIL_UNABLEHIREHERO = 7;

    int GiftResCode = 0;
    int64_t HiredLogID = 0;
    // Whether the gift is a hero that the player has not had before.
    bool IsNewHero = false;
};

struct MessageGiftResellCBData : CommonCBData
{
    static constexpr int RESELL_SUCCESS = 0;
    static constexpr int RESELL_FAIL_NOREWARD = 1;
    static constexpr int RESELL_FAIL_ALREADY = 2;
    static constexpr int RESELL_FAIL_CANTSELL = 3;

    int ResellResCode = 0;
};

// This struct is empty, because the battle log from the reply is stored in `DM`.
struct MessageBattleLogInfoCBData : CommonCBData
{
};

struct MessageSendCBData : CommonCBData
{
    static constexpr int SEND_SUCCESS = 0;
    static constexpr int SEND_FAIL_INVALID_NICKNAME = 1;
    static constexpr int SEND_FAIL_INVALID_CONTENTS = 2;
    static constexpr int SEND_FAIL_BLOCK = 3;

    int SendResCode = 0;
};

struct MessageDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_INVALID = 1;

    int DeleteResCode = 0;
};

struct MessageKeepListCBData : CommonCBData
{
};

struct MessageKeepCBData : CommonCBData
{
    static constexpr int KEEP_SUCCESS = 0;
    static constexpr int KEEP_FAIL_MAXCOUNT = 1;
    static constexpr int KEEP_FAIL_INVALID = 2;

    int KeepResCode = 0;
};

struct MessageForwardingCBData : CommonCBData
{
    static constexpr int FORWARD_SUCCESS = 0;
    static constexpr int FORWARD_FAIL_INVALID_TARGET = 1;
    static constexpr int FORWARD_FAIL_INVALID_MESSAGE = 2;
    static constexpr int FORWARD_FAIL_UNABLE = 3;

    int ForwardingResCode = 0;
};
