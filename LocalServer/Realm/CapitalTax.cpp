#include "LocalServer/Realm/CapitalTax.h"

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
constexpr int64_t HOURS = 24;

void BeginDay(const Moment& moment, int world)
{
    moment.realm.Kingdoms[BasesOf(world)].TaxDay = Task::From(moment.now, HOURS * 3600);
}

void EndDay(const Moment& moment, int world)
{
    double trade = 0;
    for (const auto& [id, town] : moment.realm.Holdings)
        if (town.IsTown() && WorldOf(town.Place.KingdomID) == world)
            trade += UnseenTrade(moment, town, HOURS);
    PayCapitalTax(moment, world, int64_t(trade));
    BeginDay(moment, world);
}

const Settling TAX_DAYS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, kingdom] : moment.realm.Kingdoms)
            agenda.Add(kingdom.TaxDay, id, [world = WorldOf(id)](const Moment& then) { EndDay(then, world); });
    });
} // namespace

int64_t PayCapitalTax(const Moment& moment, int world, int64_t gold)
{
    const Holding* capital = LandAt(moment, CapitalOf(moment.book, world)).holding;
    Guild* guild = capital ? GuildOf(moment, capital->OwnerID) : nullptr;
    if (!guild)
        return 0;
    const auto tax = int64_t(double(gold) * DecreesOf(moment, BasesOf(world)).TaxRate);
    guild->Stock[GuildResourceType::BloodTax] += tax;
    return tax;
}

void SetCapitalTax(const Moment& moment, int world, float rate)
{
    Kingdom& decrees = moment.realm.Kingdoms[BasesOf(world)];
    decrees.TaxRate = rate;
    if (!decrees.TaxDay.IsRunning)
        BeginDay(moment, world);
}
} // namespace LocalServer
