#pragma once

#include "Project/Scenes/MapScene.h"

class ArmyBaseUI;

// Shows the army-base map that was loaded last. To show another world, call `GoToArmyBases`, which loads its map first.
// Arrows in two corners lead to the neighbouring worlds.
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
