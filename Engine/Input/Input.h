#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Input/Key.h"
#include "Engine/Scene/SceneObject.h"

class DragPasser;
class ScrollView;
class TextInput;
class TouchArea;

// One finger and a keyboard: App().Single<Input>(). What the window or a test reports is queued, and handled at the
// start of the next frame. Places and steps are screen pixels, from the lower left.
class Input
{
public:
    // A finger that travels further than this many interface units drags, and is no tap: 1.6 mm on a phone.
    static constexpr float DRAG_DISTANCE = 18;

    Input();

    // ---- For the game

    // Raised before the touched object is told. The object is null if the finger hit nothing.
    Event<Ref<SceneObject>> OnClick;
    Event<Ref<SceneObject>, Vec2> OnDrag;

    // Ignores every touch and key press that begins in this frame or the next. Otherwise something behind a screen that
    // is just being opened would receive them.
    void SkipPresses();
    // To be called when something at or below `changed` has moved or been replaced. A touch that is already down, or
    // that begins before the player can have seen the change, was meant for what was there before: it can scroll and
    // drag, but it is no tap.
    void SkipTaps(const Ref<SceneObject>& changed);
    bool TakesTaps(const Ref<TouchArea>& area) const;
    // To be called when the action of a tap on this pixel is done. Another tap there, before the player can have seen
    // the result, is ignored as well.
    void SkipTapsAt(Vec2 pixel);
    bool TakesTapsAt(Vec2 pixel) const;
    // Ends the effect of SkipTaps and SkipTapsAt.
    void TakeTapsAgain();

    // True only in the frame in which the key went down.
    bool WentDown(Key key) const;
    bool IsFingerDown() const { return m_Touch.isDown; }
    // The object that the finger went down on, also while its click is handled.
    Ref<SceneObject> Pressed() const;
    Vec2 LastStep() const { return m_Step; }
    // The world position of the last touch, for the camera that draws this object. For a tap, it is where the tap
    // began.
    Vec2 LastTouchSeenBy(const SceneObject& object) const;
    // Where the last tap was. The mouse may have moved on since.
    Vec2 LastTap() const { return m_LastTap; }
    // Whether the tap that is being handled has taken the focus from a field.
    bool HasLeftField() const { return m_Touch.hasLeftField; }
    // The object that is under the finger now, or null.
    Ref<SceneObject> Surface() const;

    // ---- For controls

    // Gives the current touch to the pressed object alone: no scroll view follows it, and it is no tap.
    void ClaimDrag();
    // The field that receives what is typed, or null.
    Ref<TextInput> Focus() const { return m_Focus; }
    void SetFocus(const Ref<TextInput>& field);

    // ---- For the window and for tests

    void FingerDown(Vec2 pixel);
    // Also called while the finger is up, since a mouse can hover.
    void FingerMove(Vec2 pixel);
    void FingerUp();
    // Ends the touch without a tap or a drop, as when the window is left.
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
    // Ends the composition; the field keeps the composed text. A touch or a change of the focus does the same by
    // itself; in all other cases the window calls this. Many input methods still deliver the same text afterwards, as
    // if it was typed. That copy is dropped.
    void EndComposing();

private:
    struct Touch
    {
        bool isDown = false;
        bool isDragging = false;
        bool isClaimed = false;
        bool isLost = false;
        // The touch is no tap: it has stopped a gliding list, or what the player meant is no longer there.
        bool isCatch = false;
        bool hasLeftField = false;
        Vec2 start;
        Ref<TouchArea> area;
        Ref<DragPasser> passer;
        // The inner scroll view and the outer one around it; either may be null. Without a `passer`, the outer one only
        // counts if it scrolls in the other direction.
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
    // The objects of `SkipTaps`, each with the time from which it accepts taps again.
    std::vector<std::pair<Ref<SceneObject>, double>> m_Changed;
    // The place of `SkipTapsAt`, with the time from which it accepts taps again.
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
    // The composed text that the field has kept, while the input method may still deliver it.
    std::string m_Kept;
};
