#pragma once

#include "Engine/Scene/SceneObject.h"

// Makes the cells of a long grid or strip as they come into sight, so that it opens as fast as a short one. It sits on
// their parent, somewhere below a scroll view. View::RepeatInSight uses it for copies of one original.
class CellsInSight : public Component
{
public:
    using Make = std::function<void(size_t index)>;

    // Calls `make` once for each of these places in its parent's space: for those in sight at once, for the others
    // later. What was awaited before is forgotten.
    void Await(std::vector<Vec2> places, Vec2 step, Make make);

private:
    void OnUpdate() override { MakeThoseInSight(); }
    void MakeThoseInSight();

    std::vector<Vec2> m_Places;
    Vec2 m_Step;
    Make m_Make;
    std::vector<size_t> m_Awaited;
};
