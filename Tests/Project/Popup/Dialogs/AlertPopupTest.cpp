#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Tests/Support/PopupTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
std::string Repeated(const std::string& text, int times)
{
    return times == 0 ? "" : text + Repeated(text, times - 1);
}

class AlertPopupTest : public PopupTest
{
protected:
    Ref<AlertPopup> Show(AlertType type, const std::string& message = "Sure?")
    {
        const Ref<AlertPopup> alert = Popups().ShowPopup<AlertPopup>();
        alert->SetPopupType(type);
        alert->SetTitle("Title");
        alert->SetMessage(message);
        alert->SetAlertPopupCallBack([this](bool ok) { m_Answers.push_back(ok); });
        return alert;
    }

    Vec2 SizeOf(std::string_view path) { return m_Player.Find(path)->Get<Widget>()->Size(); }

    std::vector<bool> m_Answers;
    const GL::Lines LINES = {{"ResourceIcon_Gold", 0.5f, 1200},
                             {"ResourceIcon_Wood", 0.5f, "[FF3D3D]48,000[-] / 12,500"},
                             {"CashIcon_Dia", 0.5f, 24}};
};

TEST_F(AlertPopupTest, OnlyOKAnswersYesAndTheAnswerComesAfterTheHiding)
{
    const std::pair<std::function<void()>, bool> endings[] = {{[&] { m_Player.Press("Btn00"); }, true},
                                                              {[&] { m_Player.Press("Btn01"); }, false},
                                                              {[&] { TapBeside(); }, false},
                                                              {[&] { m_Player.Back(); }, false}};
    for (const auto& [end, answer] : endings)
    {
        m_Answers.clear();
        const Ref<AlertPopup> alert = Show(AlertType::Confirm);
        Settle();
        end();
        EXPECT_THAT(m_Answers, IsEmpty());
        // A tap while the dialog closes must not change the answer.
        answer ? alert->OnBtnCancelClick() : alert->OnBtnOKClick();
        Settle();
        EXPECT_THAT(m_Answers, ElementsAre(answer));
    }
}

TEST_F(AlertPopupTest, ATapOnItsPaperOrBesideAFirmAlertLeavesItOpen)
{
    const Ref<AlertPopup> alert = Show(AlertType::Alert);
    Settle();
    m_Player.Press("Sprites/BGSprite");
    alert->SetIsBGClick(false);
    TapBeside();
    EXPECT_TRUE(alert->IsPopupShown());
    m_Player.Back();
    EXPECT_TRUE(alert->IsPopupHiding());
}

TEST_F(AlertPopupTest, TheAutomaticPressCountsGameTimeAndYieldsToThePlayer)
{
    for (const bool playerIsFirst : {false, true})
    {
        const Ref<AlertPopup> alert = Show(AlertType::Confirm);
        alert->SetAutoConfirmSeconds(3);
        alert->SetConfirmType(AlertPopup::AutoConfirmType::OK);
        App().Time().SetScale(0.5f);
        App().StepFor(5.9f);
        EXPECT_TRUE(alert->IsPopupShown());
        if (playerIsFirst)
            m_Player.Back();
        Settle();
    }
    EXPECT_THAT(m_Answers, ElementsAre(true, false));
}

TEST_F(AlertPopupTest, ButtonsStandInTheMiddleWithTheirCaptions)
{
    Show(AlertType::Alert);
    Settle();
    EXPECT_EQ(m_Player.Read("Btn00"), "OK");
    EXPECT_EQ(m_Player.Find("Btn00")->Position().x, 0);
    EXPECT_FALSE(m_Player.Sees("Btn01"));
    EXPECT_EQ(SizeOf("Sprites/BGSprite"), (Vec2{510, 270}));
    m_Player.Back();

    Show(AlertType::ConfirmExact)->SetOkBtnText("March");
    Settle();
    EXPECT_EQ(m_Player.Read("Btn00"), "March");
    EXPECT_EQ(m_Player.Read("Btn01"), "Cancel");
    EXPECT_EQ(Widget::WorldBounds(*m_Player.Find("Btn00")).min.x, 10);
    EXPECT_EQ(Widget::WorldBounds(*m_Player.Find("Btn01")).max.x, -10);
}

TEST_F(AlertPopupTest, ALongMessageWrapsAndTheBoxGrowsWithIt)
{
    Show(AlertType::Alert, Repeated("The granary is full. ", 30));
    Settle();
    const Vec2 text = m_Player.Find("MsgLabel")->Get<Label>()->PrintedSize();
    EXPECT_GT(text.y, 150);
    EXPECT_EQ(SizeOf("Sprites/BGSprite"), (Vec2{1180, text.y + 150}));
}

TEST_F(AlertPopupTest, IconLinesStandThirtyApartInABoxThatHoldsThem)
{
    const auto linePlaces = [&](std::string_view body)
    {
        std::vector<float> places;
        for (const Ref<SceneObject>& child : m_Player.Find(body)->Children())
            if (child->Name() == "SpriteMsgUI" && child->IsActive())
                places.push_back(child->Position().y);
        return places;
    };
    Show(AlertType::AlertTip)->SetSpriteMsgDataList(LINES);
    Settle();
    EXPECT_THAT(linePlaces("Offset/TipUI"), ElementsAre(30, 0, -30));
    EXPECT_EQ(SizeOf("MessageUI/BGSprite").y, 120);
    m_Player.Back();

    Show(AlertType::AlertExact)->SetSpriteMsgDataList(GL::Lines(5, LINES[1]));
    Settle();
    const std::vector<float> places = linePlaces("DetailUI");
    EXPECT_EQ(places.at(0) - places.at(4), 120);
    EXPECT_EQ(SizeOf("DetailUI/BGSprite"), (Vec2{536, 180}));
    EXPECT_THAT(m_Player.Tree("DetailUI"), testing::HasSubstr("48,000 / 12,500"));
}

TEST_F(AlertPopupTest, AResourceStandsBeforeItsMessage)
{
    Show(AlertType::ConfirmResourceReq, "are needed.\nGo on?")->SetSpriteMsgData(LINES[2]);
    Settle();
    const Ref<Label> label = m_Player.Find("MsgLabel")->Get<Label>();
    EXPECT_EQ(label->Text(), "[c][DD9C00]24[-][/c] are needed.\nGo on?");
    EXPECT_NEAR(m_Player.Find("ResourceReqUI/IconSprite")->Get<Sprite>()->WorldRect().max.x + 5,
                label->WorldRect().min.x, 1);
}
} // namespace
