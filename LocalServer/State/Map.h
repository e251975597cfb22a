// What has changed on the map. Everything else on the map is computed (Realm/Map.h).
#pragma once

#include "LocalServer/State/Record.h"
#include "Project/Data/GLEnum/Lands.h"

namespace LocalServer
{
// A kingdom's tax and notices, which the lord of its shrine decides on. The army bases of a world are stored as a
// kingdom too. There the lord of the capital decides.
struct Kingdom
{
    float TaxRate = 0;
    DateTime TaxRateTime;
    std::string Notice;
    // A paid message that players in other kingdoms see in the list of trade promotions.
    std::string Message;
    Task MessageTerm;
    // The taxes, in gold, that the shrine's lord hasn't collected yet. The keys are the IDs of the towns that paid
    // them.
    std::map<int64_t, int64_t> Taxes;
    // The trade of NPC lords has been taxed up to this time.
    DateTime Levied;
    // Only for the army bases: the time until the capital collects its next daily tax.
    Task TaxDay;
    RECORD(Kingdom, TaxRate, TaxRateTime, Notice, Message, MessageTerm, Taxes, Levied, TaxDay)
};

// How a land has changed since the map was created. The record is ignored while a lord holds the land.
struct WildLand
{
    KingdomLandType Type{};
    // For a bandits' camp: it was beaten, and is empty until the term ends.
    bool IsBeaten = false;
    // When the term ends, the land becomes again what it was when the map was created. If the term isn't running, the
    // change is permanent.
    Task Term;
    // Only for a ruin: how often it can still be plundered.
    int AttacksLeft = -1;
    RECORD(WildLand, Type, IsBeaten, Term, AttacksLeft)
};

// The state of the people in one of the map's worlds (see `WorldOf`).
struct Region
{
    // On the screen, `PeopleMind` is called "sentiment" and `PublicSecurity` "peace".
    int PeopleMind = 0;
    int PublicSecurity = 0;
    int Prosperity = 0;
    // When `PeopleMind` falls next, which happens once a week.
    DateTime NextWeek;
    RECORD(Region, PeopleMind, PublicSecurity, Prosperity, NextWeek)
};
} // namespace LocalServer
