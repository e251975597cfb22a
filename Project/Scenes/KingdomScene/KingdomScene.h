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
    // Loads a kingdom and opens its map. If a `target` is given, the camera shows that land, or the middle of the map
    // for `None`, and the visit is added to the address history. `onRefused` is called if the map can't be opened.
    static void GoKingdomScene(int worldAddress, int64_t kingdomAddress,
                               std::optional<GLEnum::KingdomLandIndex> target = {}, bool showsLandInfo = false,
                               Handler<> onRefused = {});
    // Moves the camera to the object, unless that is null.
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
    // The land whose information opens after the fade-in.
    Ptr<KingdomLandData> m_ShowLandData;
};
