#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Lands.h"

struct ActionData;
struct ArmyBaseLandData;

// An army base on the map: its name, its lord with the guild, and a ring if the player can act there. The fort itself
// is part of the background. A tap opens the base's information.
class ArmyBaseLandUI : public Component
{
public:
    // Only a capital shows the notice.
    void SetData(const Ptr<ArmyBaseLandData>& land, const std::string& notice);
    void UpdateLandUIData();
    // Shows a badge for the next army that will arrive at this base. Enemy attacks have no badge, since their armies
    // are visible on the routes. `marches` may include armies that go to other bases.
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
