#include "Project/Network/Http/Failures.h"

#include "Engine/Core/Text.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Net/HttpClient.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Edit.h"
#include "Project/Data/JStruct.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace Failures
{
namespace
{
using enum Message;

constexpr int LONGEST_REPORTED_TEXT = 500;

Ptr<CommonCBData> Result(int resCode, std::string message)
{
    const auto result = MakePtr<CommonCBData>();
    result->ResCode = resCode;
    result->ResMessage = std::move(message);
    return result;
}

Ptr<CommonCBData> ReadStatus(const HttpRequest& request)
{
    switch (request.status)
    {
    case 200:
    case 304: return nullptr;
    case 404:
    case 405:
    case 500: return Result(CommonCBData::FAIL, request.reason);
    case 503: return Result(CommonCBData::NT_UNAVAILABLE, request.reason);
    default: return Result(CommonCBData::NT_ERROR, request.reason);
    }
}

Ptr<CommonCBData> ReadState(const HttpRequest& request)
{
    switch (request.state)
    {
    case HttpState::Finished: return ReadStatus(request);
    case HttpState::Aborted: return Result(CommonCBData::NT_ERROR, "Request Aborted!");
    case HttpState::ConnectionTimedOut: return Result(CommonCBData::NT_TIMEOUT, "Connection Timed Out!");
    case HttpState::TimedOut: return Result(CommonCBData::NT_TIMEOUT, "Processing the request Timed Out!");
    default:
        return Result(CommonCBData::NT_ERROR, request.error.empty() ? "Request Finished with Error!" : request.error);
    }
}

// Callbacks don't handle network codes such as `NT_TIMEOUT`, so this replaces them with common codes.
Ptr<CommonCBData> ProcessWWWError(const CommonCBData& failure)
{
    Log::Warning("ProtocolBase::ProcessWWWError(): " + failure.ResMessage);
    switch (failure.ResCode)
    {
    case CommonCBData::NT_UNAVAILABLE: return Result(CommonCBData::SESSION_TIMEOUT, Words(NTMSG_ErrorService));
    case CommonCBData::NT_TIMEOUT: return Result(CommonCBData::FAIL, Words(NTMSG_ErrorTimeout));
    case CommonCBData::NT_ERROR: return Result(CommonCBData::FAIL, Words(NTMSG_ErrorNetwork, failure.ResMessage));
    default: return Result(CommonCBData::FAIL, Words(NTMSG_ErrorServer));
    }
}

std::string MessageOf(const CommonCBData& failure)
{
    switch (failure.ResCode)
    {
    case CommonCBData::SESSION_TIMEOUT: return Words(NTMSG_ErrorSession);
    case CommonCBData::CLIENT_VERSION: return Words(NTMSG_ErrorClientVersion);
    case CommonCBData::CODEDATA_VERSION: return Words(NTMSG_ErrorCodeDataVersion);
    case CommonCBData::BANNED_USER:
        if (failure.State != GLEnum::CommonState::BannedUserTemporary)
            return Words(NTMSG_ErrorBannedUser_Permanent);
        return Words(NTMSG_ErrorBannedUser_Temporary, failure.StartTime.ToString(),
                     failure.StartTime.AddSeconds(double(failure.DurationTime)).ToString());
    case CommonCBData::FAIL:
    case CommonCBData::UNDEFINED_PROTOCOL: return Words(NTMSG_ErrorServer);
    case CommonCBData::PLANED_PROTOCOL:
        return Words(NTMSG_ErrorNotReadyFunction,
                     TimeMgr().DateTimeShortString(TimeManager::ParseExact(failure.ResMessage)));
    default: return failure.ResMessage;
    }
}

Ptr<CommonCBData> ProcessServerError(Ptr<CommonCBData> failure)
{
    Log::Warning("ProtocolBase::ProcessServerError(): " + std::to_string(failure->ResCode) + " " + failure->ResMessage);
    Edit(failure)->ResMessage = MessageOf(*failure);
    return failure;
}
} // namespace

Ptr<CommonCBData> OfTransport(const HttpRequest& request, double seconds)
{
    const Ptr<CommonCBData> failure = ReadState(request);
    if (!failure)
        return nullptr;
    if (request.state != HttpState::Finished)
        App().Single<Analytics>().LogEvent("network",
                                           {{"Url", request.url},
                                            {"State", NameOf(request.state)},
                                            {"ResMessage", Text::Left(failure->ResMessage, LONGEST_REPORTED_TEXT)},
                                            {"RequestTime", seconds}});
    return ProcessWWWError(*failure);
}

Ptr<CommonCBData> OfReply(const Json& reply)
{
    const auto header = FromJson<JStruct::CommonCBData>(reply);
    const int code = header.ResCode;
    const Edit<CommonCBData> failure = Result(code, header.ResMessage);
    failure->ClientVersion = header.ClientVersion;
    failure->MarketURL = header.MarketURL;
    failure->State = header.State;
    failure->StartTime = TimeManager::ParseExact(header.StateStartTime);
    failure->DurationTime = header.StateDurationTime;
    return code < 0 && code > CommonCBData::NT_ALREADY ? ProcessWWWError(*failure) : ProcessServerError(failure);
}

Ptr<CommonCBData> OfClient(int resCode, std::string cause)
{
    return ProcessServerError(Result(resCode, std::move(cause)));
}

Ptr<CommonCBData> Silent()
{
    return Result(CommonCBData::NT_ALREADY, "");
}
} // namespace Failures
