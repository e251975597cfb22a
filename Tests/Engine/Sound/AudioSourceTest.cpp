#include "Engine/Sound/AudioSource.h"

#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/Speaker.h"
#include "Tests/Support/AppTest.h"

using testing::ElementsAre;

namespace
{
struct AudioSourceTest : AppTest
{
    static Mixer& Sounds() { return App().Single<Mixer>(); }

    Ref<AudioSource> SourceOf(const std::string& clip)
    {
        const Ref<AudioSource> source = Build("<object name='Sound'/>")->Add<AudioSource>();
        source->SetClip(AudioClip::Load("AudioClips/" + clip));
        return source;
    }
};
} // namespace

TEST_F(AudioSourceTest, OneShotsOverlapAndEndWithTheirClip)
{
    const Ref<AudioSource> attack = SourceOf("EFM_Action_Attack");
    EXPECT_NEAR(attack->Clip()->Length(), 0.8, 0.001);
    attack->PlayOneShot();
    App().Step(0.5f);
    attack->PlayOneShot(0.5f);
    EXPECT_THAT(Sounds().Playing(), ElementsAre("EFM_Action_Attack", "EFM_Action_Attack"));
    App().Step(0.5f);
    EXPECT_THAT(Sounds().Playing(), ElementsAre("EFM_Action_Attack"));
    App().Step(0.5f);
    EXPECT_FALSE(attack->IsPlaying());

    SourceOf("EFM_Missing")->Play();
    EXPECT_EQ(Sounds().History().size(), 2u);
    EXPECT_FALSE(AudioClip::FromBytes("Cut", "OggS\1vorbis"));
}

TEST_F(AudioSourceTest, ALoopGoesOnUntilItIsStoppedOrItsObjectEnds)
{
    const Ref<AudioSource> music = SourceOf("BGM_LoginScene");
    music->SetLoop(true);
    music->Play();
    music->Play();
    App().Step(1000);
    EXPECT_THAT(Sounds().Playing(), ElementsAre("BGM_LoginScene"));
    music->Stop();
    EXPECT_FALSE(music->IsPlaying());
    EXPECT_TRUE(music->Loop());
    music->Play();
    Destroy(&music->Node());
    EXPECT_THAT(Sounds().Playing(), ElementsAre());
}

TEST_F(AudioSourceTest, ADeviceSoundsSeveralLoopsAtOnce)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Speaker* speaker = Sounds().OpenDevice();
    ASSERT_TRUE(speaker);
    const Ref<AudioSource> loops[] = {SourceOf("BGM_LoginScene"), SourceOf("BGM_Battle_Replay"),
                                      SourceOf("EFM_TypingNormal")};
    for (const Ref<AudioSource>& loop : loops)
    {
        loop->SetLoop(true);
        loop->Play();
    }
    int left = 3;
    for (const Ref<AudioSource>& loop : loops)
    {
        EXPECT_EQ(speaker->BusyChannels(), left--);
        loop->Stop();
    }
    EXPECT_EQ(speaker->BusyChannels(), 0);
    EXPECT_THAT(TakeWarnings(), ElementsAre());
}
