#pragma once

#include "LocalServer/Server.h"
#include "Programs/Support/SteppedClock.h"

// Brings the game and the local server together, which know nothing of each other.
namespace LocalServing
{
// With this build's key, languages and archives, and the world in the application's data folder. Its clock is the
// wall's.
LocalServer::Options OptionsOfThisBuild();
// The same for a run that is stepped by hand: this clock, which follows the application, and always the same chances.
LocalServer::Options OptionsOfSteppedRun(const SteppedClock& clock);
// Makes it the configuration host of the running application.
void PointGameAt(LocalServer::Server& server);
// The one that the game was pointed at. Throws when the build has a real host.
LocalServer::Server& TheServer();
// Its clock jumps ahead, and the game's with it.
void Skip(TimeSpan span);
// Every roll of its dice gives this; with none they roll again.
void FixLuck(std::optional<double> luck);
} // namespace LocalServing
