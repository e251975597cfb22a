#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

#include <map>

class Spline;
struct ActionData;

// The routes between the bases, whose lines pulse, and the armies on them.
class ArmyBaseRouteUI : public Component
{
public:
    // Of all marches into the map, the attacks and interceptions that also start on it get a marker: the soonest from
    // each of the player's bases, and the soonest against each. A marker stays as long as its march.
    void CreateActionDataUI(const std::vector<Ptr<ActionData>>& marches);
    // From the one land to the other; none where no route joins them.
    std::optional<Spline> GetSpineData(int startLandID, int targetLandID) const;

private:
    void OnCreate() override { StartRoutine(Pulse()); }
    Routine Pulse();

    std::map<int64_t, Ref<SceneObject>> m_Markers; // by the march's ID
};
