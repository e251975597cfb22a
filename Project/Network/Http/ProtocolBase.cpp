#include "Project/Network/Http/ProtocolBase.h"

#include "Engine/Core/Format.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Net/HttpClient.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"
#include "Project/Network/Http/Failures.h"
#include "Project/Network/Http/Secrets.h"

using Role = Delivery::Role;

namespace
{
constexpr size_t LONGEST_LOGGED_REPLY = 204'800;
// How many seconds a `Role::News` request waits at most for pending `Role::Order` and `Role::Load` requests.
constexpr double LONGEST_STAND_BACK = 5;
// A `Role::News` request is repeated if its reply is out of date, but at most this many times. Then even an outdated
// reply is read. Otherwise a player who keeps giving orders would never see new data.
constexpr int MOST_REPEATS = 3;

struct PauseRule
{
    bool isFirstAction = false;
    // Whether the first request after a pause is pending. The others wait for it.
    bool isProcessing = false;
};

// Every request gets a number when it is sent: 1, 2, 3 and so on. `last` is the latest number.
struct Departures
{
    int last = 0;
    // Replies to `Role::News` requests with lower numbers than this are out of date.
    int newest = 0;
};

// Whether `Role::News` requests wait for such a request, and are repeated if it was sent before their reply arrived.
bool HasPrecedence(Role role)
{
    return role == Role::Order || role == Role::Load;
}
} // namespace

void ProtocolBase::Pause()
{
    App().Single<PauseRule>().isFirstAction = true;
}

void ProtocolBase::SendRequest()
{
    if (m_RequestTimeout <= 0)
        m_RequestTimeout = NETWORK_TIMEOUT;
    StartRoutine(StartRequest());
}

Routine ProtocolBase::StartRequest()
{
    PauseRule& rule = App().Single<PauseRule>();
    const double end = App().Time().Now(Clock::Real) + LONGEST_STAND_BACK;
    const auto standsBack = [&]
    { return m_Delivery.role == Role::News && App().Time().Now(Clock::Real) < end && IsOrderOrLoadPending(); };
    co_await Until([&] { return !rule.isProcessing && IsItsTurn() && !standsBack(); });
    rule.isProcessing = rule.isFirstAction;
    if (HandOver())
        co_return;
    rule.isProcessing = false;
    co_await NextFrame();
    Answer(Failures::OfClient(CommonCBData::FAIL, "The request could not be made."));
}

bool ProtocolBase::IsItsTurn() const
{
    if (m_Delivery.goesInTurn)
        for (const Ref<ProtocolBase>& request : Node().GetAll<ProtocolBase>())
            if (request->m_Delivery.goesInTurn)
                return request.Get() == this;
    return true;
}

bool ProtocolBase::IsOrderOrLoadPending() const
{
    return std::ranges::any_of(Node().GetAll<ProtocolBase>(),
                               [](const Ref<ProtocolBase>& request)
                               { return HasPrecedence(request->m_Delivery.role) && !request->HasLordLeft(); });
}

bool ProtocolBase::HasLordLeft() const
{
    return m_LordID != 0 && m_LordID != User().m_UserID;
}

bool ProtocolBase::MustAskAnew()
{
    int& newest = App().Single<Departures>().newest;
    const bool isOld = m_Number < newest;
    newest = std::max(newest, m_Number);
    return isOld && m_Repeats++ < MOST_REPEATS;
}

std::optional<Json> ProtocolBase::MakeSendingPacket()
{
    Json packet = Json::Object({{"ProtocolID", m_HeaderID}});
    packet.Merge(Json(m_Fields));
    packet["MarketType"] = int(Build::ClientMarket());
    packet["ClientVersion"] = Build::ClientVersion();
    packet["CodeDataVersion"] = Config().CodeDataVersion();
    return packet;
}

bool ProtocolBase::HandOver()
try
{
    HttpRequest request{.url = m_URL,
                        .mayArriveTwice = m_Delivery.MayArriveTwice(),
                        .connectTimeout = NETWORK_CONNECT_TIMEOUT,
                        .timeout = std::ceil(m_RequestTimeout),
                        .onProgress = HANDLER(OnDownloadProgress),
                        .onFinished = HANDLER(OnRequestFinished)};
    std::string line = "ProtocolBase::SendRequest(" + HeaderIDs::GetHeaderIDString(m_HeaderID) + ")";
    if (const std::optional<Json> packet = MakeSendingPacket())
    {
        const std::string text = packet->ToText();
        line += ": " + WithoutSecrets(text);
        request.body = App().Single<SecurityUtil>().Encrypt(text);
        request.headers = {{"Time", std::to_string(App().Device().LocalNow().Ticks())}};
    }
    Log::Info(line);
    m_SentAt = App().Time().Now(Clock::Real);
    Departures& departures = App().Single<Departures>();
    m_Number = ++departures.last;
    if (HasPrecedence(m_Delivery.role))
        departures.newest = m_Number;
    App().Single<HttpClient>().Send(std::move(request));
    return true;
}
catch (const std::exception& error)
{
    Log::Error(std::string("ProtocolBase::SendRequest: ") + error.what());
    return false;
}

double ProtocolBase::RequestTimer() const
{
    return App().Time().Now(Clock::Real) - m_SentAt;
}

// While data arrives, the timeout is extended: the connection is slow, but works.
void ProtocolBase::OnDownloadProgress(HttpRequest& request, int64_t downloaded, int64_t length)
{
    if (length == 0 || downloaded == length)
        return;
    if (0.8 * request.timeout < RequestTimer())
        request.timeout += std::max(0.2f * float(request.timeout), 2.f);
    if (RequestTimer() > m_RequestTimeout)
        HttpNetMgr().OnSlowDownload.Raise(downloaded, double(downloaded) / double(length));
}

void ProtocolBase::OnRequestFinished(HttpRequest& request)
{
    App().Single<PauseRule>() = {};
    if (!IsAlive())
        return;
    if (HasLordLeft())
        return Answer(Failures::Silent());
    if (const Ptr<CommonCBData> failure = Failures::OfTransport(request, RequestTimer()))
        return Answer(failure);
    if (m_Delivery.role == Role::News && MustAskAnew())
        return SendRequest();
    const Ptr<CommonCBData> result = ReadReply(request.reply);
    if (result->ResCode != CommonCBData::SUCCESS)
    {
        App().Single<HttpClient>().Distrust(request);
        m_Delivery.onServerError();
    }
    Answer(result);
}

Ptr<CommonCBData> ProtocolBase::ReadReply(const Bytes& body)
try
{
    return ProcessWWWData(body);
}
catch (const std::exception& error)
{
    // A JsonError is the server's fault. Anything else is a fault of the client, so log it.
    if (!dynamic_cast<const JsonError*>(&error))
        Log::Error(std::string("ProtocolBase::ProcessResponse: ") + error.what());
    return Failures::OfClient(CommonCBData::FAIL, std::string("The ProcessResponse error. ") + error.what());
}

Ptr<CommonCBData> ProtocolBase::ProcessWWWData(const Bytes& body)
{
    const std::optional<Bytes> text = App().Single<SecurityUtil>().DecodeReply(body);
    const std::optional<Json> reply = text ? Json::Parse(*text) : std::nullopt;
    if (!reply || !reply->IsObject())
        return Failures::OfClient(CommonCBData::FAIL, "The response data is null.");
    Log::Info(Format("ProtocolBase::ProcessResponse({0}, [{1}] ->[{2}]bytes)", HeaderIDs::GetHeaderIDString(m_HeaderID),
                     body.size(), text->size()) +
              (text->size() < LONGEST_LOGGED_REPLY ? ": " + WithoutSecrets(*text) : ""));
    return ProcessResponse(*reply, body);
}

Ptr<CommonCBData> ProtocolBase::ProcessResponse(const Json& reply, const Bytes&)
{
    if (reply["ResCode"].AsInt() != CommonCBData::SUCCESS)
        return Failures::OfReply(reply);
    Ptr<CommonCBData> result = m_Read(reply);
    if (!m_Delivery.deeds.empty() && !IsRefusal(reply))
        EditUser().CheckQuestEndCondition(m_Delivery.deeds);
    return result;
}

void ProtocolBase::Answer(const Ptr<CommonCBData>& result)
{
    // The callback may send a `Role::News` request, which would wait if this request still counted as an order.
    m_Delivery.role = Role::Aside;
    std::exchange(m_CallBack, {})(result);
    Destroy(Ref<Component>(this));
}
