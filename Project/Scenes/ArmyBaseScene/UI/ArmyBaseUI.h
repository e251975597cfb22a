#pragma once

#include "Engine/Scene/SceneObject.h"

#include <map>

class ArmyBaseLandUI;
class ArmyBaseRouteUI;

// Shows the army bases of one world, and the marches to them. Ignores data about other worlds, since the next world is
// loaded while this one is still visible.
class ArmyBaseUI : public Component
{
public:
    // Null for a land that the map lacks.
    Ref<SceneObject> GetLandObject(int landID) const;

private:
    void OnCreate() override;
    void UpdateLandUIData();
    void UpdateLandUI();
    void UpdateActionUI();
    void FollowGuild();

    int64_t m_KingdomID = -1;
    std::pair<int64_t, int> m_Guild;              // the ID and the size of the player's guild
    std::map<int, Ref<ArmyBaseLandUI>> m_LandUIs; // by the land's ID
    Ref<ArmyBaseRouteUI> m_ArmyBaseRouteUI;
};
