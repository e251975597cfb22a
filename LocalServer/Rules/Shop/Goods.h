// The shop's table as the rules of buying read it, and what its offers bring.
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
    // The group of its product, its quest, or how its price grows.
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

    // None for a product that brings only diamonds.
    const OfferRow* OfferPaidBy(const ProductRow& product) const;

    std::map<int, OfferRow> offers;
    std::map<int, ProductRow> products;
    // The share that is taken off, from so many periods on.
    std::map<int, float> discounts;
};

// What keeps a holding from raising a shield, whether it is bought or comes from an item.
enum class ShieldObstacle
{
    None,
    Attacking,
    TooSoon
};
ShieldObstacle ObstacleToShield(const Seat& seat);

// What Data/Rules.json has packed into it. The answer is the shop items among that.
std::vector<int> Unpack(const Seat& seat, const OfferRow& package);
} // namespace LocalServer
