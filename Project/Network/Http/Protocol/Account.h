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
    enum Code : int
    {
        LOGIN_SUCCESS = 0,
        LOGIN_FAIL_ID = 1, // an unknown ID: signing in once more, with the same password, opens an account
        LOGIN_FAIL_PW = 2,
        LOGIN_FAIL_NEWID = 3, // the server is full and takes no new lord
        LOGIN_FAIL_ALREADYEXIST = 4,
        LOGIN_FAIL_INVALIDDATA = 5,
        LOGIN_FAIL_LOGINSERVER = 10, // the server that the player chose is closed, or not in the list
        LOGIN_FAIL_TOKEN = 11,
        LOGIN_FAIL_REG = 12,
        LOGIN_FAIL_PARAM = 13,
        // These four come from Dized, a service to sign in with: it is down, has blocked the user, doesn't know the
        // user, or doesn't know this game.
        LOGIN_FAIL_SERVER = 14,
        LOGIN_FAIL_BLOCK = 15,
        LOGIN_FAIL_EMPTY = 16,
        LOGIN_FAIL_APP = 17,
        LOGIN_MULTI_TYPE = 100 // no refusal: the player must choose which lord to play
    };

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
    enum Code : int
    {
        LINK_SUCCESS = 0,
        LINK_FAIL_ALREADYEXIST = 1,
        LINK_FAIL_TOKEN = 2,
        LINK_FAIL_REG = 3, // the account is already linked to another ID of this kind
        LINK_FAIL_PARAM = 4,
        LINK_FAIL_SERVER = 5
    };

    int LinkResCode = 0;
    // Copied from the request.
    GLEnum::LoginType LoginType = GLEnum::LoginType::None;
};

struct ChangeGameIDInfoCBData : CommonCBData
{
    enum Code : int
    {
        CHANGE_SUCCESS = 0,
        CHANGE_FAIL_INVALIDDATA = 1,
        CHANGE_FAIL_SERVER = 2
    };

    int ChangeResCode = 0;
};

struct DeleteUserCBData : CommonCBData
{
};
