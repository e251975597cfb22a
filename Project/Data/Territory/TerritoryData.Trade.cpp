// The neighbours of a holding, and the caravans between them.

#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/Tasks.h"

using GLEnum::BuildingStatus;

namespace
{
template <class Test>
void SetFamilyState(const TerritoryData& holding, Test isHis, GLEnum::FamilyState state)
{
    const auto setIn = [&](const auto& lands)
    {
        for (const auto& [id, land] : lands)
            if (isHis(*land))
                Edit(land)->m_FamilyState = state;
    };
    setIn(holding.m_NeighborLandDataDict);
    setIn(holding.m_NeighborTaxLandDataDict);
    setIn(holding.m_TradePromotionDataDict);
    setIn(holding.m_TradeStatusDataDict);
}
} // namespace

Ptr<NeighborLandData> TerritoryData::GetNeighborKLandData(int64_t territoryID) const
{
    return m_NeighborLandDataDict.Get(territoryID, "TerritoryData::GetNeighborKLandData");
}

Ptr<NeighborTaxLandData> TerritoryData::GetNeighborTaxKLandData(int64_t territoryID) const
{
    return m_NeighborTaxLandDataDict.Get(territoryID, "TerritoryData::GetNeighborTaxKLandData");
}

std::vector<Ptr<NeighborLandData>> TerritoryData::GetNeighborKLandDataList() const
{
    for (const Edit<NeighborLandData> neighbor : m_NeighborLandDataDict.Values())
    {
        if (const Ptr<TradeData> sent = GetNeighborTradeData(*neighbor, true))
        {
            neighbor->m_SendTradeStatus = sent->m_Status;
            neighbor->m_ProgressData = sent->ProgressValue();
        }
        if (const Ptr<TradeData> coming = GetNeighborTradeData(*neighbor, false))
            neighbor->m_RecvTradeStatus = coming->m_Status;
    }
    return Sorted(m_NeighborLandDataDict.Values());
}

std::vector<Ptr<NeighborTaxLandData>> TerritoryData::GetNeighborTaxKLandDataList() const
{
    return Sorted(m_NeighborTaxLandDataDict.Values());
}

std::vector<Ptr<TradePromotionData>> TerritoryData::GetTradePromoDataList() const
{
    return Sorted(m_TradePromotionDataDict.Values());
}

std::vector<Ptr<TradeStatusData>> TerritoryData::GetTradeStatusDataList() const
{
    return Sorted(m_TradeStatusDataDict.Values());
}

Ptr<TradeData> TerritoryData::GetNeighborTradeData(const NeighborLandData& neighbor, bool isSending) const
{
    for (const auto& [id, caravan] : m_NeighborTradeDataDict)
        if ((isSending ? caravan->m_RTerritoryID : caravan->m_STerritoryID) == neighbor.m_TerritoryID)
            return isSending || caravan->m_Status != BuildingStatus::Completed ? caravan : nullptr;
    return nullptr;
}

std::vector<Ptr<TradeData>> TerritoryData::GetNeighborReceivingTradeDataList() const
{
    return Where(m_NeighborTradeDataDict, [this](const TradeData& caravan)
                 { return caravan.m_RTerritoryID == m_TerritoryID && caravan.m_Status != BuildingStatus::Completed; });
}

int TerritoryData::GetNeighborReceivingTradeDataListCount() const
{
    return int(GetNeighborReceivingTradeDataList().size());
}

int TerritoryData::GetNeighborWaitTradeDataListCount() const
{
    if (m_NeighborLandDataDict.IsEmpty())
        return m_TradePossibleCount;
    int count = 0;
    for (const auto& [id, neighbor] : m_NeighborLandDataDict)
        count += !GetNeighborTradeData(*neighbor, true) && !GetNeighborTradeData(*neighbor, false);
    return count;
}

void TerritoryData::ChangeFamilyStateData(const std::string& nickName, GLEnum::FamilyState state)
{
    SetFamilyState(
        *this, [&](const KingdomLandData& land) { return land.m_UserNickName == nickName; }, state);
}

void TerritoryData::ChangeFamilyStateData(int64_t userID, GLEnum::FamilyState state)
{
    SetFamilyState(
        *this, [&](const KingdomLandData& land) { return land.m_UserID == userID; }, state);
}
