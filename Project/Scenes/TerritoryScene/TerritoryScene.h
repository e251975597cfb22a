#pragma once

#include "Project/Popup/Common/Buildings/BuildingActions.h"
#include "Project/Scenes/TerrShriScene.h"

class CountdownUI;
class TerritoryUI;
struct BuildingData;

namespace GLEnum
{
enum class TrainingHeroInfoType : int;
} // namespace GLEnum

// The map of the player's current town, with its twelve lands and its weather.
class TerritoryScene : public TerrShriScene, public IBuildingActions
{
public:
    // The current scene, if it is the town.
    static Ref<TerritoryScene> Current();

    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;

    // Moves the camera to the building, or else to the free lands on which it can be built.
    void FocusTerritoryCamera(const BuildingData& building);

    // ---- Constructing buildings (TerritoryScene.Construction.cpp)

    // Requests the first level of a building on an empty land, or the next level of the building that stands there. If
    // there is no free construction line or not enough resources, shows the player a message and returns false.
    static bool StartConstruction(const TerritoryLandData& land, const BuildingData& building,
                                  Handler<> onStarted = {});
    // Lists the buildings that can be built on `land`, which must be empty. If `land` is null, lists all buildings.
    void ShowBuildingPopup(const Ptr<TerritoryLandData>& land);
    void OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase> popup) override;

    // ---- Popups of the buildings (TerritoryScene.Popups.cpp)

    void ShowBuildingInfoPopup(GLEnum::BuildingType type, const Ptr<TerritoryLandData>& land,
                               int tabIndex = DEFAULT_TAB, int tabSubIndex = 0) override;
    // Closes `beforePopup` and opens a TrainingHeroInfoPopup instead.
    void SwapTrainingInfoPopup(GLEnum::TrainingHeroInfoType tabType, int subTabIndex, Ref<PopupBase> beforePopup);
    void ShowMarketInfoPopup() override;

private:
    void OnFadeInEnd() override;
    void OnBtnBuildingClick() override;
    Ref<SceneObject> FindFocusObject() override;

    void SetTipUIData();
    void SetCanGoingWorldTip();
    Routine ReturnToShieldTip();
    void ReportAchievements() const;
    void OnListAction(BuildingAction action, const Ptr<BuildingData>& building, Ptr<TerritoryLandData> emptyLand,
                      Ref<PopupBase> popup);

    Ref<TerritoryUI> m_TerritoryUI;
    Ref<SceneObject> m_TipItemObj;
    Vec2 m_TipPlace;
    Ref<CountdownUI> m_ShieldTime;
};
