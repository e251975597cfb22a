// Keeps track of all sounds that are playing. App().Single<Mixer>() returns the game's only mixer. It computes the end
// of each sound from the clip's length, so it works without a sound device.
#pragma once

#include "Engine/Sound/AudioClip.h"

#include <deque>
#include <vector>

class AudioSource;
class Speaker;

class Mixer
{
public:
    Mixer();
    ~Mixer();

    // Opens the sound device; before that, nothing can be heard. Returns null if the machine has none.
    const Speaker* OpenDevice();

    // The names of the clips that sound now, the oldest first.
    std::vector<std::string> Playing() const;
    // The names of the clips last started, the oldest first.
    const std::deque<std::string>& History() const { return m_History; }

private:
    friend class AudioSource;

    struct Voice
    {
        int64_t id;
        const AudioSource* source;
        Ptr<AudioClip> clip;
        float volumeFactor;
        double end;
    };

    void Start(const AudioSource& source, bool loop, float volumeFactor);
    void Stop(const AudioSource& source);
    void ApplyVolume(const AudioSource& source);
    bool IsPlaying(const AudioSource& source) const;
    static bool Sounds(const Voice& voice);

    std::unique_ptr<Speaker> m_Speaker;
    std::vector<Voice> m_Voices;
    std::deque<std::string> m_History;
    int64_t m_LastVoice = 0;
};
