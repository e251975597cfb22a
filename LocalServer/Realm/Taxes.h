// Trade is taxed twice: by the shrine of its kingdom, and by the guild that holds the capital of its world. A caravan
// pays both taxes when it is accepted. Locals (lords whom the server plays) also trade without caravans: `UnseenTrade`
// computes how much.
#pragma once

#include "LocalServer/Turn.h"

namespace LocalServer
{
// ---- Taxes that a shrine collects

// Brings `Kingdom::Taxes` of the shrine's kingdom up to date, and returns the kingdom. Call this before you read these
// taxes, and before you change the kingdom's `TaxRate` or `MessageTerm`.
Kingdom& Levy(const Seat& shrine);
// Calls `Levy` for each shrine among these holdings. Call this before a lord changes guilds, and before a guild becomes
// a vassal or stops being one, since that can change who gets a share of the tax.
void LevyFor(const Moment& moment, const std::vector<Holding*>& holdings);

// ---- A capital's tax on trade

// Takes the capital's tax on a trade profit that was made in this world, and gives it to the guild that holds the
// capital. Returns the amount of the tax.
int64_t PayCapitalTax(const Moment& moment, int world, int64_t gold);
// Sets the tax rate of a world's capital. From then on, lords whom the server plays pay this tax once a day.
void SetCapitalTax(const Moment& moment, int world, float rate);
} // namespace LocalServer
