#include "Engine/Interface/Tweens.h"
#include "Tests/Support/AppTest.h"

namespace
{
class TweenTest : public AppTest
{
protected:
    void Ended() { ++m_Ends; }

    Ref<SceneObject> m_Object = App().Root().CreateChild("Thing");
    int m_Ends = 0;
};

class Curtain : public Component
{
public:
    Curtain() { PUBLISH(OnFallen); }
    void OnFallen() { Destroy(Node()); }
};
} // namespace

TEST_F(TweenTest, TemplatesDescribeTheWay)
{
    struct Case
    {
        std::string attributes;
        float seconds, x;
    };
    const Case cases[] = {
        {R"(from="0")", 0.25f, 25},
        {"", 0.5f, 60},
        {R"(from="0" ease="in")", 0.5f, 29.289f},
        {R"(from="0" ease="out")", 0.5f, 70.711f},
        {R"(from="0" ease="inout")", 0.25f, 14.645f},
        {R"(from="0" delay="0.5")", 0.4f, 20},
        {R"(from="0" delay="0.5")", 0.75f, 25},
        {R"(from="0" duration="0")", 0, 100},
        {R"(from="0")", 3, 100},
        {R"(from="0" repeat="loop")", 2.25f, 25},
        {R"(from="0" repeat="pingpong")", 1.25f, 75},
        {R"(from="0" clock="game")", 0.5f, 25},
        {R"(from="0" enabled="no")", 0.5f, 20},
        {R"(from="0" keys="0 0  0.5 1.5  1 1")", 0.25f, 75},
        {R"(from="0" keys="0 0  0.5 1.5  1 1" smooth="yes")", 0.25f, 68.75f},
        {R"(from="0" keys="0 0  0.5 1.5  1 0")", 2, 0},
    };
    App().Time().SetScale(0.5f);
    for (const Case& c : cases)
    {
        const Ref<SceneObject> object =
            Build(R"(<object name="A" at="20 0"><tween-position to="100" )" + c.attributes + "/></object>");
        App().Step(c.seconds);
        EXPECT_NEAR(object->Position().x, c.x, 0.01) << c.attributes;
    }
}

TEST_F(TweenTest, EachKindWritesItsValue)
{
    const Ref<SceneObject> object = Build(R"(<object name="A">
        <tween-scale to="3 5"/><tween-rotation to="90"/><tween-alpha from="0" to="0.5"/></object>)");
    App().Step(0.5f);
    EXPECT_EQ(object->Scale(), (Vec2{2, 3}));
    EXPECT_EQ(object->Angles().z, 45);
    EXPECT_EQ(object->Alpha(), 0.25f);
}

TEST_F(TweenTest, OneHandsOverToTheNext)
{
    AddTween<TweenScale>(m_Object, Vec2{0, 0}, {1.2f, 1.2f}, {.duration = 0.25f}, [this] { Ended(); });
    AddTween<TweenScale>(m_Object, Vec2{1.2f, 1.2f}, {1, 1}, {.duration = 1 / 12.f, .delay = 0.25f});
    Step(6);
    EXPECT_NEAR(m_Object->Scale().x, 0.48f, 1e-4);
    Step(9);
    EXPECT_EQ(m_Ends, 1);
    Step(5);
    EXPECT_EQ(m_Object->Scale().x, 1);
    m_Object->SetScale(7), Step(5);
    EXPECT_EQ(m_Object->Scale().x, 7);
    EXPECT_EQ(m_Ends, 1);
}

TEST_F(TweenTest, MadeInAFrameItShowsItsStartAndStandsStillWhileHidden)
{
    App().Post([this] { AddTween<TweenAlpha>(m_Object, 0.f, 1, {}); });
    App().Step(0.3f);
    EXPECT_EQ(m_Object->Alpha(), 0);
    m_Object->SetActive(false), App().Step(0.3f), m_Object->SetActive(true), App().Step(0.5f);
    EXPECT_EQ(m_Object->Alpha(), 0.5f);
    RemoveTweens<TweenScale>(m_Object), App().Step(0.25f);
    RemoveTweensBelow<TweenAlpha>(App().Root()), App().Step(0.25f);
    EXPECT_EQ(m_Object->Alpha(), 0.75f);
}

TEST_F(TweenTest, ItPlaysBackwardsWithoutTheDelayAndEndsAtEitherEnd)
{
    const Ref<TweenAlpha> tween = AddTween<TweenAlpha>(m_Object, 0.f, 1, {.delay = 1}, [this] { Ended(); });
    App().Step(2.5f);
    tween->PlayBackward(), App().Step(0.25f);
    EXPECT_EQ(m_Object->Alpha(), 0.75f);
    App().Step(1);
    EXPECT_EQ(m_Ends, 2);
    tween->PlayForward(), App().Step(0.5f);
    EXPECT_EQ(m_Object->Alpha(), 0.5f);
    tween->Rewind(), App().Step(0.5f);
    EXPECT_EQ(m_Object->Alpha(), 0);
}

TEST_F(TweenTest, ItsEndHandlerMayDestroyIt)
{
    const Ref<SceneObject> curtain = Build(R"(<object name="A"><object name="B">
        <tween-alpha to="0" duration="0.3" end="OnFallen"/></object></object>)");
    curtain->Add<Curtain>();
    Step(17);
    EXPECT_TRUE(curtain);
    Step();
    EXPECT_FALSE(curtain);
}
