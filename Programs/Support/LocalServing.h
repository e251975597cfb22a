#pragma once

#include "LocalServer/Server.h"
#include "Programs/Support/SteppedClock.h"

// Connects the game and the local server, which know nothing of each other.
namespace LocalServing
{
// Options with this build's key, languages and archives, a world in the application's data folder, and the wall clock.
LocalServer::Options OptionsOfThisBuild();
// Like `OptionsOfThisBuild`, but with `clock` instead of the wall clock, and with the same random numbers in every run.
LocalServer::Options OptionsOfSteppedRun(const SteppedClock& clock);
// Makes the server the configuration host of the running application.
void PointGameAt(LocalServer::Server& server);
// The server that the game was pointed at. Throws if the build has a real host.
LocalServer::Server& TheServer();
// Sets the server's clock ahead, and the game's with it.
void Skip(TimeSpan span);
// Makes every random number of the server `luck`. Without a value they are random again.
void FixLuck(std::optional<double> luck);
} // namespace LocalServing
