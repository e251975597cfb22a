#pragma once

#include "Engine/Draw/Marks.h"
#include "Engine/Draw/Typeface.h"
#include "Engine/Interface/Widget.h"

struct TextLayout;

// Free: the size follows the text.
// Wrap: the width is fixed, and the height follows the text.
// Shrink: the size is fixed. The text is wrapped, and printed smaller until it fits. Lines that don't fit even in the
//   smallest letters are cut off.
// Line: the size is fixed. The text stays on one line, and is printed smaller and narrower until it fits.
NAMED_ENUM(LabelFit, Free, Wrap, Shrink, Line);
NAMED_ENUM(LabelEffect, None, Shadow, Outline);
// The background of a label. The colours in texts are made for a dark background. On Paper, bright colours are replaced
// by darker ones. On Dark, dim colours are replaced by lighter ones. On Plain, every colour is drawn as it is.
NAMED_ENUM(Ground, Plain, Paper, Dark);

// Prints a text. The text can contain these marks: [RRGGBB]..[-], [b], [i], [u], [sub] and [url=..]..[/url]. Inside
// [c]..[/c], the label's colour doesn't tint the colours of the text. Text that players typed must first go through
// Literal or LiteralLines.
//
//   <label name="Message" text="One\nTwo" font="sans|bold|title" font-size="26" line="36"
//          fit="free|wrap|shrink|line" max-lines="2" effect="outline" effect-color="241100" effect-size="1.6"
//          ground="paper"/>
//
// The attributes of Widget are allowed too. `line` is the distance between lines, by default 1.3 font sizes. If the
// label is larger than its text, the pivot also aligns the text.
class Label : public Widget
{
public:
    Label();
    ~Label() override;

    const std::string& Text() const { return m_Text; }
    void SetText(std::string_view text);
    std::string PrintedText() const;
    // The size of the printed text, before the object's scale. It is correct even while the label is hidden.
    Vec2 PrintedSize() const;
    int LineCount() const;
    // 1, or less if the text is printed smaller to fit.
    float PrintedScale() const;
    // Prints all these labels in the font size of the smallest one, so that a list looks even.
    static void Even(const std::vector<Ref<Label>>& labels);
    // Whether the text has more lines than the label may show.
    bool IsCut() const;
    Vec2 Size() const override;

    // The distance between lines changes with the font size.
    void SetFontSize(int size);
    LabelFit Fit() const { return m_Fit; }
    void SetFit(LabelFit fit);
    // 0 means no limit. With Shrink, the text gets smaller to keep the limit; otherwise further lines are cut off.
    void SetMaxLines(int lines);
    // If false, marks such as [b] are printed like any other text. Text inputs need this.
    void SetReadsMarks(bool reads);

    void SetEffect(LabelEffect effect) { Update(m_Effect, effect); }
    void SetEffectColor(Color color) { Update(m_EffectColor, color); }
    void SetGround(Ground ground) { Update(m_Ground, ground); }

    // The address of the [url] at this point, or nullopt.
    std::optional<std::string> LinkAt(Vec2 worldPoint) const;
    // For the cursor of text inputs. CaretAt returns the cursor's rectangle before the character with this index, in
    // the label's space; its width is 0. IndexAt returns the index for a tap. Both count the code points of the printed
    // text.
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
    // The upper left corner of a line, in the label's space.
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
