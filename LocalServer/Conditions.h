#pragma once

#include "Engine/Core/DateTime.h"

#include <map>

namespace LocalServer
{
// A state that turns players away: its number as it travels, and its length in seconds (0 is open-ended).
struct Period
{
    int state = 0;
    DateTime start;
    int64_t duration = 0;
    std::string message;
};

// What the keepers of a real server would decide from day to day. It is not saved with the world.
struct Conditions
{
    // What the server list says of a server, by its ID. State -2 is full, and takes no new accounts; -1 is busy; from 1
    // on it is in maintenance.
    std::map<int, Period> listedStates;
    // Every request is refused with code 4. State 1 is maintenance, 2 the earthquake.
    std::optional<Period> maintenance;
    // By login ID: the account's requests are refused with code 10. State 11 is for a time, 12 for ever.
    std::map<std::string, Period> bans;
    // A client below the oldest version is refused with code 2; the newest is only offered. "" is the client's own.
    std::string oldestClient;
    std::string newestClient;
    bool hasNotice = true;
    // Added to the server's clock.
    TimeSpan clockShift;
};
} // namespace LocalServer
