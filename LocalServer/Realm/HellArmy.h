// The Yellow Turbans march on shrines: for a rival's diamonds, for a quest of the shrine's own lord, and once a day by
// themselves. A shrine that they take is nobody's again.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// They are the more, the further the shrine lies from its lord's primary town; and many more for a caller who pays.
void CallHellArmy(const Moment& moment, const Holding& shrine, int64_t callerID = NONE);
// On each shrine that the lord holds.
void CallHellArmies(const Seat& seat);
} // namespace LocalServer
