// Trade is taxed twice: by the palace of its city, and by the guild that holds its world's capital.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// ---- A palace's

// A caravan pays as it is accepted. The locals also trade unseen, and more while the city is promoted. That is reckoned
// here, by whole hours: whenever somebody looks at the books, and before the rate or the promotion changes.
Kingdom& Levy(const Seat& shrine);
// The same in each palace among these. A vassal's master has a share of it, so this comes before any change of who
// belongs to whom.
void LevyFor(const Moment& moment, const std::vector<Holding*>& holdings);

// ---- The capital's

// Of a profit that was made in this world: gives the guild its share, and tells how much that was.
int64_t PayCapitalTax(const Moment& moment, int world, int64_t gold);
// A caravan pays as it is accepted; what the locals trade unseen is reckoned a day after this, and so on.
void SetCapitalTax(const Moment& moment, int world, float rate);
} // namespace LocalServer
