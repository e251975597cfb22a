// Tests what happens in a month to a lord who gives orders for half an hour a day, and to one who only watches.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "Tests/Support/Housekeeping.h"
#include "Tests/Support/ServerTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class MonthTest : public ServerTest
{
protected:
    struct Month
    {
        int raids = 0, defeats = 0, caravans = 0;
        int64_t plundered = 0;
    };

    Month Live(void (*tend)(const Seat&))
    {
        StartAs("settled");
        LogInAsGuest();
        Month month;
        for (int day = 0; day < 30; ++day)
        {
            Skip(TimeSpan::FromHours(23.5));
            LogInAsGuest();
            for (int look = 0; look < 3; ++look)
            {
                Server().WithLord(tend);
                Skip(TimeSpan::FromMinutes(10));
            }
            Server().WithLord([&](const Seat& seat) { ReadLetters(seat, month); });
        }
        return month;
    }

private:
    static void ReadLetters(const Seat& seat, Month& month)
    {
        for (const auto& [id, mail] : std::exchange(seat.realm.Mailboxes[seat.lord.ID].Mails, {}))
        {
            month.caravans += mail.Type == MessageType::Trade;
            month.raids += mail.Type == MessageType::AttackEnemy;
            if (mail.Type != MessageType::AttackEnemy || !mail.Counts.contains(MessageItemType::Gold))
                continue;
            ++month.defeats;
            using enum MessageItemType;
            for (const MessageItemType resource : {Gold, Food, Wood, Iron})
                month.plundered -= mail.Counts.at(resource);
        }
    }
};

TEST_F(MonthTest, WhoKeepsHisTownInOrderIsRaidedNowAndThenHoldsOutMostlyAndGrows)
{
    const Month month = Live(
        [](const Seat& seat)
        {
            Trade(seat);
            HealAll(seat);
            Drill(seat, 40);
            GrowTown(seat);
        });
    EXPECT_THAT(month.raids, AllOf(Gt(5), Lt(11)));
    // The town is defeated in about one raid of four, but a month has too few raids to rely on that.
    EXPECT_LT(month.defeats, month.raids / 2.0);
    EXPECT_GT(month.caravans, 30);
    Server().WithLord(
        [](const Seat& seat)
        {
            EXPECT_GT(Prosperity(seat.book, seat.holding), 1200);
            EXPECT_GT(TotalOf(UnitsOf(seat.holding)), 1000);
            EXPECT_GT(AmountOf(seat, Resource::Gold), 5000);
        });
}

TEST_F(MonthTest, WhoOnlyLooksOnLosesSomethingAndCanAlwaysRecover)
{
    // All heroes have fallen, and the lord heals none of them.
    const Month month = Live(
        [](const Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                hero.HitPoints = 0;
        });
    EXPECT_GT(month.defeats, 0);
    EXPECT_GT(month.plundered, 0);
    Server().WithLord(
        [](const Seat& seat)
        {
            for (const Resource resource : CARGO)
                EXPECT_GE(AmountOf(seat, resource), double(ProtectedAmount(seat)));
            HealAll(seat);
            EXPECT_GT(TotalOf(UnitsOf(seat.holding)), 75);
            Drill(seat, 40);
            GrowTown(seat);
            EXPECT_TRUE(
                std::ranges::any_of(seat.holding.Drills, [](const auto& drill) { return drill.second.Count > 0; }));
            EXPECT_TRUE(std::ranges::any_of(seat.holding.Slots, [](const Slot& slot) { return slot.Work.IsRunning; }));
        });
}

TEST_F(MonthTest, WhoHasLostEverythingIsOnHisFeetAgainInAWeek)
{
    StartAs("bruised");
    LogInAsGuest();
    Server().WithLord(
        [](const Seat& seat)
        {
            seat.lord.Purse.clear();
            for (size_t land = 0; land < seat.holding.Slots.size(); ++land)
                Order(seat, HeaderIDs::DESTROY_CONST, "DestroyResCode", {{"LandID", land}});
            for (const Resource resource : CARGO)
                Grant(seat, resource, -AmountOf(seat, resource));
            seat.holding.Units = seat.holding.Wounded = {};
            for (auto& [id, hero] : seat.holding.Heroes)
            {
                hero.HitPoints = 0;
                hero.Units.clear();
            }
        });
    for (int look = 0; look < 21; ++look)
    {
        Skip(TimeSpan::FromHours(8));
        Server().WithLord(
            [](const Seat& seat)
            {
                HealAll(seat);
                Drill(seat, 40);
                GrowTown(seat);
            });
    }
    Server().WithLord(
        [](const Seat& seat)
        {
            EXPECT_GT(TotalOf(UnitsOf(seat.holding)), 200);
            for (const auto& [id, hero] : seat.holding.Heroes)
                EXPECT_GT(hero.HitPoints, 0);
        });
}
} // namespace
} // namespace LocalServer
