#include "Programs/Support/Samples.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Tests/Support/PopupTest.h"

namespace
{
using SamplesTest = PopupTest;

// One test a sample, so that they share the cores.
class EverySample : public PopupTest, public testing::WithParamInterface<std::string>
{
};

TEST_P(EverySample, ShowsSomethingAndIsTidy)
{
    ExpectTidyEverywhere(GetParam().substr(GetParam().rfind('/') + 1), Samples::Find(GetParam())->open);
    EXPECT_TRUE(m_Player.Sees("PopupPanel") || m_Player.Sees("MainEffectPanel"));
}

std::vector<std::string> SamplesWithoutServer()
{
    std::vector<std::string> names;
    for (const Samples::Sample& sample : Samples::All())
        if (!sample.asksServer)
            names.push_back(sample.name);
    return names;
}

INSTANTIATE_TEST_SUITE_P(, EverySample, testing::ValuesIn(SamplesWithoutServer()));

TEST_F(SamplesTest, ALongListLiesJustAboveItsPopupAndFollowsItsBar)
{
    Samples::Find("Samples/LongList")->open();
    Settle();
    const Ref<SceneObject> panel = m_Player.Find("ItemPanel");
    EXPECT_EQ(panel->Get<Panel>()->Depth(), m_Player.Find("PopupPanel")->Get<Panel>()->Depth() + 1);

    // The window's middle lies in the gap between the second row and the third.
    m_Player.Drag("ItemPanel", {0, 200});
    EXPECT_GT(panel->Get<ScrollView>()->Amount(), 0);
    m_Player.Drag("ScrollBar", {0, -100});
    EXPECT_GT(panel->Get<ScrollView>()->Amount(), 0.6f);
    EXPECT_TRUE(m_Player.Sees("ScrollBar/Thumb"));
}
} // namespace
