#include "Engine/Net/HttpClient.h"

#include "Engine/Core/Text.h"
#include "Engine/Scene/Application.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>

#include <cstdlib>
#include <cstring>

namespace
{
constexpr size_t MOST_COOKIE_BYTES = 10 << 20;
// The limit for all headers that a request receives, including those of redirects. A server can also send headers after
// the body, which the library itself doesn't limit.
constexpr size_t MOST_HEADER_BYTES = 2 << 20;
// Large, since the library receives data only twice a frame.
constexpr long RECEIVE_BUFFER = 512 << 10;
// A limit, since a download from a fast server would otherwise delay the frame.
constexpr int64_t MOST_BYTES_A_FRAME = 2 << 20;
// A kept connection counts as dead if the host hasn't confirmed a request after this many milliseconds.
constexpr int LONGEST_SILENCE = 2000;
// A request times out at the earliest this many seconds after it was sent. Otherwise an order that is sent at the last
// moment, for instance after a slow frame, could arrive after the player was told that it failed.
constexpr double TIME_TO_ARRIVE = 3;

using List = std::unique_ptr<curl_slist, void (*)(curl_slist*)>;

// The local server is never behind a proxy.
std::string HostsWithoutProxy()
{
    const char* own = std::getenv("no_proxy");
    return own && own == std::string_view("*") ? own : "localhost,127.0.0.1,::1," + std::string(own ? own : "");
}

bool IsRunning(const HttpRequest& request)
{
    return request.state == HttpState::Queued || request.state == HttpState::Processing;
}

void End(HttpRequest& request, HttpState state, std::string error)
{
    if (!IsRunning(request))
        return;
    request.state = state;
    request.error = std::move(error);
}
} // namespace

struct HttpClient::Library
{
    Library()
    {
        curl_share_setopt(shared.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE);
        curl_share_setopt(shared.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
        // Only the last connection is kept, so that `IsKeptOneClean` checks the right one.
        curl_multi_setopt(multi.get(), CURLMOPT_MAXCONNECTS, 1L);
    }

    void Perform() const
    {
        int running = 0;
        curl_multi_perform(multi.get(), &running);
    }

    void Keep(curl_socket_t connection)
    {
        setsockopt(connection, IPPROTO_TCP, TCP_USER_TIMEOUT, &LONGEST_SILENCE, sizeof LONGEST_SILENCE);
        kept = connection;
    }

    // If anything has come over the kept connection since its last reply, the server has closed it or sent more than
    // that reply. The next request would take the rest for its own reply.
    bool IsKeptOneClean() const
    {
        char byte = 0;
        return recv(kept, &byte, 1, MSG_PEEK | MSG_DONTWAIT) < 0 && errno == EAGAIN;
    }

    static inline const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    std::unique_ptr<CURLSH, CURLSHcode (*)(CURLSH*)> shared{curl_share_init(), curl_share_cleanup};
    std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> multi{curl_multi_init(), curl_multi_cleanup};
    // The connection of the last reply to a request that may arrive twice. If the library has closed it, the number may
    // be another's, but then the next request gets a new connection in any case.
    curl_socket_t kept = CURL_SOCKET_BAD;
    // Whether the addresses that the library remembers may be wrong.
    bool mustLookUp = false;
};

// A running request. The library's callbacks only store what happens; the request's handlers are called after the
// library has returned.
class HttpClient::Transfer
{
public:
    Transfer(Library& library, MutablePtr<HttpRequest> request) : m_Library(library), m_Request(std::move(request))
    {
        SetRules();
        SetCallbacks();
        SetRequest();
        Start();
    }

    ~Transfer()
    {
        Close();
        // Breaks reference cycles: the objects that a handler has captured may hold this request.
        m_Request->onProgress = {};
        m_Request->onFinished = {};
    }

    // The library keeps the connection only if a complete reply has come over it.
    void Close() { curl_multi_remove_handle(m_Library.multi.get(), Handle()); }

    CURL* Handle() const { return m_Handle.get(); }
    HttpRequest& Request() const { return *m_Request; }

    void Conclude(CURLcode result)
    {
        // The library's own clock also runs while the game is paused. So `CheckTime` decides when it is too late to
        // connect, and until then the library tries again. It hasn't sent the request yet.
        const bool mustGoOnConnecting = result == CURLE_OPERATION_TIMEDOUT && m_Request->state == HttpState::Queued;
        if (mustGoOnConnecting || HasKeptOneFailed())
        {
            Close();
            m_Request->reply.clear();
            m_Reported = 0;
            Set(CURLOPT_FRESH_CONNECT, 1L);
            return Start();
        }
        m_Request->status = int(Info<long>(CURLINFO_RESPONSE_CODE));
        m_Request->connectMilliseconds =
            int((Info<curl_off_t>(CURLINFO_CONNECT_TIME_T) - Info<curl_off_t>(CURLINFO_NAMELOOKUP_TIME_T)) / 1000);
        if (result == CURLE_OK)
            End(*m_Request, HttpState::Finished, "");
        else
            End(*m_Request, HttpState::Error, m_Error[0] ? m_Error : curl_easy_strerror(result));
        if (m_Request->mayArriveTwice)
            m_Library.Keep(Info<curl_socket_t>(CURLINFO_ACTIVESOCKET));
        BoundCookies();
    }

    void ReportProgress()
    {
        const auto received = int64_t(m_Request->reply.size());
        if (received == std::exchange(m_Reported, received) || m_Request->state == HttpState::Aborted)
            return;
        m_Request->onProgress(*m_Request, received, AnnouncedLength());
    }

    void GoOn()
    {
        if (std::exchange(m_IsHeld, false))
            curl_easy_pause(Handle(), CURLPAUSE_CONT);
    }

    void CheckTime()
    {
        const double waited = App().Time().Now(Clock::Real) - m_Start;
        if (m_Request->state == HttpState::Processing && !std::exchange(m_IsSent, true))
            m_Request->timeout = std::max(m_Request->timeout, waited + TIME_TO_ARRIVE);
        if (m_Request->state == HttpState::Queued && waited >= TimeToConnect())
            End(*m_Request, HttpState::ConnectionTimedOut, "The server could not be reached in time.");
        else if (waited >= m_Request->timeout)
            End(*m_Request, HttpState::TimedOut, "The server did not answer in time.");
    }

private:
    double TimeToConnect() const { return std::min(m_Request->connectTimeout, m_Request->timeout); }

    void Start()
    {
        m_Request->state = HttpState::Queued;
        if (curl_multi_add_handle(m_Library.multi.get(), Handle()) != CURLM_OK)
            End(*m_Request, HttpState::Error, "The request could not be started.");
    }

    // Whether the kept connection has brought something else than the reply: a line break after the last reply, or the
    // status 408, which some servers send before they close an idle connection. If the server has only closed it, the
    // library itself sends the request again.
    bool HasKeptOneFailed() const
    {
        constexpr long NO_STATUS = 0, REQUEST_TIMEOUT = 408;
        const long status = Info<long>(CURLINFO_RESPONSE_CODE);
        return m_Request->mayArriveTwice && m_Request->state == HttpState::Processing &&
               Info<long>(CURLINFO_NUM_CONNECTS) == 0 && (status == NO_STATUS || status == REQUEST_TIMEOUT);
    }

    template <class T>
    void Set(CURLoption option, T value)
    {
        curl_easy_setopt(Handle(), option, value);
    }

    template <class T>
    T Info(CURLINFO what) const
    {
        T value{};
        curl_easy_getinfo(Handle(), what, &value);
        return value;
    }

    int64_t AnnouncedLength() const
    {
        return std::max<int64_t>(Info<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T), 0);
    }

    void SetRules()
    {
        Set(CURLOPT_SHARE, m_Library.shared.get());
        Set(CURLOPT_COOKIEFILE, "");
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
        // A request with a body follows no redirects, since its data is meant for this host alone.
        Set(CURLOPT_FOLLOWLOCATION, long(!m_Request->body));
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_NOSIGNAL, 1L);
        // If a host has several addresses, the library tries the next one after half of this time at the latest.
        Set(CURLOPT_CONNECTTIMEOUT_MS, long(TimeToConnect() * 1000));
        if (std::exchange(m_Library.mustLookUp, false))
            Set(CURLOPT_DNS_CACHE_TIMEOUT, 0L);
        Set(CURLOPT_BUFFERSIZE, RECEIVE_BUFFER);
        // If a reused connection drops, the library sends the request again, and the player might pay twice. So only
        // requests that may arrive twice share a connection.
        Set(CURLOPT_FRESH_CONNECT, long(!m_Request->mayArriveTwice || !m_Library.IsKeptOneClean()));
        Set(CURLOPT_FORBID_REUSE, long(!m_Request->mayArriveTwice));
        // With HTTP/2, they could also join the connection of any running request, which would then count as reused.
        Set(CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
        // Ending a request must not block the frame until a name server answers.
        Set(CURLOPT_QUICK_EXIT, 1L);
    }

    void SetCallbacks()
    {
        Set(CURLOPT_ERRORBUFFER, m_Error);
        Set(CURLOPT_SOCKOPTFUNCTION, &OnOpened);
        Set(CURLOPT_SOCKOPTDATA, this);
        Set(CURLOPT_PREREQFUNCTION, &OnConnected);
        Set(CURLOPT_HEADERFUNCTION, &OnHeader);
        Set(CURLOPT_WRITEFUNCTION, &OnBytes);
        Set(CURLOPT_PREREQDATA, m_Request.Get());
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEDATA, this);
    }

    void SetRequest()
    {
        Set(CURLOPT_URL, m_Request->url.c_str());
        Set(CURLOPT_CONNECT_ONLY, long(m_Request->connectOnly));
        for (const auto& [name, value] : m_Request->headers)
            AddHeader(name + ": " + value);
        if (const std::optional<Bytes>& body = m_Request->body)
        {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body->size()));
            Set(CURLOPT_COPYPOSTFIELDS, body->data());
            // A header without a value removes the one that the library would add.
            AddHeader("Content-Type:");
            AddHeader("Expect:");
        }
        Set(CURLOPT_HTTPHEADER, m_Headers.get());
    }

    void AddHeader(const std::string& line) { m_Headers.reset(curl_slist_append(m_Headers.release(), line.c_str())); }

    void BoundCookies()
    {
        const List cookies(Info<curl_slist*>(CURLINFO_COOKIELIST), curl_slist_free_all);
        size_t size = 0;
        for (const curl_slist* cookie = cookies.get(); cookie; cookie = cookie->next)
            size += std::strlen(cookie->data);
        if (size > MOST_COOKIE_BYTES)
            Set(CURLOPT_COOKIELIST, "ALL");
    }

    // Makes the system drop unsent data when a connection is closed. Otherwise the server might receive a cancelled
    // request minutes later, and the player might pay twice.
    static int OnOpened(Transfer* transfer, curl_socket_t connection, curlsocktype)
    {
        constexpr linger DROP_THE_REST{1, 0};
        setsockopt(connection, SOL_SOCKET, SO_LINGER, &DROP_THE_REST, sizeof DROP_THE_REST);
        // The kept connection was dead, so `connectTimeout` counts again.
        if (transfer->m_HeaderBytes == 0 && transfer->m_Request->state == HttpState::Processing)
            transfer->m_Request->state = HttpState::Queued;
        return CURL_SOCKOPT_OK;
    }

    static int OnConnected(HttpRequest* request, char*, char*, int, int)
    {
        if (!IsRunning(*request))
            return CURL_PREREQFUNC_ABORT;
        request->state = HttpState::Processing;
        return CURL_PREREQFUNC_OK;
    }

    static size_t OnHeader(char* data, size_t, size_t size, Transfer* transfer)
    {
        // "HTTP/1.1 404 Not Found"
        if (const std::string_view line(data, size); line.starts_with("HTTP/"))
            transfer->m_Request->reason = Text::Trim(line.substr(std::min(line.find(' ', line.find(' ') + 1), size)));
        transfer->m_HeaderBytes += size;
        return transfer->m_HeaderBytes > MOST_HEADER_BYTES ? 0 : size;
    }

    static size_t OnBytes(char* data, size_t, size_t size, Transfer* transfer)
    {
        Bytes& reply = transfer->m_Request->reply;
        const size_t longest = transfer->m_Request->longestReply;
        if (reply.size() + size > longest)
            return 0;
        transfer->m_IsHeld = std::ssize(reply) - transfer->m_Reported >= MOST_BYTES_A_FRAME;
        if (transfer->m_IsHeld)
            return CURL_WRITEFUNC_PAUSE;
        // Reserves the memory for the whole reply, since a growing buffer would be copied again and again.
        if (reply.empty())
            reply.reserve(std::min(size_t(transfer->AnnouncedLength()), longest));
        reply.append(data, size);
        return size;
    }

    Library& m_Library;
    const MutablePtr<HttpRequest> m_Request;
    const double m_Start = App().Time().Now(Clock::Real);
    const std::shared_ptr<void> m_Busy = App().Busy();
    int64_t m_Reported = 0;
    size_t m_HeaderBytes = 0;
    bool m_IsHeld = false;
    bool m_IsSent = false;
    char m_Error[CURL_ERROR_SIZE] = {};
    List m_Headers{nullptr, curl_slist_free_all};
    const std::unique_ptr<CURL, void (*)(CURL*)> m_Handle{curl_easy_init(), curl_easy_cleanup};
};

HttpClient::HttpClient() : m_Library(std::make_unique<Library>())
{
    App().OnDeliver.Add([this] { Poll(); });
    // Send and receive data a second time in each frame, before it is drawn. This makes requests faster when drawing is
    // slow.
    App().OnFrameEnded.Add([this] { m_Library->Perform(); });
    // The device may sleep during a pause, and the kept connection die unnoticed.
    App().OnPause.Add([this] { m_Library->kept = CURL_SOCKET_BAD; });
}

HttpClient::~HttpClient() = default;

MutablePtr<HttpRequest> HttpClient::Send(HttpRequest request)
{
    const MutablePtr<HttpRequest> running = MakePtr<HttpRequest>(std::move(request));
    m_Transfers.push_back(std::make_shared<Transfer>(*m_Library, running));
    m_Library->Perform();
    return running;
}

void HttpClient::Abort(HttpRequest& request)
{
    End(request, HttpState::Aborted, "The request was given up.");
}

void HttpClient::Distrust(const HttpRequest& request)
{
    if (request.mayArriveTwice)
        m_Library->kept = CURL_SOCKET_BAD;
    m_Library->mustLookUp = true;
}

int64_t HttpClient::BytesUnderWay() const
{
    int64_t bytes = 0;
    for (const std::shared_ptr<Transfer>& transfer : m_Transfers)
        bytes += std::ssize(transfer->Request().reply);
    return bytes;
}

void HttpClient::Poll()
{
    if (m_Transfers.empty())
        return;
    for (const std::shared_ptr<Transfer>& transfer : m_Transfers)
        transfer->GoOn();
    m_Library->Perform();
    CollectEnded();
    for (const std::shared_ptr<Transfer>& transfer : std::vector(m_Transfers))
    {
        transfer->ReportProgress();
        transfer->CheckTime();
        HttpRequest& request = transfer->Request();
        if (IsRunning(request))
            continue;
        if (request.state != HttpState::Finished || (request.status != 200 && !request.connectOnly))
            Distrust(request);
        std::erase(m_Transfers, transfer);
        // Nothing may reach the server after the player has been told of a failure.
        transfer->Close();
        request.onFinished(request);
    }
}

void HttpClient::CollectEnded()
{
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(m_Library->multi.get(), &left))
        for (const std::shared_ptr<Transfer>& transfer : m_Transfers)
            if (message->msg == CURLMSG_DONE && transfer->Handle() == message->easy_handle)
            {
                // This may send the request again, which frees the message.
                transfer->Conclude(message->data.result);
                break;
            }
}
