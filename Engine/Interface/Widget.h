#pragma once

#include "Engine/Scene/SceneObject.h"

#include <compare>

class Mesh;
class Panel;
struct StagedWidget;

// The point of a rectangle that lies on its object's place.
NAMED_ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);
// (0, 0) for the lower left corner, (1, 1) for the upper right.
Vec2 FractionOf(Pivot pivot);

// Within one layer, the greater is drawn later and takes the tap.
struct DrawOrder
{
    int panelDepth = 0;
    int64_t panelSerial = 0;
    int depth = 0;
    int64_t serial = 0;

    friend auto operator<=>(const DrawOrder&, const DrawOrder&) = default;
};

// A rectangle of the interface, and the base of all that is drawn. By itself it draws nothing: a spacer, a touch plane.
//
//   <widget name="Spacer" size="200 40" pivot="topleft" depth="3" color="ink" enabled="no"/>
//
// opaque="yes" promises that nothing shows through it: while it fills the view, the panels below are not drawn.
// soft="yes" marks clouds and mist, which have no fine detail: without a GPU they are painted more coarsely.
// Of equal depths the one made later is drawn later, so a template that is written from the back needs no depths.
// Setting what is already set costs nothing.
class Widget : public Component
{
public:
    Widget();
    ~Widget() override;

    // Around the widgets at and below the object, those of alpha 0 or without a picture too, but none that is hidden
    // below it or disabled. Without any, the object's place.
    static Rect WorldBounds(SceneObject& object);
    // The same in the space of another object, or of the object itself.
    static Rect BoundsIn(SceneObject& object, const SceneObject& space);
    static Rect LocalBounds(SceneObject& object) { return BoundsIn(object, object); }

    // Whole numbers.
    virtual Vec2 Size() const { return m_Size; }
    int Width() const { return int(Size().x); }
    int Height() const { return int(Size().y); }
    // Rounds, halves to even; what is negative counts as 0.
    void SetSize(Vec2 size);
    void SetSize(int width, int height) { SetSize(Vec2{float(width), float(height)}); }
    void SetWidth(int width) { SetSize(Vec2{float(width), m_Size.y}); }
    void SetHeight(int height) { SetSize(Vec2{m_Size.x, float(height)}); }
    // The size at which it looks this large in its parent's space, despite its own scale.
    void Stretch(Vec2 size);

    Pivot GetPivot() const { return m_Pivot; }
    // The object keeps its place, so the rectangle moves.
    void SetPivot(Pivot pivot);
    Rect LocalRect() const;
    Rect WorldRect() const { return Node().World().Bounds(LocalRect()); }

    // Its alpha is the object's.
    Color GetColor() const;
    void SetColor(Color color);
    // The colour without touching the alpha.
    void SetTint(Color color);
    float Alpha() const { return Node().Alpha(); }
    void SetAlpha(float alpha) { Node().SetAlpha(alpha); }
    // A second tint that GetColor does not tell of: press effects use it, so that a colour set from code stays.
    void SetShade(Color shade);

    int Depth() const { return m_Depth; }
    void SetDepth(int depth);
    Ref<Panel> GetPanel() const;
    DrawOrder Order() const;

    // Active, with something to show, alpha above 0, and at least partly inside the clip areas and the view.
    bool IsVisible() const;

    void Read(const Attributes& attributes) override;

protected:
    virtual bool HasContent() const { return false; }
    // Adds what it shows, in its own space, for a screen on which one of its units covers this many pixels.
    virtual void Fill(Mesh&, float /*pixelsPerUnit*/) {}
    // Whether Fill depends on the pixels, and is to be set on whole ones.
    virtual bool FollowsPixels() const { return false; }
    virtual void OnResized() {}

    // Has Fill called again before the next picture.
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
    // Only while it is active.
    std::unique_ptr<StagedWidget> m_Staged;
};
