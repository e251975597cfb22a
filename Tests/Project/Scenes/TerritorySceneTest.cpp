#include "Project/Scenes/TerritoryScene/TerritoryScene.h"
#include "Engine/Device/TimeAway.h"
#include "Engine/Input/HitTest.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Turn.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/TerritoryScene/UI/TerritoryWeatherUI.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::BuildingType;
using GLEnum::SceneType;
using namespace testing;

namespace
{
class TerritorySceneTest : public SignedInTest
{
protected:
    static TerritoryData& Town() { return *Edit(CurrTerritory()); }
    static void Ask(BuildingAction action, BuildingType type)
    {
        TerritoryScene::Current()->OnBuildingAction(action, Town().GetLandData(type), {});
    }
    void ComeBack()
    {
        SceneMgr().CurrScene()->LaunchNextScene(SceneType::TerritoryScene, true);
        ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    }
};

TEST_F(TerritorySceneTest, AQuestionActsOnTheBuildingThatItNamed)
{
    SignInAs("settled");
    Ask(BuildingAction::Destroy, BuildingType::Temple);
    m_Player.Wait(1);
    Ask(BuildingAction::Destroy, BuildingType::Laboratory);
    m_Player.Wait(1);
    m_Player.Back();
    m_Player.Wait(1);
    EXPECT_THAT(m_Player.Read("MsgLabel"), HasSubstr("Tavern"));
    Tap("Btn00");
    m_Player.Wait(1);
    Tap("Btn00");
    EXPECT_TRUE(StepUntil([] { return !Town().HasBuilding(BuildingType::Temple); }));
    EXPECT_TRUE(Town().HasBuilding(BuildingType::Laboratory));
}

TEST_F(TerritorySceneTest, AListThatALostReplyLeftOpenOffersAnotherLandForTheNextBuilding)
{
    SignInAs("settled");
    Tap("Land08");
    Server().Spoil(HeaderIDs::START_CONST, Fault::Drop());
    Tap("[Trade Post]/Building");
    AnswerDialog();
    m_Player.Until("BuildingPopup/ProgressBar");
    Server().WithLord([](const LocalServer::Seat& seat) { seat.holding.SlotOf(BuildingType::Castle)->Level = 5; });
    Skip(TimeSpan::FromMinutes(1));
    ServerTest::Ask([](NetCallBack done) { Gateway().TerritoryInfoRefresh(done); });
    Tap("[Market]/Building");
    m_Player.UntilGone("BuildingPopup");
    m_Player.Until("Land09/BuildingPreviewUI");
}

TEST_F(TerritorySceneTest, TheLandsFollowARefreshAndWorkThatEndsDuringAPause)
{
    SignInAs("settled");
    Ask(BuildingAction::Build, BuildingType::Farm);
    m_Player.Until("Land10/ProgressBar");
    const Ptr<TerritoryHeroData> lord = Town().GetLordHero();
    ASSERT_EQ(ServerTest::Ask([](NetCallBack done) { Gateway().TerritoryInfoRefresh(done); })->ResCode, 0);
    EXPECT_EQ(Town().GetLordHero(), lord) << "a screen may hold his record";

    App().SetPaused(true);
    Skip(TimeSpan::FromMinutes(10));
    App().SetPaused(false);
    m_Player.UntilGone("Land10/UnderConstructionUI");
    EXPECT_TRUE(m_Player.Sees("Land10/BuildingSprite"));
    EXPECT_THAT(m_Player.Read("Land10/NameLabel"), EndsWith("4"));
}

// After a long pause, the game asks for the server's time and then checks the marches. It must check them even if the
// time has already been requested.
TEST_F(TerritorySceneTest, AReturnAfterALongPauseHasTheMarchesChecked)
{
    SignInAs("settled");
    WaitAnswered(1);
    Server().ForgetRequests();
    App().SetPaused(true);
    App().Single<TimeAway>().seconds = 3600;
    App().SetPaused(false);
    WaitAnswered(0.5f);
    EXPECT_FALSE(Server().Requests(HeaderIDs::KINGDOM_ACTION_CHECK).empty());
}

TEST_F(TerritorySceneTest, APopupThatWasAskedForOpensAtOneArrivalOnly)
{
    SignInAs("settled");
    Gl().SetTargetBuildingType(BuildingType::Laboratory);
    Gl().SetTargetTabIndex(1);
    ComeBack();
    m_Player.Until("CompletedBtn");
    ComeBack();
    m_Player.Wait(1);
    EXPECT_FALSE(m_Player.Sees("LaboratoryInfoPopup"));
    EXPECT_EQ(Camera::Of(Layer::Scene)->Size(), 320);
}

TEST_F(TerritorySceneTest, TheShieldsCountdownGivesWayToTheAdvanceAndEndsWithTheShield)
{
    SignInAs("settled");
    Town().CanGoingWorldCallBack.Raise();
    m_Player.Wait(3);
    EXPECT_THAT(m_Player.Read("TipItem"), HasSubstr("ready to leave"));
    Skip(TimeSpan::FromHours(47));
    m_Player.Wait(4);
    EXPECT_THAT(m_Player.Read("TipItem"), HasSubstr("protected for [00:59:"));
    Skip(TimeSpan::FromHours(1));
    Step(2);
    EXPECT_FALSE(m_Player.Sees("TipItem"));
}

TEST_F(TerritorySceneTest, TheInvitationToLeaveTheBeginnersCityStaysWhileItIsTrue)
{
    SignInAs("new");
    m_Player.Back();
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    Tap("RollBookPopup/OKBtn");
    const auto raiseMansion = [this](int level)
    {
        Server().WithLord(
            [=](const LocalServer::Seat& seat)
            {
                seat.holding.Shield = {};
                seat.holding.SlotOf(BuildingType::Castle)->Level = level;
            });
        ServerTest::Ask([](NetCallBack done) { Gateway().TerritoryInfoRefresh(done); });
    };
    const auto invite = [&]
    {
        raiseMansion(6);
        Town().CanGoingWorldCallBack.Raise();
        m_Player.Wait(8);
        EXPECT_THAT(m_Player.Read("TipItem"), HasSubstr("ready to leave"));
    };
    raiseMansion(1);
    ComeBack();
    invite();
    raiseMansion(5);
    m_Player.UntilGone("TipItem");
    invite();
    Tap("ButtonPanel/Guild");
    m_Player.Until("GuildListPopup");
    m_Player.Back();
    m_Player.UntilGone("TipItem");
}

TEST_F(TerritorySceneTest, TheTavernIsMarkedFromWhenRecruitsAreDueUntilTheyAreSeen)
{
    SignInAs("settled");
    const std::string tavern = NameOf(Town().GetLandData(BuildingType::Temple)->m_LandIndex);
    for (const bool hasLeft : {false, true})
    {
        m_Player.Until(tavern + "/PopInfoUI");
        if (hasLeft)
            ComeBack();
        EXPECT_TRUE(m_Player.Sees(tavern + "/PopInfoUI"));
        Tap(tavern);
        Tap("MenuItem01");
        m_Player.Until("HeroItemUI0");
        Tap("TempleInfoPopup/CloseBtn");
        m_Player.UntilGone("TempleInfoPopup");
        EXPECT_FALSE(m_Player.Sees(tavern + "/PopInfoUI"));
        Skip(TimeSpan::FromSeconds(double(Town().TempleHeroRemainingSeconds())));
    }
}

TEST_F(TerritorySceneTest, ALordWithoutASymbolFliesNoFlag)
{
    SignInAs("settled");
    EXPECT_TRUE(m_Player.Sees("FlagUI/UserNameLabel"));
    EditUser().ChangeUserSymbolData(-1, 101, 1, 1);
    EXPECT_FALSE(m_Player.Sees("FlagUI/UserNameLabel"));
}

// On a narrow screen, the buttons at its edges lie close to the outer lands. So this test tries several widths.
TEST_F(TerritorySceneTest, ATapOnANameMeansItsOwnBuilding)
{
    for (const int width : {1080, 1152, 1200, 1512, 1280})
    {
        SCOPED_TRACE(width);
        App().Device().screenWidth = width;
        Restart();
        SignInAs("veteran");
        m_Player.Wait(1);
        for (const ::Ref<SceneObject>& land : m_Player.Find("LandUI")->Children())
        {
            const ::Ref<TouchArea> name = View(land).Get<TouchArea>("NameBG");
            const Rect plate = name->Area();
            for (const float x : {0.1f, 0.5f, 0.9f})
            {
                const Vec2 place =
                    name->Node().World().Point({std::lerp(plate.min.x, plate.max.x, x), plate.Center().y});
                const ::Ref<TouchArea> hit = HitTest::AreaAt(Camera::ViewOf(Layer::Scene).WorldToScreen(place));
                ASSERT_TRUE(hit);
                EXPECT_TRUE(hit->Node().IsAtOrBelow(*land)) << land->Name() << " gives way to " << hit->Node().Path();
            }
        }
    }
    Tap("FlagUI/FlagSprite");
    m_Player.Expect("BuildingNameLabel", "Mansion");
    m_Player.Back();
    Tap("Land05/NameBG");
    m_Player.Expect("BuildingNameLabel", "Study Hall");
}

TEST_F(TerritorySceneTest, TheBuildingMenuGrowsAsAWhole)
{
    SignInAs("settled");
    const auto width = [this](const char* path)
    {
        SceneObject& object = *m_Player.Find(path);
        return object.World().Bounds(object.Get<Widget>()->LocalRect()).Size().x;
    };
    m_Player.Until("Land01");
    m_Player.Press("Land01");
    const float ring = width("BuildingPanel/RingSprite");
    EXPECT_LT(width("BuildingPanel/Hub"), ring) << "the disc under the ring stood out around it";
    m_Player.Until("MenuItem00");
    EXPECT_GT(width("BuildingPanel/RingSprite"), ring) << "the menu was open at once";
}

TEST_F(TerritorySceneTest, NeitherAMarkNorTheDisplayLiesOnAnothersWords)
{
    SignInAs("settled");
    const std::vector<::Ref<SceneObject>> lands = m_Player.Find("LandUI")->Children();
    for (const ::Ref<SceneObject>& land : lands)
        for (const ::Ref<SceneObject>& other : lands)
        {
            const Rect mark = View(land).Get<Sprite>("PopInfoUI")->WorldRect();
            const Rect plate = View(other).Get<Sprite>("NameBG")->WorldRect();
            EXPECT_TRUE(mark.Intersection(plate).IsEmpty()) << land->Name() << " marks " << other->Name();
        }

    // Drag the town as far as it goes.
    const Rect plate = Widget::WorldBounds(*m_Player.Find("UserNameBarUI"));
    m_Player.Drag("Land08", {-600, 400});
    m_Player.Wait(1);
    const CameraView town = Camera::ViewOf(Layer::Scene), display = Camera::ViewOf(Layer::Interface);
    const Rect tip = m_Player.Find("TipItem")->Get<Sprite>()->WorldRect();
    EXPECT_LE(display.ScreenToWorld(town.WorldToScreen(tip.max)).y, plate.min.y);
    for (const ::Ref<SceneObject>& land : lands)
        if (const ::Ref<SceneObject> name = View(land)["UserNameLabel"]; name->IsActive())
            EXPECT_EQ(name->Alpha(), 0) << "the tip lies there";
}

TEST_F(TerritorySceneTest, AFullTownWithItsDisplayTakesFewDrawCalls)
{
    SignInAs("veteran");
    m_Player.Wait(1);
    EXPECT_THAT(DrawCalls(), AllOf(Gt(10), Le(40)));
}

TEST(TerritoryWeatherTest, EachSeasonHasItsOwn)
{
    using enum GLEnum::EventSeasonType;
    const auto weather = TerritoryWeatherUI::WeatherOf;
    EXPECT_THAT(weather(Spring, 0.1f, false), ElementsAre("TerritoryRain"));
    EXPECT_THAT(weather(Spring, 0.11f, false), IsEmpty());
    EXPECT_THAT(weather(Summer, 0.3f, false), ElementsAre("TerritoryGodray", "TerritoryGodray2", "TerritoryRain"));
    EXPECT_THAT(weather(Summer, 0.2f, true), ElementsAre("TerritoryGodray", "TerritoryGodray2", "TerritoryFlare"));
    EXPECT_THAT(weather(Fall, 0, false), ElementsAre("TerritoryLeaf"));
    EXPECT_THAT(weather(Winter, 0.31f, false), IsEmpty());
    EXPECT_THAT(weather(Winter, 1, true), ElementsAre("TerritorySnow"));
    EXPECT_THAT(weather(Bonus, 0, false), ElementsAre("TerritoryBonus"));
}
} // namespace
