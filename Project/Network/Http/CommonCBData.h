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
    static constexpr int SUCCESS = 0;
    static constexpr int SESSION_TIMEOUT = 1;
    static constexpr int CLIENT_VERSION = 2;
    static constexpr int CODEDATA_VERSION = 3;
    static constexpr int MAINTENANCE = 4;
    static constexpr int BANNED_USER = 10;
    static constexpr int FAIL = 99;
    static constexpr int PLANED_PROTOCOL = 100;
    static constexpr int UNDEFINED_PROTOCOL = 101;
    // Network failures. A callback gets FAIL for the first two, and SESSION_TIMEOUT for the third.
    static constexpr int NT_ERROR = -1;
    static constexpr int NT_TIMEOUT = -2;
    static constexpr int NT_UNAVAILABLE = -3;
    // A failure that needs no message, for example because the same request is pending or the player has signed out.
    static constexpr int NT_ALREADY = -4;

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
