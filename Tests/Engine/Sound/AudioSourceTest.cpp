#include "Engine/Sound/AudioSource.h"

#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/Speaker.h"
#include "Tests/Support/AppTest.h"

#include <filesystem>
#include <fstream>
#include <thread>

using testing::ElementsAre;
namespace fs = std::filesystem;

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

TEST_F(AudioSourceTest, AnEffectSoundsOnceAFrame)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Speaker* speaker = Sounds().OpenDevice();
    ASSERT_TRUE(speaker);
    const Ref<AudioSource> done = SourceOf("EFM_BuildingComplete");
    for (const int channels : {1, 2})
    {
        done->PlayOneShot();
        done->PlayOneShot();
        EXPECT_EQ(speaker->BusyChannels(), channels);
        App().Step();
    }
}

TEST_F(AudioSourceTest, WhatIsCutOffDiesAwayWithoutAClick)
{
    const std::string heard = App().Device().dataFolder / "heard.raw";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "1", 1);
    ASSERT_TRUE(Sounds().OpenDevice());
    const auto hearHalfASecond = [&]
    {
        for (const auto size = fs::file_size(heard); fs::file_size(heard) < size + 2 * sizeof(int16_t) * 22050;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    const Ref<AudioSource> music = SourceOf("BGM_Battle_Replay");
    for (int times = 0; times < 5; ++times)
    {
        music->Play();
        hearHalfASecond();
        music->Stop();
        hearHalfASecond();
    }

    std::ifstream file(heard, std::ios::binary);
    int loudest = 0, lastHeard = 0, silent = 0;
    for (int16_t sample = 0; file.read(reinterpret_cast<char*>(&sample), sizeof sample);)
    {
        loudest = std::max(loudest, std::abs(sample));
        silent = sample ? 0 : silent + 1;
        if (sample)
            lastHeard = std::abs(sample);
        else if (silent == 1000)
            EXPECT_LE(lastHeard, 2);
    }
    EXPECT_GT(loudest, 1000);
}
