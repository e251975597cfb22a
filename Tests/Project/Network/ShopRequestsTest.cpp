#include "Project/Network/Http/Protocol/Shop.h"

#include "Engine/Core/Format.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/RequestTest.h"

using testing::ElementsAre;

using namespace HeaderIDs;

namespace
{
constexpr int GOLD = 101;
constexpr int BOOST = 321;
constexpr int PAID_PACKAGE = 501;
const std::string IN_USE = R"("ItemUsingList": [{"ItemUsingID": 1, "ShopItemID": 322},
    {"ItemUsingID": 2, "ShopItemID": 321, "ItemCount": 0.5, "UsingStartTime": "2030-05-01 12:00:00", "DurationTime": 60}])";

class ShopRequestsTest : public RequestTest
{
protected:
    ShopRequestsTest()
    {
        App().Device().packageName = "jade";
        LoadGameTables({CodeTable::ManageInfo, CodeTable::VIPInfo, CodeTable::Quest, CodeTable::ShopItem});
        EditUser().AddTerritoryData(m_Holding);
        EditUser().SetCurrTerritoryID(m_Holding->m_TerritoryID);
        m_Holding->BuyItemDataCallBack.Add([this] { ++m_Told; });
        m_Holding->AddUnprocItem(PAID_PACKAGE);
    }

    // The diamonds, the gold, and how often `BuyItemDataCallBack` was raised, such as "90, 0, 1".
    std::string Purse() const
    {
        return Format("{0}, {1}, {2}", User().m_DiamondCount, m_Holding->Count(Stock::Gold), m_Told);
    }

    static bool IsBought(int itemID) { return DM::Inst().GetShopItemData(itemID)->m_IsPurchase; }

    Ptr<TerritoryData> m_Holding = MakePtr<TerritoryData>();
    int m_Told = 0;
};
} // namespace

TEST_F(ShopRequestsTest, AnItemChangesOnlyTheHoldingThatItIsFor)
{
    const Call here = CALL(BuyShopItem(BOOST, -1, "", 2, callBack));
    const std::string sent = R"({"ShopItemID": 321, "TerritoryID": -1, "StringValue": "", "ExtensionCount": 2})";
    ExpectRequests({
        {SHOPITEM_BUY, CALL(BuyShopItem(BOOST, 9, "Xu", -1, callBack)),
         R"({"ShopItemID": 321, "TerritoryID": 9, "StringValue": "Xu", "ExtensionCount": -1})",
         R"({"DiamondCount": 90, "GoldCount": 5, )" + IN_USE + "}",
         RESULT(BuyShopItemCBData, EXPECT_EQ(Purse(), "90, 0, 1"); EXPECT_EQ(result.ItemUsingData->m_ItemUsingID, 2);
                EXPECT_EQ(result.ItemUsingData->m_ReqTime, 60); EXPECT_FALSE(result.userQuestData);
                EXPECT_FALSE(m_Holding->GetItemUsingData(BOOST)))},
        {SHOPITEM_BUY, here, sent, R"({"BuyItemResCode": 2, "DiamondCount": 80, "GoldCount": 6, "QuestID": -1})",
         RESULT(BuyShopItemCBData, EXPECT_EQ(Purse(), "80, 6, 1"); EXPECT_FALSE(result.ItemUsingData);
                EXPECT_FALSE(result.userQuestData); EXPECT_FALSE(IsBought(BOOST)))},
        {SHOPITEM_BUY, here, sent, R"({"DiamondCount": 70, "GoldCount": "much"})",
         [&](const Exchange& broken)
         {
             EXPECT_EQ(broken.result->ResCode, CommonCBData::FAIL);
             EXPECT_EQ(Purse(), "80, 6, 1");
         }},
        {SHOPITEM_BUY, here, sent,
         R"({"DiamondCount": 70, "GoldCount": 6, "QuestID": 101, "OrderedID": 8, )" + IN_USE + "}",
         RESULT(BuyShopItemCBData, EXPECT_EQ(Purse(), "70, 6, 2"); EXPECT_TRUE(IsBought(BOOST));
                EXPECT_TRUE(m_Holding->GetItemUsingData(BOOST)); EXPECT_EQ(result.userQuestData->m_OrderedID, 8);
                EXPECT_EQ(result.userQuestData->m_ProgressType, GLEnum::QuestProgressType::Ordered))},
        {SHOPITEM_BUY_LIST, CALL(BuyShopItemList({201, 204}, callBack)), R"({"ShopItemIDList": [201, 204]})",
         R"({"BuyItemResCode": 2, "GoldCount": 7})", RESULT(BuyShopItemListCBData, EXPECT_EQ(Purse(), "70, 7, 2"))},
        {SHOPITEM_BUY_LIST, CALL(BuyShopItemList({201}, callBack)), R"({"ShopItemIDList": [201]})",
         R"({"GoldCount": 8})", RESULT(BuyShopItemListCBData, EXPECT_EQ(Purse(), "70, 8, 3"))},
    });
}

TEST_F(ShopRequestsTest, APackageOrAClaimDeliversWhatItsReplyNames)
{
    const Call package = CALL(BuyShopItemPackage(PAID_PACKAGE, callBack));
    const std::string sent = R"({"ShopItemID": 501})";
    const auto waits = [&] { return m_Holding->IsUnprocItem(PAID_PACKAGE); };
    ExpectRequests({
        {INAPP_PAYLOAD, CALL(InAppPayload(PAID_PACKAGE, callBack)), sent,
         R"({"InAppPayload": "p", "BuyDiamondCount": 3, "BuyItemFlag": 2})",
         RESULT(InAppPayloadCBData, EXPECT_EQ(result.Payload, "p"); EXPECT_EQ(result.BuyDiamondCount, 3);
                EXPECT_TRUE(result.IsBuyItem))},
        {SHOPITEM_PACKAGE, package, sent, R"({"BuyItemResCode": 4, "DiamondCount": 5, "ItemBuyList": [101]})",
         RESULT(BuyShopItemPackageCBData, EXPECT_EQ(Purse(), "5, 0, 0"); EXPECT_TRUE(waits() && !IsBought(GOLD)))},
        {SHOPITEM_PACKAGE, package, sent, R"({"DiamondCount": 5, "GoldCount": 9, "ItemBuyList": [101, 77777]})",
         RESULT(BuyShopItemPackageCBData, EXPECT_EQ(Purse(), "5, 9, 1"); EXPECT_TRUE(!waits() && IsBought(GOLD));
                EXPECT_THAT(result.BuyItemList, ElementsAre(101, 77777)))},
        {SHOPITEM_PACKAGE, CALL(BuyShopItemPackage(77777, callBack)), R"({"ShopItemID": 77777})",
         R"({"DiamondCount": 5, "GoldCount": 9})"},
    });

    m_Holding->AddUnprocItem(PAID_PACKAGE);
    const std::string all =
        R"("HeroID": 105, "DiamondCount": 6, "WaterCount": 2, "GoldCount": 10, "QuestID": 101, )" + IN_USE + "}";
    ExpectRequests({
        {SHOPITEM_HERO, CALL(BuyShopHeroItem(PAID_PACKAGE, callBack)),
         R"({"ShopItemID": 501, "BundleIdentifier": "jade"})", R"({"KeyGroupList": ["RandomHero", "Novelty"], )" + all,
         RESULT(BuyShopItemHeroCBData, EXPECT_EQ(result.HeroID, 105); EXPECT_EQ(Purse(), "5, 9, 2");
                EXPECT_FALSE(waits() || result.userQuestData || IsBought(PAID_PACKAGE)))},
        {SHOPITEM_HERO, CALL(BuyShopHeroItem(BOOST, callBack)), R"({"ShopItemID": 321, "BundleIdentifier": "jade"})",
         R"({"KeyGroupList": ["ShopItem", "TerrResource", "Quest", "UserInfo"], )" + all,
         RESULT(BuyShopItemHeroCBData, EXPECT_EQ(result.HeroID, -1); EXPECT_EQ(Purse(), "6, 10, 2");
                EXPECT_EQ(User().m_WaterCount, 2);
                EXPECT_TRUE(result.ItemUsingData && result.userQuestData && IsBought(BOOST)))},
    });
}

TEST_F(ShopRequestsTest, EachStoreSendsItsRecordAndOnlyAPaymentEndsTheDoubleOffer)
{
    EditDM().Extractor().Extract(CodeTable::ShopItem,
                                   Parsed(R"({"ShopItemDataList": [{"ShopItemID": 1, "ItemType": 401}],
        "ShopItemCashDataList": [], "ShopItemPeriodDiscountList": []})"));
    Config().IAPPayload.Set("kept");
    const std::tuple<int, Call, std::string> STORES[] = {
        {GOOGLEINAPP_BUY,
         CALL(BuyGoogleInAppItem({"pack", "o", "gems", "load", 17, GooglePurchaseState::Refunded, "t"}, callBack)),
         R"({"OrderID": "o", "PackageName": "pack", "ProductID": "gems", "PurchaseTime": 17, "PurchaseState": 2,
             "PurchaseToken": "t", "DeveloperPayload": "load"})"},
        {FACEBOOKINAPP_BUY, CALL(BuyFacebookInAppItem({"o", "gems", "17", "t", "signed", "load"}, callBack)),
         R"({"OrderID": "o", "PackageName": "jade", "ProductID": "gems", "PurchaseTime": 17, "PurchaseToken": "t",
             "SignedRequest": "signed", "DeveloperPayload": "load"})"},
        {APPLEINAPP_BUY,
         CALL(BuyAppleInAppItem({"o", "gems", AppleTransactionState::Purchased}, "receipt", "load", callBack)),
         R"({"OrderID": "o", "ProductID": "gems", "PurchaseState": "Purchased", "DeveloperPayload": "load",
             "TransactionReceipt": "receipt"})"},
        {ONEINAPP_BUY, CALL(BuyOneInAppItem({"o", "receipt"}, {"gems", "load", 1.5, "20300501"}, callBack)),
         R"({"OrderID": "o", "ProductID": "gems", "PurchaseState": 0, "DeveloperPayload": "load", "SignData": "receipt",
             "Amount": 1.5, "PurchaseTime": "20300501"})"},
        {ONEINAPP_BUY, CALL(BuyOneInAppItem({"gems", 1.5, "20300501"}, callBack)),
         R"({"OrderID": "", "ProductID": "gems", "PurchaseState": 2, "DeveloperPayload": "", "SignData": "",
             "Amount": 1.5, "PurchaseTime": "20300501"})"},
        {AMAZONINAPP_BUY, CALL(BuyAmazonInAppItem({"user", "o", "gems", 17}, callBack)),
         R"({"OrderID": "o", "AmazonUserID": "user", "PackageName": "jade", "ProductID": "gems", "PurchaseTime": 17,
             "DeveloperPayload": "kept"})"},
    };
    for (const auto& [id, call, sent] : STORES)
        for (const int code : {0, 1, 2})
        {
            EditUser().SetDiamondCount(0);
            Edit(m_Holding)->m_ItemHideDataSet.clear();
            const bool isOneStore = id == ONEINAPP_BUY;
            ExpectRequests({{id, call, sent, Format(R"({{"BuyItemResCode": {0}, "DiamondCount": 50}})", code),
                             RESULT(StoreCreditCBData, EXPECT_EQ(result.BuyItemResCode, code);
                                    EXPECT_EQ(User().m_DiamondCount, code <= 1 || isOneStore ? 50 : 0);
                                    EXPECT_EQ(m_Holding->IsHideItem(GLEnum::ShopItemType::DiaDouble), code <= 1))}});
        }
    EXPECT_EQ(Play(GOOGLEINAPP_BUY, std::get<Call>(STORES[0])).As<BuyGoogleInAppItemCBData>().PurchaseData.productId,
              "gems");
    EXPECT_EQ(Play(ONEINAPP_BUY, std::get<Call>(STORES[4])).As<BuyOneInAppItemCBData>().ProductId, "gems");
}
