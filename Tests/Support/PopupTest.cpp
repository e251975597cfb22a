#include "Tests/Support/PopupTest.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Scene/Templates.h"
#include "Engine/Sound/Mixer.h"
#include "Programs/Support/Samples.h"

namespace
{
// The printed lines without the air above and below their letters.
Rect InkOf(const Label& label)
{
    const Rect first = label.CaretAt(0);
    Rect ink = first;
    for (int i = 1, length = static_cast<int>(Text::Decode(label.PrintedText()).size()); i <= length; ++i)
        ink = ink.Union(label.CaretAt(i));
    const Vec2 air{0, first.Height() * 0.15f};
    return label.Node().World().Bounds({ink.min + air, ink.max - air});
}

// The paper of the dialog that the label belongs to, without its mount; else the view. Titles and tabs stand outside.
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
} // namespace

void ExpectTidy(SceneObject& screen)
{
    std::vector<std::pair<Rect, std::string>> seen;
    for (const Ref<Label>& label : screen.AllBelow<Label>())
    {
        if (!label->IsVisible() || label->Node().Above<Panel>()->Clips())
            continue;
        const Rect ink = InkOf(*label);
        EXPECT_EQ(ink.Union(RoomOf(*label)), RoomOf(*label)) << label->Node().Path() << " leaves its room";
        for (const auto& [other, path] : seen)
            EXPECT_TRUE(ink.Intersection(other).IsEmpty()) << label->Node().Path() << " runs into " << path;
        seen.emplace_back(ink, label->Node().Path());
    }
}

void PopupTest::DefinePopup(const std::string& className, const std::string& contents)
{
    App().Single<Templates>().Define("Prefabs/Popup/" + className,
                                     Format(R"(<object name="{0}"><object name="PopupPanel"><object name="ContentsUI">
                                                 <anchor name="Anchor_MM"><object name="Offset">{1}</object></anchor>
                                               </object></object></object>)",
                                            className, contents));
}

void PopupTest::TapBeside()
{
    Input& input = App().Single<Input>();
    input.FingerDown({4, 4});
    App().Step();
    input.FingerUp();
    App().Step();
}

int PopupTest::Played(const std::string& clip)
{
    return static_cast<int>(std::ranges::count(App().Single<Mixer>().History(), clip));
}

void PopupTest::ExpectTidyEverywhere(const std::string& name, const std::function<void()>& open)
{
    using enum SystemLanguage;
    constexpr std::pair<SystemLanguage, int> SCREENS[] = {{English, 1280},  {English, 960}, {English, 1560},
                                                          {Korean, 1280},   {Korean, 960},  {Korean, 1560},
                                                          {Japanese, 1280}, {French, 1280}, {Spanish, 1280}};
    for (const auto& [language, width] : SCREENS)
    {
        const std::string picture = Format("{0}.{1}.{2}.png", name, language, width);
        SCOPED_TRACE(picture);
        App().Device().language = language;
        App().Device().screenWidth = width;
        App().Single<Settings>().DeleteAll();
        Restart();
        SetUp();
        Samples::ShowBackdrop();
        open();
        Settle();
        ExpectTidy(*Gl().GameUIRootObj());
        if (const char* folder = std::getenv("JADE_SHOTS"))
            m_Player.Shot(std::filesystem::path(folder) / picture);
    }
}
