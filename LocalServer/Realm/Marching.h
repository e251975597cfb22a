// The rules for marches: what stops them, how they arrive, fight and return, and what happens in army bases.
#pragma once

#include "LocalServer/Realm/Map.h"
#include "Project/Network/Http/Protocol/Marches.h"

namespace LocalServer
{
int64_t SumOf(const Price& price);
// Adds these resources to the amounts that the report lists. If `sign` is -1, subtracts them.
void Show(Mail& report, const Price& price, int sign = 1);

// Why a march can't set out, or has to turn back at its target. `ACTION_SUCCESS` means that nothing stops it.
using Obstacle = KingdomActionStartCBData::Code;

// Why the target rules out a march of this type. It is checked when the march sets out, and again when it arrives.
Obstacle ObstacleAt(const Seat& home, KingdomActionType type, const Land& target);

// The time from which the lord may found the next town, and the time from which the lord may attack a shrine again.
DateTime NextSettlement(const Seat& seat);
DateTime NextShrineAction(const Seat& seat);

// Whether a march of any lord except `holderID` is on its way to this place.
bool IsMarchedOn(const Moment& moment, Place place, int64_t holderID = NONE);
// The IDs of the holding's lord and of all lords who have heroes there. Empty for a wild land.
std::set<int64_t> DefendersOf(const Moment& moment, const Land& land);
// Makes the client of each defender reload its marches.
void AlertDefenders(const Moment& moment, const Land& land);
// Call this when a march changes. The clients of the march's lord and of the defenders then reload their marches. If
// the march turns back, call this before `TurnBack`: for a returning march, the defenders aren't alerted.
void AlertBothEnds(const Moment& moment, const March& march);
// The march turns round wherever it is. Its way home takes as long as its way so far.
void TurnBack(const Moment& moment, March& march);
// If the start of the march was announced in the chat, announces there that it has turned back.
void TellOfRetreat(const Moment& moment, const March& march);
// Ends a march: its heroes are back where they set out from, its load goes into the stores, and its record is removed.
void ComeHome(const Moment& moment, March& march);
// Returns the guests with these IDs. The result is empty if the lord can't send them all home in one march.
std::vector<Hero*> GuestsNamed(const Seat& seat, const std::vector<Json>& hiredIDs);
// Sends these heroes home from the holding where they are. They must all have the same home.
March& SendHome(const Moment& moment, const std::vector<Hero*>& guests);
// Removes the lord's marches, and cancels the battles that they were about to fight on the road.
void DropMarches(const Moment& moment, int64_t lordID);

// Plays the battle of an attack that has arrived, with its losses, loot and conquest. Sends the reports. Returns true
// if the attack has won.
bool Clash(const Seat& home, March& march, const Land& target);
// Plays the battle between an attack and the march that intercepts it. Returns true if the attack is defeated.
bool Skirmish(const Moment& moment, const March& attack, const March& interception);
// Sends the reports of scouts who have arrived at their target.
void Spy(const Seat& home, const March& march, const Land& target);
// Plays the battle when the Yellow Turbans attack a lord's shrine, and sends the report. Returns true if they have won.
bool Assault(const Moment& moment, const HellArmy& army, const Land& shrine);
void Spy(const Seat& home, const HellArmy& army);

// ---- Taking over and leaving army bases

// The heroes of the march stay in this army base. All goods that they carry turn into food for the base.
void Quarter(const Seat& base, March& march, Mail* report = nullptr);
// Whether the hero may command an army base. Every hero may, except one who follows another hero in a corps.
bool MayCommand(const Moment& moment, const Hero& hero);
// Makes this hero the commander of the base, which then belongs to the hero's lord.
void PutInCommand(const Moment& moment, Holding& base, int64_t hiredID);
// Takes over an army base after a won attack. The attackers stay there under their leader, and the surviving defenders
// go home.
void Occupy(const Seat& home, March& march, const Land& target);
// Sends the lord's heroes home from this army base. If the lord held the base, another lord with heroes there takes it
// over with its food. If there is none, the base becomes wild: the holding `base` is removed, and its food goes to the
// lord's primary town.
void LeaveBase(const Moment& moment, Holding& base, int64_t lordID);
void LeaveAllBases(const Moment& moment, int64_t lordID);
// Makes all army bases of the guild's members wild. None of them is handed over to another lord.
void LeaveAllBases(const Moment& moment, const Guild& guild);
} // namespace LocalServer
