#pragma once

#include "Engine/Scene/SceneObject.h"

#include <array>

// Ties the edges of its object's widget, or else of its panel's clip area, to a rectangle: the view, or another
// object's widget or clip area.
//
//   <sprite name="BG" edges="view" inset="-50"/>                          all four, 50 beyond the view
//   <sprite name="Beam" edges="view" left="0 0" right="1 0" top="1 0"/>   the height stays
//   <object name="Title" edges="parent" x="0 152" y="1 14"/>              only the place: this needs no widget
//
// `edges` is "view" (around the middle that Anchor.h tells of), "parent" (the nearest widget or clip area above) or a
// path from the parent. A tie is a part of the target's width or height, counted from its left or bottom, and an
// offset. `inset` is one margin, or "left bottom right top". It is applied when the object is shown and then, unless
// `follow="no"`, whenever the target has changed.
class EdgeAnchor : public Component
{
public:
    enum Edge
    {
        LEFT,
        BOTTOM,
        RIGHT,
        TOP,
        X,
        Y
    };

    void Tie(Edge edge, float part, float offset);
    // Ties each edge to the same edge of the target; the offsets count to the right and upwards.
    void TieAll(float left, float bottom, float right, float top);
    // At once, also while hidden.
    void Apply();

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override { Apply(); }
    void OnLayout() override;
    void OnChanged(Change change) override;

    // In the parent's space.
    std::optional<Rect> TargetRect();
    void FindTarget();
    void Fit(const Rect& target);

    std::string m_TargetPath = "view";
    Ref<Component> m_Target;
    // x is the part, y the offset.
    std::array<std::optional<Vec2>, 6> m_Ties;
    bool m_Follows = true;
    std::optional<Rect> m_Applied;
};
