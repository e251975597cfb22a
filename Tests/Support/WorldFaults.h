#pragma once

#include "LocalServer/State/World.h"

namespace LocalServer
{
// What no request may ever leave behind: an ID that names nothing, and a count below nothing.
std::vector<std::string> FaultsOf(World& world);
} // namespace LocalServer
