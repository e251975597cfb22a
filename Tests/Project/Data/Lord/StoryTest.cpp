#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Tests/Project/Data/Lord/LordTest.h"

using namespace GLEnum;
using namespace HeaderIDs;
using testing::ElementsAre;

namespace
{
struct StoryTest : LordTest
{
    static VisualNovelData& Story() { return *Edit(Stories().GetVisualNovelData(1)); }

    // Writes the scenes of a story. For example, {10, 20, 30} is scene 10. Its branch 0 leads to scene 20, and its
    // branch 1 to scene 30.
    static void Write(const std::vector<std::vector<int>>& scenes)
    {
        Json list = Json::List();
        for (const std::vector<int>& ids : scenes)
        {
            Json& scene = list.Add(Json::Object({{"SceneID", ids[0]}}));
            for (size_t branch = 1; branch < ids.size(); ++branch)
                scene["BL"].Add(Json::Object({{"ID", branch - 1}, {"NS", ids[branch]}}));
        }
        Story().m_SceneDataDict.Clear();
        Story().m_StartSceneID = scenes[0][0];
        Story().ExtractVNSceneData(Json::Object({{"SceneDataList", list}}));
    }

    // `log` lists the player's choices in JSON. Returns the ID of the scene where the story resumes, or -1 for none.
    static int ResumesAt(const std::string& log)
    {
        EditStories().ExtractVisualNovelLogList(Parsed(R"({"SceneLogList": [)" + log + "]}"));
        const Ptr<VNSceneData> scene = Stories().GetResumeScene();
        return scene ? scene->m_ID : -1;
    }
};
} // namespace

TEST_F(StoryTest, ScenesAreReadFromTheirShortKeys)
{
    const auto fetch = [&](const char* reply)
    { return Play(VN_SCENE_DATA_LIST, CALL(VisualNovelSceneDataList(1, callBack)), reply); };
    fetch(R"({"SceneDataList": [{"SceneID": 1}, {"SceneID": "two"}]})");
    EXPECT_FALSE(Story().IsExistSceneData());
    TakeErrors();

    const auto exchange = fetch(R"({"SceneDataList": [
        {"SceneID": 1, "HI": 105, "HN": "unused", "CN": -1, "C1": "a [ff0000]b[-] c", "BL": [{"ID": 0, "NS": 2}],
         "EL": [{"EO": 1, "ET": 1, "FT": 15, "SN": "gong"}, {"EO": 2, "FT": 8, "SN": "rain"}],
         "CL": [{"CO": 1, "ID": 4, "CT": 1}, {"CO": 2, "ID": 5, "CT": 0}]},
        {"SceneID": 2, "HN": "A voice", "HS": "Shadow", "BS": "rain", "BL": [{"ID": 0, "NS": 3}]},
        {"SceneID": 3, "SM": 2, "RL": [{"RT": 2, "RC": 50}, {"RT": 6, "RC": 5}]},
        {"SceneID": 1}]})");
    EXPECT_EQ(exchange.sent.ToText(), R"({"VisualNovelID":1})");
    const VNSceneData& first = *Story().GetSceneData(1);
    const VNSceneData& second = *Story().GetSceneData(2);
    EXPECT_EQ(first.m_HeroName, DM::Inst().GetHeroUnitData(105)->Name());
    EXPECT_EQ(first.HeroSprite(), DM::Inst().GetHeroUnitData(105)->m_ProfileSpriteName);
    EXPECT_EQ(second.m_HeroName + second.HeroSprite(), "A voiceShadow");
    EXPECT_EQ(first.m_Content1, "a [c][ff0000]b[-][/c] c");
    EXPECT_TRUE(second.IsAutoNext() && !first.IsAutoNext());
    EXPECT_EQ(first.Narrator()->m_CharacterID, 5);
    EXPECT_FLOAT_EQ(first.GetEffectDataList(VNSceneEffectType::FG).at(0)->m_EffectDuration, 1.4f);
    EXPECT_EQ(first.GetEffectDataList(VNSceneEffectType::BG).at(0)->m_EffectDuration, 0);
    EXPECT_THAT(Story().GetSoundList(), ElementsAre("gong", "rain"));

    const Ptr<VNSceneData> reward = Story().GetNextEventScene(Story().GetSceneData(1));
    EXPECT_THAT(IDs(reward->GetCommonRewardDataList(), &CommonRewardBase::m_RewardType), ElementsAre(6, 2));
    EXPECT_EQ(reward->m_BGSound, "rain");

    const Color clear{0, 0, 0, 0};
    for (const auto& [text, color] : std::vector<std::pair<std::string, Color>>{{"FF000080", {255, 0, 0, 128}},
                                                                                {"0A0b0C", {10, 11, 12, 255}},
                                                                                {"FF00001", {255, 0, 0, 255}},
                                                                                {"FF00", clear},
                                                                                {"FF00GG", clear},
                                                                                {"", clear}})
        EXPECT_EQ(VNSceneMapEffectData::MakeColor(text), color) << text;
}

TEST_F(StoryTest, AnUnfinishedStoryResumesAfterItsLastChoice)
{
    Write({{1, 10}, {10, 99, 10, 11}, {11, 20}, {20, 21, 21, 21}, {21, 30}, {30, 40, 50}, {40, 41}, {41, 40}});
    const std::string twoChoices = R"({"SceneID": 10, "BranchNodeID": 2}, {"SceneID": 20, "BranchNodeID": 0})";
    Stories().SetCurrVisualNovel(1, nullptr, SceneType::TerritoryScene);
    EXPECT_EQ(ResumesAt(twoChoices), 1);

    Stories().SetCurrVisualNovel(1, MakePtr<UserQuestData>(), SceneType::TerritoryScene);
    EXPECT_EQ(ResumesAt(""), 1);
    EXPECT_EQ(ResumesAt(twoChoices), 21);
    EXPECT_EQ(ResumesAt(twoChoices + R"(, {"SceneID": 77, "SceneMode": 1})"), 1);
    // After these choices the story can't resume. The first leads to a missing scene, the others to endless loops.
    EXPECT_EQ(ResumesAt(R"({"SceneID": 10, "BranchNodeID": 0})"), -1);
    EXPECT_EQ(ResumesAt(R"({"SceneID": 10, "BranchNodeID": 1})"), -1);
    EXPECT_EQ(ResumesAt(twoChoices + R"(, {"SceneID": 30, "BranchNodeID": 0})"), -1);

    // The story has changed since: first it loses the branch taken at scene 20, then it ends with that scene.
    const auto changed = Edit(Story().GetSceneData(20));
    changed->m_BranchDataDict.Remove(0);
    EXPECT_EQ(ResumesAt(twoChoices), 21);
    changed->m_SceneMode = VNSceneMode::Finish;
    EXPECT_EQ(ResumesAt(twoChoices), 11);

    LoadGameTables({CodeTable::VisualNovel});
    EXPECT_FALSE(Stories().HasCurrVisualNovelLogData(10) || Story().IsExistSceneData());
}

TEST_F(StoryTest, FinishedQuestsAreGroupedForReplay)
{
    EditDM().Extractor().Extract(CodeTable::VisualNovel, Parsed(R"({"CharacterList": [], "NPCList": [],
        "MapTypeList": [], "CategoryList": [{"CategoryID": 0, "MainQuestFlag": 1, "MissionID": 10},
            {"CategoryID": 1, "MainQuestFlag": 1, "MissionID": 5}, {"CategoryID": 2}],
        "VisualNovelDataList": [{"VisualNovelID": 5, "Category": 2, "Order": 7},
            {"VisualNovelID": 8, "Category": 6, "Order": 3}, {"VisualNovelID": 9, "Category": 1}]})"));
    EXPECT_EQ(Stories().GetCategoryCount(33), 2);
    EXPECT_EQ(Stories().GetLastMainQuestCategoryData(20)->m_CategoryID, 1);
    EXPECT_FALSE(Stories().GetLastMainQuestCategoryData(3));

    for (const auto& [mission, story] : {std::pair(1, 5), {2, 8}, {3, -1}})
        Edit(DM::Inst().GetQuestData(MAIN)->GetMissionData(mission))->m_VisualNovelID = story;
    constexpr auto DONE = QuestProgressType::Finish;
    GiveQuests({QuestRecord(1, MAIN, DONE, 1), QuestRecord(2, MAIN, DONE, 2), QuestRecord(3, MAIN, DONE, 3)});
    const auto groups =
        Stories().VisualNovelReplayDataList(Stories().GetCategoryDataList(10), User().GetUserQuestReplayList());
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_THAT(IDs(groups[0]->m_VNReplayDataList, &VisualNovelReplayData::ReplayData::m_VisualNovelID),
                ElementsAre(8, 5));

    EditStories().SetReplayVisualNovel(8, {8, 5}, SceneType::KingdomScene);
    EXPECT_EQ(Stories().GetNextReplayQuest(), 5);
    EditStories().SetNextReplayQuest();
    EditStories().SetNextReplayQuest();
    EXPECT_EQ(Stories().CurrVisualNovelID(), 5);
    EXPECT_EQ(Stories().GetNextReplayQuest(), 0);
}

TEST_F(StoryTest, Requests)
{
    Story().ExtractVNSceneData(Parsed(R"({"SceneDataList": [{"SceneID": 4, "SM": 2, "RL": [{"RT": 6, "RC": 50}]}]})"));
    Stories().SetCurrVisualNovel(1, nullptr, SceneType::TerritoryScene);
    const char* symbol = R"({"SceneID": 6, "MarkID": 1, "MarkColorID": 2, "FlagID": 3, "FlagColorID": 4})";
    ExpectRequests({
        {VN_LOGLIST, CALL(VisualNovelLogList(1, callBack)), R"({"VisualNovelID": 1})",
         R"({"SceneLogList": [{"SceneID": 4, "SceneMode": 1}]})",
         RESULT(VisualNovelLogListCBData, EXPECT_TRUE(Stories().HasCurrVisualNovelLogEnd()))},
        {VN_LOGLIST, CALL(VisualNovelLogList(2, callBack)), R"({"VisualNovelID": 2})", "{}",
         RESULT(VisualNovelLogListCBData, EXPECT_FALSE(Stories().HasCurrVisualNovelLogData(4)))},
        {VN_SCENE_DATA_LIST, CALL(VisualNovelSceneDataList(999, callBack)), R"({"VisualNovelID": 999})"},
        {VN_SCENE_LOG, CALL(VisualNovelSceneLog(4, 2, callBack)), R"({"SceneID": 4, "BranchNodeID": 2})",
         R"({"SceneLogResCode": 1})", RESULT(VisualNovelSceneLogCBData, EXPECT_EQ(User().m_DiamondCount, 20))},
        {VN_SCENE_LOG, CALL(VisualNovelSceneLog(4, 2, callBack)), R"({"SceneID": 4, "BranchNodeID": 2})",
         R"({"HiredLogID": 8})",
         RESULT(VisualNovelSceneLogCBData,
                EXPECT_EQ(std::pair(result.HiredLogID, User().m_DiamondCount), std::pair(int64_t(8), 70)))},
        {VN_CHANGE_NICKNAME, CALL(VNChangeNickName(5, "Cao", callBack)), R"({"SceneID": 5, "NickName": "Cao"})",
         R"({"ChangeResCode": 1})", RESULT(VNChangeNickNameCBData, EXPECT_EQ(User().m_NickName, "Liu"))},
        {VN_CHANGE_NICKNAME, CALL(VNChangeNickName(5, "Bei", callBack)), R"({"SceneID": 5, "NickName": "Bei"})", "{}",
         RESULT(VNChangeNickNameCBData, EXPECT_EQ(User().m_NickName, "Bei"))},
        {VN_CHANGE_TERRNAME, CALL(VNChangeTerrName(5, "Ye", callBack)), R"({"SceneID": 5, "TerritoryName": "Ye"})",
         "{}", RESULT(VNChangeTerrNameCBData, EXPECT_EQ(User().PrimaryTerritoryName(), "Ye"))},
        {VN_CHANGE_KINGDOMFLAG, CALL(VNChangeUserSymbol(6, 1, 2, 3, 4, callBack)), symbol, "{}",
         RESULT(VNChangeUserSymbolCBData,
                EXPECT_THAT((std::vector{User().m_MarkID, User().m_MarkColorID, User().m_FlagID, User().m_FlagColorID}),
                            ElementsAre(1, 2, 3, 4)))},
    });
}
