// The lands of a holding, the heroes in its buildings, and the shop items that are in use there.

#include "Project/Data/Territory/TerritoryData.h"
#include "Engine/Core/Format.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"

using GLEnum::BuildingType;
using GLEnum::ShopItemType;
using GLEnum::TerritoryLandIndex;

namespace
{
template <class Key, class Record, class Test>
Ptr<Record> FirstWhere(const Store<Key, Record>& store, Test test)
{
    for (const auto& [key, record] : store)
        if (test(*record))
            return record;
    return nullptr;
}

void Deploy(TerritoryLandData& land, int64_t hiredID, DateTime time)
{
    land.m_HiredID = hiredID;
    land.m_DeployTime = time;
}
} // namespace

Ptr<TerritoryLandData> TerritoryData::GetLandData(TerritoryLandIndex index) const
{
    return m_LandDataDict.Get(index, "TerritoryData::GetLandData");
}

Ptr<TerritoryLandData> TerritoryData::GetLandData(std::string_view indexName) const
{
    for (int index = 0; index < int(TerritoryLandIndex::Count); ++index)
        if (NameOf(TerritoryLandIndex(index)) == indexName)
            return GetLandData(TerritoryLandIndex(index));
    return nullptr;
}

Ptr<TerritoryLandData> TerritoryData::GetLandData(BuildingType type) const
{
    return FirstWhere(m_LandDataDict, [type](const TerritoryLandData& land) { return land.Holds(type); });
}

std::vector<Ptr<TerritoryLandData>> TerritoryData::GetLandDataList(GLEnum::TerritoryLandType type) const
{
    return Where(m_LandDataDict, [type](const TerritoryLandData& land) { return land.m_LandType == type; });
}

// ---- Heroes in buildings and on patrol

void TerritoryData::SetLordLandData(int64_t hiredID, DateTime deployTime)
{
    if (const Edit<TerritoryLandData> seat = FirstWhere(m_LandDataDict, std::mem_fn(&TerritoryLandData::IsLordsSeat)))
        Deploy(*seat, hiredID, deployTime);
    TerritoryBuildingStatusChangedCallBack.Raise();
}

void TerritoryData::SetHeroLandData(TerritoryLandIndex index, int64_t hiredID, DateTime deployTime)
{
    const Edit<TerritoryLandData> land = m_LandDataDict.Get(index);
    if (land && land->m_BuildingData)
        return Deploy(*land, hiredID, deployTime);
    Log::Warning(Format("TerritoryData::SetHeroLandData(LandID:{0}) {1}", index,
                        land ? "no building is unable to set hero" : "is not exist landID"));
}

void TerritoryData::RemoveHeroLandData(TerritoryLandIndex index)
{
    if (const Edit<TerritoryLandData> land = m_LandDataDict.Get(index))
        return Deploy(*land, -1, {});
    Log::Warning(Format("TerritoryData::RemoveHeroLandData(LandID:{0}) is not exist landID", index));
}

void TerritoryData::RemoveTrainingHero()
{
    m_TrainingHiredID = -1;
    m_TrainingDeployTime = {};
}

void TerritoryData::ClearHeroPatrolData()
{
    m_PatrolMasterHiredID = -1;
    m_PatrolMasterDeployTime = {};
    m_HeroPatrolDataList.Clear();
}

Ptr<TerritoryHeroData> TerritoryData::GetDeployLandHeroData(BuildingType type) const
{
    if (type == BuildingType::Castle || type == BuildingType::Shrine)
        return GetLordHero();
    if (type == BuildingType::Patrol)
        return GetHeroData(m_PatrolMasterHiredID);
    const Ptr<TerritoryLandData> land = GetLandData(type);
    return land ? GetHeroData(land->m_HiredID) : nullptr;
}

DateTime TerritoryData::GetDeployLandDeployTime(BuildingType type) const
{
    if (type == BuildingType::Patrol)
        return m_PatrolMasterDeployTime;
    const auto isManned = [type](const TerritoryLandData& land) { return land.Holds(type) && land.m_HiredID != -1; };
    const Ptr<TerritoryLandData> land = FirstWhere(m_LandDataDict, isManned);
    return land ? land->m_DeployTime : DateTime();
}

const TerritoryLandData* TerritoryData::LandOfHero(int64_t hiredID) const
{
    const auto isHis = [=](const TerritoryLandData& land) { return land.m_HiredID == hiredID && land.m_BuildingData; };
    return FirstWhere(m_LandDataDict, isHis).Get();
}

BuildingType TerritoryData::GetHeroLandBuildingType(int64_t hiredID) const
{
    if (const TerritoryLandData* land = LandOfHero(hiredID))
        return land->m_BuildingData->m_BuildingType;
    if (IsPatrolHero(hiredID))
        return BuildingType::Patrol;
    return hiredID == m_TrainingHiredID ? BuildingType::TrainingHero : BuildingType::None;
}

bool TerritoryData::IsHeroDeployedBuildingExceptLord(int64_t hiredID) const
{
    const TerritoryLandData* land = LandOfHero(hiredID);
    return land && !land->IsLordsSeat();
}

// ---- Shop items in use, items that the shop hides, and purchases not yet received

void TerritoryData::AddItemUsingData(const Ptr<ItemUsingData>& boost)
{
    Edit(boost)->m_TerritoryData = Link();
    m_ItemUsingDataDict.Add(boost->m_ItemUsingID, boost, "TerritoryData::AddItemUsingData");
}

Ptr<ItemUsingData> TerritoryData::GetItemUsingData(int shopItemID) const
{
    return FirstWhere(m_ItemUsingDataDict,
                      [shopItemID](const ItemUsingData& boost)
                      {
                          const Ptr<ShopItemData>& item = boost.m_ShopItemData;
                          return item && item->m_ID == shopItemID &&
                                 (item->m_Category == GLEnum::ShopItemCategory::Period || boost.m_ItemCount > 0);
                      });
}

Ptr<ItemUsingData> TerritoryData::GetItemUsingData(ShopItemType type) const
{
    return FirstWhere(m_ItemUsingDataDict, [type](const ItemUsingData& boost) { return boost.Is(type); });
}

void TerritoryData::RemoveItemUsingData(ShopItemType type)
{
    for (auto [id, boost] : m_ItemUsingDataDict)
        if (boost->Is(type))
            m_ItemUsingDataDict.Remove(id);
    ItemUsingDataUpdatedCallBack.Raise();
}

void TerritoryData::SetItemUsingDataWithValue(ShopItemType type, double count)
{
    for (const auto& [id, boost] : m_ItemUsingDataDict)
        if (boost->Is(type))
            Edit(boost)->m_ItemCount = count;
    ItemUsingDataUpdatedCallBack.Raise();
}

void TerritoryData::AddHideItem(int shopItemID)
{
    if (!m_ItemHideDataSet.insert(shopItemID).second)
        WarnRepeatedKey("TerritoryData::AddHideItem", std::to_string(shopItemID));
}

bool TerritoryData::IsHideItem(ShopItemType type) const
{
    const Ptr<ShopItemData> item = DM::Inst().GetShopItemData(type);
    return item && IsHideItem(item->m_ID);
}

void TerritoryData::AddUnprocItem(int shopItemID) const
{
    if (!m_ItemUnprocDataSet.insert(shopItemID).second)
        WarnRepeatedKey("TerritoryData::AddUnprocItem", std::to_string(shopItemID));
}
