#include "Engine/Draw/DrawTarget.h"
#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Sound/Mixer.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Realm/Errands.h"
#include "LocalServer/Rules.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Quest/QuestMissionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Popup/Story/VNReplayListPopup/VNReplayListPopup.h"
#include "Project/Scenes/FadableScene.h"
#include "Project/Scenes/VisualNovelScene/UI/VNFadableUI.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::SceneType;
using testing::Contains, testing::Not;

namespace
{
class VisualNovelSceneTest : public SignedInTest
{
protected:
    // Plays the story. If `isForQuest`, the player plays it for the main quest. Otherwise they only watch it again.
    void Play(int storyID, bool isForQuest, SceneType origin = SceneType::TerritoryScene)
    {
        Ptr<UserQuestData> quest;
        Stories().ClearCurrVisualNovelLogData();
        if (isForQuest)
        {
            ASK(QuestList(callBack));
            ASK(VisualNovelLogList(storyID, callBack));
            quest = User().GetUserQuestData(m_OrderedID);
        }
        Stories().SetCurrVisualNovel(storyID, quest, origin);
        SceneMgr().Reload(SceneType::VisualNovelScene);
        ASSERT_TRUE(StepUntilScene(SceneType::VisualNovelScene));
    }

    // By default, the game assumes that customer support reads the players' letters. An empty server list restores that
    // default.
    static void ReadLetters() { ServerCfg().SetServerData(*Json::Parse(R"({"ServerList": []})")); }

    // Plays the second story with these scenes in place of its own.
    void Watch(const std::string& scenes, bool isForQuest = false)
    {
        Edit(Stories().GetVisualNovelData(2))->m_SceneDataDict.Clear();
        Edit(Stories().GetVisualNovelData(2))
            ->ExtractVNSceneData(*Json::Parse("{\"SceneDataList\": [" + scenes + "]}"));
        Play(2, isForQuest);
    }

    // Sets the player's main quest back to the start of mission 5.
    void ReturnToMissionFive()
    {
        Server().WithLord(
            [this](const LocalServer::Seat& seat)
            {
                LocalServer::QuestLog& log = LocalServer::RenewQuests(seat);
                std::erase_if(log.Missions,
                              [](const auto& m) { return m.second.QuestID == 1 && m.second.MissionID > 4; });
                std::erase_if(log.Scenes, [](const auto& scene) { return scene.first > 200; });
                m_OrderedID = LocalServer::Offer(seat, log, 1, 5).ID;
            });
    }

    size_t HeroCount()
    {
        size_t count = 0;
        Server().WithLord([&](const LocalServer::Seat& seat) { count = seat.holding.Heroes.size(); });
        return count;
    }

    // Call this when nothing in the scene moves any more. The scene must show exactly its own persons and effects.
    // Nothing may cover a face, a mood mark or the text.
    void ExpectClear(const VNSceneData& scene)
    {
        EXPECT_NE(m_Player.Sees("VisualNovelBG"), m_Player.Sees("VisualNovelMapBG"));
        const auto stays = [](GLEnum::VNSpriteFadeType type) { return !NameOf(type).ends_with("Out"); };
        const auto roles = std::ranges::count_if(scene.GetCharacterDataList(), stays, &VNSceneCharData::m_FadeType);
        const auto effects = std::ranges::count_if(scene.GetEffectDataList(), stays, &VNSceneEffectData::m_FadeType);
        std::vector<Ref<SceneObject>> persons = m_Player.Find("Characters")->Children();
        std::erase_if(persons, [](const Ref<SceneObject>& person) { return !person->IsActive(); });
        EXPECT_EQ(std::ssize(persons), roles);
        EXPECT_EQ(std::ssize(m_Player.Find("Stage")->AllBelow<VNFadableUI>()), roles + effects);
        for (const std::string& clip : App().Single<Mixer>().Playing())
            EXPECT_TRUE(!clip.starts_with("EFM_Sound") ||
                        std::ranges::count(scene.GetEffectDataList(), clip, &VNSceneEffectData::m_Sound))
                << clip;
        // Every picture of a person or a background must have a texture.
        for (const Ref<Picture>& picture : m_Player.Find("Stage")->AllBelow<Picture>())
            EXPECT_TRUE(picture->GetTexture() || picture->Node().Name().starts_with("Effect") ||
                        picture->Node().Name().starts_with("Speck"));

        std::vector<std::pair<Ref<SceneObject>, Rect>> covers;
        for (const char* name : {"ContentsBG", "NameTitle", "OutBtn", "SkipBtn", "LogBtn", "CommentBtn"})
            if (const Ref<SceneObject> control = m_Player.Find(name); m_Player.Sees(name))
                covers.emplace_back(control, control->World().Bounds(Widget::LocalBounds(*control)));
        for (const Ref<SceneObject>& person : persons)
            covers.emplace_back(person, person->Find<Picture>("BodyTexture")->WorldRect());
        for (const Ref<SceneObject>& person : persons)
        {
            // The picture of a head has margins for beards and hats, so the face is smaller.
            Rect face = person->Find<Picture>("HeadTexture")->WorldRect();
            face = {face.min + face.Size() * Vec2{0.2f, 0.36f}, face.max - face.Size() * Vec2{0.2f, 0.06f}};
            const Ref<Picture> mark = person->Find<Picture>("EffectTexture");
            for (const auto& [cover, area] : covers)
                if (cover != person)
                    EXPECT_TRUE(face.Intersection(area).IsEmpty() &&
                                (!mark->GetTexture() || mark->WorldRect().Intersection(area).IsEmpty()))
                        << cover->Name();
        }

        const Rect box = m_Player.Find("ContentsBG")->Get<Widget>()->WorldRect();
        for (const char* line : {"Content01", "Content02", "Content03"})
            if (!Line(line)->Text().empty())
                EXPECT_EQ(Line(line)->WorldRect().Union(box), box) << line;
    }

    void Next() { Tap("ContentsBG"); }
    Ref<Label> Line(const char* name) { return m_Player.Find(name)->Get<Label>(); }

    int64_t m_OrderedID = 0;
};
} // namespace

TEST_F(VisualNovelSceneTest, AStoryResumesAfterItsChoiceAndIsReplayedOnlyAlongIt)
{
    SignInAs("settled");
    ReturnToMissionFive();
    const size_t heroes = HeroCount();
    Play(2, true);
    EXPECT_FALSE(m_Player.Sees("OutBtn"));
    Tap("SkipBtn");
    Next();
    Tap("NodeSrc1");
    m_Player.Until("ContentsBG");
    const std::string afterChoice = m_Player.Read("Content01");
    m_Player.Back();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));

    Play(2, true);
    m_Player.Until("ContentsBG");
    EXPECT_EQ(m_Player.Read("Content01"), afterChoice);
    EXPECT_TRUE(m_Player.Sees("VisualNovelBG"));
    Tap("SkipBtn");
    Next();
    m_Player.Until("FacebookSharePopup");
    EXPECT_EQ(HeroCount(), heroes + 1);
    m_Player.Back();
    Next();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_FALSE(User().GetUserQuestData(m_OrderedID)->IsNew());

    const size_t reports = Server().Requests(HeaderIDs::VN_SCENE_LOG).size();
    Play(2, true);
    Tap("SkipBtn");
    Next();
    m_Player.Until("NodeSrc1");
    EXPECT_THROW(m_Player.Tap("NodeSrc0", 1), Player::Failure);
    Tap("NodeSrc1");
    m_Player.Expect("Content01", afterChoice);
    // One of the scenes that are skipped here changes the background.
    Tap("SkipBtn");
    m_Player.Expect("Content01", "Where you go.");
    EXPECT_EQ(m_Player.Find("VisualNovelBG")->Get<Picture>()->GetTexture(), Gl().LoadResMgrVNBGTexture("BG_Gate"));
    EXPECT_EQ(Server().Requests(HeaderIDs::VN_SCENE_LOG).size(), reports);
    Tap("OutBtn");
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(VisualNovelSceneTest, AStoryThatHasLostThePlayersChoiceGoesOnByItsFirst)
{
    SignInAs("settled");
    ReturnToMissionFive();
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        { LocalServer::RenewQuests(seat).Scenes[203] = {GLEnum::VNSceneMode::MoveNext, 9, seat.now}; });
    Play(2, true);
    m_Player.Until("ContentsBG");
    const std::string afterChoice = m_Player.Read("Content01");
    EXPECT_TRUE(m_Player.Sees("VisualNovelBG"));
    Tap("SkipBtn");
    Next();
    m_Player.Until("FacebookSharePopup");
    m_Player.Back();
    Next();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_FALSE(User().GetUserQuestData(m_OrderedID)->IsNew());

    Play(2, true);
    Tap("SkipBtn");
    Next();
    Tap("NodeSrc0");
    m_Player.Expect("Content01", afterChoice);
}

TEST_F(VisualNovelSceneTest, AStoryThatNowEndsWhereThePlayerHasBeenBringsItsQuest)
{
    SignInAs("settled");
    ReturnToMissionFive();
    Server().WithLord([](const LocalServer::Seat& seat) { LocalServer::RenewQuests(seat).Scenes[202] = {}; });
    Watch(R"({"SceneID": 201, "CN": -1, "C1": "At last.", "BL": [{"NS": 202}]},
             {"SceneID": 202, "CN": -1, "SM": 1, "C1": "The end."})",
          true);
    m_Player.Expect("Content01", "At last.");
    Next();
    m_Player.Expect("Content01", "The end.");
    Next();
    EXPECT_TRUE(Arrived(HeaderIDs::QUEST_PROG_ORDER));
}

TEST_F(VisualNovelSceneTest, AStoryWhoseLastSceneIsNotLoggedEndsWithAnAlertOrWithItsQuest)
{
    using Result = VisualNovelSceneLogCBData;
    SignInAs("settled");
    ReturnToMissionFive();
    const auto end = [this](Result::Code code)
    {
        Watch(R"({"SceneID": 201, "CN": -1, "SM": 1, "C1": "The end."})", true);
        m_Player.Expect("Content01", "The end.");
        Server().Spoil(HeaderIDs::VN_SCENE_LOG, Fault::Answer(Json::Object({{"SceneLogResCode", code}})));
        Next();
    };
    end(Result::SCENE_LOG_FAIL_EXIST);
    EXPECT_EQ(AnswerDialog(), Printed(Message::AlreadyExistedMessage));
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    end(Result::SCENE_LOG_FAIL_NOREWARDDATA);
    EXPECT_TRUE(Arrived(HeaderIDs::QUEST_PROG_ORDER));
}

TEST_F(VisualNovelSceneTest, WhoJoinsInAStoryIsThereAlsoWhenItWasPlayedFromAMap)
{
    SignInAs("settled");
    for (const SceneType map : {SceneType::KingdomScene, SceneType::WorldScene})
    {
        ReturnToMissionFive();
        ASK(KingdomInfo(CurrTerritory()->m_KingdomID, callBack));
        const size_t heroes = HeroCount();
        Play(2, true, map);
        Tap("SkipBtn");
        Next();
        Tap("NodeSrc0");
        Tap("SkipBtn");
        Next();
        m_Player.Until("FacebookSharePopup");
        m_Player.Back();
        Next();
        ASSERT_TRUE(StepUntilScene(map));
        EXPECT_EQ(HeroCount(), heroes + 1);
        EXPECT_EQ(CurrTerritory()->m_HeroDataDict.Count(), heroes + 1);
    }
}

TEST_F(VisualNovelSceneTest, AShrinesQuestIsTakenAtTheShrine)
{
    SignInAs("settled");
    ReturnToMissionFive();
    Play(2, true);
    // No shrine quest has a story yet, so the test turns this quest into a shrine quest.
    Edit(Stories().CurrUserQuestData()->m_QuestData)->m_QuestType = GLEnum::QuestType::Shrine;
    Tap("SkipBtn");
    Next();
    Tap("NodeSrc1");
    m_Player.Until("ContentsBG");
    Tap("SkipBtn");
    Next();
    m_Player.Until("FacebookSharePopup");
    m_Player.Back();
    Next();
    EXPECT_TRUE(Arrived(HeaderIDs::SHRINE_QUEST_PROGRESS_ORDER));
    EXPECT_TRUE(Server().Requests(HeaderIDs::QUEST_PROG_ORDER).empty());
}

TEST_F(VisualNovelSceneTest, AFinishedStoryIsFoundInItsChapter)
{
    SignInAs("veteran");
    Open<VNReplayListPopup>();
    Tap("[Chapter 4 · Nine Pieces]/Replay");
    m_Player.Expect("VisualNovelReplayPopup/CountLabel", "1/3");
    Tap("ReplayItemUI0/ProfileUI");
    ASSERT_TRUE(StepUntilScene(SceneType::VisualNovelScene));
    EXPECT_EQ(Stories().CurrVisualNovelID(), 7);
    EXPECT_TRUE(m_Player.Sees("OutBtn"));
}

TEST_F(VisualNovelSceneTest, AFixIsSuggestedOnlyWhereSomebodyReadsIt)
{
    SignInAs("settled");
    Play(2, false);
    m_Player.Until("ContentsBG");
    EXPECT_FALSE(m_Player.Sees("CommentBtn"));

    ReadLetters();
    Play(2, false);
    m_Player.Until("ContentsBG");
    const std::string line = Line("Content01")->Text();
    Tap("CommentBtn");
    m_Player.Expect("CustomerMessagePopup", line);
}

TEST_F(VisualNovelSceneTest, TheStoryGoesOnAfterANameWhoseReportHadNoReply)
{
    SignInAs("new");
    m_Player.Expect("Content01", "The last emperor");
    Tap("SkipBtn");
    for (const char* name : {"Yanling", "Reedwater"})
    {
        m_Player.Until("ContentsBG");
        Next();
        m_Player.Until("InputFieldBGSprite");
        Server().Spoil(HeaderIDs::VN_SCENE_LOG, Fault::Drop());
        m_Player.Type("InputFieldBGSprite", std::string(name) + "\n");
        AnswerDialog();
        m_Player.Expect("Content01", name);
    }
}

TEST_F(VisualNovelSceneTest, TheServerTakesScenesAndNamesOnlyInTheirTurn)
{
    SignInAs("new");
    const auto name = [&](int scene, const char* text)
    { return ASK(VNChangeNickName(scene, text, callBack)).As<VNChangeNickNameCBData>()->ChangeResCode; };
    const auto flag = [&](int markID) {
        return ASK(VNChangeUserSymbol(108, markID, 1, 101, 101, callBack))
            .As<VNChangeUserSymbolCBData>()
            ->ChangeResCode;
    };
    const auto pass = [&](int scene) { return ASK(VisualNovelSceneLog(scene, 0, callBack)); };
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (auto& [id, lord] : seat.realm.Lords)
                if (id != seat.lord.ID)
                {
                    lord.Name = "Ta ken";
                    break;
                }
        });

    EXPECT_EQ(pass(208)->ResCode, CommonCBData::FAIL) << "the reward of a later mission";
    EXPECT_EQ(pass(110)->ResCode, CommonCBData::FAIL);
    EXPECT_EQ(ASK(QuestProgressOrder(Stories().CurrUserQuestData()->m_OrderedID, GLEnum::QuestProgressType::Ordered,
                                     callBack))
                  .As<QuestProgressOrderCBData>()
                  ->QuestResCode,
              QuestProgressOrderCBData::QUEST_ORDER_FAIL_INVALID);
    using Name = VNChangeNickNameCBData;
    using Flag = VNChangeUserSymbolCBData;
    EXPECT_EQ(name(106, "taken"), Name::CHANGE_FAIL_ALREADYEXIST);
    EXPECT_EQ(name(106, "a\"b"), Name::CHANGE_FAIL_INVALIDDATA);
    EXPECT_EQ(name(106, "Yanling"), 0);
    EXPECT_EQ(pass(106).As<VisualNovelSceneLogCBData>()->SceneLogResCode, 0);
    EXPECT_EQ(pass(106).As<VisualNovelSceneLogCBData>()->SceneLogResCode,
              VisualNovelSceneLogCBData::SCENE_LOG_FAIL_EXIST);
    EXPECT_EQ(name(106, "Again"), Name::CHANGE_FAIL_INVALIDVN);
    EXPECT_EQ(flag(5), Flag::CHANGE_FAIL_INVALIDVN);
    pass(107);
    EXPECT_EQ(flag(101), Flag::CHANGE_FAIL_INVALIDDATA) << "a flag is no mark";
    EXPECT_EQ(flag(5), 0);
}

TEST_F(VisualNovelSceneTest, EveryStoryPlaysOnEveryBranchAndNothingCoversAFaceAMarkOrTheWords)
{
    // The narrowest screen, where the persons stand nearest to the buttons, and the longest texts.
    App().Device().screenWidth = 960;
    App().Device().language = SystemLanguage::French;
    Restart();
    SignInAs("settled");
    ReadLetters();
    TakeWarnings();
    for (const Ptr<VisualNovelData>& story : Stories().GetVisualNovelDataList())
    {
        ASK(VisualNovelSceneDataList(story->m_ID, callBack));
        int branches = 1;
        for (const auto& [id, scene] : story->m_SceneDataDict)
        {
            branches = std::max(branches, scene->BranchCount());
            for (const Ptr<VNSceneEffectData>& effect : scene->GetEffectDataList())
                EXPECT_TRUE(effect->m_EffectSprite.empty() || Gl().LoadResMgrVNEffectTexture(effect->m_EffectSprite))
                    << effect->m_EffectSprite;
        }
        for (int branch = 0; branch < branches; ++branch)
        {
            Play(story->m_ID, false);
            for (Ptr<VNSceneData> scene = story->StartSceneData(); scene;)
            {
                SCOPED_TRACE(scene->m_ID);
                m_Player.Until("ContentsBG");
                // Wait until nothing moves or fades any more.
                App().StepFor(2);
                ExpectClear(*scene);
                Next();
                if (scene->BranchCount() > 1)
                    Tap("NodeSrc" + std::to_string(branch));
                else if (scene->m_SceneMode == GLEnum::VNSceneMode::InputUserSymbol)
                    Tap("FlagCreatePopup/OKBtn");
                else if (m_Player.Sees("InputField"))
                    m_Player.Type("InputFieldBGSprite", "Yanling\n");
                const Ptr<VNSceneBranchData> taken =
                    scene->BranchCount() > 0 ? scene->GetBranchData(scene->BranchCount() > 1 ? branch : 0) : nullptr;
                scene = taken ? story->GetSceneData(taken->m_NextSceneID) : nullptr;
            }
            ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
        }
    }
    EXPECT_EQ(TakeWarnings(), std::vector<std::string>());
}

TEST_F(VisualNovelSceneTest, TypingShowsNoHalfMarkAndLeavesTheSceneItsAliases)
{
    SignInAs("settled");
    const std::string longLine(150, 'm');
    Watch(R"({"SceneID": 201, "CN": -1, "C1": "x", "BL": [{"NS": 202}]},
             {"SceneID": 202, "SM": 1, "CN": -1, "C1": "ab[FF0000]red[-] <lord>", "C3": ")" +
          longLine + "\"}");
    const std::string whole = "abred " + User().m_NickName;
    m_Player.Tap("ContentsBG");
    for (int frame = 0; frame < 30; ++frame, App().Step(0.01f))
        EXPECT_TRUE(whole.starts_with(Line("Content01")->PrintedText())) << Line("Content01")->Text();
    EXPECT_LT(Line("Content03")->Text().size(), 60u);
    m_Player.Press("VisualNovelFG");
    EXPECT_EQ(Line("Content03")->Text(), longLine);
    EXPECT_GT(Line("Content03")->WorldRect().min.y, m_Player.Find("ContentsBG")->Get<Widget>()->WorldRect().min.y);
    EXPECT_TRUE(Stories().CurrVisualNovelData()->GetSceneData(202)->m_Content1.ends_with("<lord>"));
}

TEST_F(VisualNovelSceneTest, ATitleAndAMapComeBeforeTheirWordsAndWhatLeavesIsGone)
{
    SignInAs("settled");
    Watch(R"({"SceneID": 201, "TN": "184\n2", "BI": "BG_SnowRoad", "C1": "It began.", "CN": 0.5, "BL": [{"NS": 202}]},
             {"SceneID": 202, "MN": "StoryMap", "EX": 9000, "MT": 1, "MSS": 2, "MES": 2, "CN": -1, "SM": 1, "C1": "Here.",
              "ML": [{"EP": 3, "ST": 1}, {"EP": 60, "ST": 1}], "CL": [{"ID": 10, "CT": 1, "FT": 6}]})");
    m_Player.Expect("CalUI", "184");
    EXPECT_FALSE(m_Player.Sees("ContentsBG"));
    m_Player.Until("ContentsBG");
    EXPECT_TRUE(m_Player.Sees("VisualNovelBG"));
    m_Player.Expect("Content01", "It began.");
    m_Player.Until("VisualNovelMapBG");
    EXPECT_FALSE(m_Player.Sees("ContentsBG"));
    m_Player.Expect("Content01", "Here.");
    const Ref<SceneObject> map = m_Player.Find("VisualNovelMapBG");
    EXPECT_NEAR(map->Get<Picture>()->WorldRect().max.x, Gl().UICameraScreenSize().x / 2, 1) << "its edge stops it";
    EXPECT_EQ(map->ChildCount(), 2u) << "the original and one marker";
    EXPECT_TRUE(m_Player.Sees("BodyTexture"));
    Settle();
    EXPECT_EQ(m_Player.Find("Characters")->ChildCount(), 1u);
}

TEST_F(VisualNovelSceneTest, AStoryOpensOnItsFirstEntranceAndAJoltBaresNoEdgeOfThePlace)
{
    SignInAs("settled");
    for (const char* jolt : {"1", "2"})
    {
        Watch(R"({"SceneID": 201, "CN": -1, "SM": 1, "C1": "Halt.", "BI": "BG_Gate",
                  "CL": [{"ID": 20, "CP": 1, "FT": 2}], "BE": )" +
              std::string(jolt) + "}");
        ASSERT_TRUE(StepUntil([] { return !FadableScene::IsCovered(); }));
        const Ref<SceneObject> guard = m_Player.Find("BodyTexture")->Parent();
        EXPECT_LT(guard->Position().x, -500);
        const Vec2 half = Gl().UICameraScreenSize() / 2;
        float farthest = 0;
        for (int frame = 0; frame < 70; ++frame, App().Step(0.02f))
        {
            const Ref<Picture> place = m_Player.Find("VisualNovelBG")->Get<Picture>();
            const Rect seen = place->WorldRect();
            farthest = std::max({farthest, place->Node().Position().x, place->Node().Position().y});
            ASSERT_TRUE(seen.min.x < -half.x + 1 && seen.min.y < -half.y + 1 && seen.max.x > half.x - 1 &&
                        seen.max.y > half.y - 1)
                << frame;
        }
        EXPECT_GT(farthest, 50);
        EXPECT_EQ(guard->Position().x, 0);
    }
}

TEST_F(VisualNovelSceneTest, ATapHasSeenEnoughOfAMapAndASkippedOneStandsWhereItWouldHaveCome)
{
    SignInAs("settled");
    const auto map = [](const char* seconds)
    {
        return R"({"SceneID": 201, "C1": "First.", "CN": -1, "BL": [{"NS": 202}]},
                  {"SceneID": 202, "MN": "StoryMap", "EX": 100, "EY": 200, "MSS": 2, "MES": 2, "C1": "Here.", "CN": -1,
                   "BL": [{"NS": 203}], "MT": )" +
               std::string(seconds) + R"(}, {"SceneID": 203, "SM": 1, "C1": "There.", "CN": -1})";
    };
    Watch(map("1"));
    m_Player.Expect("Content01", "First.");
    Tap("ContentsBG");
    m_Player.Expect("Content01", "Here.");
    const Vec2 place = m_Player.Find("VisualNovelMapBG")->Position();
    EXPECT_LT(place.y, 0);

    Watch(map("1000"));
    m_Player.Expect("Content01", "First.");
    Tap("ContentsBG");
    EXPECT_FALSE(m_Player.Sees("ContentsBG"));
    Tap("VisualNovelFG");
    EXPECT_EQ(m_Player.Read("Content01"), "Here.");

    // The text appears by itself after a moment, while the map still moves.
    Watch(map("1000"));
    m_Player.Expect("Content01", "First.");
    Tap("ContentsBG");
    App().StepFor(2);
    EXPECT_EQ(m_Player.Read("Content01"), "Here.");
    EXPECT_NE(m_Player.Find("VisualNovelMapBG")->Position(), place);

    Watch(map("1000"));
    m_Player.Expect("Content01", "First.");
    Tap("SkipBtn");
    m_Player.Expect("Content01", "There.");
    EXPECT_EQ(m_Player.Find("VisualNovelMapBG")->Position(), place);
}

TEST_F(VisualNovelSceneTest, WhatASceneShowsHasBeenUnpackedDuringTheOneBefore)
{
    struct Painter : DrawTarget
    {
        void Begin(int, int, Color) override {}
        void SetClip(const Rect&) override {}
        void Draw(const std::shared_ptr<Texture>& texture, std::span<const Vertex>) override { known.insert(texture); }
        void End() override {}
        std::set<std::shared_ptr<Texture>> known;
    } painter;
    SignInAs("settled");
    for (const char* next :
         {R"("MN": "StoryMap", "MT": 3, "MSS": 1, "MES": 1)", R"("BI": "BG_SnowRoad", "CL": [{"ID": 10}])"})
    {
        Watch(R"({"SceneID": 201, "BI": "BG_Gate", "C1": "First.", "CN": -1, "BL": [{"NS": 202}]},
                 {"SceneID": 202, "SM": 1, "C1": "Second.", "CN": -1, )" +
              std::string(next) + "}");
        m_Player.Until("ContentsBG");
        Stage::Current().Draw(painter);
        const size_t known = painter.known.size();
        Next();
        Stage::Current().Draw(painter);
        EXPECT_EQ(painter.known.size(), known) << next;
    }
}

TEST_F(VisualNovelSceneTest, TheLogAndSkipWorkInEachMomentOfAStagedScene)
{
    SignInAs("settled");
    const auto play = [this](const std::string& opening)
    {
        Watch(opening + R"(, "C1": "First.", "CN": -1, "CL": [{"ID": 20, "FT": 10}], "BL": [{"NS": 202}],
                            "EL": [{"EN": "Stage_Dust", "ET": 1, "FT": 16, "ED": 0.2, "SN": "EFM_Sound_25"}]},
                 {"SceneID": 202, "C1": "Second.", "CN": -1, "CL": [{"ID": 10}], "BL": [{"NS": 201}, {"ID": 1}]})");
        ASSERT_TRUE(StepUntil([] { return !FadableScene::IsCovered(); }));
    };
    for (const char* opening : {R"({"SceneID": 201, "BI": "BG_Gate", "BE": 2)",
                                R"({"SceneID": 201, "MN": "StoryMap", "EX": 100, "MT": 1, "MSS": 2, "MES": 2)"})
        for (float moment = 0; moment < 1.2f; moment += 0.1f)
        {
            SCOPED_TRACE(testing::Message() << opening << " " << moment);
            play(opening);
            App().StepFor(moment);
            Tap("LogBtn");
            m_Player.Expect("LogPanel", "First.");
            Tap("LogCloseBtn");
            EXPECT_FALSE(m_Player.Sees("LogPanel"));

            play(opening);
            App().StepFor(moment);
            Tap("SkipBtn");
            m_Player.Expect("Content01", "Second.");
            EXPECT_EQ(m_Player.Find("Characters")->ChildCount(), 2u) << "the original and who speaks";
            EXPECT_THAT(App().Single<Mixer>().Playing(), Not(Contains("EFM_Sound_25")));
            Settle();
            EXPECT_EQ(m_Player.Find("VisualNovelBG")->Position(), Vec2());
            EXPECT_EQ(m_Player.Find("Effects")->ChildCount(), 1u);
        }
    EXPECT_GT(Played("EFM_Sound_25"), 0);
}

TEST_F(VisualNovelSceneTest, WhoListensStandsAToneDarkerThanTheSpeaker)
{
    SignInAs("settled");
    Watch(R"({"SceneID": 201, "CN": -1, "SM": 1, "C1": "Halt.",
              "CL": [{"ID": 20, "CT": 0, "CP": 2}, {"CO": 1, "ID": 10, "CT": 1, "CP": 0}]})");
    m_Player.Expect("Content01", "Halt.");
    std::map<float, Color> tones;
    for (const Ref<Picture>& body : m_Player.Find("Characters")->AllBelow<Picture>())
        tones[body->Node().WorldPosition().x] = body->GetColor();
    ASSERT_EQ(tones.size(), 2u);
    EXPECT_LT(tones.begin()->second.r, 220);
    EXPECT_EQ(tones.rbegin()->second, Color());
}

TEST_F(VisualNovelSceneTest, NoFailureLeavesThePlayerStranded)
{
    SignInAs("settled");
    Server().Spoil(HeaderIDs::VN_SCENE_DATA_LIST, Fault::Drop());
    Server().Spoil(HeaderIDs::KINGDOM_ACTION_LIST, Fault::Drop());
    Stories().SetCurrVisualNovel(3, nullptr, SceneType::TerritoryScene);
    SceneMgr().Reload(SceneType::VisualNovelScene);
    AnswerDialog();
    AnswerDialog();
    Tap("VisualNovelFG");
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));

    Play(999, false);
    EXPECT_EQ(AnswerDialog(), Printed(Message::CodeDataErrorMessage));
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(VisualNovelSceneTest, AVillageThatIsTakenDuringAStoryIsAmongTheLands)
{
    SignInAs("settled");
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            std::vector<int64_t> army;
            for (const auto& [id, hero] : seat.holding.Heroes)
                if (!hero.Units.empty())
                    army.push_back(id);
            LocalServer::Rules::Play(
                seat, HeaderIDs::KINGDOM_ACTION_START,
                LocalServer::MarchRequest(GLEnum::KingdomActionType::Attack, {seat.holding.Place.KingdomID, 16}, army));
        });
    Play(2, false);
    Skip(TimeSpan::FromHours(1));
    WaitAnswered(10);
    Tap("OutBtn");
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    EXPECT_TRUE(StepUntil([] { return User().GetUserTerrKLandResourceVilCount() == 1; }));
}
