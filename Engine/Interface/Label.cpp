#include "Engine/Interface/Label.h"

#include "Engine/Core/Text.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Resources.h"
#include "Engine/Draw/GlyphSheets.h"
#include "Engine/Draw/Mesh.h"
#include "Engine/Draw/TextLayout.h"
#include "Engine/Interface/Inks.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>
#include <cmath>

REGISTER_COMPONENT(Label, "label");

namespace
{
constexpr float SMALLEST_SIZE = 7;
// With `LabelFit::Line`, a text that is too long is printed smaller, down to this font size. Then its letters get
// narrower. If that is not enough, the text gets smaller again.
constexpr float READABLE_SIZE = 20;
constexpr float NARROWEST = 0.75f, NARROWING_STEP = 1 / 16.f;
// Fractions of the font size. BASELINE: from the middle of a line down to the baseline. LOWERED_BY and UNDERLINE_AT:
// from the baseline down to subscripts and underlines.
constexpr float BASELINE = 0.38f;
constexpr float LOWERED_BY = 0.12f;
constexpr float UNDERLINE_AT = 0.12f;
constexpr float UNDERLINE_THICKNESS = 0.06f;

void AddGlyph(Mesh& mesh, GlyphSheets& sheets, GlyphForm form, Vec2 pen, float pixelsPerUnit, Color color)
{
    const float steps = std::floor(pen.x * pixelsPerUnit * GlyphForm::PHASES + 0.5f);
    const Vec2 pixel{std::floor(steps / GlyphForm::PHASES), std::floor(pen.y * pixelsPerUnit + 0.5f)};
    form.phase = std::clamp(int(steps - pixel.x * GlyphForm::PHASES), 0, GlyphForm::PHASES - 1);
    const GlyphPicture& picture = sheets.Get(form);
    if (!picture.sheet)
        return;
    const Rect area = picture.area.Moved(pixel);
    mesh.Add(picture.sheet, Rect{area.min / pixelsPerUnit, area.max / pixelsPerUnit}, picture.part, color);
}
} // namespace

void SetFontRegion(FontRegion region)
{
    if (region == GetFontRegion())
        return;
    App().Single<Fonts>().SetRegion(region);
    Stage::Current().MarkAllChanged();
}

FontRegion GetFontRegion()
{
    return App().Single<Fonts>().Region();
}

void SetTitleFont(std::string_view path)
{
    const std::optional<Json> font = Json::Parse(Resources::Read(std::string(path) + ".json").value_or(""));
    if (!font)
        return Log::Warning("there is no font " + std::string(path));
    App().Single<Fonts>().SetTitleFace(font->GetString("Family"));
    Stage::Current().MarkAllChanged();
}

Label::Label() = default;
Label::~Label() = default;

template <class T>
void Label::UpdateLayout(T& field, const T& value)
{
    if (Update(field, value))
        m_LayoutIsStale = true;
}

void Label::SetText(std::string_view text)
{
    if (text != m_Text)
        UpdateLayout(m_Text, std::string(text));
}

void Label::SetFontSize(int size)
{
    UpdateLayout(m_FontSize, std::max(size, 1));
}

void Label::SetFit(LabelFit fit)
{
    UpdateLayout(m_Fit, fit);
}

void Label::SetMaxLines(int lines)
{
    UpdateLayout(m_MaxLines, std::max(lines, 0));
}

void Label::SetReadsMarks(bool reads)
{
    UpdateLayout(m_ReadsMarks, reads);
}

void Label::OnResized()
{
    m_LayoutIsStale = m_LayoutIsStale || m_Fit != LabelFit::Free;
}

const TextLayout& Label::Layout() const
{
    if (!m_Layout)
        m_Layout = std::make_unique<TextLayout>();
    TextLayout& layout = *m_Layout;
    if (!std::exchange(m_LayoutIsStale, false) && layout.fontsEdition == App().Single<Fonts>().Edition())
        return layout;

    const Vec2 box = Widget::Size();
    const size_t mostLines = m_Fit == LabelFit::Line ? 1 : m_MaxLines > 0 ? size_t(m_MaxLines) : SIZE_MAX;
    const auto isTooHigh = [&]
    {
        // The height of all lines, without the empty space above the first line and below the last one.
        return ((layout.lines.size() - 1) * m_LineFactor + 1) * layout.fontSize > box.y;
    };
    const auto fits = [&] { return !isTooHigh() && layout.lines.size() <= mostLines && !layout.splitsAWord; };
    layout.Measure(m_Text, m_ReadsMarks, m_Font);
    layout.Break(float(m_FontSize), m_Fit == LabelFit::Free ? TextLayout::ANY_WIDTH : box.x);
    while (KeepsItsBox() && layout.fontSize > SMALLEST_SIZE && !fits())
    {
        if (m_Fit == LabelFit::Line && layout.fontSize <= READABLE_SIZE && layout.narrowed > NARROWEST)
            layout.Break(layout.fontSize, box.x, layout.narrowed - NARROWING_STEP);
        else
            layout.Break(layout.fontSize - 1, box.x);
    }
    const size_t count = layout.lines.size();
    layout.lines.resize(std::min(count, mostLines));
    // What doesn't fit even in the smallest size would cover what stands below the label.
    while (KeepsItsBox() && layout.lines.size() > 1 && isTooHigh())
        layout.lines.pop_back();
    layout.isCut = layout.lines.size() < count;
    return layout;
}

std::string Label::PrintedText() const
{
    return m_ReadsMarks ? WithoutMarks(m_Text) : m_Text;
}

Vec2 Label::PrintedSize() const
{
    const TextLayout& layout = Layout();
    return {std::ceil(layout.Width()), std::round(layout.lines.size() * layout.fontSize * m_LineFactor)};
}

bool Label::IsCut() const
{
    return Layout().isCut;
}

int Label::LineCount() const
{
    return int(Layout().lines.size());
}

float Label::PrintedScale() const
{
    return Layout().fontSize / float(m_FontSize);
}

void Label::Even(const std::vector<Ref<Label>>& labels)
{
    float smallest = INFINITY;
    for (const Ref<Label>& label : labels)
        smallest = std::min(smallest, label->Layout().fontSize);
    for (const Ref<Label>& label : labels)
        label->SetFontSize(int(smallest));
}

Vec2 Label::Size() const
{
    if (KeepsItsBox())
        return Widget::Size();
    const Vec2 printed = PrintedSize();
    return {m_Fit == LabelFit::Free ? printed.x : Widget::Size().x, printed.y};
}

Vec2 Label::LineOrigin(size_t line) const
{
    const TextLayout& layout = Layout();
    const Vec2 pivot = FractionOf(GetPivot());
    const float step = layout.fontSize * m_LineFactor;
    return {-pivot.x * layout.lines[line].width, ((1 - pivot.y) * layout.lines.size() - line) * step};
}

std::optional<std::string> Label::LinkAt(Vec2 worldPoint) const
{
    const TextLayout& layout = Layout();
    const Vec2 point = Node().ToLocal(worldPoint);
    const float row = (LineOrigin(0).y - point.y) / (layout.fontSize * m_LineFactor);
    if (!(row >= 0 && row < layout.lines.size()))
        return {};
    const TextLayout::Line& line = layout.lines[size_t(row)];
    float rest = point.x - LineOrigin(size_t(row)).x;
    for (size_t i = line.begin; i < line.end && rest >= 0; ++i)
        if ((rest -= layout.WidthOf(i, i + 1)) < 0)
            return layout.RunAt(i).link ? std::optional(*layout.RunAt(i).link) : std::nullopt;
    return {};
}

Rect Label::CaretAt(int index) const
{
    const TextLayout& layout = Layout();
    const size_t at = size_t(std::max(index, 0));
    const auto line = std::prev(std::ranges::upper_bound(layout.lines, at, {}, &TextLayout::Line::begin));
    const Vec2 top =
        LineOrigin(line - layout.lines.begin()) + Vec2{layout.WidthOf(line->begin, std::min(at, line->end))};
    return {top - Vec2{0, layout.fontSize * m_LineFactor}, top};
}

int Label::IndexAt(Vec2 worldPoint) const
{
    const TextLayout& layout = Layout();
    const Vec2 point = Node().ToLocal(worldPoint);
    const float lastRow = float(layout.lines.size() - 1);
    const auto row = size_t(std::clamp((LineOrigin(0).y - point.y) / (layout.fontSize * m_LineFactor), 0.f, lastRow));
    size_t index = layout.lines[row].begin;
    for (float rest = point.x - LineOrigin(row).x; index < layout.lines[row].end; ++index)
    {
        const float width = layout.WidthOf(index, index + 1);
        if (rest < width / 2)
            break;
        rest -= width;
    }
    return int(index);
}

Color Label::InkOf(const TextRun& run) const
{
    const bool tints = !run.untinted && (m_Ground == Ground::Plain || !Inks::StandsForWhite(Tint()));
    const Color color = !run.color ? Tint() : tints ? *run.color * Tint() : *run.color;
    if (m_Ground == Ground::Plain)
        return color;
    const Inks& inks = App().Single<Inks>();
    if (m_Ground == Ground::Paper)
        return inks.OnPaper(color);
    return m_Effect == LabelEffect::Outline ? inks.OnDark(color) : inks.Lightened(inks.OnDark(color));
}

void Label::Fill(Mesh& mesh, float pixelsPerUnit)
{
    pixelsPerUnit = std::min(pixelsPerUnit, GlyphForm::LARGEST_SIZE / Layout().fontSize);
    if (m_Effect != LabelEffect::None)
        FillLetters(mesh, pixelsPerUnit, true);
    FillLetters(mesh, pixelsPerUnit, false);
}

void Label::FillLetters(Mesh& mesh, float pixelsPerUnit, bool asEffect) const
{
    const TextLayout& layout = Layout();
    GlyphSheets& sheets = App().Single<GlyphSheets>();
    const float size = layout.fontSize;
    const float outline = asEffect && m_Effect == LabelEffect::Outline ? m_EffectSize * pixelsPerUnit : 0;
    const Vec2 shadow = asEffect && m_Effect == LabelEffect::Shadow ? Vec2{m_EffectSize, -m_EffectSize} : Vec2{};
    const TextRun* run = nullptr;
    Color color = m_EffectColor;
    for (size_t row = 0; row < layout.lines.size(); ++row)
    {
        Vec2 pen = LineOrigin(row) + shadow - Vec2{0, size * (m_LineFactor / 2 + BASELINE)};
        for (size_t i = layout.lines[row].begin; i < layout.lines[row].end; ++i)
        {
            if (const TextRun* next = &layout.RunAt(i); std::exchange(run, next) != next && !asEffect)
                color = InkOf(*run);
            const Glyph& glyph = layout.glyphs[i];
            const float pixels = size * pixelsPerUnit * (run->lowered ? TextLayout::LOWERED_SIZE : 1);
            if (glyph.index != Glyph::BLANK)
                AddGlyph(mesh, sheets, {glyph, pixels, 0, outline, run->italic, layout.narrowed},
                         pen - Vec2{0, run->lowered ? size * LOWERED_BY : 0}, pixelsPerUnit, color);
            const Vec2 under = pen - Vec2{0, size * UNDERLINE_AT};
            pen.x += layout.WidthOf(i, i + 1);
            if (run->underlined && !asEffect)
            {
                const float thickness = std::max(size * UNDERLINE_THICKNESS, 1 / pixelsPerUnit);
                mesh.Add(nullptr, Rect{under - Vec2{0, thickness}, {pen.x, under.y}}, {}, color);
            }
        }
    }
}

void Label::Read(const Attributes& attributes)
{
    Widget::Read(attributes);
    if (attributes.Has("text"))
        m_Text = ::Text::Replace(attributes.Text("text"), "\\n", "\n");
    m_Font = attributes.Choice("font", m_Font);
    SetFontSize(attributes.Int("font-size", m_FontSize));
    if (const float line = attributes.Number("line"); line > 0)
        m_LineFactor = line / m_FontSize;
    m_Fit = attributes.Choice("fit", m_Fit);
    SetMaxLines(attributes.Int("max-lines", m_MaxLines));
    m_Effect = attributes.Choice("effect", m_Effect);
    m_EffectColor = attributes.Colour("effect-color", m_EffectColor);
    m_EffectSize = attributes.Number("effect-size", m_EffectSize);
    m_Ground = attributes.Choice("ground", m_Ground);
    m_LayoutIsStale = true;
}
