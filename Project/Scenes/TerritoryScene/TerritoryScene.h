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

// The town of the current holding: its twelve lands, the tip line in its sky, and its weather.
class TerritoryScene : public TerrShriScene, public IBuildingActions
{
public:
    // The current scene, if it is the town.
    static Ref<TerritoryScene> Current();

    void LoadScene() override;
    void LateLoadScene() override;
    void UpdateScene() override;

    // To where it stands, or else to the free lands that suit it.
    void FocusTerritoryCamera(const BuildingData& building);

    // ---- Building (TerritoryScene.Construction.cpp)

    // The first level on an empty land, or the next one. False when the player was told why it can't be asked for.
    static bool StartConstruction(const TerritoryLandData& land, const BuildingData& building,
                                  Handler<> onStarted = {});
    // The buildings that may go on this empty land; without one, all.
    void ShowBuildingPopup(const Ptr<TerritoryLandData>& land);
    void OnBuildingAction(BuildingAction action, const Ptr<TerritoryLandData>& land, Ref<PopupBase> popup) override;

    // ---- The popups of the buildings (TerritoryScene.Popups.cpp)

    void ShowBuildingInfoPopup(GLEnum::BuildingType type, const Ptr<TerritoryLandData>& land,
                               int tabIndex = DEFAULT_TAB, int tabSubIndex = 0) override;
    // In the place of an open popup.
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
