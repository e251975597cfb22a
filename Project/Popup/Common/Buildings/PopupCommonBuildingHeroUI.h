#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class PopupCommonHeroProfileUI;
struct BuildingData;
struct TerritoryHeroData;

// The portrait of the hero who works in a building of the current holding, 128 wide. A tap opens the hero's card. If
// the frame is empty, a tap opens the popup that assigns a hero.
//
//     <use template="Popup/Common/CommonBuildingHeroProfileUI" name="Hero" size="112 112"/>
//     view.Get<PopupCommonBuildingHeroProfileUI>("Hero")->SetData(building);
class PopupCommonBuildingHeroProfileUI : public Component
{
public:
    void SetData(const Ptr<BuildingData>& building);
    const Ptr<TerritoryHeroData>& Hero() const { return m_HeroUnitData; }
    // Opens the popup that assigns a hero to the building. For the castle or the shrine, the player chooses the lord;
    // for the patrol, several heroes.
    static void ShowDeployPopup(const Ptr<BuildingData>& building);

private:
    void OnProfileClick();

    Ptr<BuildingData> m_BuildingData;
    Ptr<TerritoryHeroData> m_HeroUnitData;
    Ref<PopupCommonHeroProfileUI> m_Portrait;
};

// The part of a building's state tab that shows the working hero and the hero's effects, with buttons to release or
// change the hero. In the castle and the shrine, this hero is the lord. The effects then have two pages: the yields,
// and the military strength.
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
