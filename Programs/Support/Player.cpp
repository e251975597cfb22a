#include "Programs/Support/Player.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/ImageTarget.h"
#include "Engine/Input/HitTest.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Scene/Application.h"

#include <climits>
#include <fstream>

namespace
{
constexpr int DRAG_FRAMES = 10;
constexpr float REST_SECONDS = 0.15f;

template <class... Arguments>
[[noreturn]] void Fail(std::string_view pattern, const Arguments&... arguments)
{
    throw Player::Failure(Format(pattern, arguments...));
}

bool IsSeen(SceneObject& object)
{
    return std::ranges::any_of(object.AllBelow<Widget>(),
                               [](const Ref<Widget>& widget) { return widget->IsVisible(); });
}

template <class T>
Ref<T> FirstActiveBelow(SceneObject& object)
{
    for (const Ref<T>& component : object.AllBelow<T>())
        if (component->IsActive())
            return component;
    return nullptr;
}

// Where to put the finger down. If that is impossible, `obstacle` says why; otherwise it is empty.
struct Aim
{
    Vec2 pixel;
    std::string obstacle;
};

// Aims at the middle of the part of the object's area that is in view.
Aim AimAt(SceneObject& object, const Rect& area)
{
    const CameraView view = Camera::ViewOf(object.DrawnLayer());
    const Ref<Panel> panel = object.Above<Panel>();
    const Rect clip = (panel ? panel->WorldClip() : std::nullopt).value_or(view.world);
    const Rect open = object.World().Bounds(area).Intersection(clip).Intersection(view.world);
    return {view.WorldToScreen(open.Center()), open.IsEmpty() ? "lies out of view" : ""};
}

std::string CoveredBy(const Ref<TouchArea>& cover)
{
    return cover ? "is covered by " + cover->Node().Path() : "takes no touch there";
}

Aim AimToPress(SceneObject& object)
{
    const Ref<TouchArea> area = FirstActiveBelow<TouchArea>(object);
    if (!area)
        return {.obstacle = object.IsActive() ? "takes no touches" : "is hidden"};
    Aim aim = AimAt(area->Node(), area->Area());
    if (!aim.obstacle.empty())
        return aim;
    // Parts of the object itself may lie over its area, such as a slider's thumb. Anything else is an obstacle.
    const Ref<TouchArea> top = HitTest::AreaMeantAt(aim.pixel);
    if (!top || !top->Node().IsAtOrBelow(area->Node()))
        aim.obstacle = CoveredBy(top);
    return aim;
}

Aim AimToDrag(SceneObject& object)
{
    const Ref<ScrollView> view = object.Get<ScrollView>();
    if (!view || !view->IsActive())
        return AimToPress(object);
    Aim aim = AimAt(object, object.Get<Panel>()->LocalClip());
    const Ref<TouchArea> top = HitTest::AreaMeantAt(aim.pixel);
    const Ref<ScrollView> moved = HitTest::ScrollViewAt(aim.pixel, top);
    if (aim.obstacle.empty() && !(moved && moved->Node().IsAtOrBelow(object)))
        aim.obstacle = CoveredBy(top);
    return aim;
}

// ---- Finding objects by path

using Objects = std::vector<Ref<SceneObject>>;

// Whether the object's path ends with `path`. If `loosely`, `path` may leave out names in between.
bool EndsIn(const SceneObject& object, std::string_view path, bool loosely)
{
    const size_t slash = path.rfind('/');
    if (object.Name() != path.substr(slash + 1))
        return false;
    if (slash == std::string_view::npos)
        return true;
    for (Ref<SceneObject> above = object.Parent(); above; above = loosely ? above->Parent() : nullptr)
        if (EndsIn(*above, path.substr(0, slash), loosely))
            return true;
    return false;
}

Objects Named(SceneObject& top, std::string_view path, Hidden hidden)
{
    Objects found;
    for (const bool loosely : {false, true})
        if (found.empty())
            top.Walk([&](SceneObject& one) { EndsIn(one, path, loosely) ? found.push_back(one) : void(); }, hidden);
    // If an object has exactly this path, drop the objects with longer paths.
    const auto isLonger = [&](const Ref<SceneObject>& object) { return object->Path() != path; };
    if (!std::ranges::all_of(found, isLonger))
        std::erase_if(found, isLonger);
    return found;
}

// The labels with exactly this text, or if there are none, those that contain it.
Objects Reading(std::string_view text)
{
    Objects exact, containing;
    for (const Ref<Label>& label : App().Root().AllBelow<Label>())
        if (const std::string printed = label->PrintedText(); label->IsVisible() && Text::Contains(printed, text))
            (printed == text ? exact : containing).push_back(label->Node());
    return exact.empty() ? containing : exact;
}

// Returns the objects with this path that are closest to the label in the object tree. If `path` is empty, returns the
// button to which the label belongs, or else the label itself.
Objects Beside(const Ref<SceneObject>& label, std::string_view path)
{
    for (Ref<SceneObject> above = label; above; above = above->Parent())
    {
        if (path.empty() && FirstActiveBelow<TouchArea>(*above))
            return {above};
        if (const Objects found = path.empty() ? Objects() : Named(*above, path, Hidden::Skip); !found.empty())
            return found;
        if (above->Get<Panel>())
            break;
    }
    return path.empty() ? Objects{label} : Objects();
}

Objects Matches(std::string_view path, Hidden hidden)
{
    if (!path.starts_with('['))
        return Named(App().Root(), path, hidden);
    const size_t end = std::min(path.rfind(']'), path.size());
    Objects found;
    for (const Ref<SceneObject>& label : Reading(path.substr(1, end - 1)))
        for (const Ref<SceneObject>& object : Beside(label, path.substr(std::min(end + 2, path.size()))))
            if (std::ranges::count(found, object) == 0)
                found.push_back(object);
    return found;
}

int PanelDepthOf(const Ref<SceneObject>& object)
{
    const Ref<Panel> panel = object->Above<Panel>();
    return object->DrawnLayer() != Layer::Interface ? INT_MIN : panel ? panel->Depth() : 0;
}

// Returns the match in the topmost panel, or null if there is no match. Fails if that panel contains several matches.
Ref<SceneObject> TheOnly(Objects matches, std::string_view path)
{
    if (matches.empty())
        return nullptr;
    const int top = PanelDepthOf(std::ranges::max(matches, {}, PanelDepthOf));
    std::erase_if(matches, [&](const Ref<SceneObject>& object) { return PanelDepthOf(object) < top; });
    if (matches.size() > 1)
        Fail("{0} fits {1} objects, such as {2} and {3}", path, matches.size(), matches[0]->Path(), matches[1]->Path());
    return matches.front();
}

Ref<SceneObject> Shown(std::string_view path)
{
    return TheOnly(Matches(path, Hidden::Skip), path);
}

// ---- Simulating touches and keys

void StepFrame()
{
    App().Step(1 / App().Device().frameRate);
}

Vec2 PutFingerDown(const Aim& aim, std::string_view path, float seconds)
{
    if (!aim.obstacle.empty())
        Fail("{0} {1}", path, aim.obstacle);
    App().Single<Input>().FingerDown(aim.pixel);
    StepFrame();
    App().StepFor(seconds);
    return aim.pixel;
}

void LiftFinger()
{
    App().Single<Input>().FingerUp();
    StepFrame();
}

void Pull(Vec2 start, Vec2 way)
{
    for (int frame = 1; frame <= DRAG_FRAMES; ++frame)
    {
        App().Single<Input>().FingerMove(start + way * float(frame) / DRAG_FRAMES);
        StepFrame();
    }
    App().StepFor(REST_SECONDS);
    LiftFinger();
}

void Strike(Key key)
{
    App().Single<Input>().KeyDown(key);
}

// ---- Listing objects

std::string Describe(SceneObject& object)
{
    std::string line = object.Name();
    if (const Ref<Sprite> sprite = object.Get<Sprite>(); sprite && !sprite->SpriteName().empty())
        line += " <" + sprite->SpriteName() + (sprite->Entry() ? ">" : ", missing>");
    if (const Ref<Label> label = object.Get<Label>())
        line += " \"" + Text::Replace(label->PrintedText(), "\n", "\\n") + "\"";
    if (const Ref<TouchArea> area = object.Get<TouchArea>(); area && area->IsActive())
        line += " (touch)";
    return line;
}

void ListBelow(SceneObject& parent, const std::string& indent, std::string& lines)
{
    for (const Ref<SceneObject>& child : parent.Children())
    {
        if (!child->IsActive() || !(IsSeen(*child) || FirstActiveBelow<TouchArea>(*child)))
            continue;
        lines += indent + Describe(*child) + "\n";
        ListBelow(*child, indent + "  ", lines);
    }
}
} // namespace

// ---- Finding objects and reading their texts

Ref<SceneObject> Player::Find(std::string_view path) const
{
    if (const Ref<SceneObject> shown = Shown(path))
        return shown;
    if (const Ref<SceneObject> hidden = TheOnly(Matches(path, Hidden::Include), path))
        return hidden;
    Fail("there is no {0}", path);
}

bool Player::Sees(std::string_view path) const
{
    return std::ranges::any_of(Matches(path, Hidden::Skip), [](const Ref<SceneObject>& one) { return IsSeen(*one); });
}

std::string Player::Read(std::string_view path) const
{
    const Ref<SceneObject> object = Find(path);
    if (const Ref<TextInput> field = object->Get<TextInput>(); field && field->IsActive())
        return field->Value();
    if (const Ref<Label> label = FirstActiveBelow<Label>(*object))
        return label->PrintedText();
    Fail("{0} {1}", path, object->IsActive() ? "shows no text" : "is hidden");
}

std::string Player::Tree(std::string_view path) const
{
    SceneObject& top = path.empty() ? App().Root() : *Find(path);
    std::string lines = path.empty() ? "" : Describe(top) + "\n";
    ListBelow(top, path.empty() ? "" : "  ", lines);
    return lines;
}

// ---- Taking screenshots

void Player::Shot(const std::filesystem::path& file) const
{
    ImageTarget target;
    Stage::Current().Draw(target);
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    // `WriteFile` would replace a link or a device, such as /dev/stdout, by a new file.
    if (!(std::ofstream(file, std::ios::binary) << target.Result().ToPng() << std::flush))
        Fail("{0} could not be written: {1}", file.string(), std::generic_category().message(errno));
}

// ---- Waiting for some time, or until something appears or disappears

void Player::Wait(float seconds)
{
    App().StepFor(seconds);
}

void Player::Until(std::string_view path, float limit)
{
    std::string obstacle;
    std::optional<Rect> lastPlace;
    const auto isReady = [&]
    {
        const Ref<SceneObject> object = Shown(path);
        const Ref<TouchArea> area = object ? FirstActiveBelow<TouchArea>(*object) : nullptr;
        if (!area)
        {
            obstacle = object ? "is not to be seen" : "is not shown";
            return object && IsSeen(*object);
        }
        const Rect place = area->Node().World().Bounds(area->Area());
        const bool standsStill = std::exchange(lastPlace, place) == place;
        // Any touch area inside the object may take the tap, not only `area`, since `path` may name a whole screen.
        const Aim aim = AimAt(area->Node(), area->Area());
        const Ref<TouchArea> top = HitTest::AreaMeantAt(aim.pixel);
        obstacle = !aim.obstacle.empty() ? aim.obstacle : top && top->Node().IsAtOrBelow(*object) ? "" : CoveredBy(top);
        const Input& input = App().Single<Input>();
        return obstacle.empty() && standsStill && input.TakesTaps(top) && input.TakesTapsAt(aim.pixel);
    };
    if (!App().StepUntil(isReady, limit))
        Fail("after {0} s, {1} {2}", limit, path, obstacle.empty() ? "still moves" : obstacle);
}

void Player::Expect(std::string_view path, std::string_view text)
{
    std::string found = "is not shown";
    const auto shows = [&]
    {
        const Ref<SceneObject> object = Shown(path);
        if (!object || !FirstActiveBelow<Label>(*object))
            return false;
        std::vector<std::string> texts;
        for (const Ref<Label>& label : object->AllBelow<Label>())
            if (label->IsVisible())
                texts.push_back(label->PrintedText());
        found = Format("reads \"{0}\"", Text::Join(texts, " | "));
        return Text::Contains(Text::Join(texts, " | "), text);
    };
    if (!App().StepUntil(shows, PATIENCE))
        Fail("{0} {1}", path, found);
}

void Player::UntilGone(std::string_view path)
{
    if (!App().StepUntil([&] { return !Sees(path); }, PATIENCE))
        Fail("{0} is still there", path);
}

// ---- Taps, drags and typing

void Player::Tap(std::string_view path, float limit)
{
    Until(path, limit);
    Press(path);
}

void Player::Press(std::string_view path)
{
    Hold(path, 0);
}

void Player::Hold(std::string_view path, float seconds)
{
    PutFingerDown(AimToPress(*Find(path)), path, seconds);
    LiftFinger();
}

void Player::Drag(std::string_view path, Vec2 by, float hold)
{
    const Vec2 start = PutFingerDown(AimToDrag(*Find(path)), path, hold);
    Pull(start, by * Camera::ViewOf(Layer::Interface).PixelsPerUnit());
}

void Player::Drop(std::string_view path, std::string_view target)
{
    constexpr float PICK_UP_SECONDS = 0.6f;
    SceneObject& place = *Find(target);
    const Aim end = AimAt(place, Widget::LocalBounds(place));
    if (!end.obstacle.empty())
        Fail("{0} {1}", target, end.obstacle);
    const Vec2 start = PutFingerDown(AimToPress(*Find(path)), path, PICK_UP_SECONDS);
    Pull(start, end.pixel - start);
}

void Player::ScrollTo(std::string_view list, std::string_view path)
{
    constexpr float STRIDE = 120;
    Until(list);
    const Ref<ScrollView> view = FirstActiveBelow<ScrollView>(*Find(list));
    if (!view)
        Fail("{0} doesn't scroll", list);
    const auto isInReach = [&]
    {
        const Ref<SceneObject> object = Shown(path);
        return object && IsSeen(*object) &&
               (!FirstActiveBelow<TouchArea>(*object) || AimToPress(*object).obstacle.empty());
    };
    for (const Vec2 stride : {Vec2{-STRIDE, STRIDE}, Vec2{STRIDE, -STRIDE}})
        for (std::optional<float> before; before != view->Amount();)
        {
            if (isInReach())
                return;
            // On a slow connection a loading cover may lie over the list for a while, so wait until the list can be
            // dragged.
            App().StepUntil([&] { return AimToDrag(view->Node()).obstacle.empty(); }, PATIENCE);
            before = view->Amount();
            Drag(view->Node().Path(), view->m_Axis == ScrollAxis::Vertical ? Vec2{0, stride.y} : Vec2{stride.x, 0});
            Wait(0.5f);
        }
    Fail("{0} is nowhere in {1}", path, list);
}

Ref<TextInput> Player::EnterField(std::string_view path)
{
    const Ref<TextInput> named = FirstActiveBelow<TextInput>(*Find(path));
    PutFingerDown(AimToPress(named ? named->Node() : *Find(path)), path, 0);
    LiftFinger();
    const Ref<TextInput> field = App().Single<Input>().Focus();
    if (!field)
        Fail("{0} takes no text", path);
    if (!field->IsMarked())
        Strike(Key::Bottom);
    return field;
}

void Player::Type(std::string_view path, std::string_view text)
{
    EnterField(path);
    const std::vector<std::string> lines = Text::Split(text, '\n');
    for (const std::string& line : lines)
    {
        if (&line != &lines.front())
            Strike(Key::Return);
        App().Single<Input>().Type(line);
    }
    StepFrame();
}

void Player::Erase(std::string_view path)
{
    const Ref<TextInput> field = EnterField(path);
    for (size_t left = Text::Decode(field->Value()).size(); left > 0; --left)
        Strike(Key::Backspace);
    StepFrame();
}

void Player::Back()
{
    Strike(Key::Back);
    StepFrame();
}
