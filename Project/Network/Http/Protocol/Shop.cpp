#include "Project/Network/Http/Protocol/Shop.h"

#include "Engine/Core/Text.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

using GLEnum::InfoUpdateType;
using GLEnum::ShopItemType;

namespace
{
constexpr int64_t CURRENT_HOLDING = -1;

// The values of `state` in `SendOneStoreCredit`: whether the store has verified the receipt.
constexpr int ONE_STORE_VERIFIED = 0;
constexpr int ONE_STORE_UNVERIFIED = 2;

bool ReadCode(const Json& reply, BuyCBData& result)
{
    result.BuyItemResCode = reply.GetInt("BuyItemResCode");
    return result.BuyItemResCode == 0;
}

// ---- Adding bought shop items to the player's data

// Returns the record of the item's use from the reply, or null. The reply is read into a blank holding, since the item
// may be in use in another holding than the current one.
Ptr<ItemUsingData> ReadUseOf(int itemID, const Json& reply)
{
    const auto aside = MakePtr<TerritoryData>();
    TerritoryDataSerializer::JsonDeserializeItemUsingData(reply, *aside);
    for (const auto& [id, use] : aside->m_ItemUsingDataDict)
        if (use->m_ShopItemData && use->m_ShopItemData->m_ID == itemID)
            return use;
    return nullptr;
}

void ReadItemsAndStocks(const TerritoryDataExtractor& holding, const Json& reply)
{
    holding.ExtractItemUsingDataList(reply);
    holding.ExtractResourceData(reply);
    holding.ExtractTotalTradeGoldCountData(reply);
}

void ReadGrant(InfoUpdateType part, UserInfoData& user, const TerritoryDataExtractor& holding, const Json& reply)
{
    switch (part)
    {
    case InfoUpdateType::ShopItem: return holding.ExtractItemUsingDataList(reply);
    case InfoUpdateType::TerrResource: return holding.ExtractResourceData(reply);
    case InfoUpdateType::UserInfo:
        user.ExtractDiaCount(reply);
        user.ExtractSpecialRes(reply);
        user.ExtractVIPPoint(reply);
        return user.ExtractReputationData(reply);
    case InfoUpdateType::UserVIPEffect: return user.ExtractUserVIPEffectData(reply);
    case InfoUpdateType::TerrArmUnit:
        holding.ExtractArmUnitData(reply);
        return holding.ExtractTerritoryTotaArmUnitList(reply);
    default: return;
    }
}

// Removes the item from the list of paid items that aren't delivered yet. Only items for real money are in that list.
void MarkDelivered(const TerritoryDataExtractor& extractor, const Ptr<ShopItemData>& item)
{
    const Edit<TerritoryData> holding = extractor.GetCurrTerritoryData();
    if (holding && item && item->m_PayType == GLEnum::ShopItemPayType::Cash)
        holding->RemoveUnprocItem(item->m_ID);
}

// Applies what the server's reply leaves out, such as the new name in `text`.
void TakeEffect(const ShopItemData& item, int64_t territoryID, const std::string& text, const ItemUsingData* use)
{
    UserInfoData& user = EditUser();
    const bool isHere = territoryID == CURRENT_HOLDING;
    const int64_t holdingID = isHere ? user.m_CurrTerritoryID : territoryID;
    if (item.m_ItemType == ShopItemType::ChangeNickName)
        user.ChangeUserNickName(text);
    else if (item.m_ItemType == ShopItemType::ChangeTerrName)
        user.ChangeTerritoryName(holdingID, text);
    else if (item.m_ItemType == ShopItemType::TerritoryProtection && !isHere && use)
        user.ChangeTerritoryState(holdingID, GLEnum::KingdomLandState::Abnormal, use->m_StartTime, use->m_ReqTime);
    else if (item.m_ItemType == ShopItemType::ChangeUserSymbol)
    {
        const Json symbol = Json::Parse(text).value_or(Json::Object());
        user.ChangeUserSymbolData(symbol.GetInt("MarkID"), symbol.GetInt("MarkColorID"), symbol.GetInt("FlagID"),
                                  symbol.GetInt("FlagColorID"));
    }
}

void TellBought()
{
    if (const Ptr<TerritoryData> holding = CurrTerritory())
        holding->BuyItemDataCallBack.Raise();
}

// ---- Delivering what was bought in app stores

// Hides the offer that doubles the first purchase of each month, since that purchase has been made.
void CloseDoubleOffer(const TerritoryDataExtractor& extractor)
{
    const Edit<TerritoryData> holding = extractor.GetCurrTerritoryData();
    const Ptr<ShopItemData> offer = DM::Inst().GetShopItemData(ShopItemType::DiaDouble);
    if (holding && offer && !holding->IsHideItem(ShopItemType::DiaDouble))
        holding->AddHideItem(offer->m_ID);
}

void ReadCredit(const Json& reply, bool isPaid)
{
    ReadWhole(
        [&](UserInfoData& user, const TerritoryDataExtractor& holding)
        {
            if (isPaid)
                CloseDoubleOffer(holding);
            user.ExtractDiaCount(reply);
            user.ExtractVIPPoint(reply);
            holding.ExtractResourceData(reply);
        });
}

template <class Result, class Record>
ReplyReader CreditReader(Record Result::*field, const Record& sent)
{
    return [=](const Json& reply, Result& result)
    {
        result.*field = sent;
        // BUY_FAIL_ALREADY means that the purchase has already been credited. Read the player's diamonds anyway, since
        // the earlier reply may have been lost.
        if (ReadCode(reply, result) || result.BuyItemResCode == StoreCreditCBData::BUY_FAIL_ALREADY)
            ReadCredit(reply, true);
    };
}

// Asks the server to credit a purchase. Even if the server refuses, its reply contains the player's diamonds and
// resources, so they are always read.
void SendOneStoreCredit(HttpNetworkManager& gateway, const OnePurchaseData& purchase, const OneVerifyReceipt& receipt,
                        int state, NetCallBack callBack)
{
    gateway.Send(HeaderIDs::ONEINAPP_BUY,
                 {{"OrderID", purchase.txid},
                  {"ProductID", receipt.product_id},
                  {"PurchaseState", state},
                  {"DeveloperPayload", receipt.tid},
                  {"SignData", purchase.receipt},
                  {"Amount", receipt.charge_amount},
                  {"PurchaseTime", receipt.log_time}},
                 callBack,
                 [productID = receipt.product_id](const Json& reply, BuyOneInAppItemCBData& result)
                 {
                     result.ProductId = productID;
                     const bool isCredited = ReadCode(reply, result);
                     ReadCredit(reply, isCredited || result.BuyItemResCode == StoreCreditCBData::BUY_FAIL_ALREADY);
                 });
}
} // namespace

// ---- Buying shop items

void HttpNetworkManager::BuyShopItem(int itemID, int64_t territoryID, const std::string& stringValue,
                                     int extensionCount, NetCallBack callBack)
{
    Send(HeaderIDs::SHOPITEM_BUY,
         {{"ShopItemID", itemID},
          {"TerritoryID", territoryID},
          {"StringValue", stringValue},
          {"ExtensionCount", extensionCount}},
         callBack,
         [=](const Json& reply, BuyShopItemCBData& result)
         {
             const bool isBought = ReadCode(reply, result);
             result.ItemUsingData = ReadUseOf(itemID, reply);
             result.userQuestData = UserQuestData::StartedBy(reply);
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                 {
                     user.ExtractDiaCount(reply);
                     user.ExtractVIPPoint(reply);
                     if (territoryID == CURRENT_HOLDING)
                         ReadItemsAndStocks(holding, reply);
                 });
             if (!isBought)
                 return;
             if (territoryID == CURRENT_HOLDING)
                 EditUser().ExtractBuyShopItemData(itemID);
             if (const Ptr<ShopItemData> item = DM::Inst().GetShopItemData(itemID))
                 TakeEffect(*item, territoryID, stringValue, result.ItemUsingData.Get());
             TellBought();
         });
}

void HttpNetworkManager::BuyShopItemList(const std::vector<int>& itemIDList, NetCallBack callBack)
{
    Send(HeaderIDs::SHOPITEM_BUY_LIST, {{"ShopItemIDList", itemIDList}}, callBack,
         [](const Json& reply, BuyShopItemListCBData& result)
         {
             const bool isBought = ReadCode(reply, result);
             DM::Inst().TerritoryDataExtractor().ExtractResourceData(reply);
             if (isBought)
                 TellBought();
         });
}

void HttpNetworkManager::BuyShopItemPackage(int itemID, NetCallBack callBack)
{
    Send(HeaderIDs::SHOPITEM_PACKAGE, {{"ShopItemID", itemID}}, callBack,
         [itemID](const Json& reply, BuyShopItemPackageCBData& result)
         {
             const bool isBought = ReadCode(reply, result);
             if (isBought)
                 for (const Json& id : reply.GetList("ItemBuyList"))
                     result.BuyItemList.push_back(id.AsInt());
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                 {
                     ReadItemsAndStocks(holding, reply);
                     user.ExtractDiaCount(reply);
                     user.ExtractVIPPoint(reply);
                 });
             if (!isBought)
                 return;
             for (const int id : result.BuyItemList)
                 EditUser().ExtractBuyShopItemData(id);
             MarkDelivered(DM::Inst().TerritoryDataExtractor(), DM::Inst().GetShopItemData(itemID));
             TellBought();
         });
}

// "KeyGroupList" in the reply says which data to read from the reply.
void HttpNetworkManager::BuyShopHeroItem(int itemID, NetCallBack callBack)
{
    Send(HeaderIDs::SHOPITEM_HERO, {{"ShopItemID", itemID}, {"BundleIdentifier", GLConst::PackageIdentifier()}},
         callBack,
         [itemID](const Json& reply, BuyShopItemHeroCBData& result)
         {
             result.ShopItemData = DM::Inst().GetShopItemData(itemID);
             if (!ReadCode(reply, result))
                 return;
             std::vector<InfoUpdateType> parts;
             for (const Json& name : reply.GetList("KeyGroupList"))
                 parts.push_back(ValueOf<InfoUpdateType>(name.AsString()).value_or(InfoUpdateType::None));
             const auto carries = [&](InfoUpdateType part) { return std::ranges::count(parts, part) > 0; };

             if (carries(InfoUpdateType::ShopItem))
                 result.ItemUsingData = ReadUseOf(itemID, reply);
             if (carries(InfoUpdateType::Quest))
                 result.userQuestData = UserQuestData::StartedBy(reply);
             if (carries(InfoUpdateType::RandomHero))
                 result.HeroID = reply.GetInt("HeroID", -1);
             ReadWhole(
                 [&](UserInfoData& user, const TerritoryDataExtractor& holding)
                 {
                     MarkDelivered(holding, result.ShopItemData);
                     for (const InfoUpdateType part : parts)
                         ReadGrant(part, user, holding, reply);
                 });
             if (carries(InfoUpdateType::ShopItem))
                 EditUser().ExtractBuyShopItemData(itemID);
         });
}

// ---- Payments through app stores

void HttpNetworkManager::InAppPayload(int itemID, NetCallBack callBack)
{
    Send(HeaderIDs::INAPP_PAYLOAD, {{"ShopItemID", itemID}}, callBack,
         [](const Json& reply, InAppPayloadCBData& result)
         {
             result.Payload = reply.GetString("InAppPayload");
             result.BuyDiamondCount = reply.GetInt("BuyDiamondCount");
             result.IsBuyItem = reply.GetInt("BuyItemFlag") > 0;
         });
}

void HttpNetworkManager::BuyGoogleInAppItem(const GooglePurchaseData& googlePurchase, NetCallBack callBack)
{
    Send(HeaderIDs::GOOGLEINAPP_BUY,
         {{"OrderID", googlePurchase.orderId},
          {"PackageName", googlePurchase.packageName},
          {"ProductID", googlePurchase.productId},
          {"PurchaseTime", googlePurchase.purchaseTime},
          {"PurchaseState", int(googlePurchase.purchaseState)},
          {"PurchaseToken", googlePurchase.purchaseToken},
          {"DeveloperPayload", googlePurchase.developerPayload}},
         callBack, CreditReader(&BuyGoogleInAppItemCBData::PurchaseData, googlePurchase));
}

void HttpNetworkManager::BuyFacebookInAppItem(const FBPurchaseData& purchaseData, NetCallBack callBack)
{
    Send(HeaderIDs::FACEBOOKINAPP_BUY,
         {{"OrderID", purchaseData.payment_id},
          {"PackageName", GLConst::PackageIdentifier()},
          {"ProductID", purchaseData.product_id},
          {"PurchaseTime", Text::ParseLong(purchaseData.purchase_time).value_or(0)},
          {"PurchaseToken", purchaseData.purchase_token},
          {"SignedRequest", purchaseData.signed_request},
          {"DeveloperPayload", purchaseData.developer_payload}},
         callBack, CreditReader(&BuyFacebookInAppItemCBData::PurchaseData, purchaseData));
}

void HttpNetworkManager::BuyAppleInAppItem(const AppleTransactionData& transactionData, const std::string& receiptData,
                                           const std::string& developerPayload, NetCallBack callBack)
{
    Send(HeaderIDs::APPLEINAPP_BUY,
         {{"OrderID", transactionData.transactionIdentifier},
          {"ProductID", transactionData.productIdentifier},
          {"PurchaseState", NameOf(transactionData.transactionState)},
          {"DeveloperPayload", developerPayload},
          {"TransactionReceipt", receiptData}},
         callBack, CreditReader(&BuyAppleInAppItemCBData::TransactionData, transactionData));
}

void HttpNetworkManager::BuyOneInAppItem(const OnePurchaseData& onePurchase, const OneVerifyReceipt& verifyReceipt,
                                         NetCallBack callBack)
{
    SendOneStoreCredit(*this, onePurchase, verifyReceipt, ONE_STORE_VERIFIED, callBack);
}

void HttpNetworkManager::BuyOneInAppItem(const OneProductData& oneProduct, NetCallBack callBack)
{
    SendOneStoreCredit(
        *this, {}, {.product_id = oneProduct.id, .charge_amount = oneProduct.price, .log_time = oneProduct.startDate},
        ONE_STORE_UNVERIFIED, callBack);
}

// `purchaseData` contains no payload, so the request sends the last one that the game server gave.
void HttpNetworkManager::BuyAmazonInAppItem(const AmazonIapData& purchaseData, NetCallBack callBack)
{
    Send(HeaderIDs::AMAZONINAPP_BUY,
         {{"OrderID", purchaseData.m_ReceiptId},
          {"AmazonUserID", purchaseData.m_UserId},
          {"PackageName", GLConst::PackageIdentifier()},
          {"ProductID", purchaseData.m_Sku},
          {"PurchaseTime", purchaseData.m_PurchaseDate},
          {"DeveloperPayload", Config().IAPPayload()}},
         callBack, CreditReader(&BuyAmazonInAppItemCBData::PurchaseData, purchaseData));
}
