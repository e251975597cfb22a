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

// Shows the lands of a kingdom on its map, and lines for the marches between them.
class KingdomUI : public Component
{
public:
    // Null for a land that the kingdom lacks.
    Ref<SceneObject> GetLandObject(GLEnum::KingdomLandIndex index) const;
    // Both functions skip lands whose state isn't `Normal`, such as shielded towns and beaten camps.
    // FocusObjectWithLandType moves the camera to the next land of this type.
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
    void ShowLines(const Marches& marches, std::map<int64_t, Ref<AttackUI>>& shown);
    // The land's position on this map. A land of another kingdom gets a position at the edge of the map.
    Vec2 PositionOf(const KingdomLandData& land) const;

    std::map<GLEnum::KingdomLandIndex, Ref<KingdomLandUI>> m_LandUIs;
    GLEnum::KingdomLandIndex m_FocusLandIndex = GLEnum::KingdomLandIndex::None;
    // Indexed by the march's ID.
    std::map<int64_t, Ref<AttackUI>> m_AttackUIList;
};
