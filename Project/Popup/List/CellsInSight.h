#pragma once

#include "Engine/Scene/SceneObject.h"

// Creates the cells of a long grid or strip only when they come into sight, so that it opens as fast as a short one.
// The component belongs on the parent of the cells, somewhere below a scroll view. View::RepeatInSight uses it for
// copies of one original.
class CellsInSight : public Component
{
public:
    using Make = std::function<void(size_t index)>;

    // Calls `make` once for each place: at once if it is in sight, otherwise as soon as it comes into sight. `places`
    // are in this object's coordinates; `step` is the distance between two of them. A new call replaces the one before.
    void Await(std::vector<Vec2> places, Vec2 step, Make make);

private:
    void OnUpdate() override { MakeThoseInSight(); }
    void MakeThoseInSight();

    std::vector<Vec2> m_Places;
    Vec2 m_Step;
    Make m_Make;
    std::vector<size_t> m_Awaited;
};
