#pragma once

#include "LocalServer/State/Holding.h"

#include <set>

namespace LocalServer
{
// A technology. It counts in all of the lord's holdings.
struct Art
{
    int FinishedLevel() const { return Level - Work.IsRunning; }

    // While the work runs, the level that it will reach.
    int Level = 0;
    Task Work;
    // Where it was last studied.
    int64_t HoldingID = NONE;
    bool IsInactive = false;
    RECORD(Art, Level, Work, HoldingID, IsInactive)
};

struct Symbol
{
    int MarkID = 1;
    int MarkColorID = 1;
    int FlagID = 101;
    int FlagColorID = 101;
    RECORD(Symbol, MarkID, MarkColorID, FlagID, FlagColorID)
};

// A property that is on its way from one hero to another, until the player takes or refuses it. Without a giver it is
// only offered to the target, and nothing is paid yet. Where it waits follows from where they are.
struct Transmission
{
    bool IsPaid() const { return GiverSlot >= 0; }

    int64_t TargetID = NONE;
    int TargetSlot = -1;
    int64_t GiverID = NONE;
    int GiverSlot = -1;
    RECORD(Transmission, TargetID, TargetSlot, GiverID, GiverSlot)
};

struct Attendance
{
    DateTime LastReward;
    int Days = 0;
    int DaysInARow = 0;
    RECORD(Attendance, LastReward, Days, DaysInARow)
};

// What he has bought for money.
struct Purchases
{
    // A digest of each order that was credited; the order's own ID may be its receipt.
    std::set<std::string> Orders;
    // Shop items that are paid for, and not claimed yet.
    std::set<int> Undelivered;
    // The month's first diamonds are doubled.
    int64_t DiamondsThisMonth = 0;
    DateTime MonthEnd;
    DateTime NextStipend;
    RECORD(Purchases, Orders, Undelivered, DiamondsThisMonth, MonthEnd, NextStipend)
};

// They lie in the lord's purse, and not in a holding's stocks.
inline constexpr std::array ELEMENTS = {Resource::Water, Resource::Fire, Resource::Light, Resource::Wind,
                                        Resource::Earth};

// An account's player on one server of the list, or a local: one who lives there from the start, and whom nobody plays.
struct Lord
{
    int64_t ID = NONE;
    std::string Name;
    LocalServer::Symbol Symbol;
    // No longer a beginner.
    bool IsReal = false;
    int64_t PrimaryID = NONE;
    // The holding that his requests are about.
    int64_t CurrentID = NONE;
    // That was a shrine, which he has lost; and he has not looked at another holding since.
    bool IsAtLostShrine = false;

    // Diamonds, the five elements, reputation and VIP points.
    std::map<Resource, int64_t> Purse;
    // Earned by the caravans of all his towns, and not collected yet.
    int64_t TradeGold = 0;
    std::map<TechnologyType, Art> Arts;
    // Those that count in all his holdings.
    std::map<int64_t, Boost> Boosts;
    // What items have added to the effects of his VIP level.
    std::map<VIPBuffEffectType, double> Perks;
    // Shop items that are offered no more.
    std::set<int> SoldOut;
    LocalServer::Purchases Purchases;
    int64_t DonatedDiamonds = 0;

    // The highest level of each hero that he has had.
    std::map<int, int> Collection;
    // The type of a collection and a step of it; with type 0, a grade.
    std::set<std::pair<int, int>> CollectionRewards;
    int64_t CollectionPoints = 0;
    LocalServer::Transmission Transmission;

    DateTime LastLogin;
    LocalServer::Attendance Attendance;
    // Only in worlds saved earlier: each temple has its own time now.
    DateTime TempleRenewal;
    // When each cool-down began.
    int PrimaryChanges = 0;
    DateTime PrimaryChanged;
    DateTime ShrineAction;
    DateTime Settlement;
    DateTime GuildBankruptcy;
    DateTime Advert;
    // The occasions for sharing whose reward he has had.
    std::set<int> Boasts;
    RECORD(Lord, ID, Name, Symbol, IsReal, PrimaryID, CurrentID, IsAtLostShrine, Purse, TradeGold, Arts, Boosts, Perks,
           SoldOut, Purchases, DonatedDiamonds, Collection, CollectionRewards, CollectionPoints, Transmission,
           LastLogin, Attendance, TempleRenewal, PrimaryChanges, PrimaryChanged, ShrineAction, Settlement,
           GuildBankruptcy, Advert, Boasts)
};
} // namespace LocalServer
