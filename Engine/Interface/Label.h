#pragma once

#include "Engine/Draw/Marks.h"
#include "Engine/Draw/Typeface.h"
#include "Engine/Interface/Widget.h"

struct TextLayout;

// Free: the size follows the text. Wrap: the width is fixed, the height grows. Shrink: the box is fixed; the text is
// wrapped, and set smaller until it fits. Line: the same on one line, with narrower letters where they would get small.
NAMED_ENUM(LabelFit, Free, Wrap, Shrink, Line);
NAMED_ENUM(LabelEffect, None, Shadow, Outline);
// What a label stands on. Texts bring colours made for dark ground: on paper their ink twins are drawn, on dark ground
// inks are drawn as ivory, and on plain ground every colour as it is.
NAMED_ENUM(Ground, Plain, Paper, Dark);

// Prints a text. Marks: [RRGGBB]..[-], [c]..[/c] (colours in it are not tinted by the label's), [b], [i], [u], [sub],
// [url=..]..[/url]; runs may stay open, and any other bracket is plain text. What players typed goes in
// through Literal.
//
//   <label name="Message" text="One\nTwo" font="sans|bold|title" font-size="26" line="36"
//          fit="free|wrap|shrink|line" max-lines="2" effect="outline" effect-color="241100" effect-size="1.6"
//          ground="paper"/>
//
// Besides what every widget takes. `line` is the step from line to line, 1.3 font sizes unless given. The pivot also
// places the text in a box that is larger than it.
class Label : public Widget
{
public:
    Label();
    ~Label() override;

    const std::string& Text() const { return m_Text; }
    void SetText(std::string_view text);
    std::string PrintedText() const;
    // Without marks and before scale; right at once, also while hidden.
    Vec2 PrintedSize() const;
    int LineCount() const;
    // 1, or less where the text has been set smaller to fit.
    float PrintedScale() const;
    // Sets labels of one font size all as small as the one that had to shrink most, so that a list looks even.
    static void Even(const std::vector<Ref<Label>>& labels);
    // Whether the text has more lines than the label may show.
    bool IsCut() const;
    Vec2 Size() const override;

    // A step between lines that the template gave grows and shrinks with it.
    void SetFontSize(int size);
    LabelFit Fit() const { return m_Fit; }
    void SetFit(LabelFit fit);
    // 0 for any number. Shrink keeps to it by setting smaller, the others cut.
    void SetMaxLines(int lines);
    // Off: every bracket is plain text, as inputs need it.
    void SetReadsMarks(bool reads);

    void SetEffect(LabelEffect effect) { Update(m_Effect, effect); }
    void SetEffectColor(Color color) { Update(m_EffectColor, color); }
    void SetGround(Ground ground) { Update(m_Ground, ground); }

    // The address of the [url] under the point; none beside it.
    std::optional<std::string> LinkAt(Vec2 worldPoint) const;
    // For inputs. An index counts the code points of the printed text, from 0 to their number. The caret before that
    // character is a rectangle in the label's space, without width and a line high.
    Rect CaretAt(int index) const;
    int IndexAt(Vec2 worldPoint) const;

    void Read(const Attributes& attributes) override;

private:
    bool HasContent() const override { return !m_Text.empty(); }
    void Fill(Mesh& mesh, float pixelsPerUnit) override;
    bool FollowsPixels() const override { return true; }
    void OnResized() override;

    bool KeepsItsBox() const { return m_Fit == LabelFit::Shrink || m_Fit == LabelFit::Line; }
    template <class T>
    void UpdateLayout(T& field, const T& value);
    const TextLayout& Layout() const;
    // The left end of a line's top, in the label's space.
    Vec2 LineOrigin(size_t line) const;
    Color InkOf(const TextRun& run) const;
    void FillLetters(Mesh& mesh, float pixelsPerUnit, bool asEffect) const;

    std::string m_Text;
    Typeface m_Font = Typeface::Sans;
    int m_FontSize = 24;
    float m_LineFactor = 1.3f;
    LabelFit m_Fit = LabelFit::Free;
    int m_MaxLines = 0;
    bool m_ReadsMarks = true;
    LabelEffect m_Effect = LabelEffect::None;
    Color m_EffectColor = Color::Rgb(0);
    float m_EffectSize = 1.6f;
    Ground m_Ground = Ground::Plain;

    mutable std::unique_ptr<TextLayout> m_Layout;
    mutable bool m_LayoutIsStale = true;
};
