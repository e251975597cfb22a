#include "Tests/Support/PhoneLine.h"

#include "Engine/Core/Bytes.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <list>
#include <mutex>
#include <optional>
#include <thread>

namespace
{
struct Socket
{
    explicit Socket(int open) : descriptor(open) {}
    Socket(const Socket&) = delete;
    ~Socket() { close(descriptor); }

    const int descriptor;
};

sockaddr_in AddressOf(int port)
{
    return {.sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
}

int Connect(int port, int flags = 0)
{
    const sockaddr_in address = AddressOf(port);
    const int made = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | flags, 0);
    connect(made, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    return made;
}

// One direction of a connection.
struct Way
{
    // Passes on the bytes that have arrived. Returns false if the connection was reset; what still waits is then lost.
    bool Carry(const Socket& from, const Socket& to)
    {
        char piece[1 << 16];
        ssize_t count = 0;
        while ((count = recv(from.descriptor, piece, sizeof piece, MSG_DONTWAIT)) > 0)
            waiting.append(piece, size_t(count));
        if (count < 0 && errno != EAGAIN)
            return false;
        const ssize_t sent =
            send(to.descriptor, waiting.data(), std::min(waiting.size(), room), MSG_DONTWAIT | MSG_NOSIGNAL);
        waiting.erase(0, size_t(std::max<ssize_t>(sent, 0)));
        room -= size_t(std::max<ssize_t>(sent, 0));
        isOver = count == 0 && waiting.empty();
        if (isOver)
            shutdown(to.descriptor, SHUT_WR);
        return true;
    }

    bool IsStuck() const { return room == 0 && !waiting.empty(); }

    size_t room;
    Bytes waiting;
    bool isOver = false;
};

struct Connection
{
    Connection(int fromGame, int toServer, size_t roomToAsk, size_t roomToAnswer)
        : game(fromGame), server(toServer), asked{roomToAsk}, answered{roomToAnswer}
    {
    }

    // Passes on the bytes of both directions. Returns false when the connection is over.
    bool Carry() { return asked.Carry(game, server) && answered.Carry(server, game) && !answered.isOver; }
    bool IsStuck() const { return asked.IsStuck() || answered.IsStuck(); }

    Socket game, server;
    Way asked, answered;
};
} // namespace

struct PhoneLine::Parts
{
    explicit Parts(const std::string& url)
        : serverUrl(url), portAt(url.rfind(':') + 1), serverPort(std::stoi(url.substr(portAt)))
    {
        const sockaddr_in any = AddressOf(0);
        bind(door.descriptor, reinterpret_cast<const sockaddr*>(&any), sizeof any);
        listen(door.descriptor, SOMAXCONN);
    }

    int Port() const
    {
        sockaddr_in address{};
        socklen_t size = sizeof address;
        getsockname(door.descriptor, reinterpret_cast<sockaddr*>(&address), &size);
        return ntohs(address.sin_port);
    }

    void Carry()
    {
        if (plug)
            return;
        for (int taken = 0; (taken = accept(door.descriptor, nullptr, nullptr)) >= 0;)
            connections.emplace_back(taken, Connect(serverPort), roomToAsk, roomToAnswer);
        connections.remove_if([](Connection& connection) { return !connection.Carry(); });
        if (std::ranges::any_of(connections, &Connection::IsStuck))
            Go();
    }

    void Go()
    {
        listen(door.descriptor, 0);
        plug.emplace(Connect(Port(), SOCK_NONBLOCK));
        waiting.splice(waiting.end(), connections);
    }

    void ComeBack()
    {
        plug.reset();
        listen(door.descriptor, SOMAXCONN);
        roomToAsk = roomToAnswer = SIZE_MAX;
    }

    void Retry()
    {
        for (Connection& connection : waiting)
            connection.asked.room = connection.answered.room = SIZE_MAX;
        connections.splice(connections.end(), waiting);
        Carry();
    }

    const std::string serverUrl;
    const size_t portAt;
    const int serverPort;
    const Socket door{socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)};
    std::mutex mutex;
    std::list<Connection> connections, waiting;
    size_t roomToAsk = SIZE_MAX, roomToAnswer = SIZE_MAX;
    // While the line is down, this connection fills the listening socket's queue, so that the system accepts no other.
    std::optional<Socket> plug;
    // The last member, since its thread uses the others.
    std::jthread worker{[this](const std::stop_token& stop)
                        {
                            for (; !stop.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(1)))
                            {
                                const std::lock_guard lock(mutex);
                                Carry();
                            }
                        }};
};

PhoneLine::PhoneLine(const std::string& url) : m_Parts(std::make_unique<Parts>(url)) {}

PhoneLine::~PhoneLine() = default;

std::string PhoneLine::Url() const
{
    const auto& [url, portAt] = std::tie(m_Parts->serverUrl, m_Parts->portAt);
    return url.substr(0, portAt) + std::to_string(m_Parts->Port()) + url.substr(url.find('/', portAt));
}

void PhoneLine::Go()
{
    const std::lock_guard lock(m_Parts->mutex);
    m_Parts->Go();
}

void PhoneLine::GoAfter(size_t asked, size_t answered)
{
    const std::lock_guard lock(m_Parts->mutex);
    m_Parts->roomToAsk = asked;
    m_Parts->roomToAnswer = answered;
}

bool PhoneLine::IsGone() const
{
    const std::lock_guard lock(m_Parts->mutex);
    return m_Parts->plug.has_value();
}

void PhoneLine::ComeBack()
{
    const std::lock_guard lock(m_Parts->mutex);
    m_Parts->ComeBack();
}

void PhoneLine::Retry()
{
    const std::lock_guard lock(m_Parts->mutex);
    m_Parts->Retry();
}
