#pragma once

#include "Engine/Scene/SceneObject.h"

#include <compare>

class Mesh;
class Panel;
struct StagedWidget;

// The point of a widget's rectangle that lies at the position of its object.
NAMED_ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);
// (0, 0) for the lower left corner, (1, 1) for the upper right.
Vec2 FractionOf(Pivot pivot);

// The draw order of a widget within its layer. The widget with the greater order is drawn later and gets the tap.
struct DrawOrder
{
    int panelDepth = 0;
    int64_t panelSerial = 0;
    int depth = 0;
    int64_t serial = 0;

    friend auto operator<=>(const DrawOrder&, const DrawOrder&) = default;
};

// A rectangle of the interface, and the base class of everything that is drawn. A plain Widget draws nothing: it can be
// a spacer, or an invisible area for touches.
//
//   <widget name="Spacer" size="200 40" pivot="topleft" depth="3" color="ink" enabled="no"/>
//
// opaque="yes" promises that nothing shows through the widget: while it fills the view, the panels below are not drawn.
// soft="yes" marks clouds and mist, which have no fine detail: without a GPU they are painted more coarsely.
// Of two widgets with equal depth, the newer one is drawn later. So a template that lists its widgets from back to
// front needs no depths. Setting a value that is already set costs nothing.
class Widget : public Component
{
public:
    Widget();
    ~Widget() override;

    // The rectangle around all widgets at and below the object. Transparent and empty widgets count too, but not
    // disabled ones or those of hidden children. Without widgets, it is the object's position.
    static Rect WorldBounds(SceneObject& object);
    // Like WorldBounds, but in the space of another object.
    static Rect BoundsIn(SceneObject& object, const SceneObject& space);
    // Like WorldBounds, but in the object's own space.
    static Rect LocalBounds(SceneObject& object) { return BoundsIn(object, object); }

    // The width and the height are whole numbers.
    virtual Vec2 Size() const { return m_Size; }
    int Width() const { return int(Size().x); }
    int Height() const { return int(Size().y); }
    // Rounds to whole numbers, halves to even. Negative values count as 0.
    void SetSize(Vec2 size);
    void SetSize(int width, int height) { SetSize(Vec2{float(width), float(height)}); }
    void SetWidth(int width) { SetSize(Vec2{float(width), m_Size.y}); }
    void SetHeight(int height) { SetSize(Vec2{m_Size.x, float(height)}); }
    // Like SetSize, but divides `size` by the object's scale first. So the scaled widget is as large as `size`.
    void Stretch(Vec2 size);

    Pivot GetPivot() const { return m_Pivot; }
    // The object keeps its place, so the rectangle moves.
    void SetPivot(Pivot pivot);
    Rect LocalRect() const;
    Rect WorldRect() const { return Node().World().Bounds(LocalRect()); }

    // The alpha of this colour is that of the object.
    Color GetColor() const;
    void SetColor(Color color);
    // Changes the colour but not the alpha.
    void SetTint(Color color);
    float Alpha() const { return Node().Alpha(); }
    void SetAlpha(float alpha) { Node().SetAlpha(alpha); }
    // A second tint, in addition to the widget's colour. Press effects use it, so that they don't overwrite that
    // colour.
    void SetShade(Color shade);

    int Depth() const { return m_Depth; }
    void SetDepth(int depth);
    Ref<Panel> GetPanel() const;
    DrawOrder Order() const;

    // Whether the widget is active, has content and an alpha above 0, and lies at least partly inside the clip areas
    // and the view.
    bool IsVisible() const;

    void Read(const Attributes& attributes) override;

protected:
    virtual bool HasContent() const { return false; }
    // Adds the widget's quads to the mesh, in its own space. One unit covers `pixelsPerUnit` screen pixels; this is 0
    // unless FollowsPixels returns true.
    virtual void Fill(Mesh&, float /*pixelsPerUnit*/) {}
    // Whether Fill depends on `pixelsPerUnit`. Such a widget is placed on whole pixels.
    virtual bool FollowsPixels() const { return false; }
    virtual void OnResized() {}

    // Makes the stage call Fill again before it draws the next frame.
    void MarkChanged();
    template <class T>
    bool Update(T& field, const T& value)
    {
        if (field == value)
            return false;
        field = value;
        MarkChanged();
        return true;
    }
    Color Tint() const { return m_Tint; }

    void OnEnable() override;
    void OnDisable() override;
    void OnChanged(Change change) override;

private:
    friend class Stage;

    Vec2 m_Size{100, 100};
    Pivot m_Pivot = Pivot::Center;
    Color m_Tint;
    Color m_Shade;
    bool m_IsOpaque = false;
    bool m_IsSoft = false;
    int m_Depth = 0;
    int64_t m_Serial = 0;
    // Null while the widget is inactive.
    std::unique_ptr<StagedWidget> m_Staged;
};
