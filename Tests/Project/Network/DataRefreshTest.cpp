#include "Programs/Support/BareScene.h"
#include "Project/Data/Edit.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/DataRefresh/DataRefreshManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Project/Data/DataTest.h"
#include "Tests/Support/GameTest.h"

using namespace testing;
using enum GLEnum::RefreshDataType;
using GLEnum::SceneType;

namespace
{
class DataRefreshTest : public GameTest
{
protected:
    using Kinds = std::vector<GLEnum::RefreshDataType>;

    DataRefreshTest()
    {
        StartInBareScene();
        TimeMgr().SetServerTime(DateTime(2030, 1, 1));
        for (const GLEnum::RefreshDataType kind : {KingdomAction, TradeData})
            DataRefreshMgr().SetUpdateDateTime(kind, [this, kind] { m_Asked.push_back(kind); });
    }

    void Enter(SceneType type, const Ptr<IHolding>& holding)
    {
        SceneManager& scenes = SceneMgr();
        scenes.ReplaceScene(type, [] { return std::make_shared<BareScene>(); });
        scenes.LaunchScene(type, 0, true);
        ASSERT_TRUE(StepUntilScene(type));
        EditUser().m_CurrHolding = holding;
    }

    // What the game asks for in the 40 seconds after the server's clock has jumped ahead.
    Kinds AskedAfter(double seconds)
    {
        TimeManager& clock = TimeMgr();
        clock.SetServerTime(clock.ServerTime().AddSeconds(seconds));
        for (int step = 0; step < 80; ++step)
            App().Step(0.5f);
        return std::exchange(m_Asked, {});
    }

    const Ptr<IHolding> m_Town = MakePtr<ScriptedHolding>(false);
    const Ptr<IHolding> m_Shrine = MakePtr<ScriptedHolding>(true);
    Kinds m_Asked;
};
} // namespace

TEST_F(DataRefreshTest, WhatIsTenMinutesOldIsAskedForOnce)
{
    Enter(SceneType::KingdomScene, m_Town);
    EXPECT_THAT(AskedAfter(550), IsEmpty());
    EXPECT_THAT(AskedAfter(20), UnorderedElementsAre(KingdomAction, TradeData));
    EXPECT_THAT(AskedAfter(0), IsEmpty());

    DataRefreshMgr().RemoveRefreshData(KingdomAction);
    EXPECT_THAT(AskedAfter(600), ElementsAre(TradeData));
}

TEST_F(DataRefreshTest, OnlyWhatTheSceneShowsOfTheCurrentHoldingIsRefreshed)
{
    const std::tuple<SceneType, Ptr<IHolding>, Kinds> cases[] = {
        {SceneType::KingdomScene, m_Shrine, {KingdomAction}},
        {SceneType::WorldScene, m_Town, {KingdomAction, TradeData}},
        {SceneType::TerritoryScene, m_Shrine, {KingdomAction, TradeData}},
        {SceneType::BattleScene, m_Town, {}},
        {SceneType::ArmyBaseScene, nullptr, {}},
    };
    for (const auto& [scene, holding, asked] : cases)
    {
        Enter(scene, holding);
        EXPECT_THAT(AskedAfter(601), UnorderedElementsAreArray(asked)) << NameOf(scene);
    }
}
