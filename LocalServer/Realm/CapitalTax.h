// The guild that holds a world's capital takes its share of all the trade there. Its stores show that as the blood tax.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Of a profit that was made in this world: gives the guild its share, and tells how much that was.
int64_t PayCapitalTax(const Moment& moment, int world, int64_t gold);
// A caravan pays as it is accepted; what the lords whom nobody plays trade unseen is reckoned a day after this, and so
// on.
void SetCapitalTax(const Moment& moment, int world, float rate);
} // namespace LocalServer
