#include "Engine/Device/TimeAway.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Project/Data/Territory/SmallGame.h"

using namespace testing;
using GLEnum::BuildingStatus;

namespace
{
class CompletionsTest : public SmallGameTest
{
protected:
    // Updates the holding twice in each frame. The second update must not repeat any event or request.
    void Live(float seconds)
    {
        for (const double end = App().Time().Now(Clock::Real) + seconds; App().Time().Now(Clock::Real) < end;)
        {
            Holding().Update();
            Holding().Update();
            App().Step(0.1f);
            ASSERT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
        }
    }

    size_t Sent(int headerID) { return Server().Requests(headerID).size(); }
};

struct AskedTask
{
    int headerID;
    // `runOut` is the JSON of the holding, with a task whose time is up. `settled` is the server's reply about that
    // task.
    std::string runOut;
    std::string settled;
    std::vector<std::string> onSuccess;
    std::vector<std::string> onFailure;
};

const std::string DRILLED = "Drill - 'Archers' has been drilled!";
const AskedTask ASKED_TASKS[] = {
    {HeaderIDs::TERRITORY_ARMUNIT_INFO,
     R"({"ArmUnitDrillList": [{"DrillUnitType": 1, "DrillCount": 30}], "DrillStatus": 0})",
     R"({"DrillStatus": 5, "UnitCount": 30})",
     {"ArmUnitCountUpdated", DRILLED},
     {"ArmUnitCountUpdated", DRILLED, "ArmUnitCountUpdated"}},
    {HeaderIDs::TERRITORY_HEALING_LIST,
     R"({"HeroHealingList": [{"HeroHealingID": 1, "HeroID": 1}]})",
     "{}",
     {"HeroHealingDataUpdated"},
     {"HeroHealingDataUpdated"}},
    {HeaderIDs::TERRITORY_TRADE_LIST,
     R"({"TradeList": [{"TradeID": 1, "STerritoryID": 100, "TradeStatus": 1}]})",
     "{}",
     {"NeighborTradeDataUpdated"},
     {"NeighborTradeDataUpdated"}},
    {HeaderIDs::TERRITORY_ITEMUSING_LIST,
     R"({"ItemUsingList": [{"ItemUsingID": 1, "ShopItemID": 1, "DurationTime": 1}]})",
     "{}",
     {"ItemUsingDataUpdated", "ResCountUpdated", "GoodsCountUpdated", "HeroDataUpdated"},
     {"ItemUsingDataUpdated"}},
};

TEST_F(CompletionsTest, AConstructionAndAResearchCompleteOnceWithoutARequest)
{
    TerritoryData& town =
        Enter(R"({"TechResearchList": [{"TechType": 2001, "ResearchStartTime": "@0", "ResearchReqTime": 60}],
        "LandList": [{"LandID": 1, "BuildingType": 3, "BuildStartTime": "@0", "BuildReqTime": 60},
                     {"LandID": 2, "BuildingType": -1}]})");
    std::vector<BuildingStatus> seen;
    town.BuildingCompleteCallBackWithParam.Add([&](const Ptr<TerritoryLandData>& land)
                                               { seen.push_back(land->m_Status); });
    Pass(59.5);
    town.Update();
    EXPECT_THAT(Heard(), IsEmpty());
    Live(1);
    EXPECT_THAT(Heard(), ElementsAre("BuildingComplete", "Build - 'Farm' has been finished!", "ResearchComplete",
                                     "Study - 'Ploughs' has been finished!"));
    EXPECT_THAT(seen, ElementsAre(BuildingStatus::Completed));
    EXPECT_THAT(Server().Requests(), IsEmpty());
}

TEST_F(CompletionsTest, TheOtherTasksAskOnceAndCompleteHereIfThatFails)
{
    for (const AskedTask& task : ASKED_TASKS)
        for (const bool fails : {false, true})
        {
            SCOPED_TRACE(task.runOut + (fails ? " fails" : ""));
            const size_t before = Sent(task.headerID);
            const TerritoryData& town = Enter(task.runOut);
            if (fails)
                Server().Spoil(task.headerID, Fault::Drop());
            AnswerWith(task.headerID, task.settled);
            Live(3);
            const bool isDrill = task.headerID == HeaderIDs::TERRITORY_ARMUNIT_INFO;
            EXPECT_EQ(Sent(task.headerID), before + (fails && isDrill ? 2 : 1))
                << "a second time for the soldiers' number";
            EXPECT_EQ(Heard(), fails ? task.onFailure : task.onSuccess);
            EXPECT_EQ(town.GetArmUnitCount(ARCHERS), isDrill ? 30 : 0);
        }
}

TEST_F(CompletionsTest, WhatTheServerStillCallsRunningIsAskedAboutAgainAfterAPause)
{
    for (const AskedTask& task : ASKED_TASKS)
    {
        Enter(task.runOut);
        AnswerWith(task.headerID, task.runOut, 99);
        Live(0.95f);
        EXPECT_EQ(Sent(task.headerID), 1) << task.runOut;
        Live(0.5f);
        EXPECT_EQ(Sent(task.headerID), 2) << task.runOut;
        EXPECT_THAT(Heard(), Not(Contains(DRILLED)));
    }
}

TEST_F(CompletionsTest, OthersCaravansThoseUnderWayAndLastingBoostsAreLeftAlone)
{
    Enter(R"({"KingdomLandType": 1, "ReportUpdateTime": "@-5", "ItemUsingList": [{"ItemUsingID": 1, "ShopItemID": 1}],
        "TradeList": [{"TradeID": 1, "STerritoryID": 100}, {"TradeID": 2, "STerritoryID": 5, "TradeStatus": 1}]})");
    Live(0.3f);
    EXPECT_THAT(Server().Requests(), IsEmpty());
}

TEST_F(CompletionsTest, AFailureCompletesNoDrillThatWasProlongedOrCancelledOrWhoseHoldingIsGone)
{
    Server().Spoil(HeaderIDs::TERRITORY_ARMUNIT_INFO, Fault::Drop(), 2);
    TerritoryData& town = Enter(ASKED_TASKS[0].runOut);
    const Edit<ArmUnitDrillData> drill = town.GetArmUnitDrillData(ARCHERS);
    town.Update();
    drill->m_StartTime = NOON;
    drill->m_ReqTime = 600;
    Live(2);
    EXPECT_THAT(Heard(), IsEmpty());

    Pass(600);
    town.Update();
    Enter();
    Live(0.3f);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_ARMUNIT_INFO), 2);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_FALSE(drill->m_TerritoryData);

    Server().Spoil(HeaderIDs::TERRITORY_ARMUNIT_INFO, Fault::Drop());
    TerritoryData& other = Enter(ASKED_TASKS[0].runOut);
    other.Update();
    Edit(other.GetArmUnitDrillData(ARCHERS))->m_Status = BuildingStatus::Completed;
    Live(0.3f);
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(CompletionsTest, ATownAsksForItsReportWhenItIsDueAndOnABadLineAgainWithoutAWord)
{
    StartInBareScene();
    TimeMgr().SetServerTime(NOON);
    std::vector<std::vector<int>> reports;
    HoldingNews::Inst().Report.Add(
        [&](int deployed, int patrol, int gifts) {
            reports.push_back({deployed, patrol, gifts});
        });
    TerritoryData& town = Enter(R"({"ReportUpdateTime": "@1"})");
    Server().Spoil(HeaderIDs::TERRITORY_REPORT, Fault::Drop());
    Live(0.5f);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_REPORT), 0);
    Live(4);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_REPORT), 1);
    EXPECT_FALSE(PopupMgr().HasPopup());

    AnswerWith(HeaderIDs::TERRITORY_REPORT,
               Timed(R"({"ReportUpdateTime": "@3600", "DeployReportCount": 2, "PresentCount": 1})"));
    Live(5);
    town.ShowTerritoryReport();
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_REPORT), 2);
    EXPECT_THAT(reports, ElementsAre(ElementsAre(2, 0, 1)));
}

TEST_F(CompletionsTest, AReportThatTheServerRefusesIsToldOfOnceUntilTheTownIsRefreshed)
{
    StartInBareScene();
    TerritoryData& town = Enter(R"({"ReportUpdateTime": "@-1"})");
    Server().Spoil(HeaderIDs::TERRITORY_REPORT, Fault::Refuse(CommonCBData::PLANED_PROTOCOL), 3);
    Live(1);
    m_Player.Tap("AlertPopup/Btn00");
    m_Player.UntilGone("AlertPopup");
    Live(60);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_REPORT), 1);
    EXPECT_FALSE(PopupMgr().HasPopup());

    town.ClearData();
    Live(1);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_REPORT), 2);
}

TEST_F(CompletionsTest, ALateServerIsAskedLessAndLessButAboutWhatEndsNextAtOnce)
{
    AnswerWith(HeaderIDs::TERRITORY_ARMUNIT_INFO, ASKED_TASKS[0].runOut, LocalServer::Server::ALWAYS);
    AnswerWith(HeaderIDs::TERRITORY_REPORT, Timed(R"({"ReportUpdateTime": "@-1"})"), LocalServer::Server::ALWAYS);
    AnswerWith(HeaderIDs::TERRITORY_HEALING_LIST, "{}");
    Enter(R"({"ArmUnitDrillList": [{"DrillUnitType": 1, "DrillCount": 30}], "DrillStatus": 0,
        "ReportUpdateTime": "@-1",
        "HeroHealingList": [{"HeroHealingID": 1, "HeroID": 1, "HealingStartTime": "@0", "HealingReqTime": 500}]})");
    Live(499);
    for (const int late : {HeaderIDs::TERRITORY_ARMUNIT_INFO, HeaderIDs::TERRITORY_REPORT})
        EXPECT_THAT(Sent(late), AllOf(Gt(5), Lt(60)));
    EXPECT_EQ(Sent(HeaderIDs::KINGDOM_ACTION_CHECK), 0) << "a report without a new time brings nothing";
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_HEALING_LIST), 0);
    Live(2.5f);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_HEALING_LIST), 1);
}

TEST_F(CompletionsTest, AnIllServerIsAskedLessAndLessForTheSoldiersNumberUntilItTellsIt)
{
    for (const Fault& fault : {Fault::Refuse(CommonCBData::FAIL), Fault::Status(503)})
    {
        Server().ForgetRequests();
        Server().Spoil(HeaderIDs::TERRITORY_ARMUNIT_INFO, fault, LocalServer::Server::ALWAYS);
        const TerritoryData& town = Enter(ASKED_TASKS[0].runOut);
        Live(500);
        EXPECT_THAT(Sent(HeaderIDs::TERRITORY_ARMUNIT_INFO), AllOf(Gt(5), Lt(40)));
        EXPECT_EQ(town.GetArmUnitCount(ARCHERS), 30);
        Server().Mend();
        AnswerWith(HeaderIDs::TERRITORY_ARMUNIT_INFO, R"({"DrillStatus": 5, "UnitCount": 31})", 9);
        const size_t before = Sent(HeaderIDs::TERRITORY_ARMUNIT_INFO);
        Live(130);
        EXPECT_EQ(town.GetArmUnitCount(ARCHERS), 31);
        EXPECT_EQ(Sent(HeaderIDs::TERRITORY_ARMUNIT_INFO), before + 1);
        EXPECT_THAT(Heard(), Contains(DRILLED).Times(1));
        Server().Mend();
    }
}

TEST_F(CompletionsTest, ADrillThatTheServerProlongsIsSoonAskedAboutAgainAtItsNewEnd)
{
    AnswerWith(HeaderIDs::TERRITORY_ARMUNIT_INFO,
               Timed(R"({"DrillStatus": 0, "DrillStartTime": "@0", "DrillReqTime": 100})"),
               LocalServer::Server::ALWAYS);
    Enter(ASKED_TASKS[0].runOut);
    Live(99);
    EXPECT_EQ(Sent(HeaderIDs::TERRITORY_ARMUNIT_INFO), 1);
    Live(6);
    EXPECT_GT(Sent(HeaderIDs::TERRITORY_ARMUNIT_INFO), 3);
}

TEST_F(CompletionsTest, ALateServerKeepsThePlayerWaitingAQuarterLongerAtMost)
{
    for (const int late : {1, 5, 33, 70, 80, 200})
    {
        Patience patience;
        float waited = 0;
        for (; waited < float(late) || !patience.MayAsk(NOON); waited += 0.25f)
        {
            if (patience.MayAsk(NOON))
                patience.OnAnswer(NOON);
            App().Step(0.25f);
        }
        EXPECT_LE(waited, 1.25 * late + Patience::SHORTEST_PAUSE) << late;
    }
}

TEST_F(CompletionsTest, ATaskThatIsPaidToEndEarlierAndAPlayerWhoComesBackDontWaitForALateServer)
{
    Patience patience;
    for (const float pause : {0.f, 100.f, 100.f})
    {
        App().Step(pause);
        patience.OnAnswer(NOON);
    }
    App().Step(2);
    EXPECT_FALSE(patience.MayAsk(NOON));
    EXPECT_TRUE(patience.MayAsk(NOON.AddSeconds(-600)));
    App().Single<TimeAway>().seconds += 60;
    EXPECT_TRUE(patience.MayAsk(NOON));
}

TEST_F(CompletionsTest, AReportThatComesLateLeavesTheNextTownItsOwn)
{
    Fault late = Fault::Answer(Parsed(Timed(R"({"ReportUpdateTime": "@3600", "PresentCount": 1})")));
    late.pieces = 2;
    Server().Spoil(HeaderIDs::TERRITORY_REPORT, late);
    Enter(R"({"ReportUpdateTime": "@-1"})").Update();
    ASSERT_TRUE(Arrived(HeaderIDs::TERRITORY_REPORT));
    const TerritoryData& next = Enter(R"({"TerritoryID": 101, "ReportUpdateTime": "@5"})");
    Server().Release();
    EXPECT_TRUE(StandStillUntil([] { return PendingRequests() == 0; }));
    EXPECT_EQ(next.m_ReportUpdateTime, NOON.AddSeconds(5));
    EXPECT_EQ(next.m_PresentCount, 0);
}

TEST_F(CompletionsTest, NewRecruitsAreToldOnceAndAnExplorerWhoIsDoneLeaves)
{
    EditUser().m_TempleHeroUpdateTime = NOON.AddSeconds(-1);
    Enter().Update();
    EXPECT_TRUE(Holding().m_IsTempleHeroNew);
    EXPECT_THAT(Heard(), IsEmpty());

    TerritoryData& town = Enter(R"({"LandList": [{"BuildingType": 8, "BuildingStatus": 1}],
        "HeroShrineExpList": [{"ExplorationID": 1, "ExplorationStatus": 99}, {"ExplorationID": 2, "ExplorationStatus": 1}]})");
    town.Update();
    town.Update();
    EXPECT_THAT(Heard(), ElementsAre("TerritoryBuildingStatusChanged", "HeroDataUpdated"));
    EXPECT_THAT(town.m_HeroShrineExpDataDict.Keys(), ElementsAre(2));
    for (const int seconds : {1, -1})
    {
        EditUser().m_TempleHeroUpdateTime = NOON.AddSeconds(seconds);
        town.Update();
        EXPECT_EQ(town.IsShowBuildingPopInfo(GLEnum::BuildingType::Temple), seconds < 0);
        EXPECT_EQ(Heard().size(), size_t(seconds < 0));
    }
}
} // namespace
