// The veteran's town with its display, while a finger drags the camera to and fro.

#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"

#include <cmath>

namespace
{
void DragTown(benchmark::State& state, bool paints)
{
    GameRun run({});
    run.StartAs("veteran");
    App().StepFor(1);
    ImageTarget target;
    Stage::Current().Refresh();
    Stage::Current().Draw(target);

    constexpr Vec2 MIDDLE{640, 360};
    Input& input = App().Single<Input>();
    input.FingerDown(MIDDLE);
    float turn = 0;
    for (auto _ : state)
    {
        turn += 0.05f;
        input.FingerMove(MIDDLE + Vec2{200 * std::sin(turn), 50 * std::cos(turn)});
        App().Step();
        if (Stage::Current().Refresh() && paints)
            Stage::Current().Draw(target);
    }
}

void TownFrame(benchmark::State& state)
{
    DragTown(state, false);
}
BENCHMARK(TownFrame);
LIMIT(TownFrame, 1);

// Without a GPU.
void PaintTown(benchmark::State& state)
{
    DragTown(state, true);
}
BENCHMARK(PaintTown);
LIMIT(PaintTown, 16);
} // namespace
