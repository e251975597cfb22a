#pragma once

#include "Engine/Scene/SceneObject.h"

struct DrawOrder;

// A component that is told what the finger does on its object's touch area.
class TouchListener : public Component
{
public:
    virtual void OnPress(bool /*down*/) {}
    virtual void OnClick() {}
    // Called after the OnClick of the second click.
    virtual void OnDoubleClick() {}
    virtual void OnHover(bool /*over*/) {}
    virtual void OnDragStart() {}
    // `step` is how far the finger has moved since the last call, in screen pixels.
    virtual void OnDrag(Vec2 /*step*/) {}
    virtual void OnDragEnd() {}
    // A drag that began on `dragged` has ended on this object.
    virtual void OnDrop(const Ref<SceneObject>& /*dragged*/) {}
    virtual void OnWheel(float /*notches*/) {}
};

// The rectangle in which an object can be touched, whatever its alpha. SetEnabled switches it on or off. If several
// overlap, the topmost one gets the touch: by layer, then panel depth, then widget depth.
//
// Any element of a template can have these attributes:
//
//   touch="yes"            as large as the object's widget or, if it has none, as all widgets below it
//   touch="120 60"         a size of its own
//   touch-center="0 -4"    a centre of its own
//   touch-enabled="no"     switched off until code enables it
class TouchArea : public Component
{
public:
    // The rectangle in the object's own space. It is also correct while the object is hidden.
    Rect Area() const;
    Vec2 Size() const { return Area().Size(); }
    Vec2 Center() const { return Area().Center(); }
    void SetSize(Vec2 size) { m_Size = size; }
    void SetCenter(Vec2 center) { m_Center = center; }
    // Must be called when a pressed button scales its object by this factor. The touch area then keeps its size on the
    // screen, so that a finger at the edge stays on the button.
    void SetShrunk(float factor) { m_Shrunk = factor; }

    // The draw order of the object's widget. If the object has no widget, this is the lowest draw order of the widgets
    // inside it, so that touch areas inside it lie on top.
    DrawOrder Order() const;

    // Sets an additional listener that is on another object. A slider uses this to get the touches on its thumb.
    void AlsoTell(const Ref<TouchListener>& listener) { m_Guest = listener; }
    // Calls every active listener.
    void Tell(const std::function<void(TouchListener&)>& call) const;

    void Read(const Attributes& attributes) override;

private:
    std::optional<Vec2> m_Size;
    std::optional<Vec2> m_Center;
    float m_Shrunk = 1;
    Ref<TouchListener> m_Guest;
};
