#pragma once

#include "LocalServer/Server.h"
#include "Programs/Support/SteppedClock.h"

// Connects the game and the local server, which know nothing of each other.
namespace LocalServing
{
// Options for a server that fits this build of the game. The server uses the wall clock, and saves its world in the
// game's data folder.
LocalServer::Options OptionsOfThisBuild();
// Like `OptionsOfThisBuild`, but with `clock` instead of the wall clock, and with the same random numbers in every run.
LocalServer::Options OptionsOfSteppedRun(const SteppedClock& clock);
void PointGameAt(LocalServer::Server& server);
// The server that was passed to `PointGameAt`. Throws if there is none.
LocalServer::Server& TheServer();
// Sets the server's clock ahead, and the game's with it.
void Skip(TimeSpan span);
// Makes the server use `luck` instead of random numbers. Without a value, it uses random numbers again.
void FixLuck(std::optional<double> luck);
} // namespace LocalServing
