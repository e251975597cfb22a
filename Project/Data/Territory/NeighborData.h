#pragma once
// Other players' holdings, as the screens of trade, tax and family list them. Each has the order of its list.

#include "Project/Data/Kingdom/KingdomLandData.h"

struct FamilyInfoData;

struct NeighborLandData : KingdomLandData
{
    // Those with whom something can be done now come first.
    int CompareTo(const NeighborLandData& other) const;

    int m_VIPPoint = 0;
    int m_PreferPoint = 0;
    bool m_ShopItemIncGoldFlag = false;
    bool m_ShopItemAutoTradeFlag = false;
    bool m_PrimaryTerritoryFlag = false;
    std::string m_LordHeroGreeting;
    // The caravans to and from there, as they stood when the holding last listed its neighbours.
    GLEnum::BuildingStatus m_SendTradeStatus = GLEnum::BuildingStatus::None;
    GLEnum::BuildingStatus m_RecvTradeStatus = GLEnum::BuildingStatus::None;
    float m_ProgressData = 0; // of the one that was sent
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
    int m_DailyTradingCount = 0; // of the day before
    bool m_ShopItemIncGoldFlag = false;
    bool m_ShopItemAutoTradeFlag = false;
    bool m_PrimaryTerritoryFlag = false;
};

// A member of the player's family, the circle of befriended lords.
struct FamilyLandData : KingdomLandData
{
    FamilyLandData() = default;
    // Stands in the list for a place in the family that was bought in the shop.
    explicit FamilyLandData(int64_t dummyNo);

    int CompareTo(const FamilyLandData& other) const;
    bool Equals(const FamilyLandData& other) const;
    int GetHashCode() const;

    int m_VIPPoint = 0;
    int m_Contribution = 0;
    int64_t m_RankingID = 0;
    int m_BonusDiaCount = 0;
    bool m_IsBeginnerFlag = false;
    bool m_IsReqFamilyFlag = false; // the row marks a request while this is false
    bool m_IsDummy = false;
    int m_ItemNo = -1;                    // its place in the list, across pages
    Ptr<FamilyInfoData> m_FamilyInfoData; // none until it has been asked for
};
