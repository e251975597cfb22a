#pragma once

#include "LocalServer/State/World.h"

namespace LocalServer
{
// The faults in the world, such as an ID without its record, or a negative count. No request may cause any.
std::vector<std::string> FaultsOf(World& world);
} // namespace LocalServer
