#pragma once

#include "Engine/Interface/Tweens.h"

// The curves of shaking movements in a story.
namespace VNCurves
{
inline const KeyCurve SHAKE{{{0, 0}, {0.2f, 1}, {0.4f, -0.7f}, {0.6f, 0.5f}, {0.8f, -0.3f}, {1, 0}}};
inline const KeyCurve DIP{{{0, 0}, {0.2f, -1}, {0.4f, 0}, {0.6f, -0.5f}, {0.8f, 0}, {1, 0}}};
inline const KeyCurve JOLT{{{0, 0}, {0.25f, 1}, {0.5f, -0.5f}, {0.75f, 0.3f}, {1, 0}}};
inline const KeyCurve BOUNCE{{{0, 0}, {0.2f, 1}, {0.4f, 0}, {0.55f, 0.7f}, {0.7f, 0}, {0.8f, 0.5f}, {0.9f, 0}}};

// Shakes the object at `place`. When the curve is at 1, the object is at `place + reach`. Stops any other movement of
// the object.
inline void Swing(const Ref<SceneObject>& object, Vec2 place, Vec2 reach, float duration, const KeyCurve& curve)
{
    RemoveTweens<TweenPosition>(object);
    AddTween<TweenPosition>(object, place, place + reach, {.duration = duration})->m_Curve = curve;
}
} // namespace VNCurves
