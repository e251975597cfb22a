// Functions that write a lord and the lord's holdings into a reply. They must write every key that the client reads in
// its `Extract` functions. If a key is missing, the client uses 0 or keeps an old value.
#pragma once

#include "LocalServer/Wire/Values.h"
#include "Project/Data/GLEnum/Application.h"

namespace LocalServer
{
// ---- Writing the lord's data

void WriteUser(Json& reply, const Seat& seat);
// Writes "KingdomType" and "UserRankingPoint".
void WriteStanding(Json& reply, const Seat& seat);
void WriteDiamonds(Json& reply, const Seat& seat);
void WriteElements(Json& reply, const Seat& seat);
void WriteReputation(Json& reply, const Seat& seat);
// Writes "VIPPoint" and "UserVIPEffectList".
void WriteVip(Json& reply, const Seat& seat);
// Writes the task of this kind that ends next in any of the lord's holdings. The device notifies the player of it.
void WriteNotice(Json& reply, const Seat& seat, CompleteType kind);
// Writes "TerritoryList": all of the lord's holdings except army bases.
void WriteOwnLands(Json& reply, const Seat& seat);
// Writes which of the lord's heroes are guests in other holdings, and which are in army bases or on a march from one.
void WriteHeroesAway(Json& reply, const Seat& seat);

// ---- Writing a holding's data

// Writes everything about the holding except the marches. It can also be an army base.
void WriteHolding(Json& reply, const Seat& seat);
// Writes how much of each resource the holding has, and how much it produces. First updates the production rates in all
// of the lord's holdings. Many rules rely on that.
void WriteResources(Json& reply, const Seat& seat);
void WriteSlot(Json& reply, const Slot& slot);
void WriteArt(Json& reply, const Seat& seat, TechnologyType type);
// Writes the training of this unit type, the number of these units in the holding, and the lord's total. Only the total
// includes units that heroes lead.
void WriteDrill(Json& reply, const Seat& seat, int unitType);
// Writes "ArmUnitList", "ArmUnitInjuredList" and "TotalArmUnitList".
void WriteUnits(Json& reply, const Seat& seat);
// Writes "ItemUsingList" and "ItemHideList".
void WriteBoosts(Json& reply, const Seat& seat);

// ---- Writing heroes, items and the temple

void WriteHero(Json& reply, const Holding& home, const Hero& hero);
// `WriteHeroStats` writes the hero's level, stats, experience and hit points. `WriteHeroItems` writes "ItemList" and
// "InvenList".
void WriteHeroStats(Json& reply, const Hero& hero);
void WriteHeroItems(Json& reply, const Hero& hero);
// Writes "HeroList": the lord's heroes and the holding's guests. Call `WriteItems` too, since the rows refer to items.
void WriteHeroes(Json& reply, const Seat& seat);
// Writes "ItemGainedList" and "ItemStorageList".
void WriteItems(Json& reply, const Seat& seat);
void WriteCorps(Json& reply, const Seat& seat);
void WriteGovernor(Json& reply, const Seat& seat);
void WriteHiringLines(Json& reply, const Seat& seat);
// Writes the heroes on patrol, and the hero in training.
void WritePosts(Json& reply, const Seat& seat);
void WriteHealings(Json& reply, const Seat& seat);
// Writes the heroes for hire, the time at which new ones come, and the number of free refreshes.
void WriteTemple(Json& reply, const Seat& seat);
} // namespace LocalServer
