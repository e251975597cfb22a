// Once a day, the Yellow Turbans attack each shrine of a player. They also attack a shrine if a rival lord pays
// diamonds for it, or if a quest of the shrine's own lord calls them. A shrine that they conquer belongs to nobody.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// Sends an army to attack this shrine. `callerID` is the lord who has paid for the attack, or NONE.
void CallHellArmy(const Moment& moment, const Holding& shrine, int64_t callerID = NONE);
// Sends an army to attack each shrine that the lord holds.
void CallHellArmies(const Seat& seat);
} // namespace LocalServer
