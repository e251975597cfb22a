#pragma once

#include "Engine/Scene/SceneObject.h"

#include <array>

// Ties the edges of its object to those of a target: the view or another object. The edges of an object are those of
// its widget. If it has no widget, they are those of its clip area.
//
//   <sprite name="BG" edges="view" inset="-50"/>                          all four edges, 50 units beyond the view
//   <sprite name="Beam" edges="view" left="0 0" right="1 0" top="1 0"/>   the height stays the same
//   <object name="Title" edges="parent" x="0 152" y="1 14"/>              only the position: this needs no widget
//
// The attributes left, right, bottom, top, x and y have two numbers. The first is a place on the target: 0 is its left
// or bottom edge, 1 is its right or top edge. The second is the distance from that place, in units.
//
//   edges="view"      the target: "view", "parent" (the nearest widget or clip area above) or a path from the parent
//   left="0 10"       the left edge is 10 units to the right of the target's left edge
//   right="1 10"      the right edge is 10 units to the right of the target's right edge
//   bottom="0 10"     the bottom edge is 10 units above the target's bottom edge
//   top="1 10"        the top edge is 10 units above the target's top edge
//   x="0.5 10"        the object's position is 10 units to the right of the target's middle
//   y="0.5 10"        the object's position is 10 units above the target's middle
//   inset="10"        a margin on all four sides, or "left bottom right top"
//   follow="no"       the edges are placed only when the object is shown, not when the target changes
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
    // Ties each edge to the same edge of the target. A positive offset moves the edge to the right or up.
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
    // One entry for each `Edge`. The `Vec2` isn't a point: it holds a fraction of the target's size, and an offset.
    std::array<std::optional<Vec2>, 6> m_Ties;
    bool m_Follows = true;
    std::optional<Rect> m_Applied;
};
