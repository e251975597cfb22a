#include "Programs/Support/Monkey.h"

#include "Engine/Input/HitTest.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Server.h"
#include "Programs/Support/GameRun.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

namespace
{
// Longer than any request may take, also on a busy machine.
constexpr float LONGEST_WAIT = 120;
constexpr int TRIES_TO_LEAVE = 400;

Input& Finger()
{
    return App().Single<Input>();
}

// The middle of each touch area that nothing covers.
std::vector<Vec2> Targets()
{
    std::vector<Vec2> pixels;
    for (const Ref<TouchArea>& area : App().Root().AllBelow<TouchArea>())
    {
        const SceneObject& object = area->Node();
        const Vec2 pixel = Camera::ViewOf(object.DrawnLayer()).WorldToScreen(object.World().Point(area->Center()));
        if (HitTest::AreaAt(pixel) == area)
            pixels.push_back(pixel);
    }
    return pixels;
}

bool IsWaiting()
{
    return PopupMgr().IsExistPopup("LoadingPopup") || PopupMgr().IsExistPopup("QLoadingPopup") ||
           SettledScene() == GLEnum::SceneType::None;
}

bool IsAsked()
{
    return PopupMgr().TopPopup() && PopupMgr().TopPopup()->CanEscapePopup();
}

[[noreturn]] void DeadEnd(const std::string& what)
{
    throw Player::Failure(what + ":\n" + Player().Tree());
}
} // namespace

void Monkey::Play(int acts)
{
    for (int act = 0; act < acts; ++act)
    {
        Act();
        LetTimePass();
    }
    FindWayOut();
}

void Monkey::Act()
{
    if (OneIn(25))
        SpoilAReply();
    if (Finger().Focus() && !OneIn(3))
        Type();
    else if (OneIn(12))
        Finger().KeyDown(Key::Back);
    else if (OneIn(10))
        Drag();
    else if (OneIn(60))
        Pause();
    else if (OneIn(80))
        LocalServing::Skip(TimeSpan::FromMinutes(m_Chance.Range(1, 600)));
    else
        Tap();
}

void Monkey::Tap()
{
    const std::vector<Vec2> targets = Targets();
    const Vec2 screen = Camera::ScreenRect().Size();
    const Vec2 pixel = targets.empty() || OneIn(15) ? Vec2{m_Chance.Range(0.f, screen.x), m_Chance.Range(0.f, screen.y)}
                                                    : targets[m_Chance.Range(0, int(targets.size()))];
    for (int taps = OneIn(10) ? 2 : 1; taps > 0; --taps)
    {
        Finger().FingerDown(pixel);
        Finger().FingerUp();
    }
}

void Monkey::Drag()
{
    const std::vector<Vec2> targets = Targets();
    if (targets.empty())
        return;
    const Vec2 from = targets[m_Chance.Range(0, int(targets.size()))];
    const Vec2 to = targets[m_Chance.Range(0, int(targets.size()))];
    Finger().FingerDown(from);
    App().StepFor(OneIn(2) ? 0.6f : 0);
    for (const float share : {0.25f, 0.5f, 0.75f, 1.f})
    {
        Finger().FingerMove(from + (to - from) * share);
        App().Step();
    }
    Finger().FingerUp();
}

void Monkey::Type()
{
    static const std::string TEXTS[] = {
        "0",    "1",      "25",      "99999999999999999999", "-3",       "Shen Yi", "Lan",
        "제갈", "[b]{0}", "\"a\",b", "[url=http://a]x",      "\xFF\xC3", "😀",      std::string(3000, 'w')};
    Finger().Type(TEXTS[m_Chance.Range(0, int(std::size(TEXTS)))]);
    constexpr Key KEYS[] = {Key::Return, Key::Return, Key::Backspace, Key::Home, Key::Tab, Key::Back};
    Finger().KeyDown(KEYS[m_Chance.Range(0, int(std::size(KEYS)))]);
}

void Monkey::Pause()
{
    App().SetPaused(true);
    App().SetPaused(false);
}

void Monkey::SpoilAReply()
{
    using LocalServer::Fault;
    const Fault faults[] = {Fault::Drop(),      Fault::Cut(),       Fault::Status(500),
                            Fault::Refuse(99),  Fault::Refuse(100), Fault::Refuse(77, "No."),
                            Fault::Body("???"), Fault::Delay(0.05f)};
    LocalServing::TheServer().Spoil({}, faults[m_Chance.Range(0, int(std::size(faults)))]);
}

// Mostly until the next screen stands, but sometimes the next act comes in the middle of a motion.
void Monkey::LetTimePass()
{
    const int64_t before = App().Time().Frame();
    App().Step();
    if (!OneIn(5))
    {
        for (int frame = 0; frame < 4; ++frame)
            App().Step(0.12f);
        if (!App().StepUntil([] { return !IsWaiting() || IsAsked() || App().HasQuit(); }, LONGEST_WAIT))
            DeadEnd("a cover stays");
    }
    m_Frames += App().Time().Frame() - before;

    m_Reached.insert(NameOf(SceneMgr().CurrSceneType()));
    if (const Ref<PopupBase> popup = PopupMgr().TopPopup())
        m_Reached.insert(popup->ClassName());
    if (App().HasQuit())
        m_Run.Restart();
}

void Monkey::FindWayOut()
{
    LocalServing::TheServer().Mend();
    for (int tries = 0; IsWaiting() || PopupMgr().HasPopup(); ++tries)
    {
        if (tries == TRIES_TO_LEAVE)
            DeadEnd("there is no way on");
        OneIn(3) ? Tap() : Finger().KeyDown(Key::Back);
        LetTimePass();
    }
}
