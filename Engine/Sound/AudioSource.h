// Plays one clip. Whatever it plays ends when its object is hidden or destroyed; without a clip it is silent.
#pragma once

#include "Engine/Scene/Component.h"
#include "Engine/Sound/AudioClip.h"

class AudioSource : public Component
{
public:
    const Ptr<AudioClip>& Clip() const { return m_Clip; }
    void SetClip(Ptr<AudioClip> clip) { m_Clip = std::move(clip); }

    // Whether Play repeats the clip. Playing and stopping leave it alone.
    bool Loop() const { return m_Loop; }
    void SetLoop(bool loop) { m_Loop = loop; }

    // From 0 to 1.
    float Volume() const { return m_Volume; }
    void SetVolume(float volume);

    // From the start, in place of whatever it was playing.
    void Play();
    // Once, over whatever it is playing.
    void PlayOneShot(float volumeFactor = 1);
    void Stop();
    bool IsPlaying() const;

    void OnDisable() override { Stop(); }

private:
    Ptr<AudioClip> m_Clip;
    bool m_Loop = false;
    float m_Volume = 1;
};
