#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Input/Key.h"
#include "Engine/Scene/SceneObject.h"

class DragPasser;
class ScrollView;
class TextInput;
class TouchArea;

// Handles the touches of one finger, and the keyboard. The only object of this class is App().Single<Input>(). Touches
// and keys wait in a queue until the next frame begins. Positions are in screen pixels, from the lower left corner. A
// step is how far the finger has moved, also in screen pixels.
class Input
{
public:
    // How far a finger may move during a tap, in interface units. On a phone this is 1.6 mm. On some buttons, the
    // finger may move further.
    static constexpr float DRAG_DISTANCE = 18;

    Input();

    // ---- Tap and drag events

    // Both events get the touched object, or null. They are raised before the object's own OnClick and OnDrag.
    Event<Ref<SceneObject>> OnClick;
    Event<Ref<SceneObject>, Vec2> OnDrag;

    // ---- Ignoring input for a moment

    // Ignores every touch and key press that begins in this frame or the next. Otherwise something behind a screen that
    // is just being opened would receive them.
    void SkipPresses();
    // Ignores taps on this object for a moment. Call this when the object or something inside it has appeared, moved or
    // been replaced, since the player needs time to see the change.
    void SkipTaps(const Ref<SceneObject>& changed);
    bool TakesTaps(const Ref<TouchArea>& area) const;
    // Ignores taps near this pixel for a moment. Call this when a tap there has taken effect, so that a quick second
    // tap does nothing.
    void SkipTapsAt(Vec2 pixel);
    bool TakesTapsAt(Vec2 pixel) const;
    // Ends the effect of SkipTaps and SkipTapsAt.
    void TakeTapsAgain();

    // ---- Pressed keys, the current touch and the last tap

    // True only in the frame in which the key went down.
    bool WentDown(Key key) const;
    bool IsFingerDown() const { return m_Touch.isDown; }
    // The object on which the finger went down, or null. A click handler can still read it.
    Ref<SceneObject> Pressed() const;
    Vec2 LastStep() const { return m_Step; }
    // Where the finger or the mouse is, in the same world coordinates as `object`. In a click handler, this is where
    // the tap began.
    Vec2 LastTouchSeenBy(const SceneObject& object) const;
    // Where the last tap was. The mouse may have moved on since.
    Vec2 LastTap() const { return m_LastTap; }
    // Whether the end of a tap or a drag is being handled, or a key went down in this frame.
    bool IsHandlingInput() const { return (m_Touch.area && !m_Touch.isDown) || !m_KeysDown.empty(); }
    // Whether the tap that is being handled has taken the focus from a field.
    bool HasLeftField() const { return m_Touch.hasLeftField; }
    // The object that is under the finger now, or null.
    Ref<SceneObject> Surface() const;

    // Makes the current touch a drag of the pressed object. The touch then neither scrolls nor counts as a tap.
    void ClaimDrag();

    // ---- The focused text field

    // The field that receives what is typed, or null.
    Ref<TextInput> Focus() const { return m_Focus; }
    void SetFocus(const Ref<TextInput>& field);

    // ---- Input events from the window or a test

    void FingerDown(Vec2 pixel);
    // Also called while the finger is up, since a mouse can hover.
    void FingerMove(Vec2 pixel);
    void FingerUp();
    // Cancels the touch, for example because the window has lost the focus.
    void FingerLost();
    // Positive `notches` scroll towards the start of a list.
    void Wheel(float notches);
    void KeyDown(Key key);
    void Type(std::string text);
    void Paste(std::string text);
    // Sets the text that an input method is still composing: the field shows it, but it is not yet part of the value.
    // `cursor` is the cursor's place within it, in characters.
    void Compose(std::string text, size_t cursor = std::string::npos);
    bool IsComposing() const;
    // Ends the composition. The field keeps the composed text, and ignores it if the input method sends it again.
    void EndComposing();

private:
    struct Touch
    {
        bool isDown = false;
        bool isDragging = false;
        bool isClaimed = false;
        bool isLost = false;
        // The touch doesn't count as a tap: it has stopped a list that was moving fast, or the screen has just changed
        // under the finger.
        bool isCatch = false;
        bool hasLeftField = false;
        Vec2 start;
        Ref<TouchArea> area;
        Ref<DragPasser> passer;
        // The inner scroll view, and the outer one around it. Either may be null.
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
    // The length of the queue when the last move was added. If nothing follows that move, the next move replaces it.
    size_t m_QueueAfterMove = 0;
    int64_t m_SkipThroughFrame = -1;
    // The objects on which taps are ignored, each with the time at which that ends. See `SkipTaps`.
    std::vector<std::pair<Ref<SceneObject>, double>> m_Changed;
    // The pixel around which taps are ignored, with the time at which that ends. See `SkipTapsAt`.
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
    // The text that the last composition has left in the field. If the input method sends it again, it is ignored.
    std::string m_Kept;
};
