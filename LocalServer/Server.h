#pragma once

#include "LocalServer/Conditions.h"
#include "LocalServer/Fault.h"
#include "LocalServer/Options.h"

#include <memory>

namespace LocalServer
{
struct Seat;

struct Request
{
    // -1 for the download of a file.
    int protocolID = -1;
    // With the query string.
    std::string path;
    // The body as it was received, and its fields after decryption.
    Bytes body;
    Json fields;
    std::map<std::string, std::string> headers;
};

// Selects requests: those with a certain protocol ID, or those with a certain text in their path. `{}` selects all.
struct Target
{
    Target() = default;
    Target(int id) : protocolID(id) {}
    Target(const char* text) : pathPart(text) {}

    bool Matches(const Request& request) const;

    std::optional<int> protocolID;
    std::string pathPart;
};

// The game server, the chat server and the file server. They share one free port of the loopback address, and run on
// their own threads as long as this object exists. Any thread may call the functions of this class.
class Server
{
public:
    static constexpr int ALWAYS = -1;

    // Throws std::runtime_error when the world is in use by another server, or can't be read, and when a table has a
    // mistake.
    explicit Server(Options options);
    ~Server();

    // What the addresses of all requests begin with: "http://127.0.0.1:PORT/DOOR". DOOR is a random text that only the
    // game knows.
    std::string Address() const;
    // The address for requests to the server with this ID in the server list.
    std::string GameUrl(int serverID = 1) const;

    // The server's time, in whole seconds. `Skip` sets it forward for good: the difference is saved with the world.
    DateTime Now() const;
    void Skip(TimeSpan span);
    // Sets what new lords begin with. `start` is the name of a file in Data/Lords, such as "settled". Throws
    // std::invalid_argument when there is no such file.
    void StartAs(const std::string& start);

    // ---- Changing the game and causing faults, for tests

    void Change(const std::function<void(Conditions&)>& change);
    // Calls `act` with the lord who made the last request, at the lord's current holding. `act` can read and change all
    // the data of the game.
    void WithLord(const std::function<void(const Seat&)>& act);
    // From now on, clients get this table instead of the original. The tables' version changes, so clients load them
    // again.
    void ReplaceTable(int protocolID, Json table);
    void EndSessions();

    // Applies the fault to the next `times` requests that match. If several faults match a request, it gets the oldest.
    void Spoil(Target target, Fault fault, int times = 1);
    // Lets the server carry out the requests that `Fault::Hold` is holding at this moment. Also sends the next piece of
    // each `Fault::Trickle` reply.
    void Release();
    // Removes all faults, so that new requests get none. Requests that are already held still wait for `Release`.
    void Mend();

    // While the server is down, connections are refused. It comes back on the same port and keeps its sessions.
    void GoDown();
    void ComeBack();

    // The latest requests, at most 1000, the oldest first. Only with `Options::keepsRequests`.
    std::vector<Request> Requests(const Target& target = {}) const;
    void ForgetRequests();

private:
    struct Parts;
    std::unique_ptr<Parts> m_Parts;
};
} // namespace LocalServer
