// The sound device. Only the Mixer talks to it.
#pragma once

#include "Engine/Sound/AudioClip.h"

#include <array>
#include <map>

struct Mix_Chunk;

class Speaker
{
public:
    // Null if the machine has no sound device.
    static std::unique_ptr<Speaker> Open();
    ~Speaker();

    // `voice` is a number above 0 that the caller chooses for this sound. If no channel is free, nothing is played.
    void Play(int64_t voice, const Ptr<AudioClip>& clip, bool loop, float volume);
    void SetVolume(int64_t voice, float volume);
    void Stop(int64_t voice);
    void SetPaused(bool paused);

    int BusyChannels() const;

private:
    static constexpr int CHANNELS = 32;

    struct Decoded
    {
        std::shared_ptr<void> clip;
        std::shared_ptr<Mix_Chunk> samples;
    };

    struct Softener;

    Speaker();
    void Stream(int64_t voice, const Ptr<AudioClip>& clip, bool loop, float volume);
    Mix_Chunk* Decode(const Ptr<AudioClip>& clip);

    std::unique_ptr<Softener> m_Softener;
    std::array<int64_t, CHANNELS> m_Voices{};
    std::map<const AudioClip*, Decoded> m_Decoded;

    int64_t m_StreamVoice = 0;
    Ptr<AudioClip> m_StreamClip;
    // The sound library's music object. A void pointer, since the library's versions declare its type differently.
    std::shared_ptr<void> m_Stream;
};
