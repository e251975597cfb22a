#include "Project/Scenes/TerritoryScene/UI/TerritoryUI.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/TerritoryScene/TerritoryScene.h"
#include "Project/Scenes/TerritoryScene/UI/BuildingMenuUI.h"
#include "Project/Scenes/TerritoryScene/UI/TerritoryLandUI.h"

void TerritoryUI::OnCreate()
{
    for (const Ref<SceneObject>& object : Node().Find("LandUI")->Children())
    {
        const Ptr<TerritoryLandData> land = m_TerritoryData->GetLandData(object->Name());
        object->SetActive(bool(land));
        if (!land)
            continue;
        const Ref<TerritoryLandUI> slot = object->Add<TerritoryLandUI>(
            [&](TerritoryLandUI& ui)
            {
                ui.m_TerritoryData = m_TerritoryData;
                ui.m_LandData = land;
            });
        const View view = object;
        view.OnTap("", {this, [this, slot] { OnLandClick(slot); }});
        // These signs may cover the next building's roof. A tap on them belongs to this land.
        for (const char* sign : {"NameBG", "FlagSprite"})
            view.Get<TouchArea>(sign)->AlsoTell(view.Get<Button>());
        m_Lands.push_back(slot);
    }
}

Ref<SceneObject> TerritoryUI::GetLandObject(GLEnum::TerritoryLandIndex index) const
{
    return Node().Find("LandUI/" + NameOf(index));
}

void TerritoryUI::SetSelectedBuilding(const Ptr<BuildingData>& building)
{
    for (const Ref<TerritoryLandUI>& slot : m_Lands)
        slot->SetSelectedBuilding(building);
}

void TerritoryUI::OnLandClick(Ref<TerritoryLandUI> slot)
{
    const Ptr<TerritoryLandData> land = slot->m_LandData;
    if (land->m_BuildingData)
    {
        slot->Bounce();
        MainUIManager::Inst().Part<BuildingMenuUI>()->ShowMenu(land);
    }
    else if (slot->SelectedBuilding())
        TerritoryScene::StartConstruction(*land, *slot->SelectedBuilding());
    else
        TerritoryScene::Current()->ShowBuildingPopup(land);
    SetSelectedBuilding(nullptr);
}
