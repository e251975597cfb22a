// In the keys of these orders `~n` puts the larger number first, and `!flag` the flag that is set.

#include "Project/Data/Territory/NeighborData.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <tuple>

namespace
{
// How trade stands with a neighbour.
enum class Dealing
{
    Free,     // a caravan may be sent
    Arriving, // theirs waits to be received
    Sent,     // ours is under way
    Resting,  // ours has arrived, and the next must wait
    Other
};

Dealing DealingWith(const NeighborLandData& neighbor)
{
    using enum GLEnum::BuildingStatus;
    const GLEnum::BuildingStatus sent = neighbor.m_SendTradeStatus;
    if (neighbor.m_RecvTradeStatus != None)
        return neighbor.m_RecvTradeStatus == Building && sent == None ? Dealing::Arriving : Dealing::Other;
    return sent == None        ? Dealing::Free
           : sent == Building  ? Dealing::Sent
           : sent == Completed ? Dealing::Resting
                               : Dealing::Other;
}

// Only these pairs are ranked.
bool ComesBefore(Dealing a, Dealing b)
{
    using enum Dealing;
    return (a == Arriving && (b == Free || b == Sent)) || (b == Sent && (a == Free || a == Resting));
}
} // namespace

int NeighborLandData::CompareTo(const NeighborLandData& other) const
{
    using enum Dealing;
    const Dealing mine = DealingWith(*this);
    const Dealing theirs = DealingWith(other);
    if ((mine == Free && theirs == Resting) || (mine == Resting && theirs == Free))
        return mine == Free ? -1 : 1;
    if (m_ShopItemAutoTradeFlag != other.m_ShopItemAutoTradeFlag)
        return m_ShopItemAutoTradeFlag ? -1 : 1;
    if (ComesBefore(mine, theirs) || ComesBefore(theirs, mine))
        return ComesBefore(mine, theirs) ? -1 : 1;
    if (mine == Sent && theirs == Sent && m_ProgressData != other.m_ProgressData)
        return Compare(other.m_ProgressData, m_ProgressData);

    const auto key = [](const NeighborLandData& n)
    {
        return std::tuple(!n.m_ShopItemIncGoldFlag, !n.m_PrimaryTerritoryFlag, ~n.m_PreferPoint, ~n.m_VIPPoint,
                          n.m_LandIndex);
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
