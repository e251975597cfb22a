#include "Engine/Sound/AudioSource.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Scene/Application.h"
#include "Engine/Sound/Mixer.h"

void AudioSource::SetVolume(float volume)
{
    m_Volume = Clamp01(volume);
    App().Single<Mixer>().ApplyVolume(*this);
}

void AudioSource::Play()
{
    Stop();
    App().Single<Mixer>().Start(*this, m_Loop, 1);
}

void AudioSource::PlayOneShot(float volumeFactor)
{
    App().Single<Mixer>().Start(*this, false, volumeFactor);
}

void AudioSource::Stop()
{
    App().Single<Mixer>().Stop(*this);
}

bool AudioSource::IsPlaying() const
{
    return App().Single<Mixer>().IsPlaying(*this);
}
