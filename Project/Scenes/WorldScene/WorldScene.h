#pragma once

#include "Engine/Scene/Routine.h"
#include "Project/Scenes/MapScene.h"

class WorldUI;
struct WorldData;

// The map of the current world, one page at a time. The left and right arrows change the page. The top and bottom
// arrows change the world.
class WorldScene : public MapScene
{
public:
    static constexpr int KINGDOMCOUNT_PER_PAGE = 32;

private:
    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;
    void DestroyScene() override;
    void OnFadeInEnd() override { ShowWorldTitleUI(); }
    void AimArrival(GLEnum::SceneType from) override;
    void AimDeparture(GLEnum::SceneType to) override;
    void OnArrowClick(MapArrow arrow) override;

    void ShowPage();
    Routine TurnPage(MapArrow arrow);
    void ShowWorldTitleUI();
    void DestroyTitle();

    Ptr<WorldData> m_WorldData;
    int64_t m_PageIndex = 0;
    Ref<WorldUI> m_WorldUI;
    RoutineHandle m_Turning;
    // The world whose title was shown last.
    int m_PreviousWorldID = -1;
};
