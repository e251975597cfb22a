#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Scene/Component.h"
#include "Project/Network/Http/Delivery.h"
#include "Project/Network/Http/ReplyReader.h"

struct HttpRequest;

// One request to a server, from `HttpNetworkManager::Send` to the callback. It posts its fields as encrypted JSON,
// reads the encrypted and zipped reply, calls back once and destroys itself.
class ProtocolBase : public Component
{
public:
    static constexpr float NETWORK_CONNECT_TIMEOUT = 10;
    static constexpr float NETWORK_TIMEOUT = 30;

    // Call this when the application pauses. After the pause, the first request is sent alone, because the session may
    // have expired.
    static void Pause();

    virtual void SendRequest();

    int m_HeaderID = 0;
    std::string m_URL;
    // In seconds; 0 means NETWORK_TIMEOUT.
    float m_RequestTimeout = 0;
    // Only downloads and code tables keep this default.
    Delivery m_Delivery{.role = Delivery::Role::Aside};
    // The user who sent the request, or 0 if that doesn't matter. After that user has signed out, the reply is not
    // read, and the callback gets `Failures::Silent()`.
    int64_t m_LordID = 0;
    std::vector<Json::Member> m_Fields;
    ReplyReader m_Read;
    NetCallBack m_CallBack;

protected:
    // The body of the request. Without one the request is a GET.
    virtual std::optional<Json> MakeSendingPacket();
    // Both return the result for the callback, and may throw.
    virtual Ptr<CommonCBData> ProcessWWWData(const Bytes& body);
    virtual Ptr<CommonCBData> ProcessResponse(const Json& reply, const Bytes& body);

    // Calls the callback and destroys the request.
    void Answer(const Ptr<CommonCBData>& result);

private:
    Routine StartRequest();
    bool IsItsTurn() const;
    bool IsOrderOrLoadPending() const;
    bool HasLordLeft() const;
    bool MustAskAnew();
    bool HandOver();
    void OnDownloadProgress(HttpRequest& request, int64_t downloaded, int64_t length);
    void OnRequestFinished(HttpRequest& request);
    Ptr<CommonCBData> ReadReply(const Bytes& body);
    double RequestTimer() const;

    // In seconds of `Clock::Real`.
    double m_SentAt = 0;
    int m_Number = 0;
    int m_Repeats = 0;
};
