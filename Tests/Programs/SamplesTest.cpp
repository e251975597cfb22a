#include "Programs/Support/Samples.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Resources.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Tests/Support/PopupTest.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
using SamplesTest = PopupTest;

// A sample shows a popup or another part of the interface in a demo state. Each sample has its own test, so that the
// tests run in parallel.
struct EverySample : PopupTest, testing::WithParamInterface<std::string>
{
};

struct EverySampleOfALord : SignedInTest, testing::WithParamInterface<std::string>
{
};

std::string ShortName(const std::string& name)
{
    return name.substr(name.rfind('/') + 1);
}

// In seconds. This long after a sample was opened, its popup is loaded but still sliding in.
constexpr float ON_ITS_WAY = 0.1f;

// If the sample's popup is sliding in, all its parts must move with it. A part that a template places relative to the
// height of the view wouldn't.
void ExpectToMoveAsOne(const Samples::Sample& sample)
{
    const std::string name = ShortName(sample.name);
    const Ref<SceneObject> panel = App().Root().Find("GameUIRoot/" + name.substr(0, name.find('.')) + "/PopupPanel");
    bool slides = false;
    std::vector<std::pair<Ref<SceneObject>, float>> heights;
    const auto measure = [&](SceneObject& object)
    {
        slides |= object.Name() == "Offset" && object.Position().y < 0;
        if (object.Get<Widget>())
            heights.emplace_back(object, object.WorldPosition().y);
    };
    if (panel)
        panel->Walk(measure, Hidden::Skip);
    App().Step();
    for (const auto& [object, height] : heights)
        if (slides && object)
            EXPECT_GT(object->WorldPosition().y, height) << object->Path() << " is there before its popup";
}

TEST_P(EverySample, ShowsSomethingAndIsTidy)
{
    const Samples::Sample& sample = *Samples::Find(GetParam());
    ExpectTidyEverywhere(ShortName(sample.name),
                         [&]
                         {
                             sample.open();
                             App().StepFor(ON_ITS_WAY);
                             ExpectToMoveAsOne(sample);
                         });
    EXPECT_TRUE(m_Player.Sees("PopupPanel") || m_Player.Sees("MainEffectPanel"));
}

TEST_P(EverySampleOfALord, IsTidy)
{
    using enum SystemLanguage;
    const Samples::Sample& sample = *Samples::Find(GetParam());
    ExpectTidyOn({{English, 1280}, {Korean, 1560}, {Japanese, 1080}, {French, 1080}, {Spanish, 1080}},
                 ShortName(sample.name),
                 [&]
                 {
                     SignInAs(sample.lord);
                     sample.open();
                     WaitAnswered(ON_ITS_WAY);
                     ExpectToMoveAsOne(sample);
                     EXPECT_FALSE(Covered());
                 });
    EXPECT_TRUE(!sample.name.starts_with("Popup/") || m_Player.Sees("PopupPanel"));
}

std::vector<std::string> Names(bool withLord)
{
    std::vector<std::string> names;
    for (const Samples::Sample& sample : Samples::All())
        if (sample.lord.empty() != withLord)
            names.push_back(sample.name);
    return names;
}

// The sample's name, so that ./test '*AlertPopup*' finds its test.
std::string TestName(const testing::TestParamInfo<std::string>& test)
{
    return Text::Replace(ShortName(test.param), ".", "_");
}

INSTANTIATE_TEST_SUITE_P(, EverySample, testing::ValuesIn(Names(false)), TestName);
INSTANTIATE_TEST_SUITE_P(, EverySampleOfALord, testing::ValuesIn(Names(true)), TestName);

TEST(Samples, EveryPopupHasOne)
{
    for (const auto& file : std::filesystem::directory_iterator(Resources::Folder() / "Prefabs/Popup"))
        if (const std::string name = "Popup/" + file.path().stem().string(); file.is_regular_file())
            EXPECT_TRUE(Samples::Find(name)) << name << " has no sample";
}

TEST_F(SamplesTest, ALongListLiesJustAboveItsPopupAndFollowsItsBar)
{
    Samples::Find("Samples/LongList")->open();
    Settle();
    const Ref<SceneObject> panel = m_Player.Find("ItemPanel");
    EXPECT_EQ(panel->Get<Panel>()->Depth(), m_Player.Find("PopupPanel")->Get<Panel>()->Depth() + 1);

    m_Player.Drag("ItemPanel", {0, 200});
    EXPECT_GT(panel->Get<ScrollView>()->Amount(), 0);
    m_Player.Tap("ScrollBar");
    m_Player.Drag("ScrollBar", {0, -100});
    EXPECT_GT(panel->Get<ScrollView>()->Amount(), 0.6f);
    EXPECT_TRUE(m_Player.Sees("ScrollBar/Thumb"));
}
} // namespace
