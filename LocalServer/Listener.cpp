#include "LocalServer/Listener.h"

#include <httplib.h>

#include <future>

namespace LocalServer
{
namespace
{
constexpr char LOOPBACK[] = "127.0.0.1";
constexpr char CONTENT_TYPE[] = "application/octet-stream";
constexpr size_t LARGEST_REQUEST = 1 << 20;
// What lies below is no port of a game.
constexpr int LOWEST_PORT = 1024;

// Unlike a pool it costs nothing to start, and replies that are held back can't use it up.
class ThreadPerCall : public httplib::TaskQueue
{
    // Whether the call was taken; older versions of the library don't ask.
    using Taken = decltype(std::declval<httplib::TaskQueue>().enqueue({}));

    Taken enqueue(std::function<void()> call) override
    {
        std::erase_if(m_Calls, [](const std::future<void>& running)
                      { return running.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        try
        {
            m_Calls.push_back(std::async(std::launch::async, call));
        }
        catch (const std::system_error&)
        {
            // There are too many threads for one more.
            call();
        }
        return Taken(true);
    }

    void shutdown() override { m_Calls.clear(); }

    std::vector<std::future<void>> m_Calls;
};

// The library's own options would let two servers share a port.
void SetSocketOptions(socket_t socket)
{
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // The client connects in one frame and sends in a later one, however long that takes: a connection is taken only
    // with its first bytes, so that the short patience with idle ones can't cut it.
    const int patience = 120;
    setsockopt(socket, IPPROTO_TCP, TCP_DEFER_ACCEPT, &patience, sizeof patience);
}

void Fill(httplib::Response& response, HttpAnswer answer)
{
    response.status = answer.status;
    if (!answer.setCookie.empty())
        response.set_header("Set-Cookie", answer.setCookie);
    if (!answer.pace || answer.body.empty())
    {
        response.set_header("Content-Type", CONTENT_TYPE);
        response.body = std::move(answer.body);
        return;
    }
    response.set_content_provider(answer.body.size(), CONTENT_TYPE,
                                  [answer](size_t sent, size_t, httplib::DataSink& sink)
                                  {
                                      const size_t due = answer.pace(sent);
                                      return due > sent && sink.write(answer.body.data() + sent, due - sent);
                                  });
}

// Only the game is told the door, and speaks only so. A body that unpacks or tells no length, and a list of ranges,
// would grow in the library as far as they like.
bool IsFromGame(const httplib::Request& request, const std::string& door)
{
    const auto lacks = [&](const char* header) { return !request.has_header(header); };
    return request.target.starts_with(door + "/") && lacks("Content-Encoding") && lacks("Transfer-Encoding") &&
           lacks("Range") && !request.is_multipart_form_data() &&
           (request.method == "GET" || (request.method == "POST" && !lacks("Content-Length")));
}

// The library doesn't tell its connections, but the system does. An answer that is under way may be cut off, as by any
// server that goes.
void HearNoMore(int port)
{
    std::error_code ignored;
    for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd", ignored))
    {
        const int descriptor = std::stoi(open.path().filename());
        sockaddr_in own{};
        socklen_t size = sizeof own;
        if (getsockname(descriptor, reinterpret_cast<sockaddr*>(&own), &size) == 0 && own.sin_family == AF_INET &&
            ntohs(own.sin_port) == port)
            shutdown(descriptor, SHUT_RD);
    }
}
} // namespace

struct Listener::Library
{
    Library(const std::string& door, const std::function<HttpAnswer(const HttpCall&)>& answer)
    {
        const auto handle = [door, answer](const httplib::Request& request, httplib::Response& response)
        {
            Fill(response, answer({request.method == "POST",
                                   request.target.substr(door.size()),
                                   {request.headers.begin(), request.headers.end()},
                                   request.body}));
        };
        server.Get(".*", handle).Post(".*", handle);
        server.set_pre_routing_handler(
            [door](const httplib::Request& request, httplib::Response& response)
            {
                if (IsFromGame(request, door))
                    return httplib::Server::HandlerResponse::Unhandled;
                response.status = 403;
                return httplib::Server::HandlerResponse::Handled;
            });
        server.set_socket_options(SetSocketOptions).set_tcp_nodelay(true).set_payload_max_length(LARGEST_REQUEST);
        // An idle connection would hold up the end, and so would one that stalls.
        server.set_keep_alive_max_count(1).set_keep_alive_timeout(1).set_read_timeout(1);
        server.new_task_queue = [] { return new ThreadPerCall; };
    }

    httplib::Server server;
    int port = 0;
    std::thread thread;
};

Listener::Listener(int port, std::string door, std::function<HttpAnswer(const HttpCall&)> answer)
    : m_Library(std::make_unique<Library>(door, answer))
{
    if (port >= LOWEST_PORT && port <= UINT16_MAX && m_Library->server.bind_to_port(LOOPBACK, port))
        m_Library->port = port;
    else
    {
        // Once its port was in use, the library's server takes no other.
        m_Library = std::make_unique<Library>(door, answer);
        m_Library->port = m_Library->server.bind_to_any_port(LOOPBACK);
    }
    if (m_Library->port <= 0)
        throw std::runtime_error("The local server found no free port.");
    m_Library->thread = std::thread([this] { m_Library->server.listen_after_bind(); });
    // A server that does not run yet can't be stopped.
    while (!m_Library->server.is_running())
        std::this_thread::yield();
}

Listener::~Listener()
{
    m_Library->server.stop();
    HearNoMore(Port());
    m_Library->thread.join();
}

int Listener::Port() const
{
    return m_Library->port;
}
} // namespace LocalServer
