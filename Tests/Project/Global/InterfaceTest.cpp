#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/DraggableCamera.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Particles.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Scenes/FadableScene.h"
#include "Project/Scenes/ScreenEffectScene/ScreenEffectScene.h"
#include "Tests/Support/GameTest.h"

using testing::ElementsAre;

namespace
{
struct InterfaceTest : GameTest
{
    std::vector<Color> Screen()
    {
        Step();
        Stage::Current().Draw(m_Target);
        return m_Target.Result().pixels;
    }

    ImageTarget m_Target;
};
} // namespace

TEST_F(InterfaceTest, KeepsItsRatioBetweenBars)
{
    const struct
    {
        int width, height;
        Vec2 corner;
        float viewWidth;
    } cases[] = {{1024, 768, {0, 42.67f}, 1080}, {2400, 1080, {66, 0}, 1512}, {1920, 1080, {0, 0}, 1280}};
    for (const auto& [width, height, corner, viewWidth] : cases)
    {
        App().Device().screenWidth = width;
        App().Device().screenHeight = height;
        Restart();
        EXPECT_LT((Gl().UICamera().PixelRect().min - corner).Length(), 0.01) << width;
        EXPECT_NEAR(Gl().UICameraScreenSize().x, viewWidth, 0.01);
        EXPECT_NEAR(GL::GetMaxCamSize(viewWidth), 360, 0.01);
    }
}

TEST_F(InterfaceTest, StretchingTakesTheTouchAreaAlong)
{
    const Ref<SceneObject> object = Build(R"(<widget name="W" size="400 100" pivot="topleft" scale="2" touch="yes"/>)");
    Widget& widget = *object->Get<Widget>();
    Gl().StretchToFit(widget);
    EXPECT_EQ(widget.Size(), (Vec2{640, 160}));
    Gl().StretchToFill(widget, 20);
    EXPECT_EQ(widget.Size(), (Vec2{1450, 360}));

    GL::StretchUIWidget(widget, Vec2{5, 7}, true);
    EXPECT_EQ(widget.Size(), (Vec2{2, 4}));
    EXPECT_EQ(object->Get<TouchArea>()->Area(), Rect::Around({5, -6}, {10, 12}));
    GL::StretchUIWidget(widget, 100);
    EXPECT_EQ(widget.Size(), (Vec2{50, 4}));
}

TEST_F(InterfaceTest, AMapCameraStopsAtTheMapsEdge)
{
    const Ref<SceneObject> scene = Build(R"(
        <object name="Scene">
          <camera name="Camera" shows="scene" size="320"/>
          <widget name="Map" size="2000 2000"/>
          <object name="East" at="800 0"/>
          <object name="West" at="-600 200"/>
        </object>)");
    const Ref<SceneObject> cameraObj = scene->Find("Camera");
    Camera& camera = *cameraObj->Get<Camera>();
    GL::MoveDraggableCamera(camera, scene->Find("East"), {.duration = 1});
    EXPECT_EQ(cameraObj->Position().x, 800) << "no bounds: a jump";

    cameraObj->Get<DraggableCamera>()->m_BoundsRoot = scene->Find("Map");
    EXPECT_NEAR(FadableScene::GetTargetPos(scene->Find("East"), cameraObj, 200).x, 644.4, 0.1);
    GL::MoveDraggableCamera(camera, Vec2{-5000, 0}, {.duration = 5});
    App().StepFor(1);
    GL::MoveDraggableCamera(camera, scene->Find("East"), {.duration = 0.6f, .delay = 0.2f});
    App().StepFor(1);
    EXPECT_NEAR(cameraObj->Position().x, 431.1, 0.1);

    GL::MoveDraggableCamera(camera, {scene->Find("East"), scene->Find("West")}, {});
    Step(2);
    EXPECT_EQ(cameraObj->Position(), (Vec2{100, 100}));
}

TEST_F(InterfaceTest, RemovingARowClosesTheGap)
{
    const Ref<SceneObject> list = Build(R"(
        <object name="List">
          <object name="A"/>
          <object name="B" at="0 -100"><widget name="BG" size="300 50" scale="1 2" touch="yes"/></object>
          <object name="C" at="7 -200"/>
        </object>)");
    GL::DestroyListItemObject(list->Find("A"));
    EXPECT_EQ(list->ChildCount(), 3u) << "a row without a height";
    GL::DestroyListItemObject(list->Find("B"));
    EXPECT_FALSE(list->Find("B"));
    EXPECT_EQ(list->Find("A")->Position().y, 0);
    EXPECT_EQ(list->Find("C")->Position(), (Vec2{7, -100}));
}

TEST_F(InterfaceTest, ATapSparklesAndAnyTouchClearsTheTips)
{
    Build(R"(<widget name="Spot" at="200 -100" size="300 300" touch="yes"/>)");
    const Ref<SceneObject> tips = ScreenEffectMgr().InfoParent();
    const auto sparks = [&] { return tips->Parent()->AllBelow<Particles>(); };

    Ref<SceneObject> tip = tips->CreateChild("Tip");
    m_Player.Press("Spot");
    EXPECT_FALSE(tip);
    ASSERT_EQ(sparks().size(), 1u);
    EXPECT_LT((sparks()[0]->Node().WorldPosition() - Vec2{200, -100}).Length(), 1);
    App().StepFor(1);

    tip = tips->CreateChild("Tip");
    m_Player.Drag("Spot", {50, 0});
    EXPECT_FALSE(tip);
    DM::Inst().ConfigData().TouchEffectOn.Set(false);
    m_Player.Press("Spot");
    EXPECT_THAT(sparks(), testing::IsEmpty());
}

TEST_F(InterfaceTest, BuiltInArtFallsBackOrIsNone)
{
    for (const GLEnum::MessageImageType type : MembersOf<GLEnum::MessageImageType>())
        EXPECT_EQ(bool(GL::LoadMessageImageTexture(type)), type != GLEnum::MessageImageType::None) << NameOf(type);
    EXPECT_FALSE(GL::LoadMessageImageTexture(GLEnum::MessageImageType(29)));
    for (int grade = 0; grade <= 8; ++grade)
        EXPECT_EQ(bool(GL::LoadResMgrHeroGradeGuideTexture(grade)), grade >= 1 && grade <= 7) << grade;
    EXPECT_TRUE(GL::LoadStartBGTexture(5));
    EXPECT_TRUE(GL::LoadStartDecoTexture(1));
    EXPECT_TRUE(GL::LoadStartIntroTexture()) << "in no chosen language";
}

TEST_F(InterfaceTest, EachSharedWidgetHasItsTemplate)
{
    const Ref<SceneObject> parent = Build(R"(<object name="Parent"/>)");
    for (const auto load : {GL::LoadCommonBuildingStateUI,
                            GL::LoadCommonBuildingInfoUI,
                            GL::LoadCommonBuildingProfileUI,
                            GL::LoadCommonArmUnitProfileUI,
                            GL::LoadCommonHeroProfileUI,
                            GL::LoadCommonHeroWithUnitUI,
                            GL::LoadCommonHeroCollectionUI,
                            GL::LoadCommonMiniHeroProfileUI,
                            GL::LoadCommonMini2HeroProfileUI,
                            GL::LoadCommonBuildingHeroProfileUI,
                            GL::LoadCommonTechProfileUI,
                            GL::LoadCommonLandProfileUI,
                            GL::LoadCommonLandWithLoadProfileUI,
                            GL::LoadCommonQuestProfileUI,
                            GL::LoadCommonShopItemProfileUI,
                            GL::LoadCommonBoardProfileUI,
                            GL::LoadCommonDiplomacyUI,
                            GL::LoadCommonTransparentUI,
                            GL::LoadCommonGuildMarkUI,
                            GL::LoadCommonGuildInfoUI,
                            GL::LoadCommonGuildBuildingProfileUI,
                            GL::LoadCommonEventProfileUI,
                            GL::LoadCommonItemSlotUI,
                            GL::LoadCommonItemUI,
                            GL::LoadCommonRewardItemUI,
                            GL::LoadCommonCorpsHeroUI,
                            GL::LoadCommonCorpsSlotUI,
                            GL::LoadCommonUserSymbolUI,
                            GL::LoadCommonSkillSlotUI,
                            GL::LoadCommonArmyBaseProfileUI,
                            GL::LoadCommonTipUI,
                            GL::LoadShopItemUI})
        EXPECT_TRUE(load(parent)) << "after " << parent->Children().back()->Name();
    for (const bool isShrine : {false, true})
        EXPECT_TRUE(GL::LoadCommonCorpsProfileUI(parent, isShrine)) << isShrine;
}

TEST_F(InterfaceTest, TitlesTakeTheFontOfTheSavedLanguage)
{
    Gl().GameUIRootObj();
    Build(R"(<label name="Title" font="title" font-size="80" text="骨海直"/>)");
    Gl().GetTitleFont();
    const std::vector<Color> usual = Screen();
    DM::Inst().ConfigData().SavedLanguageCode.Set(SystemLanguage::Japanese);
    Gl().GetTitleFont();
    EXPECT_TRUE(Screen() != usual);

    SetTitleFont("Fonts/CustomFonts/JejuHallasanVorel");
    SetTitleFont("Fonts/Missing");
    EXPECT_TRUE(Screen() == usual) << "the font decides, not the region";
    EXPECT_THAT(TakeWarnings(), ElementsAre("there is no font Fonts/Missing"));
}

TEST_F(InterfaceTest, ArtOfAClosedArchiveIsDrawnNoMore)
{
    Gl().GameUIRootObj();
    OpenArchives();
    const std::vector<Color> bare = Screen();
    const Ref<SceneObject> art = Build(R"(
        <object name="Art">
          <sprite name="Mark" size="90 90" at="-100 0"/>
          <picture name="Map" size="90 90" at="100 0"/>
        </object>)");
    const GL::AtlasPtr marks = Gl().LoadResMgrGuildMarkAtlas();
    art->Find<Sprite>("Mark")->SetSprite(marks, marks->SpriteNames().back());
    const std::vector<Color> withMark = Screen();
    art->Find<Picture>("Map")->SetTexture(Gl().LoadResMgrWorldBGTexture());
    ASSERT_TRUE(bare != withMark && withMark != Screen());

    // When the archives close, their art must disappear, even if unused assets were unloaded before, or if the art is
    // hidden at that moment.
    ResourceMgr().UnloadUnusedAssets();
    art->Find("Mark")->SetActive(false);
    Screen();
    ResourceMgr().DestroyAllAssets();
    EXPECT_TRUE(Screen() == bare);
    art->Find("Mark")->SetActive(true);
    EXPECT_TRUE(Screen() == bare);
}
