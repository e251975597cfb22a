#pragma once

#include "LocalServer/State/Hero.h"
#include "LocalServer/State/Place.h"
#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Data/GLEnum/Lands.h"

namespace LocalServer
{
// The count that was true at a time, and how it grows since. It is sent as it lies here, so that numbers don't jump.
struct Stock
{
    double Count = 0;
    DateTime Time;
    // An hour, unless it IsDaily.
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
    // While the work runs, the level that it will reach.
    int Level = 0;
    Task Work;
    RECORD(Slot, Ground, Building, Level, Work)
};

// A finished one stays, with a count of 0.
struct Drill
{
    int64_t Count = 0;
    Task Work;
    RECORD(Drill, Count, Work)
};

// The hero is well at once; this keeps the temple's line busy.
struct Healing
{
    int HeroID = 0;
    Task Work;
    RECORD(Healing, HeroID, Work)
};

// A shop item in use. One of 0 seconds lasts for ever, and its term is not running.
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
    // The slot with this building, or none.
    Slot* SlotOf(BuildingType building);
    const Slot* SlotOf(BuildingType building) const;
    // For an index from a request: throws BadRequest when there is no such slot.
    Slot& SlotAt(int64_t index);
    // The first of its heroes with such a post, or none.
    const Hero* HeroAt(PostKind kind, int64_t target = NONE) const;
    // The one who is posted in this slot. The governor sits in the mansion or the shrine.
    const Hero* HeroIn(size_t slot) const;
    const LocalServer::Corps* CorpsOf(int64_t hiredID) const;
    // Of a shrine: whatever set out before that was for its former lord, or against him.
    bool WasTakenAfter(DateTime start) const { return Occupied > start; }

    int64_t ID = NONE;
    int64_t OwnerID = NONE;
    KingdomLandType Kind = KingdomLandType::Territory;
    LocalServer::Place Place;
    // As it travels: in double quotes, or a format ID.
    std::string NameValue;
    DateTime Occupied;
    Task Shield;
    // When one was last given up, after which no other can be raised for a day. Older worlds kept, as RestrictStart,
    // when it last attacked at all.
    DateTime ShieldGivenUp;

    std::map<Resource, Stock> Stocks;
    // Only in worlds saved earlier: it is the lord's now.
    int64_t TradeGold = 0;
    std::vector<Slot> Slots;
    std::map<int64_t, Boost> Boosts;

    // Those that no hero leads.
    LocalServer::Units Units;
    LocalServer::Units Wounded;
    // By unit type.
    std::map<int, Drill> Drills;

    std::map<int64_t, Hero> Heroes;
    std::map<int64_t, LocalServer::Corps> Corps;
    std::map<int64_t, Healing> Healings;
    std::map<int64_t, SkillNotice> SkillNotices;
    std::vector<int> TempleOffers;
    // When they make room for others. None before the first ones.
    DateTime VisitorsLeave;
    // The warehouse.
    std::vector<Item> Items;

    // The "lord hero". That of an army base has his home elsewhere.
    int64_t GovernorID = NONE;
    DateTime GovernorSince;
    DateTime GovernorLockedUntil;
    std::string Greeting;

    // Only towns report.
    DateTime NextReport;
    RECORD(Holding, ID, OwnerID, Kind, Place, NameValue, Occupied, Shield, ShieldGivenUp, Stocks, TradeGold, Slots,
           Boosts, Units, Wounded, Drills, Heroes, Corps, Healings, SkillNotices, TempleOffers, VisitorsLeave, Items,
           GovernorID, GovernorSince, GovernorLockedUntil, Greeting, NextReport)
};
} // namespace LocalServer
