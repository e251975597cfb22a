#pragma once

#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Scenes/MapScene.h"

struct TerritoryLandData;

// The base of the two maps that show one of the player's holdings: the town and the shrine. Their templates have an
// object "MapEffects" for the birds and clouds. After the fade-in the scene opens the popups that wait for the player.
class TerrShriScene : public MapScene
{
public:
    // The value of `tabIndex` that opens a popup at its usual tab.
    static constexpr int DEFAULT_TAB = -1;

    // The current scene if it is the town or the shrine, otherwise null.
    static Ref<TerrShriScene> Current();

    void LateLoadScene() override;

    // Opens the popup of a building. Does nothing if the holding lacks the building.
    void ShowBuilding(GLEnum::BuildingType type, int tabIndex, int tabSubIndex = 0);
    virtual void ShowBuildingInfoPopup(GLEnum::BuildingType type, const Ptr<TerritoryLandData>& land,
                                       int tabIndex = DEFAULT_TAB, int tabSubIndex = 0) = 0;

protected:
    // AimArrival: the camera moves from a wide view of the map to the focus. AimDeparture: it returns to the wide view.
    void AimArrival(GLEnum::SceneType from) override;
    void AimDeparture(GLEnum::SceneType to) override;
    void OnFadeInEnd() override;
};
