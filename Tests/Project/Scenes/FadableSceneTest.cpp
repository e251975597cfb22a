#include "Engine/Draw/ImageTarget.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Sound/Mixer.h"
#include "Programs/Support/BareScene.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Tests/Project/Data/DataTest.h"
#include "Tests/Support/GameTest.h"
#include "Tests/Support/ScriptedServices.h"

using GLEnum::SceneType;
using testing::ElementsAre;

namespace
{
struct FadableSceneTest : GameTest
{
    FadableSceneTest()
    {
        for (const SceneType type : MembersOf<SceneType>())
            if (type != SceneType::LogoScene)
                SceneMgr().ReplaceScene(type, [] { return std::make_shared<BareScene>(); });
    }

    static void Leave(SceneType next) { SceneMgr().CurrScene()->LaunchNextScene(next, false); }
    static Ref<SceneObject> Cover() { return Gl().GameUIRootObj()->Find("FadablePanel"); }
    static Color CoverColor() { return Cover()->Find<Sprite>("FadablePlane")->GetColor(); }

    // Starts the game, and returns each logo that is seen without a fade over it, until the login scene is current.
    std::vector<std::shared_ptr<Texture>> WatchLogos()
    {
        std::vector<std::shared_ptr<Texture>> logos;
        StartGame();
        EXPECT_TRUE(StepUntil(
            [&]
            {
                const Ref<Picture> logo = Gl().GameUIRootObj()->Find<Picture>("LogoPanel/LogoTexture");
                if (logo && !Cover()->IsActive() && logo->IsVisible() && !std::ranges::count(logos, logo->GetTexture()))
                    logos.push_back(logo->GetTexture());
                return SceneMgr().CurrSceneType() == SceneType::LoginScene;
            }));
        return logos;
    }
};
} // namespace

TEST_F(FadableSceneTest, TheMakersLogoLeadsToTheLoginScene)
{
    const ScriptedAnalytics& analytics = InstallService<ScriptedAnalytics>();
    EXPECT_EQ(WatchLogos().size(), 1u);
    EXPECT_NEAR(App().Time().Now(), 1.65, 0.15);
    EXPECT_THAT(App().Single<Mixer>().History(), ElementsAre("EFM_Logo"));
    EXPECT_FALSE(Gl().GameUIRootObj()->Find("LogoPanel"));
    EXPECT_TRUE(StepUntilScene(SceneType::LoginScene));
    EXPECT_THAT(analytics.calls, testing::IsEmpty());
    EXPECT_THAT(TakeWarnings(), testing::IsEmpty());
}

TEST_F(FadableSceneTest, TheStoresLogoComesFirstOnItsMarket)
{
    App().Device().market = "GooglePlay";
    const std::vector<std::shared_ptr<Texture>> logos = WatchLogos();
    ASSERT_EQ(logos.size(), 2u);
    EXPECT_EQ(logos[0]->NaturalSize(), Texture::Find("Textures/Logo/Logo_GooglePlay")->NaturalSize());
    EXPECT_NEAR(App().Time().Now(), 3.2, 0.2);
}

TEST_F(FadableSceneTest, CloudsCloseOnlyBetweenMapsAndWithTheirSetting)
{
    StartInBareScene(SceneType::KingdomScene);
    Leave(SceneType::WorldScene);
    App().Step(0.25f);
    EXPECT_NEAR(Cover()->Get<Panel>()->Alpha(), 0.7071, 1e-3);
    EXPECT_EQ(CoverColor().r, 255);
    EXPECT_TRUE(Cover()->Find("CloudPlane")->IsActive());
    EXPECT_EQ(Cover()->Find("CloudPlane/CloudLeft")->Position().x, -700);
    EXPECT_NEAR(Cover()->Find("CloudPlane/CloudTop")->Position().y, 900 - 600 * 0.7071, 0.1);
    App().Step(0.75f);
    EXPECT_EQ(Cover()->Get<Panel>()->Alpha(), 1) << "after a long frame";
    ASSERT_TRUE(StepUntilScene(SceneType::WorldScene));

    for (const auto& [next, clouds] : {std::pair(SceneType::KingdomScene, false), {SceneType::LoginScene, true}})
    {
        DM::Inst().ConfigData().SceneEffectOn.Set(clouds);
        Leave(next);
        EXPECT_EQ(CoverColor(), Color::Rgb(0));
        EXPECT_FALSE(Cover()->Find("CloudPlane")->IsActive());
        ASSERT_TRUE(StepUntilScene(next));
    }
}

TEST_F(FadableSceneTest, ALeavingScenesCoverOnlyCloses)
{
    const auto cover = [] { return Cover()->IsActive() ? Cover()->Get<Panel>()->Alpha() : 0; };
    const auto leaveWatching = [&](SceneType next)
    {
        float before = cover();
        const SceneType from = SceneMgr().CurrSceneType();
        for (Leave(next); SceneMgr().CurrSceneType() == from; App().Step())
        {
            EXPECT_GE(cover(), before);
            before = cover();
        }
        EXPECT_EQ(SceneMgr().CurrSceneType(), next);
        EXPECT_EQ(before, 1);
    };
    StartInBareScene(SceneType::KingdomScene);
    Leave(SceneType::WorldScene);
    App().StepFor(0.3f);
    leaveWatching(SceneType::LoginScene);
    ASSERT_TRUE(StepUntil([&] { return cover() < 0.5f; }));
    leaveWatching(SceneType::KingdomScene);
}

TEST_F(FadableSceneTest, MusicFadesWithItsSceneUnlessItGoesOnInTheNext)
{
    StartInBareScene(SceneType::KingdomScene);
    OpenArchives();
    const std::string piece = "BGM_KingdomWorldScene";
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::Loop, GLEnum::GlobalSound::BGM_KingdomWorldScene);
    const auto sources = SoundMgr().Node().Find("Sounds/GlobalSound")->GetAll<AudioSource>();
    const auto music = *std::ranges::find(sources, piece, [](const auto& source) { return source->Clip()->Name(); });
    // The lowest volume of the music until the next scene is current.
    const auto softestOnTheWayTo = [&](SceneType next)
    {
        float softest = 1;
        const SceneType from = SceneMgr().CurrSceneType();
        for (Leave(next); SceneMgr().CurrSceneType() == from; App().Step())
            softest = std::min(softest, music->Volume());
        EXPECT_EQ(music->Volume(), 1) << "it is ready for whoever asks for it next";
        EXPECT_TRUE(StepUntilScene(next));
        return softest;
    };
    EXPECT_EQ(softestOnTheWayTo(SceneType::WorldScene), 1);
    Leave(SceneType::LoginScene);
    App().StepFor(0.2f);
    EXPECT_NEAR(music->Volume(), 0.4f, 0.1f);
    Leave(SceneType::KingdomScene);
    Step();
    EXPECT_EQ(music->Volume(), 1) << "after another decision";
    EXPECT_TRUE(StepUntilScene(SceneType::KingdomScene));
    EXPECT_EQ(softestOnTheWayTo(SceneType::ArmyBaseScene), 0);
    EXPECT_THAT(App().Single<Mixer>().History(), testing::Contains(piece).Times(1));
}

TEST_F(FadableSceneTest, TheCoverOpensOnlyOnAWholePicture)
{
    struct SlowTarget : ImageTarget
    {
        bool IsReady(const std::shared_ptr<Texture>&) override { return hasUnpacked; }
        bool hasUnpacked = false;
    } target;
    StartInBareScene(SceneType::KingdomScene);
    Stage::Current().Draw(target);
    Leave(SceneType::WorldScene);
    App().StepFor(3);
    EXPECT_EQ(SceneMgr().CurrSceneType(), SceneType::WorldScene);
    EXPECT_EQ(Cover()->Get<Panel>()->Alpha(), 1);

    target.hasUnpacked = true;
    Stage::Current().Draw(target);
    EXPECT_TRUE(StepUntilScene(SceneType::WorldScene));
}

TEST_F(FadableSceneTest, TheTownIsTheShrineOfAShrineAndTheLogoOfNoHolding)
{
    StartInBareScene(SceneType::KingdomScene);
    Gl().InitManagers();
    OpenArchives();
    const ScriptedAnalytics& analytics = InstallService<ScriptedAnalytics>();
    Leave(SceneType::KingdomScene);
    EXPECT_FALSE(Cover()->IsActive());

    EditUser().m_CurrHolding = MakePtr<ScriptedHolding>(true);
    for (int times = 0; times < 2; ++times)
    {
        Leave(SceneType::TerritoryScene);
        ASSERT_TRUE(StepUntilScene(SceneType::ShrineScene));
    }

    DM::Inst().ClearUserInfoData();
    Leave(SceneType::TerritoryScene);
    EXPECT_EQ(SceneMgr().NextSceneType(), SceneType::LogoScene);
    EXPECT_THAT(TakeWarnings(), ElementsAre("FadableScene::LaunchNextScene:CurrTerritoryData is NULL!!!"));
    EXPECT_EQ(analytics.calls.front(), "screen KingdomScene");
    EXPECT_EQ(analytics.calls.back(), "screen TerritoryScene");
}
