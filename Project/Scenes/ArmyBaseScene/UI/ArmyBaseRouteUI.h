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
    // Shows the armies that march between two bases of this map. `marches` are all marches to this map. If several of
    // the player's armies come from the same base, or several enemies attack the same base, shows only the first to
    // arrive.
    void CreateActionDataUI(const std::vector<Ptr<ActionData>>& marches);
    // The route from one land to another, or nullopt if none connects them.
    std::optional<Spline> GetSpineData(int startLandID, int targetLandID) const;

private:
    void OnCreate() override { StartRoutine(Pulse()); }
    Routine Pulse();

    std::map<int64_t, Ref<SceneObject>> m_Markers; // by the march's ID
};
