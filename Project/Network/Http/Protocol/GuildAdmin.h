#pragma once
// The results of the requests to manage the player's guild or to donate to it.

#include "Project/Network/Http/CommonCBData.h"

#include <optional>
#include <vector>

struct BlockUserData;

struct GuildBlockUserListCBData : CommonCBData
{
    // Nothing (not an empty list) if the player has no guild.
    std::optional<std::vector<Ptr<BlockUserData>>> BlockUserList;
};

struct GuildMessageSendCBData : CommonCBData
{
    enum Code : int
    {
        SEND_SUCCESS = 0,
        SEND_FAIL_INVALIDGUILD = 1, // not the player's guild
        SEND_FAIL_INVALIDDATA = 2,
        SEND_FAIL_BLOCK = 3
    };

    int SendResCode = 0;
};

struct GuildChangeDescCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDGUILD = 1, // the player lacks the right
        CHANGE_FAIL_INVALIDDATA = 2
    };

    int ChangeResCode = 0;
    std::string Description; // set on success
};

struct GuildChangeNoticeCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDGUILD = 1, // the player lacks the right
        CHANGE_FAIL_INVALIDDATA = 2
    };

    int ChangeResCode = 0;
};

struct GuildMasterDelegateCBData : CommonCBData
{
    enum Code : int
    {
        DELEGATE_SUCCESS = 0,
        DELEGATE_FAIL_INVALIDGUILD = 1, // the player isn't the guild's master
        DELEGATE_FAIL_INVALIDDATA = 2   // not another member of the guild
    };

    int DelegateResCode = 0;
};

struct GuildResourceDonationCBData : CommonCBData
{
    enum Code : int
    {
        DONATION_SUCCESS = 0,
        DONATION_FAIL_INVALIDDATA = 1, // the player is in no guild, or has lost the current shrine
        DONATION_FAIL_OVER = 2,        // over the daily limit, or more diamonds in total than the player has VIP points
        DONATION_FAIL_RESOURCE = 3,
        DONATION_FAIL_INVALIDRES = 4
    };

    int DonationResCode = 0;
};

struct GuildAuthorityResignCBData : CommonCBData
{
    enum Code : int
    {
        RESIGN_SUCCESS = 0,
        RESIGN_FAIL_INVALIDDATA = 1 // the player has no office to resign
    };

    int ResignResCode = 0;
};

struct GuildBuyMarkCBData : CommonCBData
{
    enum Code : int
    {
        BUY_SUCCESS = 0,
        BUY_FAIL_INVALIDMARK = 1,
        BUY_FAIL_INVALIDGUILD = 2, // the player lacks the right
        BUY_FAIL_ALREADYMARK = 3,
        BUY_FAIL_GUILDDIA = 4
    };

    int BuyResCode = 0;
};

struct GuildChangeMarkCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDGUILD = 1, // the player lacks the right
        CHANGE_FAIL_UNABLEMARK = 2,   // not bought, or already the guild's mark
        CHANGE_FAIL_GUILDDIA = 3
    };

    int ChangeResCode = 0;
};

struct GuildChangeNameCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDGUILD = 1, // the player lacks the right
        CHANGE_FAIL_INVALIDDATA = 2,
        CHANGE_FAIL_ALREADYGUILD = 3, // another guild has this name
        CHANGE_FAIL_GUILDDIA = 4
    };

    int ChangeResCode = 0;
};

struct GuildDeleteCBData : CommonCBData
{
    enum Code : int
    {
        DELETE_SUCCESS = 0,
        DELETE_FAIL_INVALIDGUILD = 1, // the player isn't the guild's master
        DELETE_FAIL_MEMBER = 2        // the guild has other members
    };

    int DeleteResCode = 0;
};

struct GuildAuthorityAppointCBData : CommonCBData
{
    enum Code : int
    {
        APPOINT_SUCCESS = 0,
        APPOINT_FAIL_INVALIDDATA = 1,  // for example double quotes in the name of the office
        APPOINT_FAIL_INVALIDGUILD = 2, // the player lacks the right
        APPOINT_FAIL_INVALIDMEMBER = 3
    };

    int AppointResCode = 0;
};

struct GuildChangeJoinCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDGUILD = 1 // the player lacks the right
    };

    int ChangeResCode = 0;
};

struct GuildAuthorityDismissCBData : CommonCBData
{
    enum Code : int
    {
        DISMISS_SUCCESS = 0,
        DISMISS_FAIL_INVALIDGUILD = 1, // the player lacks the right
        DISMISS_FAIL_INVALIDMEMBER = 2
    };

    int DismissResCode = 0;
};

struct GuildBlockUserCBData : CommonCBData
{
    enum Code : int
    {
        BLOCK_SUCCESS = 0,
        BLOCK_FAIL_INVALIDUSER = 1,
        BLOCK_FAIL_AUTH = 2,
        BLOCK_FAIL_LIMIT = 3,
        BLOCK_FAIL_MEMBER = 4,
        BLOCK_FAIL_ALREADY = 5,
        BLOCK_FAIL_LACKDIA = 6,
        BLOCK_FAIL_ABNORMAL = 99
    };

    int BlockResCode = 0;
    std::string BlockNickName;
};

struct GuildDeleteBlockUserCBData : CommonCBData
{
    enum Code : int
    {
        BLOCK_DELETE_SUCCESS = 0,
        BLOCK_DELETE_FAIL_INVALID = 1,
        BLOCK_DELETE_FAIL_AUTH = 2
    };

    int DeleteResCode = 0;
    int64_t DeleteUserID = 0;
};

struct GuildBankruptcyCBData : CommonCBData
{
    enum Code : int
    {
        BANKRUPTCY_SUCCESS = 0,
        BANKRUPTCY_FAIL_INVALIDGUILD = 1, // the player isn't the guild's master
        BANKRUPTCY_FAIL_TERM = 2,         // too soon after the guild's founding or its last bankruptcy
        BANKRUPTCY_FAIL_ALREADY = 3,
        BANKRUPTCY_FAIL_GUILDDIA = 4
    };

    int BankruptcyResCode = 0;
};
