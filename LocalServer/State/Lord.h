#pragma once

#include "LocalServer/State/Holding.h"

#include <set>

namespace LocalServer
{
// A technology that the lord has studied. It counts in all of the lord's holdings.
struct Art
{
    int FinishedLevel() const { return Level - Work.IsRunning; }

    // While research is running, this is already the level that it leads to.
    int Level = 0;
    Task Work;
    // The holding where the technology was last studied.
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

// The pending transfer of a property (see `FIRST_PROPERTY`) from one hero to another. At first only the target hero is
// known, and the player has yet to choose the giver and to pay. After that, the giver is stored too, and the player has
// yet to confirm or cancel the transfer.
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

// What the player has bought with real money.
struct Purchases
{
    // The orders that were credited, so that none is credited twice. Only a digest of each order's ID is stored, since
    // the ID itself may be the proof of payment.
    std::set<std::string> Orders;
    // Shop items that are paid for but not claimed yet.
    std::set<int> Undelivered;
    // The diamonds bought this month. While this is 0, the next purchase of diamonds is doubled.
    int64_t DiamondsThisMonth = 0;
    DateTime MonthEnd;
    DateTime NextStipend;
    RECORD(Purchases, Orders, Undelivered, DiamondsThisMonth, MonthEnd, NextStipend)
};

// The five elements are kept in the lord's purse, not in a holding's stocks.
inline constexpr std::array ELEMENTS = {Resource::Water, Resource::Fire, Resource::Light, Resource::Wind,
                                        Resource::Earth};

// A player's lord, or a lord whom the server plays (see Realm/Errands.h).
struct Lord
{
    int64_t ID = NONE;
    std::string Name;
    LocalServer::Symbol Symbol;
    // False for a beginner, whose town hasn't reached a certain prosperity yet.
    bool IsReal = false;
    int64_t PrimaryID = NONE;
    // The holding that the lord's requests refer to.
    int64_t CurrentID = NONE;
    // The lord has lost the shrine that was the current holding, and the client still shows it, since it has not asked
    // for another holding yet.
    bool IsAtLostShrine = false;

    // Diamonds, the five elements, reputation and VIP points.
    std::map<Resource, int64_t> Purse;
    // Gold that the caravans of all the lord's towns have earned, and that is not collected yet.
    int64_t TradeGold = 0;
    std::map<TechnologyType, Art> Arts;
    // The boosts that count in all of the lord's holdings.
    std::map<int64_t, Boost> Boosts;
    // Permanent additions to the effects of the VIP level. They come from items that the lord has used.
    std::map<VIPBuffEffectType, double> Perks;
    // Shop items that are no longer offered to the lord.
    std::set<int> SoldOut;
    LocalServer::Purchases Purchases;
    int64_t DonatedDiamonds = 0;

    // Every hero that the lord has ever hired or collected, by `HeroID`, with the highest level that the hero reached.
    std::map<int, int> Collection;
    // The rewards that the lord has received for collecting heroes. A collection has several steps, each with a reward.
    // An entry consists of the collection's type and the number of the step.
    std::set<std::pair<int, int>> CollectionRewards;
    int64_t CollectionPoints = 0;
    LocalServer::Transmission Transmission;

    DateTime LastLogin;
    LocalServer::Attendance Attendance;
    // Only in older save files: now each temple has its own time, `Holding::VisitorsLeave`.
    DateTime TempleRenewal;
    // The number of changes of the primary town. Each change costs more than the one before.
    int PrimaryChanges = 0;
    // When each of these events last happened. Each begins a waiting time for the lord.
    DateTime PrimaryChanged;
    DateTime ShrineAction;
    DateTime Settlement;
    DateTime GuildBankruptcy;
    DateTime Advert;
    // The IDs of the successes that the player has shared with friends and been rewarded for.
    std::set<int> Boasts;
    RECORD(Lord, ID, Name, Symbol, IsReal, PrimaryID, CurrentID, IsAtLostShrine, Purse, TradeGold, Arts, Boosts, Perks,
           SoldOut, Purchases, DonatedDiamonds, Collection, CollectionRewards, CollectionPoints, Transmission,
           LastLogin, Attendance, TempleRenewal, PrimaryChanges, PrimaryChanged, ShrineAction, Settlement,
           GuildBankruptcy, Advert, Boasts)
};
} // namespace LocalServer
