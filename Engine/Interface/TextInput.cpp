#include "Engine/Interface/TextInput.h"

#include "Engine/Core/Text.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/FindNear.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(TextInput, "input");

namespace
{
constexpr float BLINK_SECONDS = 0.5f;
constexpr float CARET_WIDTH = 2;
constexpr float MARK_ALPHA = 0.35f;
// The space that stays free at each end of the field when its text is too long to fit.
constexpr float MARGIN = 14;
constexpr Color PLACEHOLDER_SHADE = {255, 255, 255, 128};
// The frame of a read-only field is faint, so that players don't try to type there.
constexpr Color READ_ONLY_SHADE = {255, 255, 255, 90};

// Turns a full-width digit from an East Asian keyboard into an ASCII digit.
char32_t NarrowDigit(char32_t c)
{
    return c >= U'０' && c <= U'９' ? c - U'０' + U'0' : c;
}

class Caret : public Widget
{
    bool HasContent() const override { return true; }
    void Fill(Mesh& mesh, float) override { mesh.Add(nullptr, LocalRect(), {}, Tint()); }
};
} // namespace

void TextInput::Read(const Attributes& attributes)
{
    attributes.Flag("input");
    m_LabelPath = attributes.Text("input-label", m_LabelPath);
    m_Value = attributes.Text("value", m_Value);
    m_Placeholder = attributes.Text("placeholder", m_Placeholder);
    m_Limit = attributes.Int("limit", m_Limit);
    m_Kind = attributes.Choice("kind", m_Kind);
    m_Multiline = attributes.Flag("multiline", m_Multiline);
    m_CursorColor = attributes.Colour("cursor-color", m_CursorColor);
}

void TextInput::OnCreate()
{
    Node().GetOrAdd<TouchArea>();
    Show();
}

void TextInput::SetValue(std::string_view value)
{
    const size_t behind = Text::Decode(m_Value).size() - m_Cursor;
    m_Value = m_Limit > 0 ? Text::Left(value, m_Limit) : std::string(value);
    const size_t length = Text::Decode(m_Value).size();
    m_Cursor = length - std::min(behind, length);
    m_IsMarked &= length > 0;
    m_Settled.reset();
    Show();
}

void TextInput::SetPlaceholder(std::string placeholder)
{
    m_Placeholder = std::move(placeholder);
    Show();
}

void TextInput::SetLimit(int limit)
{
    m_Limit = limit;
    SetValue(std::string(m_Value));
}

void TextInput::SetKind(InputKind kind)
{
    m_Kind = kind;
    Show();
}

void TextInput::SetReadOnly(bool readOnly)
{
    m_ReadOnly = readOnly;
    if (const Ref<Widget> field = Node().Get<Widget>())
        field->SetShade(readOnly ? READ_ONLY_SHADE : Color());
    if (readOnly)
        SetFocus(false);
}

// ---- Keyboard focus

bool TextInput::HasFocus() const
{
    return App().Single<Input>().Focus().Get() == this;
}

void TextInput::SetFocus(bool focus)
{
    if (focus ? IsActive() && !m_ReadOnly : HasFocus())
        App().Single<Input>().SetFocus(focus ? this : nullptr);
}

void TextInput::OnDisable()
{
    if (m_Blinking.IsRunning())
        SetFocus(false);
}

void TextInput::OnClick()
{
    const bool isFirst = !HasFocus();
    SetFocus(true);
    if (!HasFocus() || !m_Label || (isFirst && !m_Multiline))
        return;
    // In a field for a number or a password, GoToEnd also selects the text, so that typing replaces it.
    if (m_Kind != InputKind::Standard && !m_IsMarked)
        return GoToEnd();
    const Vec2 touch = App().Single<Input>().LastTouchSeenBy(m_Label->Node());
    // A tap below the text puts the cursor at the end of the text.
    if (m_Multiline && m_Label->Node().ToLocal(touch).y < m_Label->LocalRect().min.y)
        return GoToEnd();
    m_IsMarked = false;
    m_Cursor = m_FirstShown + m_Label->IndexAt(touch);
    Show();
}

void TextInput::OnDoubleClick()
{
    if (m_Kind != InputKind::Standard)
        GoToEnd();
}

void TextInput::GoToEnd()
{
    m_Cursor = Text::Decode(m_Value).size();
    m_IsMarked = HasFocus() && m_Kind != InputKind::Standard && !m_Value.empty();
    Show();
}

void TextInput::FocusChanged()
{
    if (m_Settled)
        SetValue(*std::exchange(m_Settled, {}));
    GoToEnd();
    if (m_Multiline && !HasFocus() && IsActive())
        OnSubmit.Raise();
}

// ---- Editing the text

void TextInput::Insert(std::string_view typed)
{
    std::u32string taken = Text::Decode(typed);
    if (m_Kind == InputKind::NumberPad)
        std::ranges::transform(taken, taken.begin(), NarrowDigit);
    std::erase_if(taken,
                  [this](char32_t c)
                  {
                      if (m_Kind == InputKind::NumberPad)
                          return !Text::IsAsciiDigit(c);
                      // SDL may cut a long text within a character. Drop the invalid bytes.
                      return c == '\n' ? !m_Multiline : c < ' ' || c == 0x7F || c == Text::REPLACEMENT_CHARACTER;
                  });
    const int kept = m_IsMarked ? 0 : Text::Length(m_Value);
    if (m_Limit > 0)
        taken = Text::Decode(Text::Left(Text::Encode(taken), std::max(0, m_Limit - kept)));
    m_Composing.clear();
    if (taken.empty())
        return Show();
    Replace(EditStart(), m_Cursor, taken);
}

void TextInput::Paste(std::string text)
{
    // Keep the columns of a copied table apart.
    if (m_Multiline)
        text = Text::Replace(text, "\t", " ");
    else
    {
        // A line that was copied whole often ends with its line break.
        if (text.ends_with('\n'))
            text.pop_back();
        text = Text::Replace(text, "\n", " ");
    }
    Insert(text);
}

void TextInput::Compose(std::string text, size_t cursor)
{
    if (m_IsMarked && !text.empty())
        Replace(0, m_Cursor, {});
    m_Composing = std::move(text);
    m_ComposingCursor = cursor;
    Show();
    OnChange.Raise();
}

// Gives the focus to the panel's next field, in the order of the template. After the last field comes the first one.
void TextInput::FocusNextField()
{
    const Ref<Panel> panel = Node().Above<Panel>();
    std::vector<Ref<TextInput>> fields = (panel ? panel->Node() : App().Root()).AllBelow<TextInput>();
    std::erase_if(fields, [this](const Ref<TextInput>& one) { return one->m_ReadOnly && one.Get() != this; });
    const size_t here = size_t(std::ranges::find(fields, Ref<TextInput>(this)) - fields.begin());
    if (fields.size() > 1)
        fields[(here + 1) % fields.size()]->SetFocus(true);
}

void TextInput::Strike(Key key)
{
    OnKey.Raise(key);
    const size_t length = Text::Decode(m_Value).size();
    const size_t start = EditStart();
    const size_t before = start - (start > 0);
    const size_t after = std::min(m_Cursor + 1, length);
    constexpr float FAR = 1e6f;
    const auto onThisLine = [this](float x) { return IndexOnLine({x, m_Label->CaretAt(int(m_Cursor)).Center().y}); };
    switch (key)
    {
    case Key::Backspace: return Replace(before, m_Cursor, {});
    case Key::Delete: return Replace(start, after, {});
    case Key::Left: return MoveTo(before);
    case Key::Right: return MoveTo(after);
    case Key::Up: return ChangeLine(1);
    case Key::Down: return ChangeLine(-1);
    case Key::Home: return MoveTo(m_Multiline ? onThisLine(-FAR) : 0);
    case Key::End: return MoveTo(m_Multiline ? onThisLine(FAR) : length);
    case Key::Top: return MoveTo(0);
    case Key::Bottom: return MoveTo(length);
    case Key::Back: return SetFocus(false);
    case Key::Menu: return;
    case Key::Tab: return FocusNextField();
    case Key::Return:
        if (m_Multiline)
            return Insert("\n");
        SetFocus(false);
        return OnSubmit.Raise();
    }
}

// In a field of several lines, moves the cursor to the previous line (1) or to the next one (-1). From the first or the
// last line, the cursor moves to that end of the text.
void TextInput::ChangeLine(int linesUp)
{
    if (!m_Multiline)
        return;
    const size_t length = Text::Decode(m_Value).size();
    const Rect cursor = m_Label->CaretAt(int(m_Cursor));
    const Vec2 place{m_Column.value_or(cursor.min.x), cursor.Center().y + float(linesUp) * cursor.Height()};
    const bool isAbove = place.y > m_Label->CaretAt(0).max.y;
    const bool isBelow = place.y < m_Label->CaretAt(int(length)).min.y;
    MoveTo(isAbove ? 0 : isBelow ? length : IndexOnLine(place));
    m_Column = place.x;
}

// The index nearest to this place in the label, on the same line.
size_t TextInput::IndexOnLine(Vec2 place) const
{
    const int index = m_Label->IndexAt(m_Label->Node().World().Point(place));
    // If a line is wrapped without a blank, as in Chinese, the index after its last letter belongs to the next line.
    return size_t(index - (m_Label->CaretAt(index).max.y < place.y));
}

void TextInput::MoveTo(size_t index)
{
    Replace(index, index, {});
}

// Leaves the cursor after the new text.
void TextInput::Replace(size_t from, size_t to, std::u32string_view text)
{
    std::u32string value = Text::Decode(m_Value);
    from = std::min(from, value.size());
    const std::string typed = Text::Encode(value.replace(from, to - from, text));
    const std::string before = std::exchange(m_Value, typed);
    m_Cursor = from + text.size();
    m_IsMarked = false;
    Show();
    if (m_Value != before)
    {
        m_Settled.reset();
        OnTyped.Raise(m_Value);
    }
    OnChange.Raise();
    if (m_Kind != InputKind::NumberPad || !text.empty() || m_Cursor > 0 || m_Value == typed || !HasFocus())
        return;
    // A player who deletes the 1 of 100 is about to type another digit there. Keep showing the two zeros until then.
    m_Settled = std::exchange(m_Value, typed);
    m_Cursor = 0;
    Show();
}

// ---- Drawing the text and the cursor

Ref<Label> TextInput::FindLabel() const
{
    if (!m_LabelPath.empty())
        return FindNear<Label>(Node(), m_LabelPath);
    const std::vector<Ref<Label>> labels = Node().AllBelow<Label>(Hidden::Include);
    return labels.empty() ? nullptr : labels.front();
}

void TextInput::Show()
{
    m_Column.reset();
    m_Blinking.Stop();
    if (HasFocus())
        m_Blinking = StartRoutine(Blink());
    if (!m_Label && !(m_Label = FindLabel()))
        return;

    std::u32string text = Text::Decode(m_Value);
    const std::u32string composing = Text::Decode(m_Composing);
    m_Cursor = std::min(m_Cursor, text.size());
    text.insert(m_Cursor, composing);
    if (m_Kind == InputKind::Password)
        text.assign(text.size(), U'•');

    const bool showsPlaceholder = text.empty() && !HasFocus();
    m_Label->SetReadsMarks(false);
    m_Label->SetShade(showsPlaceholder ? PLACEHOLDER_SHADE : Color());
    m_Label->SetText(showsPlaceholder ? m_Placeholder : Text::Encode(text));

    const size_t cursor = HasFocus() ? m_Cursor + std::min(m_ComposingCursor, composing.size()) : 0;
    m_FirstShown = 0;
    if (!text.empty() && !m_Multiline && m_Label->Fit() == LabelFit::Free && m_Label->Node().IsAtOrBelow(Node()))
        KeepCursorInView(text, cursor);
    ShowCaret(cursor - m_FirstShown);
}

// If the line is longer than the field, shows only the part around the cursor.
void TextInput::KeepCursorInView(std::u32string_view text, size_t cursor)
{
    const Ref<Widget> field = Node().Get<Widget>();
    if (!field || field == m_Label)
        return;
    const float room = field->Size().x - 2 * MARGIN;
    const auto width = [&](size_t from, size_t to)
    { return m_Label->CaretAt(int(to)).min.x - m_Label->CaretAt(int(from)).min.x; };
    // Begin at the cursor, since a pasted text may be very long.
    m_FirstShown = cursor;
    while (m_FirstShown > 0 && width(m_FirstShown - 1, cursor) <= room)
        --m_FirstShown;
    size_t end = cursor;
    while (end < text.size() && width(m_FirstShown, end + 1) <= room)
        ++end;
    m_Label->SetText(Text::Encode(text.substr(m_FirstShown, end - m_FirstShown)));
}

void TextInput::ShowCaret(size_t index)
{
    if (!m_Caret && HasFocus())
        m_Caret = m_Label->Node().CreateChild("Caret")->Add<Caret>();
    if (!m_Caret)
        return;
    Rect place = m_Label->CaretAt(int(index));
    if (m_IsMarked)
        place.min.x = m_Label->CaretAt(0).min.x;
    m_Caret->Node().SetActive(HasFocus());
    m_Caret->Node().SetPosition(place.Center());
    m_Caret->SetSize({place.Width() + CARET_WIDTH, place.Height()});
    m_Caret->SetDepth(m_Label->Depth());
    m_Caret->SetColor(m_CursorColor);
    m_Caret->SetAlpha(m_IsMarked ? MARK_ALPHA : 1);
}

Routine TextInput::Blink()
{
    for (bool lit = false;; lit = !lit)
    {
        co_await RealSeconds(BLINK_SECONDS);
        if (m_Caret && !m_IsMarked)
            m_Caret->SetAlpha(lit);
    }
}
