#include "Engine/Interface/DraggableCamera.h"
#include "Tests/Support/ControlsTest.h"

namespace
{
class DraggableCameraTest : public ControlsTest
{
protected:
    void Throw()
    {
        Down({0, 0});
        for (const float x : {20.f, 40.f, 60.f})
            MoveTo({x, 0});
        Up();
    }

    const Ref<SceneObject> m_Camera = Build(R"(
        <object name="Root">
          <object name="Map" layer="scene" panel="0">
            <camera name="Camera" shows="scene" size="180"> <draggable-camera bounds="Ground"/> </camera>
            <widget name="Ground" size="2000 400" touch="yes"/>
          </object>
          <object name="Display" panel="0"> <widget name="Button" at="500 0" touch="yes"/> </object>
        </object>)")
                                          ->Find("Map/Camera");
};

TEST_F(DraggableCameraTest, TheMapStaysUnderTheFingerWithinItsBoundsAndIgnoresDragsOfTheInterface)
{
    m_Player.Drag("Button", {-200, 0});
    EXPECT_THAT(m_Camera->Position(), IsAt(Vec2{0, 0}));
    m_Player.Drag("Ground", {-200, 300});
    m_Player.Wait(1);
    EXPECT_NEAR(m_Camera->Position().x, 100, 1) << "a finger that has rested throws nothing";
    EXPECT_EQ(m_Camera->Position().y, -20);
}

TEST_F(DraggableCameraTest, AThrownMapGlidesUntilItIsTouchedOrSentElsewhere)
{
    Throw();
    Step(6);
    EXPECT_LT(m_Camera->Position().x, -50);
    Down({0, 0});
    const Vec2 caught = m_Camera->Position();
    Up();
    Step(30);
    EXPECT_EQ(m_Camera->Position(), caught);

    Throw();
    m_Camera->Get<DraggableCamera>()->MoveTo({300, 0}, {.duration = 0.1f});
    Step(60);
    EXPECT_THAT(m_Camera->Position(), IsAt(Vec2{300, 0}));
}

TEST_F(DraggableCameraTest, AMapWhoseFirstStepCameAfterALongFrameIsThrownNoFurther)
{
    const auto moveTo = [](float x) { TheInput().FingerMove(Camera::ViewOf().WorldToScreen({x, 0})); };
    Down({0, 0});
    moveTo(150), App().Step(0.3f);
    moveTo(158), Step();
    const float held = m_Camera->Position().x;
    Up();
    m_Player.Wait(2);
    EXPECT_NEAR(m_Camera->Position().x, held - 45, 5);
}

TEST_F(DraggableCameraTest, ATapWhoseFingerSlipsThrowsNoMap)
{
    for (const int framesUntilUp : {0, 1})
    {
        m_Camera->SetX(0);
        Down({0, 0});
        TheInput().FingerMove(Camera::ViewOf().WorldToScreen({20, 0})), Step(framesUntilUp);
        Up();
        m_Player.Wait(1);
        EXPECT_NEAR(m_Camera->Position().x, -10, 0.1);
    }
}

TEST_F(DraggableCameraTest, AFlickThatIsOverWithinOneOrTwoLongFramesThrowsTheMapToo)
{
    const auto moveTo = [](float x) { TheInput().FingerMove(Camera::ViewOf().WorldToScreen({x, 0})); };
    for (const bool lastsTwoFrames : {false, true})
    {
        m_Camera->SetX(0);
        TheInput().FingerDown(Camera::ViewOf().WorldToScreen({0, 0})), moveTo(100);
        if (lastsTwoFrames)
            App().Step(0.2f);
        moveTo(200), TheInput().FingerUp(), App().Step(0.2f);
        m_Player.Wait(2);
        EXPECT_NEAR(m_Camera->Position().x, lastsTwoFrames ? -150 : -200, 5) << "100 of them under the finger";
    }
}
} // namespace
