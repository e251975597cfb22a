// Measures how fast the game starts and how much memory that takes. Also measures how fast the first story is drawn.
#include "Benchmarks/Bench.h"
#include "Benchmarks/Screen.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Script.h"
#include "Project/Data/GLConst.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

#include <fstream>
#include <numeric>
#include <sstream>
#include <thread>

namespace
{
double WallMilliseconds()
{
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The time on the wall clock, without the time that this thread has spent waiting for a processor.
double OwnMilliseconds()
{
    double running = 0, keptWaiting = 0;
    std::ifstream("/proc/thread-self/schedstat") >> running >> keptWaiting;
    return WallMilliseconds() - keptWaiting / 1e6;
}

// Draws each frame that has changed, and records how long each frame took.
class Film
{
public:
    Film()
    {
        Stage::Prepare(m_Screen.Target());
        App().OnInput.Add([this] { m_Begun = OwnMilliseconds(); });
        App().OnDraw.Add([this] { Draw(); });
    }

    // Plays a script. Returns how long each frame took, in milliseconds.
    std::vector<double> Play(GameRun& run, const std::string& lines)
    {
        std::istringstream script(lines);
        std::ostringstream unread;
        PlayScript(script, unread, &run);
        return std::exchange(m_Frames, {});
    }

private:
    void Draw()
    {
        Stage::Current().DrawChanges(m_Screen.Target());
        m_Frames.push_back(OwnMilliseconds() - m_Begun);
    }

    Screen m_Screen;
    double m_Begun = 0;
    std::vector<double> m_Frames;
};
} // namespace

std::vector<Figure> MeasureStart()
{
    GameRun run({}, {.lord = "veteran"});
    Film film;
    const auto play = [&](const std::string& lines) { return film.Play(run, lines); };
    const std::vector<double> toTitle = play("tap Server3\nwait 1\ntap ServerListPopup/OK\ntap Btn00\n"
                                             "until PolicyUI/CheckBtn 60\ntap PolicyUI/CheckBtn\n"
                                             "tap PrivacyUI/CheckBtn\nuntil BtnStart");
    const std::vector<double> title = play("wait 2");
    const double titleMemory = Megabytes("VmRSS");
    // The peak is during the download, when the server and the game both hold an archive.
    const double peakMemory = Megabytes("VmHWM");

    // `StartToFirstScene` doesn't include the time of these taps.
    play("tap BtnStart\ntap GuestID\ntap Btn00\ngone AlertPopup");
    const double pressed = WallMilliseconds();
    // Run at the frame rate of the title screen, since each reply from the server waits for the next frame.
    constexpr std::chrono::duration<float> FRAME(1.f / GLConst::TARGET_FRAME_RATE_MID);
    while (SceneMgr().NextSceneType() == GLEnum::SceneType::None && WallMilliseconds() - pressed < 20'000)
    {
        const auto due = std::chrono::steady_clock::now() + FRAME;
        App().Step(FRAME.count());
        std::this_thread::sleep_until(due);
    }
    const double wayIn = WallMilliseconds() - pressed;

    return {{"StartLongestFrame", std::ranges::max(toTitle), "ms", Limit{100}},
            {"StartTitleFrame", std::reduce(title.begin(), title.end()) / title.size(), "ms", Limit{16}},
            {"StartTitleMemory", titleMemory, "MB", Limit{150}},
            {"StartPeakMemory", peakMemory, "MB"},
            {"StartToFirstScene", wayIn, "ms", Limit{1500}}};
}

// Plays the beginning of the first story, with three speakers and a change of place.
std::vector<Figure> MeasureStory()
{
    GameRun run({}, {.lord = "new"});
    Film film;
    film.Play(run, "start new\nwait 1");
    std::string reading;
    for (int scene = 0; scene < 5; ++scene)
        reading += "tap ContentsBG\nwait 1\n";
    return {{"StoryLongestFrame", std::ranges::max(film.Play(run, reading)), "ms", Limit{30}}};
}
