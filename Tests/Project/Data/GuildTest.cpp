#include "Tests/Project/Data/GuildTest.h"

#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildQuestData.h"
#include "Project/Data/Quest/QuestData.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;
using Status = GuildDiplomacyStatus;

GuildTest::GuildTest()
{
    Load(CodeTable::ManageInfo, R"({"ShrineMessageDurationTime": 100, "SignalLightDataList": [
        {"SignalLightType": 0, "LoginMinDurationTime": 0, "LoginMaxDurationTime": 60},
        {"SignalLightType": 1, "LoginMinDurationTime": 60, "LoginMaxDurationTime": 600},
        {"SignalLightType": 2, "LoginMinDurationTime": 600, "LoginMaxDurationTime": 6000}]})");
    Load(CodeTable::Quest, R"({"QuestDataList": [
        {"QuestID": 50, "QuestType": 9, "MissionDataList": [
            {"MissionID": 1, "ReqTime": 100, "MissionRewardList": [{"RewardType": 501, "RewardCount": 30},
                                                                   {"RewardType": 6, "RewardCount": 9}]},
            {"MissionID": 2}, {"MissionID": 3}]},
        {"QuestID": 60, "QuestType": 6, "MissionDataList": [
            {"MissionID": 1, "MissionRewardList": [{"RewardType": 6, "RewardCount": 20}]}, {"MissionID": 2}]}]})");
    Load(CodeTable::Guild, R"({"ConstructionLineCount": 1, "BankruptcyDurationTime": 500,
        "DiplomacyReqInterval": 3600, "IndependenceReqInterval": 1000, "DiplomacyReqDurationTime": 60,
        "GuildMarkDataList": [{"MarkID": 1}, {"MarkID": 2, "MarkCategory": 1}, {"MarkID": 3, "MarkCategory": 1}],
        "GuildBuildingDataList": [
        {"BuildingType": 1, "BuildingCategory": 0, "LevelDataList": [
            {"Level": 1, "EffectList": [{"EffectType": 132, "EffectValue": 0.25}, {"EffectType": 4, "EffectValue": 0.5}]},
            {"Level": 2, "ReqGold": 100, "ReqBuildingList": [{"ReqBuildingType": 0, "ReqBuildingLevel": 9}],
             "EffectList": [{"EffectType": 109, "EffectValue": 0.123456}, {"EffectType": 4, "EffectValue": 1.5},
                            {"EffectType": 2, "EffectValue": 2.9}, {"EffectType": 117, "EffectValue": 1.2}],
             "PrimaryEffectList": [{"EffectType": 109, "EffectValue": 0.1}]}]},
        {"BuildingType": 2, "BuildingCategory": 0, "LevelDataList": [
            {"Level": 1, "ReqWind": 5, "ReqShrineCount": 1,
             "ReqBuildingList": [{"ReqBuildingType": 1, "ReqBuildingLevel": 2}]}]},
        {"BuildingType": 3, "BuildingCategory": 1, "EffectArmUnitList": [{"EffectType": 125, "EffecteeArmUnit": 10}],
         "LevelDataList": [{"Level": 1, "ReqContribution": 40, "EffectList": [{"EffectType": 125, "EffectValue": 0.0614}]},
                           {"Level": 2, "ReqContribution": 41, "EffectList": [{"EffectType": 125, "EffectValue": 0.5}]}]},
        {"BuildingType": 4, "BuildingCategory": 1, "LevelDataList": [{"Level": 1}]},
        {"BuildingType": 5, "BuildingCategory": 2, "LevelDataList": [
            {"Level": 1, "EffectList": [{"EffectType": 110, "EffectValue": 0.1, "ShrineCountFlag": 1}]}]}]})");

    Enter();
    EditUser().m_UserID = 1;
    EditUser().m_PrimaryTerritoryID = HOLDING_ID;
    m_Land->m_UserID = 9;
    m_Land->m_UserNickName = "Mei";
    m_Land->m_UserGuildID = 7;
    m_Land->m_FamilyState = FamilyState::None;
    EditUser().AddUserTerrKLandData(m_Land);

    const auto hear = [this](auto& event, std::string name)
    { event.Add([this, name] { m_Heard += (m_Heard.empty() ? "" : " ") + name; }); };
    hear(Guilds().MyGuildDataResetCallBack, "left");
    hear(Guilds().MyGuildDataUpdateCallBack, "update");
    hear(Guilds().MyGuildAuthorityUpdateCallBack, "office");
    hear(Guilds().MyGuildNoticeUpdateCallBack, "notice");
    hear(Guilds().MyGuildResetDiplomacyCallBack, "refused");
    hear(Guilds().MyGuildChangeDiplomacyCallBack, "diplomacy");
    hear(Guilds().MyGuildBuildingUpdateCallBack, "buildings");
    hear(Guilds().MyGuildBuildingCompleteCallBack, "complete");
    hear(Guilds().MyGuildQuestUpdateCallBack, "quests");
    hear(Guilds().MyGuildQuestDataUpdateCallBack, "mission");
}

void GuildTest::Join(std::string_view keys)
{
    Json reply = Parsed(R"({"GuildID": 7, "Name": "Oath", "MasterUserID": 2, "MasterGuildID": -1, "JoinState": 1,
        "Togetherness": 1, "GuildMemberCount": 3, "Contribution": 100, "UsableContribution": 40,
        "GuildResourceList": [{"ResourceType": 0, "ResourceCount": 50}, {"ResourceType": 1, "ResourceCount": 100}]})");
    reply.Merge(Parsed(keys));
    EditGuilds().ExtractMyGuildInfo(reply);
}

TEST_F(GuildTest, TheOwnGuildIsReadAndOnlyAMemberBelongsToIt)
{
    int reads = 0;
    Guilds().MyGuildDataChangeCallBack.Add([&] { ++reads; });
    EXPECT_TRUE(Guilds().CanJoinGuild());
    Join(R"({"JoinState": 0, "GuildBankruptcyState": 1, "GuildBlockUserIDList": [6],
        "DiplomacyList": [{"GuildID": 8, "DiplomacyType": 3}]})");
    EXPECT_TRUE(Guilds().IsMyGuild());
    EXPECT_FALSE(Guilds().CanJoinGuild() || Guilds().HasJoinedGuild() || Guilds().IsSameGuild(7) ||
                 Guilds().IsMyGuildBankruptcy() || Guild().IsGuildBlockUser(6));
    EXPECT_EQ(Guild().GetGuildDiplomacy(8), Status::None) << "its treaties don't bind who has only asked to join";

    Join(
        R"({"GuildMarkID": 4, "Ranking": 5000000000, "JoinFlag": 1, "AuthorityID": 9, "AuthorityNameValue": "\"Envoy\"",
        "GuildMarkList": [2], "GuildBlockUserIDList": [6000000000], "MasterGuildID": 8,
        "BankruptcyStateStartTime": "2026-01-01 12:00:00",
        "DiplomacyList": [{"GuildID": 8, "DiplomacyType": 3}, {"GuildID": 9, "DiplomacyType": 2}]})");
    EXPECT_TRUE(Guilds().IsSameGuild(7) && Guilds().IsSlaveGuild() && !Guild().m_JoinFlag);
    EXPECT_EQ(Guild().m_Ranking, 5'000'000'000);
    EXPECT_EQ(Guild().AuthorityName(), "Envoy");
    EXPECT_TRUE(Guilds().IsAllowAccess(GuildAuthorityType::Personnel));
    EXPECT_FALSE(Guilds().IsAllowAccess(GuildAuthorityType::Building));
    EXPECT_THAT(Guild().m_GuildBlockUserIDList, ElementsAre(6'000'000'000));
    EXPECT_THAT(GuildTable().GetGuildMarkDataList(1), ElementsAre(3));
    EXPECT_EQ(User().m_GuildBankruptcyStartTime, NOON);
    for (const auto& [guildID, status] : {std::pair(8, Status::Master), {9, Status::War}, {10, Status::None}})
        EXPECT_EQ(Guild().GetGuildDiplomacy(guildID), status);

    EditGuilds().m_IsJoinReq = true;
    EditGuilds().ExtractMyGuildInfo(Parsed(R"({"GuildID": -1})"));
    EXPECT_TRUE(Guilds().CanJoinGuild());
    EXPECT_EQ(reads, 3);
}

TEST_F(GuildTest, ItsBuildingsStayKnownWhileThePlayerIsAMember)
{
    for (const char* change : {R"({"GuildID": 8})", R"({"JoinState": 0})", R"({"GuildID": -1})"})
    {
        Join();
        Build(R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 2}],
            "BuildingConstructList": [{"BuildingType": 1, "BuildStartTime": "2026-01-01 12:00:00", "BuildReqTime": 60}],
            "BuildingUsingList": [{"BuildingType": 5, "UsingStartTime": "2026-01-01 12:00:00", "DurationTime": 60}]})");
        Join();
        EXPECT_EQ(Guild().GetActualBuildingLevel(HALL), 1);
        EXPECT_TRUE(Guild().IsGuildBuildingUsing(SHRINE));
        Join(change);
        Join();
        EXPECT_FALSE(Guild().IsGuildBuildLevelData(HALL)) << change;
    }
}

TEST_F(GuildTest, AListedGuildShowsWhatItIsToThePlayer)
{
    EditGuilds().ExtractGuildListData(Parsed(R"({"GuildList": [{"GuildID": 7, "GuildBankruptcyState": 1, "JoinFlag": 1},
        {"GuildID": 8, "DiplomacyType": 1}, {"GuildID": 8, "DiplomacyType": 2}, {"GuildID": 9, "DiplomacyType": -1}]})"));
    const auto shown = []
    {
        std::vector<Status> list;
        for (const Ptr<GuildListData>& guild : Guilds().GetGuildListDataList())
            list.push_back(guild->DiplomacyStatus());
        return list;
    };
    EXPECT_THAT(shown(), ElementsAre(Status::Bankruptcy, Status::Peace, Status::None));
    Join();
    EXPECT_THAT(shown(), ElementsAre(Status::MyGuild, Status::Peace, Status::None));
    Join(R"({"MasterGuildID": 9})");
    EXPECT_THAT(shown(), ElementsAre(Status::MyGuild, Status::Stop, Status::Master));
    EXPECT_FALSE(Guilds().GetGuildListDataList()[0]->m_IsJoin);
    EXPECT_EQ(GuildData::GetDiplomacyStatus(Status::Stop), Caption::GuildStatusHold);
    EXPECT_EQ(GuildData::GetGuildDiplomacyIconType(Status(77)), PopupIconType::None);

    const GuildMasterBaseData none(Parsed(R"({"GuildID": -1, "Name": "Ghost", "MasterUserID": 1})"));
    EXPECT_TRUE(none.m_GuildName.empty() && none.IsGuildMaster());
}

TEST_F(GuildTest, MembersAreSortedLitAndCounted)
{
    Join();
    EditGuilds().ExtractGuildMemberMgrData(Parsed(R"({"MemberList": [
        {"MemberUserID": 3, "Contribution": 5, "RankingID": 2, "LastLoginTime": "2026-01-01 11:59:00"},
        {"MemberUserID": 1, "Contribution": 5, "RankingID": 1, "LastLoginTime": "2026-01-01 11:50:00"},
        {"MemberUserID": 4, "Contribution": 9, "RankingID": 3, "LastLoginTime": "2020-01-01 00:00:00"},
        {"MemberUserID": 6, "Contribution": 9, "LastLoginTime": "2026-01-01 12:00:00"},
        {"MemberUserID": 2, "LastLoginTime": "2026-01-01 11:59:01"}]})"));
    const auto members = Sorted(Guilds().GetGuildMemberMgrDataList());
    EXPECT_THAT(Each(members, &MemberMgrData::m_UserID), ElementsAre(2, 6, 4, 1, 3));
    EXPECT_THAT(Each(members, &MemberMgrData::m_SignalLightType), ElementsAre(0, 0, 0, 2, 1));
    EXPECT_EQ(Guild().m_InactiveMemberCount, 1);
    EditGuilds().RemoveGuildMemberMgrData(1);
    EditGuilds().RemoveGuildMemberMgrData(1);
    EXPECT_EQ(Guild().m_InactiveMemberCount, 0);
    EXPECT_EQ(Guild().m_MemberCount, 2);

    EditGuilds().ExtractGuildRequestData(Parsed(R"({"GuildRequestList": [
        {"UserID": 1, "ReqGuildFlag": 1, "CreatedTime": "2026-01-01 10:00:00"},
        {"UserID": 2, "ReqGuildFlag": 0, "CreatedTime": "2026-01-01 10:00:00"},
        {"UserID": 3, "ReqGuildFlag": 1, "CreatedTime": "2026-01-01 11:00:00"}]})"));
    EXPECT_THAT(Each(Sorted(Guilds().GetGuildRequestDataList()), &RequestData::m_UserID), ElementsAre(2, 1, 3));
    EXPECT_EQ(Guild().m_RequestMemberCount, 2);
}

TEST_F(GuildTest, DiplomacyWaitsRunOnTheServersClock)
{
    Join(R"({"DiplomacyReqTime": "2026-01-01 12:00:00"})");
    SetClock(1800);
    EXPECT_EQ(Guild().DiplomacyProgressValue(), 0.5f);
    EXPECT_EQ(Guild().DiplomacyRemainingSeconds(), 1800);
    Build(R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 1}]})");
    SetClock(1350);
    EXPECT_EQ(Guild().DiplomacyRemainingSeconds(), 1350) << "a quarter off makes 2700 in all";
    Join(R"({"MasterGuildID": 8, "SlaveDiplomacyTime": "2026-01-01 12:00:00"})");
    SetClock(250);
    EXPECT_EQ(Guild().DiplomacyRemainingSeconds(), 750);

    const DiplomacyReqData request(Parsed(R"({"DiplomacyTime": "2026-01-01 12:00:00"})"));
    for (const auto& [time, left] : {std::pair(0., 60), {59.8, 1}, {70, 0}})
    {
        SetClock(time);
        EXPECT_EQ(request.DiplomacyRemainingSeconds(), left) << time;
    }
}

TEST_F(GuildTest, BuildingsGiveTheirBuffsByCategoryPlaceAndTogetherness)
{
    EXPECT_EQ(Guilds().GetReducingBuildingTimeEffectValue(), 1);
    EXPECT_EQ(Guilds().GetIncreasingATKPointEffectValue(10), 1);
    Join();
    Build(R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 2}, {"BuildingType": 3, "BuildingLevel": 2},
            {"BuildingType": 5, "BuildingLevel": 1, "BuildingCount": 3}, {"BuildingType": 99, "BuildingLevel": 1}],
        "BuildingUsingList": [{"BuildingType": 5, "UsingStartTime": "2026-01-01 12:00:00", "DurationTime": 60}]})");

    EXPECT_DOUBLE_EQ(Guilds().GetReducingBuildingTimeEffectValue(), 1 - 0.22346);
    EditUser().m_PrimaryTerritoryID = 12;
    EXPECT_DOUBLE_EQ(Guilds().GetReducingBuildingTimeEffectValue(), 1 - 0.12346);
    EXPECT_EQ(Guilds().GetReducingShrineActionIntervalEffectValue(), 1 - 0.9900000095367432);
    EXPECT_EQ(Guild().GetBlockUserMaxCount(), 2);
    EXPECT_EQ(Guild().GuildBuildingContructMaxCount(), 3);

    EXPECT_EQ(Guilds().GetIncreasingATKPointEffectValue(10), 1) << "built, but not activated";
    Guild().m_BuildingActiveDict.Set(SCHOOL, 1);
    EXPECT_DOUBLE_EQ(Guilds().GetIncreasingATKPointEffectValue(10), 1.061);
    EXPECT_EQ(Guilds().GetIncreasingATKPointEffectValue(11), 1);

    EXPECT_DOUBLE_EQ(Guilds().GetIncreasingMovingPointEffectValue(), 1.3);
    Guild().m_Togetherness = 0.5f;
    EXPECT_DOUBLE_EQ(Guilds().GetIncreasingMovingPointEffectValue(), 1.15);
    SetClock(60);
    EXPECT_EQ(Guilds().GetIncreasingMovingPointEffectValue(), 1);
}

TEST_F(GuildTest, WhatCanBeBuiltOrActivatedComesFirst)
{
    const GuildCodeData& table = GuildTable();
    const auto types = [](const auto& list) { return Each(list, &GuildBuildingData::m_BuildingType); };
    const auto passive = [&] { return types(table.GetGuildBuildingDataList(GuildBuildingCategory::Passive)); };
    const auto next = [&](int type) { return Guild().CheckCanBuildNextLevel(*table.GetGuildBuildingData(type)); };
    EXPECT_THAT(table.GetActivableGuildBuildingDataList(), IsEmpty());

    Join(R"({"ShrineCount": 1, "GuildResourceList": [{"ResourceType": 1, "ResourceCount": 100},
                                                     {"ResourceType": 5, "ResourceCount": 5}]})");
    Build(R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 1}]})");
    EXPECT_TRUE(next(HALL).CanBuild());
    EXPECT_TRUE(next(FORGE).canResource && !next(FORGE).canCondition);
    for (const bool onlyResource : {true, false})
        EXPECT_EQ(Guild().CheckCanBuildNextLevel(*table.GetGuildBuildingData(FORGE), onlyResource), onlyResource);
    EXPECT_EQ(table.GetGuildBuildingData(SCHOOL)->GetMaxLevel(), 2);
    EXPECT_THAT(passive(), ElementsAre(HALL, FORGE));
    Guild().IncreaseGuildResData(GuildResourceType::Gold, -1);
    EXPECT_THAT(passive(), ElementsAre(FORGE, HALL)) << "neither can be built, so the lower one";

    Build(R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 2}, {"BuildingType": 3, "BuildingLevel": 2},
            {"BuildingType": 4, "BuildingLevel": 1}], "BuildingConstructList": [
        {"BuildingType": 1, "BuildStartTime": "2026-01-01 12:00:00", "BuildReqTime": 60},
        {"BuildingType": 4, "BuildStartTime": "2026-01-01 12:00:00", "BuildReqTime": 60},
        {"BuildingType": 3, "BuildStartTime": "2026-01-01 11:00:00", "BuildReqTime": 60}]})");
    EXPECT_FALSE(next(FORGE).canCondition) << "the hall's second level is not finished";
    EXPECT_FALSE(next(HALL).canResource || next(HALL).canCondition) << "it has no third";
    EXPECT_THAT(passive(), ElementsAre(HALL, FORGE));
    EXPECT_THAT(types(table.GetConstructingGuildBuildingDataList()), ElementsAre(STABLE, HALL));
    EXPECT_THAT(types(table.GetActivableGuildBuildingDataList()), ElementsAre(SCHOOL));
    EXPECT_TRUE(Guild().IsAcitivableGuildBuilding(SCHOOL));

    SetClock(60);
    Guild().CompleteRunOutTasks();
    Guild().m_BuildingActiveDict.Set(SCHOOL, 1);
    EXPECT_TRUE(next(FORGE).CanBuild());
    EXPECT_THAT(types(table.GetActivableGuildBuildingDataList()), ElementsAre(STABLE, SCHOOL))
        << "the school's next level costs more than the lord has";

    Build(
        R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 2}, {"BuildingType": 5, "BuildingLevel": 1}]})");
    Guild().RemoveGuildShrineData();
    EXPECT_THAT(Guild().m_BuildingLevelDict.Keys(), ElementsAre(HALL));
}

TEST_F(GuildTest, OnlyANoticeToTheGuildReadsItAnew)
{
    using Channel = ChattingMessageType;
    const auto asked = [this]
    {
        WaitAnswered(0.001f);
        WaitAnswered(0.001f);
        return std::pair(Server().Requests(HeaderIDs::MY_GUILD_INFO).size(),
                         Server().Requests(HeaderIDs::GUILD_BUILDING_LIST).size());
    };
    Guilds().UpdateMyGuildData({Channel::Guild});
    Join();
    Guilds().UpdateMyGuildData({Channel::Common, Channel::Kingdom});
    EXPECT_EQ(asked(), std::pair(0ul, 0ul));

    // `lists` is how often the guild's buildings have been requested so far. In the second case the guild has expelled
    // the lord, so the buildings are not requested again.
    for (const auto& [guildID, lists] : {std::pair(7, 1ul), {-1, 1ul}})
    {
        AnswerWith(HeaderIDs::GUILD_BUILDING_LIST, "{}");
        AnswerWith(HeaderIDs::MY_GUILD_INFO, R"({"JoinState": 1, "GuildID": )" + std::to_string(guildID) + "}");
        Guilds().UpdateMyGuildData({Channel::Common, Channel::Guild});
        EXPECT_EQ(asked().second, lists);
    }
}

TEST_F(GuildTest, TasksThatRunOutAskOnceAndEndByThemselvesWhenNoAnswerComes)
{
    constexpr auto RUNNING = R"({"BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 2}],
        "BuildingConstructList": [{"BuildingType": 1, "BuildStartTime": "2026-01-01 12:00:00", "BuildReqTime": 60}],
        "BuildingUsingList": [{"BuildingType": 5, "UsingStartTime": "2026-01-01 12:00:00", "DurationTime": 60},
                              {"BuildingType": 3, "UsingStartTime": "2026-01-01 12:00:00", "DurationTime": 900}]})";
    const auto play = [&](int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
        {
            EditGuilds().MyGuildUpdate();
            EditGuilds().MyGuildUpdate();
            WaitAnswered(0.001f);
        }
        return Server().Requests(HeaderIDs::GUILD_BUILDING_LIST).size();
    };
    Join();
    Build(RUNNING);
    EXPECT_EQ(m_Land->m_UserGuildBuildingType, SHRINE) << "whatever is listed after it";
    EXPECT_EQ(play(5), 0);

    SetClock(60);
    AnswerWith(HeaderIDs::GUILD_BUILDING_LIST, RUNNING);
    EXPECT_EQ(play(100), 1);
    EXPECT_EQ(Guild().GuildBuildingContructingCount(), 0);
    EXPECT_EQ(m_Land->m_UserGuildBuildingType, -1);

    SetClock(0);
    Build(RUNNING);
    SetClock(60);
    Heard();
    AnswerWith(HeaderIDs::GUILD_BUILDING_LIST, R"({"GuildID": -1})");
    EXPECT_EQ(play(20), 2) << "an answer that changes nothing is followed by a pause";
    Server().Spoil(HeaderIDs::GUILD_BUILDING_LIST, Fault::Drop());
    EXPECT_EQ(play(200), 3);
    EXPECT_EQ(Guild().GetActualBuildingLevel(HALL), 2);
    EXPECT_THAT(Guild().m_BuildingUsingDict.Keys(), ElementsAre(SCHOOL));
    EXPECT_EQ(m_Land->m_UserGuildBuildingType, -1);
    EXPECT_EQ(Heard(), "buildings");
}

TEST_F(GuildTest, AMissionCountsOnlyWithinItsTime)
{
    Join();
    Guild().ExtractGuildQuestData(Parsed(R"({"GuildQuestList": [
        {"OrderedID": 4, "QuestID": 50, "MissionID": 3, "ProgressType": 0},
        {"OrderedID": 5, "QuestID": 50, "MissionID": 2, "ProgressType": 2},
        {"OrderedID": 6, "QuestID": 50, "MissionID": 2}, {"OrderedID": 7, "QuestID": 51}, {"OrderedID": 8, "QuestID": 60},
        {"OrderedID": 3, "QuestID": 50, "MissionID": 1, "ProgressType": 1, "MissionStartTime": "2026-01-01 12:00:00",
         "EndConditionList": [{"ConditionID": 1, "ConditionCount1": 3, "ConditionData": "Mei"},
                              {"ConditionID": 1, "ConditionCount1": 5}]}]})"));
    ASSERT_EQ(Guild().GetGuildQuestDataList().size(), 1);
    const GuildQuestData& quest = *Guild().GetGuildQuestData(5);
    EXPECT_THAT(Each(quest.SubQuestDataList(), &GuildSubQuestData::m_OrderedID), ElementsAre(5, 4, 3));
    EXPECT_EQ(quest.SubQuestCount(), 3);
    EXPECT_EQ(quest.m_GuildTopQuestData->m_OrderedID, 4) << "the first of the reply";
    EXPECT_LT(GuildSubQuestData::QuestTypeOrder(QuestType::CondSocial),
              GuildSubQuestData::QuestTypeOrder(QuestType::CondNormal));
    EXPECT_EQ(GuildSubQuestData::QuestTypeOrder(QuestType::Guild), 99);

    const GuildSubQuestData& timed = *quest.GetTopSubQuestData();
    EXPECT_EQ(timed.GetConditionCount(1), 3);
    EXPECT_EQ(timed.GetConditionData(1), "Mei");
    SetClock(99.5);
    EXPECT_TRUE(timed.IsOrdered() && timed.RemainingSeconds() == 1);
    SetClock(100);
    EXPECT_TRUE(timed.IsInvalid() && !timed.IsOrdered());
    EXPECT_TRUE(quest.GetSubQuestData(2)->IsReward() && !quest.GetSubQuestData(2)->IsTimeProgressive());
}
