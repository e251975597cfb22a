#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Input/Key.h"
#include "Engine/Scene/SceneObject.h"

class DragPasser;
class ScrollView;
class TextInput;
class TouchArea;

// One finger and a keyboard: App().Single<Input>(). What the window or a test reports is queued, and handled in step 1
// of the next frame. Places and steps are screen pixels, from the lower left.
class Input
{
public:
    // A finger that travels further than this many interface units drags, and is no tap: 1.6 mm on a phone.
    static constexpr float DRAG_DISTANCE = 18;

    Input();

    // ---- For the game

    // Before the touched object hears of it. The object is none where nothing was hit.
    Event<Ref<SceneObject>> OnClick;
    Event<Ref<SceneObject>, Vec2> OnDrag;

    // No touch begins in this frame or the next, and no key goes down: what was just opened is not there yet to catch
    // them.
    void SkipPresses();
    // Something in here has moved, or become another. A touch that is down, or comes before anyone can have seen it,
    // was meant for what was there: it scrolls and drags, but is no tap.
    void SkipTaps(const Ref<SceneObject>& changed);
    bool TakesTaps(const Ref<TouchArea>& area) const;
    // What a tap there has asked for is done. Another on its place, before anyone can have seen so, is none either.
    void SkipTapsAt(Vec2 pixel);
    bool TakesTapsAt(Vec2 pixel) const;
    // Who taps on means whatever has come there.
    void TakeTapsAgain();

    // True only in the frame in which the key went down.
    bool WentDown(Key key) const;
    bool IsFingerDown() const { return m_Touch.isDown; }
    // The object that the finger went down on, also while its click is handled.
    Ref<SceneObject> Pressed() const;
    Vec2 LastStep() const { return m_Step; }
    // The last touch in the world, as the camera that draws this object sees it. A tap's is where it began.
    Vec2 LastTouchSeenBy(const SceneObject& object) const;
    // Where the last tap was. A mouse may have gone on since.
    Vec2 LastTap() const { return m_LastTap; }
    // The tap that is being handled has taken the focus from a field.
    bool HasLeftField() const { return m_Touch.hasLeftField; }
    // What the finger is over now, or none.
    Ref<SceneObject> Surface() const;

    // ---- For controls

    // The running touch is the pressed object's alone: no scroll view follows it, and it is no tap.
    void ClaimDrag();
    // The field that takes what is typed, or none.
    Ref<TextInput> Focus() const { return m_Focus; }
    void SetFocus(const Ref<TextInput>& field);

    // ---- For the window and for tests

    void FingerDown(Vec2 pixel);
    // Also while the finger is up: a mouse hovers.
    void FingerMove(Vec2 pixel);
    void FingerUp();
    // Ends the touch without a tap or a drop, as when the window is left.
    void FingerLost();
    // Positive notches lead to the start of a list.
    void Wheel(float notches);
    void KeyDown(Key key);
    void Type(std::string text);
    void Paste(std::string text);
    // What an input method is still composing: the field shows it, but it is not yet part of the text. `cursor` counts
    // the characters of it that stand before the cursor.
    void Compose(std::string text, size_t cursor = std::string::npos);
    bool IsComposing() const;
    // Whatever ends a composition, the field keeps what it shows. A touch and a change of the focus end it by
    // themselves; for all else, the window calls this. Many input methods then still deliver the same text, as if it
    // was typed: that copy is dropped.
    void EndComposing();

private:
    struct Touch
    {
        bool isDown = false;
        bool isDragging = false;
        bool isClaimed = false;
        bool isLost = false;
        // It stopped a gliding list, which is all that the player meant; or what he meant is no longer there.
        bool isCatch = false;
        bool hasLeftField = false;
        Vec2 start;
        Ref<TouchArea> area;
        Ref<DragPasser> passer;
        // The first is the one under the finger; the second a passer's outer one, or the one around it that goes the
        // other way. Either may be none.
        std::vector<Ref<ScrollView>> scrollViews;
    };

    void StartReactions();
    void HandleQueue();
    void KeepComposed();
    void TakeTyped(std::string_view text);
    bool TakesPresses() const;
    void Press(Vec2 pixel);
    void Move(Vec2 pixel);
    bool IsStillATap() const;
    void HoldScrollViews();
    void LetGoOfScrollViews();
    void ChooseScrollView();
    void Drag(Vec2 step);
    void Release(bool isLost);
    void Click();
    void Turn(float notches);
    void Strike(Key key);
    void Hover(const Ref<TouchArea>& area);

    std::vector<std::function<void()>> m_Queue;
    // How long the queue was after the last move.
    size_t m_QueueAfterMove = 0;
    int64_t m_SkipThroughFrame = -1;
    // Each with the time from which it takes taps again.
    std::vector<std::pair<Ref<SceneObject>, double>> m_Changed;
    // The place of the last tap that was obeyed, with the same.
    std::pair<Vec2, double> m_Obeyed;
    std::vector<Key> m_KeysDown;
    Vec2 m_Place;
    Vec2 m_LastTap;
    Vec2 m_Step;
    Touch m_Touch;
    Ref<TouchArea> m_Hovered;
    Ref<TouchArea> m_LastClicked;
    double m_LastClickTime = 0;
    Ref<TextInput> m_Focus;
    // The composed text that the field has kept, as long as the input method may still deliver it.
    std::string m_Kept;
};
