#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Town/BuildingInfoPopup/BuildingInfoPopup.h"
#include "Project/Popup/Town/BuildingPopup/BuildingPopup.h"
#include "Project/Popup/Town/BuildingProfilePopup/BuildingProfilePopup.h"
#include "Project/Popup/Town/LaboratoryInfoPopup/LaboratoryInfoPopup.h"
#include "Project/Popup/Town/TechProfilePopup/TechProfilePopup.h"

using GLEnum::BuildingType;
using Samples::Show;

namespace
{
template <class Popup>
auto Standing(BuildingType type, int tab = 0)
{
    return [=]
    {
        Popup& popup = Show<Popup>();
        popup.m_SelectedLandData = CurrTerritory()->GetLandData(type);
        popup.SetActiveTab(tab);
    };
}

const Samples::List TOWN({
    {"Popup/BuildingPopup", Show<BuildingPopup>, "veteran"},
    {"Popup/BuildingPopup.Field",
     [] { Show<BuildingPopup>().m_SelectedLandType = GLEnum::TerritoryLandType::Grassland; }, "new"},
    {"Popup/BuildingInfoPopup", Standing<BuildingInfoPopup>(BuildingType::Farm), "veteran"},
    {"Popup/BuildingProfilePopup",
     [] { Show<BuildingProfilePopup>().m_SelectedBuildingData = DM::Inst().GetBuildingData(BuildingType::Castle); },
     "veteran"},
    {"Popup/LaboratoryInfoPopup", Standing<LaboratoryInfoPopup>(BuildingType::Laboratory, 3), "veteran"},
    {"Popup/LaboratoryInfoPopup.Basic", Standing<LaboratoryInfoPopup>(BuildingType::Laboratory, 1), "veteran"},
    {"Popup/TechProfilePopup", [] { Show<TechProfilePopup>().m_SelectedTechData = DM::Inst().GetTechData(3021); },
     "veteran"},
});
} // namespace
