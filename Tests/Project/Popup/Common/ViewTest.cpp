#include "Project/Popup/Common/View.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Project/Popup/List/PagerUI.h"
#include "Tests/Support/PopupTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
using ViewTest = PopupTest;

TEST_F(ViewTest, FindsTheNearestOfANameAndSaysWhereOneIsMissingOrDouble)
{
    const View view = Build(R"(
        <object name="Card">
          <object name="Offset">
            <object name="Keep"><object name="LabelOffset"><label name="BtnLabel" caption="Close"/></object></object>
            <object name="Delete"><object name="LabelOffset"><label name="BtnLabel"/></object></object>
            <object name="Portrait"><object name="Keep"/></object>
          </object>
        </object>)");
    view.SetText("Delete", "Away");
    EXPECT_EQ(view.Get<Label>("Delete/BtnLabel")->Text(), "Away");
    EXPECT_EQ(view.Get<Label>("Keep/BtnLabel")->Text(), "Close");

    view.SetText("BtnLabel", "Which?");
    view.Show("Delete/Icon", true);
    view.SetSprite("Portrait", "Icon_Tip");
    EXPECT_THAT(TakeErrors(), ElementsAre("Card has more than one BtnLabel", "Card/Offset/Delete has no Icon",
                                          "Card/Offset/Portrait is no Sprite"));
    view[{}]->Find("Offset/Frame")->SetActive(true);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("after a search for Frame in Offset")));
}

TEST_F(ViewTest, AButtonCallsWhatWasBoundLastForEachTriggerAndOnlyATapSounds)
{
    OpenArchives();
    const View view = Build(R"(<widget name="OK" size="100 50"/>)");
    std::string heard;
    view.OnTap({}, [&] { heard += "old "; });
    view.OnTap({}, [&] { heard += "tap "; });
    view.On(ButtonTrigger::OnPress, {}, [&] { heard += "press "; });
    m_Player.Press("OK");
    EXPECT_EQ(heard, "press tap ");
    EXPECT_EQ(Played("EFM_ButtonNormal"), 1);
}

TEST_F(ViewTest, RepeatedCellsTakeThePlaceOfTheEarlierOnes)
{
    const View view =
        Build(R"(<object name="Grid"><label name="Cell" at="5 0" hidden="yes"/><object name="Cell9"/></object>)");
    const auto fill = [](View cell, size_t index) { cell.SetText({}, Format("no. {0}", index)); };
    view.Repeat("Cell", 5, {10, 0}, fill);
    view.Repeat("Cell", 3, {10, -20}, fill, 2);
    EXPECT_EQ(view[{}]->ChildCount(), 5u);
    EXPECT_EQ(view["Cell2"]->Position(), (Vec2{5, -20}));
    EXPECT_EQ(m_Player.Read("Cell1"), "no. 1");
}

TEST_F(ViewTest, APagerTurnsOnlyWhenThePageHasArrivedAndLeavesAnEmptiedOne)
{
    const Ref<PagerUI> pager = App().Root().Load("Prefabs/Kit/Pager")->Get<PagerUI>();
    std::vector<int64_t> asked;
    pager->m_Ask = [&](int64_t page) { asked.push_back(page); };
    EXPECT_TRUE(pager->Arrived(0, 5, 2));
    m_Player.Press("Prev");
    m_Player.Press("NextEnd");
    EXPECT_EQ(m_Player.Read("PageLabel"), "1 / 3");
    EXPECT_TRUE(pager->Arrived(2, 5, 2));
    EXPECT_EQ(m_Player.Read("PageLabel"), "3 / 3");
    m_Player.Press("Next");
    EXPECT_FALSE(pager->Arrived(2, 4, 2));
    EXPECT_THAT(asked, ElementsAre(2, 1));

    EXPECT_TRUE(pager->Arrived(0, 7, 0));
    EXPECT_EQ(m_Player.Read("PageLabel"), "1 / 1");
}
} // namespace
