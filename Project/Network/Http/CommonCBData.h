#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Handler.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum/Application.h"

// How a request ended. With SUCCESS the record is of the request's own class, cbData.As<LoginCBData>(); with any other
// code it is just this, and ResMessage is ready to be shown.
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
    // Failures of the transport. A callback meets the first two as FAIL and the third as SESSION_TIMEOUT.
    static constexpr int NT_ERROR = -1;
    static constexpr int NT_TIMEOUT = -2;
    static constexpr int NT_UNAVAILABLE = -3;
    // The same request is still pending, so this one was not sent.
    static constexpr int NT_ALREADY = -4;

    virtual ~CommonCBData() = default;

    int ResCode = SUCCESS;
    std::string ResMessage;
    // With CLIENT_VERSION.
    std::string ClientVersion;
    std::string MarketURL;
    // With MAINTENANCE and BANNED_USER; the duration is in seconds.
    GLEnum::CommonState State{};
    DateTime StartTime;
    int64_t DurationTime = 0;
};

// HANDLER(OnReply), for a member void OnReply(const Ptr<CommonCBData>& cbData).
using NetCallBack = Handler<const Ptr<CommonCBData>&>;
