#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/DragDrop.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollBar.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Widget.h"
#include "Tests/Support/ControlsTest.h"

namespace
{
// A scroll view 400 units high, with contents 1,000 units high.
class ScrollViewTest : public ControlsTest
{
protected:
    ScrollViewTest()
    {
        Build(R"(<object name="Popup" panel="0">
          <widget name="Paper" size="900 600" touch="yes"/>
          <object name="List" panel="1" clip="600 400" scroll="vertical" scroll-bar="Bar">
            <widget name="Rows" pivot="top" size="300 1000"/>
            <widget name="Row" at="0 -200" size="300 100" button="yes"/>
          </object>
          <widget name="Bar" at="320 0" size="20 400" touch="yes"><scrollbar/><widget name="Thumb" size="20"/></widget>
        </object>)");
        m_View = m_Player.Find("List")->Get<ScrollView>();
        m_View->ResetPosition();
        m_View->OnDragEnd.Add([this](Vec2 overshoot) { m_Overshoot = overshoot; });
        m_Player.Find("Row")->Get<Button>()->Add([this](Ref<SceneObject>) { ++m_Clicks; });
    }

    void SetLength(int length) { m_Player.Find("Rows")->Get<Widget>()->SetHeight(length); }
    void Settle()
    {
        ASSERT_TRUE(StepUntil([&] { return !m_View->IsMoving(); }, 5));
    }

    Ref<ScrollView> m_View;
    Vec2 m_Overshoot;
    int m_Clicks = 0;
};
} // namespace

TEST_F(ScrollViewTest, ADragScrollsFromAButtonOrAGapAndIsNoClick)
{
    m_Player.Drag("Row", {0, 100});
    EXPECT_NEAR(m_View->Distance(), 100, 0.01);
    Down({250, 0}), MoveTo({250, 50}), Step(10), Up(), Settle();
    EXPECT_NEAR(m_View->Distance(), 150, 0.01);
    EXPECT_THAT(m_View->Node().Get<Panel>()->WorldClip()->Center(), IsAt(Vec2{})) << "the window stays";
    EXPECT_EQ(m_Clicks, 0);
    m_Player.Press("Row");
    EXPECT_EQ(m_Clicks, 1);

    Build(R"(<widget name="Cover" panel="10" size="2000" touch="yes"/>)");
    Down({0, 0}), MoveTo({0, 50}), Up(), TheInput().Wheel(-1), Step();
    EXPECT_NEAR(m_View->Distance(), 150, 0.01);
}

TEST_F(ScrollViewTest, ItGlidesIsCaughtAndSpringsBackWhileTheGameStandsStill)
{
    App().Time().SetScale(0);
    Down({0, -60}), MoveTo({0, -40}), MoveTo({0, -20}), Up(), Step(3);
    const float glided = m_View->Distance();
    EXPECT_GT(glided, 60);
    Tap(m_Player.Find("Row")->WorldPosition()), Step(10);
    EXPECT_EQ(m_View->Distance(), glided);
    EXPECT_EQ(m_Clicks, 0);

    m_View->SetAmount(1);
    m_Player.Drag("List", {0, 150});
    EXPECT_LT(m_Overshoot.y, -50);
    Settle();
    EXPECT_NEAR(m_View->Distance(), 600, 0.01);

    Down({0, 150}), MoveTo({0, 0}), MoveTo({0, -150}), Up(), Settle();
    EXPECT_NEAR(m_View->Distance(), 0, 0.01) << "thrown against the start";
}

TEST_F(ScrollViewTest, AThrowThatFallsIntoOneLongFrameGoesNoFurther)
{
    SetLength(10'000);
    const auto throwIn = [&](float frame)
    {
        m_View->SetAmount(0);
        TheInput().FingerDown(Camera::ViewOf().WorldToScreen({0, -60}));
        TheInput().FingerMove(Camera::ViewOf().WorldToScreen({0, 40}));
        TheInput().FingerUp();
        App().Step(frame), Settle();
        return m_View->Distance();
    };
    EXPECT_GT(throwIn(0.1f), 200);
    EXPECT_LT(throwIn(0.2f), 400);
    EXPECT_LT(throwIn(1), 150);
}

TEST_F(ScrollViewTest, ContentsThatShrinkOrFitStayInBounds)
{
    m_View->SetAmount(1);
    SetLength(700), m_View->KeepInBounds();
    EXPECT_NEAR(m_View->Distance(), 300, 0.01);
    SetLength(300), m_View->KeepInBounds();
    EXPECT_NEAR(m_View->Distance(), 0, 0.01);
    EXPECT_FALSE(m_Player.Find("Thumb")->IsActive());

    m_Player.Drag("List", {0, -80});
    EXPECT_LT(m_View->Distance(), -20);
    Settle();
    EXPECT_NEAR(m_View->Distance(), 0, 0.01);
    m_View->m_DragWhenFits = false;
    m_Player.Drag("List", {0, -80});
    EXPECT_NEAR(m_View->Distance(), 0, 0.01);
}

TEST_F(ScrollViewTest, ARowIsBroughtIntoTheMiddleAsFarAsTheBoundsAllow)
{
    for (const auto& [rows, row, distance] : {std::tuple{10, 7, 700}, {10, 9, 800}, {10, 0, 0}, {3, 2, 0}})
    {
        SetLength(rows * 120);
        m_View->ShowRow(row, 120);
        EXPECT_EQ(m_View->Distance(), distance) << row << " of " << rows;
    }
}

TEST_F(ScrollViewTest, BarAndWheelMoveIt)
{
    const Ref<ScrollBar> bar = m_View->Bar();
    int changes = 0;
    bar->OnChange.Add([&] { ++changes; });
    bar->SetValue(0.5f), bar->SetValue(0.5f), bar->SetValue(7);
    EXPECT_EQ(changes, 2);
    EXPECT_FLOAT_EQ(bar->Size(), 0.4f);
    EXPECT_EQ(m_Player.Find("Thumb")->Get<Widget>()->WorldRect(), (Rect{{310, -200}, {330, -40}}));

    Tap({320, 60});
    EXPECT_NEAR(m_View->Distance(), 150, 0.01);
    MoveTo({0, 0}), TheInput().Wheel(1), Step();
    EXPECT_NEAR(m_View->Distance(), 70, 0.01);
    TheInput().Wheel(5), Step();
    EXPECT_EQ(bar->Value(), 0);
}

TEST_F(ScrollViewTest, AThumbBesideTheRowsScrollsThemAndOnlyTheBarsThumbIsDragged)
{
    struct Case
    {
        Vec2 start;
        float distance;
    };
    // The scroll bar is 400 units high. Its thumb is 160 high, and starts at the top.
    const Case cases[] = {
        {{355, 0}, 50}, {{-355, 0}, 50}, {{320, 0}, 50}, {{320, 150}, 0},
        {{365, 0}, 0},  {{355, 210}, 0}, {{320, 60}, 0},
    };
    for (const Case& c : cases)
    {
        m_View->ResetPosition();
        Down(c.start), MoveTo(c.start + Vec2{0, 50}), Step(10), Up(), Settle();
        EXPECT_NEAR(m_View->Distance(), c.distance, 0.01) << c.start.x << " " << c.start.y;
    }
    Down({320, 50}), MoveTo({320, 26}), Up();
    EXPECT_NEAR(m_View->Distance(), 60, 0.01) << "the bar's thumb doesn't jump when it is taken";

    m_View->ResetPosition();
    Build(R"(<widget name="Map" panel="-5" layer="scene" size="2000" touch="yes"/>)");
    m_Player.Find("Paper")->SetActive(false);
    Down({355, 0}), MoveTo({355, 50}), Step(10), Up(), Settle();
    EXPECT_NEAR(m_View->Distance(), 0, 0.01) << "a drag of the map";
}

TEST_F(ScrollViewTest, ASliderInAListWaitsForTheWayOfTheFinger)
{
    const Ref<SceneObject> object = Build(R"(<widget name="Slider" panel="2" size="200 40" slider="yes" touch="yes">
        <widget name="Thumb" size="40" touch="yes"/></widget>)");
    object->SetParent(m_View->Node(), SceneObject::Keep::WorldPlace);
    const Ref<Slider> slider = object->Get<Slider>();
    for (const float x : {0.f, 60.f})
    {
        slider->SetValue(0.5f);
        m_View->ResetPosition();
        const float y = object->WorldPosition().y;
        Down({x, y}), MoveTo({x + 10, y + 50}), MoveTo({x + 40, y + 50}), Step(10), Up(), Settle();
        EXPECT_EQ(slider->Value(), 0.5f);
        EXPECT_NEAR(m_View->Distance(), 50, 0.01);

        Down({x, y + 50}), MoveTo({x + 20, y + 60}), MoveTo({x + 20, y + 90}), Step(10), Up(), Settle();
        EXPECT_FLOAT_EQ(slider->Value(), x == 0 ? 0.6f : 0.9f);
        EXPECT_NEAR(m_View->Distance(), 50, 0.01);
    }
    Tap({-50, object->WorldPosition().y});
    EXPECT_FLOAT_EQ(slider->Value(), 0.25f);
}

TEST_F(ScrollViewTest, ASidewaysListStartsAtTheLeft)
{
    const Ref<ScrollView> view = Build(R"(<object name="Strip" panel="5" clip="400 100" scroll="horizontal"
        scroll-padding="10"><widget name="Cards" size="1000 100"/></object>)")
                                     ->Get<ScrollView>();
    view->ResetPosition();
    m_Player.Drag("Strip", {-100, 30});
    EXPECT_THAT(m_Player.Find("Cards")->Get<Widget>()->WorldRect().min, IsAt(Vec2{-290, -50}));
}

TEST_F(ScrollViewTest, AStripInAListLeavesItWhatGoesUpAndDown)
{
    const Ref<SceneObject> strip = Build(R"(<object name="Strip" panel="2" clip="200 100" scroll="horizontal">
        <widget name="Cards" size="600 100" touch="yes"/></object>)");
    strip->SetParent(m_View->Node(), SceneObject::Keep::WorldPlace);
    strip->Get<ScrollView>()->ResetPosition();
    Down({0, 0}), MoveTo({10, 60}), MoveTo({90, 70}), Step(10), Up(), Settle();
    EXPECT_NEAR(m_View->Distance(), 70, 0.01);
    EXPECT_NEAR(strip->Get<ScrollView>()->Distance(), 0, 0.01);
    Down({0, 70}), MoveTo({-60, 80}), MoveTo({-70, 120}), Step(10), Up(), Settle();
    EXPECT_NEAR(m_View->Distance(), 70, 0.01);
    EXPECT_NEAR(strip->Get<ScrollView>()->Distance(), 70, 0.01);
    MoveTo({0, 70}), TheInput().Wheel(-1), Step();
    EXPECT_GT(m_View->Distance(), 70);
}

TEST_F(ScrollViewTest, APasserHandsOnWhatTheInnerViewCannotUse)
{
    const Ref<SceneObject> inner = Build(R"(<object name="Inner" panel="2" clip="200 100" scroll="vertical">
        <widget name="Text" size="200 150" touch="yes"><drag-passer outer="Popup/List"/></widget></object>)");
    inner->SetParent(m_View->Node(), SceneObject::Keep::WorldPlace);
    inner->Get<ScrollView>()->ResetPosition();
    m_Player.Drag("Text", {0, 250});
    EXPECT_NEAR(inner->Get<ScrollView>()->Distance(), 50, 0.01);
    EXPECT_NEAR(m_View->Distance(), 200, 0.01);
}

TEST_F(ScrollViewTest, AnItemInAListIsDraggedOnlyAsItsRestrictionSays)
{
    struct Case
    {
        DragRestriction restriction;
        Vec2 way;
        float hold;
        bool isCarried;
    };
    const Case cases[] = {
        {DragRestriction::None, {0, 40}, 0, true},
        {DragRestriction::Horizontal, {0, 40}, 0, false},
        {DragRestriction::Horizontal, {60, 40}, 0, true},
        {DragRestriction::Vertical, {60, 40}, 0, false},
        {DragRestriction::PressAndHold, {0, 40}, 0.2f, false},
        {DragRestriction::PressAndHold, {0, 40}, 0.4f, true},
    };
    const Ref<DragItem> item = m_Player.Find("Row")->Add<DragItem>([](DragItem& fresh) { fresh.m_HoldDelay = 0.3f; });
    for (const Case& c : cases)
    {
        m_View->ResetPosition();
        item->m_Restriction = c.restriction;
        Down({0, 0}), m_Player.Wait(c.hold), MoveTo(c.way), m_Player.Wait(0.5f);
        EXPECT_EQ(item->IsDragging(), c.isCarried) << &c - cases;
        EXPECT_NEAR(m_View->Distance(), c.isCarried ? 0 : 40, 0.01) << &c - cases;
        Up();
    }
    EXPECT_EQ(m_Clicks, 0);
}
