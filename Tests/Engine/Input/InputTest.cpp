#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TextInput.h"
#include "Tests/Support/ControlsTest.h"

namespace
{
class InputTest : public ControlsTest
{
protected:
    std::string TappedAt(Vec2 point)
    {
        std::string name = "no tap";
        const Handler<Ref<SceneObject>> note = [&](Ref<SceneObject> object)
        { name = object ? object->Name() : "none"; };
        TheInput().OnClick.Add(note);
        Tap(point);
        TheInput().OnClick.Remove(note);
        return name;
    }
};

class Ear : public TouchListener
{
public:
    void OnPress(bool down) override { m_Heard += down ? "down " : "up "; }
    void OnClick() override { m_Heard += "click "; }
    void OnDoubleClick() override { m_Heard += "double "; }
    void OnHover(bool over) override { m_Heard += over ? "over " : "out "; }
    void OnDragStart() override { m_Heard += "start "; }
    void OnDrag(Vec2 step) override { m_Heard += "drag" + std::to_string(int(step.x)) + " "; }
    void OnDragEnd() override { m_Heard += "end "; }
    void OnDrop(const Ref<SceneObject>& dragged) override { m_Heard += "drop" + dragged->Name() + " "; }

    void Note(Ref<SceneObject> button) { m_Heard += button->Name() + " "; }
    void Close(Ref<SceneObject> button) { Destroy(button); }
    std::string Take() { return std::exchange(m_Heard, {}); }

    std::string m_Heard;
};
} // namespace

TEST_F(InputTest, TheTopmostAreaTakesTheTap)
{
    Build(R"(<object name="All">
      <object name="High" panel="2">
        <widget name="Faint" at="-500 0" touch="yes" alpha="0" depth="-9"/>
        <widget name="Flat" at="-300 0" touch="yes" scale="0"/>
        <widget name="EdgeOn" at="-300 0" touch="yes" angle="0 90 0"/>
        <widget name="Off" at="-300 0" touch="yes" touch-enabled="no"/>
        <widget name="Hidden" at="-300 0" touch="yes" hidden="yes"/>
      </object>
      <object name="Low" panel="1">
        <widget name="Front" size="40" touch="yes" depth="5"/>
        <widget name="Back" size="1200 100" touch="yes" depth="1"/>
        <object name="Slot" at="300 0" touch="100"><widget name="Item" size="40" depth="3" touch="yes"/></object>
      </object>
      <object name="Clipped" panel="3" at="0 200" clip="100 100"><widget name="Long" size="400 50" touch="yes"/></object>
      <object name="World" panel="9" layer="scene"><widget name="Map" size="1200 500" touch="yes"/></object>
    </object>)");
    const std::pair<Vec2, const char*> cases[] = {
        {{0, 0}, "Front"},  {{30, 0}, "Back"},   {{-500, 0}, "Faint"}, {{-300, 0}, "Back"}, {{300, 0}, "Item"},
        {{340, 0}, "Slot"}, {{40, 200}, "Long"}, {{60, 200}, "Map"},   {{0, 300}, "none"},
    };
    for (const auto& [point, name] : cases)
        EXPECT_EQ(TappedAt(point), name) << point.x << " " << point.y;
}

TEST_F(InputTest, AFingertipMeansTheSmallControlBesideIt)
{
    Build(R"(<object name="All" panel="0">
      <widget name="Row" size="600 100" button="yes"/>
      <widget name="Tick" size="30" depth="2" button="yes"/>
      <widget name="Cross" at="40 0" size="30" depth="2" button="yes"/>
      <widget name="Picture" at="-200 0" size="30" depth="2" touch="yes"/>
      <widget name="Beside" at="0 -60" size="30 20" depth="2" button="yes"/>
      <object name="List" panel="1" at="0 200" clip="200 100">
        <widget name="Seen" at="50 40" size="30" button="yes"/><widget name="Gone" at="-50 52" size="30" button="yes"/>
      </object>
    </object>)");
    const std::pair<Vec2, const char*> cases[] = {
        {{0, 28}, "Tick"}, {{0, 32}, "Row"},     {{18, 0}, "Tick"},   {{22, 0}, "Cross"},   {{-200, 20}, "Row"},
        {{0, -45}, "Row"}, {{0, -75}, "Beside"}, {{50, 220}, "Seen"}, {{-50, 230}, "none"},
    };
    for (const auto& [point, name] : cases)
        EXPECT_EQ(TappedAt(point), name) << point.x << " " << point.y;
}

TEST_F(InputTest, AThumbMaySlipOrRollOnAButtonButASwipeIsNoTap)
{
    Build(R"(<object name="All" panel="0">
      <widget name="Ground" size="1280 720" button="yes"/><widget name="OK" size="200 70" depth="1" button="yes"/>
    </object>)");
    int taps = 0;
    Vec2 heardAt;
    const auto hear = [&](Ref<SceneObject> button) { ++taps, heardAt = TheInput().LastTouchSeenBy(*button); };
    for (const char* name : {"Ground", "OK"})
        m_Player.Find(name)->Get<Button>()->Add(hear);
    struct Case
    {
        std::vector<Vec2> way;
        int taps;
    };
    const Case cases[] = {
        {{{0, 0}, {16, 0}}, 1},    {{{0, 30}, {0, 45}}, 1},          {{{-30, 0}, {20, 0}}, 1},
        {{{-90, 0}, {90, 0}}, 0},  {{{0, 20}, {0, 60}, {0, 20}}, 0}, {{{0, 200}, {0, 216}}, 1},
        {{{0, 200}, {0, 230}}, 0},
    };
    for (const Case& c : cases)
    {
        taps = 0;
        Down(c.way[0]);
        for (const Vec2 place : c.way)
            MoveTo(place);
        Up();
        EXPECT_EQ(taps, c.taps) << &c - cases;
        EXPECT_TRUE(taps == 0 || heardAt == c.way[0]) << &c - cases;
    }
}

TEST_F(InputTest, TapsDragsAndDropsAreToldInOrder)
{
    Build(R"(<object name="All"><widget name="A" touch="yes"/><widget name="B" at="200 0" touch="yes"/></object>)");
    const Ref<Ear> a = m_Player.Find("A")->Add<Ear>(), b = m_Player.Find("B")->Add<Ear>();
    TheInput().OnClick.Add([&](Ref<SceneObject>) { a->m_Heard += "global "; });

    Down({0, 0}), MoveTo({9, 0}), Up(), Tap({0, 0});
    EXPECT_EQ(a->Take(), "down up global click down up global click double ");

    Down({0, 0}), MoveTo({16, 0}), MoveTo({20, 0}), MoveTo({200, 0}), Up();
    EXPECT_EQ(a->Take(), "down start drag20 drag180 end up ");
    EXPECT_EQ(b->Take(), "dropA ");

    Down({0, 0}), TheInput().FingerLost(), Up();
    MoveTo({1, 1}), MoveTo({200, 0});
    EXPECT_EQ(a->Take(), "down up over out ");
}

TEST_F(InputTest, ACoverThatComesUnderThePressedFingerSpoilsTheTap)
{
    const Ref<Ear> ear = Build(R"(<widget name="A" touch="yes"/>)")->Add<Ear>();
    Down({0, 0});
    Build(R"(<widget name="Cover" panel="5" touch="yes"/>)");
    Up();
    EXPECT_EQ(ear->Take(), "down up ");
}

TEST_F(InputTest, WhatHasJustChangedTakesNoTapsYetButDragsAndItsNeighbourTakesBoth)
{
    Build(R"(<object name="All"><widget name="Row"><widget name="Buy" touch="yes"/></widget>
                                <widget name="Beside" at="200 0" touch="yes"/></object>)");
    const Ref<SceneObject> row = m_Player.Find("Row");
    const Ref<Ear> buy = m_Player.Find("Buy")->Add<Ear>();
    Down({0, 0}), TheInput().SkipTaps(row), Up();
    EXPECT_EQ(buy->Take(), "down up ") << "the finger was down already";
    EXPECT_EQ(TappedAt({0, 0}), "no tap");
    EXPECT_EQ(TappedAt({200, 0}), "Beside");
    buy->Take(), Down({0, 0}), MoveTo({60, 0}), Up();
    EXPECT_EQ(buy->Take(), "down start drag60 end up ");
    App().StepFor(0.4f);
    EXPECT_EQ(TappedAt({0, 0}), "Buy");
}

TEST_F(InputTest, WhereATapHasBeenObeyedTheNextOneIsNone)
{
    Build(R"(<object name="All"><widget name="Buy" size="300 50" touch="yes"/></object>)");
    EXPECT_EQ(TappedAt({0, 0}), "Buy");
    MoveTo({100, 0});
    TheInput().SkipTapsAt(TheInput().LastTap());
    EXPECT_EQ(TappedAt({20, 0}), "no tap");
    EXPECT_EQ(TappedAt({100, 0}), "Buy");
    TheInput().TakeTapsAgain();
    EXPECT_EQ(TappedAt({20, 0}), "Buy");
    TheInput().SkipTapsAt(TheInput().LastTap());
    App().StepFor(0.4f);
    EXPECT_EQ(TappedAt({20, 0}), "Buy");
}

TEST_F(InputTest, WhatHasChangedTakesNoTapThatMayBeOlderThanItsSightAlsoWhenFramesAreLong)
{
    const Ref<Ear> buy = Build(R"(<widget name="Buy" touch="yes"/>)")->Add<Ear>();
    const Vec2 place = Camera::ViewOf().WorldToScreen({0, 0});
    const std::function<void()> changes[] = {[&] { TheInput().SkipTaps(buy->Node()); },
                                             [&] { TheInput().SkipTapsAt(place); }};
    for (const std::function<void()>& change : changes)
    {
        change();
        // The change is drawn at the end of the first frame. A tap that arrives in the second frame may be older than
        // that picture. So only a tap in the third frame counts.
        for (const auto& [frame, heard] : {std::pair{0.6f, "down up "}, {0.5f, "down up "}, {0.1f, "down up click "}})
        {
            TheInput().FingerDown(place), TheInput().FingerUp();
            App().Step(frame);
            EXPECT_EQ(buy->Take(), heard) << frame;
        }
    }
}

TEST_F(InputTest, AKeyIsDownForOneFrame)
{
    TheInput().KeyDown(Key::Back);
    EXPECT_FALSE(TheInput().WentDown(Key::Back));
    Step();
    EXPECT_TRUE(TheInput().WentDown(Key::Back));
    Step();
    EXPECT_FALSE(TheInput().WentDown(Key::Back));
}

TEST_F(InputTest, ButtonsKnowTheirHandlersByName)
{
    const Ref<Ear> ear = Build(R"(<object name="Popup"><widget name="OK" button="yes"/></object>)")->Add<Ear>();
    const Ref<Ear> other = App().Root().CreateChild("Other")->Add<Ear>();
    const Ref<Button> button = m_Player.Find("OK")->Get<Button>();

    EXPECT_TRUE(button->Add(Method{other.Get(), &Ear::Note, "Note"}));
    EXPECT_FALSE(button->Add(Method{ear.Get(), &Ear::Note, "Note"}));
    EXPECT_TRUE(button->Add(Method{ear.Get(), &Ear::Note, "Note"}, ButtonTrigger::OnPress));
    m_Player.Press("OK");
    EXPECT_EQ(ear->Take(), "OK ");
    EXPECT_EQ(other->Take(), "OK ");

    button->Remove("Note", ButtonTrigger::OnPress);
    button->Add(Method{ear.Get(), &Ear::Close, "Close"});
    const auto dead = std::static_pointer_cast<Ear>(other->shared_from_this());
    Destroy(other->Node());
    m_Player.Press("OK");
    EXPECT_EQ(ear->Take() + dead->Take(), "");
    EXPECT_FALSE(button);
}

TEST_F(InputTest, PressEffectsComeBackInRealTimeAndLeaveWhatCodeSet)
{
    const Ref<SceneObject> button =
        Build(R"(<sprite name="OK" sprite="Btn_Jade" scale="2" button="yes" press-scale="0.5"
        pressed-sprite="{0}_Pressed" press-shift="0 -3"><widget name="Caption" at="0 2"/></sprite>)");
    const Ref<Sprite> face = button->Get<Sprite>();
    App().Time().SetScale(0);

    Down({0, 0});
    EXPECT_EQ(button->Scale().x, 1);
    EXPECT_EQ(face->SpriteName(), "Btn_Jade_Pressed");
    EXPECT_EQ(button->Find("Caption")->Position().y, -1);
    Up(), Step(2), Down({0, 0}), Up(), Step(7);
    EXPECT_EQ(button->Scale().x, 2);
    EXPECT_EQ(face->SpriteName(), "Btn_Jade");
    EXPECT_EQ(button->Find("Caption")->Position().y, 2);

    Down({0, 0});
    face->SetSpriteName("Btn_Blocked");
    button->SetActive(false);
    EXPECT_EQ(button->Scale().x, 2);
    EXPECT_EQ(face->SpriteName(), "Btn_Blocked");
    button->SetActive(true);
    Up(), Down({0, 0});
    EXPECT_EQ(face->SpriteName(), "Btn_Blocked") << "it has no pressed face";
}

TEST_F(InputTest, AButtonThatSinksKeepsTheTouchesAtItsEdgesAndAlwaysComesUp)
{
    const Ref<SceneObject> tab = Build(R"(<widget name="Tab" size="200 130" button="yes" press-scale="0.9"/>)");
    for (const Vec2 point : {Vec2{98, 0}, Vec2{-98, 63}, Vec2{0, -63}})
        EXPECT_EQ(TappedAt(point), "Tab") << point.x << " " << point.y;
    EXPECT_EQ(TappedAt({104, 0}), "none");

    tab->Get<Button>()->Add([=](Ref<SceneObject>) { tab->Get<Button>()->m_PressScale = 1; });
    Tap({0, 0}), Step(10);
    EXPECT_EQ(tab->Scale(), Vec2(1, 1));
}

TEST_F(InputTest, ASliderFollowsCodeAndFinger)
{
    const Ref<Slider> slider = Build(R"(<widget name="Slider" size="400 10" slider="yes" touch="yes">
        <widget name="Fill" pivot="left" size="1 10"/><widget name="Thumb" size="44" touch="yes"/></widget>)")
                                   ->Get<Slider>();
    int raised = 0;
    slider->OnChange.Add([&] { ++raised, slider->SetValue(slider->Value()); });

    slider->SetValue(0.25f), slider->SetValue(0.25f), slider->SetValueQuietly(0.25f);
    EXPECT_EQ(raised, 2);
    EXPECT_EQ(slider->Fill()->WorldRect(), (Rect{{-200, -5}, {-100, 5}}));

    Down({-80, 15});
    EXPECT_EQ(slider->Value(), 0.25f) << "the thumb does not jump when it is taken";
    MoveTo({-76, 15});
    EXPECT_FLOAT_EQ(slider->Value(), 0.26f);
    MoveTo({600, 200}), Up();
    EXPECT_THAT(slider->Thumb()->Position(), IsAt(Vec2{200, 0}));
    Tap({0, 0});
    EXPECT_EQ(slider->Value(), 0.5f);
    slider->SetValue(NAN);
    EXPECT_EQ(slider->Value(), 0);
}

TEST_F(InputTest, AFieldTakesWhatItsKindAndLimitAllow)
{
    struct Case
    {
        std::string attributes, typed, value, shown;
    };
    const Case cases[] = {
        {"", "[b]Li\tu\xE4\xBD", "[b]Liu", "[b]Liu"},
        {R"(limit="3")", "유비😀", "유비", "유비"},
        {R"(kind="numberpad" limit="3")", "-1a2.34", "123", "123"},
        {R"(kind="password" value="old")", "유1", "유1", "••"},
        {R"(multiline="yes")", "a\nb", "a\nb", "a\nb"},
        {R"(placeholder="Name" value="x")", "", "", "Name"},
    };
    for (const Case& c : cases)
    {
        const Ref<SceneObject> field = Build(R"(<widget name="Field" size="400 50" input="yes" )" + c.attributes +
                                             R"(><label name="Text"/></widget>)");
        m_Player.Erase("Field"), m_Player.Type("Field", c.typed), Tap({400, 0});
        EXPECT_EQ(m_Player.Read("Field"), c.value);
        EXPECT_EQ(m_Player.Read("Text"), c.shown);
        Destroy(field);
    }
}

TEST_F(InputTest, AFieldIsEditedComposedAndLeft)
{
    const Ref<TextInput> field =
        Build(R"(<widget name="Field" size="200 50" input="yes"><label name="Text"/></widget>)")->Get<TextInput>();
    std::string heard;
    field->OnTyped.Add([&](std::string text) { heard += text + " "; });
    field->OnSubmit.Add([&] { heard += "submit"; });

    field->SetValue("a한c");
    field->SetFocus(true);
    TheInput().KeyDown(Key::Left), TheInput().KeyDown(Key::Backspace), TheInput().Compose("ㄱ"), Step();
    EXPECT_EQ(m_Player.Read("Text"), "aㄱc");
    TheInput().Type("가"), TheInput().KeyDown(Key::Return), TheInput().Type("late"), Step();
    EXPECT_EQ(heard, "ac a가c submit");

    m_Player.Press("Field");
    TheInput().Compose("나"), Tap({400, 0});
    EXPECT_EQ(field->Value(), "a가c나") << "a tap elsewhere keeps the syllable";

    TheInput().EndComposing(), Step();
    m_Player.Press("Field");
    TheInput().Type("나"), Step();
    EXPECT_EQ(field->Value(), "a가c나") << "a key without a focus doesn't let its late copy into the next field";
    TheInput().Compose("다"), Step();
    m_Player.Press("Field"), App().StepFor(1);
    const Ref<Label> label = m_Player.Find("Text")->Get<Label>();
    Tap(label->Node().World().Point(label->CaretAt(1).Center()));
    TheInput().Type("다"), TheInput().Type("b"), Step();
    EXPECT_EQ(field->Value(), "ab가c나다") << "so does a tap into the text, and its late copy is dropped";

    TheInput().Compose("きょう", 1), Step();
    EXPECT_EQ(field->Cursor()->Node().Position(), label->CaretAt(3).Center())
        << "the cursor stands within the syllables";
    field->SetValue("");

    m_Player.Press("Field");
    const auto start = std::chrono::steady_clock::now();
    TheInput().Paste(std::string(200'000, 'x') + "end"), Step();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
    EXPECT_TRUE(m_Player.Read("Text").ends_with("xend"));
    EXPECT_LT(m_Player.Find("Text")->Get<Label>()->PrintedSize().x, 200);
    m_Player.Back();
    EXPECT_FALSE(field->HasFocus() || TheInput().WentDown(Key::Back));

    field->SetReadOnly(true);
    EXPECT_EQ(FailureOf([&] { m_Player.Type("Field", "x"); }), "Field takes no text");
}

// After one tap, typing replaces the whole number. Another tap a moment later sets the cursor, to change single digits.
TEST_F(InputTest, ANumberIsTypedOverOrCorrectedDigitByDigit)
{
    using enum Key;
    const Ref<TextInput> field = Build(R"(<widget name="Field" size="200 50" input="yes" kind="numberpad" limit="3">
                                            <label name="Text"/></widget>)")
                                     ->Get<TextInput>();
    const auto keepInRange = [&](const std::string& text)
    { text.empty() ? void() : field->SetValue(std::to_string(std::clamp(std::stoi(text), 1, 520))); };
    field->OnTyped.Add(keepInRange);
    const Ref<Label> label = m_Player.Find("Text")->Get<Label>();
    struct Case
    {
        std::string value;
        // Where a second tap sets the cursor, or -1 without a second tap.
        int cursor;
        std::vector<Key> keys;
        std::string typed, shown, left;
    };
    const Case cases[] = {
        {"520", -1, {}, "40", "40", "40"},
        {"520", -1, {}, "x４", "4", "4"},
        {"520", -1, {}, "x", "520", "520"},
        {"520", -1, {Backspace}, "", "", ""},
        {"520", -1, {Delete}, "7", "7", "7"},
        {"520", -1, {Right, Backspace}, "", "52", "52"},
        {"520", -1, {Left, Delete}, "3", "320", "320"},
        {"512", 2, {Backspace}, "0", "502", "502"},
        {"105", 1, {Backspace}, "4", "405", "405"},
        {"100", 1, {Backspace}, "", "00", "1"},
        {"51", 1, {}, "9", "520", "520"},
        {"51", 0, {}, "04", "451", "451"},
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(&c - cases);
        field->SetValue(c.value);
        m_Player.Press("Field");
        App().StepFor(1);
        if (c.cursor >= 0)
            Tap(label->Node().World().Point(label->CaretAt(c.cursor).Center()));
        EXPECT_EQ(field->IsMarked(), c.cursor < 0);
        std::ranges::for_each(c.keys, [](Key key) { TheInput().KeyDown(key); });
        for (const char32_t letter : Text::Decode(c.typed))
            TheInput().Type(Text::Encode({&letter, 1}));
        Step();
        EXPECT_EQ(label->PrintedText(), c.shown);
        Tap({400, 0});
        EXPECT_EQ(label->PrintedText(), c.left);
    }

    m_Player.Type("Field", "3");
    App().StepFor(1);
    m_Player.Type("Field", "4");
    EXPECT_EQ(field->Value(), "4") << "who has typed one number means another";
    App().StepFor(1);
    m_Player.Press("Field"), m_Player.Press("Field");
    EXPECT_TRUE(field->IsMarked()) << "two quick taps mean all of it";
    TheInput().Compose("３０"), Step();
    EXPECT_EQ(label->PrintedText(), "３０");
    Tap({400, 0});
    EXPECT_EQ(label->PrintedText(), "30");

    field->SetKind(InputKind::Password);
    m_Player.Type("Field", "5"), App().StepFor(1), m_Player.Type("Field", "6");
    EXPECT_EQ(field->Value(), "6") << "nobody can read a password to correct it";
}

TEST_F(InputTest, InSeveralLinesTheKeysFollowTheLines)
{
    using enum Key;
    const Ref<TextInput> field = Build(R"(<widget name="Field" size="200 90" input="yes" multiline="yes">
                                            <label name="Text" fit="wrap" size="100 30" pivot="topleft"/></widget>)")
                                     ->Get<TextInput>();
    struct Case
    {
        std::string value;
        // The cursor begins at the end of the text.
        std::vector<Key> keys;
        // The cursor's place is marked by |.
        std::string result;
    };
    const Case cases[] = {
        {"12\n34\n56", {Up, Home}, "12\n|34\n56"},
        {"12\n34\n56", {Top, End}, "12|\n34\n56"},
        {"12\n34\n56", {Top, Down, Bottom}, "12\n34\n56|"},
        {"12\n34\n56", {Left, Up, Up, Up}, "|12\n34\n56"},
        {"12\n34\n56", {Top, Right, Down, Down, Down}, "12\n34\n56|"},
        // A shorter line doesn't change the column.
        {"1234\n5\n\n6789", {Left, Up, Up, Up}, "123|4\n5\n\n6789"},
        {"1234\n5\n6789", {Up, Right, Left, Up}, "1|234\n5\n6789"},
        {"12\n", {Up, End}, "12|\n"},
        // A line has four Chinese letters. End stays on the line.
        {"宋元明清唐汉秦", {Top, End}, "宋元明|清唐汉秦"},
        {"宋元明清唐汉秦", {Top, End, End, Down}, "宋元明清唐汉秦|"},
        {"宋元明清唐汉秦", {Left, Up}, "宋元|明清唐汉秦"},
        {"宋元明清唐汉秦", {Home}, "宋元明清|唐汉秦"},
        {"12 456789", {Top, End}, "12| 456789"},
    };
    field->SetFocus(true);
    for (const Case& c : cases)
    {
        SCOPED_TRACE(&c - cases);
        field->SetValue(c.value), TheInput().KeyDown(Bottom);
        std::ranges::for_each(c.keys, [](Key key) { TheInput().KeyDown(key); });
        TheInput().Type("|"), Step();
        EXPECT_EQ(field->Value(), c.result);
    }

    field->SetValue("");
    TheInput().Paste("Rice\t500\nSilk\t20"), Step();
    EXPECT_EQ(field->Value(), "Rice 500\nSilk 20");
}

TEST_F(InputTest, TabLeadsToTheNextFieldThatCanBeWrittenIn)
{
    const auto fields = Build(R"(<object name="Form" panel="0">
        <widget name="ID" input="yes"><label name="Text"/></widget>
        <widget name="Fixed" input="yes"><label name="Text"/></widget>
        <widget name="Password" input="yes"><label name="Text"/></widget></object>)")
                            ->AllBelow<TextInput>();
    fields[1]->SetReadOnly(true);
    fields[0]->SetFocus(true);
    TheInput().KeyDown(Key::Tab), TheInput().Type("secret"), TheInput().KeyDown(Key::Tab), Step();
    EXPECT_EQ(fields[2]->Value(), "secret");
    EXPECT_EQ(TheInput().Focus(), fields[0]);
}
