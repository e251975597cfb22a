#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Input/Key.h"
#include "Engine/Interface/TouchArea.h"

class Label;
class Widget;

NAMED_ENUM(InputKind, Standard, Password, NumberPad);

// A text field. The first tap gives it the focus, and the next one sets the cursor. The return key, the back key or a
// tap elsewhere takes the focus away. In a field of several lines, the first tap also sets the cursor, and the return
// key begins a new line. When a field for a number or a password gets the focus, its whole text is selected, so that
// typing replaces it. The field gives its object a touch area if there is none.
//
// Any element of a template can have these attributes:
//
//   input="yes"
//   input-label="Label"       the path of the label (see FindNear); by default, the first label in the object
//   value="..."  placeholder="..."  limit="12"  kind="password"  multiline="yes"
//   cursor-color="cinnabar"
class TextInput : public TouchListener
{
public:
    const std::string& Value() const { return m_Value; }
    // Cuts the text to the limit, and raises no event. The cursor keeps its distance from the end.
    void SetValue(std::string_view value);
    // Shown while the field is empty and without the focus.
    void SetPlaceholder(std::string placeholder);
    // In UTF-16 units; 0 for no limit.
    void SetLimit(int limit);
    // With NumberPad, the field accepts only digits.
    void SetKind(InputKind kind);
    void SetReadOnly(bool readOnly);

    bool HasFocus() const;
    void SetFocus(bool focus);
    // Whether all of the text is selected, so that the next letter replaces it.
    bool IsMarked() const { return m_IsMarked; }
    // The widget of the cursor, or null until the field has the focus for the first time.
    const Ref<Widget>& Cursor() const { return m_Caret; }

    // Raised after each edit by the player, with the whole text.
    Event<std::string> OnTyped;
    // Raised after OnTyped, and also when a key has only moved the cursor or an input method is still composing. It is
    // meant for views that follow the cursor.
    Event<> OnChange;
    Event<> OnSubmit;
    Event<Key> OnKey;

    void Read(const Attributes& attributes) override;

private:
    friend class Input;

    void OnCreate() override;
    void OnDisable() override;
    void OnClick() override;
    void OnDoubleClick() override;

    // Moves the cursor to the end. A number or a password is then also selected, so that typing replaces it.
    void GoToEnd();
    void FocusChanged();
    // Typing replaces the text from here to the cursor.
    size_t EditStart() const { return m_IsMarked ? 0 : m_Cursor; }
    void Insert(std::string_view typed);
    void Paste(std::string text);
    void Compose(std::string text, size_t cursor);
    void Strike(Key key);
    void FocusNextField();
    void ChangeLine(int linesUp);
    size_t IndexOnLine(Vec2 place) const;
    void MoveTo(size_t index);
    void Replace(size_t from, size_t to, std::u32string_view text);
    Ref<Label> FindLabel() const;
    void Show();
    void KeepCursorInView(std::u32string_view text, size_t cursor);
    void ShowCaret(size_t index);
    Routine Blink();

    std::string m_Value;
    std::string m_Placeholder;
    // The text that the player is still composing with an input method.
    std::string m_Composing;
    // These three positions count code points. `m_ComposingCursor` is the cursor's position in `m_Composing`.
    size_t m_ComposingCursor = 0;
    size_t m_Cursor = 0;
    size_t m_FirstShown = 0;
    // The `x` to which Up and Down return the cursor after a shorter line. Any other key or a tap resets it.
    std::optional<float> m_Column;
    // Whether all of the text is selected. The cursor is then at its end.
    bool m_IsMarked = false;
    // The valid number that the field shows when it loses the focus. Set only while the field shows an unfinished
    // number, such as 00 after the player has deleted the 1 of 100.
    std::optional<std::string> m_Settled;
    int m_Limit = 0;
    InputKind m_Kind = InputKind::Standard;
    bool m_ReadOnly = false;
    bool m_Multiline = false;
    std::string m_LabelPath;
    Ref<Label> m_Label;
    Ref<Widget> m_Caret;
    Color m_CursorColor = Color::Rgb(0x808080);
    RoutineHandle m_Blinking;
};
