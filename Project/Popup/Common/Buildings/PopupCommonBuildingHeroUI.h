#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class PopupCommonHeroProfileUI;
struct BuildingData;
struct TerritoryHeroData;

// The portrait of the hero who works in a building of the current holding. A tap opens the hero's card. If the frame is
// empty, a tap opens the popup that assigns a hero.
//
//     <use template="Popup/Common/CommonBuildingHeroProfileUI" name="Hero" size="112 112"/>
//     view.Get<PopupCommonBuildingHeroProfileUI>("Hero")->SetData(building);
class PopupCommonBuildingHeroProfileUI : public Component
{
public:
    void SetData(const Ptr<BuildingData>& building);
    const Ptr<TerritoryHeroData>& Hero() const { return m_HeroUnitData; }
    // Opens the popup in which the player assigns a hero to the building.
    static void ShowDeployPopup(const Ptr<BuildingData>& building);

private:
    void OnProfileClick();

    Ptr<BuildingData> m_BuildingData;
    Ptr<TerritoryHeroData> m_HeroUnitData;
    Ref<PopupCommonHeroProfileUI> m_Portrait;
};

// The part of a building's state tab that shows the hero who works in the building, and the hero's effects. For the
// castle and the shrine, the effects have two pages: one for resources and one for the military.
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
