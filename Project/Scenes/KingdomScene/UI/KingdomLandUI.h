#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum.h"

struct ActionData;
struct KingdomData;
struct KingdomLandData;

// One land on the kingdom's map. A tap opens its information. The template is "LandCastle" for the shrine,
// "LandVillage" for a village, and otherwise "LandTerritory".
class KingdomLandUI : public Component
{
public:
    void UpdateLandUI();
    // Shows the badge of the player's march that arrives here first.
    void UpdateActionUI(const std::vector<Ptr<ActionData>>& marches);
    // Called when a march to this land has started. Shows a picture over the land for a few seconds. Some actions have
    // no picture.
    void SetActionEvent(GLEnum::KingdomActionType action);

    Ptr<KingdomData> m_KingdomData;
    Ptr<KingdomLandData> m_LandData;

private:
    // The values of the land that `OnUpdate` checks in each frame. A reply from the server may change them without
    // raising an event.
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
