#include "LocalServer/Listener.h"

#include <netinet/in.h>
#include <netinet/tcp.h>

#include <microhttpd.h>

#include <stdexcept>

namespace LocalServer
{
namespace
{
// What lies below is no port of a game.
constexpr int LOWEST_PORT = 1024;

// Of connections that wait. So the system holds back whoever floods the port, and the game still gets through.
constexpr int LONGEST_QUEUE = 5;
// Of open ones. The process may open some thousand files, and the game needs the others.
constexpr int MOST_CONNECTIONS = 200;
// Of these, so many of the latest may still ask. The older ones get their answer and end.
constexpr int MOST_HEARD = MOST_CONNECTIONS / 2;
// In seconds: so long a request that has begun, or the body of an answer, may stand still.
constexpr int PATIENCE = 10;

// The library keeps one for each call until the answer has gone.
struct Exchange
{
    HttpCall call;
    bool hasBegun = false;
    HttpAnswer answer;
    // How many bytes of its body may have gone so far.
    size_t due = 0;
};

// The library asks whenever it has room for more of the body, which is often less than what is due.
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
        // Its threads answer from here on.
        daemon.reset(MHD_start_daemon(MHD_USE_THREAD_PER_CONNECTION | MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_POLL, 0,
                                      nullptr, nullptr, &OnCall, this, MHD_OPTION_ARRAY, options, MHD_OPTION_END));
        return daemon != nullptr;
    }

    const MHD_DaemonInfo& Info(MHD_DaemonInfoType what) const { return *MHD_get_daemon_info(daemon.get(), what); }

    // Only the latest are heard any longer, or a stranger who never ends his requests could hold them all. The
    // others still get their answers.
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

    // First without the body, then with each piece of it, and then again without.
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
        // Only the game is told the door.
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

    // The library knows no exceptions.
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
    // Of the open connections, the oldest first. Only the thread that takes in and closes them uses it.
    std::vector<int> sockets;
    // Last, since its threads use the others.
    std::unique_ptr<MHD_Daemon, void (*)(MHD_Daemon*)> daemon{nullptr, MHD_stop_daemon};
};

Listener::Listener(int port, std::string door, std::function<HttpAnswer(const HttpCall&)> answer)
    : m_Library(new Library{std::move(door), std::move(answer)})
{
    const bool isForGames = port >= LOWEST_PORT && port <= UINT16_MAX;
    if (!(isForGames && m_Library->Listen(port)) && !m_Library->Listen(0))
        throw std::runtime_error("The local server found no free port.");
    // The game connects in one frame and sends in a later one, however long that takes: a connection is taken only with
    // its first bytes, so that the short patience can't cut it.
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
