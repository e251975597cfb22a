#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Scene/Component.h"
#include "Project/Network/Http/Delivery.h"
#include "Project/Network/Http/ReplyReader.h"

struct HttpRequest;

// One exchange with a server, from the gateway's call to the callback. It posts its fields as enciphered JSON, reads
// the packed and enciphered reply, answers its caller once and destroys itself.
class ProtocolBase : public Component
{
public:
    static constexpr float NETWORK_CONNECT_TIMEOUT = 10;
    static constexpr float NETWORK_TIMEOUT = 30;

    // The application pauses. The session may be gone when it returns, so the next request goes out alone.
    static void Pause();

    virtual void SendRequest();

    int m_HeaderID = 0;
    std::string m_URL;
    // In seconds; 0 is NETWORK_TIMEOUT.
    float m_RequestTimeout = 0;
    Delivery m_Delivery{.role = Delivery::Role::Aside};
    // The lord who asked; 0 where it makes no difference. Once he has left, the reply is not read, and nobody is told.
    int64_t m_LordID = 0;
    std::vector<Json::Member> m_Fields;
    ReplyReader m_Read;
    NetCallBack m_CallBack;

protected:
    // None makes the request a GET.
    virtual std::optional<Json> MakeSendingPacket();
    // These two give the caller's result, and may throw.
    virtual Ptr<CommonCBData> ProcessWWWData(const Bytes& body);
    virtual Ptr<CommonCBData> ProcessResponse(const Json& reply, const Bytes& body);

    // Ends the request.
    void Answer(const Ptr<CommonCBData>& result);

private:
    Routine StartRequest();
    bool IsItsTurn() const;
    bool IsAnOrderUnderWay() const;
    bool HasLordLeft() const;
    bool MustAskAnew();
    bool HandOver();
    void OnDownloadProgress(HttpRequest& request, int64_t downloaded, int64_t length);
    void OnRequestFinished(HttpRequest& request);
    Ptr<CommonCBData> ReadReply(const Bytes& body);
    double RequestTimer() const;

    // On the real clock.
    double m_SentAt = 0;
    int m_Number = 0;
    int m_Repeats = 0;
};
