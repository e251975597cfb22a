#include "Engine/Sound/Mixer.h"

#include "Engine/Scene/Application.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Sound/Speaker.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr size_t HISTORY_LENGTH = 100;
}

Mixer::Mixer() = default;

Mixer::~Mixer() = default;

const Speaker* Mixer::OpenDevice()
{
    if (!m_Speaker && (m_Speaker = Speaker::Open()))
        App().OnPause.Add([this](bool paused) { m_Speaker->SetPaused(paused); });
    return m_Speaker.get();
}

std::vector<std::string> Mixer::Playing() const
{
    std::vector<std::string> names;
    for (const Voice& voice : m_Voices)
        if (Sounds(voice))
            names.push_back(voice.clip->Name());
    return names;
}

void Mixer::Start(const AudioSource& source, bool loop, float volumeFactor)
{
    const Ptr<AudioClip>& clip = source.Clip();
    if (!clip || !source.IsActive())
        return;
    std::erase_if(m_Voices, std::not_fn(Sounds));
    const double end = loop ? HUGE_VAL : App().Time().Now(Clock::Real) + clip->Length();
    // If an effect is started twice in one frame, it is played once: the second would only make it louder.
    const bool isDouble = !loop && std::ranges::any_of(m_Voices, [&](const Voice& voice)
                                                       { return voice.clip == clip && voice.end == end; });
    m_Voices.push_back({++m_LastVoice, &source, clip, volumeFactor, end});
    m_History.push_back(clip->Name());
    if (m_History.size() > HISTORY_LENGTH)
        m_History.pop_front();

    if (!m_Speaker || isDouble)
        return;
    m_Speaker->Play(m_LastVoice, clip, loop, source.Volume() * volumeFactor);
    if (App().IsPaused())
        m_Speaker->SetPaused(true);
}

void Mixer::Stop(const AudioSource& source)
{
    for (const Voice& voice : m_Voices)
        if (m_Speaker && voice.source == &source)
            m_Speaker->Stop(voice.id);
    std::erase_if(m_Voices, [&](const Voice& voice) { return voice.source == &source; });
}

void Mixer::ApplyVolume(const AudioSource& source)
{
    for (const Voice& voice : m_Voices)
        if (m_Speaker && voice.source == &source)
            m_Speaker->SetVolume(voice.id, source.Volume() * voice.volumeFactor);
}

bool Mixer::IsPlaying(const AudioSource& source) const
{
    return std::ranges::any_of(m_Voices, [&](const Voice& voice) { return voice.source == &source && Sounds(voice); });
}

bool Mixer::Sounds(const Voice& voice)
{
    return App().Time().Now(Clock::Real) < voice.end;
}
