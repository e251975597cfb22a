// The veteran's town or kingdom with its display, while a finger drags the camera to and fro.

#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Player.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

namespace
{
void ShowBusyKingdom()
{
    Player().Tap("ButtonPanel/Kingdom");
    Player().Expect("Land07/NameLabel", "Jade Terrace");
    UserInfoData& user = *DM::Inst().UserInfoData();
    const std::vector<Ptr<KingdomLandData>> lands = user.CurrKingdomData()->GetLandDataList();
    for (size_t i = 0; i < 20; ++i)
    {
        const Ptr<ActionData> march = MakePtr<ActionData>();
        march->m_ActionID = 9000 + int64_t(i);
        march->m_ActionType = GLEnum::KingdomActionType::Attack;
        march->m_ActionFlag = GLEnum::KingdomActionFlag::Outgoing;
        march->m_StartLandData = user.CurrTerritoryData()->LandOnMap();
        march->m_TargetLandData = lands.at(2 * i);
        march->m_MasterHeroData = user.CurrTerritoryData()->GetLordHero();
        march->m_StartTime = TimeMgr().ServerTime();
        march->m_ReqTime = 36'000;
        user.m_KingdomActionData->AddActionData(march);
    }
    SceneMgr().Reload(GLEnum::SceneType::KingdomScene);
    App().StepFor(2);
}

void DragMap(benchmark::State& state, bool paints, void (*goThere)() = nullptr)
{
    GameRun run({});
    run.StartAs("veteran");
    if (goThere)
        goThere();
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
    DragMap(state, false);
}
BENCHMARK(TownFrame);
LIMIT(TownFrame, 1);

// Without a GPU.
void PaintTown(benchmark::State& state)
{
    DragMap(state, true);
}
BENCHMARK(PaintTown);
LIMIT(PaintTown, 16);

// With twenty marches.
void KingdomFrame(benchmark::State& state)
{
    DragMap(state, false, ShowBusyKingdom);
}
BENCHMARK(KingdomFrame);
LIMIT(KingdomFrame, 1);

void PaintKingdom(benchmark::State& state)
{
    DragMap(state, true, ShowBusyKingdom);
}
BENCHMARK(PaintKingdom);
LIMIT(PaintKingdom, 16);
} // namespace
