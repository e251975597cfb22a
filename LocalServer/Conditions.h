#pragma once

#include "Engine/Core/DateTime.h"

#include <map>
#include <set>

namespace LocalServer
{
// What the server list can say of a server. From 1 on it is closed.
namespace ListedState
{
inline constexpr int FULL = -2;
inline constexpr int BUSY = -1;
inline constexpr int MAINTENANCE = 1;
inline constexpr int EARTHQUAKE = 10;
} // namespace ListedState

// A state that turns players away: its number as it travels, and its length in seconds (0 is open-ended).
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

// The outside service that the server asks about a Dized login. Its users are known by their login IDs.
struct DizedService
{
    bool isDown = false;
    std::set<std::string> users;
    std::set<std::string> blocked;
};

// What the keepers of a real server would decide from day to day. It is not saved with the world.
struct Conditions
{
    // By server ID, with a ListedState. A full server takes no new lords.
    std::map<int, Period> listedStates;
    // Every request but the one for the time is refused with code 4.
    std::optional<Period> maintenance;
    // By login ID. Its login is refused with code 10, and so is a session that it has open.
    std::map<std::string, Period> bans;
    // Until then nobody may chat.
    DateTime chatBanEnd;
    // A client below the oldest version is refused with code 2; the newest is only offered. "" is the client's own.
    std::string oldestClient;
    std::string newestClient;
    // The game has no form to register with, so the first login with an ID and a password makes the account.
    bool takesNewIDs = true;
    // Whether players may come with an account that they hold elsewhere. No machine here can ask for one.
    bool hasPlatforms = false;
    // None while the game is not registered there.
    std::optional<DizedService> dized;
    bool hasNotice = true;
    // Without a server for them, the game reads its archives where they lie.
    bool hasArchives = true;
    // No store can be asked from here. These orders count as paid: the product of each, by the order's ID.
    std::map<std::string, std::string> paidOrders;
    // Every roll gives this: 0 wins each chance and picks the first, 0.999 loses it and picks the last.
    std::optional<double> luck;
};
} // namespace LocalServer
