#pragma once

#include "Engine/Interface/Widget.h"

// A container placed at a side or corner of the view. It is positioned when it is shown and when the screen changes.
//
//   <anchor name="Anchor_TL" side="topleft"><object name="Offset">...
//
// Without `side`, the letters T, B, L and R after the last "_" of the object's name say which side.
//
// An anchor belongs in an object that is centred in the view, or in another anchor. It moves with that object, for
// instance while a popup slides in.
class Anchor : public Component
{
public:
    // Returns the transform from the view's space to the object's space. The origin of the view's space is the middle
    // of the view. Without an anchor at or above the object, returns the identity.
    static Affine FromMiddleOfView(const SceneObject& object);

    void Apply();

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override { Apply(); }
    void OnLayout() override;

    Pivot m_Side = Pivot::Center;
    Vec2 m_ViewSize;
};
