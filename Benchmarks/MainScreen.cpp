// The veteran's main screen with a task list open: the stocks grow, and his tasks, marches and boosts run down.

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
