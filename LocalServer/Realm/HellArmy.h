// The Yellow Turbans send an army against a player's shrine once a day. They send another one if a rival lord pays
// diamonds for the attack, or if a quest of the shrine's own lord calls them. A shrine that they conquer belongs to
// nobody.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Sends an army to this shrine. The army is larger if the shrine lies far from its lord's primary town, and much larger
// if another lord (`callerID`) has paid for it.
void CallHellArmy(const Moment& moment, const Holding& shrine, int64_t callerID = NONE);
// Sends an army to each shrine that the lord holds.
void CallHellArmies(const Seat& seat);
} // namespace LocalServer
