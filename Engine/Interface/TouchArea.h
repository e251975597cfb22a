#pragma once

#include "Engine/Scene/SceneObject.h"

struct DrawOrder;

// A component that hears what the finger does on its object's touch area. Steps are screen pixels.
class TouchListener : public Component
{
public:
    virtual void OnPress(bool /*down*/) {}
    virtual void OnClick() {}
    // After the second click.
    virtual void OnDoubleClick() {}
    virtual void OnHover(bool /*over*/) {}
    virtual void OnDragStart() {}
    virtual void OnDrag(Vec2 /*step*/) {}
    virtual void OnDragEnd() {}
    // A drag that began on that object has ended here.
    virtual void OnDrop(const Ref<SceneObject>& /*dragged*/) {}
    virtual void OnWheel(float /*notches*/) {}
};

// The rectangle in which an object takes touches, whatever its alpha; SetEnabled switches it. The topmost one gets the
// touch: by camera, then panel depth, then widget depth. On any element of a template:
//
//   touch="yes"            as large as the object's widget; without one, as all widgets below it
//   touch="120 60"         a size of its own
//   touch-center="0 -4"    a centre of its own
//   touch-enabled="no"     switched off until code wants it
class TouchArea : public Component
{
public:
    // In the object's own space; also while hidden.
    Rect Area() const;
    Vec2 Size() const { return Area().Size(); }
    Vec2 Center() const { return Area().Center(); }
    void SetSize(Vec2 size) { m_Size = size; }
    void SetCenter(Vec2 center) { m_Center = center; }
    // A button that sinks keeps the touches at its edges: by so much its object is smaller now.
    void SetShrunk(float factor) { m_Shrunk = factor; }

    // Its widget's; without one the lowest below it, so that a slot lies under its item.
    DrawOrder Order() const;

    // A listener on another object hears these touches too, as a slider hears its thumb.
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
