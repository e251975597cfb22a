// Which popup belongs to which building.

#include "Project/Scenes/TerritoryScene/TerritoryScene.h"
#include "Project/Popup/Growth/TrainingHeroInfoPopup/TrainingHeroInfoPopup.h"
#include "Project/Popup/Shop/MarketInfoPopup/MarketInfoPopup.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"

#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Army/BarracksInfoPopup/BarracksInfoPopup.h"
#include "Project/Popup/Town/BuildingInfoPopup/BuildingInfoPopup.h"
#include "Project/Popup/Town/LaboratoryInfoPopup/LaboratoryInfoPopup.h"
#include "Project/Popup/Trade/TradePostInfoPopup/TradePostInfoPopup.h"
#include "Project/Popup/Trade/WarehouseInfoPopup/WarehouseInfoPopup.h"

using GLEnum::BuildingType;

namespace
{
template <std::derived_from<BuildingInfoPopupBase> Popup>
Popup& Open(const Ptr<TerritoryLandData>& land, int tab, const Ref<PopupBase>& inPlaceOf = {})
{
    Popup& popup = inPlaceOf ? *PopupMgr().SwapPopup<Popup>(inPlaceOf) : *PopupMgr().ShowPopup<Popup>();
    popup.m_SelectedLandData = land;
    popup.SetActiveTab(tab);
    return popup;
}

int TabOf(BuildingType type, const TerritoryLandData& land, int askedTab)
{
    using enum BuildingType;
    if (type == Patrol)
        return 1;
    if (askedTab != TerrShriScene::DEFAULT_TAB)
        return askedTab;
    // The first tab is for upgrading the building. At the highest level, open the second tab instead.
    return type != Castle && type != Laboratory && land.IsBuildingMaxLevel() ? 1 : 0;
}
} // namespace

void TerritoryScene::ShowBuildingInfoPopup(BuildingType type, const Ptr<TerritoryLandData>& land, int tabIndex,
                                           int tabSubIndex)
{
    const int tab = TabOf(type, *land, tabIndex);
    using enum BuildingType;
    switch (type)
    {
    case Laboratory: Open<LaboratoryInfoPopup>(land, tab); break;

    case BarracksPrimary:
    case BarracksSecondary: Open<BarracksInfoPopup>(land, tab); break;

    case Castle:
    case Patrol: Open<CastleInfoPopup>(land, tab); break;

    case Market: Open<MarketInfoPopup>(land, tab); break;

    case Temple: Open<TempleInfoPopup>(land, tab); break;

    case TradingPost: Open<TradePostInfoPopup>(land, tab); break;

    case TrainingHero: Open<TrainingHeroInfoPopup>(land, tab).SetSubTab(tab, tabSubIndex); break;

    case Warehouse: Open<WarehouseInfoPopup>(land, tab); break;

    default: Open<BuildingInfoPopup>(land, BuildingInfoPopup::STATE_TAB);
    }
}

void TerritoryScene::SwapTrainingInfoPopup(GLEnum::TrainingHeroInfoType tab, int subTab, Ref<PopupBase> inPlaceOf)
{
    if (const Ptr<TerritoryLandData> land = m_TerritoryData->GetLandData(BuildingType::TrainingHero))
        Open<TrainingHeroInfoPopup>(land, int(tab), inPlaceOf).SetSubTab(int(tab), subTab);
}

void TerritoryScene::ShowMarketInfoPopup()
{
    if (m_TerritoryData->HasBuilding(BuildingType::Market))
        ShowBuilding(BuildingType::Market, int(GLEnum::MarketInfoType::MarketResource));
    else
        GL::Inst().ShowAlertPopup(Message::CantBuyResourcesTitle, Message::CantBuyResourcesMessage);
}
