// Sends requests over HTTP and HTTPS: App().Single<HttpClient>(). Any number can run at once, and cookies are returned
// to the host that set them. Handlers are called in step 2 of a frame (ARCHITECTURE.md), never inside Send or Abort.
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
    // Nobody gains or loses anything if the server gets the request twice. So it uses the connection of an earlier such
    // request if there is one. If that connection turns out to be dead, the request is sent again over a new one.
    bool mayArriveTwice = false;
    // Finishes as soon as the connection is established, without sending a request.
    bool connectOnly = false;

    // `connectTimeout` and `timeout` are in seconds of `Clock::Real` since the call of Send. A handler may raise them
    // while the request runs. The client raises `timeout` if the request is sent shortly before it.
    double connectTimeout = 10;
    double timeout = 30;
    // In bytes; a longer reply is an error. The limit is low because a reply that is parsed as JSON or XML can take
    // fifty times as much memory.
    size_t longestReply = 16 << 20;

    // Called at most once a frame, when more of the reply has arrived. The numbers are the count of bytes received so
    // far, and the length of the whole reply, or 0 if it is unknown.
    Handler<HttpRequest&, int64_t, int64_t> onProgress;
    // Called once, however the request ends.
    Handler<HttpRequest&> onFinished;

    // The result. The state is Finished after any complete reply, even with a status such as 404. `reason` is the text
    // of that status, such as "Not Found". `error` says why no complete reply arrived.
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
    // Requests that are still running are dropped without calling their handlers.
    ~HttpClient();

    // Returns the running request. The caller doesn't have to keep it.
    MutablePtr<HttpRequest> Send(HttpRequest request);
    void Abort(HttpRequest& request);
    // Call this if the reply reports a failure or makes no sense. The client itself calls it after errors, and after
    // every status but 200. Then no other request uses the same connection, and the next one looks up the host's
    // address again. Otherwise further tries could reach the same faulty host behind a load balancer, or the sign-in
    // page of a public Wi-Fi even after the player has signed in there. Without `request`, this gives up the connection
    // that requests with `mayArriveTwice` share: a file may turn out to be damaged only after its request has ended.
    void Distrust(const HttpRequest& request = {.mayArriveTwice = true});
    // How many bytes have arrived of the replies that are still incomplete.
    int64_t BytesUnderWay() const;

private:
    class Transfer;
    struct Library;

    void Poll();
    void CollectEnded();

    std::unique_ptr<Library> m_Library;
    std::vector<std::shared_ptr<Transfer>> m_Transfers;
};
