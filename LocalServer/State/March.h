// What is on the road. Who goes along is told by the heroes' posts.
#pragma once

#include "LocalServer/State/Place.h"
#include "Project/Data/GLEnum/Lands.h"

#include <array>

namespace LocalServer
{
// What a march can carry.
inline constexpr std::array CARGO = {Resource::Gold, Resource::Food, Resource::Wood, Resource::Iron};

struct March
{
    int64_t ID = NONE;
    KingdomActionType Type{};
    int64_t LordID = NONE;
    // The holding that the heroes belong to, and the one of them who leads.
    int64_t HomeID = NONE;
    int64_t LeaderID = NONE;
    // That holding, or the army base where they stood.
    Place From;
    Place To;
    bool IsReturning = false;
    // Whoever it heads for has hidden it in his list.
    bool IsInactive = false;
    // The way out, or the way home.
    Task Leg;
    // An attack and its interception name each other. Their legs then end where they meet, so many seconds early.
    int64_t OpponentID = NONE;
    int64_t SecondsBeyond = 0;
    Price Load;
    // Of the town to be founded or the shrine to be taken.
    std::string TownName;
    int64_t GovernorID = NONE;
    RECORD(March, ID, Type, LordID, HomeID, LeaderID, From, To, IsReturning, IsInactive, Leg, OpponentID, SecondsBeyond,
           Load, TownName, GovernorID)
};

// The Yellow Turbans on their way to a shrine. They have no lord and no home, and nobody sees them return.
struct HellArmy
{
    int64_t ID = NONE;
    // Who paid for them, if anybody did.
    int64_t CallerID = NONE;
    Place To;
    Task Leg;
    std::map<int, int64_t> Units;
    // How often they have been scouted; each time costs more.
    int Scouts = 0;
    bool IsInactive = false;
    RECORD(HellArmy, ID, CallerID, To, Leg, Units, Scouts, IsInactive)
};

// Between two towns. It waits for its receiver; once accepted it cools down, and then it is gone.
struct Caravan
{
    int64_t ID = NONE;
    int64_t FromID = NONE;
    int64_t ToID = NONE;
    bool IsAccepted = false;
    Task Term;
    RECORD(Caravan, ID, FromID, ToID, IsAccepted, Term)
};

// A party of a shrine's hell gate. The record stays from one exploration to the next.
struct Exploration
{
    int64_t ID = NONE;
    int64_t ShrineID = NONE;
    ExplorationStatus Status{};
    int GateLevel = 0;
    int64_t LeaderID = NONE;
    // Of the heroes posted here, those who will go.
    std::vector<int64_t> ChosenIDs;
    // Those who had come and were left behind.
    std::vector<int64_t> AbsentIDs;
    // Lords: who may still answer, and who has not yet asked how the last one ended.
    std::vector<int64_t> InvitedIDs;
    std::vector<int64_t> UntoldIDs;
    DateTime StartTime;
    DateTime EndTime;
    DateTime InviteTime;
    DateTime CheckTime;
    RECORD(Exploration, ID, ShrineID, Status, GateLevel, LeaderID, ChosenIDs, AbsentIDs, InvitedIDs, UntoldIDs,
           StartTime, EndTime, InviteTime, CheckTime)
};
} // namespace LocalServer
