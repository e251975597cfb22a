// The rules for marches: what stops them, how they arrive, fight and return, and what happens in army bases.
#pragma once

#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
int64_t SumOf(const Price& price);
// Adds the amounts of a cargo to the counts of a report, or subtracts them if `sign` is -1.
void Show(Mail& report, const Price& price, int sign = 1);

// Why a march can't set out: the result codes of its request.
enum class Obstacle
{
    None,
    OwnLand,
    Shield,
    ScoutsInCompany,
    AnothersLand,
    SameLand,
    SiteTaken,
    TownLimit,
    Eastwards,
    VillageLimit,
    InvalidInput,
    Resources,
    Capacity,
    ShrineCoolDown,
    OwnGuests,
    SettlingFromShrine,
    SettlementCoolDown,
    CampBeaten,
    Vassal,
    GuildMate,
    NeedsArt,
    AttackOnBankrupt = 22,
    SupportOfBankrupt,
    AlreadyIntercepted = 25,
    // The heroes aren't free, or the target is gone. The client then reads the holding again.
    Abnormal = 99
};

// Why the target rules out a march of this type, or `None`. It is checked when the march sets out, and again when it
// arrives.
Obstacle ObstacleAt(const Seat& home, KingdomActionType type, const Land& target);

// The time from which the lord may found the next town, and the time from which the lord may attack a shrine again.
DateTime NextSettlement(const Seat& seat);
DateTime NextShrineAction(const Seat& seat);

// Whether a march of any lord except `holderID` is on its way to this place.
bool IsMarchedOn(const Moment& moment, Place place, int64_t holderID = NONE);
// The IDs of the holding's lord and of all lords who have heroes there. Empty for a wild land.
std::set<int64_t> DefendersOf(const Moment& moment, const Land& land);
// Makes the clients of all lords whom `DefendersOf` returns ask for their marches again.
void AlertDefenders(const Moment& moment, const Land& land);
// Tells the client of the march's lord, and those of the defenders at its target, that the march has changed.
void AlertBothEnds(const Moment& moment, const March& march);
// The march turns round wherever it is. Its way home takes as long as its way so far.
void TurnBack(const Moment& moment, March& march);
// If the start of the march was announced in the chat, announces there that it has turned back.
void TellOfRetreat(const Moment& moment, const March& march);
// Ends a march: its heroes are back where they set out from, its load goes into the stores, and its record is removed.
void ComeHome(const Moment& moment, March& march);
// Returns the guests with these IDs. They must all have the same home and be in the same holding, and the lord must own
// one of the two. Otherwise the result is empty.
std::vector<Hero*> GuestsNamed(const Seat& seat, const std::vector<Json>& hiredIDs);
// Sends these heroes home from the holding where they are. They must all have the same home.
March& SendHome(const Moment& moment, const std::vector<Hero*>& guests);
// Removes the lord's marches. A march that was about to fight one of them on the road continues, or goes home if it was
// an interception.
void DropMarches(const Moment& moment, int64_t lordID);

// An attack has arrived. Plays the battle, with its losses, loot and conquest, and sends the reports. Returns true if
// the attack has won.
bool Clash(const Seat& home, March& march, const Land& target);
// An attack and the march that intercepts it have met on the road. Plays their battle, and returns true if the attack
// is defeated.
bool Skirmish(const Moment& moment, const March& attack, const March& interception);
// Scouts have arrived. Sends the reports of what they see.
void Spy(const Seat& home, const March& march, const Land& target);
// The Yellow Turbans have reached a shrine that a lord holds. Plays the battle, with its losses and the report. Returns
// true if they have won.
bool Assault(const Moment& moment, const HellArmy& army, const Land& shrine);
void Spy(const Seat& home, const HellArmy& army);

// ---- Army bases

// The heroes of the march stay in this army base, and its load is added to the base's food.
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
// Calls `LeaveBase` for this lord and each army base.
void LeaveAllBases(const Moment& moment, int64_t lordID);
// Makes all army bases of the guild's members wild, when the guild goes bankrupt. No other member may take them over.
void LeaveAllBases(const Moment& moment, const Guild& guild);
} // namespace LocalServer
