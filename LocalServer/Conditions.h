#pragma once

#include "Engine/Core/DateTime.h"

#include <map>
#include <set>

namespace LocalServer
{
// The states that the server list can show for a server. A server with a positive state is closed.
namespace ListedState
{
inline constexpr int FULL = -2;
inline constexpr int BUSY = -1;
inline constexpr int MAINTENANCE = 1;
inline constexpr int EARTHQUAKE = 10;
} // namespace ListedState

// A state in which players are refused: its number in replies, its start, and its length in seconds (0: no end).
struct Period
{
    static constexpr int MAINTENANCE = 1;
    static constexpr int EARTHQUAKE = 2;
    static constexpr int BANNED_FOR_A_TIME = 11;
    static constexpr int BANNED_FOR_EVER = 12;

    int state = 0;
    DateTime start;
    int64_t duration = 0;
    std::string message;
};

// Imitates the outside service that checks Dized logins. Its users are listed by login ID.
struct DizedService
{
    bool isDown = false;
    std::set<std::string> users;
    std::set<std::string> blocked;
};

// What the operators of a real server would change from day to day. It is not saved with the world.
struct Conditions
{
    // The state of each server in the server list, by server ID. Here `Period::state` is a number from `ListedState`. A
    // full server takes no new lords.
    std::map<int, Period> listedStates;
    // While this is set, every request except the one for the server's time is refused with code 4.
    std::optional<Period> maintenance;
    // The banned users, by login ID. Their logins and the requests of their open sessions are refused with code 10.
    std::map<std::string, Period> bans;
    // Until this time nobody may chat.
    DateTime chatBanEnd;
    // A client older than `oldestClient` is refused with code 2. One older than `newestClient` is only told of the
    // update. Either can be empty.
    std::string oldestClient;
    std::string newestClient;
    // Whether players can sign in with accounts of other platforms. Off, since the local server can't check them.
    bool hasPlatforms = false;
    // Empty if the game isn't registered with the Dized service.
    std::optional<DizedService> dized;
    bool hasNotice = true;
    // Whether clients can download the asset archives. Otherwise the game reads the files in its own folder.
    bool hasArchives = true;
    // The product of each order that counts as paid, by order ID. The server can't ask a real store.
    std::map<std::string, std::string> paidOrders;
    // If set, every random number is this: 0 wins each chance and picks the first item, 0.999 loses and picks the last.
    std::optional<double> luck;
};
} // namespace LocalServer
