// The table of the shop's offers, and functions that several rules share.
#pragma once

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/Application.h"

namespace LocalServer
{
struct OfferRow
{
    int ShopItemID = 0;
    ShopItemCategory ItemCategory = ShopItemCategory::None;
    ShopItemType ItemType = ShopItemType::None;
    ShopItemPayType PayType = ShopItemPayType::None;
    ShopPayCalcType PayCalcType{};
    double ItemCount = 0, PayCount = 0;
    // For an offer that costs real money, the `ItemGroupID` of its product. For others, how much the price grows with
    // each purchase.
    double ItemVariable1 = 0;
    int64_t DurationTime = 0;
    int VIPPoint = 0, PackageFlag = 0, ShrinePurchaseFlag = 0, ShowConditionID = -1;
    OPTIONAL_FIELDS(ShopItemID, ItemCategory, ItemType, PayType, PayCalcType, ItemCount, PayCount, ItemVariable1,
                    DurationTime, VIPPoint, PackageFlag, ShrinePurchaseFlag, ShowConditionID)
};

struct ProductRow
{
    int ShopItemID = 0, ItemGroupID = 0;
    GLEnum::MarketType MarketType = GLEnum::MarketType::None;
    std::string MarketItemID;
    double ItemCount = 0, BonusItemCount = 0;
    int VIPPoint = 0;
    OPTIONAL_FIELDS(ShopItemID, ItemGroupID, MarketType, MarketItemID, ItemCount, BonusItemCount, VIPPoint)
};

struct ShopBook
{
    explicit ShopBook(CodeTables& tables);

    // Returns the shop offer that the player gets with this app store product, or null if there is none.
    const OfferRow* OfferPaidBy(const ProductRow& product) const;

    std::map<int, OfferRow> offers;
    std::map<int, ProductRow> products;
    // The discounts for buying a timed item several times at once: 0.1 is 10%. The key is the smallest quantity that
    // gets the discount.
    std::map<int, float> discounts;
};

// Why a holding can't raise a shield now, or `None`.
enum class ShieldObstacle
{
    None,
    Attacking,
    TooSoon
};
ShieldObstacle ObstacleToShield(const Seat& seat);

// Gives the lord the contents of a package, as listed in Data/Rules.json. Returns the IDs of the shop items among them.
std::vector<int> Unpack(const Seat& seat, const OfferRow& package);
} // namespace LocalServer
