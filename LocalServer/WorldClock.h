#pragma once

#include "LocalServer/State/World.h"

#include <functional>

namespace LocalServer
{
// The world's time. It follows the machine's clock, but never goes back, and doesn't jump ahead when a wrong clock is
// corrected.
class WorldClock
{
public:
    // `machine` returns the time on the machine's clock.
    WorldClock(World& world, std::function<DateTime()> machine) : m_World(world), m_Machine(std::move(machine)) {}

    // The time in whole seconds. If the machine's clock was put back or corrected since the world's last change, this
    // adapts `World::SkippedSeconds` and `World::Setback`.
    DateTime Now();
    // Sets the world's time ahead by `span`, and returns the new time.
    DateTime Skip(TimeSpan span);

private:
    World& m_World;
    std::function<DateTime()> m_Machine;
};
} // namespace LocalServer
