// The sound device. Only the Mixer talks to it.
#pragma once

#include "Engine/Sound/AudioClip.h"

#include <array>
#include <map>

struct Mix_Chunk;

class Speaker
{
public:
    // None when the machine has no sound device.
    static std::unique_ptr<Speaker> Open();
    ~Speaker();

    // A voice is a number of the caller's choice, above 0. One for which no channel is free stays unheard.
    void Play(int64_t voice, const Ptr<AudioClip>& clip, bool loop, float volume);
    void SetVolume(int64_t voice, float volume);
    void Stop(int64_t voice);
    void SetPaused(bool paused);

    // How many channels sound now.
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
    // The library's music, whose type has another name in each version.
    std::shared_ptr<void> m_Stream;
};
