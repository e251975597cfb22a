#pragma once

#include "Project/Scenes/TerrShriScene.h"

// The map of the current holding if it is a shrine: its halls on their courts, and the weather. Nothing can be built
// here.
class ShrineScene : public TerrShriScene
{
public:
    void LoadScene() override;
    void ShowBuildingInfoPopup(GLEnum::BuildingType type, const Ptr<TerritoryLandData>& land,
                               int tabIndex = DEFAULT_TAB, int tabSubIndex = 0) override;

private:
    Ref<SceneObject> FindFocusObject() override;
};
