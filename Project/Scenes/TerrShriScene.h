#pragma once

#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Scenes/MapScene.h"

struct TerritoryLandData;

// The two maps that show one of the player's holdings from close by: the town and the shrine. Its template has an
// object "MapEffects" for the birds and clouds. Once it has faded in, it brings up whatever waits for the player.
class TerrShriScene : public MapScene
{
public:
    // For a popup's usual tab.
    static constexpr int DEFAULT_TAB = -1;

    // The current scene, if it is one of the two.
    static Ref<TerrShriScene> Current();

    void LateLoadScene() override;

    // The popup of a building that stands in the holding. For one that it lacks, nothing opens.
    void ShowBuilding(GLEnum::BuildingType type, int tabIndex, int tabSubIndex = 0);
    // The same for the building on this land.
    virtual void ShowBuildingInfoPopup(GLEnum::BuildingType type, const Ptr<TerritoryLandData>& land,
                                       int tabIndex = DEFAULT_TAB, int tabSubIndex = 0) = 0;

protected:
    // From the wide view to the focus, and out again from wherever the player looks.
    void AimArrival(GLEnum::SceneType from) override;
    void AimDeparture(GLEnum::SceneType to) override;
    void OnFadeInEnd() override;
};
