#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Lands.h"

#include <map>

class AttackUI;
class KingdomLandUI;
struct ActionData;
struct KingdomActionReqData;
struct KingdomData;
struct KingdomLandData;

// The lands of a kingdom at their places, and the lines of the marches between them. It follows the models by itself.
class KingdomUI : public Component
{
public:
    // None for a land that the kingdom lacks.
    Ref<SceneObject> GetLandObject(GLEnum::KingdomLandIndex index) const;

    Ptr<KingdomData> m_KingdomData;

private:
    using Marches = std::vector<Ptr<ActionData>>;

    void OnCreate() override;
    void UpdateLandUI();
    void UpdateActionUI();
    void ShowActionEvent(const Ptr<KingdomActionReqData>& march);
    // Of marches with one target. `shown` gets the lines that stay or are new.
    void ShowLines(const Marches& marches, std::map<int64_t, Ref<AttackUI>>& shown);
    // A land of another kingdom lies at the upper or lower edge.
    Vec2 PositionOf(const KingdomLandData& land) const;

    std::map<GLEnum::KingdomLandIndex, Ref<KingdomLandUI>> m_LandUIs;
    // By the ID of their march.
    std::map<int64_t, Ref<AttackUI>> m_AttackUIList;
};
