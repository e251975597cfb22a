#pragma once

#include "Engine/Scene/SceneObject.h"

// Creates the cells of a long grid or strip only when they come into sight, so that it opens as fast as a short one.
// The component belongs on the parent of the cells, somewhere below a scroll view. If all cells are copies of one
// object, call View::RepeatInSight instead.
class CellsInSight : public Component
{
public:
    using Make = std::function<void(size_t index)>;

    // Calls `make` for the first and the last place at once, and for each other place when it is almost in sight.
    // `places` are in this object's coordinates. `step` is the distance between neighbouring places. A new call
    // replaces the previous one.
    void Await(std::vector<Vec2> places, Vec2 step, Make make);

private:
    void OnUpdate() override { MakeThoseInSight(); }
    void MakeThoseInSight();

    std::vector<Vec2> m_Places;
    Vec2 m_Step;
    Make m_Make;
    std::vector<size_t> m_Awaited;
};
