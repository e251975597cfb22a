#pragma once

#include "Project/Scenes/MapScene.h"

class ArmyBaseUI;

// The army bases of the world that was read last; every way here reads one first (GoToArmyBases). In the upper left and
// the lower right corner, where a route leaves the map, an arrow leads to the neighbouring world.
class ArmyBaseScene : public MapScene
{
public:
    void MoveFocusLandID(int landID) override;

private:
    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;
    void ReadLands() override;
    void OnFadeInEnd() override;
    void OnArrowClick(MapArrow arrow) override;
    Ref<SceneObject> FindFocusObject() override;

    Ref<ArmyBaseUI> m_ArmyBaseUI;
};
