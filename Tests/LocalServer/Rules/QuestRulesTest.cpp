// Tests of quests: which ones a lord is offered, and what counts for them.

#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Conditions.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using QuestRulesTest = RealmTest;

TEST_F(QuestRulesTest, TheStoryCountsWhatHeHasEverDoneAndAnyOtherQuestWhatHeDoesFromItsOfferOn)
{
    const struct
    {
        int questID, missionID;
        QuestEndType deed;
        int64_t subject;
        bool countsBefore, countsSince;
    } CASES[] = {{1, 10, QuestEndType::Patrol, 0, true, true},
                 {202, 1, QuestEndType::ScoutingCount, 0, false, true},
                 // This quest counts only the heroes hired after the lord has taken it. The offer alone isn't enough.
                 {1001, 1, QuestEndType::HiredHeroGrade, 3, false, false},
                 // Taking this quest calls an army of the Yellow Turbans. Only that army counts.
                 {603, 1, QuestEndType::CallHellArmUnit, 0, false, false}};
    Begin("new");
    With(
        [&](const Seat& seat)
        {
            QuestLog& log = RenewQuests(seat);
            for (const auto& [questID, missionID, deed, subject, countsBefore, countsSince] : CASES)
            {
                Count(seat, deed, 1, subject);
                Mission& late = Offer(seat, log, questID, missionID);
                TakeMission(seat, log, late);
                EXPECT_EQ(StateOf(seat, late) == QuestProgressType::Reward, countsBefore) << questID;

                Mission& early = Offer(seat, log, questID, missionID);
                Count(seat, deed, 1, subject);
                TakeMission(seat, log, early);
                EXPECT_EQ(StateOf(seat, early) == QuestProgressType::Reward, countsSince) << questID;
            }
        });
}

TEST_F(QuestRulesTest, TheJournalBeginsWithTheStoryWhoseMissionsBringTheOtherQuests)
{
    using enum GLEnum::QuestType;
    static constexpr int STORY = 1, LEAGUE = 302, PROSPERITY = 801;
    Begin("new");
    With(
        [](const Seat& seat)
        {
            const QuestBook& book = seat.book.Chapter<QuestBook>();
            std::set<int> others;
            for (const auto& [id, quest] : book.quests)
                if (const auto type = quest.QuestType; type == CondNormal || type == CondSocial || type == CondCheck)
                    if (!book.evolutions.contains(id))
                        others.insert(id);
            const auto offered = [&]
            {
                std::set<int> quests;
                for (const auto& [id, mission] : RenewQuests(seat).Missions)
                    if (others.contains(mission.QuestID))
                        quests.insert(mission.QuestID);
                return quests;
            };
            const auto finishMission = [&] { MissionOf(seat, STORY).Progress = QuestProgressType::Finish; };

            EXPECT_THAT(offered(), IsEmpty());
            // In older versions, the lord was offered the quest LEAGUE at the start.
            Offer(seat, RenewQuests(seat), LEAGUE, 1);
            for (int mission = 1; mission <= 5; ++mission)
            {
                EXPECT_THAT(offered(), ElementsAre(LEAGUE)) << "before mission " << mission << " is done";
                finishMission();
            }
            EXPECT_THAT(offered(), ElementsAre(LEAGUE, PROSPERITY));
            while (MissionOf(seat, STORY).Progress != QuestProgressType::Finish)
                finishMission();
            EXPECT_EQ(offered(), others);
        });
}

TEST_F(QuestRulesTest, AQuestForAChampionWhoServesAlreadyWaitsUntilHeHasLeft)
{
    static constexpr int HELMET = 401, COMMANDER_DOU = 401, LITTLE_DOU = 105;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            const auto tell = [&]
            {
                const Json list = Play(seat, QUEST_LIST), counts = Play(seat, QUEST_COUNT);
                int64_t listed = 0, counted = 0;
                for (const Json& quest : list.GetList("QuestList"))
                    listed += quest.GetInt("QuestID") == HELMET;
                for (const Json& state : counts.GetList("QuestCountList"))
                    counted += state.GetLong("QuestCount");
                return std::pair(listed, counted);
            };
            // The lord takes the quest HELMET although its reward, Commander Dou, already serves him. Older versions
            // listed the quest even then.
            Mission& helmet = MissionOf(seat, HELMET);
            TakeMission(seat, RenewQuests(seat), helmet);
            seat.lord.Collection[LITTLE_DOU] = 20;
            Expect(seat, {{"his reward", QUEST_PROG_END, Json::Object({{"OrderedID", helmet.ID}}),
                           QuestProgressEndCBData::QUEST_END_FAIL_DUPLICATEHERO}});
            const auto [listed, counted] = tell();
            EXPECT_EQ(listed, 0);
            for (Holding* holding : seat.realm.HoldingsOf(seat.lord))
                std::erase_if(holding->Heroes, [](const auto& hero) { return hero.second.HeroID == COMMANDER_DOU; });
            EXPECT_EQ(tell(), std::pair(listed + 1, counted + 1));
        });
}

TEST_F(QuestRulesTest, AMissionIsRewardedOnceAndOnlyWhenItIsFulfilled)
{
    static constexpr int THREE_CHARMS = 205, KITCHEN = 502, CHARM = 3002, CHEST = 2302;
    using End = QuestProgressEndCBData;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            QuestLog& log = RenewQuests(seat);
            Mission &charms = Offer(seat, log, THREE_CHARMS, 1), &kitchen = Offer(seat, log, KITCHEN, 1);
            const auto end = [](const Mission& mission) { return Json::Object({{"OrderedID", mission.ID}}); };
            seat.holding.Items.clear();
            GrantItem(seat, CHARM, 3);
            Expect(seat, {{"not taken", QUEST_PROG_END, end(charms), End::QUEST_END_FAIL_INVALID}});
            TakeMission(seat, log, charms);
            TakeMission(seat, log, kitchen);
            Expect(seat, {{"nothing done yet", QUEST_PROG_END, end(kitchen), End::QUEST_END_FAIL_INVALID},
                          {"done", QUEST_PROG_END, end(charms), End::QUEST_END_SUCCESS}});
            ASSERT_EQ(seat.holding.Items.size(), 1u) << "the charms are given for it";
            EXPECT_EQ(seat.holding.Items[0].ItemID, CHEST);
            GrantItem(seat, CHARM, 3);
            Expect(seat, {{"twice", QUEST_PROG_END, end(charms), End::QUEST_END_FAIL_INVALID}});
        });
}

TEST_F(QuestRulesTest, WhoeverJoinsByALetterIsHiredToo)
{
    static constexpr int GUESTS_AT_THE_FEAST = 1001, OF_THREE_STARS = 301;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Mission& feast = MissionOf(seat, GUESTS_AT_THE_FEAST);
            TakeMission(seat, RenewQuests(seat), feast);
            const Mail& letter = SendMail(seat, seat.lord.ID, {.Gifts = {{Resource::TakeHeroCard, 1, OF_THREE_STARS}}});
            ASSERT_EQ(Code(seat, MESSAGE_GIFT, {{"MessageID", letter.ID}}), 0);
            EXPECT_EQ(StateOf(seat, feast), QuestProgressType::Reward);
        });
}

TEST_F(QuestRulesTest, WhoCallsTheYellowTurbansLateInTheEveningIsRewardedAfterMidnight)
{
    static constexpr int DRAW_THEM_OUT = 603;
    Begin("veteran");
    const auto atPalace = [&](const std::function<void(const Seat&)>& act)
    { With([&](const Seat& seat) { act(Palace(seat)); }); };
    const auto code = [](const Seat& palace, int protocolID) {
        return Code(palace, protocolID, {{"OrderedID", MissionOf(palace, DRAW_THEM_OUT).ID}});
    };
    TimeSpan untilLate;
    atPalace([&](const Seat& palace) { untilLate = palace.now.Date().AddDays(1).AddMinutes(-30) - palace.now; });
    Skip(untilLate);
    atPalace(
        [&](const Seat& palace)
        {
            palace.holding.Units = {{204, 20000}};
            EXPECT_EQ(code(palace, SHRINE_QUEST_PROGRESS_ORDER), 0);
        });
    Skip(TimeSpan::FromHours(2));
    atPalace(
        [&](const Seat& palace)
        {
            EXPECT_EQ(code(palace, SHRINE_QUEST_PROGRESS_END), 0);
            EXPECT_EQ(MissionOf(palace, DRAW_THEM_OUT).Progress, QuestProgressType::New) << "this day has its own";
        });
}

TEST_F(QuestRulesTest, PremiumQuestsComeByLotOneAtATimeAndAgainToWhoeverHasGivenOneUp)
{
    static constexpr int WAGER = 501, KITCHEN = 502, DAY_OFF = 503, NO_QUEST = 9;
    Server().Change([](Conditions& conditions) { conditions.luck = 0.5; });
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            Grant(seat, Resource::Diamond, 2000);
            const auto buy = [&]
            {
                return Code(seat, SHOPITEM_BUY,
                            {{"ShopItemID", 401}, {"StringValue", ""}, {"ExtensionCount", -1}, {"TerritoryID", NONE}});
            };
            EXPECT_EQ(buy(), 0);
            MissionOf(seat, KITCHEN).Progress = QuestProgressType::Finish;
            EXPECT_EQ(buy(), NO_QUEST) << "its second mission waits";
            MissionOf(seat, KITCHEN).Progress = QuestProgressType::Abandon;
            for (const int other : {DAY_OFF, WAGER})
            {
                EXPECT_EQ(buy(), 0);
                for (int mission = 1; mission <= 3; ++mission)
                    MissionOf(seat, other).Progress = QuestProgressType::Finish;
            }
            EXPECT_EQ(buy(), 0);
            EXPECT_EQ(MissionOf(seat, KITCHEN).MissionID, 2) << "it goes on where he left it";
            EXPECT_EQ(MissionOf(seat, KITCHEN).Progress, QuestProgressType::Ordered);
            MissionOf(seat, KITCHEN).Progress = QuestProgressType::Finish;
            MissionOf(seat, KITCHEN).Progress = QuestProgressType::Finish;
            EXPECT_EQ(buy(), NO_QUEST);
        });
}

TEST_F(QuestRulesTest, NoPremiumQuestTellsOfLanBeforeTheStoryHasBroughtHer)
{
    static constexpr int PREMIUM_QUEST = 401, WAGER = 501, KITCHEN = 502, DAY_OFF = 503, NO_QUEST = 9;
    static constexpr int STORY = 1, KITCHEN_MAID = 19, LAST = 3;
    Begin("settled");
    With(
        [](const Seat& seat)
        {
            Grant(seat, Resource::Diamond, 2000);
            for (const int other : {WAGER, DAY_OFF})
                Offer(seat, RenewQuests(seat), other, LAST).Progress = QuestProgressType::Finish;
            for (; MissionOf(seat, STORY).MissionID <= KITCHEN_MAID;
                 MissionOf(seat, STORY).Progress = QuestProgressType::Finish)
                EXPECT_EQ(Buy(seat, PREMIUM_QUEST), NO_QUEST) << "before mission " << MissionOf(seat, STORY).MissionID;
            EXPECT_EQ(Buy(seat, PREMIUM_QUEST), 0);
            EXPECT_EQ(MissionOf(seat, KITCHEN).Progress, QuestProgressType::Ordered);
        });
}

Json Order(const Mission& mission, QuestProgressType type)
{
    return Json::Object({{"OrderedID", mission.ID}, {"ProgressType", int(type)}});
}

TEST_F(QuestRulesTest, AMissionIsTakenOnceAndGivenUpWhileItRunsButTheStoryNever)
{
    static constexpr int STORY = 1, SILVER = 104, FORTRESS = 203, HOUSES = 101;
    using enum QuestProgressType;
    Begin("veteran");
    With(
        [](const Seat& seat)
        {
            constexpr int REFUSED = QuestProgressOrderCBData::QUEST_ORDER_FAIL_INVALID;
            const auto order = [&](int questID, QuestProgressType type)
            { return Order(MissionOf(seat, questID), type); };
            MissionOf(seat, SILVER).Progress = Finish;
            Expect(seat, {{"done, and taken again", QUEST_PROG_ORDER, order(SILVER, Ordered), REFUSED},
                          {"done, and given up", QUEST_PROG_ORDER, order(SILVER, Abandon), REFUSED},
                          {"taken twice", QUEST_PROG_ORDER, order(HOUSES, Ordered), REFUSED},
                          {"given up before it is taken", QUEST_PROG_ORDER, order(FORTRESS, Abandon), REFUSED},
                          {"the story given up", QUEST_PROG_ORDER, order(STORY, Abandon), REFUSED}});
        });
}

TEST_F(QuestRulesTest, APalacesMissionsAreTakenAndEndedOnlyThere)
{
    static constexpr int OFFERINGS = 601;
    using Take = ShrineQuestProgressOrderCBData;
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            const Seat palace = Palace(town);
            Mission& mission = MissionOf(palace, OFFERINGS);
            const Json it = Order(mission, QuestProgressType::Ordered);
            Expect(town, {{"like any other", QUEST_PROG_ORDER, it, QuestProgressOrderCBData::QUEST_ORDER_FAIL_INVALID},
                          {"taken in a town", SHRINE_QUEST_PROGRESS_ORDER, it, Take::ORDER_FAIL_INVAILDSHRINE},
                          {"ended there", SHRINE_QUEST_PROGRESS_END, it,
                           ShrineQuestProgressEndCBData::END_FAIL_INVAILDSHRINE}});
            mission.Progress = QuestProgressType::Finish;
            Expect(palace, {{"taken again", SHRINE_QUEST_PROGRESS_ORDER, it, Take::ORDER_FAIL_INVAILDTARGET}});
            // Give the mission to another holding. The palace then gets a mission of its own, and must refuse this one.
            mission.ShrineID = town.holding.ID;
            MissionOf(palace, OFFERINGS);
            mission.Progress = QuestProgressType::New;
            Expect(palace, {{"another palace's", SHRINE_QUEST_PROGRESS_ORDER, it, Take::ORDER_FAIL_INVAILDTARGET}});
        });
}

TEST_F(QuestRulesTest, WhatHasLapsedSinceHeReadOfItIsNeitherTakenNorRewarded)
{
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            const Seat palace = Palace(town);
            RenewQuests(palace);
            const Json lapsed = Order({}, QuestProgressType::Ordered);
            Expect(town, {{"in a town", QUEST_PROG_ORDER, lapsed, QuestProgressOrderCBData::QUEST_ORDER_FAIL_INVALID},
                          {"its reward", QUEST_PROG_END, lapsed, QuestProgressEndCBData::QUEST_END_FAIL_INVALID}});
            Expect(palace, {{"in a palace", SHRINE_QUEST_PROGRESS_ORDER, lapsed,
                             ShrineQuestProgressOrderCBData::ORDER_FAIL_INVAILDTARGET},
                            {"its reward", SHRINE_QUEST_PROGRESS_END, lapsed,
                             ShrineQuestProgressEndCBData::END_FAIL_INVAILDTARGET}});
        });
}

TEST_F(QuestRulesTest, APalacesManorGrowsWithEachOfItsMissionsThatIsFulfilledAndEndedThere)
{
    static constexpr int IRON = 602, HIGHEST = 6;
    using EndAtPalace = ShrineQuestProgressEndCBData;
    Begin("veteran");
    With(
        [](const Seat& town)
        {
            const Seat palace = Palace(town);
            Mission& mission = MissionOf(palace, IRON);
            const Json it = Json::Object({{"OrderedID", mission.ID}});
            Slot& manor = *palace.holding.SlotOf(BuildingType::HellGate);
            const size_t turbans = town.realm.HellArmies.size();
            const int level = manor.Level;
            Expect(palace, {{"not taken", SHRINE_QUEST_PROGRESS_END, it, EndAtPalace::END_FAIL_INVAILDTARGET},
                            {"taken", SHRINE_QUEST_PROGRESS_ORDER, it, ShrineQuestProgressOrderCBData::ORDER_SUCCESS}});
            EXPECT_EQ(town.realm.HellArmies.size(), turbans) << "only one mission draws them";
            Expect(town, {{"like any other", QUEST_PROG_END, it, QuestProgressEndCBData::QUEST_END_FAIL_INVALID}});
            Expect(palace, {{"fulfilled", SHRINE_QUEST_PROGRESS_END, it, EndAtPalace::END_SUCCESS}});
            EXPECT_EQ(manor.Level, level + 1);

            manor.Level = HIGHEST;
            mission.Progress = QuestProgressType::Ordered;
            Grant(palace, Resource::Iron, 5000);
            Expect(palace, {{"another day's", SHRINE_QUEST_PROGRESS_END, it, EndAtPalace::END_SUCCESS}});
            EXPECT_EQ(manor.Level, HIGHEST);
        });
}

// Normally, the player has to buy a new name or flag in the shop.
TEST_F(QuestRulesTest, ANameAndAFlagAreFreeOnlyWhereTheStoryAsksForThem)
{
    Begin("new");
    With(
        [](const Seat& seat)
        {
            constexpr int ASKED_FOR_HIS_NAME = 106, NOT_YET = 107;
            const auto at = [](int sceneID)
            {
                Json answers = Json::Object({{"SceneID", sceneID}, {"NickName", "Liu"}, {"TerritoryName", "Ford"}});
                answers.Merge(ToJson(Symbol()));
                return answers;
            };
            Json unfit = at(NOT_YET);
            unfit["TerritoryName"] = "Ford \"";
            using Name = VNChangeNickNameCBData;
            using Flag = VNChangeUserSymbolCBData;
            Expect(seat,
                   {{"his name, too early", VN_CHANGE_NICKNAME, at(NOT_YET), Name::CHANGE_FAIL_INVALIDVN},
                    {"a town's", VN_CHANGE_TERRNAME, at(ASKED_FOR_HIS_NAME),
                     VNChangeTerrNameCBData::CHANGE_FAIL_INVALIDVN},
                    {"a flag", VN_CHANGE_KINGDOMFLAG, at(ASKED_FOR_HIS_NAME), Flag::CHANGE_FAIL_INVALIDVN},
                    {"his name", VN_CHANGE_NICKNAME, at(ASKED_FOR_HIS_NAME), Name::CHANGE_SUCCESS},
                    {"again, as the reply was lost", VN_CHANGE_NICKNAME, at(ASKED_FOR_HIS_NAME), Name::CHANGE_SUCCESS},
                    {"and on", VN_SCENE_LOG, Json::Object({{"SceneID", ASKED_FOR_HIS_NAME}, {"BranchNodeID", 0}}),
                     VisualNovelSceneLogCBData::SCENE_LOG_SUCCESS},
                    {"a town's that nobody can read", VN_CHANGE_TERRNAME, unfit,
                     VNChangeTerrNameCBData::CHANGE_FAIL_INVALIDDATA}});
        });
}
} // namespace
} // namespace LocalServer
