// Measures how long a frame takes while a finger drags the map of the town, the kingdom or the army bases.

#include "Benchmarks/Bench.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Stage.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/Player.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Scenes/MapScene.h"

#include <cmath>

namespace
{
constexpr int MARCH_COUNT = 20;

void AddAttack(int number, const Ptr<KingdomLandData>& from, const Ptr<KingdomLandData>& to)
{
    const auto march = MakePtr<ActionData>();
    march->m_ActionID = 9000 + number;
    march->m_ActionType = GLEnum::KingdomActionType::Attack;
    march->m_ActionFlag = GLEnum::KingdomActionFlag::Outgoing;
    march->m_StartLandData = from;
    march->m_TargetLandData = to;
    march->m_MasterHeroData = User().CurrTerritoryData()->GetLordHero();
    march->m_StartTime = TimeMgr().ServerTime();
    march->m_ReqTime = 36'000;
    Edit(User().m_KingdomActionData)->AddActionData(march);
}

void ShowBusyKingdom()
{
    Player().Tap("ButtonPanel/Kingdom");
    Player().Expect("Land07/NameLabel", "Jade Terrace");
    const std::vector<Ptr<KingdomLandData>> lands = User().CurrKingdomData()->GetLandDataList();
    for (int i = 0; i < MARCH_COUNT; ++i)
        AddAttack(i, User().CurrTerritoryData()->LandOnMap(), lands.at(2 * i));
    SceneMgr().Reload(GLEnum::SceneType::KingdomScene);
    App().StepFor(2);
}

// Each march starts from a different base, since the map shows only one march for each base.
void ShowBusyArmyBases()
{
    MapScene::Current()->GoToArmyBases(0);
    Player().Expect("Land00/NameLabel", "Jade Springs");
    const ArmyBaseData& map = *User().m_ArmyBaseData;
    for (int land = 1; land <= MARCH_COUNT; ++land)
    {
        const int next = DM::Inst().ManageData()->GetArmyBaseRouteDataList(0, land).at(0)->m_TargetLandID;
        AddAttack(land, map.GetArmyBaseData(0, land), map.GetArmyBaseData(0, next));
    }
    User().ActionDataUpdatedCallBack.Raise();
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

// Like `TownFrame`, but each frame is also painted, without a GPU.
void PaintTown(benchmark::State& state)
{
    DragMap(state, true);
}
BENCHMARK(PaintTown);
LIMIT(PaintTown, 16);

// Nobody touches the town, but clouds drift over it. Without a GPU, this must not keep the processor busy: at 60
// pictures a second, 4 ms for each are a quarter of a core. The limit is 8 ms, since a busy machine paints more slowly.
void PaintQuietTown(benchmark::State& state)
{
    GameRun run({});
    run.StartAs("veteran");
    App().StepFor(1);
    ImageTarget target;
    const auto frame = [&]
    {
        App().Step();
        Stage::Current().DrawChanges(target);
    };
    // Within a second, the target keeps the scaled pixels of all that stays in its place.
    for (int i = 0; i < 60; ++i)
        frame();
    for (auto _ : state)
        frame();
}
BENCHMARK(PaintQuietTown);
LIMIT(PaintQuietTown, 8);

// All benchmarks below show a map with twenty marches.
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

void ArmyBasesFrame(benchmark::State& state)
{
    DragMap(state, false, ShowBusyArmyBases);
}
BENCHMARK(ArmyBasesFrame);
LIMIT(ArmyBasesFrame, 1);

void PaintArmyBases(benchmark::State& state)
{
    DragMap(state, true, ShowBusyArmyBases);
}
BENCHMARK(PaintArmyBases);
LIMIT(PaintArmyBases, 16);
} // namespace
