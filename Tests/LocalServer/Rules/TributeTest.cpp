// Tests of the taxes that a palace collects, and of the share that goes to a master guild.

#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Realm/Settling.h"
#include "LocalServer/Realm/Taxes.h"
#include "Tests/Support/RealmTest.h"

namespace LocalServer
{
namespace
{
constexpr double HOURS = 8;

// After `begin`, the palace of the lord `vassal` pays tribute to the guild `master`. After `end`, it no longer does.
struct Bond
{
    using Step = void (*)(const Seat& vassal, Guild& own, Guild& master);

    const char* name;
    Step begin;
    Step end;
};

void Submit(const Seat& vassal, Guild& own, Guild& master)
{
    Conclude(vassal, master, own, GuildDiplomacyStatus::Dependency);
}

const Bond BONDS[] = {
    {"Independence", Submit,
     [](const Seat& vassal, Guild& own, Guild& master)
     { Renounce(vassal, own, master, GuildDiplomacyReqType::RequestIndependence); }},
    {"Bankruptcy", Submit,
     [](const Seat& vassal, Guild&, Guild&) { Rules::Play(vassal, HeaderIDs::GUILD_BANKRUPTCY, Json::Object({})); }},
    {"HeLeavesTheGuild",
     [](const Seat& vassal, Guild& own, Guild& master)
     {
         LeaveGuild(vassal, own, vassal.lord.ID);
         Submit(vassal, own, master);
         JoinGuild(vassal, own, vassal.lord.ID);
     },
     [](const Seat& vassal, Guild& own, Guild&)
     {
         LeaveGuild(vassal, own, vassal.lord.ID);
         PayTribute(vassal, *BondOf(vassal, own.ID));
     }},
};

class TributeTest : public RealmTest, public testing::WithParamInterface<Bond>
{
};

INSTANTIATE_TEST_SUITE_P(Until, TributeTest, testing::ValuesIn(BONDS),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_P(TributeTest, EachHoursTaxGoesToThePalaceAndToWhoeverIsItsMasterThen)
{
    Begin("veteran");
    With(
        [&](const Seat& now)
        {
            const int64_t city = Palace(now).holding.Place.KingdomID;
            Guild& own = *GuildOf(now);
            Guild& master = *GuildOf(now, LordNamed(now, "Mi Heng")->ID);
            const auto palaces = [&]
            {
                int64_t sum = 0;
                for (const auto& [townID, gold] : DecreesOf(now, city).Taxes)
                    sum += gold;
                return double(sum);
            };
            const auto masters = [&] { return double(CountOf(master.Stock, GuildResourceType::Gold)); };

            Levy(Palace(now));
            const double atFirst = palaces(), stock = masters();
            Seat then = now;
            const auto after = [&](Bond::Step step)
            {
                then.now = then.now.AddSeconds(HOURS * 3600);
                step(then, own, master);
            };
            after(GetParam().begin);
            const double whole = palaces() - atFirst;
            EXPECT_GT(whole, 100);
            EXPECT_EQ(masters(), stock);

            constexpr double ROUNDING = 10;
            after(GetParam().end);
            const double share = masters() - stock;
            EXPECT_NEAR(share, 0.3 * whole, ROUNDING);
            EXPECT_NEAR(palaces() - atFirst - whole, 0.7 * whole, ROUNDING);

            after(
                [](const Seat& free, Guild& own, Guild&)
                {
                    LevyFor(free, free.realm.HoldingsOf(free.lord));
                    if (const Treaty* bond = BondOf(free, own.ID))
                        PayTribute(free, *bond);
                });
            EXPECT_EQ(masters(), stock + share);
        });
}

using PalaceTaxTest = RealmTest;

TEST_F(PalaceTaxTest, AMasterHasHisShareOfTheLastHoursOfAPalaceThatFalls)
{
    Begin("veteran");
    With(
        [](const Seat& now)
        {
            Guild& own = *GuildOf(now);
            Conclude(now, *GuildOf(now, LordNamed(now, "Mi Heng")->ID), own, GuildDiplomacyStatus::Dependency);
            Seat then = now;
            then.now = now.now.AddSeconds(HOURS * 3600);
            GiveUp(then, Palace(then).holding);
            EXPECT_GT(PayTribute(then, *BondOf(then, own.ID)), 30);
        });
}

TEST_F(PalaceTaxTest, AnAbsenceBringsTheTaxOfOneDayAtMostAndAPlayersTownPaysByItsDeals)
{
    Begin("veteran");
    With(
        [](const Seat& now)
        {
            const int64_t city = Palace(now).holding.Place.KingdomID;
            const Holding& neighbor = *NeighborsOf(Palace(now)).front();
            Levy(Palace(now));
            const Kingdom before = DecreesOf(now, city);
            const auto taxAfter = [&](double hours)
            {
                now.realm.Kingdoms[city] = before;
                Seat then = Palace(now);
                then.now = now.now.AddHours(hours);
                return CountOf(Levy(then).Taxes, neighbor.ID) - CountOf(before.Taxes, neighbor.ID);
            };
            const int64_t ofADay = taxAfter(24);
            EXPECT_GT(ofADay, taxAfter(12));
            EXPECT_EQ(taxAfter(240), ofADay);
            now.realm.Personas[neighbor.OwnerID].Temper = Temper::None;
            EXPECT_EQ(taxAfter(24), 0);
        });
}

// The lord of a palace can pay for a promotion, which is an advertisement for the city. While it runs, the city's other
// lords trade five times as much, and the palace taxes their trade.
TEST_F(PalaceTaxTest, APromotionBringsFiveTimesTheTradeOfItsHoursWheneverItsLordLooks)
{
    using namespace HeaderIDs;
    struct Step
    {
        double hour;
        int protocolID = SHRINE_TAX_LIST;
    };
    struct Case
    {
        const char* name;
        std::vector<Step> steps;
        // The expected tax, divided by the tax of one hour without a promotion.
        double hours;
    };
    const Case cases[] = {
        {"none", {{10}}, 10},
        {"within it", {{5, SHRINE_MESSAGE}, {10}}, 5 + 5 * 5},
        {"before, within and after it",
         {{3.5}, {5.5, SHRINE_MESSAGE}, {5.9}, {6.1}, {20}, {29.4}, {29.6}, {40}},
         16 + 5 * 24},
        {"days after it", {{0.5, SHRINE_MESSAGE}, {72.5}}, 24 + 4 * 24},
        {"days after a longer one", {{0.5, SHRINE_MESSAGE}, {1, SHRINE_MESSAGE_DELAY}, {100.5}}, 24 + 4 * 48},
        {"after it was cancelled", {{0.5, SHRINE_MESSAGE}, {6.5, SHRINE_MESSAGE_DELETE}, {20.5}}, 14 + 5 * 6},
        {"after a second one", {{0.5, SHRINE_MESSAGE}, {24.6, SHRINE_MESSAGE}, {48.7}}, 5 * 48},
    };
    Begin("veteran");
    With(
        [&](const Seat& now)
        {
            const int64_t city = Palace(now).holding.Place.KingdomID;
            Levy(Palace(now));
            const Kingdom before = DecreesOf(now, city);
            const auto taxAfter = [&](const std::vector<Step>& steps)
            {
                Kingdom& kingdom = now.realm.Kingdoms[city] = before;
                Seat then = Palace(now);
                for (const Step& step : steps)
                {
                    then.now = now.now.AddHours(step.hour);
                    kingdom.MessageTerm.IsRunning = then.now < kingdom.MessageTerm.End();
                    Play(then, step.protocolID, {{"Message", "Settle here"}});
                }
                int64_t tax = 0;
                for (const auto& [townID, gold] : kingdom.Taxes)
                    tax += gold - CountOf(before.Taxes, townID);
                return double(tax);
            };
            const double ofAnHour = taxAfter({{24}}) / 24;
            for (const Case& one : cases)
                EXPECT_NEAR(taxAfter(one.steps) / ofAnHour, one.hours, 0.5) << one.name;
        });
}

TEST_F(PalaceTaxTest, ACapitalTaxesOnlyTheTownsOfItsWorldAndANewRatePutsNoDayOff)
{
    Begin("veteran");
    Skip(TimeSpan::FromHours(23));
    With(
        [](const Seat& now)
        {
            SetCapitalTax(now, 0, 0.1f);
            const auto taxOfTheDay = [&](bool withOthers)
            {
                Realm realm = now.realm;
                for (auto& [id, holding] : realm.Holdings)
                    if (!withOthers && (!holding.IsTown() || WorldOf(holding.Place.KingdomID) != 0))
                        holding.Slots.clear();
                const Moment then{now.world, realm, now.book, now.conditions, now.now.AddHours(2)};
                const Guild& guild = *GuildOf(then, now.lord.ID);
                const int64_t before = CountOf(guild.Stock, GuildResourceType::BloodTax);
                LocalServer::Settle(then);
                return CountOf(guild.Stock, GuildResourceType::BloodTax) - before;
            };
            EXPECT_GT(taxOfTheDay(true), 1000);
            EXPECT_EQ(taxOfTheDay(true), taxOfTheDay(false));
        });
}
} // namespace
} // namespace LocalServer
