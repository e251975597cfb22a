#include "Engine/Interface/Particles.h"
#include "Project/ETC/SimpleLogic/MapPanning.h"
#include "Project/ETC/SimpleLogic/SelfDestructUI.h"
#include "Project/ETC/SimpleLogic/UILabelOpenURLOnClickExtend.h"
#include "Tests/Support/ControlsTest.h"
#include "Tests/Support/ScriptedServices.h"

using SimpleLogicTest = ControlsTest;

TEST_F(SimpleLogicTest, ObjectsGoWhenTheirTimeIsUpOrTheirParticlesHaveDied)
{
    const Ref<SceneObject> root = Build(R"(<object name="Root">
        <object name="Timed"><self-destruct time="0.8"/></object>
        <object name="Waiting"><self-destruct/></object>
        <particles name="Burst" burst="3" duration="0.1" life="0.2">
          <auto-destruct/>
          <particles name="Smoke" burst="1" duration="0.1" life="0.7"/>
        </particles>
        <particles name="Kept" burst="3" duration="0.1" life="0.2"><auto-destruct only-deactivate="yes"/></particles>
        <object name="Bare"><auto-destruct/></object>
      </object>)");
    App().StepFor(0.6f);
    EXPECT_TRUE(root->Find("Timed") && root->Find("Burst"));
    EXPECT_FALSE(root->Find("Kept")->IsActive());
    root->Find("Kept")->SetActive(true);
    App().StepFor(0.6f);
    EXPECT_FALSE(root->Find("Timed") || root->Find("Burst") || root->Find("Kept")->IsActive());
    EXPECT_TRUE(root->Find("Bare"));

    root->Find<SelfDestructUI>("Waiting")->SetSelfDestructUI(2);
    App().StepFor(2.1f);
    EXPECT_FALSE(root->Find("Waiting"));
}

TEST_F(SimpleLogicTest, ParticlesCanIgnoreTheGamesPace)
{
    for (const auto& [scale, inPause, always] :
         {std::tuple{0.f, 100, 100}, {0.01f, 1, 100}, {0.5f, 50, 100}, {2.f, 200, 100}})
    {
        App().Time().SetScale(scale);
        const Ref<SceneObject> root = Build(R"(<object name="Root">
            <particles-in-pause of="InPause"/>
            <particles name="InPause" rate="100" duration="9" life="9"/>
            <particles name="Always" rate="100" duration="9" life="9"><particles-in-real-time/></particles>
          </object>)");
        App().StepFor(1);
        EXPECT_NEAR(root->Find<Particles>("InPause")->Count(), inPause, 4) << scale;
        EXPECT_NEAR(root->Find<Particles>("Always")->Count(), always, 4) << scale;
    }
}

TEST_F(SimpleLogicTest, ParticlesKeepTheirPlaceInTheOrderOfDrawing)
{
    const Ref<SceneObject> root = Build(R"(<object name="Root">
        <widget name="Card" depth="5"/>
        <object name="Glow"><render-beside target="Card" type="back"/><particles name="Sparks"/></object>
        <particles name="Dust"><render-beside target="Card"/></particles>
        <particles name="Top"><render-queue/></particles>
        <object name="Bare"><render-queue/><render-beside/></object>
      </object>)");
    Step();
    root->Find<Widget>("Card")->SetDepth(40);
    Step();
    for (const auto& [path, depth] : {std::pair{"Glow/Sparks", 39}, {"Dust", 41}, {"Top", 200}})
        EXPECT_EQ(root->Find<Widget>(path)->Depth(), depth) << path;
}

TEST_F(SimpleLogicTest, ALabelOpensTheLinkUnderTheFingerOnlyWhenItMay)
{
    ScriptedLinks& links = InstallService<ScriptedLinks>();
    const Ref<SceneObject> label =
        Build(R"(<label name="Mail" pivot="left" text="[url=https://jade.example]Read this[/url], and more of the same">
                   <label-links/>
                 </label>)");
    Step();
    Tap({20, 0});
    label->Get<UILabelOpenURLOnClickExtend>()->m_CanOpen = true;
    Tap({250, 0});
    EXPECT_THAT(links.calls, testing::IsEmpty());
    Tap({20, 0});
    EXPECT_THAT(links.calls, testing::ElementsAre("https://jade.example"));
}

TEST_F(SimpleLogicTest, AMapFitsItsGroundFollowsTheFingerAndGlidesOn)
{
    const Ref<SceneObject> map = Build(R"(<object name="Root"><object name="Map" layer="scene" panel="0">
        <camera name="Camera" shows="scene" size="400"/>
        <widget name="Ground" size="1200 600" touch="yes"><map-panning camera="Camera" background="Ground"/></widget>
      </object></object>)")
                                     ->Find("Map");
    Step();
    const Ref<SceneObject> camera = map->Find("Camera");
    const Ref<MapPanning> panning = map->Find<MapPanning>("Ground");
    const auto place = [&] { return camera->Position(); };
    EXPECT_FLOAT_EQ(camera->Get<Camera>()->Size(), 300);
    panning->DoPanning({-48, 0});
    EXPECT_THAT(place(), IsAt(Vec2{40, 0}));
    panning->DoPanning({148, 0});
    EXPECT_THAT(place(), IsAt(Vec2{-66.67f, 0})) << "the ground ends here";

    map->Find<Widget>("Ground")->SetSize({1200, 900});
    const auto moved = [&](const std::function<void()>& act)
    {
        const Vec2 from = place();
        act();
        App().StepFor(1);
        return place() - from;
    };
    EXPECT_EQ(moved([&] { panning->StartFadeAnim({0.5f, 0.9f}); }), Vec2());
    EXPECT_LT(moved([&] { panning->StartFadeAnim({0, 1.5f}); }).y, -10);

    Down({0, 0});
    MoveTo({-30, 0});
    const Vec2 atRelease = place();
    Up();
    Step(6);
    EXPECT_GT(place().x, atRelease.x + 30);
    Down({0, 0});
    EXPECT_EQ(moved([] {}), Vec2()) << "a touch stops it";
    Up();

    App().Time().SetScale(0);
    EXPECT_EQ(moved([&] { panning->DoPanning({20, 0}); }), Vec2());
    panning->m_Clock = Clock::Real;
    EXPECT_LT(moved([&] { panning->DoPanning({20, 0}); }).x, -10);
}
