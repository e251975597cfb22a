#pragma once

#include "LocalServer/Conditions.h"
#include "LocalServer/Fault.h"
#include "LocalServer/Options.h"

#include <memory>

namespace LocalServer
{
struct Seat;

// A request as it arrived.
struct Request
{
    // -1 for the download of a file.
    int protocolID = -1;
    // With its query.
    std::string path;
    // As it travelled, and deciphered.
    Bytes body;
    Json fields;
    std::map<std::string, std::string> headers;
};

// The requests that are meant: those of a protocol ID, those with this text in their path, or with {} all.
struct Target
{
    Target() = default;
    Target(int id) : protocolID(id) {}
    Target(const char* text) : pathPart(text) {}

    bool Matches(const Request& request) const;

    std::optional<int> protocolID;
    std::string pathPart;
};

// The game, chat and file servers of one machine, on a free port of the loopback address and on threads of their own.
// It serves from its construction to its end, and any thread may call it.
class Server
{
public:
    static constexpr int ALWAYS = -1;

    // Throws std::runtime_error when the world is in use by another server, or can't be read.
    explicit Server(Options options);
    ~Server();

    // "http://127.0.0.1:PORT/DOOR", the host of the configuration file.
    std::string Address() const;
    // Where the requests for this server of the list go.
    std::string GameUrl(int serverID = 1) const;

    // The server's clock, in whole seconds. What is skipped is kept with the world.
    DateTime Now() const;
    void Skip(TimeSpan span);
    // What new lords become from now on. Throws std::invalid_argument when there is no such starting point.
    void StartAs(const std::string& start);

    // ---- For tests

    void Change(const std::function<void(Conditions&)>& change);
    // Reads or changes the lord who asked last, at his current holding, as a rule would (Turn.h).
    void WithLord(const std::function<void(const Seat&)>& act);
    // Serves this table from now on, under a new version of the tables.
    void ReplaceTable(int protocolID, Json table);
    void EndSessions();

    // The next so many requests meet this fault. Faults for the same request take their turns in order.
    void Spoil(Target target, Fault fault, int times = 1);
    // Lets the replies that are held at this moment go on.
    void Release();
    // Forgets the faults that still wait.
    void Mend();

    // While it is down, connections are refused. It comes back on the same port, with its sessions.
    void GoDown();
    void ComeBack();

    // The latest thousand at most, the oldest first. Only with the option to keep them.
    std::vector<Request> Requests(const Target& target = {}) const;
    void ForgetRequests();

private:
    struct Parts;
    std::unique_ptr<Parts> m_Parts;
};
} // namespace LocalServer
