#pragma once

#include "LocalServer/Server.h"

// Brings the game and the local server together, which know nothing of each other.
namespace LocalServing
{
// With this build's key, languages, archives and enumerations, and the world in the application's data folder.
LocalServer::Options OptionsOfThisBuild();
// Makes it the configuration host of the running application.
void PointGameAt(const LocalServer::Server& server);
} // namespace LocalServing
