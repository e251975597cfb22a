#include "Engine/Draw/DrawTarget.h"
#include "Engine/Interface/Stage.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Marches/DispatchActionPopup/DispatchActionPopup.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace testing;
using GLEnum::KingdomActionType;
using LocalServer::Seat;

namespace
{
class MapsTest : public SignedInTest
{
protected:
    static UserInfoData& User() { return *DM::Inst().UserInfoData(); }
    static TerritoryData& Town() { return *User().CurrTerritoryData(); }

    void ShowKingdomOf(const std::string& lord)
    {
        SignInAs(lord);
        Tap("ButtonPanel/Kingdom");
        ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::KingdomScene));
    }

    static Ptr<ActionData> Own(KingdomActionType type)
    {
        return FirstWith(User().m_KingdomActionData->GetActionDataList(), &ActionData::m_ActionType, type);
    }

    // From the first page, with the strongest corps.
    void SetOut()
    {
        Tap("[Han Tie-qi]/Select");
        Tap("CorpsUI/OkBtn");
        Tap("ResUI/OkBtn");
        for (Settle(); m_Player.Sees("Btn00"); Settle())
            Tap("Btn00");
        m_Player.UntilGone("KingdomActionPopup");
    }

    void TurnGuestOut(const std::string& button)
    {
        SignInAs("veteran");
        Open<DispatchActionPopup>([](auto& popup)
                                  { popup.m_DispatchHeroData = Town().GetDispatchDataList(false).at(0); });
        Tap("DispatchActionPopup/" + button);
        Tap("Btn00");
        m_Player.UntilGone("DispatchActionPopup");
        EXPECT_THAT(Town().GetDispatchDataList(false), IsEmpty());
    }

    static Json Play(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields)
    {
        return *LocalServer::Rules::Play(seat, protocolID, Json::Object(fields));
    }
};

TEST(MarchLoadTest, WhatIsTooMuchComesOffTheOthers)
{
    using Popup = KingdomActionResPopup;
    EXPECT_THAT(Popup::Reduced({80, 60, 30, 10}, 0, 100), ElementsAre(80, 6, 7, 7));
    EXPECT_THAT(Popup::Reduced({55, 60, 30, 10}, 0, 100), ElementsAre(55, 17, 18, 10));
    EXPECT_THAT(Popup::Reduced({10, 20, 30, 40}, 2, 100), ElementsAre(10, 20, 30, 40));
    EXPECT_THAT(Popup::Shared({10, 500, 500, 500}, 100), ElementsAre(10, 30, 30, 30));
    EXPECT_THAT(Popup::Shared({1, 2, 3, 4}, 100), ElementsAre(1, 2, 3, 4));
}

TEST_F(MapsTest, TheHistoryKeepsTheLastFivePlacesOnce)
{
    SignInAs("settled");
    for (const int world : {1, 2, 3, 4, 5, 6, 3})
        KingdomAddressData::SaveWorld(world, "Steppe");
    KingdomAddressData::RemoveAddress({.m_AddrWorld = 5});
    std::vector<int> worlds;
    for (const auto& address : KingdomAddressData::GetAddressList())
        worlds.push_back(address->m_AddrWorld);
    EXPECT_THAT(worlds, ElementsAre(3, 6, 4, 2));
}

TEST_F(MapsTest, TheKingdomIsDrawnInFewCalls)
{
    struct Counter : DrawTarget
    {
        void Begin(int, int, Color) override {}
        void SetClip(const Rect&) override {}
        void Draw(const std::shared_ptr<Texture>&, std::span<const Vertex> quads) override { calls += !quads.empty(); }
        void End() override {}
        int calls = 0;
    } counter;
    ShowKingdomOf("veteran");
    Stage::Current().Refresh();
    Stage::Current().Draw(counter);
    EXPECT_THAT(counter.calls, AllOf(Gt(5), Le(40)));
}

TEST_F(MapsTest, AnInterceptionMeetsTheAttackOnItsWay)
{
    ShowKingdomOf("veteran");
    const int64_t enemyID = User().m_KingdomActionData->GetEnemyDataList().at(0)->m_ActionID;
    Server().WithLord(
        [&](const Seat& seat)
        {
            LocalServer::March& attack = seat.realm.Marches.at(enemyID);
            attack.To = seat.holding.Place;
            attack.From = {attack.To.KingdomID, 4};
        });
    ASK(KingdomActionList(callBack));
    const Ptr<ActionData> enemy = User().m_KingdomActionData->GetEnemyData(enemyID);
    KingdomActionPopup::ShowIntercept(*enemy);
    SetOut();
    const Ptr<ActionData> interception = Own(KingdomActionType::Intercept);
    ASSERT_TRUE(interception);
    EXPECT_TRUE(User().m_KingdomActionData->GetEnemyData(enemyID)->AlreadyInterceptAttack());

    Skip(TimeSpan::FromSeconds(double(interception->RemainingSeconds() + 1)));
    EXPECT_TRUE(StepUntil([] { return !Own(KingdomActionType::Intercept)->IsOutgoing(); }));
    EXPECT_EQ(User().m_KingdomActionData->EnemyCount(), 0);
}

TEST_F(MapsTest, ClosingTheSetUpLeavesTheHeroesAsTheyWere)
{
    ShowKingdomOf("veteran");
    const auto strengths = []
    {
        std::vector<int64_t> points;
        for (const Ptr<TerritoryHeroData>& hero : Town().GetActionHeroDataList(false))
            points.insert(points.end(), {hero->GetCorpsAttackPoint(), hero->GetCorpsMovingPoint()});
        return points;
    };
    const std::vector<int64_t> before = strengths();
    for (const char* path : {"Land08", "KingdomLandInfoPopup/Convoy", "[Han Tie-qi]/Select", "[He Qu]/Select",
                             "KingdomActionPopup/CloseBtn"})
        Tap(path);
    Settle();
    EXPECT_EQ(strengths(), before);
}

TEST_F(MapsTest, AVillageThatIsWonCountsAsHisOwnAtOnce)
{
    ShowKingdomOf("veteran");
    const int villages = User().GetUserTerrKLandResourceVilCount();
    ASK(KingdomVilAbandon(Town().m_KingdomID, GLEnum::KingdomLandIndex(15), callBack));
    EXPECT_EQ(User().GetUserTerrKLandResourceVilCount(), villages - 1);
    Tap("Land18");
    Tap("KingdomLandInfoPopup/Attack");
    SetOut();
    Skip(TimeSpan::FromMinutes(10));
    EXPECT_TRUE(StepUntil([=] { return User().GetUserTerrKLandResourceVilCount() == villages; }));
}

TEST_F(MapsTest, AGuestIsSentBack)
{
    TurnGuestOut("Return");
}

TEST_F(MapsTest, AGuestLeavesWhetherHeIsSeizedOrEscapes)
{
    TurnGuestOut("Capture");
}

TEST_F(MapsTest, NobodyGivesOrdersToAnothersMarchOrLand)
{
    SignInAs("veteran");
    const int64_t enemyID = User().m_KingdomActionData->GetEnemyDataList().at(0)->m_ActionID;
    const int64_t ownID = Own(KingdomActionType::Attack)->m_ActionID;
    Server().WithLord(
        [&](const Seat& seat)
        {
            using namespace LocalServer;
            const auto diamonds = AmountOf(seat, Resource::Diamond);
            EXPECT_THROW(Play(seat, 1421, {{"ActionID", enemyID}}), BadRequest);
            EXPECT_EQ(Play(seat, 1424, {{"ActionID", enemyID}}).GetInt("InactivateResCode"), 1);
            EXPECT_EQ(
                Play(seat, 1480, {{"ActionID", enemyID}, {"HiredIDList", Json::List({})}}).GetInt("CaptureResCode"), 2);
            // One who is still on his way out can't be hurried home.
            for (const int64_t id : {enemyID, ownID})
                EXPECT_EQ(Play(seat, 1422, {{"ActionID", id}}).GetInt("ActionResCode"), 2);
            for (const Place place : {seat.holding.Place, seat.realm.Marches.at(enemyID).From})
                for (const int abandon : {1442, 1450, 1460})
                    EXPECT_EQ(Play(seat, abandon, {{"KingdomID", place.KingdomID}, {"KingdomLandID", place.LandID}})
                                  .GetInt("AbandonResCode"),
                              1);
            EXPECT_EQ(AmountOf(seat, Resource::Diamond), diamonds);
        });
}
} // namespace
