#pragma once

#include "LocalServer/State/Lord.h"

namespace LocalServer
{
// All that goes on on one server of the list. A commit writes anew only those entries of its maps that have changed.
struct Realm
{
    // The oldest first.
    std::vector<Holding*> HoldingsOf(const Lord& lord);
    // Whoever has hired him. None when there is no such hero.
    Holding* HomeOf(int64_t hiredID);
    Hero* FindHero(int64_t hiredID);

    std::map<int64_t, Lord> Lords;
    std::map<int64_t, Holding> Holdings;
    RECORD(Realm, Lords, Holdings)
};
} // namespace LocalServer
