// A new player's first start, up to the title screen, on a machine without a GPU and with the local server inside.
#include "Benchmarks/Bench.h"
#include "Engine/Data/Resources.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/WindowTarget.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Script.h"

#include <SDL.h>

#include <fstream>
#include <numeric>
#include <sstream>

namespace
{
constexpr float TITLE_SECONDS = 2;

// The wall clock, less the time for which other programs kept this thread from a core.
double OwnMilliseconds()
{
    double running = 0, keptWaiting = 0;
    std::ifstream("/proc/thread-self/schedstat") >> running >> keptWaiting;
    const std::chrono::duration<double, std::milli> wall = std::chrono::steady_clock::now().time_since_epoch();
    return wall.count() - keptWaiting / 1e6;
}

// By its name in the system's account of this process.
double Megabytes(const std::string& name)
{
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == name + ":")
            status >> kilobytes;
    return kilobytes / 1024;
}

// Stands in for the window: draws each frame that differs, and notes how long the frames took.
class Screen
{
public:
    Screen()
    {
        Stage::Prepare(*m_Target);
        App().OnInput.Add([this] { m_Begun = OwnMilliseconds(); });
        App().OnDraw.Add([this] { Draw(); });
    }

    std::vector<double> TakeFrames() { return std::exchange(m_Frames, {}); }

private:
    void Draw()
    {
        if (Stage::Current().Refresh())
            Stage::Current().Draw(*m_Target);
        m_Frames.push_back(OwnMilliseconds() - m_Begun);
    }

    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> m_Surface{
        SDL_CreateRGBSurfaceWithFormat(0, 1280, 720, 32, SDL_PIXELFORMAT_XRGB8888), SDL_FreeSurface};
    const std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> m_Renderer{
        SDL_CreateSoftwareRenderer(m_Surface.get()), SDL_DestroyRenderer};
    const std::unique_ptr<DrawTarget> m_Target = MakeWindowTarget(m_Renderer.get());
    double m_Begun = 0;
    std::vector<double> m_Frames;
};
} // namespace

std::vector<Figure> MeasureStart()
{
    GameRun run({});
    Screen screen;
    std::ifstream script(Resources::Folder().parent_path() / "Tests/Roads/start.look");
    std::ostringstream unread;
    PlayScript(script, unread, &run);
    const double longest = std::ranges::max(screen.TakeFrames());

    App().StepFor(TITLE_SECONDS);
    const std::vector<double> frames = screen.TakeFrames();
    return {{"StartLongestFrame", longest, "ms", Limit{100}},
            {"StartTitleFrame", std::reduce(frames.begin(), frames.end()) / frames.size(), "ms", Limit{16}},
            {"StartTitleMemory", Megabytes("VmRSS"), "MB", Limit{150}},
            // During the download, when the server and the game both hold an archive.
            {"StartPeakMemory", Megabytes("VmHWM"), "MB"}};
}
