#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

#include <map>

class Spline;
struct ActionData;

// Shows the routes between the bases, and the armies on these routes.
class ArmyBaseRouteUI : public Component
{
public:
    // Updates the markers of the marching armies. `marches` must contain all marches to this map: the marker of any
    // other march is removed.
    void CreateActionDataUI(const std::vector<Ptr<ActionData>>& marches);
    // The route from one land to another, or nullopt if none connects them.
    std::optional<Spline> GetSpineData(int startLandID, int targetLandID) const;

private:
    void OnCreate() override { StartRoutine(Pulse()); }
    Routine Pulse();

    std::map<int64_t, Ref<SceneObject>> m_Markers; // by the march's ID
};
