// Tests of cameras, of the bounds of widgets, and of anchors.
#include "Engine/Interface/Grid.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Camera.h"
#include "Tests/Support/AppTest.h"

namespace
{
struct LayoutTest : AppTest
{
    static void SetScreen(int width, int height)
    {
        App().Device().screenWidth = width;
        App().Device().screenHeight = height;
    }
};

MATCHER_P4(IsRect, x, y, width, height, "")
{
    *result_listener << arg.min.x << " " << arg.min.y << " " << arg.Width() << " " << arg.Height();
    return (arg.min - Vec2{float(x), float(y)}).Length() < 0.01f &&
           (arg.Size() - Vec2{float(width), float(height)}).Length() < 0.01f;
}
} // namespace

TEST_F(LayoutTest, TheViewKeepsItsRatioBetweenBars)
{
    const Ref<Camera> camera = Build("<camera name='C' at='100 0'/>")->Get<Camera>();
    SetScreen(1024, 768);
    EXPECT_THAT(camera->PixelRect(), IsRect(0, 42.67, 1024, 682.67));
    EXPECT_THAT(camera->WorldRect(), IsRect(-440, -360, 1080, 720));
    SetScreen(2400, 1080);
    EXPECT_THAT(camera->PixelRect(), IsRect(66, 0, 2268, 1080));
    EXPECT_LT((camera->View().ScreenToWorld({1230, 555}) - Vec2{120, 10}).Length(), 0.01f);
    EXPECT_LT((camera->View().WorldToScreen({120, 10}) - Vec2{1230, 555}).Length(), 0.01f);
    EXPECT_NEAR(camera->SizeToCover({2, 1}).y, 756, 0.01);
    EXPECT_EQ(camera->SizeToFit({2, 1}), (Vec2{1440, 720}));

    const Ref<SceneObject> ground = Build("<camera name='BG' shows='background' bars='no'/>");
    EXPECT_THAT(Camera::ViewOf(Layer::Background).pixels, IsRect(0, 0, 2400, 1080));
    EXPECT_EQ(Camera::Of(Layer::Interface), camera);
    Destroy(ground);
    EXPECT_FALSE(Camera::Of(Layer::Background));
}

TEST_F(LayoutTest, SizesAreWholeNumbers)
{
    const Ref<Sprite> sprite = Build("<sprite name='S' sprite='Plaque' scale='2' pivot='topleft'/>")->Get<Sprite>();
    EXPECT_THAT(sprite->LocalRect(), IsRect(0, -62, 180, 62));
    sprite->Stretch({5, 7});
    EXPECT_EQ(sprite->Size(), (Vec2{2, 4}));
    sprite->SetHeight(31);
    sprite->KeepRatio();
    EXPECT_EQ(sprite->Width(), 90);
    sprite->SetSpriteName("Nothing");
    sprite->SetNaturalSize();
    EXPECT_EQ(sprite->Size(), (Vec2{90, 31}));
    EXPECT_FALSE(sprite->IsVisible());
}

TEST_F(LayoutTest, BoundsCountTheUnseenButNotTheHidden)
{
    const Ref<SceneObject> list = Build(R"(<object name='List' at='10 0' scale='2'>
        <sprite name='Blank' size='20 20' alpha='0'/>
        <widget name='Spacer' size='10 10' at='0 -100' pivot='topleft'/>
        <widget name='Hidden' size='900 900' hidden='yes'/>
        <widget name='Off' size='900 900' enabled='no'/></object>)");
    EXPECT_THAT(Widget::LocalBounds(*list), IsRect(-10, -110, 20, 120));
    EXPECT_THAT(Widget::WorldBounds(*list), IsRect(-10, -220, 40, 240));

    // Some objects appear by growing from a scale of 0.
    list->SetScale(0);
    EXPECT_THAT(Widget::LocalBounds(*list), IsRect(-10, -110, 20, 120));
    EXPECT_THAT(Widget::BoundsIn(*list->Find("Spacer"), *list), IsRect(0, -110, 10, 10));

    DestroyAllChildren(list);
    EXPECT_THAT(Widget::WorldBounds(*list), IsRect(10, 0, 0, 0));
}

TEST(GridTest, HasAsManyColumnsAsFitAndFillsItsLastRow)
{
    const Grid grid{500, {120, 100}};
    EXPECT_EQ(grid.PlaceOf(0), (Vec2{70, -50}));
    EXPECT_EQ(grid.PlaceOf(7), (Vec2{430, -150}));
    EXPECT_EQ((Grid{100, {120, 100}}).PlaceOf(1), (Vec2{50, -150}));
}

TEST_F(LayoutTest, AnchorsFollowTheScreenAndGoAlongWithAPopup)
{
    const Ref<SceneObject> popup = Build(R"(<object name='Popup'>
        <anchor name='Anchor_TL'><object name='Offset' at='20 -20'><anchor name='Inner' side='bottom'/></object></anchor>
        <sprite name='BG' edges='view' inset='-50'/></object>)");
    EXPECT_EQ(popup->Find("Anchor_TL/Offset")->WorldPosition(), (Vec2{-620, 340}));
    EXPECT_EQ(popup->Find("Anchor_TL/Offset/Inner")->WorldPosition(), (Vec2{0, -360}));

    popup->SetY(-720);
    SetScreen(1440, 720);
    Step();
    popup->SetY(0);
    EXPECT_EQ(popup->Find("Anchor_TL")->WorldPosition(), (Vec2{-720, 360}));
    EXPECT_THAT(popup->Find<Widget>("BG")->WorldRect(), IsRect(-770, -410, 1540, 820));
}

TEST_F(LayoutTest, EdgesFollowTheirTarget)
{
    const Ref<SceneObject> frame = Build(R"(<widget name='Frame' size='200 100' pivot='bottomleft'>
        <widget name='Inside' edges='parent' inset='10' pivot='top' scale='2'/>
        <widget name='Corner' size='30 20' edges='parent' right='1 -5' top='1 0'/>
        <widget name='Once' edges='parent' inset='0' follow='no'/>
        <object name='Clip' panel='1' edges='Inside' inset='1'/>
        <object name='Pin' edges='parent' x='0.5 3'/></widget>)");
    frame->Get<Widget>()->SetSize(400, 200);
    Step();
    EXPECT_THAT(frame->Find<Widget>("Inside")->WorldRect(), IsRect(10, 10, 380, 180));
    EXPECT_THAT(frame->Find<Widget>("Corner")->WorldRect(), IsRect(365, 180, 30, 20));
    EXPECT_THAT(frame->Find<Widget>("Once")->WorldRect(), IsRect(0, 0, 200, 100));
    EXPECT_THAT(frame->Find<Panel>("Clip")->WorldClip().value(), IsRect(11, 11, 378, 178));
    EXPECT_EQ(frame->Find("Pin")->Position(), (Vec2{203, 0}));
}
