// Requests to build, study, drill and heal that the server must refuse, including some that no honest client sends.

#include "LocalServer/Acts/Wealth.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Tests/Support/RealmTest.h"

using namespace LocalServer;

namespace
{
constexpr int MILITIA = 101, SPEARMEN = 102, PORTERS = 701, HORSE_ARCHER = 203, YELLOW_TURBAN = 106;

constexpr TechnologyType FORCED_LABOR{3021};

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
    using Begun = StartConstructionCBData;
    using Destroyed = DestroyConstructionCBData;
    Expect({{"on a taken land", START_CONST, OnLand(10, TradingPost), Begun::CONST_FAIL_ALREADY},
            {"a second one", START_CONST, OnLand(8, Temple), Begun::CONST_FAIL_ALREADY},
            {"too early", START_CONST, OnLand(8, Market), Begun::CONST_FAIL_CONDITION},
            {"a palace's", START_CONST, OnLand(8, TaxOffice), Begun::CONST_FAIL_CONDITION},
            {"nothing to finish", IMMEDIATE_CONST, OnLand(8), ImmediateConstructionCBData::CONST_FAIL_INVALIDTARGET},
            {"nothing to shorten", REDUCE_CONST, OnLand(0), ReduceConstructionCBData::REDUCE_FAIL_INVALIDTARGET},
            {"nothing to cancel", CANCEL_CONST, OnLand(0), CancelConstructionCBData::CANCEL_FAIL_INVALIDTARGET},
            {"a start", START_CONST, OnLand(8, TradingPost), Begun::CONST_SUCCESS},
            {"twice", START_CONST, OnLand(8, TradingPost), Begun::CONST_FAIL_ALREADY},
            {"no line", START_CONST, OnLand(10, Farm), Begun::CONST_FAIL_LIMITCOUNT},
            {"not while it is built", DESTROY_CONST, OnLand(8), Destroyed::DESTROY_FAIL}});
    Take(Resource::Diamond);
    Take(Resource::Wood);
    Expect({{"no diamonds", IMMEDIATE_CONST, OnLand(8), ImmediateConstructionCBData::CONST_FAIL_DIACOUNT},
            {"none to shorten", REDUCE_CONST, OnLand(8), ReduceConstructionCBData::REDUCE_FAIL_DIACOUNT},
            {"cancelled", CANCEL_CONST, OnLand(8), CancelConstructionCBData::CANCEL_SUCCESS},
            {"and nothing came back", START_CONST, OnLand(8, TradingPost), Begun::CONST_FAIL_RESCOUNT}});
}

TEST_F(WorksTest, ATownKeepsWhatItNeedsAndNothingRisesAboveItsHighestLevel)
{
    using enum BuildingType;
    With(
        [](const Seat& seat)
        {
            for (const BuildingType building : {Castle, Farm, LoggingArea, Mine, Warehouse})
            {
                Slot& slot = *seat.holding.SlotOf(building);
                const Json order = OnLand(int(&slot - seat.holding.Slots.data()), building);
                slot.Level = seat.book.buildings.at(building).Levels.rbegin()->first;
                RealmTest::Expect(seat,
                                  {{"its end", DESTROY_CONST, order, DestroyConstructionCBData::DESTROY_FAIL},
                                   {"too high", START_CONST, order, StartConstructionCBData::CONST_FAIL_MAXLEVEL}});
            }
        });
}

TEST_F(WorksTest, EachRefusalOfAResearchHasItsCode)
{
    using enum TechnologyType;
    using Begun = StartTechResearchCBData;
    Take(Resource::Diamond);
    With([](const Seat& seat) { seat.lord.Arts[FORCED_LABOR].Level = 0; });
    Expect(
        {{"complete", START_RESEARCH, Tech(Commerce), Begun::RESEARCH_FAIL_MAXLEVEL},
         {"too early", START_RESEARCH, Tech(Mithril), Begun::RESEARCH_FAIL_CONDITION},
         {"never begun", IMMEDIATE_RESEARCH, Tech(Physics), ImmediateResearchCBData::RESEARCH_FAIL_INVALIDTARGET},
         {"only one art is lowered", DOWNGRADE_TECH, Tech(Commerce), DowngradeTechCBData::DOWN_FAIL_INVALIDTARGET},
         {"and not below 0", DOWNGRADE_TECH, Tech(FORCED_LABOR), DowngradeTechCBData::DOWN_FAIL_INVALIDTARGET},
         {"a start", START_RESEARCH, Tech(Metalworking), Begun::RESEARCH_SUCCESS},
         {"twice", START_RESEARCH, Tech(Metalworking), Begun::RESEARCH_FAIL_ALREADY},
         {"no line", START_RESEARCH, Tech(Mathematics), Begun::RESEARCH_FAIL_LIMITCOUNT},
         {"no diamonds", REDUCE_RESEARCH, Tech(Metalworking), ReduceResearchCBData::REDUCE_FAIL_DIACOUNT},
         {"free, by the discount", IMMEDIATE_RESEARCH, Tech(Metalworking), ImmediateResearchCBData::RESEARCH_SUCCESS},
         {"too late", CANCEL_TECH_RESEARCH, Tech(Metalworking), CancelTechResearchCBData::CANCEL_FAIL_INVALIDTARGET}});
    Take(Resource::Gold);
    Expect({{"no silver", START_RESEARCH, Tech(Mathematics), Begun::RESEARCH_FAIL_RESCOUNT}});
    With([](const Seat& seat) { seat.lord.Arts[FORCED_LABOR] = {.Level = 1, .Work = Task::From(seat.now, 3600)}; });
    Expect({{"not while it is studied", DOWNGRADE_TECH, Tech(FORCED_LABOR),
             DowngradeTechCBData::DOWN_FAIL_INVALIDTARGET}});
}

TEST_F(WorksTest, EachRefusalOfADrillHasItsCode)
{
    using Begun = StartArmUnitDrillCBData;
    const auto drill = [](int type, int64_t count = 1) {
        return Json::Object({{"UnitType", type}, {"DrillCount", count}});
    };
    Expect({{"too early", START_DRILL, drill(SPEARMEN), Begun::DRILL_FAIL_CONDITION},
            {"a mercenary", START_DRILL, drill(HORSE_ARCHER), Begun::DRILL_FAIL_CONDITION},
            {"an enemy", START_DRILL, drill(YELLOW_TURBAN), Begun::DRILL_FAIL_CONDITION},
            {"nobody", START_DRILL, drill(MILITIA, 0), ResCode::FAIL},
            {"fewer than nobody", START_DRILL, drill(MILITIA, -1000), ResCode::FAIL},
            {"more than he can feed", START_DRILL, drill(MILITIA, 100'000), Begun::DRILL_FAIL_RESCOUNT},
            {"nothing to finish", IMMEDIATE_DRILL, drill(MILITIA), ImmediateDrillCBData::DRILL_FAIL_INVALIDTARGET},
            {"nothing to shorten", REDUCE_DRILL, drill(MILITIA), ReduceDrillCBData::REDUCE_FAIL_INVALIDTARGET},
            {"nothing to cancel", CANCEL_ARMUNIT_DRILL, drill(MILITIA),
             CancelArmUnitDrillCBData::CANCEL_FAIL_INVALIDTARGET},
            {"a start", START_DRILL, drill(MILITIA, 10), Begun::DRILL_SUCCESS},
            {"twice", START_DRILL, drill(MILITIA), Begun::DRILL_FAIL_ALREADY},
            {"no line", START_DRILL, drill(PORTERS), Begun::DRILL_FAIL_LIMITCOUNT}});
    Take(Resource::Diamond);
    Expect({{"no diamonds", IMMEDIATE_DRILL, drill(MILITIA), ImmediateDrillCBData::DRILL_FAIL_DIACOUNT},
            {"none to shorten", REDUCE_DRILL, drill(MILITIA), ReduceDrillCBData::REDUCE_FAIL_DIACOUNT},
            {"cancelled", CANCEL_ARMUNIT_DRILL, drill(MILITIA), CancelArmUnitDrillCBData::CANCEL_SUCCESS},
            {"and another begun", START_DRILL, drill(MILITIA), Begun::DRILL_SUCCESS}});
}

TEST_F(WorksTest, NobodyIsHealedOrDismissedWhoIsNotThere)
{
    With([](const Seat& seat) { seat.holding.Wounded[MILITIA] = 5; });
    const auto units = [](int64_t count, ArmUnitDeleteType from = ArmUnitDeleteType::TerritoryUnit)
    {
        return Json::Object(
            {{"UnitType", MILITIA}, {"HealingCount", count}, {"UnitCount", count}, {"DeleteType", int(from)}});
    };
    Expect({{"more than are hurt", START_ARMUNIT_HEALING, units(6), StartArmUnitHealingCBData::HEAL_FAIL_INVALIDCOUNT},
            {"fewer than nobody", START_ARMUNIT_HEALING, units(-5), ResCode::FAIL},
            {"more than serve", DELETE_ARMUNIT, units(41), DeleteArmUnitCBData::DELETE_FAIL_UNITCOUNT},
            {"more than are hurt", DELETE_ARMUNIT, units(6, ArmUnitDeleteType::InjuredUnit),
             DeleteArmUnitCBData::DELETE_FAIL_UNITCOUNT},
            {"fewer than nobody", DELETE_ARMUNIT, units(-1000), ResCode::FAIL}});
    Take(Resource::Gold);
    Expect({{"no silver", START_ARMUNIT_HEALING, units(5), StartArmUnitHealingCBData::HEAL_FAIL_RESCOUNT}});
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

// Some technologies allow new actions. The client offers these as soon as the study of the technology starts, so the
// server must accept them from then on.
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
            EXPECT_EQ(Send(seat, Action::TotalExploration, {}, {105}), 0);
        });
}
} // namespace
