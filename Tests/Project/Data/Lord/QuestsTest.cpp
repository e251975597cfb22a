#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/QuestStateData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Global/Build.h"
#include "Tests/Project/Data/Lord/LordTest.h"

using namespace GLEnum;
using namespace HeaderIDs;
using enum QuestProgressType;
using testing::ElementsAre;

namespace
{
struct QuestsTest : LordTest
{
    static std::vector<int64_t> Of(const UserInfoData::QuestList& quests)
    {
        return IDs(quests, &UserQuestData::m_OrderedID);
    }
    static UserQuestData& Held(int64_t orderedID) { return *Edit(User().GetUserQuestData(orderedID)); }
};
} // namespace

TEST_F(QuestsTest, TheMainStoryComesFirstThenRewardsThenTypes)
{
    GiveQuests({QuestRecord(9, WEEKLY, New), QuestRecord(8, WEEKLY, New), QuestRecord(10, WEEKLY, New),
                QuestRecord(7, NORMAL, New), QuestRecord(6, SOCIAL, New), QuestRecord(5, DAILY, Ordered),
                QuestRecord(4, DAILY, Reward), QuestRecord(3, MAIN, Ordered, 8), QuestRecord(2, MAIN, Finish, 7),
                QuestRecord(1, MAIN, Finish, 1), QuestRecord(11, MERCHANT, New), QuestRecord(12, DAILY, Abandon),
                QuestRecord(13, MAIN, New, 9999), QuestRecord(14, 9999, New), QuestRecord(9, DAILY, New)});
    using enum QuestType;
    EXPECT_EQ(User().GetUserQuestCount(), 12);
    EXPECT_THAT(Of(User().GetUserQuestValidList({Weekly, Achievements, CondNormal, CondSocial, Daily, Main})),
                ElementsAre(3, 4, 6, 7, 5, 8, 9, 10));
    EXPECT_THAT(Of(User().GetUserQuestList(New, false)), ElementsAre(9, 8, 10, 7, 6));
    EXPECT_THAT(Of(User().GetUserMerchantQuestValidList()), ElementsAre(11));
    EXPECT_THAT(Of(User().GetUserQuestReplayList()), ElementsAre(1, 2));
    EXPECT_TRUE(User().IsUserQuestReward({Main, Daily}));
    EXPECT_FALSE(User().IsUserQuestReward({Main, Weekly}));

    EXPECT_EQ(User().GetLastMainMissionID(), 7);
    EXPECT_EQ(DM::Inst().ConfigData().LastMainQuestChapter(), DM::Inst().GetMainStartIntro(7));
    EXPECT_TRUE(User().IsClearMainMissionID(MAIN, 7));
    EXPECT_FALSE(User().IsClearMainMissionID(MAIN, 8) || User().GetMainQuestData());
    EXPECT_TRUE(User().GetMainQuestDataForVN());

    QuestStateData dailies;
    dailies.Add(5, Ordered);
    dailies.Add(4, Reward);
    EXPECT_TRUE(User().GetQuestState(QuestListType::Daily).IsEqual(dailies));
    EXPECT_FALSE(User().GetMerchantQuestState().IsEqual(dailies) || dailies.IsEmpty(false));
    EXPECT_FALSE(User().IsQuestComplete(Daily));

    GiveQuests({QuestRecord(1, MAIN, New), QuestRecord(2, ALL_DAILIES, Ordered), QuestRecord(3, MERCHANT, Ordered)});
    EXPECT_TRUE(User().IsQuestComplete(Daily));
    EXPECT_EQ(User().GetMainQuestData()->m_OrderedID, 1);
}

TEST_F(QuestsTest, OnlyATakenQuestRunsOutOfTime)
{
    const DateTime over = NOON.AddDays(-3);
    GiveQuests({QuestRecord(1, THREE_DAY_EVENT, New, 1, over), QuestRecord(2, THREE_DAY_EVENT, Ordered, 1, over),
                QuestRecord(3, THREE_DAY_EVENT, Reward, 1, over), QuestRecord(4, DAILY, Ordered, 1, over),
                QuestRecord(5, THREE_DAY_EVENT, Ordered, 1, NOON.AddDays(1))});
    EXPECT_THAT(Of(User().GetUserQuestValidList(QuestType::Event)), ElementsAre(1, 5));
    EXPECT_THAT(Of(User().GetUserQuestList(Ordered, true)), ElementsAre(2, 4, 5));
    EXPECT_THAT(Of(User().GetUserQuestListWithCheckEvent(Ordered, true)), ElementsAre(5));
    EXPECT_THAT(Of(User().GetUserQuestListWithCheckEvent(Ordered, false)), ElementsAre(4));
    EXPECT_TRUE(Held(2).IsInvalid() && Held(3).IsInvalid());
    EXPECT_FALSE(Held(1).IsInvalid() || Held(4).IsInvalid() || Held(4).IsTimeProgressive());
    EXPECT_EQ(Held(5).RemainingSeconds(), 3 * 24 * 3600);
}

TEST_F(QuestsTest, ShrinesNumberTheirProgressOtherwiseExceptAtTheEnd)
{
    const auto sent = [](int64_t id, int progress) { return QuestRecord(id, SHRINE, QuestProgressType(progress)); };
    EditUser().ExtractShrineQuestList(Json::Object(
        {{"ShrineQuestList", Json::List({sent(1, 3), sent(2, 1), sent(3, 2), QuestRecord(4, 9999, Ordered)})}}));
    EXPECT_THAT(Of(User().GetShrineQuestDataList()), ElementsAre(3, 2, 4, 1));

    Hear(User().ShrineQuestDataUpdatedCallBack, "quest");
    EditUser().ExtractShrineQuestData(2, Json::Object({{"QuestResCode", 1}}));
    EXPECT_TRUE(User().GetShrineQuestData(2)->IsOrdered());
    EditUser().ExtractShrineQuestData(2, sent(99, 2));
    EXPECT_TRUE(User().GetShrineQuestData(2)->IsReward());
    EditUser().ExtractShrineQuestEndData(2, sent(99, 4));
    EXPECT_TRUE(User().GetShrineQuestData(2)->IsFinish());
    EXPECT_EQ(TakeHeard(), "quest quest");
}

TEST_F(QuestsTest, TheMerchantPaysMoreWhileTheGuildIsBankrupt)
{
    Edit(DM::Inst().ManageData())->m_BkcyGuildMerchantQuestRewardIncRate = 0.5f;
    QuestData quest(TableRow(Parsed(R"({"QuestType": 1, "DailyQuestType": 1, "MissionDataList": [
        {"MissionID": 1, "EndConditionList": [], "MissionRewardList": [{"RewardType": 4, "RewardCount": 3},
         {"RewardType": 2, "RewardCount": 5}, {"RewardType": 6, "RewardCount": -10}]}]})")));
    const QuestMissionData& mission = *quest.GetMissionData(1);
    const auto shown = [&](int bankruptcy)
    {
        EditUser().ExtractUserQuestList(Json::Object({{"GuildBankruptcyState", bankruptcy}}));
        quest.UpdateRewardRates(mission);
        std::vector<int64_t> counts;
        for (const Ptr<CommonRewardBase>& reward : mission.GetCommonRewardDataList())
            counts.push_back(reward->RewardCount());
        return counts;
    };
    EXPECT_THAT(shown(1), ElementsAre(-10, 5, 3));
    JoinGuild();
    EXPECT_THAT(shown(1), ElementsAre(-10, 8, 4));
    EXPECT_THAT(shown(0), ElementsAre(-10, 5, 3));
    EXPECT_TRUE(mission.HasConsumeDiamonReward());
    EXPECT_FALSE(mission.HasHeroReward());
}

TEST_F(QuestsTest, Requests)
{
    const std::string list =
        Json::Object({{"QuestList", Json::List({QuestRecord(31, MAIN, New), QuestRecord(32, PREMIUM, Reward)})}})
            .ToText();
    const std::string taken = R"({"OrderedID": 5, "QuestID": 1, "MissionID": 1, "ProgressType": 1, "MarketURL": "store",
        "EndConditionList": [{"ConditionID": 7, "ConditionCount1": 3}, {"ConditionID": 7, "ConditionCount1": 5}]})";
    const std::string finished = R"({"QuestID": 1, "MissionID": 2, "ProgressType": 4, "HiredLogID": 9000000009})";
    const auto food = DM::Inst().GetQuestData(MAIN)->GetMissionData(1)->GetRewardData(QuestRewardType::Food);
    using End = QuestProgressEndCBData;
    using Evolve = EvolveQuestForHeroCBData;
    ExpectRequests({
        {QUEST_LIST, CALL(QuestList(callBack)), "{}", list,
         RESULT(QuestListCBData, EXPECT_TRUE(Held(31).IsNew());
                EXPECT_FALSE(DM::Inst().ConfigData().IsReloadQuestData()))},
        {QUEST_PROG_ORDER, CALL(QuestProgressOrder(31, Ordered, callBack)), R"({"OrderedID": 31, "ProgressType": 1})",
         taken,
         RESULT(QuestProgressOrderCBData, EXPECT_EQ(result.MarketURL, "store"); EXPECT_TRUE(Held(31).IsOrdered());
                EXPECT_EQ(Held(31).m_OrderedID, 31); EXPECT_EQ(Held(31).GetConditionCount(7), 3))},
        {QUEST_PROG_ORDER, CALL(QuestProgressOrder(31, Abandon, callBack)), R"({"OrderedID": 31, "ProgressType": 2})",
         R"({"QuestResCode": 1})",
         RESULT(QuestProgressOrderCBData, EXPECT_EQ(result.QuestResCode, 1); EXPECT_EQ(result.ProgressType, Abandon);
                EXPECT_TRUE(Held(31).IsOrdered()))},
        {QUEST_INFO, CALL(QuestInfo(31, callBack)), R"({"OrderedID": 31})", QuestRecord(0, MAIN, Reward).ToText(),
         RESULT(QuestInfoCBData, EXPECT_TRUE(Held(31).IsReward()); EXPECT_EQ(Held(31).GetConditionCount(7), 0))},
        {QUEST_PROG_END, CALL(QuestProgressEnd(31, callBack)), R"({"OrderedID": 31})", R"({"QuestResCode": 6})",
         RESULT(End, EXPECT_EQ(result.QuestResCode, 6); EXPECT_TRUE(Held(31).IsReward());
                EXPECT_EQ(Holding().Count(Stock::Food), 0))},
        {QUEST_PROG_END, CALL(QuestProgressEnd(31, callBack)), R"({"OrderedID": 31})", finished,
         RESULT(End, EXPECT_EQ(result.HiredLogID, 9000000009); EXPECT_TRUE(Held(31).IsFinish());
                EXPECT_EQ(Holding().Count(Stock::Food), food->RewardCount()))},
        {QUEST_PROG_END, CALL(QuestProgressEnd(32, callBack)), R"({"OrderedID": 32})", finished,
         RESULT(End, EXPECT_TRUE(Held(32).IsReward()))},
        {QUEST_PROG_END, CALL(QuestProgressEnd(33, callBack)), R"({"OrderedID": 33})", finished},
        {QUEST_COUNT, CALL(QuestCount(callBack)), "{}",
         R"({"QuestCountList": [{"ProgressType": 3, "QuestCount": 3}, {"ProgressType": 3, "QuestCount": 5}],
             "EventQuestCountList": [{"ProgressType": 0, "QuestCount": 1}]})",
         RESULT(QuestCountCBData, EXPECT_EQ(User().GetQuestCount(Reward), 5);
                EXPECT_EQ(User().GetEventQuestCount(New), 1))},
        {ADD_EVOLVE_QUEST_FOR_HERO, CALL(AddEvolveQuestForHero(44, callBack)), R"({"HiredID": 44})",
         R"({"OrderedID": 40, "QuestID": 201, "MissionID": 1})",
         RESULT(Evolve, EXPECT_TRUE(result.UserQuestData->IsOrdered());
                EXPECT_EQ(result.UserQuestData->m_OrderedID, 40); EXPECT_EQ(User().GetUserQuestCount(), 2))},
        {ADD_EVOLVE_QUEST_FOR_HERO, CALL(AddEvolveQuestForHero(44, callBack)), R"({"HiredID": 44})", "{}",
         RESULT(Evolve, EXPECT_FALSE(result.UserQuestData))},
    });
}

TEST_F(QuestsTest, AQuestThatTheTablesLackCanEnd)
{
    GiveQuests({QuestRecord(31, MAIN, Reward)});
    Edit(User().GetUserQuestData(31))->m_MissionID = 404;
    EXPECT_EQ(Play(QUEST_PROG_END, CALL(QuestProgressEnd(31, callBack)), "{}").result->ResCode, CommonCBData::SUCCESS);
}

TEST_F(QuestsTest, ABrokenReplyPaysNothingAndKeepsTheQuests)
{
    GiveQuests({QuestRecord(31, MAIN, Reward)});
    for (const char* reply : {R"({"QuestID": 1, "MissionID": 1, "EndConditionList": 3})",
                              R"({"QuestID": 1, "MissionID": 1, "ItemStorageList": 3})"})
        EXPECT_EQ(Play(QUEST_PROG_END, CALL(QuestProgressEnd(31, callBack)), reply).result->ResCode,
                  CommonCBData::FAIL);
    Play(QUEST_LIST, CALL(QuestList(callBack)), R"({"QuestList": [{"QuestID": 1, "MissionID": 1}, {"QuestID": "x"}]})");
    EXPECT_TRUE(Held(31).IsReward());
    EXPECT_EQ(Holding().Count(Stock::Food), 0);
    EXPECT_TRUE(DM::Inst().ConfigData().IsReloadQuestData());
    TakeErrors();
}

TEST_F(QuestsTest, EventsAreListedUntilTheyEnd)
{
    const auto event =
        [](int id, const char* start, int seconds, int market = -1, ShopItemType hiddenBy = ShopItemType::None)
    {
        return Json::Object({{"EventID", id},
                             {"StartTime", start},
                             {"DurationTime", seconds},
                             {"MarketType", market},
                             {"HideShopItemType", int(hiddenBy)}});
    };
    Json table = Parsed(R"({"WeeklyEventDataList": [], "WeeklyDataList": [
        {"WeeklyID": 1, "SeasonType": 3, "IconSpriteName": "first", "ProgressFlag": 1, "WeeklyEventIDList": []},
        {"WeeklyID": 4, "IconSpriteName": "fourth", "WeeklyEventIDList": []},
        {"WeeklyID": 5, "IconSpriteName": "last", "ProgressFlag": 1, "WeeklyEventIDList": []}],
        "LoginTotalRewardDataList": [{"TotalLoginCount": 6}, {"TotalLoginCount": 2}, {"TotalLoginCount": 3},
                                     {"TotalLoginCount": 8}]})");
    const int here = int(Build::ClientMarket());
    table["EventDataList"] = Json::List({event(1, "2030-05-10 13:00:00", 60), event(2, "2030-05-10 11:00:00", 3601),
                                         event(3, "2030-05-10 11:00:00", 3600), event(4, "2020-01-01 00:00:00", 0),
                                         event(5, "0001-01-01 09:00:00", 60), event(6, "", 0, here),
                                         event(7, "", 0, here + 50), event(8, "", 0, -1, ShopItemType::EveryDayDia)});
    const EventData events{TableRow(table)};
    EXPECT_THAT(IDs(events.GetEventDataList(), &EventData::Event::m_EventID), ElementsAre(1, 2, 4, 5, 6, 8));
    UseItem(ShopItemType::EveryDayDia, 60);
    EXPECT_THAT(IDs(events.GetEventDataList(), &EventData::Event::m_EventID), ElementsAre(1, 2, 4, 5, 6));

    EXPECT_THAT(events.GetActiveWeeklyEventIconName(), ElementsAre("last", "first"));
    EXPECT_EQ(events.GetActiveWeeklyEventSeasonType(), EventSeasonType::Winter);
    Edit(events.m_WeeklyDataDict.Get(1))->m_ProgressFlag = 0;
    Edit(events.m_WeeklyDataDict.Get(4))->m_ProgressFlag = 1;
    EXPECT_THAT(events.GetActiveWeeklyEventIconName(), ElementsAre("fourth", "last"));

    Edit(DM::Inst().ManageData())->m_TotalLoginRewardListCount = 5;
    EXPECT_THAT(IDs(events.GetLoginTotalRewardDataList(3), &EventData::LoginTotalRewardData::m_TotalLoginCount),
                ElementsAre(3, 6));
}
