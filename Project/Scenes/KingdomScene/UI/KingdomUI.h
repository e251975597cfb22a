#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Lands.h"

#include <map>
#include <set>

class AttackUI;
class KingdomLandUI;
class KingdomScene;
struct ActionData;
struct KingdomActionReqData;
struct KingdomData;
struct KingdomLandData;

// The lands of a kingdom at their places, and the lines of the marches between them. It follows the models' events.
class KingdomUI : public Component
{
public:
    // Null for a land that the kingdom lacks.
    Ref<SceneObject> GetLandObject(GLEnum::KingdomLandIndex index) const;
    // ExistLandTypeCount returns how many lands of this type are in their normal state. FocusObjectWithLandType moves
    // the camera to the next one of these lands.
    int ExistLandTypeCount(GLEnum::KingdomLandType landType) const { return int(NormalLands(landType).size()); }
    void FocusObjectWithLandType(GLEnum::KingdomLandType landType);

    Ref<KingdomScene> m_KingdomScene;
    Ptr<KingdomData> m_KingdomData;

private:
    using Marches = std::vector<Ptr<ActionData>>;

    void OnCreate() override;
    std::set<GLEnum::KingdomLandIndex> NormalLands(GLEnum::KingdomLandType landType) const;
    void UpdateLandUI();
    void UpdateActionUI();
    void ShowActionEvent(const Ptr<KingdomActionReqData>& march);
    // Draws the lines of marches that have the same target, and adds these lines to `shown`.
    void ShowLines(const Marches& marches, std::map<int64_t, Ref<AttackUI>>& shown);
    // A land of another kingdom lies at the upper or lower edge.
    Vec2 PositionOf(const KingdomLandData& land) const;

    std::map<GLEnum::KingdomLandIndex, Ref<KingdomLandUI>> m_LandUIs;
    GLEnum::KingdomLandIndex m_FocusLandIndex = GLEnum::KingdomLandIndex::None;
    // Indexed by the march's ID.
    std::map<int64_t, Ref<AttackUI>> m_AttackUIList;
};
