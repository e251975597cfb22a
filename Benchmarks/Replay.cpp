// Measures both kinds of replay, with cards and on a battlefield. The battle is between two full corps in fog.

#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Interface/Stage.h"
#include "LocalServer/Realm/Fight.h"
#include "LocalServer/Server.h"
#include "LocalServer/Turn.h"
#include "LocalServer/Wire/BattleLog.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

namespace
{
using namespace GLEnum;

// A corps whose units are too strong to be killed before the battle log ends.
LocalServer::Side FullCorps(const LocalServer::Book& book)
{
    LocalServer::Side side{.Name = "\"Liu\"", .Formation = HeroFormation::Wedge, .CommanderHeroID = 801};
    for (int position = -1; const int heroID : {801, 701, 702, 703, 704, 601, 602, 603, 501, 502})
        side.Fighters.push_back({.HeroID = heroID, .Position = position++, .HitPoints = 9000, .Attack = 90});
    for (const auto& [type, unit] : book.units)
        if (side.Fighters.size() < 30)
            side.Fighters.push_back(
                {.UnitType = type, .Section = unit.ArmSection, .Count = 90'000, .HitPoints = 900, .Attack = 9});
    return side;
}

void Replay(benchmark::State& state, SceneType scene, bool paints)
{
    GameRun run({});
    run.StartAs("veteran");
    Json log = Json::Object();
    LocalServing::TheServer().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            const LocalServer::Side corps = FullCorps(seat.book);
            WriteBattleLog(log, {corps, corps, 0, BattleTerrainType::River, BattleWeatherType::Fog}, seat.book);
        });
    BattleLogDataExtractor::ExtractBattleLogInfoData(1, BattleResultType::Draw, log);
    SceneMgr().Reload(scene);
    Player().Tap("StartBtn");
    App().StepFor(2);
    ImageTarget target;
    Stage::Current().Refresh();
    Stage::Current().Draw(target);
    for (auto _ : state)
    {
        App().Step();
        if (Stage::Current().Refresh() && paints)
            Stage::Current().Draw(target);
    }
}

void CardsFrame(benchmark::State& state)
{
    Replay(state, SceneType::BattleScene, false);
}
BENCHMARK(CardsFrame);
LIMIT(CardsFrame, 1);

// Like `CardsFrame`, but each frame is also painted, without a GPU.
void PaintCards(benchmark::State& state)
{
    Replay(state, SceneType::BattleScene, true);
}
BENCHMARK(PaintCards);
LIMIT(PaintCards, 16);

void PaintFieldInFog(benchmark::State& state)
{
    Replay(state, SceneType::BattleFieldScene, true);
}
BENCHMARK(PaintFieldInFog);
LIMIT(PaintFieldInFog, 16);
} // namespace
