#include "Engine/Input/Input.h"

#include "Engine/Input/HitTest.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/DragPasser.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Camera.h"

namespace
{
constexpr double DOUBLE_CLICK_SECONDS = 0.35;
// Taps on something that has just changed are ignored for 0.4 s, so that the player can see the change first. The real
// wait is two frames longer than this constant, so two frames are subtracted here.
constexpr double REACTION_SECONDS = 0.4 - 2 * Application::FRAME;
// After a change on the screen, taps are ignored until a certain time. That time isn't known before the change has been
// drawn. Until then, this value is stored instead.
constexpr double NOT_SEEN_YET = std::numeric_limits<double>::infinity();

Ref<SceneObject> ObjectOf(const Ref<TouchArea>& area)
{
    return area ? Ref<SceneObject>(area->Node()) : nullptr;
}

// The scroll view around this one, if it scrolls in the other direction, like a vertical list that contains a
// horizontal strip. Otherwise null.
Ref<ScrollView> Around(const Ref<ScrollView>& view)
{
    const Ref<SceneObject> parent = view ? view->Node().Parent() : nullptr;
    const Ref<ScrollView> outer = parent ? parent->Above<ScrollView>() : nullptr;
    return outer && outer->m_Axis != view->m_Axis ? outer : nullptr;
}

// The time of the previous frame. The touches that this frame handles have begun since then.
double EarliestTouch()
{
    return App().Time().Now(Clock::Real) - App().Time().Delta(Clock::Real);
}

// The distance between two screen pixels, in interface units.
float Distance(Vec2 pixel, Vec2 other)
{
    return HitTest::LocalStep(App().Root(), pixel - other).Length();
}

bool Scrolls(const ScrollView& view, Vec2 way)
{
    return (view.m_Axis == ScrollAxis::Vertical) == (std::abs(way.y) > std::abs(way.x));
}

template <class... Parameters, class... Arguments>
void Tell(Ref<TouchArea> area, void (TouchListener::*news)(Parameters...), const Arguments&... arguments)
{
    if (area)
        area->Tell([&](TouchListener& listener) { (listener.*news)(arguments...); });
}

// Whether the listener `one` is told about touches on this area. The listener may belong to another object than the
// area.
bool IsHeardBy(const Ref<TouchArea>& area, const TouchListener& one)
{
    bool isHeard = false;
    if (area)
        area->Tell([&](const TouchListener& listener) { isHeard |= &listener == &one; });
    return isHeard;
}
} // namespace

Input::Input()
{
    App().OnInput.Add([this] { HandleQueue(); });
}

bool Input::WentDown(Key key) const
{
    return std::ranges::find(m_KeysDown, key) != m_KeysDown.end();
}

Ref<SceneObject> Input::Pressed() const
{
    return ObjectOf(m_Touch.area);
}

Vec2 Input::LastTouchSeenBy(const SceneObject& object) const
{
    return HitTest::WorldPoint(object, m_Place);
}

Ref<SceneObject> Input::Surface() const
{
    return m_Touch.isLost ? nullptr : ObjectOf(HitTest::AreaAt(m_Place));
}

void Input::ClaimDrag()
{
    m_Touch.isClaimed = true;
    LetGoOfScrollViews();
}

void Input::SetFocus(const Ref<TextInput>& field)
{
    if (field == m_Focus)
        return;
    KeepComposed();
    for (const Ref<TextInput>& changed : {std::exchange(m_Focus, field), field})
        if (changed)
            changed->FocusChanged();
}

// ---- Ignoring input for a moment

void Input::SkipPresses()
{
    m_SkipThroughFrame = App().Time().Frame() + 1;
}

void Input::SkipTaps(const Ref<SceneObject>& changed)
{
    const double now = EarliestTouch();
    std::erase_if(m_Changed,
                  [&](const auto& entry) { return !entry.first || entry.first == changed || entry.second <= now; });
    m_Changed.emplace_back(changed, NOT_SEEN_YET);
    m_Touch.isCatch |= !TakesTaps(m_Touch.area);
}

bool Input::TakesTaps(const Ref<TouchArea>& area) const
{
    const double now = EarliestTouch();
    const auto isIn = [&](const auto& entry)
    {
        const auto& [changed, end] = entry;
        return now < end && changed && area->Node().IsAtOrBelow(*changed);
    };
    return !area || std::ranges::none_of(m_Changed, isIn);
}

void Input::SkipTapsAt(Vec2 pixel)
{
    m_Obeyed = {pixel, NOT_SEEN_YET};
}

bool Input::TakesTapsAt(Vec2 pixel) const
{
    const auto& [place, end] = m_Obeyed;
    return TakesPresses() && (EarliestTouch() >= end || Distance(pixel, place) > HitTest::FINGERTIP);
}

void Input::TakeTapsAgain()
{
    m_Changed.clear();
    m_Obeyed = {};
}

bool Input::TakesPresses() const
{
    return App().Time().Frame() > m_SkipThroughFrame;
}

// ---- Input events from the window or a test

void Input::FingerDown(Vec2 pixel)
{
    m_Queue.push_back([=, this] { TakesPresses() ? Press(pixel) : void(); });
}

void Input::FingerMove(Vec2 pixel)
{
    // A mouse reports many moves in a frame. Of several in a row, only the last one counts.
    if (!m_Queue.empty() && m_Queue.size() == m_QueueAfterMove)
        m_Queue.pop_back();
    m_Queue.push_back([=, this] { Move(pixel); });
    m_QueueAfterMove = m_Queue.size();
}

void Input::FingerUp()
{
    m_Queue.push_back([this] { Release(false); });
}

void Input::FingerLost()
{
    m_Queue.push_back([this] { Release(true); });
}

void Input::Wheel(float notches)
{
    m_Queue.push_back([=, this] { Turn(notches); });
}

void Input::KeyDown(Key key)
{
    m_Queue.push_back([=, this] { TakesPresses() ? Strike(key) : void(); });
}

void Input::Type(std::string text)
{
    m_Queue.push_back([=, this] { TakeTyped(text); });
}

void Input::Paste(std::string text)
{
    m_Queue.push_back([=, this] { m_Focus ? m_Focus->Paste(text) : void(); });
}

void Input::Compose(std::string text, size_t cursor)
{
    const auto compose = [=, this]
    {
        // Once a new text is being composed, the input method no longer sends the previous one, which is in `m_Kept`.
        if (!text.empty())
            m_Kept.clear();
        if (m_Focus)
            m_Focus->Compose(text, cursor);
    };
    m_Queue.push_back(compose);
}

void Input::EndComposing()
{
    const auto end = [this]
    {
        // Stop ignoring the text of the previous composition. If that text arrives now, the player has typed it again.
        // But without a focus nothing can be typed, and a slow input method may send the text only to the next field.
        if (m_Focus)
            m_Kept.clear();
        KeepComposed();
    };
    m_Queue.push_back(end);
}

// ---- Handling the queued input events

// Taps on something that has just changed are ignored for a moment. This function sets the end of that moment.
void Input::StartReactions()
{
    const double end = App().Time().Now(Clock::Real) + REACTION_SECONDS;
    m_Obeyed.second = std::min(m_Obeyed.second, end);
    for (auto& [changed, takesTapsFrom] : m_Changed)
        takesTapsFrom = std::min(takesTapsFrom, end);
}

void Input::HandleQueue()
{
    StartReactions();
    m_KeysDown.clear();
    m_QueueAfterMove = 0;
    for (const std::function<void()>& handle : std::exchange(m_Queue, {}))
        Caller::Run(nullptr, "input", handle);
}

// ---- Touches and the mouse wheel

void Input::Press(Vec2 pixel)
{
    Release(true);
    KeepComposed();
    m_Place = pixel;
    m_Step = {};
    const Ref<TouchArea> area = HitTest::AreaMeantAt(pixel);
    m_Touch = {.isDown = true, .isCatch = !TakesTaps(area) || !TakesTapsAt(pixel), .start = pixel, .area = area};
    m_Touch.hasLeftField = m_Focus && !IsHeardBy(area, *m_Focus);
    if (m_Touch.hasLeftField)
        SetFocus(nullptr);
    HoldScrollViews();
    Tell(m_Touch.area, &TouchListener::OnPress, true);
}

void Input::HoldScrollViews()
{
    m_Touch.passer = m_Touch.area ? m_Touch.area->Node().Above<DragPasser>() : nullptr;
    if (m_Touch.passer)
        m_Touch.scrollViews = {m_Touch.passer->Inner(), m_Touch.passer->m_Outer};
    else
    {
        const Ref<ScrollView> view = HitTest::ScrollViewAt(m_Place, m_Touch.area);
        m_Touch.scrollViews = {view, Around(view)};
    }
    for (const Ref<ScrollView>& view : m_Touch.scrollViews)
    {
        if (!view)
            continue;
        m_Touch.isCatch |= view->IsGliding();
        view->Hold();
    }
}

void Input::LetGoOfScrollViews()
{
    for (const Ref<ScrollView>& view : std::exchange(m_Touch.scrollViews, {}))
        if (view)
            view->LetGo();
}

void Input::Move(Vec2 pixel)
{
    const Vec2 from = std::exchange(m_Place, pixel);
    if (!m_Touch.isDown)
        return Hover(HitTest::AreaAt(pixel));
    if (pixel == from)
        return;
    m_Step = pixel - from;
    if (m_Touch.isDragging)
        return Drag(m_Step);
    if (!m_Touch.isClaimed && IsStillATap())
        return;

    // The first step covers the whole distance so far, so that what is dragged stays under the finger.
    m_Touch.isDragging = true;
    m_Step = pixel - m_Touch.start;
    Tell(m_Touch.area, &TouchListener::OnDragStart);
    ChooseScrollView();
    Drag(m_Step);
}

// Whether the touch still counts as a tap. The finger may have moved by up to `DRAG_DISTANCE`. On a button that can't
// be dragged or scrolled, it may have moved further, since a thumb rolls while it presses.
bool Input::IsStillATap() const
{
    const float distance = Distance(m_Place, m_Touch.start);
    if (distance <= DRAG_DISTANCE)
        return true;
    const Ref<TouchArea>& area = m_Touch.area;
    const auto isDragged = [](const Ref<ScrollView>& view)
    { return view && (view->CanScroll() || view->m_DragWhenFits); };
    // A finger that moves this far on a very large button, such as the dark background behind a popup, is swiping.
    const auto isGround = [](const TouchArea& button) { return button.Size().y > Camera::INTERFACE_SIZE; };
    return distance <= HitTest::FINGERTIP && area && area->Node().DrawnLayer() == Layer::Interface &&
           area->Node().Get<Button>() && area->Node().GetAll<TouchListener>().size() == 1 && !isGround(*area) &&
           std::ranges::none_of(m_Touch.scrollViews, isDragged) && HitTest::AreaMeantAt(m_Place) == area;
}

// A scroll view may lie within another one. The first direction of the finger decides which of the two scrolls.
void Input::ChooseScrollView()
{
    std::vector<Ref<ScrollView>>& views = m_Touch.scrollViews;
    if (!m_Touch.passer && views.size() == 2 && views[1] && !Scrolls(*views[0], m_Step))
        std::swap(views[0], views[1]);
}

void Input::Drag(Vec2 step)
{
    OnDrag.Raise(Pressed(), step);
    Tell(m_Touch.area, &TouchListener::OnDrag, step);
    if (m_Touch.scrollViews.empty())
        return;
    const Ref<ScrollView> view = m_Touch.passer ? m_Touch.passer->ViewFor(step) : m_Touch.scrollViews.front();
    if (view && view->IsActive())
        view->Drag(HitTest::LocalStep(view->Node(), step));
}

void Input::Release(bool isLost)
{
    if (!std::exchange(m_Touch.isDown, false))
        return;
    m_Touch.isLost = isLost;
    // Find the area under the finger before any handler runs, since a handler may move or destroy it.
    const Ref<TouchArea> under = isLost ? nullptr : HitTest::AreaAt(m_Place);
    const bool isTap = !isLost && !m_Touch.isDragging && !m_Touch.isClaimed && !m_Touch.isCatch &&
                       HitTest::AreaMeantAt(m_Touch.start) == m_Touch.area;

    LetGoOfScrollViews();
    if (m_Touch.isDragging)
    {
        if (m_Touch.area && under != m_Touch.area)
            Tell(under, &TouchListener::OnDrop, Pressed());
        Tell(m_Touch.area, &TouchListener::OnDragEnd);
    }
    Tell(m_Touch.area, &TouchListener::OnPress, false);
    if (isTap)
        Click();
    m_Touch = {};
}

void Input::Click()
{
    const double now = App().Time().Now(Clock::Real);
    const bool isDouble = m_Touch.area == m_LastClicked && now - m_LastClickTime < DOUBLE_CLICK_SECONDS;
    m_LastClicked = isDouble ? nullptr : m_Touch.area;
    m_LastClickTime = now;

    // A link in a text is hit where the finger went down, not where it slipped to.
    m_Place = m_LastTap = m_Touch.start;
    OnClick.Raise(Pressed());
    Tell(m_Touch.area, &TouchListener::OnClick);
    if (isDouble)
        Tell(m_Touch.area, &TouchListener::OnDoubleClick);
}

void Input::Hover(const Ref<TouchArea>& area)
{
    if (area == m_Hovered)
        return;
    Tell(std::exchange(m_Hovered, area), &TouchListener::OnHover, false);
    Tell(area, &TouchListener::OnHover, true);
}

void Input::Turn(float notches)
{
    const Ref<TouchArea> area = HitTest::AreaAt(m_Place);
    const Ref<DragPasser> passer = area ? area->Node().Above<DragPasser>() : nullptr;
    Ref<ScrollView> view = passer ? passer->Inner() : HitTest::ScrollViewAt(m_Place, area);
    if (const Ref<ScrollView> list = passer ? nullptr : Around(view); list && list->m_Axis == ScrollAxis::Vertical)
        view = list;
    Tell(area, &TouchListener::OnWheel, notches);
    if (view)
        view->Turn(notches);
}

// ---- Keyboard input and composed text

bool Input::IsComposing() const
{
    return m_Focus && !m_Focus->m_Composing.empty();
}

void Input::KeepComposed()
{
    if (!IsComposing())
        return;
    m_Kept = m_Focus->m_Composing;
    m_Focus->Insert(std::string(m_Kept));
}

void Input::TakeTyped(std::string_view text)
{
    // `m_Kept` is a composed text that the field already contains. Many input methods still deliver this text,
    // sometimes in pieces: don't insert it again.
    if (m_Kept.starts_with(text))
        m_Kept.erase(0, text.size());
    else if (m_Focus)
        m_Focus->Insert(text);
}

// While a text field has the focus, it gets every key. The back key then only takes the focus away from the field.
void Input::Strike(Key key)
{
    if (m_Focus)
        m_Focus->Strike(key);
    else
        m_KeysDown.push_back(key);
}
