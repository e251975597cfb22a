#pragma once

#include "Engine/Scene/SceneObject.h"

#include <map>

class ArmyBaseLandUI;
class ArmyBaseRouteUI;

// The tiles and the marches of an army-base map. It stays with the world that the model held when it was made: the next
// world is read while this one is still seen.
class ArmyBaseUI : public Component
{
public:
    // None for a land that the map lacks.
    Ref<SceneObject> GetLandObject(int landID) const;

private:
    void OnCreate() override;
    void UpdateLandUIData();
    void UpdateLandUI();
    void UpdateActionUI();
    void FollowGuild();

    int64_t m_KingdomID = -1;
    std::pair<int64_t, int> m_Guild;              // the player's own, and its size
    std::map<int, Ref<ArmyBaseLandUI>> m_LandUIs; // by the land's ID
    Ref<ArmyBaseRouteUI> m_ArmyBaseRouteUI;
};
