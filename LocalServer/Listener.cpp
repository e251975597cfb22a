#include "LocalServer/Listener.h"

#include <netinet/in.h>
#include <netinet/tcp.h>

#include <microhttpd.h>

#include <stdexcept>

namespace LocalServer
{
namespace
{
// Lower ports are reserved for system services.
constexpr int LOWEST_PORT = 1024;

// How many connections may wait to be accepted. Keep this small. Otherwise a program that floods the port makes the
// game wait behind it.
constexpr int LONGEST_QUEUE = 5;
// How many connections may be open. The process can open only about a thousand files, and the game needs the rest.
constexpr int MOST_CONNECTIONS = 200;
// When more connections than this are open, the server stops reading from the oldest ones.
constexpr int MOST_HEARD = MOST_CONNECTIONS / 2;
// The timeout, in seconds, of a request or a reply that has begun and doesn't go on.
constexpr int PATIENCE = 10;

// A request and its reply. The HTTP library keeps a pointer to this until the reply has been sent.
struct Exchange
{
    HttpCall call;
    bool hasBegun = false;
    HttpAnswer answer;
    // How many bytes of the reply's body may be sent by now.
    size_t due = 0;
};

// The library calls this whenever it can send more of the reply's body.
ssize_t GiveMore(void* exchange, uint64_t sent, char* to, size_t room)
{
    auto& [call, hasBegun, answer, due] = *static_cast<Exchange*>(exchange);
    if (sent >= due)
        due = answer.pace ? answer.pace(sent) : answer.body.size();
    return due > sent ? ssize_t(answer.body.copy(to, std::min(room, due - sent), sent))
                      : MHD_CONTENT_READER_END_WITH_ERROR;
}

MHD_Result Send(MHD_Connection* connection, Exchange& exchange, HttpAnswer answer)
{
    constexpr size_t PIECE = 1 << 16;
    exchange.answer = std::move(answer);
    const std::unique_ptr<MHD_Response, void (*)(MHD_Response*)> response(
        MHD_create_response_from_callback(exchange.answer.body.size(), PIECE, GiveMore, &exchange, nullptr),
        MHD_destroy_response);
    MHD_add_response_header(response.get(), "Content-Type", "application/octet-stream");
    for (const auto& [name, value] : exchange.answer.headers)
        MHD_add_response_header(response.get(), name.c_str(), value.c_str());
    return MHD_queue_response(connection, unsigned(exchange.answer.status), response.get());
}
} // namespace

struct Listener::Library
{
    bool Listen(int port)
    {
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        const MHD_OptionItem options[] = {{MHD_OPTION_SOCK_ADDR, 0, &address},
                                          {MHD_OPTION_LISTEN_BACKLOG_SIZE, LONGEST_QUEUE, nullptr},
                                          {MHD_OPTION_CONNECTION_LIMIT, MOST_CONNECTIONS, nullptr},
                                          {MHD_OPTION_CONNECTION_TIMEOUT, PATIENCE, nullptr},
                                          {MHD_OPTION_NOTIFY_CONNECTION, intptr_t(&OnConnection), this},
                                          {MHD_OPTION_URI_LOG_CALLBACK, intptr_t(&OnPath), nullptr},
                                          {MHD_OPTION_NOTIFY_COMPLETED, intptr_t(&OnEnd), nullptr},
                                          {MHD_OPTION_END, 0, nullptr}};
        // From here on the library's threads answer requests.
        daemon.reset(MHD_start_daemon(MHD_USE_THREAD_PER_CONNECTION | MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_POLL, 0,
                                      nullptr, nullptr, &OnCall, this, MHD_OPTION_ARRAY, options, MHD_OPTION_END));
        return daemon != nullptr;
    }

    const MHD_DaemonInfo& Info(MHD_DaemonInfoType what) const { return *MHD_get_daemon_info(daemon.get(), what); }

    // Stops listening to all but the newest connections. Otherwise another program could occupy all of them with
    // requests that never end. Requests that have arrived completely still get their reply.
    static void OnConnection(void* self, MHD_Connection* connection, void**, MHD_ConnectionNotificationCode event)
    {
        std::vector<int>& sockets = static_cast<Library*>(self)->sockets;
        const int socket = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
        if (event == MHD_CONNECTION_NOTIFY_CLOSED)
            return void(std::erase(sockets, socket));
        sockets.push_back(socket);
        if (std::ssize(sockets) > MOST_HEARD)
            shutdown(sockets[sockets.size() - MOST_HEARD - 1], SHUT_RD);
    }

    static void* OnPath(void*, const char* path, MHD_Connection*) { return new Exchange{{.path = path}}; }

    static void OnEnd(void*, MHD_Connection*, void** exchange, MHD_RequestTerminationCode)
    {
        delete static_cast<Exchange*>(*exchange);
    }

    // The library calls this first without the body, then with each piece of the body, and at the end without it again.
    static MHD_Result OnCall(void* self, MHD_Connection* connection, const char*, const char* method, const char*,
                             const char* bytes, size_t* count, void** kept)
    {
        const Library& library = *static_cast<Library*>(self);
        Exchange& exchange = *static_cast<Exchange*>(*kept);
        if (!std::exchange(exchange.hasBegun, true))
            return library.Begin(connection, exchange, method);
        if (*count == 0)
            return Send(connection, exchange, library.AnswerTo(exchange.call));
        exchange.call.body.append(bytes, std::exchange(*count, 0));
        return MHD_YES;
    }

    MHD_Result Begin(MHD_Connection* connection, Exchange& exchange, std::string_view method) const
    {
        HttpCall& call = exchange.call;
        // The door is the secret beginning of the path, which only the game knows. Refuse all other programs.
        if (!call.path.starts_with(door + "/"))
            return Send(connection, exchange, {.status = 403});
        call.isPost = method == "POST";
        call.path.erase(0, door.size());
        const auto keep = [](void* headers, MHD_ValueKind, const char* name, const char* value)
        {
            static_cast<decltype(call.headers)*>(headers)->emplace(name, value ? value : "");
            return MHD_YES;
        };
        MHD_get_connection_values(connection, MHD_HEADER_KIND, keep, &call.headers);
        return MHD_YES;
    }

    // No exception may leave this function, since the library is written in C.
    HttpAnswer AnswerTo(const HttpCall& call) const
    try
    {
        return answer(call);
    }
    catch (const std::exception&)
    {
        return {.status = 500};
    }

    const std::string door;
    const std::function<HttpAnswer(const HttpCall&)> answer;
    // The sockets of the open connections, the oldest first. Only the thread that accepts connections uses them.
    std::vector<int> sockets;
    // Must be the last member: it is destroyed first, which ends the threads that use the other members.
    std::unique_ptr<MHD_Daemon, void (*)(MHD_Daemon*)> daemon{nullptr, MHD_stop_daemon};
};

Listener::Listener(int port, std::string door, std::function<HttpAnswer(const HttpCall&)> answer)
    : m_Library(new Library{std::move(door), std::move(answer)})
{
    const bool isForGames = port >= LOWEST_PORT && port <= UINT16_MAX;
    if (!(isForGames && m_Library->Listen(port)) && !m_Library->Listen(0))
        throw std::runtime_error("The local server found no free port.");
    // Accept a connection only when its first bytes arrive. The game may connect long before it sends a request, and
    // the server soon closes an accepted connection that sends nothing.
    const int seconds = 120;
    setsockopt(m_Library->Info(MHD_DAEMON_INFO_LISTEN_FD).listen_fd, IPPROTO_TCP, TCP_DEFER_ACCEPT, &seconds,
               sizeof seconds);
}

Listener::~Listener() = default;

int Listener::Port() const
{
    return m_Library->Info(MHD_DAEMON_INFO_BIND_PORT).port;
}
} // namespace LocalServer
