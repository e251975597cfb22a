#include "Project/Global/Managers/Purchase/StoreAdapters.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Files.h"
#include "Engine/Device/DeviceFacts.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Shop/ShopItemCashData.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/StorePurchases.h"

using Paid = std::optional<PaidPurchase>;

namespace
{
Json Parsed(const std::string& text)
{
    return Json::Parse(text).value_or(Json::Object());
}

// A record that can't be read counts as missing. The log must not show anything from the record.
template <class Reader>
Paid Guarded(Reader read)
{
    try
    {
        return read();
    }
    catch (const JsonError&)
    {
        Log::Warning("The store's record of a purchase can't be read");
        return std::nullopt;
    }
}

template <class Record>
Paid Described(const Record& record, std::string productID, std::string key, std::function<void(NetCallBack)> credit)
{
    if (productID.empty() || key.empty())
        return std::nullopt;
    return PaidPurchase{std::move(productID), std::move(key), std::move(credit),
                        [record] { Config().PurchaseData().Save(record); }};
}

Paid Describe(const GooglePurchaseData& record)
{
    return Described(record, record.productId, record.purchaseToken,
                     [record](NetCallBack callBack) { HttpNetMgr().BuyGoogleInAppItem(record, callBack); });
}

std::string GetAppleRecieptData()
{
    const std::string location = App().Single<StoreBilling>().ReceiptLocation();
    return location.empty() ? ""
                            : Ciphers::ToBase64(ReadFile(Text::Replace(location, "file://", "")).value_or(Bytes()));
}

Paid Describe(const AppleTransactionData& record)
{
    return Described(record, record.productIdentifier, record.transactionIdentifier,
                     [record](NetCallBack callBack) {
                         HttpNetMgr().BuyAppleInAppItem(record, GetAppleRecieptData(), Config().IAPPayload(), callBack);
                     });
}

Paid Describe(const OnePurchaseData& record, const OneVerifyReceipt& receipt)
{
    if (receipt.product_id.empty())
        return std::nullopt;
    return PaidPurchase{receipt.product_id, receipt.product_id,
                        [=](NetCallBack callBack) { HttpNetMgr().BuyOneInAppItem(record, receipt, callBack); },
                        [=]
                        {
                            Config().PurchaseData().Save(record);
                            Config().PurchaseReceiptData().Save(receipt);
                        }};
}

Paid Describe(const FBPurchaseData& record)
{
    return Described(record, record.product_id, record.purchase_token,
                     [record](NetCallBack callBack) { HttpNetMgr().BuyFacebookInAppItem(record, callBack); });
}

Paid Describe(const AmazonIapData& record)
{
    return Described(record, record.m_Sku, record.m_ReceiptId,
                     [record](NetCallBack callBack) { HttpNetMgr().BuyAmazonInAppItem(record, callBack); });
}

template <class Record>
Paid Stored()
{
    const std::optional<Record> record = Config().PurchaseData().Load<Record>();
    return record ? Describe(*record) : std::nullopt;
}
} // namespace

// ---- Google Play

// The fields "Payload" and "json" are texts that contain JSON, so each of them must be parsed too.
GooglePurchaseData ReadGooglePurchase(const StorePurchase& purchase)
{
    const Json payload = Parsed(Parsed(purchase.receipt).GetString("Payload"));
    return FromJson<GooglePurchaseData>(Parsed(payload.GetString("json")));
}

void PurchaseManager::Initialize()
{
    std::vector<std::string> productIDs = DM::Inst().GetShopItemMarketIDList();
    // The game doesn't sell subscriptions in this store.
    std::erase_if(productIDs, [](const std::string& id) { return DM::Inst().IsSubscriptionItem(id); });
    RequestProductData(
        productIDs,
        [this]
        {
            if (std::exchange(m_IsInitialized, true))
                return;
            Log::Info("OnInitialized: PASS");
            ReportPending();
        },
        [](const std::string& reason) { Log::Info("OnInitializeFailed InitializationFailureReason:" + reason); });
}

void PurchaseManager::Purchase(const ShopItemCashData& product, const std::string& payload,
                               Handler<const PaidPurchase&> onPaid, Failed onFailed)
{
    const auto refuse = [&](const char* reason)
    {
        Log::Info(reason);
        onFailed(DisplayText(Message::BuyCashItemNaverNotInitMessage));
    };
    if (!m_IsInitialized)
        return refuse("BuyProductID FAIL. Not initialized.");
    if (!IsKnown(product.m_MarketItemID))
        return refuse(
            "BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
    InAppManager::Purchase(product, payload, std::move(onPaid), std::move(onFailed));
}

// Calls `done` at once, so that the player doesn't wait for the store. If the store can't consume the purchase now, the
// game tries again later.
void PurchaseManager::Consume(const std::string& key, Handler<> done, Failed)
{
    InAppManager::Consume(key, {}, {});
    done();
}

Paid PurchaseManager::LoadPurchaseData() const
{
    return Stored<GooglePurchaseData>();
}

bool PurchaseManager::AlreadyPurchased(const std::string& productID) const
{
    return m_IsInitialized && IsKnown(productID) && Billing().HasReceipt(productID);
}

void PurchaseManager::RestorePurchases()
{
    if (!m_IsInitialized)
        return Log::Info("RestorePurchases FAIL. Not initialized.");
    if (Build::Platform() != Platform::IPhone)
        return Log::Info("RestorePurchases FAIL. Not supported on this platform. Current = " +
                         NameOf(Build::Platform()));
    Log::Info("RestorePurchases started ...");
    Billing().Restore(
        [](bool isRestored)
        {
            Log::Info(Format("RestorePurchases continuing: {0}. If no further messages, no purchases available to "
                             "restore.",
                             isRestored ? "True" : "False"));
        });
}

Paid PurchaseManager::Read(const StorePurchase& purchase) const
{
    return Guarded([&] { return Describe(ReadGooglePurchase(purchase)); });
}

std::string PurchaseManager::FailureText(const std::string& productID, const PurchaseResult& result) const
{
    return Format("Purchase Failed: FAIL. Product: '{0}', PurchaseFailureReason: {1}", productID, result.error);
}

// ---- The App Store

void IOSAppleInAppManager::Initialize()
{
    RequestProductData(DM::Inst().GetShopItemMarketIDList(), {},
                       [](const std::string& error)
                       { GL::Inst().ShowInstantMessage(Words(Message::BuyCashItemInfoFailMessage, error), 3); });
}

bool IOSAppleInAppManager::Sells(const ShopItemCashData& product) const
{
    return IsKnown(product.m_MarketItemID);
}

// Asks the system again after each "no", since the player may allow payments in the device's settings.
bool IOSAppleInAppManager::CanMakePayments()
{
    return m_IsMakePayments = m_IsMakePayments || Billing().CanPay();
}

Paid IOSAppleInAppManager::LoadPurchaseData() const
{
    return Stored<AppleTransactionData>();
}

Paid IOSAppleInAppManager::Read(const StorePurchase& purchase) const
{
    return Describe(AppleTransactionData{purchase.token, purchase.productID, AppleTransactionState::Purchased});
}

// ---- ONE store

AndroidOneInAppManager::AndroidOneInAppManager()
{
    Billing().Start(App().Single<BuildSettings>().Get("OneStoreAppID"));
}

Paid AndroidOneInAppManager::LoadPurchaseData() const
{
    const auto record = Config().PurchaseData().Load<OnePurchaseData>();
    const auto receipt = Config().PurchaseReceiptData().Load<OneVerifyReceipt>();
    if (!record || !receipt)
        return std::nullopt;
    const TimeSpan age = TimeMgr().ServerTime() - TimeManager::ParseExactOneStore(receipt->log_time);
    return age < TimeSpan::FromMinutes(ONESTORE_RECEIPT_VERIFY_MINUTES) ? Describe(*record, *receipt) : std::nullopt;
}

Paid AndroidOneInAppManager::Read(const StorePurchase& purchase) const
{
    return Guarded(
        [&]() -> Paid
        {
            const Json record = Parsed(purchase.receipt);
            const std::vector<Json>& verified = record.GetList("product");
            if (verified.empty())
                return std::nullopt;
            return Describe(FromJson<OnePurchaseData>(record), FromJson<OneVerifyReceipt>(verified.front()));
        });
}

Paid AndroidOneInAppManager::ReadPending(const StorePurchase& purchase) const
{
    return Guarded(
        [&]() -> Paid
        {
            const Json record = Parsed(purchase.receipt);
            // The store also lists products that have been used up.
            if (record.GetInt("validity") <= 0)
                return std::nullopt;
            const OneProductData product{purchase.productID, record.GetDouble("price"), record.GetString("startDate")};
            return PaidPurchase{product.id, product.id,
                                [product](NetCallBack callBack) { HttpNetMgr().BuyOneInAppItem(product, callBack); }};
        });
}

std::string AndroidOneInAppManager::FailureText(const std::string&, const PurchaseResult& result) const
{
    return Format("{0}({1})", result.error, result.errorCode);
}

// ---- Facebook Gameroom

Paid GameroomFacebookInAppManager::LoadPurchaseData() const
{
    return Stored<FBPurchaseData>();
}

// Only the result of a payment contains an error code. The records in the list of purchases don't.
Paid GameroomFacebookInAppManager::Read(const StorePurchase& purchase) const
{
    return Guarded(
        [&]() -> Paid
        {
            const Json json = Parsed(purchase.receipt);
            const FBPurchaseData record = FromJson<FBPurchaseData>(json);
            if (record.cancelled || (!json["error_code"].IsNull() && json.GetString("error_code") != "0"))
                return std::nullopt;
            return Describe(record);
        });
}

// ---- The Amazon Appstore

// This store doesn't accept a payload.
void AndroidAmazonInAppManager::Purchase(const ShopItemCashData& product, const std::string&,
                                         Handler<const PaidPurchase&> onPaid, Failed onFailed)
{
    InAppManager::Purchase(product, "", std::move(onPaid), std::move(onFailed));
}

// This store doesn't answer when a purchase is consumed.
void AndroidAmazonInAppManager::Consume(const std::string& key, Handler<> done, Failed)
{
    InAppManager::Consume(key, {}, {});
    done();
}

Paid AndroidAmazonInAppManager::LoadPurchaseData() const
{
    return Stored<AmazonIapData>();
}

Paid AndroidAmazonInAppManager::Read(const StorePurchase& purchase) const
{
    return Guarded(
        [&]
        {
            const Json record = Parsed(purchase.receipt);
            return Describe(AmazonIapData{record.GetString("userId"), purchase.token, purchase.productID,
                                          record.GetLong("purchaseDate"), true});
        });
}
