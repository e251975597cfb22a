// What a reply tells of a lord and his holdings. Each writer answers one of the client's extractors, and writes all of
// its keys, since a missing one reads as 0.
#pragma once

#include "LocalServer/Wire/Values.h"
#include "Project/Data/GLEnum/Application.h"

namespace LocalServer
{
// ---- The lord

void WriteUser(Json& reply, const Seat& seat);
// "KingdomType" and "UserRankingPoint".
void WriteStanding(Json& reply, const Seat& seat);
void WriteDiamonds(Json& reply, const Seat& seat);
// The five elements.
void WriteElements(Json& reply, const Seat& seat);
void WriteReputation(Json& reply, const Seat& seat);
// "VIPPoint" and "UserVIPEffectList".
void WriteVip(Json& reply, const Seat& seat);
// The next work of this kind to end in any of his holdings, for the device's notification.
void WriteNotice(Json& reply, const Seat& seat, CompleteType kind);
// "TerritoryList": all but his army bases.
void WriteOwnLands(Json& reply, const Seat& seat);
// "DispatchingHiredIDList" and "ArmyBaseHiredIDList".
void WriteHeroesAway(Json& reply, const Seat& seat);

// ---- A holding

// All of it but the marches; for an army base too.
void WriteHolding(Json& reply, const Seat& seat);
// It renews the rates first, in all of his holdings.
void WriteResources(Json& reply, const Seat& seat);
void WriteSlot(Json& reply, const Slot& slot);
void WriteArt(Json& reply, const Seat& seat, TechnologyType type);
// With the holding's and the lord's count of the type.
void WriteDrill(Json& reply, const Seat& seat, int unitType);
// "ArmUnitList", "ArmUnitInjuredList" and "TotalArmUnitList".
void WriteUnits(Json& reply, const Seat& seat);
// "ItemUsingList" and "ItemHideList".
void WriteBoosts(Json& reply, const Seat& seat);

// ---- Heroes

// One hero's keys, as in a row of "HeroList" or the reply to hiring him.
void WriteHero(Json& reply, const Holding& home, const Hero& hero);
// His level, stats, experience and hit points; "ItemList" and "InvenList".
void WriteHeroStats(Json& reply, const Hero& hero);
void WriteHeroItems(Json& reply, const Hero& hero);
// "HeroList": all of the lord's, and the holding's guests. Send WriteItems with it.
void WriteHeroes(Json& reply, const Seat& seat);
// "ItemGainedList" and "ItemStorageList".
void WriteItems(Json& reply, const Seat& seat);
void WriteCorps(Json& reply, const Seat& seat);
void WriteGovernor(Json& reply, const Seat& seat);
void WriteHiringLines(Json& reply, const Seat& seat);
// The patrol, and the hero in training.
void WritePosts(Json& reply, const Seat& seat);
void WriteHealings(Json& reply, const Seat& seat);
// The offers, their renewal, and the free refreshes.
void WriteTemple(Json& reply, const Seat& seat);
} // namespace LocalServer
