// Armies and caravans on their way, and explorations. Which heroes take part is stored in the heroes' posts.
#pragma once

#include "LocalServer/State/Place.h"
#include "Project/Data/GLEnum/Lands.h"

#include <array>

namespace LocalServer
{
inline constexpr std::array CARGO = {Resource::Gold, Resource::Food, Resource::Wood, Resource::Iron};

struct March
{
    int64_t ID = NONE;
    KingdomActionType Type{};
    int64_t LordID = NONE;
    // The home holding of the heroes, and the hero who leads them.
    int64_t HomeID = NONE;
    int64_t LeaderID = NONE;
    // Where the march set out: the home holding, or an army base.
    Place From;
    Place To;
    bool IsReturning = false;
    // The target's lord has hidden this march in the client's list of approaching armies.
    bool IsInactive = false;
    // The way to the target, or the way back if `IsReturning`.
    Task Leg;
    // When one march intercepts another, each of the two has the other's ID here.
    int64_t OpponentID = NONE;
    // While there is an opponent, `Leg` ends where the two marches meet. This is the time from there to the target.
    int64_t SecondsBeyond = 0;
    Price Load;
    // If the march founds a town: the town's name.
    std::string TownName;
    // If the march founds a town or takes a shrine: the hero who will govern it.
    int64_t GovernorID = NONE;
    RECORD(March, ID, Type, LordID, HomeID, LeaderID, From, To, IsReturning, IsInactive, Leg, OpponentID, SecondsBeyond,
           Load, TownName, GovernorID)
};

// An army of the Yellow Turbans on its way to a shrine. The server plays it; it has no lord and never returns.
struct HellArmy
{
    int64_t ID = NONE;
    // The lord who paid for this attack, or NONE.
    int64_t CallerID = NONE;
    Place To;
    Task Leg;
    std::map<int, int64_t> Units;
    // How often the army has been scouted. Each time costs more than the one before.
    int Scouts = 0;
    bool IsInactive = false;
    RECORD(HellArmy, ID, CallerID, To, Leg, Units, Scouts, IsInactive)
};

// A caravan between two towns. It waits until the receiver accepts it. Then its cool-down begins. When that ends, the
// record is deleted.
struct Caravan
{
    int64_t ID = NONE;
    int64_t FromID = NONE;
    int64_t ToID = NONE;
    bool IsAccepted = false;
    Task Term;
    RECORD(Caravan, ID, FromID, ToID, IsAccepted, Term)
};

// The party that explores a shrine's hell gate. Each shrine has only one such record, and reuses it.
struct Exploration
{
    int64_t ID = NONE;
    int64_t ShrineID = NONE;
    ExplorationStatus Status{};
    int GateLevel = 0;
    int64_t LeaderID = NONE;
    // Those of the party's heroes who are chosen to go.
    std::vector<int64_t> ChosenIDs;
    // The heroes who had joined but were not chosen when the party set out.
    std::vector<int64_t> AbsentIDs;
    // The lords who can still answer their invitation.
    std::vector<int64_t> InvitedIDs;
    // The lords who haven't been told yet how the last exploration ended.
    std::vector<int64_t> UntoldIDs;
    DateTime StartTime;
    DateTime EndTime;
    DateTime InviteTime;
    DateTime CheckTime;
    RECORD(Exploration, ID, ShrineID, Status, GateLevel, LeaderID, ChosenIDs, AbsentIDs, InvitedIDs, UntoldIDs,
           StartTime, EndTime, InviteTime, CheckTime)
};
} // namespace LocalServer
