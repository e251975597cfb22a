#include "Engine/Interface/Spline.h"

#include "Engine/Draw/ImageTarget.h"
#include "Engine/Interface/Stage.h"
#include "Tests/Support/AppTest.h"

namespace
{
using SplineTest = AppTest;

MATCHER_P(IsAt, place, "")
{
    *result_listener << arg.x << ", " << arg.y;
    return (arg - place).Length() < 0.5f;
}

TEST_F(SplineTest, ACurvePassesItsPointsAndIsMeasuredByLengthInBothDirections)
{
    const Spline arch({{0, 0}, {100, 80}, {200, 0}});
    EXPECT_THAT(arch.At(0.5f), IsAt(Vec2{100, 80}));
    EXPECT_GT(arch.At(0.4f).y, 70) << "it is round at the top";
    EXPECT_THAT(arch.At(-1), IsAt(Vec2{0, 0}));
    EXPECT_THAT(arch.At(2), IsAt(Vec2{200, 0}));
    EXPECT_THAT(arch.Reversed().At(0.3f), IsAt(arch.At(0.7f)));

    const Spline uneven({{0, 0}, {100, 0}, {400, 0}});
    EXPECT_THAT(uneven.At(0.5f), IsAt(Vec2{200, 0}));
    EXPECT_THAT(Spline({{7, 7}, {7, 7}}).Reversed().At(0.5f), IsAt(Vec2{7, 7}));
}

TEST_F(SplineTest, AFollowerTravelsEvenlyAndStaysAtTheEnd)
{
    const Ref<SceneObject> army = Build("<object name='Army'/>");
    const Ref<SplineFollower> follower = army->Add<SplineFollower>();
    const Spline road({{0, 0}, {300, 0}});
    Step();
    follower->Follow(road, 60);
    App().StepFor(12);
    EXPECT_THAT(army->Position(), IsAt(Vec2{60, 0}));
    App().StepFor(55);
    EXPECT_THAT(army->Position(), IsAt(Vec2{300, 0}));

    follower->Follow(road.Reversed(), 0);
    EXPECT_THAT(army->Position(), IsAt(Vec2{0, 0}));
}

TEST_F(SplineTest, ALineIsDrawnInItsBandsAndShortensAtItsStart)
{
    App().Device().screenWidth = 160;
    App().Device().screenHeight = 90;
    Build("<camera name='Camera' size='45'/>");
    const Ref<SplineLine> line =
        Build("<object name='Map' panel='0'>"
              "  <spline-line name='Line' sprite='White' size='10 8' points='0 -41  0 40'/></object>")
            ->Find<SplineLine>("Line");
    // How each of the eight links is drawn, from the lowest up: '#' is white, '+' is grey, '.' is not drawn.
    const auto links = []
    {
        ImageTarget target;
        Stage::Current().Refresh();
        Stage::Current().Draw(target);
        std::string seen;
        for (int y = 80; y > 5; y -= 10)
        {
            const int light = target.Result().At(80, y).r;
            seen += light > 200 ? '#' : light > 60 ? '+' : '.';
        }
        return seen;
    };
    Step();
    EXPECT_EQ(links(), "########");
    line->SetBands({{0.25f, 1}, {0.5f, 0.5f}});
    EXPECT_EQ(links(), "##++####");
    line->SetBands({});
    line->SetFrom(0.6f);
    EXPECT_EQ(links(), ".....###");
}
} // namespace
