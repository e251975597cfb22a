// In the sort keys below, `~number` sorts larger numbers first, and `!flag` sorts true before false.

#include "Project/Data/Territory/NeighborData.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <tuple>

namespace
{
// The state of the trade with a neighbour, in sort order.
enum class Dealing
{
    Arriving, // the player can accept the neighbour's caravan
    Free,     // the player can send a caravan
    Resting,  // the player's caravan has arrived, and the next one must wait
    Sent      // the player's caravan is on its way
};

Dealing DealingWith(const NeighborLandData& neighbor)
{
    using enum GLEnum::BuildingStatus;
    return neighbor.m_RecvTradeStatus == Building   ? Dealing::Arriving
           : neighbor.m_SendTradeStatus == None     ? Dealing::Free
           : neighbor.m_SendTradeStatus == Building ? Dealing::Sent
                                                    : Dealing::Resting;
}
} // namespace

int NeighborLandData::CompareTo(const NeighborLandData& other) const
{
    const auto key = [](const NeighborLandData& n)
    {
        const Dealing dealing = DealingWith(n);
        const bool hasToWait = dealing >= Dealing::Resting;
        const float sentLongAgo = dealing == Dealing::Sent ? -n.m_ProgressData : 0;
        return std::tuple(hasToWait, !n.m_ShopItemAutoTradeFlag, dealing, sentLongAgo, !n.m_ShopItemIncGoldFlag,
                          !n.m_PrimaryTerritoryFlag, ~n.m_PreferPoint, ~n.m_VIPPoint, n.m_LandIndex);
    };
    return Compare(key(*this), key(other));
}

int NeighborTaxLandData::CompareTo(const NeighborTaxLandData& other) const
{
    const auto key = [](const NeighborTaxLandData& n)
    { return std::tuple(~n.m_TaxGoldCount, ~n.m_VIPPoint, n.m_LandIndex); };
    return Compare(key(*this), key(other));
}

int TradePromotionData::CompareTo(const TradePromotionData& other) const
{
    return Compare(other.m_Kingdom.m_KingdomAddress, m_Kingdom.m_KingdomAddress);
}

int TradeStatusData::CompareTo(const TradeStatusData& other) const
{
    const auto key = [](const TradeStatusData& n)
    {
        return std::tuple(!n.m_ShopItemAutoTradeFlag, !n.m_ShopItemIncGoldFlag, !n.m_PrimaryTerritoryFlag,
                          ~n.m_PreferPoint, ~n.m_VIPPoint, ~int(n.m_LandIndex), n.m_TerritoryID);
    };
    return Compare(key(*this), key(other));
}

FamilyLandData::FamilyLandData(int64_t dummyNo) : m_IsReqFamilyFlag(true), m_IsDummy(true)
{
    m_UserID = -dummyNo;
    m_TerritoryID = dummyNo;
    m_UserNickName = LocalStringMgr().GetButtonString(Caption::FamilyAlphaGo);
    m_ReputationNameFmID = -1;
    m_FamilyState = GLEnum::FamilyState::Family;
    m_OccupyStartTime = m_StateStartTime = TimeMgr().ServerTime();
}

int FamilyLandData::CompareTo(const FamilyLandData& other) const
{
    const auto key = [](const FamilyLandData& n)
    { return std::tuple(~n.m_BonusDiaCount, ~n.m_Contribution, ~n.m_VIPPoint, n.m_TerritoryID); };
    return Compare(key(*this), key(other));
}

bool FamilyLandData::Equals(const FamilyLandData& other) const
{
    return m_UserID == other.m_UserID && m_UserNickName == other.m_UserNickName &&
           m_UserGuildName == other.m_UserGuildName;
}

int FamilyLandData::GetHashCode() const
{
    return int(m_UserID ^ (m_UserID >> 32));
}
