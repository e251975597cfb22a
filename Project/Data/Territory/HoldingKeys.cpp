#include "Project/Data/Territory/HoldingKeys.h"

#include "Project/Data/DM.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
struct StockKeys
{
    Stock stock;
    std::string_view count;
    std::string_view time;
    std::string_view rate;
};

constexpr StockKeys STOCK_KEYS[] = {
    {Stock::Gold, "GoldCount", "GoldCountUpdatedTime", "GoldCountPerHour"},
    {Stock::Food, "FoodCount", "FoodCountUpdatedTime", "FoodCountPerHour"},
    {Stock::Wood, "WoodCount", "WoodCountUpdatedTime", "WoodCountPerHour"},
    {Stock::Iron, "IronCount", "IronCountUpdatedTime", "IronCountPerHour"},
    {Stock::Goods, "GoodsCount", "GoodsCountUpdatedTime", "GoodsCountPerDay"},
    {Stock::HeroDrill, "HeroDrillCount", "HeroDrillCountUpdatedTime", "HeroDrillCountPerDay"},
};
} // namespace

void HoldingKeys::ReadPlace(TerritoryData& holding) const
{
    Read("WorldID", holding.m_WorldID);
    Read("WorldAddress", holding.m_WorldAddress);
    Read("KingdomID", holding.m_KingdomID);
    Read("KingdomAddress", holding.m_KingdomAddress);
    Read("KingdomTaxRate", holding.m_KingdomTaxRate);
    Read("KingdomNotice", holding.m_KingdomNotice);
    Read("KingdomLandID", holding.m_KingdomLandID);
    Read("KingdomLandAddrX", holding.m_KingdomLandAddrX);
    Read("KingdomLandAddrY", holding.m_KingdomLandAddrY);
}

void HoldingKeys::ReadStocks(TerritoryData& holding) const
{
    Read("ResStorageCount", holding.m_ResStorageCount);
    for (const StockKeys& keys : STOCK_KEYS)
    {
        if (Tells(m_Row, keys.count))
            holding.SetCount(keys.stock, m_Row.GetDouble(keys.count),
                             m_Row.Has(keys.time) ? GetTime(m_Row, keys.time) : TimeMgr().ServerTime());
        if (Tells(m_Row, keys.rate))
            holding.SetRate(keys.stock, m_Row.GetDouble(keys.rate));
    }
}

void HoldingKeys::ReadConstruction(TerritoryLandData& land) const
{
    if (Tells(m_Row, "BuildingType"))
    {
        const auto type = m_Row.GetEnum<GLEnum::BuildingType>("BuildingType");
        land.m_BuildingData = type == GLEnum::BuildingType::None ? nullptr : DM::Inst().GetBuildingData(type);
    }
    Read("BuildingLevel", land.m_BuildingLevel);
    Read("BuildingStatus", land.m_Status);
    Read("BuildStartTime", land.m_StartTime);
    Read("BuildReqTime", land.m_ReqTime);
}

void HoldingKeys::ReadResearch(TechResearchData& research) const
{
    Read("ResearchStatus", research.m_Status);
    Read("ResearchStartTime", research.m_StartTime);
    Read("ResearchReqTime", research.m_ReqTime);
}

void HoldingKeys::ReadDrill(ArmUnitDrillData& drill) const
{
    Read("DrillStatus", drill.m_Status);
    Read("DrillCount", drill.m_DrillCount);
    Read("DrillStartTime", drill.m_StartTime);
    Read("DrillReqTime", drill.m_ReqTime);
}
