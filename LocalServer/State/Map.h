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
    // The tax gold that the lord of the kingdom's shrine can collect. The keys are the IDs of the towns that paid it.
    std::map<int64_t, int64_t> Taxes;
    // The trade of NPC lords has been taxed up to this time.
    DateTime Levied;
    // The time until the world's capital collects its next daily tax. All army bases of a world share one `Kingdom`
    // record, and only that record uses this field.
    Task TaxDay;
    RECORD(Kingdom, TaxRate, TaxRateTime, Notice, Message, MessageTerm, Taxes, Levied, TaxDay)
};

// How a land has changed since the map was created. The record is ignored while a lord holds the land.
struct WildLand
{
    KingdomLandType Type{};
    // Whether this is a bandits' camp that was beaten. The camp stays empty until `Term` ends.
    bool IsBeaten = false;
    // The land stays changed until `Term` ends. If `Term` isn't running, there is no time limit.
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
