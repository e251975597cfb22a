#include "Project/Global/Managers/Sound/SoundManager.h"

#include "Engine/Input/Input.h"
#include "Engine/Sound/Mixer.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum.h"
#include "Tests/Support/GameTest.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr SoundPlayType ONCE = SoundPlayType::OneShot;
constexpr SoundPlayType LOOP = SoundPlayType::Loop;

struct SoundManagerTest : GameTest
{
    SoundManagerTest()
    {
        StartInBareScene();
        Sounds().PlayGlobalSound(ONCE, GlobalSound::EFM_ButtonNormal);
        EXPECT_THAT(Playing(), IsEmpty()) << "before the archives";
        OpenArchives();
        Sounds().MakeSceneSoundList(SceneType::TerritoryScene);
    }

    static SoundManager& Sounds() { return SoundMgr(); }
    static std::vector<std::string> Playing() { return App().Single<Mixer>().Playing(); }
};
} // namespace

TEST_F(SoundManagerTest, EffectsOverlapAndEndWhileMusicGoesOnUnbroken)
{
    for (int times = 0; times < 2; ++times)
    {
        Sounds().PlaySceneSound(LOOP, TerritorySceneSound::BGM_TerritoryScene);
        Gl().PlayKingdomActionSound(KingdomActionType::Scouting, UnitSexType::Female);
    }
    EXPECT_THAT(Playing(), ElementsAre("BGM_TerritoryScene", "EFM_Action_Normal", "EFM_Action_Normal"));
    App().Step(500);
    EXPECT_THAT(Playing(), ElementsAre("BGM_TerritoryScene"));
    EXPECT_THAT(TakeWarnings(), IsEmpty());
}

TEST_F(SoundManagerTest, ALoopIsRememberedWhileItsSettingIsOff)
{
    DM::Inst().ConfigData().BGMOn.Set(false);
    Sounds().PlayGlobalSound(LOOP, GlobalSound::BGM_KingdomWorldScene);
    Sounds().PlayGlobalSound(LOOP, GlobalSound::EFM_TypingNormal);
    Sounds().PlaySceneSound(LOOP, TerritorySceneSound::EFM_BuildingNoise);
    EXPECT_THAT(Playing(), ElementsAre("EFM_TypingNormal", "EFM_BuildingNoise"));

    App().Single<Input>().KeyDown(Key::Menu);
    Step();
    Sounds().PlayGlobalSound(ONCE, GlobalSound::EFM_Drum_01);
    EXPECT_THAT(Playing(), ElementsAre("BGM_KingdomWorldScene"));

    Sounds().StopSceneSound(TerritorySceneSound::EFM_BuildingNoise);
    App().Single<Input>().KeyDown(Key::Menu);
    Step();
    EXPECT_THAT(Playing(), ElementsAre("EFM_TypingNormal"));
}

TEST_F(SoundManagerTest, TheSceneListLastsUntilAnotherTypeOrStory)
{
    Sounds().PlaySceneSound(LOOP, TerritorySceneSound::BGM_TerritoryScene);
    Sounds().PlaySceneSound(ONCE, TerritorySceneSound::EFM_Drill_01, TerritorySceneSound::EFM_Drill_02);
    Sounds().MakeSceneSoundList(SceneType::TerritoryScene);
    EXPECT_THAT(Playing(), ElementsAre("BGM_TerritoryScene", testing::StartsWith("EFM_Drill_0")));
    Sounds().StopAllSceneSound(false);
    EXPECT_THAT(Playing(), ElementsAre("BGM_TerritoryScene"));

    Sounds().MakeSceneSoundList(SceneType::ShrineScene);
    Sounds().PlaySceneSound(ONCE, TerritorySceneSound::EFM_BuildingNoise);
    EXPECT_THAT(Playing(), ElementsAre("EFM_Drill_SH_01"));

    Sounds().MakeSceneSoundList(SceneType::VisualNovelScene);
    Sounds().AddAudioClip("BGM_VisualNovel_01", false);
    Sounds().PlaySceneSound(LOOP, "BGM_VisualNovel_01");
    EXPECT_THAT(Playing(), ElementsAre("BGM_VisualNovel_01"));
    Sounds().MakeSceneSoundList(SceneType::VisualNovelScene);
    Sounds().PlaySceneSound(LOOP, "BGM_VisualNovel_01");
    EXPECT_THAT(Playing(), IsEmpty());
    EXPECT_THAT(TakeWarnings(), ElementsAre("SoundManager::PlaySound -> AudioSource is null: BGM_VisualNovel_01"));
}
