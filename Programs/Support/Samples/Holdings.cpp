#include "Programs/Support/Samples.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Lands/FamilyInfoPopup/FamilyInfoPopup.h"
#include "Project/Popup/Lands/FamilyPopup/FamilyPopup.h"
#include "Project/Popup/Lands/FamilyRegPopup/FamilyRegPopup.h"
#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListPopup.h"
#include "Project/Popup/Trade/AllTradePopup/AllTradePopup.h"
#include "Project/Popup/Trade/DiplomacyPopup/DiplomacyPopup.h"
#include "Project/Popup/Trade/ReportInfoPopup/ReportInfoPopup.h"
#include "Project/Popup/Trade/TradePostInfoPopup/TradePostInfoPopup.h"
#include "Project/Popup/Trade/WarehouseInfoPopup/WarehouseInfoPopup.h"

using namespace GLEnum;
using Samples::Show;

namespace
{
template <class Popup, int TAB>
void OnTab()
{
    Show<Popup>().SetActiveTab(TAB);
}

template <class Popup, BuildingType BUILDING, int TAB>
void OfBuilding()
{
    Popup& popup = Show<Popup>();
    popup.m_SelectedLandData = CurrTerritory()->GetLandData(BUILDING);
    popup.SetActiveTab(TAB);
}

void FirstOfTheFamily()
{
    HttpNetMgr().FamilyList(0, 0, Reply().Then([] { FamilyInfoPopup::Show(User().GetFamilyLandDataList().at(0)); }));
}

const Samples::List HOLDINGS({
    {"Popup/TerritoryListPopup", OnTab<TerritoryListPopup, 0>, "veteran"},
    {"Popup/TerritoryListPopup.Villages", OnTab<TerritoryListPopup, 1>, "veteran"},
    {"Popup/TerritoryListPopup.Bases", OnTab<TerritoryListPopup, 2>, "veteran"},
    {"Popup/DiplomacyPopup", OnTab<DiplomacyPopup, 0>, "veteran"},
    {"Popup/DiplomacyPopup.Promotions", OnTab<DiplomacyPopup, 1>, "veteran"},
    {"Popup/DiplomacyPopup.Family", OnTab<DiplomacyPopup, 2>, "veteran"},
    {"Popup/FamilyPopup", OnTab<FamilyPopup, 0>, "veteran"},
    {"Popup/FamilyPopup.Requests", OnTab<FamilyPopup, 1>, "veteran"},
    {"Popup/FamilyRegPopup", [] { FamilyRegPopup::Ask(PopupType::FamilyRegPopup, Caption::FamilyRegTitle, {}); },
     "veteran"},
    {"Popup/FamilyInfoPopup", FirstOfTheFamily, "veteran"},
    {"Popup/AllTradePopup", AllTradePopup::Offer, "veteran"},
    {"Popup/TradePostInfoPopup", OfBuilding<TradePostInfoPopup, BuildingType::TradingPost, 1>, "veteran"},
    {"Popup/TradePostInfoPopup.Status", OfBuilding<TradePostInfoPopup, BuildingType::TradingPost, 3>, "veteran"},
    {"Popup/WarehouseInfoPopup", OfBuilding<WarehouseInfoPopup, BuildingType::Warehouse, 1>, "veteran"},
    {"Popup/WarehouseInfoPopup.Items", OfBuilding<WarehouseInfoPopup, BuildingType::Warehouse, 2>, "veteran"},
    {"Popup/WarehouseInfoPopup.Safe", OfBuilding<WarehouseInfoPopup, BuildingType::Warehouse, 3>, "veteran"},
    {"Popup/ReportInfoPopup", Show<ReportInfoPopup>, "veteran"},
});
} // namespace
