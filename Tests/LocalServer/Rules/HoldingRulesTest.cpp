// Tests of requests that change a town's buildings, technologies, soldiers and heroes. They also check what such a
// request must not change.

#include "LocalServer/Conditions.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
class HoldingRulesTest : public RealmTest
{
protected:
    void SetUp() override { Begin("veteran"); }

    static Json At(const Seat& seat, BuildingType building)
    {
        const auto slot = seat.holding.SlotOf(building) - seat.holding.Slots.data();
        return Json::Object({{"LandID", slot}, {"BuildingType", int(building)}});
    }
    static Json Of(TechnologyType art) { return Json::Object({{"TechType", int(art)}}); }
};

TEST_F(HoldingRulesTest, OnlyWhatIsTornDownIsGoneAndOnlyWhoServedThereIsFree)
{
    static constexpr int TRADER = 603, PUPIL = 604;
    With(
        [](const Seat& seat)
        {
            std::map<int64_t, Hero> heroes = seat.holding.Heroes;
            const Slot& mine = *seat.holding.SlotOf(BuildingType::Mine);
            const int level = mine.FinishedLevel();
            Expect(seat, {{"an extension called off", CANCEL_CONST, At(seat, BuildingType::Mine),
                           CancelConstructionCBData::CANCEL_SUCCESS}});
            EXPECT_EQ(std::pair(mine.Building, mine.Level), std::pair(BuildingType::Mine, level));
            EXPECT_TRUE(seat.holding.Heroes == heroes);

            Expect(seat, {{"its end", DESTROY_CONST, At(seat, BuildingType::TradingPost),
                           DestroyConstructionCBData::DESTROY_SUCCESS}});
            heroes.at(HeroOf(seat, TRADER).ID).Post = {};
            EXPECT_TRUE(seat.holding.Heroes == heroes);
            Expect(seat, {{"the academy's", DESTROY_CONST, At(seat, BuildingType::TrainingHero),
                           DestroyConstructionCBData::DESTROY_SUCCESS}});
            heroes.at(HeroOf(seat, PUPIL).ID).Post = {};
            EXPECT_TRUE(seat.holding.Heroes == heroes);
        });
}

TEST_F(HoldingRulesTest, AnotherTownBecomesTheMainOneAgainAfterAWhileAndForMore)
{
    With(
        [](const Seat& seat)
        {
            const Holding& other = *seat.realm.HoldingsOf(seat.lord)[1];
            const auto priceOf = [](const Seat& lord, const Holding& town)
            {
                const int64_t before = lord.lord.Purse.at(Resource::Diamond);
                EXPECT_EQ(Code(lord, SET_PRIM_TERRITORY, {{"TerritoryID", town.ID}}), 0);
                EXPECT_EQ(lord.lord.PrimaryID, town.ID);
                return before - lord.lord.Purse.at(Resource::Diamond);
            };
            const int64_t first = priceOf(seat, other);
            Seat later = seat;
            later.now = seat.now.AddSeconds(seat.book.manage.GetDouble("PrimaryTerrInterval"));
            EXPECT_GT(priceOf(later, seat.holding), first);
        });
}

TEST_F(HoldingRulesTest, OfTheWoundedAndTheOthersThoseGoHomeWhoAreNamed)
{
    static constexpr int ARCHERS = 302;
    With(
        [](const Seat& seat)
        {
            const auto left = [&](ArmUnitDeleteType from, int64_t count)
            {
                EXPECT_EQ(Code(seat, DELETE_ARMUNIT,
                               {{"UnitType", ARCHERS}, {"UnitCount", count}, {"DeleteType", int(from)}}),
                          0);
                return std::vector{CountOf(seat.holding.Units, ARCHERS), CountOf(seat.holding.Wounded, ARCHERS)};
            };
            seat.holding.Units = {{ARCHERS, 50}};
            seat.holding.Wounded = {{ARCHERS, 50}};
            EXPECT_THAT(left(ArmUnitDeleteType::TerritoryUnit, 10), ElementsAre(40, 50));
            EXPECT_THAT(left(ArmUnitDeleteType::InjuredUnit, 20), ElementsAre(40, 30));
        });
}

TEST_F(HoldingRulesTest, OnlyForcedLaborIsGivenUpAndALevelAtATime)
{
    static constexpr TechnologyType FORCED_LABOR{3021};
    With(
        [](const Seat& seat)
        {
            using Given = DowngradeTechCBData;
            const int level = seat.lord.Arts.at(FORCED_LABOR).Level;
            Expect(seat, {{"another art", DOWNGRADE_TECH, Of(TechnologyType::Commerce), Given::DOWN_FAIL_INVALIDTARGET},
                          {"forced labor", DOWNGRADE_TECH, Of(FORCED_LABOR), Given::DOWN_SUCCESS}});
            EXPECT_EQ(seat.lord.Arts.at(FORCED_LABOR).Level, level - 1);
        });
}

TEST_F(HoldingRulesTest, NothingComesOfAnOrderForWhatIsNotThere)
{
    static constexpr TechnologyType NO_ART{9999};
    With(
        [](const Seat& seat)
        {
            const Json nobody = Json::Object({{"UnitType", 999}, {"DrillCount", 1}});
            Expect(seat, {{"an art that nobody knows", TECH_INACTIVATE, Of(NO_ART), ResCode::FAIL},
                          {"a study that he never began", CANCEL_TECH_RESEARCH, Of(TechnologyType::MithrilArmor),
                           CancelTechResearchCBData::CANCEL_FAIL_INVALIDTARGET},
                          {"soldiers that nobody knows", START_DRILL, nobody, ResCode::FAIL}});
            seat.lord.IsReal = false;
            const Json camp = Json::Object({{"FuncType", int(FuncType::LandSearch)}});
            Expect(seat, {{"a camp for a beginner", TERRITORY_ETC_FUNCTION, camp,
                           TerritoryETCFunctionCBData::FUNC_FAIL_INVALIDTARGET}});
        });
}

TEST_F(HoldingRulesTest, OnlyABeginnerIsTakenInAmongTheOthers)
{
    With(
        [](const Seat& seat)
        {
            const Realm before = seat.realm;
            Play(seat, CHECK_KINGDOMTYPE);
            EXPECT_TRUE(seat.realm == before) << "neither greeted again nor spared for his first days";
        });
}

TEST_F(HoldingRulesTest, AReportTeachesWhoeverGovernsServesOrPatrolsAndMostWhoTrains)
{
    static constexpr int GOVERNOR = 902, TRADER = 603, MASTER = 203, PATROL = 301, PUPIL = 604, IDLE = 105;
    With(
        [](const Seat& seat)
        {
            const std::map<int64_t, Hero> before = seat.holding.Heroes;
            const auto report = [&]
            {
                seat.holding.NextReport = seat.now;
                Play(seat, TERRITORY_REPORT);
            };
            const auto gained = [&](int heroID)
            {
                const Hero& hero = HeroOf(seat, heroID);
                return hero.Experience - before.at(hero.ID).Experience;
            };
            report();
            EXPECT_GT(gained(GOVERNOR), 0);
            for (const int hero : {TRADER, MASTER, PATROL})
                EXPECT_EQ(gained(hero), gained(GOVERNOR)) << hero;
            EXPECT_GT(gained(PUPIL), gained(GOVERNOR));
            EXPECT_EQ(gained(IDLE), 0);

            ASSERT_EQ(Code(seat, HIRE_LORD_HERO, {{"HiredID", HeroOf(seat, IDLE).ID}}), 0);
            report();
            EXPECT_EQ(gained(IDLE), 0) << "he has only just been named governor";
        });
}

TEST_F(HoldingRulesTest, APatrolFindsAFortressByLuckAndNoneWhereAllCampsButOneAreBeaten)
{
    const auto found = [&](double luck, bool isBeginner = false)
    {
        Server().Change([=](Conditions& conditions) { conditions.luck = luck; });
        bool isFound = false;
        With(
            [&](const Seat& seat)
            {
                const auto lands = seat.realm.WildLands;
                seat.lord.IsReal = !isBeginner;
                seat.holding.NextReport = seat.now;
                Play(seat, TERRITORY_REPORT);
                isFound = seat.realm.WildLands != lands;
            });
        return isFound;
    };
    EXPECT_FALSE(found(0.9));
    EXPECT_FALSE(found(0, true)) << "a beginner can't attack it";
    EXPECT_TRUE(found(0));
    With(
        [](const Seat& seat)
        {
            bool isFirst = true;
            for (int index = 0; index < LANDS_IN_A_KINGDOM; ++index)
                if (const Land land = LandAt(seat, {seat.holding.Place.KingdomID, index});
                    land.type == KingdomLandType::Crack && !std::exchange(isFirst, false))
                    Change(seat, land.place, {land.type, true, Task::From(seat.now, 3600)});
        });
    EXPECT_FALSE(found(0));
}
} // namespace
} // namespace LocalServer
