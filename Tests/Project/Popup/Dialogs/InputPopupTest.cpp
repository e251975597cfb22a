#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Scene/Camera.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Tables/CodeDataExtractor.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Dialogs/InputContentsPopup/InputContentsPopup.h"
#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputProgressPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/PopupTest.h"

namespace
{
const std::string REFUSED = "Invalid letters and words are included.";

class InputPopupTest : public PopupTest
{
protected:
    template <class T>
    Ref<T> Ask(const std::function<void(T&)>& setUp = [](T&) {})
    {
        m_Ending = "open";
        const Ref<T> popup = Open<T>(setUp);
        popup->SetInputEndingCallBack([this](bool ok, std::string text) { m_Ending = (ok ? "yes:" : "no:") + text; });
        return popup;
    }

    Ref<InputProgressPopup> AskCount(int min, int max, int value)
    {
        m_Ending = "open";
        const Ref<InputProgressPopup> popup = Popups().ShowPopup<InputProgressPopup>();
        popup->m_MinValue = min;
        popup->m_MaxValue = max;
        popup->m_CurValue = value;
        popup->m_InputEndingCallBack = [this](bool ok, int count)
        { m_Ending = Format(ok ? "yes:{0}" : "no:{0}", count); };
        return popup;
    }

    // Presses the button. Returns the alert's message, or `m_Ending` if no alert appears.
    std::string Press(std::string_view button)
    {
        m_Player.Press(button);
        Settle();
        if (!Popups().IsExistPopup("AlertPopup"))
            return m_Ending;
        const std::string message = m_Player.Read("SimpleUI");
        m_Player.Back();
        Settle();
        return message;
    }

    std::string Answer(std::string_view text)
    {
        m_Player.Erase("InputBGSprite");
        m_Player.Type("InputBGSprite", text);
        return Press("OK");
    }

    static void Rules(TextInputPopupBase& popup)
    {
        popup.SetInputTitle("Name");
        popup.SetMinCharCount(2);
        popup.SetMaxCharCount(8);
        popup.SetDefaultValue("Luoyang");
        popup.SetFilterText("rat,,OX,");
    }

    std::string m_Ending;
};

TEST_F(InputPopupTest, AnAnswerIsTrimmedAndChecked)
{
    const std::string length = "Type Name (from 2 to 8 characters).";
    const std::pair<std::string, std::string> cases[] = {{"  Xu  ", "yes:Xu"},       {" X ", length},
                                                         {"𠮷", "yes:𠮷"},           {"Luoyang", "open"},
                                                         {"luoyang", "yes:luoyang"}, {"PiRATe", REFUSED},
                                                         {"BOX", REFUSED},           {"box", "yes:box"},
                                                         {"a-b", "yes:a-b"},         {"1234567890", "yes:12345678"}};
    for (const auto& [typed, result] : cases)
    {
        const Ref<InputPopup> popup = Ask<InputPopup>(Rules);
        EXPECT_EQ(Answer(typed), result) << typed;
        if (!popup)
            continue;
        EXPECT_EQ(Press(typed == "BOX" ? "CloseBtn" : "Cancel"), "no:");
    }
}

TEST_F(InputPopupTest, ADefaultThatTheLimitHasCutIsNoAnswer)
{
    Ask<InputPopup>([](InputPopup& popup) { Rules(popup), popup.SetDefaultValue("Luoyang the Great"); });
    EXPECT_EQ(Press("OK"), "open");
}

TEST_F(InputPopupTest, WithTheFilterOfNamesOnlyLettersAndDigitsPass)
{
    LoadGameTables({CodeTable::Format, CodeTable::ManageInfo});
    const auto names = [](TextInputPopupBase& popup)
    { popup.SetFilterText(DM::Inst().ManageData()->NameFilterText()); };

    Ask<InputPopup>(names);
    EXPECT_THAT(m_Player.Read("TipLabel"), testing::HasSubstr("no spaces"));
    EXPECT_EQ(Answer("Lu Bu"), REFUSED);
    EXPECT_EQ(Answer("Lu-Bu"), REFUSED);
    EXPECT_EQ(Answer("Lu여포呂2"), "yes:Lu여포呂2");
    Ask<InputWithTipPopup>(names);
    EXPECT_EQ(Answer("Lu Bu"), "yes:Lu Bu");
}

TEST_F(InputPopupTest, AKnownNameMayStandBetweenBlanks)
{
    const auto search = [](TextInputPopupBase& popup) { popup.SetMaxCharCount(8), popup.SetIsKnownName(true); };
    Ask<InputPopup>(search);
    EXPECT_EQ(Answer("  Red Pang "), "yes:Red Pang");
    Ask<IconTextInputPopup>(search);
    EXPECT_EQ(Answer("  Red Pang "), "yes:Red Pang");
}

TEST_F(InputPopupTest, TheFieldIsSetUpAsAsked)
{
    Ask<InputPopup>([](InputPopup& popup) { popup.SetIsNumOnly(true), popup.SetMessageText("a { b"); });
    EXPECT_EQ(m_Player.Read("MsgLabel"), "a { b");
    m_Player.Press("ChangeBtn");
    EXPECT_TRUE(m_Player.Find("InputBGSprite")->Get<TextInput>()->HasFocus());
    EXPECT_EQ(Answer("1a２"), "yes:12");

    Ask<InputPopup>([](InputPopup& popup) { popup.SetIsPassword(true), popup.SetMessageText("{{b}}"); });
    EXPECT_EQ(m_Player.Read("MsgLabel"), "{b}");
    EXPECT_EQ(Press("OK"), "open");
    m_Player.Type("InputBGSprite", "secret");
    EXPECT_THAT(m_Player.Tree(), testing::Not(testing::HasSubstr("secret")));
}

TEST_F(InputPopupTest, AnotherPopupOverTheFieldEndsTheTyping)
{
    Ask<InputPopup>();
    const Ref<TextInput> field = m_Player.Find("InputBGSprite")->Get<TextInput>();
    field->SetFocus(true);
    Gl().ShowAlertPopup("News", "The gates are open.");
    Settle();
    EXPECT_FALSE(field->HasFocus());
}

TEST_F(InputPopupTest, UnderATipTheMessageExplainsTheLengthAndNothingMayBeAnAnswer)
{
    Ask<InputWithTipPopup>([](InputWithTipPopup& p) { Rules(p), p.SetAllowEmpty(true), p.SetMessageText("2 to 8"); });
    EXPECT_EQ(Answer(""), "2 to 8");
    EXPECT_EQ(Answer("Luoyang"), "open");
    EXPECT_EQ(Answer("rats"), REFUSED);
    EXPECT_EQ(Answer("Ye"), "yes:Ye");

    Ask<InputWithTipPopup>([](InputWithTipPopup& popup) { popup.SetAllowEmpty(true); });
    EXPECT_EQ(Press("OK"), "yes:");
}

TEST_F(InputPopupTest, ABlockOfTextScrollsWithItsWriter)
{
    Ask<InputContentsPopup>([](InputContentsPopup& popup) { popup.SetDefaultValue("Old"); });
    EXPECT_EQ(Press("OK"), "open");
    const std::string lines = Text::Join(std::vector<std::string>(30, "line"), "\n");
    m_Player.Erase("Contents/BGSprite");
    m_Player.Type("Contents/BGSprite", lines + "\n");
    const Ref<ScrollView> view = m_Player.Find("ContentsPanel")->Get<ScrollView>();
    EXPECT_TRUE(view->CanScroll());
    EXPECT_NEAR(view->Amount(), 1, 0.001);
    EXPECT_EQ(Press("OK"), "yes:" + lines);
}

TEST_F(InputPopupTest, ATapIntoABlockOfTextSetsTheCursorWhereItPoints)
{
    const std::string lines = Text::Join(std::vector<std::string>(30, "line"), "\n");
    Ask<InputContentsPopup>([&](InputContentsPopup& popup) { popup.SetDefaultValue(lines); });
    m_Player.Find("ContentsPanel")->Get<ScrollView>()->SetAmount(0.5f);
    const Ref<Label> label = m_Player.Find("ContentsLabel")->Get<Label>();
    std::string expected = lines;
    // The first tap is in the twelfth line, the second in the eighteenth.
    for (const int index : {57, 87})
    {
        const Vec2 place = label->Node().World().Point(label->CaretAt(index).Center());
        App().Single<Input>().FingerDown(Camera::ViewOf().WorldToScreen(place));
        App().Single<Input>().FingerUp();
        App().Single<Input>().Type("X");
        App().StepFor(1);
        EXPECT_EQ(m_Player.Read("Contents/BGSprite"), expected.insert(size_t(index), "X"));
    }

    // The page follows the cursor, also while an input method is still composing.
    const auto seesCursor = [&](int index)
    {
        App().StepFor(0.1f);
        const Vec2 cursor = label->Node().World().Point(label->CaretAt(index).Center());
        return m_Player.Find("ContentsPanel")->Get<Panel>()->WorldClip()->Contains(cursor);
    };
    for (int line = 0; line < 12; ++line)
        App().Single<Input>().KeyDown(Key::Return);
    EXPECT_TRUE(seesCursor(88 + 12));
    App().Single<Input>().Compose(Text::Join(std::vector<std::string>(200, "한"), ""));
    EXPECT_TRUE(seesCursor(88 + 12 + 200));
    App().Single<Input>().EndComposing(), App().Single<Input>().KeyDown(Key::Top);
    EXPECT_TRUE(seesCursor(0));

    Press("OK");

    // A tap below the text sets the cursor to its end.
    const std::string line(50, 'a');
    Ask<InputContentsPopup>([&](InputContentsPopup& popup) { popup.SetDefaultValue(line); });
    m_Player.Press("Contents/BGSprite");
    App().Single<Input>().Type("X");
    App().StepFor(1);
    EXPECT_EQ(m_Player.Read("Contents/BGSprite"), line + "X");
}

TEST_F(InputPopupTest, ATapBesideItFirstEndsTheTypingAndOnlyThenCancels)
{
    Ask<InputPopup>();
    m_Player.Type("InputBGSprite", "Ye");
    // A quick second tap counts as part of the first.
    TapBeside(), TapBeside();
    App().StepFor(1);
    EXPECT_EQ(m_Ending, "open");
    EXPECT_EQ(m_Player.Read("InputBGSprite"), "Ye");
    TapBeside();
    Settle();
    EXPECT_EQ(m_Ending, "no:");
}

TEST_F(InputPopupTest, TheOpenerOfAnIconInputHasTheLastWord)
{
    Handler<bool> answer;
    const auto confirming = [&](IconTextInputPopup& popup)
    {
        Rules(popup);
        popup.SetPopupTitle(Caption::FamilyTitleLordName);
        popup.SetCanDefaultValuePass(true);
        popup.SetInputConfirmCallBack([&](std::string, Handler<bool> reply) { answer = reply; });
    };
    Ask<IconTextInputPopup>(confirming);
    EXPECT_THAT(Answer("X"), testing::HasSubstr("from 2 to 8"));
    EXPECT_EQ(Answer("Luoyang"), "open");
    answer(true);
    Settle();
    EXPECT_EQ(m_Ending, "yes:Luoyang");

    Ask<IconTextInputPopup>([&](IconTextInputPopup& p) { confirming(p), p.SetButtonIconSpriteName("CashIcon_Dia"); });
    EXPECT_FALSE(m_Player.Sees("OK"));
    EXPECT_EQ(Press("IconOK"), "open");
    answer(false);
    EXPECT_EQ(Press("IconOK"), "open");
    // The popup is closed before its caller has accepted the input, so accepting it later changes nothing.
    Popups().CloseAllPopup();
    answer(true);
    Settle();
    EXPECT_EQ(m_Ending, "no:Luoyang");
}

TEST_F(InputPopupTest, SliderAndCountStayInStep)
{
    const std::tuple<int, int, float, const char*> slides[] = {
        {0, 5, 0.5f, "2"}, {0, 7, 0.5f, "4"}, {3, 3, 0.2f, "3"}, {INT32_MIN, INT32_MAX, 1, "2147483647"}};
    for (const auto& [min, max, place, shown] : slides)
    {
        AskCount(min, max, min);
        Settle();
        m_Player.Find("Slider")->Get<Slider>()->SetValue(place);
        EXPECT_EQ(m_Player.Read("CountLabel"), shown);
        EXPECT_EQ(Press("Cancel"), "no:" + std::string(shown));
    }

    AskCount(10, 30, 20);
    Settle();
    const std::tuple<const char*, const char*, float> entries[] = {
        {"25\n", "25", 0.75f}, {"99\n", "30", 1}, {"2147483648\n", "10", 0}, {"20\n", "20", 0.5f}};
    for (const auto& [typed, shown, place] : entries)
    {
        m_Player.Type("Progress/Input", typed);
        EXPECT_EQ(m_Player.Read("CountLabel"), shown);
        EXPECT_EQ(m_Player.Find("Slider")->Get<Slider>()->Value(), place);
    }
    m_Player.Erase("Progress/Input");
    EXPECT_EQ(Press("OK"), "open");
    EXPECT_EQ(m_Player.Read("CountLabel"), "10");
    EXPECT_EQ(m_Player.Find("Slider")->Get<Slider>()->Value(), 0);
}

TEST_F(InputPopupTest, ASliderThatCutsOffKeepsItsCountUntilTheNextMark)
{
    const Ref<SceneObject> widget = Gl().GameUIRootObj()->Load("Prefabs/Popup/Army/CountSliderUI");
    const Ref<CountChoiceUI> choice = widget->Get<CountChoiceUI>();
    const Ref<Slider> slider = widget->Find<Slider>("Slider");
    choice->m_CutsOff = true;
    choice->SetRange(1, 30, 17);
    for (const float value : {slider->Value(), 17.9f / 30})
    {
        slider->SetValue(value);
        EXPECT_EQ(choice->Count(), 17);
    }
}

TEST_F(InputPopupTest, ADigitOfACountIsReplacedThroughAnInputMethod)
{
    Input& input = App().Single<Input>();
    const Ref<CountChoiceUI> choice =
        Gl().GameUIRootObj()->Load("Prefabs/Popup/Army/CountSliderUI")->Get<CountChoiceUI>();
    choice->SetRange(1, 520, 100);
    m_Player.Press("CountSliderUI/Input");
    input.KeyDown(Key::Home), input.KeyDown(Key::Delete);
    input.Compose("２"), App().StepFor(0.1f);
    input.Type("２"), App().StepFor(0.1f);
    EXPECT_EQ(choice->Count(), 200);
}

TEST_F(InputPopupTest, OnlyAChangedCountThatThePlayerHasSeenIsAnAnswer)
{
    AskCount(0, 30, 20);
    Settle();
    EXPECT_EQ(Press("OK"), "open");
    m_Player.Type("Progress/Input", "99");
    EXPECT_EQ(Press("OK"), "open");
    EXPECT_EQ(m_Player.Read("CountLabel"), "30");
    m_Player.Type("Progress/Input", "7");
    EXPECT_EQ(Press("OK"), "yes:7");

    AskCount(0, 30, 50)->m_ProgressLimitTime = TimeMgr().ServerTime().AddSeconds(3);
    Settle();
    EXPECT_FALSE(m_Player.Sees("OK"));
    EXPECT_EQ(m_Player.Read("TimeLabel"), "00:00:03");
    App().StepFor(3);
    EXPECT_FALSE(m_Player.Sees("Waiting"));
    EXPECT_EQ(Press("OK"), "yes:30");
}
} // namespace
