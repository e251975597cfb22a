#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Lands.h"

struct ActionData;
struct ArmyBaseLandData;

// One base on the map: its name, its lord and his guild, and a ring where the player can act. The fort itself is
// painted into the ground. A tap opens its information.
class ArmyBaseLandUI : public Component
{
public:
    // Only a capital shows the notice.
    void SetData(const Ptr<ArmyBaseLandData>& land, const std::string& notice);
    void UpdateLandUIData();
    // Of all marches into the map, the player's own first. The badge is for the soonest that brings something of his or
    // to him here; an enemy's attack is seen on its route.
    void UpdateActionUIData(const std::vector<Ptr<ActionData>>& marches);

private:
    void OnCreate() override;
    void OnClick();
    bool IsWithinReach() const;
    void SetRing(GLEnum::ArmyBaseLandHoldingType type);

    Ptr<ArmyBaseLandData> m_ArmyBaseLandData;
    GLEnum::ArmyBaseLandHoldingType m_CurrArmyBaseLandHoldingType = GLEnum::ArmyBaseLandHoldingType::None;
    Ref<SceneObject> m_RingObj;
};
