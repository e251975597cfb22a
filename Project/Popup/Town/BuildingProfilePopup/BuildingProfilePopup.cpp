#include "Project/Popup/Town/BuildingProfilePopup/BuildingProfilePopup.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Popup/Common/Buildings/BuildingWidgets.h"
#include "Project/Popup/Screen.h"

void BuildingProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::BuildingProfilePopup);
    m_CurrentTerritoryData = CurrTerritory();
    m_CurrentTerritoryData->BuildingCompleteCallBack.Add(HANDLER(UpdateUIData));
    UpdateUIData();
}

void BuildingProfilePopup::UpdateUIData()
{
    const BuildingData& building = *m_SelectedBuildingData;
    const Ptr<TerritoryLandData> land = m_CurrentTerritoryData->GetLandData(building.m_BuildingType);
    const int level = land ? land->m_BuildingLevel : 0;
    const Ptr<BuildingData::LevelData> current = building.GetLevelData(level);

    const View view = m_PopupPanelObj;
    view.Get<PopupCommonBuildingProfileUI>("ProfileUI")->SetData(m_SelectedBuildingData);
    view.SetText("InfoLabel", current ? DisplayText(current->BuffInfo()) : Caption::NullTextMark);
    view.SetText("DescLabel", building.Description());
    view.SetText("ConditionLabel", GetConditionText(building.GetLevelData(level + 1) ? level + 1 : level));
}

std::string BuildingProfilePopup::GetConditionText(int level) const
{
    const Ptr<BuildingData::LevelData> row = m_SelectedBuildingData->GetLevelData(level);
    if (!row)
        return "";
    const TerritoryData& holding = *m_CurrentTerritoryData;
    std::vector<std::string> blocks = {StringUtil::GetReqProsperityString(holding, row->m_ReqProsperity),
                                       StringUtil::GetReqBuildingString(holding, row->m_ReqBuildingDict),
                                       StringUtil::GetReqTechString(holding, row->m_ReqTechDict, true)};
    std::erase(blocks, "");
    return Text::Join(blocks, StringUtil::GetLineFeedSimbol());
}
