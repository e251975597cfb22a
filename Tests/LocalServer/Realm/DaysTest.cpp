// Tests of what happens every day and every week.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Formulas/Seasons.h"
#include "LocalServer/Realm/Regions.h"
#include "Project/Data/DM.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using DaysTest = RealmTest;

TEST_F(DaysTest, WhoIsHurtAndStandsIsWellAfterADayAtHome)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            HeroOf(seat, 203).HitPoints = 1;
            HeroOf(seat, 201).HitPoints = 0;
            HeroOf(seat, 105).HitPoints = 1;
            HeroOf(seat, 105).Post = {PostKind::Guest, Other(seat, "Lady Mei").holding.ID};
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& seat)
        {
            EXPECT_EQ(HeroOf(seat, 203).HitPoints, ValuesOf(seat, HeroOf(seat, 203)).hitPoints);
            EXPECT_EQ(HeroOf(seat, 201).HitPoints, 0);
            EXPECT_EQ(HeroOf(seat, 105).HitPoints, 1) << "he is a guest elsewhere";
        });
}

TEST_F(DaysTest, OtherLordsBuildInTheirSleepUpToTheLastLevelAndThePlayerDoesNot)
{
    Begin("settled");
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    const auto mansion = [](const Seat& seat) { return seat.holding.SlotOf(BuildingType::Castle)->Level; };
    int own = 0, last = 0;
    With(
        [&](const Seat& seat)
        {
            own = mansion(seat);
            last = seat.book.buildings.at(BuildingType::Castle).MaxLevel;
            EXPECT_LT(mansion(Other(seat, "Old Kuang")), last);
        });
    Skip(TimeSpan::FromDays(last));
    With(
        [&](const Seat& seat)
        {
            EXPECT_EQ(mansion(seat), own);
            EXPECT_EQ(mansion(Other(seat, "Old Kuang")), last);
            EXPECT_THAT(seat.realm.Personas[seat.lord.ID].Points, IsEmpty());
        });
}

TEST_F(DaysTest, ANightBringsAPlayersBaseNoSoldiersAndTakesNoneFromAnothers)
{
    Begin("veteran");
    const auto capitals = [](const Seat& seat) {
        return std::pair(LandAt(seat, {BasesOf(0), 1}).holding, LandAt(seat, {BasesOf(1), 1}).holding);
    };
    Units before;
    With(
        [&](const Seat& seat)
        {
            const auto [own, others] = capitals(seat);
            ASSERT_EQ(own->OwnerID, seat.lord.ID);
            EXPECT_THAT(own->Units, IsEmpty());
            for (auto& [type, count] : others->Units)
                count *= 2;
            before = others->Units;
        });
    Skip(TimeSpan::FromDays(1));
    With(
        [&](const Seat& seat)
        {
            const auto [own, others] = capitals(seat);
            EXPECT_THAT(own->Units, IsEmpty());
            EXPECT_EQ(others->Units, before);
        });
}

TEST_F(DaysTest, ThereIsOneReportHoweverLongTheAbsence)
{
    Begin("settled");
    With([](const Seat& seat) { EXPECT_EQ(Code(seat, TERRITORY_REPORT), TerritoryReportCBData::REPORT_FAIL); });
    Skip(TimeSpan::FromDays(3));
    Server().Change([](Conditions& conditions) { conditions.luck = 0; });
    With(
        [](const Seat& seat)
        {
            const Json report = Play(seat, TERRITORY_REPORT);
            EXPECT_EQ(report["PatrolReportCount"], Json(1));
            EXPECT_EQ(report["DeployReportCount"], Json(1)) << "who governs is at his post";
            EXPECT_EQ(Code(seat, TERRITORY_REPORT), TerritoryReportCBData::REPORT_FAIL);
            // Quest 105 asks the lord to receive a report. The report above counts, though the lord takes the quest
            // only now.
            TakeMission(seat, RenewQuests(seat), MissionOf(seat, 105));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, 105)), QuestProgressType::Reward);
            EXPECT_EQ(seat.realm.Mailboxes.at(seat.lord.ID).Mails.size(), 1u);
            EXPECT_EQ(LastMail(seat).Gifts.size(), 4u);
            EXPECT_EQ(LandAt(seat, {103, 24}).type, KingdomLandType::BigCrack);
        });
}

TEST_F(DaysTest, WhatEndsInTheNightCountsForTheNewDay)
{
    static constexpr int SAWDUST = 101;
    Begin("settled");
    TimeSpan untilMidnight;
    With(
        [&](const Seat& seat)
        {
            RenewQuests(seat);
            untilMidnight = seat.now.Date().AddDays(1) - seat.now;
            for (Slot& slot : seat.holding.Slots)
                slot.Work = {};
            for (const BuildingType building : {BuildingType::Farm, BuildingType::Mine})
                seat.holding.SlotOf(building)->Work =
                    Task::From(seat.now, int64_t(untilMidnight.TotalSeconds()) + 3600);
        });
    Skip(untilMidnight + TimeSpan::FromHours(8));
    With(
        [](const Seat& seat)
        {
            TakeMission(seat, RenewQuests(seat), MissionOf(seat, SAWDUST));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, SAWDUST)), QuestProgressType::Reward);
        });
}

TEST_F(DaysTest, APalacesNewQuestsCountWhatIsDoneBeforeItsLordComesThere)
{
    static constexpr int FIVE_CAMPS = 601;
    Begin("veteran");
    Skip(TimeSpan::FromDays(1));
    With(
        [](const Seat& seat)
        {
            Count(seat, QuestEndType::CrackCount, 5);
            const Seat palace = Palace(seat);
            TakeMission(palace, RenewQuests(palace), MissionOf(palace, FIVE_CAMPS));
            EXPECT_EQ(StateOf(palace, MissionOf(palace, FIVE_CAMPS)), QuestProgressType::Reward);
        });
}

TEST_F(DaysTest, AnAlmanacBringsOneOfTheDaysQuestsBack)
{
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            std::vector<int> ofTheDay;
            for (const auto& [id, quest] : seat.book.Chapter<QuestBook>().quests)
                if (quest.QuestType == QuestType::Daily && quest.DailyQuestType == DailyQuestType::Normal)
                    ofTheDay.push_back(id);
            const auto finish = [&](int questID)
            {
                MissionOf(seat, questID).Progress = QuestProgressType::Finish;
                return std::ranges::count(RenewQuests(seat).Missions, questID,
                                          [](const auto& entry) { return entry.second.QuestID; });
            };
            EXPECT_EQ(finish(ofTheDay.at(0)), 1);
            seat.lord.Perks[VIPBuffEffectType::PlusDailyQuestCount] = 1;
            EXPECT_EQ(finish(ofTheDay.at(0)), 2);
            EXPECT_EQ(finish(ofTheDay.at(0)), 2);
            EXPECT_EQ(finish(ofTheDay.at(1)), 1);

            // With the VIP effect `PlusDailyQuestCount`, the lord can do finished daily quests again. The bonus for
            // finishing all daily quests doesn't require these repetitions.
            constexpr int BONUS = 110;
            seat.lord.Perks[VIPBuffEffectType::PlusDailyQuestCount] = 2;
            for (size_t i = 2; i < ofTheDay.size(); ++i)
                finish(ofTheDay[i]);
            TakeMission(seat, RenewQuests(seat), MissionOf(seat, BONUS));
            EXPECT_EQ(StateOf(seat, MissionOf(seat, BONUS)), QuestProgressType::Reward);
        });
}

TEST_F(DaysTest, TheSeasonTurnsOnTuesdaysWithItsWeatherAndTheNextOnesEventsBegin)
{
    std::vector<EventSeasonType> seasons;
    std::vector<std::vector<int>> weeks;
    std::vector<std::string> icons;
    std::vector<bool> hasSnow;
    std::vector<double> bonuses;
    Begin("settled");
    // Start on a Monday.
    Skip(TimeSpan::FromDays(5));
    for (const int days : {1, 7, 7, 7, 7, 7})
    {
        ASK(CodeDataHashList(callBack));
        ASK(EventCodeData(callBack, false));
        seasons.push_back(DM::Inst().EventData()->GetActiveWeeklyEventSeasonType());
        weeks.push_back(DM::Inst().EventData()->GetActiveWeeklyEventIDList());
        icons.push_back(DM::Inst().EventData()->GetActiveWeeklyEventIconName().front());
        With(
            [&](const Seat& seat)
            {
                int snowy = 0;
                for (int64_t battle = 0; battle < 100; ++battle)
                    snowy += WeatherOf(seat, battle) == BattleWeatherType::Snow;
                hasSnow.push_back(snowy > 0);
                bonuses.push_back(SeasonBonus(seat, Bonus::Profit));
            });
        Skip(TimeSpan::FromDays(days));
    }
    using enum EventSeasonType;
    EXPECT_THAT(seasons, ElementsAre(Spring, Summer, Fall, Winter, GLEnum::EventSeasonType::Bonus, Spring));
    EXPECT_THAT(hasSnow, ElementsAre(false, false, false, true, false, false));
    EXPECT_THAT(weeks, ElementsAre(ElementsAre(1, 2), ElementsAre(2, 3), ElementsAre(3, 4), ElementsAre(4, 5),
                                   ElementsAre(5, 1), ElementsAre(1, 2)));
    EXPECT_THAT(icons, ElementsAre("Week_Spring_Icon", "Week_Summer_Icon", "Week_Fall_Icon", "Week_Winter_Icon",
                                   "Week_Bonus_Icon", "Week_Spring_Icon"));
    EXPECT_THAT(bonuses, Pointwise(DoubleEq(), {0.1, 0.2, 0.35, 0.4, 0.35, 0.1}));
}

TEST_F(DaysTest, ARegionYieldsNoMoreOnceItsPeopleAreContent)
{
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Improve(seat, 0, Resource::BasePeopleMind, 10'000);
            const double most = YieldRate(seat, 0);
            EXPECT_GT(most, YieldRate(seat, 1));
            Improve(seat, 0, Resource::BasePeopleMind, 1);
            EXPECT_EQ(YieldRate(seat, 0), most);
        });
}

TEST_F(DaysTest, RankingsTellWhoHasRisenSinceYesterdayAndTheWeeklyOnesBeginAnewOnMondays)
{
    const auto standing = [&]
    {
        std::pair<int64_t, int64_t> placeAndRise;
        With(
            [&](const Seat& seat)
            {
                const Json reply =
                    Play(seat, USER_RANKING_LIST, {{"RankType", int(RankingType::Raid)}, {"PageIndex", 0}});
                const Json& mine = reply["RankingList"].Items().back();
                placeAndRise = {mine.GetLong("RankingID"), mine.GetLong("RankingChangePoint")};
            });
        return placeAndRise;
    };
    Begin("settled");
    const int64_t place = standing().first;
    With([](const Seat& seat) { seat.realm.Personas[seat.lord.ID].Points[RankingType::Raid] = 1'000'000; });
    EXPECT_EQ(standing(), std::pair(int64_t(1), place - 1));
    Skip(TimeSpan::FromDays(4));
    EXPECT_EQ(standing(), std::pair(int64_t(1), int64_t(0))) << "on a Sunday";
    Skip(TimeSpan::FromDays(1));
    EXPECT_GT(standing().first, 1);
    EXPECT_LT(standing().second, 0);
}
} // namespace
} // namespace LocalServer
