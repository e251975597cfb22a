// What has changed on the map. All the rest of it is computed (Realm/Map.h).
#pragma once

#include "LocalServer/State/Record.h"
#include "Project/Data/GLEnum/Lands.h"

namespace LocalServer
{
// What the lord of a shrine has decreed; for the army bases of a world, the lord of its capital.
struct Kingdom
{
    float TaxRate = 0;
    DateTime TaxRateTime;
    std::string Notice;
    // The paid message, which other kingdoms see among the trade promotions.
    std::string Message;
    Task MessageTerm;
    // Silver that waits to be collected, by the town that paid it.
    std::map<int64_t, int64_t> Taxes;
    // Up to when the trade of the locals is in these.
    DateTime Levied;
    // Of a capital: at its end that trade is taxed in the whole world.
    Task TaxDay;
    RECORD(Kingdom, TaxRate, TaxRateTime, Notice, Message, MessageTerm, Taxes, Levied, TaxDay)
};

// A land that is not as the map began. It counts while nobody holds it.
struct WildLand
{
    KingdomLandType Type{};
    // A beaten camp is empty until it returns.
    bool IsBeaten = false;
    // After it the land is as it began again. It is not running for a change that lasts.
    Task Term;
    // Of a ruin.
    int AttacksLeft = -1;
    RECORD(WildLand, Type, IsBeaten, Term, AttacksLeft)
};

// How the people of a world fare.
struct Region
{
    // The sentiment, and the peace.
    int PeopleMind = 0;
    int PublicSecurity = 0;
    int Prosperity = 0;
    // When the sentiment sinks next.
    DateTime NextWeek;
    RECORD(Region, PeopleMind, PublicSecurity, Prosperity, NextWeek)
};
} // namespace LocalServer
