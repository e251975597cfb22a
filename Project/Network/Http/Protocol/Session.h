#pragma once
// The results of the requests that open a session and keep it alive.

#include "Project/Network/Http/CommonCBData.h"

struct LoginEventData;

// The reply also sets the inherited field `MarketURL`.
struct CreateSessionCBData : CommonCBData
{
    std::string LastClientVersion;
    int64_t LastNoticeID = 0;
};

struct CheckSessionCBData : CommonCBData
{
};

struct ServerTimeCBData : CommonCBData
{
    DateTime CurrServerTime;
};

struct UserInfoCBData : CommonCBData
{
};

struct LoginEventInfoCBData : CommonCBData
{
    enum Code : int
    {
        LOGIN_EVENT_ALREADY = 0, // the player was here earlier today
        LOGIN_EVENT_REWARD = 1
    };

    Ptr<::LoginEventData> LoginEventData;
    int InfoResCode = 0;
};

struct NewNoticeInfoCBData : CommonCBData
{
    enum Code : int
    {
        NOTICE_SUCCESS = 0,
        NOTICE_EMPTY = 1
    };

    int NoticeResCode = 0;
    std::string Title;
    std::string Contents;
    std::string NoticeURL;
};

struct CustomerMessageCBData : CommonCBData
{
    enum Code : int
    {
        SEND_SUCCESS = 0,
        SEND_FAIL_INVALID_NICKNAME = 1,
        SEND_FAIL_INVALID_CONTENTS = 2
    };

    int SendResCode = 0;
};
