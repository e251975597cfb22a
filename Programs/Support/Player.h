#pragma once

#include "Engine/Scene/SceneObject.h"

#include <filesystem>
#include <stdexcept>

class TextInput;

// Plays the running game as a person would: it taps, drags and types. The game runs on until each action is done. If
// something is impossible, the function throws a `Failure` that says why.
//
// A path names an object by its parents and itself, such as "Dialog/Buttons/OK". It may begin at any parent, and leave
// out names in between. If several shown objects fit, the one in the topmost panel is meant. A path may begin with a
// text that is on the screen: "[Upgrade]" is the button with this text, and "[Farm]/BuildBtn" is the BuildBtn nearest
// to the text "Farm".
class Player
{
public:
    static constexpr float PATIENCE = 20;

    struct Failure : std::runtime_error
    {
        using std::runtime_error::runtime_error;
    };

    // Finds an object that is shown, or if there is none, a hidden one.
    Ref<SceneObject> Find(std::string_view path) const;
    // Whether any part of the object is visible on the screen.
    bool Sees(std::string_view path) const;
    // Returns the text of the input field, or else of the first label that is shown in the object.
    std::string Read(std::string_view path) const;
    // The objects that are visible or take touches, one per line, with their texts and sprites.
    std::string Tree(std::string_view path = {}) const;

    void Wait(float seconds);
    // Waits until the object is visible. If the object takes touches, also waits until it can be tapped.
    void Until(std::string_view path, float limit = PATIENCE);
    // Waits until the labels of the object contain this text. The texts of several labels are joined with " | ".
    void Expect(std::string_view path, std::string_view text);
    void UntilGone(std::string_view path);

    // Waits for the object, and presses it.
    void Tap(std::string_view path, float limit = PATIENCE);
    // Taps the middle of the first touch area at or below the object, without waiting.
    void Press(std::string_view path);
    void Hold(std::string_view path, float seconds);
    // Holds the object for `hold` seconds, and then drags it by this distance in interface units. Y points up.
    void Drag(std::string_view path, Vec2 by, float hold = 0);
    void Drop(std::string_view path, std::string_view target);
    // Drags a list until the object at `path` is visible and, if it takes touches, can be tapped. `list` names the
    // list, or an object that contains it.
    void ScrollTo(std::string_view list, std::string_view path);
    // Taps the field, and types the text. If the tap selects the old text, the new text replaces it. Otherwise, the new
    // text is added at the end. The field keeps the focus. A line break presses the return key.
    void Type(std::string_view path, std::string_view text);
    // Taps the field, and holds the backspace key until it is empty.
    void Erase(std::string_view path);
    void Back();

    // Saves what the screen shows as a PNG file.
    void Shot(const std::filesystem::path& file) const;

private:
    // Taps the field, and puts the cursor at its end.
    Ref<TextInput> EnterField(std::string_view path);
};
