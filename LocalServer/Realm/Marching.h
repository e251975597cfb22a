// What becomes of a march once it has set out.
#pragma once

#include "LocalServer/Realm/Map.h"

namespace LocalServer
{
int64_t SumOf(const Price& price);
// Adds a cargo to the counts of a report.
void Show(Mail& report, const Price& price, int sign = 1);

// The codes of a march's request.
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
    // The heroes aren't free, or the target is gone: the client didn't know it yet, and reads the holding anew.
    Abnormal = 99
};

// What about the target stands against such a march. It is asked as the march sets out, and again as it arrives.
Obstacle ObstacleAt(const Seat& home, KingdomActionType type, const Land& target);

// From when on the lord may settle, or attack a shrine, again.
DateTime NextSettlement(const Seat& seat);
DateTime NextShrineAction(const Seat& seat);

// Whether an army is on its way there that isn't its holder's own.
bool IsMarchedOn(const Moment& moment, Place place, int64_t holderID = NONE);
// The holding's own lord, and whoever has heroes there; nobody in the wilds.
std::set<int64_t> DefendersOf(const Moment& moment, const Land& land);
// Tells the clients of them all.
void AlertDefenders(const Moment& moment, const Land& land);
// Tells the clients of both ends that the march has changed.
void AlertBothEnds(const Moment& moment, const March& march);
// From wherever it is: the way home is as long as the way so far.
void TurnBack(const Moment& moment, March& march);
// Whoever has heard that it set out hears that it comes to nothing.
void TellOfRetreat(const Moment& moment, const March& march);
// The heroes are where they set out from, the load is in the stores, and the march's record is gone.
void ComeHome(const Moment& moment, March& march);
// The guests of the current holding that these IDs name, or the lord's own who are guests elsewhere. Empty unless all
// are of one home and at one host.
std::vector<Hero*> GuestsNamed(const Seat& seat, const std::vector<Json>& hiredIDs);
// These guests, or these heroes of an army base, set out for their home.
March& SendHome(const Moment& moment, const std::vector<Hero*>& guests);
// The lord's marches are no more. Who was about to meet one of them in the field goes on alone.
void DropMarches(const Moment& moment, int64_t lordID);

// An attack has arrived: the battle, its losses, spoils and conquests, and the reports. True when it has won.
bool Clash(const Seat& home, March& march, const Land& target);
// An attack and its interception have met in the field. True when the attack is beaten off.
bool Skirmish(const Moment& moment, const March& attack, const March& interception);
// Scouts have arrived.
void Spy(const Seat& home, const March& march, const Land& target);
// The Yellow Turbans are before a held shrine: the battle, its losses and the report. True when they have won.
bool Assault(const Moment& moment, const HellArmy& army, const Land& shrine);
void Spy(const Seat& home, const HellArmy& army);

// ---- Army bases

// The heroes stay in this base, and their load turns into its food.
void Quarter(const Seat& base, March& march, Mail* report = nullptr);
// Anybody who follows no other in a corps.
bool MayCommand(const Moment& moment, const Hero& hero);
// The base is then his lord's.
void PutInCommand(const Moment& moment, Holding& base, int64_t hiredID);
// The victors stay under their leader, and what is left of the garrison goes home.
void Occupy(const Seat& home, March& march, const Land& target);
// The lord's heroes there go home. If he was its lord, another takes over, also its food; or it is nobody's, and then
// `base` is gone, and he has the food at home.
void LeaveBase(const Moment& moment, Holding& base, int64_t lordID);
// He leaves the guild that holds them, or starts anew.
void LeaveAllBases(const Moment& moment, int64_t lordID);
// It is bankrupt: no member takes another's place.
void LeaveAllBases(const Moment& moment, const Guild& guild);
} // namespace LocalServer
