#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Application.h"

// The result of a request, as its callback gets it. With SUCCESS it is a record of the request's own class, for example
// `cbData.As<LoginCBData>()`. With any other code it is a plain CommonCBData, whose ResMessage can be shown to the
// player.
struct CommonCBData
{
    // The codes in `ResCode`, which every reply has. Most requests also have codes of their own: their record's `Code`.
    enum Code : int
    {
        SUCCESS = 0,
        SESSION_TIMEOUT = 1,
        CLIENT_VERSION = 2,
        CODEDATA_VERSION = 3,
        MAINTENANCE = 4,
        BANNED_USER = 10,
        FAIL = 99,
        PLANED_PROTOCOL = 100, // the server will support this request from the time in `ResMessage` on
        UNDEFINED_PROTOCOL = 101,
        // Network failures. A callback gets FAIL for the first two, and SESSION_TIMEOUT for the third.
        NT_ERROR = -1,
        NT_TIMEOUT = -2,
        NT_UNAVAILABLE = -3,
        // A failure that needs no message, for example because the same request is pending or the player has signed
        // out.
        NT_ALREADY = -4
    };

    virtual ~CommonCBData() = default;

    int ResCode = SUCCESS;
    std::string ResMessage;
    // The server sends these two with the code CLIENT_VERSION.
    std::string ClientVersion;
    std::string MarketURL;
    // The server sends these three with the codes MAINTENANCE and BANNED_USER. `DurationTime` is in seconds.
    GLEnum::CommonState State{};
    DateTime StartTime;
    int64_t DurationTime = 0;
};

// The callback of a request. For a member void OnReply(const Ptr<CommonCBData>& cbData), write HANDLER(OnReply).
using NetCallBack = Handler<const Ptr<CommonCBData>&>;
