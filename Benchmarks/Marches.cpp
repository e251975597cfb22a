// Measures how long the data of a kingdom with many marches takes to update in one frame.

#include "Benchmarks/Bench.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
void TwoHundredMarchesAndAKingdom(benchmark::State& state)
{
    BenchApp app;
    const DateTime now(2030, 5, 1, 12);
    TimeMgr().SetServerTime(now);

    const auto marches = MakePtr<KingdomActionData>();
    for (int id = 0; id < 200; ++id)
    {
        const auto march = MakePtr<ActionData>();
        march->m_ActionID = id;
        march->m_StartTime = now;
        march->m_ReqTime = 3600;
        id % 2 ? marches->AddEnemyData(march) : marches->AddActionData(march);
    }
    // Shield all lands, since shielded lands are the slowest to update.
    KingdomData kingdom;
    for (int index = 0; index < int(GLEnum::KingdomLandIndex::Count); ++index)
    {
        const auto land = MakePtr<KingdomLandData>();
        land->m_LandIndex = GLEnum::KingdomLandIndex(index);
        land->SetState(GLEnum::KingdomLandState::Abnormal, now, 3600);
        kingdom.AddLandData(land);
    }

    for (auto _ : state)
    {
        marches->Update();
        kingdom.Update();
    }
}
BENCHMARK(TwoHundredMarchesAndAKingdom);
LIMIT(TwoHundredMarchesAndAKingdom, 0.05);
} // namespace
