// Every sample of a popup, as the first thing that its lord opens: no template is known yet, and few letters are
// formed.
#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Player.h"
#include "Programs/Support/QuickStart.h"
#include "Programs/Support/Samples.h"
#include "Project/Scenes/FadableScene.h"

#include <numeric>

namespace
{
constexpr double MOST_MS = 16;
// The tap, the load, the showing and the first update. They may come late, after a reply.
constexpr int OPENING_FRAMES = 4;
// Until its reply has come, and its list's last row.
constexpr float OPENING_SECONDS = 1.2f;

// What the dearest frames in a row take together, up to where the renderer takes over.
double Open(const Samples::Sample& sample)
{
    std::vector<double> frames;
    GameRun run({});
    run.StartAs(sample.lord.empty() ? "veteran" : sample.lord);
    // A run's first letters are dear, and the title screen has long shown them: here the first scene does. A story may
    // still be at its map, and has words after a tap.
    if (SettledScene() == GLEnum::SceneType::VisualNovelScene)
        Player().Tap("VisualNovelFG");
    Stage::Current().Refresh();

    // What a sample does between two frames is left out: there it prepares the server's world.
    double begun = 0;
    App().OnInput.Add([&] { begun = ThreadMilliseconds(); });
    App().OnDraw.Add(
        [&]
        {
            Stage::Current().Refresh();
            // A sample may have to go to another scene first.
            frames.push_back(FadableScene::IsCovered() ? 0 : ThreadMilliseconds() - begun);
        });
    sample.open();
    App().StepFor(OPENING_SECONDS);

    double most = 0;
    for (auto end = frames.begin() + OPENING_FRAMES; end != frames.end(); ++end)
        most = std::max(most, std::reduce(end - OPENING_FRAMES, end));
    return most;
}

// Other work on the machine can only add to it, so one that comes near the limit has more rounds.
double BestOpening(const Samples::Sample& sample)
{
    constexpr int MOST_ROUNDS = 5;
    double best = INFINITY;
    for (int round = 0; round < MOST_ROUNDS && best > MOST_MS * 0.75; ++round)
        best = std::min(best, Open(sample));
    return best;
}
} // namespace

// The worst few, and all that miss the limit.
std::vector<Figure> MeasurePopups()
{
    constexpr size_t WORST = 5;
    std::vector<Figure> figures;
    for (const Samples::Sample& sample : Samples::All())
        if (sample.name.starts_with("Popup/"))
            figures.push_back({"PopupOpening", BestOpening(sample), "ms", Limit{MOST_MS}, sample.name});
    std::ranges::sort(figures, std::greater(), &Figure::value);
    while (figures.size() > WORST && figures.back().value <= MOST_MS)
        figures.pop_back();
    return figures;
}
