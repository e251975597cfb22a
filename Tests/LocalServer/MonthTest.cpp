// What a month brings to a lord who looks in for half an hour a day, and to one who only looks on.

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Rules.h"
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

    // True when it was done.
    static bool Order(const Seat& seat, int protocolID, const char* codeKey, std::initializer_list<Json::Member> fields)
    {
        return (*Rules::Play(seat, protocolID, Json::Object(fields)))[codeKey] == Json(0);
    }

    static void HealAll(const Seat& seat)
    {
        for (const auto& [id, hero] : seat.holding.Heroes)
            Order(seat, START_HERO_HEALING, "HealingResCode", {{"HiredID", id}, {"HealingType", 0}});
        for (const auto& [type, count] : Units(seat.holding.Wounded))
            Order(seat, START_ARMUNIT_HEALING, "HealingResCode", {{"UnitType", type}, {"HealingCount", count}});
    }

    static void Trade(const Seat& seat)
    {
        for (const auto& [id, caravan] : std::map(seat.realm.Caravans))
            if (caravan.ToID == seat.holding.ID)
                Order(seat, RECEIVE_TRADE, "TradeResCode", {{"TradeID", id}});
        if (seat.holding.TradeGold > 0)
            Order(seat, COLLECT_TRADE_GOLD_COUNT, "CollectResCode", {{"TradeGoldCount", seat.holding.TradeGold}});
    }

    static void Drill(const Seat& seat)
    {
        constexpr int AT_ONCE = 40;
        for (const int type : {302, 301, 102, 101})
            if (Order(seat, START_DRILL, "DrillResCode", {{"UnitType", type}, {"DrillCount", AT_ONCE}}))
                return;
    }

    // Whatever is lowest and can be had.
    static void Build(const Seat& seat)
    {
        std::multimap<int, std::pair<size_t, BuildingType>> plans;
        for (size_t land = 0; land < seat.holding.Slots.size(); ++land)
            for (const auto& [type, row] : seat.book.buildings)
                if (const Slot& slot = seat.holding.Slots[land]; slot.Building == type || slot.Level == 0)
                    plans.emplace(slot.Level, std::pair(land, type));
        for (const auto& [level, plan] : plans)
            if (Order(seat, START_CONST, "ConstResCode", {{"LandID", plan.first}, {"BuildingType", int(plan.second)}}))
                return;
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
            Drill(seat);
            Build(seat);
        });
    EXPECT_THAT(month.raids, AllOf(Gt(5), Lt(11)));
    // About one in four is lost, but these are too few to count on it.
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
    // His champions have fallen, and he heals none.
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
            for (const Resource resource : {Resource::Gold, Resource::Food, Resource::Wood, Resource::Iron})
                EXPECT_GE(AmountOf(seat, resource), double(ProtectedAmount(seat)));
            HealAll(seat);
            EXPECT_GT(TotalOf(UnitsOf(seat.holding)), 75);
            Drill(seat);
            Build(seat);
            EXPECT_TRUE(
                std::ranges::any_of(seat.holding.Drills, [](const auto& drill) { return drill.second.Count > 0; }));
            EXPECT_TRUE(std::ranges::any_of(seat.holding.Slots, [](const Slot& slot) { return slot.Work.IsRunning; }));
        });
}
} // namespace
} // namespace LocalServer
