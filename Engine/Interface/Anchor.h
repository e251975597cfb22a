#pragma once

#include "Engine/Interface/Widget.h"

// A container tied to a side or corner of the view. It takes its place when it is shown and when the screen changes.
//
//   <anchor name="Anchor_TL" side="topleft"><object name="Offset">...
//
// Without `side`, the letters T, B, L and R after the "_" of its name tell it. The parent of the outermost anchor
// stands for the middle of the view, so a screen that slides in or grows takes its anchors along.
class Anchor : public Component
{
public:
    // Into the object's space, from that which stands for the middle of the view; outside any anchor, its own does.
    static Affine FromMiddleOfView(const SceneObject& object);

    void Apply();

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override { Apply(); }
    void OnLayout() override;

    Pivot m_Side = Pivot::Center;
    Vec2 m_ViewSize;
};
