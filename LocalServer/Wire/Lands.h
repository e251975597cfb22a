// Functions that write lands, marches and caravans into a reply. `seat` is that of the lord who has sent the request.
#pragma once

#include "LocalServer/Realm/Map.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
class Ranking;

// Writes the five keys that name a kingdom.
void WriteKingdomHeader(Json& reply, const Book& book, int64_t kingdomID);
// Writes where the holding lies, its kingdom's tax rate, and the announcement of the kingdom's ruler.
void WritePlace(Json& reply, const Seat& seat);
// Writes what anybody may know of a land, its kingdom and its owner. Every list of lands has these keys.
void WriteLand(Json& reply, const Seat& seat, const Land& land);
Json LandRow(const Seat& seat, const Land& land);
// Writes "GuildID", "GuildName", "GuildMarkID" and "GuildBankruptcyState". `guild` can be null.
void WriteGuildBadge(Json& reply, const Moment& moment, const Guild* guild);
// Writes a lord's "VIPPoint", "ReputationValue" and "ReputationNameFmID".
void WriteRenown(Json& reply, const Book& book, const Lord& lord);
void WriteBaseLand(Json& reply, const Seat& seat, const Land& land, const Ranking& guilds);
// Writes "AllCapitalProsperity": the prosperity of each world's capital.
void WriteCapitals(Json& reply, const Moment& moment);

// Writes all marches of the lord, and those of others that are heading for the lord's holdings or for an army base
// where the lord has heroes.
void WriteMarches(Json& reply, const Seat& seat);
void WriteMarch(Json& reply, const Seat& seat, const March& march);
// Writes "TradeList": the caravans from and to the holding.
void WriteTrades(Json& reply, const Seat& seat);
// `WaitingCaravans`: the caravans that the holding has yet to accept. `OpenTradeCount`: the number of neighbours to
// whom the holding could send a caravan.
std::vector<Caravan*> WaitingCaravans(const Seat& seat);
int OpenTradeCount(const Seat& seat);
// Writes "HeroDispatchList": the holding's heroes who are guests elsewhere, and its own guests.
void WriteGuests(Json& reply, const Seat& seat);
// Writes "HeroShrineExpList": the lord's heroes who take part in an exploration.
void WriteExplorers(Json& reply, const Seat& seat);
// Lists the lord's heroes at army bases, for the keys "ArmyBaseHeroInfoList" and "HeroArmyBaseList".
Json HeroesInBases(const Seat& seat);
} // namespace LocalServer
