#include "Engine/Core/Format.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Spline.h"
#include "Engine/Interface/Sprite.h"
#include "LocalServer/Realm/Map.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/ArmyBases/ArmyBaseInfoPopup/ArmyBaseInfoPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseIntroPopup/ArmyBaseIntroPopup.h"
#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseRouteUI.h"
#include "Project/Scenes/MapScene.h"
#include "Tests/Support/SignedInTest.h"

using testing::ElementsAre, testing::HasSubstr, testing::SizeIs;
using enum GLEnum::KingdomActionType;
using GLEnum::SceneType;

namespace
{
class ArmyBaseMapTest : public SignedInTest
{
protected:
    static ArmyBaseData& Map() { return *Edit(User().m_ArmyBaseData); }
    static Ptr<ArmyBaseLandData> Base(int landID) { return Map().GetArmyBaseData(0, landID); }
    static std::string Tile(int landID, const char* part = "") { return Format("Land{0:D2}{1}", landID - 1, part); }

    void ShowMap(int landID = -1)
    {
        SignInAs("veteran");
        MapScene::Current()->GoToArmyBases(0, landID);
        ASSERT_TRUE(StepUntilScene(SceneType::ArmyBaseScene));
        Settle();
    }

    // The rings around the bases 1 to 12: 'Y' is yellow, 'B' blue, 'R' red, and '.' no ring.
    std::string Rings()
    {
        std::string colors;
        for (int landID = 1; landID <= 12; ++landID)
        {
            const Ref<Sprite> ring = m_Player.Find(Tile(landID, "/SelectionParent"))->Find<Sprite>("Ring");
            colors += ring ? ring->SpriteName().front() : '.';
        }
        return colors;
    }

    static void March(int64_t id, GLEnum::KingdomActionType type, int from, int to, int seconds, bool isEnemy = false)
    {
        const auto march = MakePtr<ActionData>();
        march->m_ActionID = id;
        march->m_ActionType = type;
        march->m_ActionFlag = GLEnum::KingdomActionFlag::Outgoing;
        march->m_IsEnemyData = isEnemy;
        march->m_StartLandData = Base(from);
        march->m_TargetLandData = Base(to);
        march->m_MasterHeroData = Base(1)->m_LordHeroData;
        march->m_StartTime = TimeMgr().ServerTime();
        march->m_ReqTime = seconds;
        KingdomActionData& all = *Edit(User().m_KingdomActionData);
        isEnemy ? all.AddEnemyData(march) : all.AddActionData(march);
    }

    std::vector<std::string> Markers()
    {
        User().ActionDataUpdatedCallBack.Raise();
        std::vector<std::string> markers;
        for (const Ref<SceneObject>& marker : m_Player.Find("RouteUI/Marches")->Children())
            markers.push_back(marker->Name() + " " + marker->Find<Label>("ActionUnit/Clock/TimeLabel")->Text());
        return markers;
    }
};

TEST_F(ArmyBaseMapTest, EveryRouteOfTheTableIsDrawnFromItsBaseToTheOther)
{
    ShowMap();
    const Ref<ArmyBaseRouteUI> routes = m_Player.Find("RouteUI")->Get<ArmyBaseRouteUI>();
    const auto distance = [&](Vec2 place, int landID)
    { return (m_Player.Find(Tile(landID))->Position() - place).Length(); };
    size_t count = 0;
    for (const Ptr<ArmyBaseLandData>& base : Map().GetArmyBaseDataList())
        for (const auto& row : DM::Inst().ManageData()->GetArmyBaseRouteDataList(0, base->LandID()))
            if (row->m_TargetWorldID == 0)
            {
                const std::optional<Spline> route = routes->GetSpineData(row->m_LandID, row->m_TargetLandID);
                ASSERT_TRUE(route) << row->TypeKey() << " to " << row->TargetTypeKey();
                EXPECT_LT(distance(route->At(0), row->m_LandID), 30);
                EXPECT_LT(distance(route->At(1), row->m_TargetLandID), 30);
                ++count;
            }
    EXPECT_EQ(count, 2 * m_Player.Find("RouteUI/Route")->ChildCount());
}

TEST_F(ArmyBaseMapTest, RingsShowWhatIsInReachAndTheNextSignInBeginsAtTheBase)
{
    ShowMap();
    EXPECT_EQ(Rings(), "BRRRRBRRRBBR") << "from a town, everything";

    HoldingSwitch::RequestSetCurrentArmyBase(Base(1)->m_TerritoryID);
    ASSERT_TRUE(StepUntil([] { return FadableScene::IsCovered(); }));
    ASSERT_TRUE(StepUntil([] { return !FadableScene::IsCovered(); }));
    EXPECT_EQ(Rings(), "YRRRRBR.....");

    Restart();
    SignInAs("veteran");
    m_Player.Until(Tile(1, "/Ring"));
    EXPECT_EQ(Rings(), "YRRRRBR.....");

    Edit(Base(9))->m_HeroInBaseFlag = true;
    Edit(Base(6))->m_GuildID = -1;
    Map().m_KingdomNotice = " \n";
    User().ArmyBaseInfoUpdatedCallBack.Raise();
    EXPECT_EQ(Rings(), "YRRRRRR.R...");
    EXPECT_FALSE(m_Player.Sees("NoticeUI"));
}

TEST_F(ArmyBaseMapTest, TheSoonestAttackOfEachBaseGetsAMarkerThatStaysWithItsMarch)
{
    ShowMap();
    March(901, BaseAttack, 1, 4, 50);
    March(902, BaseAttack, 1, 7, 40);
    March(903, BaseScouting, 1, 7, 20);
    March(904, BaseAttack, 2, 1, 45, true);
    March(905, BaseAttack, 3, 1, 35, true);
    March(906, BaseConvoy, 11, 6, 30, true);
    EXPECT_THAT(Markers(), ElementsAre("AttackUI 00:00:40", "EnemyAttackUI 00:00:35"));
    EXPECT_EQ(m_Player.Read(Tile(7, "/ActionUI")), "00:00:20");
    EXPECT_TRUE(m_Player.Find(Tile(6, "/ActionUI"))->IsActive()) << "a mate's delivery";
    EXPECT_FALSE(m_Player.Find(Tile(1, "/ActionUI"))->IsActive()) << "attacks are seen on their routes";
    EXPECT_FALSE(m_Player.Find("EnemyAttackUI/NaviLine")->Get<SplineLine>()->IsActive());

    const Ref<SceneObject> army = m_Player.Find("AttackUI/ActionUnit");
    const Vec2 start = army->Position();
    m_Player.Wait(10);
    EXPECT_NEAR(start.y - army->Position().y, (Base(1)->UIY() - Base(7)->UIY()) / 4.f, 5);
    EXPECT_EQ(m_Player.Read(Tile(7, "/ActionUI")), "00:00:10");
    EXPECT_EQ(m_Player.Read(Tile(6, "/ActionUI")), "00:00:30");

    March(907, BaseAttack, 1, 5, 9);
    EXPECT_THAT(Markers(), SizeIs(3));
    Edit(User().m_KingdomActionData)->UpdateActionData({901}, {});
    EXPECT_THAT(Markers(), ElementsAre("AttackUI 00:00:40"));
    EXPECT_FALSE(m_Player.Find(Tile(7, "/ActionUI"))->IsActive());
}

TEST_F(ArmyBaseMapTest, AFailedTurnLeavesNoTargetAndNoArrowLeadsNowhere)
{
    ShowMap(21);
    m_Player.Drag(Tile(21), {-400, 400});
    Server().Spoil(HeaderIDs::ARMY_BASE_ADDR_INFO,
                   Fault::Answer(Json::Object({{"ArmyBaseInfoResCode", ArmyBaseAddrInfoCBData::ADDRRES_FAIL}})));
    Tap("RArrowButtonUI");
    EXPECT_FALSE(AnswerDialog().empty());
    EXPECT_FALSE(Map().IsTargetLand());

    Map().m_RightWorldID = -1;
    m_Player.UntilGone("RArrowButtonUI");

    ASK(ArmyBaseAddrInfo(1, -1, callBack));
    EXPECT_EQ(m_Player.Read(Tile(1, "/GuildUI")), "Jade Banner") << "the next world is read behind this one";
}

TEST_F(ArmyBaseMapTest, AMapThatStaysOpenShowsThatABaseHasFallen)
{
    ShowMap();
    ASSERT_EQ(Rings()[1], 'R');
    const LocalServer::Place place{User().m_ArmyBaseData->KingdomID(), 2};
    Server().WithLord([&](const LocalServer::Seat& seat) { GiveUp(seat, *LandAt(seat, place).holding); });
    Skip(TimeSpan::FromMinutes(10));
    EXPECT_TRUE(StepUntil([] { return !Base(2)->IsGuild(); }));
}

TEST_F(ArmyBaseMapTest, AMapThatIsReadAnewDoesNotReplaceTheOneThatThePlayerHasTurnedTo)
{
    ShowMap(21);
    m_Player.Drag(Tile(21), {-400, 400});
    Server().ForgetRequests();
    Server().Spoil(HeaderIDs::ARMY_BASE_ADDR_INFO, Fault::Hold());
    Skip(TimeSpan::FromMinutes(10));
    ASSERT_TRUE(Arrived(HeaderIDs::ARMY_BASE_ADDR_INFO));
    Tap("RArrowButtonUI");
    ASSERT_TRUE(StepUntil([] { return Map().CurrBaseWorldID() == 1; }));
    Server().Release();
    WaitAnswered(1);
    EXPECT_EQ(Map().CurrBaseWorldID(), 1) << "its arrows lead on from there";
}

TEST_F(ArmyBaseMapTest, TheListOfHoldingsMovesTheMapThatIsShown)
{
    ShowMap(21);
    const Ref<SceneObject> tile = m_Player.Find(Tile(2));
    EXPECT_FALSE(m_Player.Sees(Tile(2, "/NameUI")));
    Tap("ButtonPanel/Territory");
    Tap("TerritoryListPopup/Btn02");
    Tap(Format("[{0}]/Map", Base(2)->LandName()));
    m_Player.UntilGone("TerritoryListPopup");
    m_Player.Until(Tile(2, "/NameUI"));
    EXPECT_TRUE(tile);
}

TEST_F(ArmyBaseMapTest, ThePolicyRoundsTheTaxAndBearsAnyLimits)
{
    SignInAs("settled");
    const auto world = MakePtr<WorldData>();
    ManageInfoData& limits = *Edit(DM::Inst().ManageData());
    limits.m_ArmyBaseTaxRateMinValue = 0.05f;
    limits.m_PeopleMindMaxValue = 0;
    world->m_BasePeopleMind = 7;
    for (const auto& [rate, highest, text, bar] :
         {std::tuple(0.1f, 0.3f, "(10/30)", 0.2f), {0.125f, 0.3f, "(12/30)", 0.28f}, {0.05f, 0.05f, "(5/5)", 1.f}})
    {
        world->m_BaseTaxRate = rate;
        limits.m_ArmyBaseTaxRateMaxValue = highest;
        Open<ArmyBaseInfoPopup>([&](auto& popup) { popup.m_WorldData = world; });
        EXPECT_EQ(m_Player.Read("Figure0/ValueLabel"), text);
        EXPECT_FLOAT_EQ(m_Player.Find("Figure0/ProgressUI")->Get<Slider>()->Value(), bar);
        EXPECT_EQ(m_Player.Find("Figure1/ProgressUI")->Get<Slider>()->Value(), 0);
        Tap("ArmyBaseInfoPopup/CloseBtn");
        m_Player.UntilGone("ArmyBaseInfoPopup");
    }

    Open<ArmyBaseIntroPopup>([&](auto& popup) { popup.m_WorldData = world; });
    EXPECT_EQ(m_Player.Read("ArmyBaseIntroPopup/Lord"), "Lord : None");
    EXPECT_EQ(m_Player.Read("ArmyBaseIntroPopup/Tax"), "Tax Rate : -");
    EXPECT_THAT(m_Player.Read("ArmyBaseIntroPopup/Notice"), HasSubstr("Yellow Turbans"));
}
} // namespace
