#include "Project/Popup/List/CellsInSight.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Popup/Common/View.h"
#include "Tests/Support/GameTest.h"

using testing::ElementsAre;

namespace
{
// Cells of 100 x 100 units in a view of 500 x 300.
struct CellsInSightTest : GameTest
{
    void SetUp() override
    {
        m_Panel = Build(R"(<object name="Panel" panel="0" clip="250 -150 500 300" scroll="vertical">
                             <object name="Cells"><widget name="Cell" size="100 100" at="50 -50" hidden="yes"/></object>
                           </object>)");
        m_View = m_Panel->Get<ScrollView>();
    }

    void Fill(size_t count, Vec2 step, size_t perLine)
    {
        m_Made.clear();
        View(m_Panel).RepeatInSight(
            "Cell", count, step, [this](View, size_t index) { m_Made.push_back(index); }, perLine);
    }

    Ref<SceneObject> m_Panel;
    Ref<ScrollView> m_View;
    std::vector<size_t> m_Made;
};

TEST_F(CellsInSightTest, ALongGridIsAsHighAsAllItsCellsAndMakesThoseThatAreSeen)
{
    Fill(10'000, {100, -100}, 5);
    EXPECT_THAT(m_Made, testing::SizeIs(testing::Lt(30)));
    EXPECT_THAT(m_Made, testing::IsSupersetOf({0, 14, 9'999}));
    m_View->ResetPosition();

    m_View->MoveBy({0, 100'000});
    Step();
    EXPECT_THAT(m_Made, testing::SizeIs(testing::Lt(60)));
    EXPECT_THAT(m_Made, testing::IsSupersetOf({5'000, 5'014}));
    EXPECT_EQ(m_Panel->Find("Cells/Cell5007")->Position(), (Vec2{250, -100'150}));
    m_View->SetAmount(1);
    EXPECT_EQ(m_View->Distance(), 200'000 - 300);

    // Show only six cells while the view is scrolled down. The old cells must be gone.
    Fill(6, {100, -100}, 5);
    m_View->KeepInBounds();
    Step();
    EXPECT_THAT(m_Made, ElementsAre(0, 5, 1, 2, 3, 4));
    EXPECT_EQ(m_Panel->Find("Cells")->ChildCount(), 7u);
}

TEST_F(CellsInSightTest, AStripFollowsAWindowThatGrows)
{
    m_View->m_Axis = ScrollAxis::Horizontal;
    m_Panel->Find("Cells")->SetScale(0.5f);
    Fill(100, {100, 0}, 0);
    EXPECT_EQ(m_Made.size(), 12u);
    m_Panel->Get<Panel>()->SetClip({500, -150}, {1000, 300});
    Step();
    EXPECT_EQ(m_Made.size(), 22u);
}
} // namespace
