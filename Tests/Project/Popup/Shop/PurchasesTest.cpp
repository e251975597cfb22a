// Tests of purchases for real money in each of the five stores, with a failure at every step.

#include "Engine/Device/StoreBilling.h"
#include "LocalServer/Conditions.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/State/World.h"
#include "LocalServer/Turn.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Shop.h"
#include "Project/Popup/Quests/SpecialQuestPopup/SpecialQuestPopup.h"
#include "Project/Popup/Shop/BuyItemManager.h"
#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;
using namespace testing;

namespace
{
constexpr int FIRST_COFFEE = 511;
constexpr int SECOND_COFFEE = 512;

// The server's answer if it couldn't ask the store whether the player has paid.
LocalServer::Fault Unchecked()
{
    const int code = StoreCreditCBData::BUY_FAIL_SERVER_ERROR;
    return LocalServer::Fault::Answer(Json::Object({{"ResCode", 0}, {"BuyItemResCode", code}}));
}

// An app store. It outlives the game, so it knows what is pending after the game was killed.
struct ScriptedStore : StoreBilling
{
    enum class Mood
    {
        Sells,
        TellsNoInventory,
        FailsInventory,
        Cancels,
        NeverAnswers,
        AsksTheBank,
        TakesMoneyAndFails,
        AnswersTwice,
        KeepsPurchases,
        LetsGoInSilence
    };

    bool CanPay() const override { return true; }

    void QueryProducts(const std::vector<StoreOffer>& offers, Handler<const std::vector<StoreProduct>&> done,
                       Failed failed) override
    {
        if (!isReady)
            return AnswerLater(failed, std::string("NoProductsAvailable"));
        std::vector<StoreProduct> products;
        for (const StoreOffer& offer : offers)
            if (offer.productID != "sycee_10000")
                products.push_back({offer.productID, "1,09 €"});
        AnswerLater(done, products);
    }

    void Purchase(const StoreOrder& order, Handler<const PurchaseResult&> done) override
    {
        if (mood == Mood::Cancels)
            return AnswerLater(done, PurchaseResult{.error = "UserCancelled"});
        if (market == "GooglePlay" && std::ranges::count(pending, order.productID, &StorePurchase::productID))
            return AnswerLater(done, PurchaseResult{.error = "DuplicateTransaction"});
        if (mood == Mood::AsksTheBank)
        {
            payAtLast = [=, this]
            {
                Take(order);
                AnswerLater(done, PurchaseResult{.success = true, .purchase = pending.back()});
            };
            return;
        }
        Take(order);
        if (mood == Mood::TakesMoneyAndFails)
            return AnswerLater(done, PurchaseResult{.error = "Disconnected"});
        for (int answers = mood == Mood::NeverAnswers ? 0 : mood == Mood::AnswersTwice ? 2 : 1; answers > 0; --answers)
            AnswerLater(done, PurchaseResult{.success = true, .purchase = pending.back()});
    }

    // Takes a payment. Tests also call this for payments that were made outside this game, for instance on another
    // device.
    void Take(const StoreOrder& order)
    {
        const std::string id = "secret-" + std::to_string(paid.size());
        paid[id] = order.productID;
        onPaid();
        pending.push_back({order.productID, market == "OneStore" ? order.productID : id, Receipt(id, order)});
    }

    void QueryPending(Handler<const std::vector<StorePurchase>&> done, Failed failed) override
    {
        if (mood == Mood::FailsInventory)
            return AnswerLater(failed, std::string("Disconnected"));
        std::vector<StorePurchase> inventory = market == "OneStore" ? usedUp : std::vector<StorePurchase>();
        inventory.insert(inventory.end(), pending.begin(), pending.end());
        const auto tell = [=] { AnswerLater(done, inventory); };
        if (mood == Mood::TellsNoInventory)
            tellAtLast = tell;
        else
            tell();
    }

    void Consume(const std::string& token, Handler<> done, Failed failed) override
    {
        const auto isMeant = [&](const StorePurchase& purchase) { return purchase.token == token; };
        if (mood == Mood::KeepsPurchases || !std::erase_if(pending, isMeant))
            return AnswerLater(failed, std::string("Disconnected"));
        usedUp.push_back({token, token, R"({"validity": 0})"});
        if (mood != Mood::LetsGoInSilence)
            AnswerLater(done);
    }

    std::string Receipt(const std::string& id, const StoreOrder& order) const
    {
        const std::string& product = order.productID;
        if (market == "GooglePlay")
        {
            const Json data = Json::Object({{"orderId", id}, {"productId", product}, {"purchaseToken", id}});
            return Json::Object({{"Payload", Json::Object({{"json", data.ToText()}}).ToText()}}).ToText();
        }
        if (market == "OneStore")
        {
            Json verified = Json::List();
            verified.Add(Json::Object({{"product_id", product}, {"tid", order.payload}, {"log_time", logTime}}));
            return Json::Object({{"txid", id}, {"receipt", id}, {"product", verified}, {"validity", 1}}).ToText();
        }
        return Json::Object({{"payment_id", id},
                             {"product_id", product},
                             {"purchase_token", id},
                             {"signed_request", id},
                             {"error_code", "0"}})
            .ToText();
    }

    std::string market;
    bool isReady = true;
    Mood mood = Mood::Sells;
    std::string logTime = "20991231000000";
    std::vector<StorePurchase> pending;
    // Purchases that were consumed. Only the market "OneStore" still lists them.
    std::vector<StorePurchase> usedUp;
    std::map<std::string, std::string> paid;
    std::function<void()> onPaid;
    std::function<void()> payAtLast;
    std::function<void()> tellAtLast;
};
using Mood = ScriptedStore::Mood;

class PurchasesTest : public SignedInTest, public WithParamInterface<std::pair<const char*, int>>
{
protected:
    void SetUp() override
    {
        m_Store->market = GetParam().first;
        m_Store->onPaid = [this]
        { Server().Change([this](auto& conditions) { conditions.paidOrders = m_Store->paid; }); };
        Start();
        m_Diamonds = User().m_DiamondCount;
    }
    void TearDown() override { EXPECT_THAT(WholeLog(), Not(HasSubstr("secret-"))); }

    void Start()
    {
        App().Device().market = m_Store->market;
        App().Provide<StoreBilling>(m_Store);
        m_Store->onPaid();
        App().Device().deviceID = m_Identity;
        Config().LoginID.Set("");
        SignInAs("veteran");
    }

    // Kills the game, starts it again, and opens the shop.
    void ComeBack()
    {
        Restart();
        m_Store->mood = Mood::Sells;
        Start();
        AgreeToAll();
        if (!PopupMgr().IsExistPopup<ShopItemListPopup>())
            PopupMgr().ShowPopup<ShopItemListPopup>();
        AgreeToAll();
    }

    void AgreeToAll()
    {
        for (int dialogs = 0; dialogs < 8; ++dialogs)
        {
            for (int step = 0; step < 2; ++step)
                WaitAnswered(0.5f);
            if (!PopupMgr().IsExistPopup("AlertPopup"))
                return;
            Tap("Btn00");
        }
        ADD_FAILURE() << "the dialogs don't end";
    }

    void Begin(const Ptr<IShopItemData>& item)
    {
        BuyItemManager::RequestBuyItem(item, CurrTerritory());
        if (const Ptr<ShopItemData> offer = item.As<ShopItemData>();
            offer && offer->m_ItemType == GLEnum::ShopItemType::CoffeePackage)
            Tap("ShopItemInfoPopup/OK");
    }

    void Buy(const Ptr<IShopItemData>& item)
    {
        Begin(item);
        AgreeToAll();
    }

    // Waits longer than the game waits for any store.
    void WaitPatiently()
    {
        constexpr float TEN_MINUTES_AND_MORE = 601;
        AgreeToAll();
        App().Step(TEN_MINUTES_AND_MORE);
        m_Store->mood = Mood::Sells;
        AgreeToAll();
    }

    // Puts the package on sale again, so that a test can buy the same one many times.
    void OfferAgain(int itemID)
    {
        Server().WithLord(
            [=](const LocalServer::Seat& seat)
            {
                EXPECT_THAT(seat.lord.Purchases.Undelivered, IsEmpty());
                seat.lord.SoldOut.erase(itemID);
            });
        ASK(TerritoryInfoRefresh(callBack));
    }

    static Ptr<IShopItemData> Hundred() { return DM::Inst().GetShopItemCashData(1); }
    int Gained() const { return User().m_DiamondCount - m_Diamonds; }
    int CreditID() const { return GetParam().second; }

    void ExpectSettled(int gained)
    {
        EXPECT_EQ(Gained(), gained);
        EXPECT_THAT(m_Store->pending, IsEmpty());
        EXPECT_FALSE(Config().IsPurchaseData());
        EXPECT_FALSE(Gl().IsExternalProcessing());
        EXPECT_FALSE(Covered());
    }

    // The device's ID, by which the server knows a guest.
    std::string m_Identity = "owner";
    int m_Diamonds = 0;
    std::shared_ptr<ScriptedStore> m_Store = std::make_shared<ScriptedStore>();
};

TEST_P(PurchasesTest, OnlyWhatIsPaidIsCreditedAndTheFirstOfAMonthTwice)
{
    m_Store->mood = Mood::Cancels;
    Buy(Hundred());
    ExpectSettled(0);

    m_Store->mood = Mood::Sells;
    Server().Spoil(INAPP_PAYLOAD, Fault::Drop());
    Buy(Hundred());
    ExpectSettled(0);

    Buy(Hundred());
    ExpectSettled(200);
    Buy(Hundred());
    ExpectSettled(300);

    // The server can't confirm this payment, as if the receipt were forged. So the player must get no diamonds.
    m_Store->onPaid = [] {};
    Buy(Hundred());
    ExpectSettled(300);
}

TEST_P(PurchasesTest, WhereverItIsCutOffItIsCreditedOnce)
{
    const auto spoil = [this](Fault fault) { return [=, this] { Server().Spoil(CreditID(), fault); }; };
    const std::pair<const char*, std::function<void()>> cuts[] = {
        {"killed on the store's screen", [&] { m_Store->mood = Mood::NeverAnswers; }},
        {"the request is lost", spoil(Fault::Status(502))},
        {"the reply is lost", spoil(Fault::Drop())},
        {"the server fails", spoil(Fault::Refuse(CommonCBData::FAIL))},
        {"the server can't ask the store", spoil(Unchecked())},
        {"the store doesn't consume", [&] { m_Store->mood = Mood::KeepsPurchases; }},
        {"the receipt has grown old", [&]
         {
             m_Store->logTime = "20200101000000";
             spoil(Fault::Status(502))();
         }}};
    int gained = 100;
    for (const auto& [name, cut] : cuts)
    {
        SCOPED_TRACE(name);
        cut();
        Buy(Hundred());
        ComeBack();
        ExpectSettled(gained += 100);
    }
}

// After each failure the player waits, or kills the game and starts it again. If the package hasn't come by then, the
// player buys it again.
TEST_P(PurchasesTest, WhateverFailsAPackageIsPaidForOnceAndComesOnce)
{
    struct Failure
    {
        const char* name;
        Mood mood = Mood::Sells;
        int request = 0;
        Fault fault = {};
    };
    const Fault lost = Fault::Status(502), unheard = Fault::Drop(), refused = Fault::Refuse(CommonCBData::FAIL);
    const Failure failures[] = {
        {"the inventory never comes", Mood::TellsNoInventory},
        {"the inventory fails", Mood::FailsInventory},
        {"the payload is lost", Mood::Sells, INAPP_PAYLOAD, unheard},
        {"the payload is refused", Mood::Sells, INAPP_PAYLOAD, refused},
        {"he cancels", Mood::Cancels},
        {"the payment is never confirmed", Mood::NeverAnswers},
        {"the store fails, and has the money", Mood::TakesMoneyAndFails},
        {"the payment is confirmed twice", Mood::AnswersTwice},
        {"the credit is never asked for", Mood::Sells, CreditID(), lost},
        {"the credit's reply is lost", Mood::Sells, CreditID(), unheard},
        {"the credit is refused", Mood::Sells, CreditID(), refused},
        {"the server can't ask the store", Mood::Sells, CreditID(), Unchecked()},
        {"the store keeps the purchase", Mood::KeepsPurchases},
        {"the store lets go in silence", Mood::LetsGoInSilence},
        {"the delivery is never asked for", Mood::Sells, SHOPITEM_HERO, lost},
        {"the delivery's reply is lost", Mood::Sells, SHOPITEM_HERO, unheard},
        {"the delivery is refused", Mood::Sells, SHOPITEM_HERO, refused},
    };
    Server().WithLord([](const LocalServer::Seat& seat) { seat.realm.Marches.clear(); }); // so that no loot arrives
    int gained = 0;
    for (const Failure& failure : failures)
        for (const bool isKilled : {false, true})
        {
            SCOPED_TRACE(std::string(failure.name) + (isKilled ? ", and the game is killed" : ""));
            const size_t payments = m_Store->paid.size();
            m_Store->mood = failure.mood;
            if (failure.request != 0)
                Server().Spoil(failure.request, failure.fault);
            Begin(DM::Inst().GetShopItemData(FIRST_COFFEE));
            WaitAnswered(1);
            const bool isPaid = m_Store->paid.size() > payments;
            isKilled ? ComeBack() : WaitPatiently();
            if (!CurrTerritory()->IsHideItem(FIRST_COFFEE))
                Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
            // If the store has failed to consume the purchase, the game tries again after a restart.
            if (failure.mood == Mood::KeepsPurchases && !isKilled)
                ComeBack();
            ExpectSettled(gained += 150);
            EXPECT_EQ(m_Store->paid.size(), payments + 1);
            OfferAgain(FIRST_COFFEE);
            // If nothing has been paid yet, killing the game makes no difference. So skip that case.
            if (!isPaid)
                break;
        }
}

TEST_P(PurchasesTest, WhatWasPaidForElsewhereComesWithOneLookIntoTheShop)
{
    m_Store->Take({.productID = "sycee_100"});
    m_Store->Take({.productID = "coffee_1"});
    ComeBack();
    ExpectSettled(350);
    EXPECT_TRUE(CurrTerritory()->IsHideItem(FIRST_COFFEE));
}

// The server has already credited the purchase to the first lord. But the reply was lost, so the purchase is still in
// the game's settings when another lord signs in.
TEST_P(PurchasesTest, AnotherLordOfTheSameDeviceSettlesAPurchaseAndGetsNothingOfIt)
{
    Server().Spoil(CreditID(), Fault::Drop());
    Begin(DM::Inst().GetShopItemData(FIRST_COFFEE));
    WaitAnswered(1);
    const std::string owner = std::exchange(m_Identity, "another");
    ComeBack();
    EXPECT_FALSE(CurrTerritory()->IsUnprocItem(FIRST_COFFEE) || CurrTerritory()->IsHideItem(FIRST_COFFEE));
    EXPECT_FALSE(Config().IsPurchaseData());
    m_Identity = owner;
    ComeBack();
    EXPECT_EQ(Gained(), 0);
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(150);
    EXPECT_EQ(m_Store->paid.size(), 1u);
}

// If a package were delivered to a palace, it would be lost together with the palace.
TEST_P(PurchasesTest, APackageThatComesInAPalaceWaitsForATownAndInAnArmyBaseGoesHome)
{
    const auto go = [this](GLEnum::KingdomLandType kind, GLEnum::SceneType scene)
    {
        int64_t id = 0;
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                for (const LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                    if (holding->Kind == kind)
                        id = holding->ID;
            });
        const bool isBase = kind == GLEnum::KingdomLandType::ArmyBaseCapital;
        isBase ? HoldingSwitch::RequestSetCurrentArmyBase(id) : HoldingSwitch::RequestSetCurrentTerritory(id);
        ASSERT_TRUE(StepUntilScene(scene));
    };
    const auto silver = [this]
    {
        double count = 0;
        Server().WithLord([&](const LocalServer::Seat& seat)
                          { count = AmountOf(AtHome(seat, seat.lord), LocalServer::Resource::Gold); });
        return count;
    };
    Server().Spoil(CreditID(), Fault::Status(502));
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    go(GLEnum::KingdomLandType::Shrine, GLEnum::SceneType::ShrineScene);
    AgreeToAll();
    EXPECT_EQ(Gained(), 0);
    EXPECT_TRUE(StepUntil([] { return CurrTerritory()->IsUnprocItem(FIRST_COFFEE); }));
    go(GLEnum::KingdomLandType::ArmyBaseCapital, GLEnum::SceneType::ArmyBaseScene);
    const double before = silver();
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(150);
    EXPECT_GE(silver(), before + 40'000);
    EXPECT_EQ(m_Store->paid.size(), 1u);
}

TEST_P(PurchasesTest, APaidPackageIsDeliveredOnceAndNoOtherWithIt)
{
    // The player pays for diamonds, but the server fails to deliver them. When the player then tries to buy a package,
    // the game delivers the diamonds instead.
    Server().Spoil(CreditID(), Fault::Status(502));
    Buy(Hundred());
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(200);
    EXPECT_THAT(Server().Requests(SHOPITEM_HERO), IsEmpty());

    Server().Spoil(SHOPITEM_HERO, Fault::Status(502));
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ComeBack();
    ExpectSettled(200);
    m_Player.Tap("[Event]");
    m_Player.Tap("[A Cup with Silver]/Use");
    Tap("ShopItemInfoPopup/OK");
    m_Player.Until("CoffeeCompletePopup/OKBtn");
    ExpectSettled(350);
    EXPECT_EQ(m_Store->paid.size(), 2u);
    EXPECT_TRUE(CurrTerritory()->IsHideItem(FIRST_COFFEE));
}

TEST_P(PurchasesTest, APackageWhoseCreditHadNoReplyIsUsedAndLeavesNothingBehind)
{
    Server().Spoil(CreditID(), Fault::Drop());
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    EXPECT_TRUE(CurrTerritory()->IsUnprocItem(FIRST_COFFEE));
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(150);
    EXPECT_EQ(m_Store->paid.size(), 1u);
}

TEST_P(PurchasesTest, WhatTheServerCouldNotCheckComesWithTheNextTapAndIsNotPaidAgain)
{
    Server().Spoil(CreditID(), Unchecked());
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    EXPECT_EQ(Gained(), 0);
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(150);
    EXPECT_EQ(m_Store->paid.size(), 1u);
}

TEST_P(PurchasesTest, WhatTheServerCannotCheckKeepsNothingElseFromThePlayer)
{
    m_Store->Take({.productID = "coffee_1"});
    m_Store->Take({.productID = "sycee_100"});
    Server().Spoil(CreditID(), Unchecked());
    m_Store->mood = Mood::Cancels;
    Buy(DM::Inst().GetShopItemCashData(2));
    EXPECT_EQ(Gained(), 200);
    EXPECT_THAT(m_Store->pending, SizeIs(1));

    m_Store->mood = Mood::Sells;
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(350);
    EXPECT_EQ(m_Store->paid.size(), 2u);
}

TEST_P(PurchasesTest, APackageComesOnceWhateverTheStoreMakesOfIt)
{
    m_Store->mood = Mood::AnswersTwice;
    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(150);
    EXPECT_THAT(Server().Requests(CreditID()), SizeIs(1));

    m_Store->mood = Mood::KeepsPurchases;
    Buy(DM::Inst().GetShopItemData(SECOND_COFFEE));
    EXPECT_EQ(Gained(), 300);
    ComeBack();
    ExpectSettled(300);
}

TEST_P(PurchasesTest, WhatTheStoreStillListsThoughItHasComeBarsNoOtherPurchase)
{
    m_Store->mood = Mood::KeepsPurchases;
    Buy(Hundred());
    m_Store->mood = Mood::Sells;
    // In these two stores the next attempt buys nothing. It only settles the old purchase.
    if (CreditID() == ONEINAPP_BUY || CreditID() == GOOGLEINAPP_BUY)
        Buy(Hundred());
    Buy(Hundred());
    ExpectSettled(300);
    EXPECT_EQ(m_Store->paid.size(), 2u);
}

TEST_P(PurchasesTest, TheSameProductThatIsPaidForOnceMoreComesOnceMore)
{
    Buy(Hundred());
    m_Store->mood = Mood::TakesMoneyAndFails;
    Buy(Hundred());
    ExpectSettled(300);
    EXPECT_EQ(m_Store->paid.size(), 2u);
}

INSTANTIATE_TEST_SUITE_P(Stores, PurchasesTest,
                         Values(std::pair("GooglePlay", GOOGLEINAPP_BUY), std::pair("Gameroom", FACEBOOKINAPP_BUY),
                                std::pair("AppleStore", APPLEINAPP_BUY), std::pair("OneStore", ONEINAPP_BUY),
                                std::pair("Amazon", AMAZONINAPP_BUY)),
                         [](const auto& info) { return info.param.first; });

class GameroomTest : public PurchasesTest
{
};

TEST_P(GameroomTest, TheGameWaitsWhileThePlayerIsAtHisBank)
{
    m_Store->mood = Mood::AsksTheBank;
    Begin(DM::Inst().GetShopItemData(FIRST_COFFEE));
    WaitAnswered(0.5f);
    App().Step(180);
    WaitAnswered(0.5f);
    // Now the connection fails. The alert must not remove the loading cover, or the player could pay twice.
    Server().Spoil(CHECK_SESSION, Fault::Drop());
    Gl().CheckNTCommonCBData(ASK(CheckSession(callBack)));
    EXPECT_TRUE(Covered());
    m_Store->payAtLast();
    Tap("CoffeeCompletePopup/OKBtn");
    AgreeToAll();
    ExpectSettled(150);
}

TEST_P(GameroomTest, AnInventoryThatComesWhenHeHasGoneOnBuysNothing)
{
    m_Store->mood = Mood::TellsNoInventory;
    Begin(DM::Inst().GetShopItemData(FIRST_COFFEE));
    WaitPatiently();
    m_Store->tellAtLast();
    AgreeToAll();
    ExpectSettled(0);
    EXPECT_THAT(m_Store->paid, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Store, GameroomTest, Values(std::pair("Gameroom", FACEBOOKINAPP_BUY)));

class GooglePlayTest : public PurchasesTest
{
};

TEST_P(GooglePlayTest, AProductThatTheStoreLacksEndsLikeACancelledPurchase)
{
    Open<ShopItemListPopup>();
    EXPECT_EQ(m_Player.Read("[A Few Sycees]/CashLabel"), "1,09 €");
    Buy(DM::Inst().GetShopItemCashData(6));
    ExpectSettled(0);
}

TEST_P(GooglePlayTest, APackageThatHasComeWithoutAReplyIsNotPaidAgain)
{
    Open<ShopItemListPopup>()->MoveTab(GLEnum::ShopItemTabType::Event);
    Server().Spoil(SHOPITEM_HERO, Fault::Drop());
    Tap("[A Cup with Silver]/Buy");
    Tap("ShopItemInfoPopup/OK");
    AgreeToAll();
    m_Player.Until("[A Cup with Rice]");
    EXPECT_FALSE(m_Player.Sees("[A Cup with Silver]"));

    Buy(DM::Inst().GetShopItemData(FIRST_COFFEE));
    ExpectSettled(150);
    EXPECT_EQ(m_Store->paid.size(), 1u);
}

TEST_P(GooglePlayTest, APaymentThatTakesMinutesComesWhereverThePlayerIsByThen)
{
    const auto begin = [this](int itemID)
    {
        m_Store->mood = Mood::AsksTheBank;
        Begin(DM::Inst().GetShopItemData(itemID));
        WaitPatiently();
        EXPECT_FALSE(Covered());
    };
    begin(FIRST_COFFEE);
    Stories().SetCurrVisualNovel(2, nullptr, GLEnum::SceneType::TerritoryScene);
    SceneMgr().Reload(GLEnum::SceneType::VisualNovelScene);
    ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::VisualNovelScene));
    m_Store->payAtLast();
    AgreeToAll();
    ExpectSettled(150);

    // A payment that arrives before the player has signed in must wait until then.
    begin(SECOND_COFFEE);
    SceneMgr().Reload(GLEnum::SceneType::LogoScene);
    ASSERT_TRUE(StepUntil([] { return SceneMgr().CurrSceneType() == GLEnum::SceneType::LogoScene; }));
    Server().ForgetRequests();
    m_Store->payAtLast();
    WaitAnswered(0.5f);
    EXPECT_THAT(Server().Requests(CreditID()), IsEmpty());
    ComeBack();
    ExpectSettled(300);
    EXPECT_EQ(m_Store->paid.size(), 2u);
}

// The shop doesn't offer this package to the player. But he has paid for it, so he can use it.
TEST_P(GooglePlayTest, WhatIsPaidForCanBeUsedAlsoWhereItIsNotOffered)
{
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Purchases.Undelivered.insert(SECOND_COFFEE); });
    ASK(TerritoryInfoRefresh(callBack));
    Open<ShopItemListPopup>()->MoveTab(GLEnum::ShopItemTabType::Event);
    Tap("[A Cup with Rice]/Use");
    Tap("ShopItemInfoPopup/OK");
    m_Player.Until("CoffeeCompletePopup/OKBtn");
    ExpectSettled(150);
}

TEST_P(GooglePlayTest, ATapIsAnsweredAlsoWhileTheStoreIsNotReadyForWhatWaits)
{
    Server().Spoil(CreditID(), Fault::Status(502));
    Buy(Hundred());
    Restart();
    m_Store->isReady = false;
    Start();
    m_Player.Tap("[A Few Sycees]/Buy");
    m_Player.Until("[The app store isn't ready yet. Please try again later.]");
    EXPECT_TRUE(Config().IsPurchaseData());

    m_Store->isReady = true;
    m_Player.Tap("[A Few Sycees]/Buy");
    AgreeToAll();
    ExpectSettled(200);
}

TEST_P(GooglePlayTest, TheStipendComesThirtyTimesAndRemindsBeforeItEnds)
{
    Server().WithLord([](const LocalServer::Seat& seat) { seat.realm.Marches.clear(); }); // so that no loot arrives
    Buy(DM::Inst().GetShopItemData(GLEnum::ShopItemType::EveryDayDia));
    ExpectSettled(50);

    Skip(TimeSpan::FromHours(24 * 29));
    User().CheckSubscriptionItem();
    m_Player.Expect("ItemNoticePopup", "Monthly Stipend");
    Tap("ItemNoticePopup/OK");
    m_Player.Until("ShopItemListPopup/DiaCounterUI");

    Skip(TimeSpan::FromHours(24 * 9));
    ASK(TerritoryList(callBack));
    Server().WithLord([&](const LocalServer::Seat& seat)
                      { EXPECT_EQ(seat.lord.Purse.at(LocalServer::Resource::Diamond), m_Diamonds + 30 * 50); });
}

TEST_P(GooglePlayTest, WhatWasPaidForTwiceComesTwiceThoughTheFirstDeliveryFailed)
{
    constexpr int STIPEND = 502;
    constexpr int64_t MONTH = 30 * 86400;
    m_Store->Take({.productID = "monthly_stipend"});
    m_Store->Take({.productID = "monthly_stipend"});
    Server().Spoil(SHOPITEM_HERO, Fault::Status(502));
    Buy(DM::Inst().GetShopItemData(STIPEND));
    ExpectSettled(50);
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            int64_t seconds = 0;
            for (const auto& [id, boost] : seat.lord.Boosts)
                seconds += boost.ShopItemID == STIPEND ? boost.Term.Seconds : 0;
            EXPECT_EQ(seconds, 2 * MONTH);
        });
}

TEST_P(GooglePlayTest, TheCoffeeOfferLeadsToTheNextPackageAndCanBePutOff)
{
    UserInfoData& user = EditUser();
    Edit(user.CurrTerritoryData())->AddHideItem(FIRST_COFFEE);
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Attendance = {.Days = 5}; });
    user.CheckDailyAttendance(true);
    Tap("RollBookPopup/OKBtn");
    m_Player.Expect("CoffeeAdPopup/Item8", "1,09 €");
    Tap("DetailBtn");
    m_Player.Expect("ShopItemListPopup", "A Cup with Rice");
    m_Player.Back();
    Tap("CheckBtn");
    EXPECT_FALSE(Config().IsCoffeeLastCheckOver());
}

TEST_P(GooglePlayTest, WhoLacksSyceesAtThePeddlersBuysSomeAndThenTheOffer)
{
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Purse[LocalServer::Resource::Diamond] = 0; });
    EditUser().m_DiamondCount = 0;
    Open<SpecialQuestPopup>();
    Tap("[Rice for the Road]/Progress");
    AnswerDialog();
    m_Player.Until("ShopItemListPopup");
    Buy(Hundred());
    m_Player.Back();
    const int diamonds = User().m_DiamondCount;
    Tap("[Rice for the Road]/Reward");
    AnswerDialog();
    EXPECT_TRUE(StepUntil([&] { return User().m_DiamondCount == diamonds - 15; }));
}

INSTANTIATE_TEST_SUITE_P(Store, GooglePlayTest, Values(std::pair("GooglePlay", GOOGLEINAPP_BUY)));
} // namespace
