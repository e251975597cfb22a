#include "Tests/Support/GameTest.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Draw/DrawTarget.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Sound/Mixer.h"
#include "Programs/Support/BareScene.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/JStruct.h"
#include "Project/Global/GameStarter.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"
#include "Project/Global/Managers/Resource/IResourceManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Base/PanelPopupBase.h"

namespace
{
// The area of the printed lines, without the empty space above and below their glyphs.
Rect InkOf(const Label& label)
{
    const Rect first = label.CaretAt(0);
    Rect ink = first;
    for (int i = 1, length = static_cast<int>(Text::Decode(label.PrintedText()).size()); i <= length; ++i)
        ink = ink.Union(label.CaretAt(i));
    const Vec2 air{0, first.Height() * 0.15f};
    return label.Node().World().Bounds({ink.min + air, ink.max - air});
}

// The area that the label must stay in. In a dialog, this is the paper without its border. For titles, tabs and labels
// outside dialogs, it is the whole screen.
Rect RoomOf(const Label& label)
{
    constexpr Vec2 MOUNT{14, 14};
    const std::string path = label.Node().Path();
    const auto isIn = [&](const char* part) { return Text::Contains(path, part); };
    if (!isIn("/TitleUI/") && !isIn("/TabUI/") && !isIn("/AccessUI/Title/"))
        for (const Ref<Widget>& widget : label.Node().Above<Panel>()->Node().AllBelow<Widget>())
            if (widget->Node().Name() == "Paper")
                return {widget->WorldRect().min + MOUNT, widget->WorldRect().max - MOUNT};
    return Rect::Around({}, GL::Inst().UICameraScreenSize());
}

// Expects that no panel of the popup is drawn above the next popup that opens over it.
void ExpectCoverable(const PanelPopupBase& popup)
{
    const float next = popup.m_PopupPanel->Depth() + PopupManager::POPUP_ZPOS_GAP - PopupManager::POPUP_BGPANEL_ZPOS;
    for (const Ref<Panel>& panel : popup.m_PopupRootObj->AllBelow<Panel>())
        EXPECT_LT(panel->Depth(), next) << panel->Node().Path() << " shines through what opens over it";
}
} // namespace

void ExpectTidy(SceneObject& screen)
{
    // A text that is scaled down more than this is hard to read.
    constexpr float SMALLEST_SCALE = 0.6f;
    // The areas and paths of the labels so far. The key is the list in which they scroll, or null if they don't scroll.
    std::map<const Panel*, std::vector<std::pair<Rect, std::string>>> seen;
    for (const Ref<Label>& label : screen.AllBelow<Label>())
    {
        if (!label->IsVisible())
            continue;
        EXPECT_GE(label->PrintedScale(), SMALLEST_SCALE) << label->Node().Path() << " is tiny: " << label->Text();
        const Ref<Panel> panel = label->Node().Above<Panel>();
        const Rect ink = InkOf(*label);
        if (!panel->Clips())
            EXPECT_EQ(ink.Union(RoomOf(*label)), RoomOf(*label)) << label->Node().Path() << " leaves its room";
        auto& neighbours = seen[panel->Clips() ? &*panel : nullptr];
        for (const auto& [other, path] : neighbours)
            EXPECT_TRUE(ink.Intersection(other).IsEmpty()) << label->Node().Path() << " runs into " << path;
        neighbours.emplace_back(ink, label->Node().Path());
    }
}

void GameTest::StartGame()
{
    GameStarter::Launch();
    Step();
}

void GameTest::StartInBareScene(GLEnum::SceneType type)
{
    StartGame();
    Gl().InitLang();
    SceneMgr().ReplaceScene(type, [] { return std::make_shared<BareScene>(); });
    SceneMgr().LaunchScene(type, 0, false);
    ASSERT_TRUE(StepUntilScene(type));
}

bool GameTest::StepUntilScene(GLEnum::SceneType type)
{
    const SceneManager& scenes = SceneMgr();
    return StepUntil(
        [&]
        {
            return scenes.CurrSceneType() == type && scenes.NextSceneType() == GLEnum::SceneType::None &&
                   !Gl().GameUIRootObj()->Find("FadablePanel")->IsActive();
        });
}

void GameTest::OpenArchives()
{
    JStruct::BundleInfoCodeData table;
    for (const BundleFiles::Description& bundle : BundleFiles::Describe())
        table.BundleDataList.push_back({bundle.type, bundle.version, 0, bundle.kilobytes});
    std::optional<bool> success;
    ResourceMgr().InitResourceInfo("", 0, table);
    ResourceMgr().LoadResource([&](const ResCompResult& result) { success = result.IsSuccess; }, {});
    ASSERT_TRUE(StepUntil([&] { return success.has_value(); }) && *success);
    SoundMgr().MakeGlobalSoundList();
}

bool GameTest::Covered()
{
    Settle();
    return HasLoadingCover();
}

void GameTest::TapBeside()
{
    Input& input = App().Single<Input>();
    input.FingerDown({4, 4});
    App().Step();
    input.FingerUp();
    App().Step();
}

int GameTest::DrawCalls()
{
    struct Counter : DrawTarget
    {
        void Begin(int, int, Color) override {}
        void SetClip(const Rect&) override {}
        void Draw(const std::shared_ptr<Texture>&, std::span<const Vertex> quads) override { calls += !quads.empty(); }
        void End() override {}
        int calls = 0;
    } counter;
    Stage::Current().Refresh();
    Stage::Current().Draw(counter);
    return counter.calls;
}

int GameTest::Played(const std::string& clip)
{
    return static_cast<int>(std::ranges::count(App().Single<Mixer>().History(), clip));
}

void GameTest::ExpectTidyOn(const std::vector<std::pair<SystemLanguage, int>>& screens, const std::string& name,
                            const std::function<void()>& show)
{
    for (const auto& [language, width] : screens)
    {
        const std::string picture = Format("{0}.{1}.{2}.png", name, language, width);
        SCOPED_TRACE(picture);
        App().Device().language = language;
        App().Device().screenWidth = width;
        // A folder of its own for each new player, since the server of the last one may still write to the old folder.
        App().Device().dataFolder /= "another";
        Restart();
        show();
        Settle();
        // Texts of the popup may cover texts of the screen below it, so only the popup is checked.
        const Ref<PanelPopupBase> popup = PopupMgr().TopPopup().As<PanelPopupBase>();
        ExpectTidy(popup ? *popup->m_PopupRootObj : *Gl().GameUIRootObj());
        if (popup)
            ExpectCoverable(*popup);
        if (const char* folder = std::getenv("JADE_SHOTS"))
            m_Player.Shot(std::filesystem::path(folder) / picture);
    }
}
