#include "Tests/Support/ControlsTest.h"

namespace
{
class DragDropTest : public ControlsTest
{
protected:
    DragDropTest()
    {
        Build(R"(<object name="Popup" panel="0">
          <widget name="Bag" touch="yes"><drop-container/><widget name="Sword" at="5 5" size="40"><drag-item/></widget></widget>
          <object name="Hero" at="300 0"><drop-container content="Hand"/><widget name="Face" touch="yes"/><object name="Hand"/></object>
          <object name="Air" panel="20"><drag-root/></object>
        </object>)");
        m_Sword = m_Player.Find("Sword");
    }

    Ref<SceneObject> m_Sword;
};
} // namespace

TEST_F(DragDropTest, AnItemTravelsUnderTheRootAndLandsInAContainer)
{
    App().Device().screenWidth = 1920, App().Device().screenHeight = 1080;
    TheInput().FingerDown({960, 540}), TheInput().FingerMove({990, 525}), Step();
    EXPECT_EQ(m_Sword->Path(), "Popup/Air/Sword");
    EXPECT_THAT(m_Sword->WorldPosition(), IsAt(Vec2{25, -5}));
    MoveTo({300, 0}), Up();
    EXPECT_EQ(m_Sword->Path(), "Popup/Hero/Hand/Sword");

    m_Player.Drag("Sword", {-300, 0});
    EXPECT_EQ(m_Sword->Path(), "Popup/Bag/Sword");
}

TEST_F(DragDropTest, WithoutAContainerItGoesHome)
{
    const std::function<void()> endings[] = {
        [&] {
            MoveTo({0, 300}), Up();
        },
        [&] { TheInput().FingerLost(), Step(); },
        [&] { m_Sword->SetActive(false), Step(), m_Sword->SetActive(true), Up(); },
    };
    for (const auto& end : endings)
    {
        Down({0, 0}), MoveTo({300, 0});
        ASSERT_EQ(m_Sword->Path(), "Popup/Air/Sword");
        end();
        EXPECT_EQ(m_Sword->Path(), "Popup/Bag/Sword");
        EXPECT_THAT(m_Sword->Position(), IsAt(Vec2{5, 5}));
    }
}
