#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum.h"

struct ActionData;
struct KingdomData;
struct KingdomLandData;

// One land on the kingdom's map, on the template "LandTerritory" or, for the shrine, "LandCastle". A tap opens its
// information.
class KingdomLandUI : public Component
{
public:
    void UpdateLandUI();
    // The badge, for the soonest of the player's marches to this land.
    void UpdateActionUI(const std::vector<Ptr<ActionData>>& marches);
    // A picture over the land for a moment: scouts have set out for it, or an attack on a camp or a village.
    void SetActionEvent(GLEnum::KingdomActionType action);

    Ptr<KingdomData> m_KingdomData;
    Ptr<KingdomLandData> m_LandData;

private:
    // What replies change in a land without an event.
    using Facts = std::tuple<GLEnum::KingdomLandType, GLEnum::KingdomLandState, int64_t, int>;

    void OnCreate() override;
    void OnUpdate() override;
    Facts FactsNow() const;
    void DrawShrine();
    void OnClick();
    Routine ShowFeedback(Ref<SceneObject> picture);

    Facts m_Drawn;
    Ref<SceneObject> m_StateItemObj;
};
