// Tests of what fulfils a mission, of what it gives, and of when it comes again.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Effects.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Formulas/Society.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using End = QuestProgressEndCBData;

constexpr int STORY = 1, TWO_TRADES = 104, REPORT = 105, BONUS = 110, PEDDLER = 121, TWENTY_OF_THE_DAY = 701,
              THREE_OF_THREE_STARS = 804, TEN_TRADES = 803, FEAST = 1001;

class MissionsTest : public RealmTest
{
protected:
    static Mission& Take(const Seat& seat, int questID, int missionID = 1)
    {
        QuestLog& log = RenewQuests(seat);
        Mission& mission = Offer(seat, log, questID, missionID);
        TakeMission(seat, log, mission);
        return mission;
    }

    static void ExpectEnd(const Seat& seat, const Mission& mission, int code)
    {
        Expect(seat, {{"its reward", QUEST_PROG_END, Json::Object({{"OrderedID", mission.ID}}), code}});
    }
};

TEST_F(MissionsTest, OnlyWhatAMissionNamesFulfilsIt)
{
    static constexpr int PADDY = 1, SILENT_COCK = 14;
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const auto collect = [&](std::initializer_list<int> heroes)
            {
                for (const int heroID : heroes)
                    seat.lord.Collection[heroID] = 1;
            };
            // The lord already has a technology and some heroes, but not those that the missions ask for.
            seat.lord.Arts[TechnologyType::Commerce].Level = 1;
            collect({101, 102, 103});
            const std::tuple<int, int, std::function<void()>> cases[] = {
                {STORY, PADDY,
                 [&] {
                     seat.holding.Slots.back() = {TerritoryLandType::Grassland, BuildingType::Farm, 1};
                 }},
                {STORY, SILENT_COCK, [&] { seat.lord.Arts[TechnologyType::SilentCock].Level = 1; }},
                {THREE_OF_THREE_STARS, 1, [&] {
                     collect({301, 303, 304});
                 }}};
            for (const auto& [questID, missionID, fulfil] : cases)
            {
                const Mission& mission = Take(seat, questID, missionID);
                EXPECT_EQ(StateOf(seat, mission), QuestProgressType::Ordered) << questID << ", " << missionID;
                fulfil();
                EXPECT_EQ(StateOf(seat, mission), QuestProgressType::Reward) << questID << ", " << missionID;
            }
        });
}

TEST_F(MissionsTest, TheFarewellIsFulfilledAtOnce)
{
    static constexpr int FAREWELL = 25, PRINCESS_LAN = 604;
    Begin("new");
    With(
        [](const Seat& seat)
        {
            // In the story, she joins the lord before this mission.
            Grant(seat, Reward{Resource::TakeHeroCard, 1, PRINCESS_LAN});
            EXPECT_EQ(StateOf(seat, Take(seat, STORY, FAREWELL)), QuestProgressType::Reward);
        });
}

TEST_F(MissionsTest, WhatAMateDoesFulfilsNoneOfHisOwn)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Mission& trades = Take(seat, TEN_TRADES);
            Count(Other(seat, "Lady Mei"), QuestEndType::TradeCount, 10);
            ExpectEnd(seat, trades, End::QUEST_END_FAIL_INVALID);
            Count(seat, QuestEndType::TradeCount, 10);
            ExpectEnd(seat, trades, End::QUEST_END_SUCCESS);
        });
}

TEST_F(MissionsTest, OnlyThePeddlerTakesPityOnTheMembersOfABankruptLeague)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto gains = [&](int questID)
            {
                const double sycees = AmountOf(seat, Resource::Diamond), silver = AmountOf(seat, Resource::Gold);
                const Mission& mission = Take(seat, questID);
                Count(seat, QuestEndType::TradeCount, 2);
                ExpectEnd(seat, mission, End::QUEST_END_SUCCESS);
                return std::pair(std::lround(AmountOf(seat, Resource::Diamond) - sycees),
                                 std::lround(AmountOf(seat, Resource::Gold) - silver));
            };
            EXPECT_EQ(gains(PEDDLER), std::pair(-15L, 1500L));
            EXPECT_EQ(gains(TWO_TRADES), std::pair(5L, 600L));
            GuildOf(seat)->BankruptcyTime = seat.now;
            EXPECT_EQ(gains(PEDDLER), std::pair(-15L, 1800L));
            EXPECT_EQ(gains(TWO_TRADES), std::pair(5L, 600L));
        });
}

TEST_F(MissionsTest, TheWeeksQuestCountsThoseOfTheDayAndNoOthers)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const Mission& week = Take(seat, TWENTY_OF_THE_DAY);
            const auto counted = [&]
            { return ProgressOf(seat, week, RowOf(seat.book, week).EndConditionList.at(0)).reached; };
            for (const auto& [questID, count] : {std::pair(TEN_TRADES, 0), {PEDDLER, 0}, {TWO_TRADES, 1}})
            {
                const Mission& mission = Take(seat, questID);
                Count(seat, QuestEndType::TradeCount, 10);
                ExpectEnd(seat, mission, End::QUEST_END_SUCCESS);
                EXPECT_EQ(counted(), count) << questID;
            }
        });
}

TEST_F(MissionsTest, ATicketForTheTavernIsAReward)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const auto tickets = [&] { return BoostCount(seat, ShopItemType::TempleHeroFreeUpdate); };
            const double before = tickets();
            const Mission& mission = Take(seat, REPORT);
            Count(seat, QuestEndType::ReceiveReport);
            ExpectEnd(seat, mission, End::QUEST_END_SUCCESS);
            EXPECT_EQ(tickets(), before + 1);
        });
}

TEST_F(MissionsTest, WhatHasATimeLimitIsRewardedUntilThen)
{
    static constexpr int DAYS = 3, STARS = 3;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            const Mission &inTime = Take(seat, FEAST), &late = Take(seat, FEAST);
            Count(seat, QuestEndType::HiredHeroGrade, 1, STARS);
            Seat then = seat;
            then.now = seat.now.AddDays(DAYS).AddSeconds(-1);
            ExpectEnd(then, inTime, End::QUEST_END_SUCCESS);
            then.now = seat.now.AddDays(DAYS);
            ExpectEnd(then, late, End::QUEST_END_FAIL_TIMEOVER);
        });
}

TEST_F(MissionsTest, AStoryGoesOnOnlyByAWayThatItHas)
{
    static constexpr int ASKED_FOR_HIS_NAME = 106, NO_WAY = 99;
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const auto choose = [](int way) {
                return Json::Object({{"SceneID", ASKED_FOR_HIS_NAME}, {"BranchNodeID", way}});
            };
            Expect(seat, {{"none of its ways", VN_SCENE_LOG, choose(NO_WAY), ResCode::FAIL},
                          {"its way", VN_SCENE_LOG, choose(0), 0}});
        });
}

TEST_F(MissionsTest, AWeeksQuestComesAgainWithTheNewEvents)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            MissionOf(seat, TWENTY_OF_THE_DAY).Progress = QuestProgressType::Finish;
            Seat then = seat;
            for (; SeasonOf(then.now) == SeasonOf(seat.now); then.now = then.now.AddHours(1))
                EXPECT_EQ(MissionOf(then, TWENTY_OF_THE_DAY).Progress, QuestProgressType::Finish)
                    << then.now.ToString();
            EXPECT_EQ(MissionOf(then, TWENTY_OF_THE_DAY).Progress, QuestProgressType::New);
        });
}

TEST_F(MissionsTest, AnAlmanacBringsBackOnlyWhatIsDoneOfTheDaysQuests)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            for (const int done : {TWO_TRADES, BONUS, PEDDLER, TWENTY_OF_THE_DAY})
                MissionOf(seat, done).Progress = QuestProgressType::Finish;
            seat.lord.Perks[VIPBuffEffectType::PlusDailyQuestCount] = 100;
            const auto& missions = RenewQuests(seat).Missions;
            for (const auto& [questID, count] :
                 {std::pair(TWO_TRADES, 2), {REPORT, 1}, {BONUS, 1}, {PEDDLER, 1}, {TWENTY_OF_THE_DAY, 1}})
                EXPECT_EQ(std::ranges::count(missions, questID, [](const auto& entry) { return entry.second.QuestID; }),
                          count)
                    << questID;
        });
}
} // namespace
} // namespace LocalServer
