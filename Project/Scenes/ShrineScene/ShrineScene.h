#pragma once

#include "Project/Scenes/TerrShriScene.h"

// The map of the player's shrine, with its buildings and the weather. The player can't build anything here.
class ShrineScene : public TerrShriScene
{
public:
    void LoadScene() override;
    void ShowBuildingInfoPopup(GLEnum::BuildingType type, const Ptr<TerritoryLandData>& land,
                               int tabIndex = DEFAULT_TAB, int tabSubIndex = 0) override;

private:
    Ref<SceneObject> FindFocusObject() override;
};
