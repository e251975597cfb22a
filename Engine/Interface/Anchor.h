#pragma once

#include "Engine/Interface/Widget.h"

// A container placed at a side or corner of the view. It is positioned when it is shown and when the screen changes.
//
//   <anchor name="Anchor_TL" side="topleft"><object name="Offset">...
//
// Without `side`, the letters T, B, L and R after the last "_" of its name say which side. Anchors are placed as if the
// parent of the outermost anchor were in the middle of the view. So they move along when a screen slides in or grows.
class Anchor : public Component
{
public:
    // Converts positions to the object's space. The positions are measured from the middle of the view. Returns the
    // identity if there is no anchor at or above the object.
    static Affine FromMiddleOfView(const SceneObject& object);

    void Apply();

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override { Apply(); }
    void OnLayout() override;

    Pivot m_Side = Pivot::Center;
    Vec2 m_ViewSize;
};
