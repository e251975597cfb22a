#include "Engine/Interface/Widget.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Interface/StagedWidget.h"
#include "Engine/Scene/Templates.h"

#include <algorithm>

REGISTER_COMPONENT(Widget, "widget");

namespace
{
float WholeLength(float length)
{
    constexpr int LONGEST = 1 << 30;
    return float(std::clamp(RoundToInt(length), 0, LONGEST));
}

Affine ToParent(const SceneObject& object)
{
    return Affine::Of(object.Position(), object.Scale(), object.Angles());
}

void Enclose(const SceneObject& object, const Affine& toSpace, std::optional<Rect>& bounds)
{
    for (const Ref<Widget>& widget : object.GetAll<Widget>())
        if (widget->IsEnabled())
        {
            const Rect own = toSpace.Bounds(widget->LocalRect());
            bounds = bounds ? bounds->Union(own) : own;
        }
    for (const Ref<SceneObject>& child : object.Children())
        if (child->IsActiveSelf())
            Enclose(*child, toSpace * ToParent(*child), bounds);
}

Rect BoundsThrough(const SceneObject& object, const Affine& toSpace)
{
    std::optional<Rect> bounds;
    Enclose(object, toSpace, bounds);
    return bounds.value_or(Rect::Around(toSpace.origin, {}));
}
} // namespace

Vec2 FractionOf(Pivot pivot)
{
    return {int(pivot) % 3 / 2.f, 1 - int(pivot) / 3 / 2.f};
}

Widget::Widget() : m_Serial(Stage::Current().NextSerial()) {}

Widget::~Widget() = default;

Rect Widget::WorldBounds(SceneObject& object)
{
    return BoundsThrough(object, object.World());
}

Rect Widget::BoundsIn(SceneObject& object, const SceneObject& space)
{
    if (!object.IsAtOrBelow(space))
    {
        const std::optional<Affine> fromWorld = space.World().Inverse();
        return fromWorld ? BoundsThrough(object, *fromWorld * object.World()) : Rect();
    }
    // Don't convert through world coordinates: while an object grows from scale 0, they can't be converted back.
    Affine toSpace;
    for (Ref<SceneObject> step = object; step && &*step != &space; step = step->Parent())
        toSpace = ToParent(*step) * toSpace;
    return BoundsThrough(object, toSpace);
}

void Widget::SetSize(Vec2 size)
{
    if (Update(m_Size, Vec2{WholeLength(size.x), WholeLength(size.y)}))
        OnResized();
}

void Widget::Stretch(Vec2 size)
{
    const Vec2 scale = Node().Scale();
    SetSize(
        Vec2{scale.x != 0 ? size.x / std::abs(scale.x) : size.x, scale.y != 0 ? size.y / std::abs(scale.y) : size.y});
}

void Widget::SetPivot(Pivot pivot)
{
    Update(m_Pivot, pivot);
}

Rect Widget::LocalRect() const
{
    const Vec2 size = Size();
    return Rect{{}, size}.Moved(-size * FractionOf(m_Pivot));
}

Color Widget::GetColor() const
{
    return {m_Tint.r, m_Tint.g, m_Tint.b, uint8_t(Alpha() * 255 + 0.5f)};
}

void Widget::SetColor(Color color)
{
    SetTint(color);
    SetAlpha(color.a / 255.f);
}

void Widget::SetTint(Color color)
{
    Update(m_Tint, Color{color.r, color.g, color.b});
}

void Widget::SetShade(Color shade)
{
    if (std::exchange(m_Shade, shade) != shade && m_Staged)
        Stage::MarkMoved(*m_Staged);
}

void Widget::SetDepth(int depth)
{
    if (std::exchange(m_Depth, depth) != depth && m_Staged)
        Stage::Current().Enter(*m_Staged);
}

Ref<Panel> Widget::GetPanel() const
{
    return Node().Above<Panel>();
}

DrawOrder Widget::Order() const
{
    const Ref<Panel> panel = GetPanel();
    return {panel ? panel->Depth() : 0, panel ? panel->Serial() : 0, m_Depth, m_Serial};
}

bool Widget::IsVisible() const
{
    const Ref<Panel> panel = GetPanel();
    if (!IsActive() || !HasContent() || Node().WorldAlpha() <= 0 ||
        (panel && !(panel->Alpha() > 0 && panel->IsEnabled())))
        return false;
    const Rect seen = WorldRect().Intersection(Camera::ViewOf(Node().DrawnLayer()).world);
    const std::optional<Rect> clip = panel ? panel->WorldClip() : std::nullopt;
    return !seen.IsEmpty() && !(clip && seen.Intersection(*clip).IsEmpty());
}

void Widget::Read(const Attributes& attributes)
{
    SetSize(attributes.Vector("size", m_Size));
    m_Pivot = attributes.Choice("pivot", m_Pivot);
    SetDepth(attributes.Int("depth", m_Depth));
    m_IsOpaque = attributes.Has("opaque") && attributes.Flag("opaque");
    m_IsSoft = attributes.Has("soft") && attributes.Flag("soft");
    const Color color = attributes.Colour("color", m_Tint);
    SetTint(color);
    if (color.a < 255)
        SetAlpha(color.a / 255.f);
    if (attributes.Has("enabled"))
        SetEnabled(attributes.Flag("enabled"));
    MarkChanged();
}

void Widget::MarkChanged()
{
    if (!m_Staged)
        return;
    m_Staged->needsFill = true;
    Stage::MarkMoved(*m_Staged);
}

void Widget::OnEnable()
{
    m_Staged.reset(new StagedWidget{this});
    Stage::Current().Enter(*m_Staged);
}

void Widget::OnDisable()
{
    Stage::Leave(*m_Staged);
    m_Staged.reset();
}

void Widget::OnChanged(Change change)
{
    // Widgets with the same panel and depth are drawn in the order of their serial numbers. So a widget that gets
    // another parent is drawn over the others.
    if (change == Change::Ancestry)
        m_Serial = Stage::Current().NextSerial();
    if (m_Staged && change == Change::Ancestry)
        Stage::Current().Enter(*m_Staged);
    else if (m_Staged)
        Stage::MarkMoved(*m_Staged);
}
