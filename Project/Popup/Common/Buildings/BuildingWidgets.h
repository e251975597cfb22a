#pragma once
// Widgets that show a building of the current holding.

#include "Project/Popup/Common/Buildings/BuildingActions.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

class PopupCommonBuildingHeroUI;
class PopupCommonBuildingItemUI;
struct BuildingData;

// The portrait of a building, with the template "Popup/Common/CommonBuildingProfileUI". PortraitUI.h explains how to
// use it. A building that isn't built yet shows level 0. The patrol, which isn't a real building, shows no level.
class PopupCommonBuildingProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<BuildingData>& building);
    void ShowProfilePopup() override;

private:
    Ptr<BuildingData> m_BuildingData;
};

// Shows the picture, the name and the description of a building:
//
//     <use template="Popup/Common/CommonBuildingInfoUI" name="Info" at="20 -152"/>
class PopupCommonBuildingInfoUI : public Component
{
public:
    // If `land` is given, the building's level is shown after its name.
    void SetData(const Ptr<BuildingData>& building, const Ptr<TerritoryLandData>& land = {});
};

// The state tab, "Popup/Common/CommonBuildingStateUI": the construction row, the hero who works here, the description
// and the demolish button. It redraws by itself when the holding changes. BuildingInfoPopupBase loads it.
class PopupCommonBuildingStateUI : public Component
{
public:
    // To be called only once.
    void SetData(const Ptr<BuildingData>& building);
    void UpdateItemUIState();

    Handler<BuildingAction> m_OnAction;

private:
    Ptr<BuildingData> m_BuildingData;
    Ref<PopupCommonBuildingItemUI> m_BuildingItemUI;
    Ref<PopupCommonBuildingHeroUI> m_BuildingHeroUI;
    Ref<SceneObject> m_DestroyBtn;
};
