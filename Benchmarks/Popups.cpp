// Measures how long each popup takes to open as the first popup of a run, before its templates are cached.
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
// A popup opens within four frames: the tap, the load, the showing and the first update. A popup that needs a reply
// from the server opens later, so `Open` looks for the slowest four frames in a row.
constexpr int OPENING_FRAMES = 4;
// Long enough for the reply to arrive, and for the popup's list to get its last row.
constexpr float OPENING_SECONDS = 1.2f;

// Opens the sample's popup. Returns the time of the slowest `OPENING_FRAMES` frames in a row.
double Open(const Samples::Sample& sample)
{
    std::vector<double> frames;
    GameRun run({});
    run.StartAs(sample.lord.empty() ? "veteran" : sample.lord);
    // Show some text before the measurement, since the first text of a run is slow. If the game begins with a story,
    // a tap makes its text appear.
    if (SettledScene() == GLEnum::SceneType::VisualNovelScene)
        Player().Tap("VisualNovelFG");
    Stage::Current().Refresh();

    // Measure only the time within frames. Between frames, `sample.open` may change data on the local server, and that
    // time must not count.
    double begun = 0;
    App().OnInput.Add([&] { begun = ThreadMilliseconds(); });
    App().OnDraw.Add(
        [&]
        {
            Stage::Current().Refresh();
            // Frames during a change of scene count as 0, since the change isn't part of opening the popup.
            frames.push_back(FadableScene::IsCovered() ? 0 : ThreadMilliseconds() - begun);
        });
    sample.open();
    App().StepFor(OPENING_SECONDS);

    double most = 0;
    for (auto end = frames.begin() + OPENING_FRAMES; end != frames.end(); ++end)
        most = std::max(most, std::reduce(end - OPENING_FRAMES, end));
    return most;
}

// Measures a slow popup several times and returns the best time, since other programs may have slowed it down.
double BestOpening(const Samples::Sample& sample)
{
    constexpr int MOST_ROUNDS = 5;
    double best = INFINITY;
    for (int round = 0; round < MOST_ROUNDS && best > MOST_MS * 0.75; ++round)
        best = std::min(best, Open(sample));
    return best;
}
} // namespace

// Returns the slowest few popups, and all that exceed the limit.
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
