#include "Project/Data/Territory/TerritoryDataSerializer.h"

#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/HoldingKeys.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/Managers/DataRefresh/DataRefreshManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"

namespace TerritoryDataSerializer
{
namespace
{
// For each technology, whether the player has hidden it. Store these flags only after the whole holding has been read,
// since a broken reply must change nothing.
using InactiveFlags = std::vector<std::pair<int, bool>>;

template <class Task>
MutablePtr<Task> NewTask(const TerritoryData& holding)
{
    const auto task = MakePtr<Task>();
    task->m_TerritoryData = holding.Link();
    return task;
}

// Adds the task, or replaces the one with the same key. But a running task stays, and a warning is logged.
template <class Task>
void AddUnlessRunning(Store<int, Task>& tasks, int key, const Ptr<Task>& task, std::string_view who)
{
    if (const Ptr<Task> present = tasks.Get(key); present && !present->IsRunning())
        tasks.Set(key, task);
    else
        tasks.Add(key, task, who);
}

Ptr<ArmCorpsData> ReadUnits(const Json& reply, std::string_view list, const TerritoryData& holding)
{
    const auto units = MakePtr<ArmCorpsData>(holding.Link());
    for (const Json& row : reply.GetList(list))
        units->AddArmUnitCount(row.GetInt("UnitType"), row.GetLong("UnitCount"));
    return units;
}

// ---- Reading a whole holding
// The holding must be new or cleared, since the readers add to its lists.

void ReadCommonValues(const Json& object, TerritoryData& holding)
{
    const HoldingKeys keys(object);
    keys.Read("TerritoryID", holding.m_TerritoryID);
    keys.Read("NameValue", holding.m_NameValue);
    keys.ReadPlace(holding);
    keys.Read("KingdomLandType", holding.m_KingdomLandType);
    keys.Read("KingdomTaxRateUpdateTime", holding.m_KingdomTaxRateUpdateTime);
    keys.Read("ArmyBaseTaxRateUpdateTime", holding.m_ArmyBaseTaxRateUpdateTime);
    keys.Read("KingdomLandState", holding.m_KingdomLandState);
    keys.Read("StateStartTime", holding.m_StateStartTime);
    keys.Read("StateDurationTime", holding.m_StateDurationTime);
    keys.Read("RestrictStartTime", holding.m_RestrictStartTime);
    keys.ReadStocks(holding);
    keys.Read("TotalTradeGoldCount", holding.m_TotalTradeGoldCount);
    keys.Read("ShopItemAutoTradeFlag", holding.m_AutoTradeFlag);
    keys.Read("ShrineCount", holding.m_ShrineCount);
    keys.Read("KingdomMarketVilCurrCount", holding.m_CityCount);
    keys.Read("KingdomVilCurrCount", holding.m_VilCount);
    keys.Read("LastRequestedFamilyCreatedTime", holding.m_LastReqFamilyTime);
    keys.Read("DoubleEventFlagResetStartTime", holding.m_DoubleEventFlagResetStartTime);
    keys.Read("LordHeroHiredID", holding.m_LordHeroHiredID);
    keys.Read("LordHeroGreeting", holding.m_LordHeroGreeting);
    keys.Read("LordHeroUpdateTime", holding.m_LordHeroUpdateTime);
    holding.ClearheroAttrData();
}

// Reads the values that towns and shrines have, but army bases don't.
void ReadTownValues(const Json& object, TerritoryData& holding)
{
    const HoldingKeys keys(object);
    keys.Read("ConstructionLineCount", holding.m_ConstructionLineCount);
    keys.Read("ArmUnitDrillLineCount", holding.m_ArmUnitDrillLineCount);
    keys.Read("TechResearchLineCount", holding.m_TechResearchLineCount);
    keys.Read("HiringHeroLineCount", holding.m_HiringHeroLineCount);
    keys.Read("TradeGoodsStorageCount", holding.m_GoodsStorageCount);
    keys.Read("HeroDrillStorageCount", holding.m_HeroDrillStorageCount);
    keys.Read("TradePossibleCount", holding.m_TradePossibleCount);
    // Without an unfinished transfer, the server sends -1 or nothing. Then all five values stay -1.
    if (object.GetLong("AttrTransTerritoryID", -1) == -1)
        return;
    keys.Read("AttrTransTerritoryID", holding.m_AttrTransTerritoryID);
    keys.Read("AttrTargetHiredID", holding.m_AttrTargetHiredID);
    keys.Read("AttrTargetSlotID", holding.m_AttrTargetSlotID);
    keys.Read("AttrTransHiredID", holding.m_AttrTransHiredID);
    keys.Read("AttrTransSlotID", holding.m_AttrTransSlotID);
}

void JsonDeserializeLandData(const Json& object, TerritoryData& holding)
{
    for (const Json& row : object.GetList("LandList"))
    {
        const auto land = NewTask<TerritoryLandData>(holding);
        const HoldingKeys keys(row);
        keys.Read("LandID", land->m_LandIndex);
        keys.Read("LandType", land->m_LandType);
        keys.ReadConstruction(*land);
        land->m_HiredID = row.GetLong("HiredID", -1);
        keys.Read("DeployTime", land->m_DeployTime);
        holding.m_LandDataDict.Add(land->m_LandIndex, land, "TerritoryData::AddLandData");
    }
}

void JsonDeserializeTotalLandData(const Json& object, TerritoryData& holding)
{
    for (const Json& row : object.GetList("TotalLandList"))
    {
        const auto type = row.GetEnum<GLEnum::BuildingType>("BuildingType");
        holding.m_TotalLandList.push_back(MakePtr<TotalLandData>(
            TotalLandData{type == GLEnum::BuildingType::None ? nullptr : DM::Inst().GetBuildingData(type),
                          row.GetInt("BuildingLevel")}));
    }
}

void JsonDeserializeArmUnitDrillData(const Json& object, TerritoryData& holding)
{
    for (const Json& row : object.GetList("ArmUnitDrillList"))
    {
        const int type = row.GetInt("DrillUnitType");
        const auto drill = NewTask<ArmUnitDrillData>(holding);
        drill->m_UnitData = DM::Inst().GetArmUnitData(type);
        HoldingKeys(row).ReadDrill(*drill);
        if (drill->m_UnitData)
            AddUnlessRunning(holding.m_ArmUnitDrillDict, type, drill, "TerritoryData::AddArmUnitDrillData");
    }
}

void JsonDeserializeTechResearchData(const Json& object, TerritoryData& holding)
{
    for (const Json& row : object.GetList("TechResearchList"))
    {
        const int type = row.GetInt("TechType");
        const auto research = NewTask<TechResearchData>(holding);
        research->m_TechData = DM::Inst().GetTechData(type);
        HoldingKeys(row).ReadResearch(*research);
        if (research->m_TechData)
            AddUnlessRunning(holding.m_ResearchDataDict, type, research, "TerritoryData::AddResearchData");
    }
}

InactiveFlags JsonDeserializeTechLevelData(const Json& object, TerritoryData& holding)
{
    InactiveFlags flags;
    for (const Json& row : object.GetList("TechLevelList"))
    {
        const int type = row.GetInt("TechType");
        holding.SetTechnologyLevel(type, row.GetInt("TechLevel"));
        flags.emplace_back(type, row.GetInt("InactiveFlag") > 0);
    }
    return flags;
}

void JsonDeserializeItemUnprocessData(const Json& object, TerritoryData& holding)
{
    for (const Json& id : object.GetList("ItemUnprocessedList"))
        holding.AddUnprocItem(id.AsInt());
}

InactiveFlags ReadArmyBase(const Json& object, TerritoryData& holding)
{
    ReadCommonValues(object, holding);
    for (const auto read : {JsonDeserializeHeroHealingData, JsonDeserializeTerritoryHeroCorpsData,
                            JsonDeserializeItemUsingData, JsonDeserializeItemHideData, JsonDeserializeItemUnprocessData,
                            JsonDeserializeGainedItemData, JsonDeserializeTerritoryHeroData})
        read(object, holding);
    return JsonDeserializeTechLevelData(object, holding);
}

// A town or a shrine has everything that an army base has, and more. The reply for an army base may also contain the
// tasks of the player's towns, which are ignored here.
InactiveFlags ReadHolding(const Json& object, TerritoryData& holding)
{
    const InactiveFlags flags = ReadArmyBase(object, holding);
    if (holding.IsArmyBase())
        return flags;
    for (const auto read :
         {ReadTownValues, JsonDeserializeLandData, JsonDeserializeTotalLandData, JsonDeserializeArmUnitData,
          JsonDeserializeArmUnitDrillData, JsonDeserializeArmUnitInjuredData, JsonDeserializeTotalArmUnitData,
          JsonDeserializeTechResearchData, JsonDeserializeTradeData, JsonDeserializeDispatchHeroData,
          JsonDeserializeHeroSkillNotifyData, JsonDeserializeHeroShrineExpData, JsonDeserializeStorageItemData,
          JsonDeserializeHeroPatrolData, JsonDeserializeTrainingHeroData, JsonDeserializeReportData,
          JsonDeserializeReportUpdateTimeData})
        read(object, holding);
    return flags;
}

void Announce(TerritoryData& holding, const InactiveFlags& flags)
{
    for (const auto& [type, isInactive] : flags)
        EditDM().SetTechnologyInactvie(type, isInactive);
    holding.BuildingCompleteCallBack.Raise();
    holding.HeroCountUpdatedCallBack.Raise();
    holding.NeighborTradeDataUpdatedCallBack.Raise();
    holding.ItemUsingDataUpdatedCallBack.Raise();
    holding.HeroItemDataUpdatedCallBack.Raise();
    holding.SetLordHeroHiredID(holding.m_LordHeroHiredID);
}
} // namespace

Ptr<TerritoryData> DoJsonDeserialize(const Json& object)
{
    const auto holding = MakePtr<TerritoryData>();
    Announce(*holding, ReadHolding(object, *holding));
    NoteFreshTrade();
    return holding;
}

Ptr<TerritoryData> DoJsonArmyBaseDeserialize(const Json& object)
{
    const auto base = MakePtr<TerritoryData>();
    Announce(*base, ReadArmyBase(object, *base));
    return base;
}

void DoJsonDeserialize(TerritoryData& holding, const Json& object)
{
    TerritoryData rehearsal;
    ReadHolding(object, rehearsal);

    holding.ClearData();
    Announce(holding, ReadHolding(object, holding));
    NoteFreshTrade();
}

void NoteFreshTrade()
{
    DataRefreshMgr().SetUpdateDateTime(GLEnum::RefreshDataType::TradeData,
                                       [] { HttpNetMgr().TerritoryNeighborList({}); });
}

// ---- Reading unit counts

void JsonDeserializeArmUnitData(const Json& reply, TerritoryData& holding)
{
    holding.m_ArmCorpsData = ReadUnits(reply, "ArmUnitList", holding);
}

void JsonDeserializeArmUnitInjuredData(const Json& reply, TerritoryData& holding)
{
    holding.m_ArmUnitInjuredData = ReadUnits(reply, "ArmUnitInjuredList", holding);
}

void JsonDeserializeTotalArmUnitData(const Json& reply, TerritoryData& holding)
{
    OrderedMap<int, int64_t> byType;
    const auto bySection = MakePtr<ArmUnitTypeData>();
    for (const Json& row : reply.GetList("TotalArmUnitList"))
    {
        const int type = row.GetInt("UnitType");
        const int64_t count = row.GetLong("UnitCount");
        byType.Add(type, count, "TerritoryData::AddTotalArmUnitData");
        bySection->SetArmUnitData(type, count);
    }
    holding.m_TotalArmUnitDataDict = std::move(byType);
    holding.m_TotalArmUnitData = bySection;
}

// ---- Reading caravans

void JsonDeserializeTradeData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, TradeData> caravans;
    for (const Json& row : reply.GetList("TradeList"))
    {
        const auto caravan = NewTask<TradeData>(holding);
        caravan->m_TradeID = row.GetLong("TradeID");
        caravan->m_STerritoryID = row.GetLong("STerritoryID");
        caravan->m_RTerritoryID = row.GetLong("RTerritoryID");
        caravan->m_Status = row.GetEnum<GLEnum::BuildingStatus>("TradeStatus");
        caravan->m_StartTime = GetTime(row, "TradeStartTime");
        caravan->m_ReqTime = row.GetLong("TradeDurationTime");
        caravans.Add(caravan->m_TradeID, caravan, "TerritoryData::AddNeighborTradeData");
    }
    holding.m_NeighborTradeDataDict = std::move(caravans);
}

// ---- Reading the healing of heroes

void JsonDeserializeHeroHealingData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, HeroHealingData> healings;
    for (const Json& row : reply.GetList("HeroHealingList"))
    {
        const auto healing = NewTask<HeroHealingData>(holding);
        healing->m_HealingID = row.GetLong("HeroHealingID");
        healing->m_HeroData = DM::Inst().GetHeroUnitData(row.GetInt("HeroID"));
        healing->m_Status = row.GetEnum<GLEnum::BuildingStatus>("HealingStatus");
        healing->m_StartTime = GetTime(row, "HealingStartTime");
        healing->m_ReqTime = row.GetLong("HealingReqTime");
        healings.Add(healing->m_HealingID, healing, "TerritoryData::AddHeroHealingData");
    }
    holding.m_HealingDataDict = std::move(healings);
}

// ---- Reading which shop items are in use or hidden

void JsonDeserializeItemUsingData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, ItemUsingData> boosts;
    for (const Json& row : reply.GetList("ItemUsingList"))
    {
        const auto boost = NewTask<ItemUsingData>(holding);
        boost->m_ItemUsingID = row.GetLong("ItemUsingID");
        boost->m_ShopItemData = DM::Inst().GetShopItemData(row.GetInt("ShopItemID"));
        boost->m_ItemCount = row.GetDouble("ItemCount");
        boost->m_StartTime = GetTime(row, "UsingStartTime");
        boost->m_ReqTime = row.GetLong("DurationTime");
        boosts.Add(boost->m_ItemUsingID, boost, "TerritoryData::AddItemUsingData");
    }
    holding.m_ItemUsingDataDict = std::move(boosts);
    holding.SetTempleFreeUpdateCount();
}

void JsonDeserializeItemHideData(const Json& reply, TerritoryData& holding)
{
    std::set<int> hidden;
    for (const Json& id : reply.GetList("ItemHideList"))
        hidden.insert(id.AsInt());
    holding.m_ItemHideDataSet = std::move(hidden);
}

// ---- Reading the counts of reports and gifts

void JsonDeserializeReportData(const Json& reply, TerritoryData& holding)
{
    std::tie(holding.m_PresentCount, holding.m_DeployReportCount, holding.m_PatrolReportCount) =
        std::tuple(reply.GetInt("PresentCount"), reply.GetInt("DeployReportCount"), reply.GetInt("PatrolReportCount"));
}

void JsonDeserializeReportUpdateTimeData(const Json& reply, TerritoryData& holding)
{
    HoldingKeys(reply).Read("ReportUpdateTime", holding.m_ReportUpdateTime);
}
} // namespace TerritoryDataSerializer
