#pragma once

#include "Engine/Scene/SceneObject.h"

#include <array>

// Ties the edges of its object to the edges of a target, which is the view or another object. The edges of an object
// are those of its widget or, without a widget, those of its panel's clip area.
//
//   <sprite name="BG" edges="view" inset="-50"/>                          all four edges, 50 units beyond the view
//   <sprite name="Beam" edges="view" left="0 0" right="1 0" top="1 0"/>   the height stays the same
//   <object name="Title" edges="parent" x="0 152" y="1 14"/>              only the position: this needs no widget
//
// `edges` names the target: "view", "parent" (the nearest widget or clip area above) or a path from the parent. The
// first number of an edge is a fraction of the target's width or height, measured from its left or bottom; the second
// one is an offset. `inset` is one margin for all edges, or "left bottom right top". The edges are placed when the
// object is shown and, unless `follow="no"`, whenever the target has changed.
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
    // Places the edges at once, even if the object is hidden.
    void Apply();

    void Read(const Attributes& attributes) override;

private:
    void OnEnable() override { Apply(); }
    void OnLayout() override;
    void OnChanged(Change change) override;

    // The target in the space of the object's parent.
    std::optional<Rect> TargetRect();
    void FindTarget();
    void Fit(const Rect& target);

    std::string m_TargetPath = "view";
    Ref<Component> m_Target;
    // x is the fraction of the target, y the offset.
    std::array<std::optional<Vec2>, 6> m_Ties;
    bool m_Follows = true;
    std::optional<Rect> m_Applied;
};
