/*
 * Opens small popup classes built on the frame bases and checks, through a simulated player, what
 * the frames show and report. The popups supply titles and sizes and record tab taps in a list,
 * which the tests compare with the buttons they pressed. Layout tests read positions, sizes and
 * sprite names by object path. Tests that open several popups in turn close each one before the
 * next. The last test covers a sub tab bar and a tip that need no popup.
 */
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/CommonSubTabUI.h"
#include "Project/Popup/Common/CommonTipUI.h"
#include "Tests/Support/PopupTest.h"

using GLEnum::PopupType;
using testing::ElementsAre;

namespace
{
// A popup for these tests. `Base` is the popup class whose frame is tested. The title and the four tabs have the texts
// of the shop.
template <class Base>
class Feature : public Base
{
public:
    std::vector<int> m_Tabs;

    // `this->` is required because the base is a template parameter, so its members are not found
    // by plain name. The tests call this from the callback given to Open, not on the popup it
    // returns.
    void SetKind(FrameKind kind) { this->m_FrameKind = kind; }

protected:
    void SetCommonFrameUIData() override { this->m_CommonFrameUI->SetTexts(PopupType::ShopItemListPopup, 4); }
    // Only records the tap. The active tab stays as it was, which lets a test check that the frame
    // doesn't switch by itself.
    void OnTabBtnClick(int tabIndex) override { m_Tabs.push_back(tabIndex); }
};

class Screen : public Feature<TabbedFramePopupBase>
{
public:
    void Shift() { SetKind(FrameKind::ShiftTabbed), m_TabShiftOffset = 410; }
};

class Box : public Feature<MiniFramePopupBase>
{
};

class Wide : public Feature<MiniTab4FramePopupBase>
{
};

class Twin : public TwinTabFramePopupBase
{
public:
    std::vector<std::string> m_Tabs;

private:
    void InitDefaults() override
    {
        m_LeftTabWidth = 450;
        m_RightTabWidth = 485;
        m_LeftTabHeight = m_RightTabHeight = 590;
    }
    void FindObjects() override
    {
        // Uses m_PopupPanelObj before the base method runs, so the panel must already be set here.
        // Being listed with the left tab objects makes the contents follow the left box: the test
        // finds both at x -245.
        m_LeftTabObjs.push_back(m_PopupPanelObj->Find("ContentsUI"));
        TwinTabFramePopupBase::FindObjects();
    }
    void SetCommonFrameUIData() override
    {
        const DisplayText first = Caption::BuildingDesc, second = Caption::Effect;
        m_CommonFrameUI->SetLeftTabTitles({first, second});
        m_CommonFrameUI->SetRightTabTitles({first, second, first});
        // The active tabs differ per side, so a tap on left 1 or right 2 would go unreported while
        // the others are recorded.
        m_CommonFrameUI->SetLeftActiveTab(1);
        m_CommonFrameUI->SetRightActiveTab(2);
    }
    // The side is part of the text so that one list keeps the order of taps across both boxes.
    void OnLeftTabBtnClick(int tabIndex) override { m_Tabs.push_back("left " + std::to_string(tabIndex)); }
    void OnRightTabBtnClick(int tabIndex) override { m_Tabs.push_back("right " + std::to_string(tabIndex)); }
};

class FramePopupTest : public PopupTest
{
protected:
    void SetUp() override
    {
        PopupTest::SetUp();
        for (const char* name : {"Screen", "Box", "Wide", "Twin"})
            DefinePopup(name);
    }

    Vec2 PlaceOf(std::string_view path) { return m_Player.Find(path)->Position(); }
    Vec2 SizeOf(std::string_view path) { return m_Player.Find(path)->Get<Widget>()->Size(); }
    std::string SpriteOf(std::string_view path) { return m_Player.Find(path)->Get<Sprite>()->SpriteName(); }
    // Expects no popup at all afterwards, so it suits a test with a single popup open. The check
    // follows Settle to give the closing time to end.
    void Close()
    {
        m_Player.Press("CloseBtn");
        Settle();
        EXPECT_FALSE(Popups().HasPopup());
    }
};

TEST_F(FramePopupTest, TabsReportTapsAndChangeOnlyWhenTold)
{
    const Ref<Screen> popup = Open<Screen>();
    const Ref<PopupCommonMainFrameUI> frame = popup->CommonFrameUI();
    // Tab 0 is active at the start, so this press reports nothing and only the 2 is recorded.
    m_Player.Press("Btn00");
    m_Player.Press("Btn02");
    EXPECT_THAT(popup->m_Tabs, ElementsAre(2));
    EXPECT_EQ(SpriteOf("Btn02/BGSprite"), "TabBtnBack");

    // Now tab 2 is the silent one and tab 0 reports, which extends the list to 2, 0.
    frame->SetActiveTab(2);
    m_Player.Press("Btn02");
    m_Player.Press("Btn00");
    EXPECT_THAT(popup->m_Tabs, ElementsAre(2, 0));
    EXPECT_EQ(SpriteOf("Btn02/BGSprite"), "TabBtnActive");
    EXPECT_EQ(SpriteOf("Btn00/BGSprite"), "TabBtnBack");
    EXPECT_EQ(m_Player.Find("Btn00/LabelOffset/BtnLabel")->Get<Label>()->GetColor(), CLConst::TABBTN_DISABLED_COLOR);

    frame->SetTabTitles({"A", "B", "C", "D", "E"});
    EXPECT_EQ(m_Player.Read("Btn03"), "D");
    frame->SetTabTitles({"A", ""});
    // With two titles set, only index 1 has a tab. The marks for -1 and 3 must be ignored without
    // failing.
    for (const int tab : {-1, 1, 3})
        popup->ActivateNewMark(tab, true);
    EXPECT_TRUE(m_Player.Sees("Btn01/NewMark"));
    EXPECT_FALSE(m_Player.Sees("Btn00/NewMark") || m_Player.Sees("Btn02"));
    EXPECT_FALSE(popup->GetActivateNewMarkSprite(3));

    // Hiding the contents keeps the bar's background in view, while SetActiveTip(false) below
    // hides the whole tip.
    frame->SetActiveTipContents(false);
    EXPECT_TRUE(m_Player.Sees("TipUI/BGSprite"));
    EXPECT_FALSE(m_Player.Sees("TipLabel") || m_Player.Sees("TipMarkSprite"));
    popup->SetActiveTip(false);
    EXPECT_FALSE(m_Player.Sees("TipUI"));
    Close();
}

TEST_F(FramePopupTest, FullFramesSpanTheScreen)
{
    // Each row holds the frame kind, the tip bar's width and the tip label's width once the tip
    // space is 130.
    const std::tuple<FrameKind, float, float> frames[] = {{FrameKind::Main, 1240, 920},
                                                          {FrameKind::Main2, 1078, 878},
                                                          {FrameKind::Main3, 1240, 1020},
                                                          {FrameKind::Tabbed, 1240, 920}};
    for (const auto& [kind, bar, label] : frames)
    {
        SCOPED_TRACE(NameOf(kind));
        Open<Screen>([&](Screen& popup) { popup.SetKind(kind); })->CommonFrameUI()->SetTipSpace(130);
        EXPECT_EQ(SizeOf("Anchor_TL/Offset/BGSprite"), (Vec2{1280, 720}));
        EXPECT_EQ(SizeOf("TipUI/BGSprite").x, bar);
        EXPECT_EQ(SizeOf("TipLabel").x, label);
        Close();
    }
    // The shift of 410 comes off the 1280 wide screen: 1280 - 410 = 870 for the tab bar.
    Open<Screen>(&Screen::Shift);
    EXPECT_EQ(SizeOf("TabUI/BGSprite").x, 870);
    EXPECT_EQ(SizeOf("TipLabel").x, 755);
    EXPECT_EQ(m_Player.Find("TipUI/BGSprite")->Get<Widget>()->WorldRect().max.x, 620);
}

TEST_F(FramePopupTest, MiniFramesTakeTheirSize)
{
    // The 1 by 1 size doesn't show in the result. The close button fits a 550 by 580 box, 45 in
    // from its edges: 275 - 45 = 230 and 290 - 45 = 245.
    const Ref<Box> box = Open<Box>([](Box& popup) { popup.ChangePopupSize(1, 1); });
    EXPECT_EQ(PlaceOf("TitleUI"), (Vec2{-120, 236}));
    EXPECT_EQ(PlaceOf("CloseBtn"), (Vec2{230, 245}));
    box->ChangePopupSize(740, 610);
    EXPECT_EQ(SizeOf("Offset/BGSprite"), (Vec2{740, 610}));
    EXPECT_EQ(PlaceOf("TitleUI"), (Vec2{-215, 251}));
    m_Player.Press("Offset/BGSprite");
    EXPECT_TRUE(box->IsPopupShown());
    Close();

    // The background is 95 lower than the popup height here: 585 - 95 = 490.
    Open<Box>([](Box& popup) { popup.SetKind(FrameKind::Mini2), popup.m_PopupHeight = 585; });
    EXPECT_EQ(SizeOf("Offset/BGSprite"), (Vec2{550, 490}));
    EXPECT_EQ(PlaceOf("TitleUI"), (Vec2{-135, 262.5}));
    EXPECT_EQ(PlaceOf("CloseBtn"), (Vec2{230, 222.5}));
    Close();

    Open<Wide>();
    EXPECT_EQ(SizeOf("Offset/BGSprite"), (Vec2{620, 522}));
    EXPECT_EQ(PlaceOf("TabUI"), (Vec2{-310, 292.5}));
    EXPECT_EQ(PlaceOf("TipUI"), (Vec2{-290, 185}));
    EXPECT_EQ(PlaceOf("CloseBtn"), (Vec2{265, 245}));
}

TEST_F(FramePopupTest, TwinBoxesHaveTheirOwnTabsAndCarryTheirContents)
{
    const Ref<Twin> popup = Open<Twin>();
    // The boxes are 450 and 485 wide, so with these centres they span -470 to -20 and -15 to 470,
    // a gap of 5.
    EXPECT_EQ(PlaceOf("LeftTab").x, -245);
    EXPECT_EQ(PlaceOf("RightTab").x, 227.5);
    EXPECT_EQ(SizeOf("RightTab/BGSprite"), (Vec2{485, 532}));
    EXPECT_EQ(PlaceOf("CloseBtn"), (Vec2{197.5, 250}));
    EXPECT_EQ(PlaceOf("ContentsUI/Anchor_MM/Offset").x, -245);

    // The full path is needed because both boxes have buttons with the same names.
    for (const std::string box : {"LeftTab", "RightTab"})
        for (const char* tab : {"Btn00", "Btn01"})
            m_Player.Press(box + "/TabUI/TabButtons/" + tab);
    EXPECT_THAT(popup->m_Tabs, ElementsAre("left 0", "right 0", "right 1"));
    EXPECT_FALSE(m_Player.Sees("LeftTab/TabUI/TabButtons/Btn02"));
    Close();
}

TEST_F(FramePopupTest, SubTabsAndTipsSetThemselvesUpFromTheirFields)
{
    // Captured by reference in the callback below, so it must outlive the presses.
    std::vector<int> tabs;
    Gl().GameUIRootObj()
        ->Load("Prefabs/Popup/Common/CommonSubTabUI")
        ->Add<CommonSubTabUI>(
            [&](CommonSubTabUI& bar)
            {
                bar.m_TabTitles = {"All", "Favourites"};
                bar.m_ActivatedTabIndex = 1;
                bar.m_TabBtnClickCallBack = [&](int tab) { tabs.push_back(tab); };
            });
    CommonTipUI::Show("The tax of this base", {-160, 145});
    Step();

    EXPECT_EQ(m_Player.Read("CommonTipUI"), "The tax of this base");
    EXPECT_EQ(m_Player.Find("CommonTipUI")->WorldPosition(), (Vec2{-160, 145}));
    EXPECT_EQ(m_Player.Read("Btn01"), "Favourites");
    EXPECT_EQ(SpriteOf("Btn01/BGSprite"), "SubTabBtnActive");
    // Tab 1 was set active through its field, so only the press on tab 0 reaches the callback.
    m_Player.Press("Btn01");
    m_Player.Press("Btn00");
    EXPECT_THAT(tabs, ElementsAre(0));
}
} // namespace
