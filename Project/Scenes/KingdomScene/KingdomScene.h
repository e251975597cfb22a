#pragma once

#include "Project/Data/GLEnum/Lands.h"
#include "Project/Scenes/MapScene.h"

class KingdomUI;
struct KingdomData;
struct KingdomLandData;

// The map of the user's current kingdom. At its left and right edges arrows lead to the neighbouring kingdoms.
class KingdomScene : public MapScene
{
public:
    // Asks for a kingdom, and enters its map. With a target the camera goes to that land, or with None stays in the
    // middle, and the visit is noted in the address history. `onRefused` follows when it can't be entered.
    static void GoKingdomScene(int worldAddress, int64_t kingdomAddress,
                               std::optional<GLEnum::KingdomLandIndex> target = {}, bool showsLandInfo = false,
                               Handler<> onRefused = {});
    // To the object, if there is one.
    void FocusKingdomCamera(const Ref<SceneObject>& target) const;

private:
    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;
    void ReadLands() override;
    void OnFadeInEnd() override;
    void OnArrowClick(MapArrow arrow) override;
    Ref<SceneObject> FindFocusObject() override;

    Ptr<KingdomData> m_KingdomData;
    Ref<KingdomUI> m_KingdomUI;
    // Its information opens once the map is seen.
    Ptr<KingdomLandData> m_ShowLandData;
};
