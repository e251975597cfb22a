#include "Programs/Support/Monkey.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/TimeAway.h"
#include "Engine/Input/HitTest.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Server.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Programs/Support/QuickStart.h"
#include "Programs/Support/Samples.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

namespace
{
// In seconds: longer than any request may take, even on a busy machine.
constexpr float LONGEST_WAIT = 120;
constexpr int TRIES_TO_LEAVE = 400;
// After this many acts, the monkey must find its way back to a scene without popups. That ends a round.
constexpr int ACTS_A_ROUND = 1000;
// The average number of rounds until the monkey starts over in a new world.
constexpr int ROUNDS_A_WORLD = 3;

Input& Finger()
{
    return App().Single<Input>();
}

std::string TopScreen()
{
    const Ref<PopupBase> popup = PopupMgr().TopPopup();
    return popup ? popup->ClassName() : NameOf(SceneMgr().CurrSceneType());
}

// The names of all scenes, and of all popups that have samples.
std::set<std::string> AllScreens()
{
    std::set<std::string> screens;
    for (const GLEnum::SceneType scene : MembersOf<GLEnum::SceneType>())
        if (scene != GLEnum::SceneType::None)
            screens.insert(NameOf(scene));
    for (const Samples::Sample& sample : Samples::All())
        if (const std::filesystem::path name = sample.name; name.parent_path() == "Popup")
            screens.insert(name.stem());
    return screens;
}

// The name by which the monkey remembers a button: its path and its caption, since a button with another caption does
// something else. A caption with a number is left out, since the button does the same with another number.
std::string NameOfButton(SceneObject& object)
{
    const Ref<Label> label = object.InChildren<Label>();
    std::string caption = label && label->IsActive() ? label->PrintedText() : "";
    if (caption.find_first_of("0123456789\n") != std::string::npos || caption.size() > 40)
        caption.clear();
    return object.Path() + " [" + caption + "]";
}

bool IsWaiting()
{
    return HasLoadingCover() || SettledScene() == GLEnum::SceneType::None;
}

bool IsAsked()
{
    return PopupMgr().TopPopup() && PopupMgr().TopPopup()->CanEscapePopup();
}

[[noreturn]] void DeadEnd(const std::string& what)
{
    throw Player::Failure(what + ":\n" + Player().Tree());
}

void AwaitCovers()
{
    if (!App().StepUntil([] { return !IsWaiting() || IsAsked() || App().HasQuit(); }, LONGEST_WAIT))
        DeadEnd("a cover stays");
}
} // namespace

struct Monkey::Target
{
    std::string name;
    Vec2 pixel;
    // If true, the target is the list under the pixel, which is to be scrolled.
    bool isList = false;
};

void Monkey::Play(int acts)
{
    PlayWhile([this, last = m_Acts + acts] { return m_Acts < last; });
}

void Monkey::Play(TimeSpan span)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(span.TotalSeconds());
    PlayWhile([end] { return std::chrono::steady_clock::now() < end; });
}

std::string Monkey::Report() const
{
    std::vector<std::string> reached, missed;
    std::ranges::copy(m_Seen->screens, std::back_inserter(reached));
    std::ranges::set_difference(AllScreens(), reached, std::back_inserter(missed));
    return Format("{0} frames in {1} acts\nreached: {2}\nnever reached: {3}", m_Seen->frames, m_Acts,
                  Text::Join(reached, " "), Text::Join(missed, " "));
}

void Monkey::PlayWhile(const std::function<bool()>& goesOn)
{
    Watch();
    while (goesOn())
    {
        if (m_Acts > 0 && OneIn(ROUNDS_A_WORLD))
        {
            Tell("starts over");
            m_Run.StartOver();
            Watch();
        }
        for (int act = 0; act < ACTS_A_ROUND && goesOn(); ++act)
        {
            ++m_Acts;
            Act();
            LetTimePass();
        }
        FindWayOut();
    }
}

void Monkey::Act()
{
    if (OneIn(50))
        SpoilAReply();
    if (Finger().Focus() && !OneIn(4))
        Type();
    else if (OneIn(40))
        Back();
    else if (OneIn(14))
        Drag();
    else if (OneIn(80))
        Pause();
    else if (OneIn(60))
        Linger();
    else if (OneIn(100))
        SkipTime();
    else
        Tap(OneIn(25) ? Anywhere() : Choose(m_Curiosity));
}

// Returns the touch areas that the monkey can tap, and the lists that it can scroll.
std::vector<Monkey::Target> Monkey::Targets()
{
    std::vector<Target> targets;
    const std::vector<Ref<TouchArea>> areas = App().Root().AllBelow<TouchArea>();
    // Areas that were found to cover another area. They are tested first, since that is quicker than testing all areas.
    std::vector<Ref<TouchArea>> covers;
    for (const Ref<TouchArea>& area : areas)
    {
        SceneObject& object = area->Node();
        const Vec2 size = area->Size();
        const Vec2 place =
            area->Center() + Vec2{size.x * m_Chance.Range(-.4f, .4f), size.y * m_Chance.Range(-.4f, .4f)};
        const Vec2 pixel = Camera::ViewOf(object.DrawnLayer()).WorldToScreen(object.World().Point(place));
        covers.push_back(area);
        const bool isCovered = HitTest::AreaAt(pixel, covers) != area;
        covers.pop_back();
        if (isCovered)
            continue;
        if (const Ref<TouchArea> top = HitTest::AreaAt(pixel, areas); top != area)
        {
            covers.push_back(top);
            continue;
        }
        targets.push_back({NameOfButton(object), pixel});
        if (const Ref<ScrollView> list = object.Above<ScrollView>(); list && list->Amount() < 0.99f)
            targets.push_back({Format("{0} from {1}/4", list->Node().Path(), int(list->Amount() * 4)), pixel, true});
    }
    if (targets.empty())
        targets.push_back(Anywhere());
    return targets;
}

Monkey::Target Monkey::Choose(Curiosity& curiosity)
{
    const std::vector<Target> targets = Targets();
    std::vector<std::string> names;
    std::ranges::transform(targets, std::back_inserter(names), &Target::name);
    return targets[curiosity.Choose(TopScreen(), names, m_Chance)];
}

Monkey::Target Monkey::Anywhere()
{
    const Vec2 screen = Camera::ScreenRect().Size();
    const Vec2 pixel{m_Chance.Range(0.f, screen.x), m_Chance.Range(0.f, screen.y)};
    const Ref<TouchArea> area = HitTest::AreaMeantAt(pixel);
    return {area ? NameOfButton(area->Node()) : "nothing", pixel};
}

void Monkey::Tap(const Target& target)
{
    if (target.isList)
        return Scroll(target);
    const int taps = OneIn(12) ? 2 : 1;
    Tell((taps == 2 ? "taps twice " : "taps ") + target.name);
    for (int tap = 0; tap < taps; ++tap)
    {
        Finger().FingerDown(target.pixel);
        Finger().FingerUp();
    }
}

void Monkey::Scroll(const Target& list)
{
    Tell("scrolls " + list.name);
    Finger().FingerMove(list.pixel);
    Finger().Wheel(-m_Chance.Range(3.f, 7.f));
}

void Monkey::Drag()
{
    const bool holds = OneIn(2);
    const std::vector<Target> targets = Targets();
    const auto place = [&] { return holds ? targets[m_Chance.Range(0, int(targets.size()))] : Anywhere(); };
    const Target from = place(), to = place();
    Tell(Format("{0} {1} to {2}", holds ? "carries" : "drags", from.name, to.name));
    Finger().FingerDown(from.pixel);
    for (int frame = 0; holds && frame < 6; ++frame)
        App().Step(0.1f);
    for (const float share : {0.25f, 0.5f, 0.75f, 1.f})
    {
        Finger().FingerMove(from.pixel + (to.pixel - from.pixel) * share);
        App().Step();
    }
    Finger().FingerUp();
}

void Monkey::Type()
{
    static const std::string TEXTS[] = {
        "0",    "1",      "25",      "99999999999999999999", "-3",       "Shen Yi", "Lan",      "Lady Mei",
        "제갈", "[b]{0}", "\"a\",b", "[url=http://a]x",      "\xFF\xC3", "😀",      "jade2345", std::string(3000, 'w')};
    const std::string& text = TEXTS[m_Chance.Range(0, int(std::size(TEXTS)))];
    constexpr Key KEYS[] = {Key::Return, Key::Return, Key::Return, Key::Backspace, Key::Home, Key::Tab, Key::Back};
    const Key key = KEYS[m_Chance.Range(0, int(std::size(KEYS)))];
    Tell(Format("types {0} and the key {1}", text.substr(0, 20), int(key)));
    Finger().Type(text);
    Finger().KeyDown(key);
}

void Monkey::Back()
{
    Tell("goes back");
    Finger().KeyDown(Key::Back);
}

// A random time in seconds, from 10 seconds to a few days. Short times are more likely than long ones.
int Monkey::AnyTime()
{
    return int(std::pow(10.f, m_Chance.Range(1.f, 5.5f)));
}

void Monkey::Pause()
{
    const int seconds = AnyTime();
    Tell(Format("is away for {0}s", seconds));
    App().SetPaused(true);
    Finger().FingerLost();
    LocalServing::TheServer().Skip(TimeSpan::FromSeconds(seconds));
    App().SetPaused(false);
    App().Single<TimeAway>().seconds += seconds;
}

// Only waits, so that things happen that need no input: polls, replays, the end of a countdown.
void Monkey::Linger()
{
    Tell("lingers");
    for (int frame = m_Chance.Range(10, 80); frame > 0 && !App().HasQuit(); --frame)
    {
        App().Step(0.25f);
        // `StepFor` gives the server real time to reply. With `Step` alone, requests would time out.
        App().StepFor(Application::FRAME);
    }
}

void Monkey::SkipTime()
{
    const int seconds = AnyTime();
    Tell(Format("skips {0}s", seconds));
    LocalServing::Skip(TimeSpan::FromSeconds(seconds));
}

void Monkey::SpoilAReply()
{
    using LocalServer::Fault;
    const std::pair<const char*, Fault> faults[] = {
        {"dropped", Fault::Drop()},         {"cut", Fault::Cut()},
        {"status 500", Fault::Status(500)}, {"code 99", Fault::Refuse(99)},
        {"code 100", Fault::Refuse(100)},   {"code 77", Fault::Refuse(77, "No.")},
        {"garbled", Fault::Body("???")},    {"late", Fault::Delay(0.05f)}};
    const auto& [name, fault] = faults[m_Chance.Range(0, int(std::size(faults)))];
    Tell(Format("spoils the next reply: {0}", name));
    LocalServing::TheServer().Spoil({}, fault);
}

// Usually waits until the next screen is complete. Sometimes it doesn't, so that the next act comes during an
// animation.
void Monkey::LetTimePass()
{
    App().Step();
    if (OneIn(8))
        Tell("hurries on");
    else
    {
        App().Step();
        AwaitCovers();
        for (int frame = 0; frame < 5; ++frame)
            App().Step(0.12f);
        AwaitCovers();
    }
    if (App().HasQuit())
    {
        Tell("comes back");
        m_Run.Restart();
        Watch();
    }
}

void Monkey::FindWayOut()
{
    LocalServing::TheServer().Mend();
    Curiosity fresh;
    for (int tries = 0; IsWaiting() || PopupMgr().HasPopup(); ++tries)
    {
        if (tries == TRIES_TO_LEAVE)
            DeadEnd("there is no way on");
        // If the back key hasn't closed everything, a dialog probably needs an answer. So tap buttons too.
        tries < TRIES_TO_LEAVE / 20 || OneIn(5) ? Back() : Tap(Choose(fresh));
        LetTimePass();
    }
}

// Starts to count the frames and to note the screens of the current application. Call it once for each application.
void Monkey::Watch()
{
    App().OnFrameEnded.Add(
        [seen = m_Seen]
        {
            ++seen->frames;
            if (SceneMgr().CurrScene())
                seen->screens.insert(TopScreen());
        });
}

void Monkey::Tell(const std::string& act) const
{
    Log::Info(Format("{0}{1}, act {2}, in {3}: {4}", LOG_MARK, m_Seed, m_Acts, TopScreen(), act));
}
