// Plays a clip. PlayOneShot can play it several times at once. All these sounds end when the object is hidden or
// destroyed.
#pragma once

#include "Engine/Scene/Component.h"
#include "Engine/Sound/AudioClip.h"

class AudioSource : public Component
{
public:
    const Ptr<AudioClip>& Clip() const { return m_Clip; }
    void SetClip(Ptr<AudioClip> clip) { m_Clip = std::move(clip); }

    bool Loop() const { return m_Loop; }
    void SetLoop(bool loop) { m_Loop = loop; }

    // From 0 to 1.
    float Volume() const { return m_Volume; }
    void SetVolume(float volume);

    // Plays the clip from the start, and ends all other sounds of this source.
    void Play();
    // Plays the clip once, while other sounds of this source go on.
    void PlayOneShot(float volumeFactor = 1);
    void Stop();
    bool IsPlaying() const;

    void OnDisable() override { Stop(); }

private:
    Ptr<AudioClip> m_Clip;
    bool m_Loop = false;
    float m_Volume = 1;
};
