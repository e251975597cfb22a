#pragma once

#include "LocalServer/State/Record.h"

#include <compare>

namespace LocalServer
{
// The place of a land on the map: its kingdom, and its number there.
struct Place
{
    int64_t Key() const { return KingdomID * 1000 + LandID; }
    auto operator<=>(const Place&) const = default;

    int64_t KingdomID = NONE;
    int LandID = -1;
    RECORD(Place, KingdomID, LandID)
};
} // namespace LocalServer
