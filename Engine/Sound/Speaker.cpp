#include "Engine/Sound/Speaker.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <fcntl.h>
#include <functional>
#include <unistd.h>

namespace
{
constexpr int SAMPLES_A_SECOND = 44100;
constexpr int BUFFER_SAMPLES = 1024;
// In seconds. Longer clips are streamed: to decode a whole piece of music would take 20 MB, and would stop the game for
// several frames.
constexpr double STREAM_FROM_SECONDS = 15;

int LevelOf(float volume)
{
    return RoundToInt(Clamp01(volume) * MIX_MAX_VOLUME);
}

SDL_RWops* ReaderOf(const Bytes& file)
{
    return SDL_RWFromConstMem(file.data(), int(file.size()));
}

// Hides the errors that the sound libraries print for every device that can't be opened.
bool OpenDeviceQuietly()
{
    const int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    const bool isOpen = Mix_OpenAudio(SAMPLES_A_SECOND, AUDIO_S16SYS, 2, BUFFER_SAMPLES) == 0;
    dup2(terminal, STDERR_FILENO);
    close(terminal);
    close(nowhere);
    return isOpen;
}
} // namespace

// Prevents the click that is heard when a sound is cut off and the wave jumps. All sound goes through the function Pass
// before it reaches the device. Pass smooths each jump over some milliseconds. It runs on the device's own thread.
struct Speaker::Softener
{
    static constexpr float FALL = 0.995f;

    Softener()
    {
        int rate = 0, sides = 0;
        uint16_t format = 0;
        Mix_QuerySpec(&rate, &format, &sides);
        last.resize(size_t(sides));
        steps.resize(size_t(sides));
        Mix_SetPostMix([](void* self, uint8_t* wave, int bytes)
                       { static_cast<Softener*>(self)->Pass(reinterpret_cast<int16_t*>(wave), size_t(bytes) / 2); },
                       this);
    }

    // Without this call, the library would still call Pass after this object is destroyed.
    ~Softener() { Mix_SetPostMix(nullptr, nullptr); }

    // Calls `cut`, which stops, pauses or resumes sounds. Then the function `Pass` smooths the jump in the sound. The
    // device's thread may call `Pass` even while `cut` is running.
    void Around(const std::function<void()>& cut)
    {
        state = State::Cutting;
        cut();
        state = State::Cut;
    }

    void Pass(int16_t* wave, size_t count)
    {
        State before = State::Cut;
        if (state.compare_exchange_strong(before, State::Whole) || before == State::Cutting)
            for (size_t side = 0; side < steps.size(); ++side)
                steps[side] = float(last[side] - wave[side]);
        for (size_t i = 0; i < count; ++i)
        {
            float& step = steps[i % steps.size()];
            wave[i] = int16_t(std::clamp(float(wave[i]) + step, -32768.f, 32767.f));
            step = std::abs(step) < 1 ? 0 : step * FALL;
        }
        std::copy_n(wave + count - last.size(), last.size(), last.begin());
    }

    enum class State
    {
        Whole,
        Cutting,
        Cut
    };

    // The only member that both the game's thread and the device's thread use. Don't split it into two flags: `Pass`
    // could run when only one of them has changed.
    std::atomic<State> state = State::Whole;
    std::vector<int16_t> last;
    std::vector<float> steps;
};

Speaker::Speaker() : m_Softener(std::make_unique<Softener>()) {}

std::unique_ptr<Speaker> Speaker::Open()
{
    if (!OpenDeviceQuietly())
    {
        Log::Info(std::string("The game stays silent: ") + Mix_GetError());
        return nullptr;
    }
    Mix_AllocateChannels(CHANNELS);
    return std::unique_ptr<Speaker>(new Speaker);
}

Speaker::~Speaker()
{
    m_Stream.reset();
    m_Decoded.clear();
    m_Softener.reset();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::Play(int64_t voice, const Ptr<AudioClip>& clip, bool loop, float volume)
{
    // The library can stream only one clip at a time.
    if (clip->Length() >= STREAM_FROM_SECONDS && !Mix_PlayingMusic())
        return Stream(voice, clip, loop, volume);

    Mix_Chunk* samples = Decode(clip);
    const int channel = Mix_GroupAvailable(-1);
    if (!samples || channel < 0)
        return;
    m_Voices[size_t(channel)] = voice;
    Mix_Volume(channel, LevelOf(volume));
    Mix_PlayChannel(channel, samples, loop ? -1 : 0);
}

void Speaker::Stream(int64_t voice, const Ptr<AudioClip>& clip, bool loop, float volume)
{
    Mix_Music* music = Mix_LoadMUS_RW(ReaderOf(clip->m_File), SDL_TRUE);
    m_Stream.reset(music, Mix_FreeMusic);
    m_StreamClip = clip;
    m_StreamVoice = voice;
    Mix_VolumeMusic(LevelOf(volume));
    if (Mix_PlayMusic(music, loop ? -1 : 1) != 0)
        Log::Warning("The clip " + clip->Name() + " could not be played");
}

Mix_Chunk* Speaker::Decode(const Ptr<AudioClip>& clip)
{
    // Drops the samples of clips that nobody else uses any more.
    std::erase_if(m_Decoded, [](const auto& entry) { return entry.second.clip.use_count() == 1; });

    Decoded& decoded = m_Decoded[clip.Get()];
    if (!decoded.clip)
    {
        decoded = {clip.Shared(), {Mix_LoadWAV_RW(ReaderOf(clip->m_File), SDL_TRUE), Mix_FreeChunk}};
        if (!decoded.samples)
            Log::Warning("The clip " + clip->Name() + " could not be decoded");
    }
    return decoded.samples.get();
}

void Speaker::SetVolume(int64_t voice, float volume)
{
    if (voice == m_StreamVoice)
        Mix_VolumeMusic(LevelOf(volume));
    for (int channel = 0; channel < CHANNELS; ++channel)
        if (m_Voices[size_t(channel)] == voice)
            Mix_Volume(channel, LevelOf(volume));
}

void Speaker::Stop(int64_t voice)
{
    m_Softener->Around(
        [&]
        {
            if (voice == m_StreamVoice)
            {
                m_Stream.reset();
                m_StreamClip = nullptr;
            }
            for (int channel = 0; channel < CHANNELS; ++channel)
                if (m_Voices[size_t(channel)] == voice)
                    Mix_HaltChannel(channel);
        });
}

void Speaker::SetPaused(bool paused)
{
    m_Softener->Around(
        [=]
        {
            paused ? Mix_Pause(-1) : Mix_Resume(-1);
            paused ? Mix_PauseMusic() : Mix_ResumeMusic();
        });
}

int Speaker::BusyChannels() const
{
    return Mix_Playing(-1) + Mix_PlayingMusic();
}
