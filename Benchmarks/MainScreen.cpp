// Measures a frame of the main screen while resources grow, and while tasks, marches and boosts count down.

#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Player.h"

namespace
{
void MainScreenFrame(benchmark::State& state)
{
    GameRun run({});
    run.StartAs("veteran");
    Player().Tap("Btn03_MilitaryDrill");
    App().StepFor(1);
    Stage::Current().Refresh();

    for (auto _ : state)
    {
        App().Step();
        Stage::Current().Refresh();
    }
}
BENCHMARK(MainScreenFrame);
LIMIT(MainScreenFrame, 0.2);
} // namespace
