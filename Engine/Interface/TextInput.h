#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Input/Key.h"
#include "Engine/Interface/TouchArea.h"

class Label;
class Widget;

NAMED_ENUM(InputKind, Standard, Password, NumberPad);

// A text field. A tap gives it the focus; the return key, the back key or a tap elsewhere takes it away. The next tap
// sets the cursor, and in a text of several lines so does the first. A tap on a number, or on a password, which nobody
// can read to correct it, first marks all of it: what is typed then replaces it. It gives its object a touch area if
// that has none. On any element of a template:
//
//   input="yes"
//   input-label="Label"       the label that shows the text (see FindNear); else the first one at or below the object
//   value="..."  placeholder="..."  limit="12"  kind="password"  multiline="yes"
//   cursor-color="cinnabar"
class TextInput : public TouchListener
{
public:
    const std::string& Value() const { return m_Value; }
    // Cut to the limit. It raises no event. The cursor stays where it is, counted from the end.
    void SetValue(std::string_view value);
    // Shown while the field is empty and without the focus.
    void SetPlaceholder(std::string placeholder);
    // In UTF-16 units; 0 is none.
    void SetLimit(int limit);
    // The number pad lets only digits through.
    void SetKind(InputKind kind);
    void SetReadOnly(bool readOnly);

    bool HasFocus() const;
    void SetFocus(bool focus);
    // The next letter replaces all that stands there.
    bool IsMarked() const { return m_IsMarked; }
    // None before the field has the focus for the first time.
    const Ref<Widget>& Cursor() const { return m_Caret; }

    // After each edit by the player, with the whole text.
    Event<std::string> OnTyped;
    // After OnTyped, and also when only the cursor has moved or an input method is still composing: for a view that
    // follows the cursor.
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

    // Marks what is typed over.
    void GoToEnd();
    void FocusChanged();
    // What an edit replaces ends at the cursor, and begins here.
    size_t EditStart() const { return m_IsMarked ? 0 : m_Cursor; }
    void Insert(std::string_view typed);
    void Paste(std::string text);
    void Compose(std::string text, size_t cursor);
    void Strike(Key key);
    void FocusNextField();
    void Replace(size_t from, size_t to, std::u32string_view text);
    Ref<Label> FindLabel() const;
    void Show();
    void KeepCursorInView(std::u32string_view text, size_t cursor);
    void ShowCaret(size_t index);
    Routine Blink();

    std::string m_Value;
    std::string m_Placeholder;
    std::string m_Composing;
    // In code points. The first is the cursor's place within m_Composing.
    size_t m_ComposingCursor = 0;
    size_t m_Cursor = 0;
    size_t m_FirstShown = 0;
    // All of the text, with the cursor at its end.
    bool m_IsMarked = false;
    // What the game has made of a number that lacks its first digits. It shows when the player leaves the field.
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
