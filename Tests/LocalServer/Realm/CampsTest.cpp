// Tests of the camps of the bandits and the Yellow Turbans.

#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Army.h"
#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Realm/HellArmy.h"
#include "LocalServer/Realm/Wording.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using CampsTest = RealmTest;

TEST_F(CampsTest, BanditsHoldTheSmallOnesAndYellowTurbansTheGreatOnesAndEmptyPalaces)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            for (const auto& [landID, folk] :
                 {std::pair(21, Says::Bandits), {39, Says::YellowTurbans}, {SHRINE_LAND, Says::YellowTurbans}})
                EXPECT_EQ(Army::Defending(seat, LandAt(seat, {103, landID})).GetSide().Name, Named(folk));
        });
}

TEST_F(CampsTest, ACampIsBeatenPlunderedAndBackInHalfAnHour)
{
    constexpr Place CAMP{103, 38};
    Begin("settled");
    int64_t seconds = 0;
    With(
        [&](const Seat& seat)
        {
            // Camps that were beaten before the mission was offered don't count. Those beaten since then do, even if
            // the lord takes the mission later.
            Count(seat, QuestEndType::CrackCount, 5);
            QuestLog& log = RenewQuests(seat);
            log.Missions.erase(MissionOf(seat, 103).ID);
            RenewQuests(seat);
            Count(seat, QuestEndType::CrackCount);
            TakeMission(seat, log, MissionOf(seat, 103));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, 103)), QuestProgressType::Ordered);
            ASSERT_EQ(Send(seat, Action::Attack, CAMP, {203, 201}), 0);
            EXPECT_EQ(Send(seat, Action::Attack, CAMP, {203}), Obstacle::ACTION_FAIL_ABNORMAL);
            EXPECT_TRUE(seat.holding.Shield.IsRunning);
            seconds = seat.realm.Marches.begin()->second.Leg.Seconds;
        });
    Skip(TimeSpan::FromSeconds(double(seconds)));
    With(
        [&](const Seat& seat)
        {
            const Mail& report = LastMail(seat);
            const int64_t lost = -report.Counts.at(MessageItemType::ArmUnit);
            EXPECT_EQ(report.Image, MessageImageType::BattleGreatWin);
            EXPECT_GT(lost, 0);
            EXPECT_EQ(TotalOf(HeroOf(seat, 203).Units) + TotalOf(HeroOf(seat, 201).Units), 90 - lost);
            EXPECT_EQ(TotalOf(seat.holding.Wounded), lost / 2);
            EXPECT_EQ(AmountOf(seat, Resource::Diamond), 420 + report.Counts.at(MessageItemType::Dia));
            EXPECT_EQ(seat.realm.Marches.begin()->second.Load.at(Resource::Iron),
                      report.Counts.at(MessageItemType::Iron));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, 103)), QuestProgressType::Reward);
            EXPECT_EQ(Send(seat, Action::Attack, CAMP, {105}), Obstacle::ACTION_FAIL_DESTROYED_CRACK);
        });
    Skip(TimeSpan::FromMinutes(30));
    With(
        [&](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.Marches, IsEmpty());
            EXPECT_EQ(Send(seat, Action::Attack, CAMP, {203}), 0);
        });
    Skip(TimeSpan::FromDays(1));
    With([&](const Seat& seat) { EXPECT_EQ(MissionOf(seat, 103).Progress, QuestProgressType::New); });
}

TEST_F(CampsTest, TheSmallestCampIsTooMuchForAChampionAloneButNotForTwentyMilitia)
{
    Begin("settled");
    for (const int militia : {0, 20})
    {
        With(
            [&](const Seat& seat)
            {
                Hero& captain = HeroOf(seat, 203);
                captain.Level = 1;
                captain.HitPoints = int(ValuesOf(seat, captain).hitPoints);
                captain.Units.clear();
                AddUnits(captain.Units, 101, militia);
                ASSERT_EQ(Send(seat, Action::Attack, {103, 31}, {203}), 0);
            });
        Skip(TimeSpan::FromMinutes(10));
        With(
            [&](const Seat& seat) {
                EXPECT_EQ(LandAt(seat, {103, 31}).closed.IsRunning, militia > 0) << militia << " Militia";
            });
    }
}

TEST_F(CampsTest, TheFirstArmyBeatsTheCampBesideAnyTownAndAnyVillageOnAnyGroundInAnyWeather)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            Hero& captain = Hire(seat, 203, HeroSectionType::NPC);
            const March march{.ID = seat.NewID()};
            captain.Post = {PostKind::March, march.ID};
            const auto armyWith = [&](const Units& units)
            {
                captain.Units = units;
                return Army::Marching(seat, march).GetSide();
            };
            const Side army = armyWith({{101, 20}, {301, 10}}), alone = armyWith({});

            std::vector<Place> towns, camps, targets;
            for (int landID = 0; landID < LANDS_IN_A_KINGDOM; ++landID)
            {
                const Land land = WildLandAt(seat, {103, landID});
                if (land.IsVillage())
                    targets.push_back(land.place);
                else if (land.type == KingdomLandType::Crack)
                    camps.push_back(land.place);
                else if (land.type == KingdomLandType::Territory)
                    towns.push_back(land.place);
            }
            for (const Place town : towns)
                targets.push_back(std::ranges::min(camps, {},
                                                   [&](Place camp)
                                                   {
                                                       const Position from = PositionOf(seat.book, town);
                                                       const Position to = PositionOf(seat.book, camp);
                                                       return std::hypot(to.x - from.x, to.y - from.y);
                                                   }));
            for (const Place target : targets)
            {
                const Side guards = Army::Defending(seat, WildLandAt(seat, target)).GetSide();
                for (int day = 0; day < 3 * 4; ++day)
                {
                    const auto beats = [&](const Side& attacker)
                    {
                        const Sides sides{attacker, guards, 0, BattleTerrainType(day / 4), BattleWeatherType(day % 4)};
                        return Fight(sides, seat.book.Chapter<Tactics>()).IsWon();
                    };
                    EXPECT_TRUE(beats(army)) << "land " << target.LandID;
                    EXPECT_FALSE(beats(alone)) << "land " << target.LandID;
                }
            }
        });
}

TEST_F(CampsTest, ACampYieldsASpecialResourceAndAnItemWhileTheCommandersBagHasRoom)
{
    Begin("settled");
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    const auto raid = [&]
    {
        std::map<MessageItemType, int64_t> found;
        With([](const Seat& seat) { ASSERT_EQ(Send(seat, Action::Attack, {103, 38}, {203, 201}), 0); });
        Skip(TimeSpan::FromHours(1));
        With([&](const Seat& seat) { found = LastMail(seat).Counts; });
        return found;
    };
    const auto found = raid();
    EXPECT_EQ(found.at(MessageItemType::HeroItem), 1);
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(AmountOf(seat, Resource::Water), 10 + found.at(MessageItemType::Water));
            std::vector<Item>& carried = HeroOf(seat, 203).Items;
            EXPECT_EQ(std::ranges::count(carried, ItemStoreType::Inventory, &Item::Store), 1);
            while (std::ssize(carried) < BAG_SLOTS)
                carried.push_back({.ID = seat.NewID(), .ItemID = 1010, .Store = ItemStoreType::Inventory});
        });
    EXPECT_FALSE(raid().contains(MessageItemType::HeroItem));
}

TEST_F(CampsTest, YellowTurbansWhoArePaidForAreMoreAndTakeThePalaceIfItIsStillHeld)
{
    static constexpr Place PALACE{100, SHRINE_LAND};
    Begin("veteran");
    for (const bool isDeserted : {false, true})
    {
        With(
            [=](const Seat& seat)
            {
                if (!LandAt(seat, PALACE).holding)
                    FoundHolding(seat, Other(seat, "Murong Ba").lord, KingdomLandType::Shrine, PALACE, "");
                Holding& palace = *LandAt(seat, PALACE).holding;
                CallHellArmy(seat, palace);
                const int64_t unpaid = TotalOf(seat.realm.HellArmies.begin()->second.Units);
                seat.realm.HellArmies.clear();
                for (const Resource resource : {Resource::Diamond, Resource::Reputation})
                    Grant(seat, resource, 10'000);
                ASSERT_EQ(Code(seat, KINGDOM_ACTION_CALL, {{"KingdomID", 100}, {"KingdomLandID", SHRINE_LAND}}), 0);
                Units& turbans = seat.realm.HellArmies.begin()->second.Units;
                EXPECT_GT(TotalOf(turbans), unpaid);
                turbans = {{504, 20'000}};
                if (isDeserted)
                    GiveUp(seat, palace);
            });
        Skip(TimeSpan::FromHours(2));
        With(
            [=](const Seat& seat)
            {
                EXPECT_FALSE(LandAt(seat, PALACE).holding);
                const auto& letters = seat.realm.Mailboxes.at(seat.lord.ID).Mails;
                const Says outcome = isDeserted ? Says::TurbansLost : Says::TurbansWon;
                EXPECT_TRUE(std::ranges::any_of(letters,
                                                [=](const auto& entry)
                                                {
                                                    const std::vector<Phrase>& text = entry.second.Body;
                                                    return !text.empty() && text.front().FormatID == int64_t(outcome);
                                                }))
                    << isDeserted;
            });
    }
}

TEST_F(CampsTest, NoFortressRisesWhereAnArmyIsOnItsWayToACamp)
{
    Begin("settled");
    Skip(TimeSpan::FromHours(1));
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    With(
        [](const Seat& seat)
        {
            const auto fortresses = [&]
            {
                std::set<int> lands;
                for (int land = 0; land < LANDS_IN_A_KINGDOM; ++land)
                    if (LandAt(seat, {103, land}).type == KingdomLandType::BigCrack)
                        lands.insert(land);
                return lands;
            };
            const std::set<int> before = fortresses();
            ASSERT_EQ(Send(seat, Action::Attack, {103, 24}, {203, 201}), 0);
            EXPECT_EQ(Play(seat, TERRITORY_REPORT)["ReportResCode"], Json(0));
            EXPECT_EQ(fortresses().size(), before.size() + 1);
            EXPECT_FALSE(fortresses().contains(24));
        });
}

TEST_F(CampsTest, TheSearchLeadsFromTheWeakestCampOfTheCityToTheStrongestAndThenToTheNextCity)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto find = [&]
            {
                const Json found = Play(seat, TERRITORY_ETC_FUNCTION, {{"FuncType", 0}})["FuncValues"];
                return Place{KingdomID(found.GetInt("WorldID"), found.GetInt("KingdomAddress")),
                             found.GetInt("LandID")};
            };
            int64_t soldiers = 0;
            int camps = 0;
            for (; find().KingdomID == seat.holding.Place.KingdomID && camps < LANDS_IN_A_KINGDOM; ++camps)
            {
                const Land camp = LandAt(seat, find());
                EXPECT_EQ(camp.type, KingdomLandType::Crack);
                EXPECT_GE(TotalOf(WildsOf(seat.book, camp).units), soldiers);
                soldiers = TotalOf(WildsOf(seat.book, camp).units);
                Change(seat, camp.place, {camp.type, true, Task::From(seat.now, 3600)});
            }
            EXPECT_EQ(camps, 18);
            EXPECT_EQ(LandAt(seat, find()).type, KingdomLandType::Crack) << "no fortress while a camp stands";
        });
}
} // namespace
} // namespace LocalServer
