#pragma once
// A building of the current holding, from its portrait to its whole state tab.

#include "Project/Popup/Common/Buildings/BuildingActions.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

class PopupCommonBuildingHeroUI;
class PopupCommonBuildingItemUI;
struct BuildingData;

// "Popup/Common/CommonBuildingProfileUI"; see PortraitUI.h. What is not built has level 0, and the patrol has none.
class PopupCommonBuildingProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<BuildingData>& building);
    void ShowProfilePopup() override;

private:
    Ptr<BuildingData> m_BuildingData;
};

// Picture, name and description, for the buildings that the player can't change. It spans a full screen, from its place
// downwards:
//
//     <use template="Popup/Common/CommonBuildingInfoUI" name="Info" at="20 -152"/>
class PopupCommonBuildingInfoUI : public Component
{
public:
    // With a land, its level follows the name.
    void SetData(const Ptr<BuildingData>& building, const Ptr<TerritoryLandData>& land = {});
};

// The state tab, "Popup/Common/CommonBuildingStateUI": the construction row, the deployed hero, the description and the
// demolish button. It follows the holding by itself. BuildingInfoPopupBase brings it along.
class PopupCommonBuildingStateUI : public Component
{
public:
    // Once.
    void SetData(const Ptr<BuildingData>& building);
    void UpdateItemUIState();

    Handler<BuildingAction> m_OnAction;

private:
    Ptr<BuildingData> m_BuildingData;
    Ref<PopupCommonBuildingItemUI> m_BuildingItemUI;
    Ref<PopupCommonBuildingHeroUI> m_BuildingHeroUI;
    Ref<SceneObject> m_DestroyBtn;
};
