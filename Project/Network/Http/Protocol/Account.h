#pragma once
// The results of the requests about the player's account, for example to sign in or to delete the account.

#include "Project/Network/Http/CommonCBData.h"

// One of the servers on which an account has a lord.
struct LoginServerData
{
    int ServerID = 0;
    std::string NickName;
    DateTime LastLoginTime;
};

struct LoginCBData : CommonCBData
{
    static constexpr int LOGIN_SUCCESS = 0;
    static constexpr int LOGIN_FAIL_ID = 1;
    static constexpr int LOGIN_FAIL_PW = 2;
    static constexpr int LOGIN_FAIL_NEWID = 3;
    static constexpr int LOGIN_FAIL_ALREADYEXIST = 4;
    static constexpr int LOGIN_FAIL_INVALIDDATA = 5;
    static constexpr int LOGIN_FAIL_LOGINSERVER = 10;
    static constexpr int LOGIN_FAIL_TOKEN = 11;
    static constexpr int LOGIN_FAIL_REG = 12;
    static constexpr int LOGIN_FAIL_PARAM = 13;
    static constexpr int LOGIN_FAIL_SERVER = 14;
    static constexpr int LOGIN_FAIL_BLOCK = 15;
    static constexpr int LOGIN_FAIL_EMPTY = 16;
    static constexpr int LOGIN_FAIL_APP = 17;
    static constexpr int LOGIN_MULTI_TYPE = 100;

    int LoginResCode = 0;
    // Copied from the request.
    int LoginServer = 0;
    // These two are set if `LoginResCode` is LOGIN_SUCCESS.
    std::string token;
    std::vector<GLEnum::LoginType> LoginTypeList;
    // Set if `LoginResCode` is LOGIN_MULTI_TYPE.
    std::vector<LoginServerData> LoginServerList;
};

struct LinkAccountIDCBData : CommonCBData
{
    static constexpr int LINK_SUCCESS = 0;
    static constexpr int LINK_FAIL_ALREADYEXIST = 1;
    static constexpr int LINK_FAIL_TOKEN = 2;
    static constexpr int LINK_FAIL_REG = 3;
    static constexpr int LINK_FAIL_PARAM = 4;
    static constexpr int LINK_FAIL_SERVER = 5;

    int LinkResCode = 0;
    // Copied from the request.
    GLEnum::LoginType LoginType = GLEnum::LoginType::None;
};

struct ChangeGameIDInfoCBData : CommonCBData
{
    static constexpr int CHANGE_SUCCESS = 0;
    static constexpr int CHANGE_FAIL_INVALIDDATA = 1;
    static constexpr int CHANGE_FAIL_SERVER = 2;

    int ChangeResCode = 0;
};

struct DeleteUserCBData : CommonCBData
{
};
