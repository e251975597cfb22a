#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class PopupCommonHeroProfileUI;
struct BuildingData;
struct TerritoryHeroData;

// The hero who works in a building of the current holding, 128 wide. A tap opens his card; on the empty frame, the way
// to put one in.
//
//     <use template="Popup/Common/CommonBuildingHeroProfileUI" name="Hero" size="112 112"/>
//     view.Get<PopupCommonBuildingHeroProfileUI>("Hero")->SetData(building);
class PopupCommonBuildingHeroProfileUI : public Component
{
public:
    void SetData(const Ptr<BuildingData>& building);
    const Ptr<TerritoryHeroData>& Hero() const { return m_HeroUnitData; }
    // The choice of a lord, of the patrol, or of a hero for this building.
    static void ShowDeployPopup(const Ptr<BuildingData>& building);

private:
    void OnProfileClick();

    Ptr<BuildingData> m_BuildingData;
    Ptr<TerritoryHeroData> m_HeroUnitData;
    Ref<PopupCommonHeroProfileUI> m_Portrait;
};

// The part of a building's state tab that shows this hero with what he does for it, and releases or changes him. The
// castle and the shrine have the lord, with a page of yields and one of arms.
class PopupCommonBuildingHeroUI : public Component
{
public:
    void SetData(const Ptr<BuildingData>& building);

private:
    void OnStart() override;
    void OnUpdate() override;
    void SetUIData();
    void TurnPage();

    Ptr<BuildingData> m_BuildingData;
    bool m_ShowsMilitary = false;
    DateTime m_DeployTime;
    Ref<SceneObject> m_ReadyUI;
};
