#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/Build.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Tests/Project/Data/Lord/LordTest.h"

using namespace GLEnum;
using namespace HeaderIDs;

namespace
{
struct LordChecksTest : LordTest
{
    // Starts a bare scene, and keeps only the test's own listeners to `LordNews`. The game's listeners would open
    // screens.
    void StartInBareScene(SceneType type = SceneType::KingdomScene)
    {
        LordNews listeners = std::move(LordNews::Inst());
        LordTest::StartInBareScene(type);
        LordNews::Inst() = std::move(listeners);
    }

    size_t Asked(int headerID)
    {
        WaitAnswered(0.1f);
        return Server().Requests(headerID).size();
    }

    void AnswerAttendance(bool isRewarded, int visits, const char* rewardTime = "2030-05-10 09:00:00")
    {
        const Json reply = Json::Object(
            {{"InfoResCode", int(isRewarded)}, {"TotalLoginCount", visits}, {"LoginRewardTime", rewardTime}});
        AnswerWith(LOGIN_EVENT_INFO, reply.ToText());
    }

    static void SellCoffee(int packages)
    {
        Json table =
            Parsed(R"({"ShopItemDataList": [], "ShopItemCashDataList": [], "ShopItemPeriodDiscountList": []})");
        for (int id = 1; id <= packages; ++id)
        {
            table["ShopItemDataList"].Add(Json::Object(
                {{"ShopItemID", id}, {"ItemType", int(ShopItemType::CoffeePackage)}, {"ItemVariable1", id}}));
            table["ShopItemCashDataList"].Add(Json::Object({{"ShopItemID", id},
                                                            {"ItemGroupID", id},
                                                            {"MarketType", int(Build::ClientMarket())},
                                                            {"BundleIdentifier", GLConst::PackageIdentifier()}}));
        }
        EditDM().Extractor().Extract(CodeTable::ShopItem, table);
    }
};
} // namespace

TEST_F(LordChecksTest, ADeedAsksForTheCountsOnlyWhenAQuestWaitsForItAndOneAtATime)
{
    GiveQuests({QuestRecord(1, MAIN, QuestProgressType::New)});
    User().CheckQuestEndCondition(QuestEndType::BuildingLevel);
    GiveQuests({QuestRecord(1, MAIN, QuestProgressType::Ordered)});
    User().CheckQuestEndCondition(QuestEndType::TechLevel);
    EXPECT_EQ(Asked(QUEST_COUNT), 0u);

    Server().Spoil(QUEST_COUNT, Fault::Refuse(CommonCBData::FAIL), 2);
    for (const size_t total : {1u, 2u})
    {
        User().CheckQuestEndCondition({QuestEndType::Prosperity, QuestEndType::BuildingLevel});
        User().CheckQuestEndCondition(QuestEndType::BuildingLevel);
        EXPECT_EQ(Asked(QUEST_COUNT), total);
    }
}

TEST_F(LordChecksTest, WhatIsDoneWhileTheCountsAreOnTheirWayIsCountedToo)
{
    GiveQuests({QuestRecord(1, MAIN, QuestProgressType::Ordered)});
    AnswerWith(QUEST_COUNT, "{}", 2);
    User().CheckQuestEndCondition(QuestEndType::BuildingLevel);
    Step();
    User().CheckQuestEndCondition(QuestEndType::BuildingLevel);
    EXPECT_EQ(Asked(QUEST_COUNT), 2u);
}

TEST_F(LordChecksTest, ALetterALeagueAndAReportMayFulfilAQuest)
{
    constexpr int MORNING_TEA = 105, LEAGUE = 302;
    const auto ordered = [](int questID) { return QuestRecord(questID, questID, QuestProgressType::Ordered); };
    GiveQuests({ordered(SOCIAL), ordered(LEAGUE), ordered(MORNING_TEA)});
    AnswerWith(QUEST_COUNT, "{}", 4);
    AnswerWith(MESSAGE_SEND, "{}");
    HttpNetMgr().MessageSend("Lady Mei", "Greetings", "From over the fence.", {});
    EXPECT_EQ(Asked(QUEST_COUNT), 1u);
    EditGuilds().ExtractMyGuildInfo(Parsed(R"({"GuildID": 5, "JoinState": 0})"));
    EXPECT_EQ(Asked(QUEST_COUNT), 1u) << "he has only asked to join";
    JoinGuild();
    EXPECT_EQ(Asked(QUEST_COUNT), 2u);
    AnswerWith(TERRITORY_REPORT, "{}");
    HttpNetMgr().TerritoryReport({});
    EXPECT_EQ(Asked(QUEST_COUNT), 3u);
    AnswerWith(TERRITORY_REPORT, R"({"ReportResCode": 1})");
    HttpNetMgr().TerritoryReport({});
    EXPECT_EQ(Asked(QUEST_COUNT), 4u) << "it is too early, since the last one's reply was lost";
}

TEST_F(LordChecksTest, WhatARequestHasDoneMayFulfilAQuestUnlessItWasRefused)
{
    const struct
    {
        int headerID;
        const char* code;
        int questID, missionID;
        std::function<void()> send;
    } CASES[] = {{HERO_PATROL_DEPLOY, "DeployResCode", MAIN, 10, [] { HttpNetMgr().HeroPatrolDeploy(true, {}, {}); }},
                 {HERO_DRILL, "DrillResCode", MAIN, 21, [] { HttpNetMgr().HeroDrill(1, 1, {}); }},
                 {HIRE_TEMPLE_HERO, "HireResCode", MAIN, 6, [] { HttpNetMgr().HireTempleHero(1, 1, {}); }},
                 {REQUEST_TRADE, "TradeResCode", MAIN, 16, [] { HttpNetMgr().RequestTrade(5, {}); }},
                 {TERR_ALL_TRADE, "AllTradeResCode", MAIN, 16, [] { HttpNetMgr().TerrAllTrade({}); }}};
    AnswerWith(QUEST_COUNT, "{}", int(std::size(CASES)));
    size_t asked = 0;
    for (const auto& [headerID, code, questID, missionID, send] : CASES)
    {
        GiveQuests({QuestRecord(1, questID, QuestProgressType::Ordered, missionID)});
        for (const int refusal : {1, 0})
        {
            AnswerWith(headerID, Json::Object({{code, refusal}}).ToText());
            send();
            EXPECT_EQ(Asked(QUEST_COUNT), asked += refusal == 0) << code << " " << refusal;
        }
    }
}

TEST_F(LordChecksTest, AttendanceIsAskedForOnAMapUntilTheDaysRewardIsTaken)
{
    Hear(LordNews::Inst().AttendanceBook, "book");
    User().CheckDailyAttendance(true);
    EXPECT_EQ(Asked(LOGIN_EVENT_INFO), 0u);

    StartInBareScene(SceneType::KingdomScene);
    ChooseServer();
    TimeMgr().SetServerTime(NOON);
    AnswerAttendance(true, 1);
    for (int i = 0; i < 2; ++i)
    {
        User().CheckDailyAttendance(false);
        EXPECT_EQ(Asked(LOGIN_EVENT_INFO), 1u);
    }
    EXPECT_EQ(TakeHeard(), "book");

    AnswerAttendance(false, 1);
    Gl().OnScreenAsked.Raise({.screen = InAppLink::Screen::LoginReward});
    EXPECT_EQ(Asked(LOGIN_EVENT_INFO), 2u);
    EXPECT_EQ(TakeHeard(), "book");

    // The next day's reward was taken on another device.
    TimeMgr().SetServerTime(NOON.AddHours(12));
    AnswerAttendance(false, 2, "2030-05-11 00:00:00");
    User().CheckDailyAttendance(false);
    EXPECT_EQ(Asked(LOGIN_EVENT_INFO), 3u);
    EXPECT_EQ(TakeHeard(), "");

    // On each new day, the game asks for new events and new mail. It must do so even if a link opens the attendance
    // popup.
    for (const int id : {CODE_DATA_HASH_LIST, MESSAGE_COUNT})
        EXPECT_EQ(Asked(id), 2u) << id;
    AnswerAttendance(true, 3, "2030-05-12 00:00:00");
    Gl().OnScreenAsked.Raise({.screen = InAppLink::Screen::LoginReward});
    EXPECT_EQ(Asked(LOGIN_EVENT_INFO), 4u);
    EXPECT_EQ(TakeHeard(), "book");
    for (const int id : {CODE_DATA_HASH_LIST, MESSAGE_COUNT})
        EXPECT_EQ(Asked(id), 3u) << id;

    // The attendance popup must not open if the player has signed out before the reply comes.
    AnswerAttendance(true, 2);
    User().CheckDailyAttendance(true);
    EditDM().ClearUserInfoData();
    EXPECT_EQ(Asked(LOGIN_EVENT_INFO), 5u);
    EXPECT_EQ(TakeHeard(), "");
}

TEST_F(LordChecksTest, TheClocksRefreshBringsTheNewDaysQuestsAndAttendance)
{
    StartInBareScene(SceneType::KingdomScene);
    ChooseServer();
    TimeMgr().SetServerTime(NOON);
    DM::Inst().ConfigData().SetNextQuestDate();
    EditUser().m_LoginRewardTime = NOON;
    for (const int id : {CHECK_SESSION, QUEST_LIST, QUEST_COUNT})
        AnswerWith(id, "{}", 3);
    AnswerAttendance(true, 2, "2030-05-11 00:05:00");

    for (const auto& [now, total] :
         {std::pair("2030-05-10 23:55:00", 0u), {"2030-05-11 00:05:00", 1u}, {"2030-05-11 00:15:00", 1u}})
    {
        AnswerWith(SERVER_TIME, Json::Object({{"ServerTime", now}}).ToText());
        App().Step(601);
        TimeMgr().ServerTime();
        for (const int id : {QUEST_LIST, QUEST_COUNT, LOGIN_EVENT_INFO})
            EXPECT_EQ(Asked(id), total) << id << " at " << now;
    }
}

TEST_F(LordChecksTest, ANewDayThatGetsLostOnTheLineIsAskedForAgainWithoutAWord)
{
    StartInBareScene(SceneType::KingdomScene);
    ChooseServer();
    Hear(LordNews::Inst().AttendanceBook, "book");
    // The game checks for a new day each time the player enters a holding. Here the player goes on to the next holding
    // before a reply comes.
    constexpr int VISITS = 2;
    for (const int id : {LOGIN_EVENT_INFO, QUEST_LIST})
        Server().Spoil(id, Fault::Drop(), VISITS);
    for (int visit = 0; visit < VISITS; ++visit)
    {
        User().CheckDailyAttendance(false);
        UserInfoData::CheckQeustReset();
    }
    WaitAnswered(1);
    EXPECT_FALSE(PopupMgr().HasPopup());

    AnswerAttendance(true, 1);
    AnswerWith(QUEST_LIST, "{}");
    WaitAnswered(12);
    EXPECT_EQ(TakeHeard(), "book");
    for (const int id : {LOGIN_EVENT_INFO, QUEST_LIST})
        EXPECT_EQ(Server().Requests(id).size(), VISITS + 1u) << id;
}

TEST_F(LordChecksTest, CoffeeIsOfferedOnceFromTheSecondVisitOn)
{
    App().Device().platform = Platform::Android;
    StartInBareScene(SceneType::KingdomScene);
    ChooseServer();
    Hear(LordNews::Inst().CoffeeOffer, "coffee");
    const auto visit = [&](int visits, int packages)
    {
        SellCoffee(packages);
        EditUser().m_LoginRewardTime = {};
        AnswerAttendance(true, visits);
        User().CheckDailyAttendance(false);
        WaitAnswered(0.1f);
        EditUser().CheckCoffeeADPopup();
        EditUser().CheckCoffeeADPopup();
        return TakeHeard();
    };
    EXPECT_EQ(visit(1, 9), "");
    EXPECT_EQ(visit(2, 8), "");
    EXPECT_EQ(visit(2, 9), "coffee");
    for (int id = 1; id <= 9; ++id)
        Holding().AddHideItem(id);
    EXPECT_EQ(visit(3, 9), "");
    EXPECT_EQ(visit(3, 10), "coffee");
    DM::Inst().ConfigData().SetCoffeeLastCheckDate();
    EXPECT_EQ(visit(4, 10), "");
}

TEST_F(LordChecksTest, ASubscriptionIsRecalledInItsLastDays)
{
    std::optional<LordNews::ItemNotice> notice;
    LordNews::Inst().SubscriptionEnding.Add([&](const LordNews::ItemNotice& told) { notice = told; });
    Edit(DM::Inst().ManageData())->m_ShopItemSubscRemindingDay = 3;
    User().CheckSubscriptionItem();
    const Ptr<ItemUsingData> subscription = UseItem(ShopItemType::EveryDayDia, 3 * 24 * 3600 + 1);
    User().CheckSubscriptionItem();
    EXPECT_FALSE(notice);

    Edit(subscription)->m_ReqTime = 2 * 24 * 3600;
    User().CheckSubscriptionItem();
    EXPECT_THAT(notice.value().m_InfoString, testing::HasSubstr("2d"));
    EXPECT_EQ(InAppLink::Parse(notice->m_AppLinkString).value().shopItemID, subscription->m_ShopItemData->m_ID);
}
