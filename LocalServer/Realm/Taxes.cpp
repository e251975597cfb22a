#include "LocalServer/Realm/Taxes.h"

#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"

#include <cmath>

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

// How many hours a paid message has advertised the kingdom since taxes were last levied. `hours` is the whole time
// since then.
double PromotedHours(const Kingdom& kingdom, double hours)
{
    const auto hoursUntil = [&](DateTime time)
    { return std::clamp(std::floor((time - kingdom.Levied).TotalSeconds() / 3600), 0.0, hours); };
    return hoursUntil(kingdom.MessageTerm.End()) - hoursUntil(kingdom.MessageTerm.Start);
}

const Settling TAX_DAYS(
    [](const Moment& moment, Agenda& agenda)
    {
        for (auto& [id, kingdom] : moment.realm.Kingdoms)
            agenda.Add(kingdom.TaxDay, id, [world = WorldOf(id)](const Moment& then) { EndDay(then, world); });
    });
} // namespace

Kingdom& Levy(const Seat& shrine)
{
    const int64_t kingdomID = shrine.holding.Place.KingdomID;
    const Json& rules = shrine.book.rules["UnseenTrade"];
    Kingdom& kingdom = shrine.realm.Kingdoms[kingdomID];
    const double hours = std::floor((shrine.now - kingdom.Levied).TotalSeconds() / 3600);
    if (hours < 1)
        return kingdom;
    // Trade is taxed for at most "MostHours" hours. A player who has advertised the kingdom gets tax for extra hours.
    const double promoted = PersonaOf(shrine, shrine.lord.ID).IsLocal() ? 0 : PromotedHours(kingdom, hours);
    const double counted =
        std::min(hours, rules.GetDouble("MostHours")) + rules.GetDouble("GainByPromotion") * promoted;
    kingdom.Levied = kingdom.Levied.AddSeconds(3600 * hours);
    for (const Holding* town : NeighborsOf(shrine))
        if (const auto tax = int64_t(UnseenTrade(shrine, *town, counted) * kingdom.TaxRate); tax > 0)
            kingdom.Taxes[town->ID] += tax - LevyTribute(shrine, kingdomID, tax);
    return kingdom;
}

void LevyFor(const Moment& moment, const std::vector<Holding*>& holdings)
{
    for (Holding* holding : holdings)
        if (holding->IsShrine())
            Levy(moment.At(*holding));
}

int64_t PayCapitalTax(const Moment& moment, int world, int64_t gold)
{
    const Holding* capital = LandAt(moment, CapitalOf(moment.book, world)).holding;
    Guild* guild = capital ? GuildOf(moment, capital->OwnerID) : nullptr;
    if (!guild)
        return 0;
    const auto tax = int64_t(double(gold) * DecreesOf(moment, BasesOf(world)).TaxRate);
    // `BloodTax` is the total so far, which the client shows; `Gold` can be spent.
    guild->Stock[GuildResourceType::BloodTax] += tax;
    guild->Stock[GuildResourceType::Gold] += tax;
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
