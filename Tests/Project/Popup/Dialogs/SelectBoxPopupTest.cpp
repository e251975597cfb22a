#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Tests/Support/PopupTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
class SelectBoxPopupTest : public PopupTest
{
protected:
    // Opens the popup with this many entries. The third one is ticked.
    void OpenWith(
        size_t entries, const std::function<void(SelectBoxPopup&)>& setUp = [](SelectBoxPopup&) {})
    {
        using enum Caption;
        m_Answers.clear();
        Open<SelectBoxPopup>(
            [&](SelectBoxPopup& popup)
            {
                popup.m_CheckBoxItemList = {
                    {"Icon_HeroRank", SortHeroRank},           {"Icon_HeroLv", SortHeroLevel},
                    {"Icon_UnitType", SortHeroType, true},     {"Icon_HeroAction", SortHeroAction},
                    {"Icon_Position_Front", SortHeroPosition}, {"Icon_HeroReady", SortHeroRegion, false, false}};
                popup.m_CheckBoxItemList.resize(entries);
                popup.m_SelectBoxCallback = popup.m_SubSelectBoxCallback = [this](const std::vector<int>& ticked)
                { m_Answers.push_back(ticked); };
                setUp(popup);
            });
    }

    static void AddTipAndSecondRow(SelectBoxPopup& popup)
    {
        popup.m_TipString = Message::SortHeroActionTipMessage;
        popup.m_SubCheckBoxItemList = {{"Icon_TerrTab1", Caption::HeroAllTerritory, true},
                                       {"Icon_HeroDeploy", Caption::HeroOrderWithTerrOrder}};
    }

    void Tap(int entry, const char* group = "CheckUI")
    {
        m_Player.Press(Format("ContentsUI/{0}/CheckItem{1}/CheckBox", group, entry));
    }
    std::vector<int> Ticks(int entries) const
    {
        std::vector<int> ticks;
        for (int entry = 0; entry < entries; ++entry)
            if (m_Player.Sees(Format("ContentsUI/CheckUI/CheckItem{0}/CheckBox/FGSprite", entry)))
                ticks.push_back(entry);
        return ticks;
    }

    std::vector<std::vector<int>> m_Answers;
};

TEST_F(SelectBoxPopupTest, OneOrderIsAlwaysTickedAndTheSwitchesAreFree)
{
    OpenWith(4, AddTipAndSecondRow);
    EXPECT_THAT(Ticks(4), ElementsAre(2));
    Tap(0);
    Tap(0);
    EXPECT_THAT(Ticks(4), ElementsAre(0));
    Tap(0, "SubCheckUI");
    Tap(1, "SubCheckUI");
    m_Player.Press("OkBtn");
    EXPECT_THAT(m_Answers, IsEmpty()) << "not before it has hidden";
    Settle();
    EXPECT_THAT(m_Answers, ElementsAre(ElementsAre(0), ElementsAre(1)));
}

TEST_F(SelectBoxPopupTest, TicksStayWithinTheirBounds)
{
    OpenWith(6, [](SelectBoxPopup& popup) { popup.m_MaxSelectCount = 3; });
    Tap(2);
    EXPECT_THAT(Ticks(6), ElementsAre(2));
    for (const int entry : {0, 4, 1, 2, 3})
        Tap(entry);
    EXPECT_THAT(Ticks(6), ElementsAre(0, 3, 4));
    EXPECT_THROW(Tap(5), Player::Failure);
    EXPECT_TRUE(m_Player.Sees("CheckItem5/BlockSprite"));
}

TEST_F(SelectBoxPopupTest, OnlyOKAnswers)
{
    const std::function<void()> ways[] = {[&] { m_Player.Press("CloseBtn"); }, [&] { m_Player.Back(); }, TapBeside};
    for (const auto& close : ways)
    {
        OpenWith(4);
        Tap(1);
        close();
        Settle();
        EXPECT_FALSE(Popups().HasPopup());
        EXPECT_THAT(m_Answers, IsEmpty());
    }
}

TEST_F(SelectBoxPopupTest, GrowsWithItsEntriesAndIsTidyEverywhere)
{
    const auto height = [&] { return m_Player.Find("PopupUI/BGSprite")->Get<Widget>()->Height(); };
    ExpectTidyEverywhere("SelectBox", [&] { OpenWith(6, AddTipAndSecondRow); });
    EXPECT_EQ(height(), 515);
    ExpectTidyEverywhere("PlainSelectBox", [&] { OpenWith(3); });
    EXPECT_EQ(height(), 395) << "an odd entry has a row too";
}
} // namespace
