// Measures how long a machine without a GPU takes to paint a map that is covered by clouds and mist.
#include "Benchmarks/Bench.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Interface/Stage.h"

namespace
{
constexpr char MAP[] = R"(
    <object name="Map" panel="-300">
      <picture name="Ground" texture="Textures/InGameBG/Kingdom_BG" edges="view" inset="0"/>
      <particles name="Clouds" atlas="Weather" sprite="Puff_01" soft="yes" size="1500 900" burst="500" life="100000"
                 speed="10 20" direction="0" width="120 280" turn="0 360" fade="0 0" alpha="0.2"/>
      <use template="UI/Veil"/>
    </object>)";

void Paint(benchmark::State& state, bool underPopup)
{
    BenchApp app;
    app.Root().Load(app.Define(MAP));
    if (underPopup)
        app.Root().Load("Prefabs/Kit/Screen");
    ImageTarget target;
    app.Step();
    Stage::Current().Draw(target);
    for (auto _ : state)
    {
        app.Step();
        if (Stage::Current().Refresh())
            Stage::Current().Draw(target);
    }
}

void PaintClouds(benchmark::State& state)
{
    Paint(state, false);
}
BENCHMARK(PaintClouds);
LIMIT(PaintClouds, 16);

void PaintCloudsUnderPopup(benchmark::State& state)
{
    Paint(state, true);
}
BENCHMARK(PaintCloudsUnderPopup);
LIMIT(PaintCloudsUnderPopup, 0.1);
} // namespace
