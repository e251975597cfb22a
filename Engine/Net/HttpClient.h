// Requests over HTTP and HTTPS, App().Single<HttpClient>(). Any number run at once, and cookies go back to the host
// that set them. Handlers are called in step 2 of a frame, never inside Send or Abort.
#pragma once

#include "Engine/Core/Bytes.h"
#include "Engine/Core/Handler.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/Ptr.h"

NAMED_ENUM(HttpState, Initial, Queued, Processing, Finished, Error, Aborted, ConnectionTimedOut, TimedOut);

struct HttpRequest
{
    std::string url;
    // With a body it is a POST, without one a GET.
    std::optional<Bytes> body;
    std::vector<std::pair<std::string, std::string>> headers;
    // Finishes as soon as the connection stands, and asks nothing.
    bool connectOnly = false;

    // Seconds of the application's real time, both from the hand-over. A handler may raise them.
    double connectTimeout = 10;
    double timeout = 30;
    // In bytes; what is longer is an error. Read as JSON or XML it takes up to fifty times its length.
    size_t longestReply = 16 << 20;

    // In each frame in which bytes of the reply arrived: how many in all, and how many were announced (or 0).
    Handler<HttpRequest&, int64_t, int64_t> onProgress;
    // Once, however the request ends.
    Handler<HttpRequest&> onFinished;

    // What came of it. Any reply is Finished, whatever its status; the other ends have an error text.
    HttpState state = HttpState::Initial;
    int status = 0;
    std::string reason;
    Bytes reply;
    std::string error;
    // How long the host took to accept the connection.
    int connectMilliseconds = 0;
};

class HttpClient
{
public:
    HttpClient();
    // Requests that still run are dropped without a call.
    ~HttpClient();

    // Gives the running request, which nobody has to keep.
    MutablePtr<HttpRequest> Send(HttpRequest request);
    void Abort(HttpRequest& request);
    // How much has arrived of the replies that are not whole yet.
    int64_t BytesUnderWay() const;

private:
    class Transfer;
    struct Library;

    void Poll();
    void CollectEnded();

    std::unique_ptr<Library> m_Library;
    std::vector<std::shared_ptr<Transfer>> m_Transfers;
};
