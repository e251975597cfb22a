#pragma once
// Other players' holdings, as rows of lists on the screen. Each list has its own type.

#include "Project/Data/Kingdom/KingdomLandData.h"

struct FamilyInfoData;

struct NeighborLandData : KingdomLandData
{
    // Neighbours who are ready to trade come first.
    int CompareTo(const NeighborLandData& other) const;

    int m_VIPPoint = 0;
    int m_PreferPoint = 0;
    bool m_ShopItemIncGoldFlag = false;
    bool m_ShopItemAutoTradeFlag = false;
    bool m_PrimaryTerritoryFlag = false;
    std::string m_LordHeroGreeting;
    // The state of the caravans to and from this neighbour when GetNeighborKLandDataList was last called.
    GLEnum::BuildingStatus m_SendTradeStatus = GLEnum::BuildingStatus::None;
    GLEnum::BuildingStatus m_RecvTradeStatus = GLEnum::BuildingStatus::None;
    float m_ProgressData = 0; // how far the caravan to this neighbour has come, from 0 to 1
};

// A holding that owes trade tax to the player's shrine.
struct NeighborTaxLandData : KingdomLandData
{
    int CompareTo(const NeighborTaxLandData& other) const;

    int m_VIPPoint = 0;
    int64_t m_TaxGoldCount = 0;
};

struct TradePromotionData : KingdomLandData
{
    int CompareTo(const TradePromotionData& other) const;

    int m_VIPPoint = 0;
    std::string m_KingdomMessage;
};

struct TradeStatusData : KingdomLandData
{
    int CompareTo(const TradeStatusData& other) const;

    int m_VIPPoint = 0;
    int m_PreferPoint = 0;
    int64_t m_LastTradeGoldCount = 0;
    int m_DailyTradingCount = 0; // the number of trades yesterday
    bool m_ShopItemIncGoldFlag = false;
    bool m_ShopItemAutoTradeFlag = false;
    bool m_PrimaryTerritoryFlag = false;
};

// A member of the player's family, a group of players who are friends.
struct FamilyLandData : KingdomLandData
{
    FamilyLandData() = default;
    // A dummy member. The family list shows one for each extra place that the player has bought in the shop.
    explicit FamilyLandData(int64_t dummyNo);

    int CompareTo(const FamilyLandData& other) const;
    bool Equals(const FamilyLandData& other) const;
    int GetHashCode() const;

    int m_VIPPoint = 0;
    int m_Contribution = 0;
    int64_t m_RankingID = 0;
    int m_BonusDiaCount = 0;
    bool m_IsBeginnerFlag = false;
    // True if this member sent the family request, false if the player did.
    bool m_IsReqFamilyFlag = false;
    bool m_IsDummy = false;
    int m_ItemNo = -1;                    // the position in the family list, counted from 0
    Ptr<FamilyInfoData> m_FamilyInfoData; // null until it is loaded
};
