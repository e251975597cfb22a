#pragma once

#include "LocalServer/State/Hero.h"
#include "LocalServer/State/Place.h"
#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Data/GLEnum/Lands.h"

namespace LocalServer
{
// An amount at a certain time, and how it grows from then on. The client computes the current amount itself. So send it
// these numbers unchanged, or the amount on the screen may jump.
struct Stock
{
    double Count = 0;
    DateTime Time;
    // The growth in an hour, or in a day if `IsDaily`.
    double Rate = 0;
    double Capacity = 0;
    RECORD(Stock, Count, Time, Rate, Capacity)
};

inline constexpr std::array STOCKS = {Resource::Gold, Resource::Food,       Resource::Wood,
                                      Resource::Iron, Resource::TradeGoods, Resource::HeroDrillCard};

constexpr bool IsDaily(Resource stock)
{
    return stock == Resource::TradeGoods || stock == Resource::HeroDrillCard;
}

struct Slot
{
    int FinishedLevel() const { return Level - Work.IsRunning; }

    TerritoryLandType Ground = TerritoryLandType::Grassland;
    BuildingType Building = BuildingType::None;
    // While a construction is running, this is already the level that it leads to.
    int Level = 0;
    Task Work;
    RECORD(Slot, Ground, Building, Level, Work)
};

// Units of one type in training. A finished drill is kept with a count of 0.
struct Drill
{
    int64_t Count = 0;
    Task Work;
    RECORD(Drill, Count, Work)
};

// A hero's treatment in the temple. The hero is healed at once, but the treatment takes up one of the temple's places
// until `Work` ends.
struct Healing
{
    int HeroID = 0;
    Task Work;
    RECORD(Healing, HeroID, Work)
};

// A shop item in use. If it lasts for ever, its term has 0 seconds and is not running.
struct Boost
{
    int ShopItemID = 0;
    double Count = 0;
    Task Term;
    RECORD(Boost, ShopItemID, Count, Term)
};

// A town, a shrine, a village or an army base that a lord holds.
struct Holding
{
    bool IsTown() const { return Kind == KingdomLandType::Territory; }
    bool IsShrine() const { return Kind == KingdomLandType::Shrine; }
    bool IsArmyBase() const { return Kind >= KingdomLandType::ArmyBaseCapital; }
    bool IsVillage() const { return !IsTown() && !IsShrine() && !IsArmyBase(); }
    // The slot with this building, or null.
    Slot* SlotOf(BuildingType building);
    const Slot* SlotOf(BuildingType building) const;
    // For an index from a request: throws BadRequest when there is no such slot.
    Slot& SlotAt(int64_t index);
    // The holding's first hero whose post has this kind and target, or null.
    const Hero* HeroAt(PostKind kind, int64_t target = NONE) const;
    // The hero who is posted in this slot, or null. For the slot of the castle or the shrine, it is the governor.
    const Hero* HeroIn(size_t slot) const;
    const LocalServer::Corps* CorpsOf(int64_t hiredID) const;
    // Whether the shrine got a new lord after `start`, the time when a march set out for this shrine.
    bool WasTakenAfter(DateTime start) const { return Occupied > start; }

    int64_t ID = NONE;
    int64_t OwnerID = NONE;
    KingdomLandType Kind = KingdomLandType::Territory;
    LocalServer::Place Place;
    // The name as replies contain it: a text in double quotes, or the ID of a text in the client's format table.
    std::string NameValue;
    DateTime Occupied;
    Task Shield;
    // When the holding last lost its shield by sending out a march, such as an attack. Don't rename this to
    // RestrictStart: older save files have another time under that name.
    DateTime ShieldGivenUp;

    std::map<Resource, Stock> Stocks;
    // Only in older save files: now this is `Lord::TradeGold`.
    int64_t TradeGold = 0;
    std::vector<Slot> Slots;
    std::map<int64_t, Boost> Boosts;

    // The units that no hero leads.
    LocalServer::Units Units;
    LocalServer::Units Wounded;
    // The keys are unit types.
    std::map<int, Drill> Drills;

    std::map<int64_t, Hero> Heroes;
    std::map<int64_t, LocalServer::Corps> Corps;
    std::map<int64_t, Healing> Healings;
    std::map<int64_t, SkillNotice> SkillNotices;
    std::vector<int> TempleOffers;
    // When the heroes on offer are replaced by others. Not set before the first offer.
    DateTime VisitorsLeave;
    // The items in the warehouse.
    std::vector<Item> Items;

    // The hero who governs the holding ("LordHero" in the protocol). The governor of an army base is stored in the
    // `Heroes` of another holding.
    int64_t GovernorID = NONE;
    DateTime GovernorSince;
    DateTime GovernorLockedUntil;
    std::string Greeting;

    // When the town's next regular report is due. Other holdings have no reports.
    DateTime NextReport;
    RECORD(Holding, ID, OwnerID, Kind, Place, NameValue, Occupied, Shield, ShieldGivenUp, Stocks, TradeGold, Slots,
           Boosts, Units, Wounded, Drills, Heroes, Corps, Healings, SkillNotices, TempleOffers, VisitorsLeave, Items,
           GovernorID, GovernorSince, GovernorLockedUntil, Greeting, NextReport)
};
} // namespace LocalServer
