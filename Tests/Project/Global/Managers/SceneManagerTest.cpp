#include "Project/Global/Managers/Scene/SceneManager.h"

#include "Tests/Support/AppTest.h"

using GLEnum::SceneType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
struct TellingScene : SceneBase
{
    explicit TellingScene(std::vector<std::string>& calls) : calls(calls) {}

    void LoadScene() override { calls.push_back("load"); }
    void DestroyScene() override { calls.push_back("destroy"); }
    void LateLoadScene() override { calls.push_back("late"); }
    void LateLoadSceneInterval() override { calls.push_back("interval"); }
    void UpdateScene() override { calls.push_back("update"); }
    void UpdateGUI() override { calls.push_back("gui"); }
    void OnPause(bool paused) override { calls.push_back(paused ? "pause" : "resume"); }

    std::vector<std::string>& calls;
};

struct SceneManagerTest : AppTest
{
    SceneManagerTest()
    {
        for (const SceneType type : MembersOf<SceneType>())
            Scenes().ReplaceScene(type, [this] { return std::make_shared<TellingScene>(m_Calls); });
        Scenes().LaunchScene(SceneType::KingdomScene, 0, false);
        EXPECT_TRUE(StepUntil([] { return bool(Scenes().CurrScene()); }));
    }

    static SceneManager& Scenes() { return SceneMgr(); }

    std::vector<std::string> Frame(float seconds = Application::FRAME)
    {
        m_Calls.clear();
        App().Step(seconds);
        return m_Calls;
    }

    std::vector<std::string> m_Calls;
};
} // namespace

TEST_F(SceneManagerTest, ASceneComesToLifeFrameByFrame)
{
    EXPECT_THAT(m_Calls, ElementsAre("load"));
    EXPECT_THAT(Frame(), ElementsAre("late"));
    EXPECT_THAT(Frame(0.09f), ElementsAre("update", "gui"));
    EXPECT_THAT(Frame(0.02f), ElementsAre("update", "interval", "gui"));
    App().SetPaused(true);
    EXPECT_EQ(m_Calls.back(), "pause");
}

TEST_F(SceneManagerTest, OnlyAReloadBuildsTheCurrentTypeAnew)
{
    const Ref<SceneBase> first = Scenes().CurrScene();
    Scenes().LaunchScene(SceneType::KingdomScene, 0, false);
    Step(5);
    EXPECT_TRUE(first);

    Scenes().LaunchScene(SceneType::KingdomScene, 0, true);
    EXPECT_THAT(Frame(), ElementsAre("update", "destroy"));
    EXPECT_FALSE(first);
    EXPECT_THAT(Frame(1), IsEmpty()) << "the destroyed scene's interval step";
    ASSERT_TRUE(StepUntil([] { return bool(Scenes().CurrScene()); }));
    EXPECT_EQ(Scenes().PrevSceneType(), SceneType::KingdomScene);
    EXPECT_EQ(Scenes().CurrSceneType(), SceneType::KingdomScene);
}

TEST_F(SceneManagerTest, TheDelayIsGameTimeAndCountsForTheRequestThatWins)
{
    std::vector<std::string> requests;
    Scenes().SceceUpdateCallback.Add([&](SceneType pending, SceneType next)
                                     { requests.push_back(NameOf(pending) + " " + NameOf(next)); });
    Scenes().LaunchScene(SceneType::WorldScene, 0.5f, false);
    App().StepFor(0.4f);
    App().Time().SetScale(0);
    App().StepFor(3);
    Scenes().LaunchScene(SceneType::BattleScene, 0.5f, false);
    EXPECT_EQ(Scenes().CurrSceneType(), SceneType::KingdomScene);

    App().Time().SetScale(1);
    App().StepFor(0.25f);
    EXPECT_EQ(Scenes().CurrSceneType(), SceneType::BattleScene);
    EXPECT_THAT(requests, ElementsAre("None WorldScene", "WorldScene BattleScene"));
}

TEST_F(SceneManagerTest, AskingForTheDestroyedSceneBringsItBack)
{
    Scenes().LaunchScene(SceneType::WorldScene, 0, false);
    Step();
    ASSERT_FALSE(Scenes().CurrScene());
    Scenes().LaunchScene(SceneType::KingdomScene, 0, false);
    EXPECT_TRUE(StepUntil([] { return bool(Scenes().CurrScene()); }));
}
