// What a reply tells of the map, and of what is on its roads. The seat is that of the lord who asks.
#pragma once

#include "LocalServer/Realm/Map.h"
#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
class Ranking;

// The five keys that name a kingdom.
void WriteKingdomHeader(Json& reply, const Book& book, int64_t kingdomID);
// Where a holding lies, with the tax and the notice that hold there and the times of their last change.
void WritePlace(Json& reply, const Seat& seat);
// What anybody may know of a land and its owner: the keys of every list of lands, with the kingdom's header.
void WriteLand(Json& reply, const Seat& seat, const Land& land);
Json LandRow(const Seat& seat, const Land& land);
// "GuildID", "GuildName", "GuildMarkID" and "GuildBankruptcyState"; also of none.
void WriteGuildBadge(Json& reply, const Moment& moment, const Guild* guild);
// A lord's "VIPPoint", "ReputationValue" and "ReputationNameFmID".
void WriteRenown(Json& reply, const Book& book, const Lord& lord);
void WriteBaseLand(Json& reply, const Seat& seat, const Land& land, const Ranking& guilds);
// "AllCapitalProsperity".
void WriteCapitals(Json& reply, const Moment& moment);

// His own marches and those that come towards him or a base where he has heroes, always all of them.
void WriteMarches(Json& reply, const Seat& seat);
void WriteMarch(Json& reply, const Seat& seat, const March& march);
// "TradeList" of the holding.
void WriteTrades(Json& reply, const Seat& seat);
// The caravans that wait for the holding's answer, and how many neighbours it could send one to.
std::vector<Caravan*> WaitingCaravans(const Seat& seat);
int OpenTradeCount(const Seat& seat);
// "HeroDispatchList": the holding's heroes who are guests elsewhere, and its own guests.
void WriteGuests(Json& reply, const Seat& seat);
// "HeroShrineExpList".
void WriteExplorers(Json& reply, const Seat& seat);
// The rows of "ArmyBaseHeroInfoList" and "HeroArmyBaseList".
Json HeroesInBases(const Seat& seat);
} // namespace LocalServer
