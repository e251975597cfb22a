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
    static constexpr int SEND_SUCCESS = 0;
    static constexpr int SEND_FAIL_INVALIDGUILD = 1;
    static constexpr int SEND_FAIL_INVALIDDATA = 2;
    static constexpr int SEND_FAIL_BLOCK = 3;

    int SendResCode = 0;
};

struct GuildChangeDescCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDGUILD = 1;
    static constexpr int CHANGE_FAIL_INVALIDDATA = 2;

    int ChangeResCode = 0;
    std::string Description; // set on success
};

struct GuildChangeNoticeCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDGUILD = 1;
    static constexpr int CHANGE_FAIL_INVALIDDATA = 2;

    int ChangeResCode = 0;
};

struct GuildMasterDelegateCBData : CommonCBData
{
    static constexpr int DELEGATE_SUCCESS = 0;
    static constexpr int DELEGATE_FAIL_INVALIDGUILD = 1;
    static constexpr int DELEGATE_FAIL_INVALIDDATA = 2;

    int DelegateResCode = 0;
};

struct GuildResourceDonationCBData : CommonCBData
{
    static constexpr int DONATION_SUCCESS = 0;
    static constexpr int DONATION_FAIL_INVALIDDATA = 1;
    static constexpr int DONATION_FAIL_OVER = 2;
    static constexpr int DONATION_FAIL_RESOURCE = 3;
    static constexpr int DONATION_FAIL_INVALIDRES = 4;

    int DonationResCode = 0;
};

struct GuildAuthorityResignCBData : CommonCBData
{
    static constexpr int RESIGN_SUCCESS = 0;
    static constexpr int RESIGN_FAIL_INVALIDDATA = 1;

    int ResignResCode = 0;
};

struct GuildBuyMarkCBData : CommonCBData
{
    static constexpr int BUY_SUCCESS = 0;
    static constexpr int BUY_FAIL_INVALIDMARK = 1;
    static constexpr int BUY_FAIL_INVALIDGUILD = 2;
    static constexpr int BUY_FAIL_ALREADYMARK = 3;
    static constexpr int BUY_FAIL_GUILDDIA = 4;

    int BuyResCode = 0;
};

struct GuildChangeMarkCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDGUILD = 1;
    static constexpr int CHANGE_FAIL_UNABLEMARK = 2;
    static constexpr int CHANGE_FAIL_GUILDDIA = 3;

    int ChangeResCode = 0;
};

struct GuildChangeNameCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDGUILD = 1;
    static constexpr int CHANGE_FAIL_INVALIDDATA = 2;
    static constexpr int CHANGE_FAIL_ALREADYGUILD = 3;
    static constexpr int CHANGE_FAIL_GUILDDIA = 4;

    int ChangeResCode = 0;
};

struct GuildDeleteCBData : CommonCBData
{
    static constexpr int DELETE_SUCCESS = 0;
    static constexpr int DELETE_FAIL_INVALIDGUILD = 1;
    static constexpr int DELETE_FAIL_MEMBER = 2;

    int DeleteResCode = 0;
};

struct GuildAuthorityAppointCBData : CommonCBData
{
    static constexpr int APPOINT_SUCCESS = 0;
    static constexpr int APPOINT_FAIL_INVALIDDATA = 1;
    static constexpr int APPOINT_FAIL_INVALIDGUILD = 2;
    static constexpr int APPOINT_FAIL_INVALIDMEMBER = 3;

    int AppointResCode = 0;
};

struct GuildChangeJoinCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDGUILD = 1;

    int ChangeResCode = 0;
};

struct GuildAuthorityDismissCBData : CommonCBData
{
    static constexpr int DISMISS_SUCCESS = 0;
    static constexpr int DISMISS_FAIL_INVALIDGUILD = 1;
    static constexpr int DISMISS_FAIL_INVALIDMEMBER = 2;

    int DismissResCode = 0;
};

struct GuildBlockUserCBData : CommonCBData
{
    static constexpr int BLOCK_SUCCESS = 0;
    static constexpr int BLOCK_FAIL_INVALIDUSER = 1;
    static constexpr int BLOCK_FAIL_AUTH = 2;
    static constexpr int BLOCK_FAIL_LIMIT = 3;
    static constexpr int BLOCK_FAIL_MEMBER = 4;
    static constexpr int BLOCK_FAIL_ALREADY = 5;
    static constexpr int BLOCK_FAIL_LACKDIA = 6;
    static constexpr int BLOCK_FAIL_ABNORMAL = 99;

    int BlockResCode = 0;
    std::string BlockNickName;
};

struct GuildDeleteBlockUserCBData : CommonCBData
{
    static constexpr int BLOCK_DELETE_SUCCESS = 0;
    static constexpr int BLOCK_DELETE_FAIL_INVALID = 1;
    static constexpr int BLOCK_DELETE_FAIL_AUTH = 2;

    int DeleteResCode = 0;
    int64_t DeleteUserID = 0;
};

struct GuildBankruptcyCBData : CommonCBData
{
    static constexpr int BANKRUPTCY_SUCCESS = 0;
    static constexpr int BANKRUPTCY_FAIL_INVALIDGUILD = 1;
    static constexpr int BANKRUPTCY_FAIL_TERM = 2;
    static constexpr int BANKRUPTCY_FAIL_ALREADY = 3;
    static constexpr int BANKRUPTCY_FAIL_GUILDDIA = 4;

    int BankruptcyResCode = 0;
};
