#pragma once

#include "Engine/Scene/SceneObject.h"

#include <filesystem>
#include <stdexcept>

class TextInput;

// Plays the running application as a person would, for ./look and for the tests: through the real hit test, and
// stepping the frames that each act takes. What can't be done throws a Failure that says why.
//
// A path is a slash path from the top of the tree, or any tail of one; it may leave out the names in between. Of
// several objects that are shown, the one in the topmost panel is meant. A path may begin with a text that is on the
// screen:
// "[Upgrade]" is the button that says so, and "[Farm]/BuildBtn" the BuildBtn nearest to that word.
class Player
{
public:
    static constexpr float PATIENCE = 20;

    struct Failure : std::runtime_error
    {
        using std::runtime_error::runtime_error;
    };

    // The object, shown if there is such a one, else hidden.
    Ref<SceneObject> Find(std::string_view path) const;
    // Whether something of it can be seen: shown, within clip area and view, not transparent, its sprite there.
    bool Sees(std::string_view path) const;
    // The text of the input or the first shown label at or below it, without marks.
    std::string Read(std::string_view path) const;
    // What is seen or takes touches, an object a line, with their texts and sprites.
    std::string Tree(std::string_view path = {}) const;

    void Wait(float seconds);
    // Until it is seen; one that takes touches, until it stands still, nothing covers it, and a tap on it counts.
    void Until(std::string_view path, float limit = PATIENCE);
    // Until the labels at and below it, with " | " between them, contain this.
    void Expect(std::string_view path, std::string_view text);
    void UntilGone(std::string_view path);

    // Waits for it, and presses it.
    void Tap(std::string_view path, float limit = PATIENCE);
    // A tap on the middle of the first touch area at or below it.
    void Press(std::string_view path);
    void Hold(std::string_view path, float seconds);
    // By interface units, y upwards, after holding it for some seconds. The finger rests before it lifts.
    void Drag(std::string_view path, Vec2 by, float hold = 0);
    // Picks it up, and lets it go over the target.
    void Drop(std::string_view path, std::string_view target);
    // Drags the list at or below `list`, first towards its end, until the other is in reach.
    void ScrollTo(std::string_view list, std::string_view path);
    // Taps the field, and types as a person does: over what the tap has marked, else behind what stands there.
    // The field keeps the focus until the next act takes it away. "\n" is the return key.
    void Type(std::string_view path, std::string_view text);
    // Taps the field, and holds the backspace key until it is empty.
    void Erase(std::string_view path);
    void Back();

    // Writes what the screen shows as a PNG file.
    void Shot(const std::filesystem::path& file) const;

private:
    // With the cursor at its end.
    Ref<TextInput> EnterField(std::string_view path);
};
