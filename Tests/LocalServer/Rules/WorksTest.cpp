// The rules of building and studying, asked as no honest client would.

#include "LocalServer/Acts/Wealth.h"
#include "Tests/Support/RealmTest.h"

using namespace LocalServer;

namespace
{
Json OnLand(int id, BuildingType type = BuildingType::None)
{
    return Json::Object({{"LandID", id}, {"BuildingType", int(type)}});
}

Json Tech(TechnologyType type)
{
    return Json::Object({{"TechType", int(type)}});
}

class WorksTest : public RealmTest
{
protected:
    void SetUp() override { Begin("settled"); }

    void Expect(const std::vector<Try>& tries)
    {
        With([&](const Seat& seat) { RealmTest::Expect(seat, tries); });
    }

    void Take(Resource resource)
    {
        With([=](const Seat& seat) { Grant(seat, resource, -1e9); });
    }
};

TEST_F(WorksTest, EachRefusalOfAConstructionHasItsCode)
{
    using enum BuildingType;
    Expect({{"on a taken land", START_CONST, OnLand(10, TradingPost), 5},
            {"a second one", START_CONST, OnLand(8, Temple), 5},
            {"too early", START_CONST, OnLand(8, Market), 2},
            {"a palace's", START_CONST, OnLand(8, TaxOffice), 2},
            {"nothing to finish", IMMEDIATE_CONST, OnLand(8), 2},
            {"nothing to shorten", REDUCE_CONST, OnLand(0), 2},
            {"nothing to cancel", CANCEL_CONST, OnLand(0), 1},
            {"the mansion stays", DESTROY_CONST, OnLand(0, Castle), 1},
            {"and so does the paddy", DESTROY_CONST, OnLand(10, Farm), 1},
            {"another building than he sees", DESTROY_CONST, OnLand(4, Temple), 1},
            {"a start", START_CONST, OnLand(8, TradingPost), 0},
            {"twice", START_CONST, OnLand(8, TradingPost), 5},
            {"no line", START_CONST, OnLand(10, Farm), 3},
            {"not while it is built", DESTROY_CONST, OnLand(8, TradingPost), 1}});
    Take(Resource::Diamond);
    Take(Resource::Wood);
    Expect({{"no diamonds", IMMEDIATE_CONST, OnLand(8), 1},
            {"none to shorten", REDUCE_CONST, OnLand(8), 1},
            {"cancelled", CANCEL_CONST, OnLand(8), 0},
            {"and nothing came back", START_CONST, OnLand(8, TradingPost), 1}});
}

TEST_F(WorksTest, EachRefusalOfAResearchHasItsCode)
{
    using enum TechnologyType;
    Take(Resource::Diamond);
    Expect({{"complete", START_RESEARCH, Tech(Commerce), 6},
            {"too early", START_RESEARCH, Tech(Mithril), 2},
            {"never begun", IMMEDIATE_RESEARCH, Tech(Physics), 2},
            {"only one art is lowered", DOWNGRADE_TECH, Tech(Commerce), 1},
            {"and not below 0", DOWNGRADE_TECH, Tech(TechnologyType(3021)), 1},
            {"a start", START_RESEARCH, Tech(Metalworking), 0},
            {"twice", START_RESEARCH, Tech(Metalworking), 5},
            {"no line", START_RESEARCH, Tech(Mathematics), 3},
            {"no diamonds", REDUCE_RESEARCH, Tech(Metalworking), 1},
            {"free, by the discount", IMMEDIATE_RESEARCH, Tech(Metalworking), 0},
            {"too late", CANCEL_TECH_RESEARCH, Tech(Metalworking), 1}});
    Take(Resource::Gold);
    Expect({{"no silver", START_RESEARCH, Tech(Mathematics), 1}});
}

using ArtsTest = RealmTest;

TEST_F(ArtsTest, OneCountsAtOnceInTheTownsThatItsLordDoesNotSee)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Holding& other = *seat.realm.HoldingsOf(seat.lord)[1];
            const auto silverAnHour = [&] { return other.Stocks.at(Resource::Gold).Rate; };
            const auto order = [&](int protocolID) {
                return Code(seat, protocolID, {{"TechType", int(TechnologyType::AccountingTech)}});
            };
            const double before = silverAnHour();
            EXPECT_EQ(order(START_RESEARCH), 0);
            EXPECT_GT(silverAnHour(), before);
            EXPECT_EQ(order(CANCEL_TECH_RESEARCH), 0);
            EXPECT_EQ(silverAnHour(), before);
        });
}

// From then on his client offers both.
TEST_F(ArtsTest, WhatOneOpensIsOpenFromTheStartOfItsStudy)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto study = [&](TechnologyType type)
            {
                seat.lord.Arts.at(type).Level = 0;
                return Code(seat, START_RESEARCH, {{"TechType", int(type)}});
            };
            ASSERT_EQ(study(TechnologyType::TradingGroups), 0);
            EXPECT_EQ(Code(seat, TERR_ALL_TRADE), 0);
            Code(seat, CANCEL_TECH_RESEARCH, {{"TechType", int(TechnologyType::TradingGroups)}});
            ASSERT_EQ(study(TechnologyType::Exploration), 0);
            EXPECT_EQ(Send(seat, Action::TotalExploration, {}, {105}), Obstacle::None);
        });
}
} // namespace
