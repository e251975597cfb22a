#include "Project/Network/Http/Protocol/Shop.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Turn.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Item/ItemEntries.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Shop/BuyItemManager.h"
#include "Project/Popup/Shop/ItemManagePopup/ItemManagePopup.h"
#include "Project/Popup/Shop/ItemUseResultPopup/ItemUseResultPopup.h"
#include "Project/Popup/Shop/ShopItemExtensionPopup/ShopItemExtensionPopup.h"
#include "Project/Popup/Shop/ShopItemListPopup/ShopItemListPopup.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;
using namespace testing;
using LocalServer::Seat;

namespace
{
constexpr int BARRIER = 301, OILED_ARMOR = 329;

class ShopTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    static TerritoryData& Holding() { return *Edit(User().CurrTerritoryData()); }

    static bool IsRunning(int itemID) { return bool(Holding().GetItemUsingData(itemID)); }

    int Buy(int itemID, const std::string& text = "", int periods = -1, int64_t holdingID = -1)
    {
        return ASK(BuyShopItem(itemID, holdingID, text, periods, callBack)).As<BuyShopItemCBData>()->BuyItemResCode;
    }

    static Ptr<ITerritoryHeroItemData> StackWhere(const std::function<bool(const ITerritoryHeroItemData&)>& fits)
    {
        for (const Ptr<ITerritoryHeroItemData>& stack : Holding().GetTerritoryStorageItemDataList(nullptr))
            if (fits(*stack))
                return stack;
        throw std::logic_error("the veteran has no such stack");
    }
};

TEST_F(ShopTest, TheServerTakesThePriceThatTheRowShows)
{
    Server().WithLord([](const Seat& seat) { seat.lord.Purse[LocalServer::Resource::Diamond] = 100'000; });
    const double food = Holding().Rate(Stock::Food);
    ASSERT_EQ(Buy(322), 0);
    EXPECT_GT(Holding().Rate(Stock::Food), food);
    EXPECT_DOUBLE_EQ(Holding().Rate(Stock::Food), Holding().RateFromEffectValue(Stock::Food));
    for (const auto& [id, prices] :
         std::map<int, std::vector<int>>{{312, {600, 1200, 1800, 3000}}, {318, {200, 300, 450}}, {322, {40, 40}}})
        for (const int price : prices)
        {
            const Ptr<ItemUsingData> owned = Holding().GetItemUsingData(id);
            EXPECT_EQ(owned ? owned->ItemPayCount() : DM::Inst().GetShopItemData(id)->m_PayCount, price) << id;
            const int before = User().m_DiamondCount;
            ASSERT_EQ(Buy(id), 0);
            EXPECT_EQ(before - User().m_DiamondCount, price) << id;
        }

    const int templePrice = int(Holding().CurrHeroMaxPlusDiaCount());
    const int before = User().m_DiamondCount;
    ASSERT_EQ(Buy(317), 0);
    EXPECT_EQ(before - User().m_DiamondCount, templePrice);
    Server().WithLord([](const Seat& seat)
                      { EXPECT_EQ(seat.lord.Purse.at(LocalServer::Resource::VIPPoint), User().m_VIPPoint); });
}

TEST_F(ShopTest, WhoIsCalledAwayFromTheMarketFindsHisBasketAsHeLeftIt)
{
    Tap("Land06");
    Tap("MenuItem01");
    Tap("MarketItemUI1/ResourceItemUI0/ProfileUI");
    App().SetPaused(true);
    App().SetPaused(false);
    EXPECT_TRUE(Arrived(KINGDOM_ACTION_CHECK, 2));
    WaitAnswered(1);
    m_Player.Expect("MarketItemUI1/ItemCountUI", "1,000 | 800");
}

TEST_F(ShopTest, WhoOwnsATicketCanBuyAnother)
{
    constexpr int TICKET = 402;
    const auto owned = [] { return Holding().GetItemUsingData(TICKET)->m_ItemCount; };
    const double before = owned();
    Open<CastleInfoPopup>(
        [](CastleInfoPopup& mansion)
        {
            mansion.m_SelectedLandData = Holding().GetLandData(GLEnum::BuildingType::Castle);
            mansion.SetActiveTab(int(CastleInfoPopup::Tab::Setting));
        });
    m_Player.ScrollTo("CastleInfoPopup/ListUI", "[Reroll Ticket]/Buy");
    Tap("[Reroll Ticket]/Buy");
    AnswerDialog();
    EXPECT_TRUE(StepUntil([&] { return owned() == before + 1; }));
}

TEST_F(ShopTest, ABoostIsSoldOnlyWhereItsBuildingStands)
{
    using enum GLEnum::BuildingType;
    constexpr int GOODS = 325, DRILL_TIME = 326, MORE_DRILLS = 315, MORE_RESEARCH = 313;
    const auto offer = [](int itemID)
    { BuyItemManager::RequestBuyItem(DM::Inst().GetShopItemData(itemID), User().CurrTerritoryData()); };
    offer(GOODS);
    EXPECT_THAT(AnswerDialog(false), HasSubstr("Do you want to buy"));
    Server().WithLord(
        [](const Seat& seat)
        {
            for (LocalServer::Slot& slot : seat.holding.Slots)
                for (const auto building : {TradingPost, BarracksPrimary, BarracksSecondary, Laboratory})
                    if (slot.Building == building)
                        slot = {.Ground = slot.Ground};
        });
    ASK(TerritoryInfo(callBack));
    for (const auto& [itemID, building] :
         {std::pair(GOODS, "Trade Post"), {DRILL_TIME, "Barracks"}, {MORE_DRILLS, "Barracks"}})
    {
        offer(itemID);
        EXPECT_THAT(AnswerDialog(), HasSubstr("no " + std::string(building) + " yet"));
    }

    // The lord can study in another town.
    offer(MORE_RESEARCH);
    EXPECT_THAT(AnswerDialog(false), HasSubstr("Do you want to buy"));
    Server().WithLord(
        [](const Seat& seat)
        {
            for (LocalServer::Holding* other : seat.realm.HoldingsOf(seat.lord))
                if (other != &seat.holding)
                    GiveUp(seat, *other);
        });
    ASK(TerritoryList(callBack));
    offer(MORE_RESEARCH);
    EXPECT_THAT(AnswerDialog(), HasSubstr("no Study Hall yet"));
}

TEST_F(ShopTest, WhatIsRefusedCostsNothing)
{
    using Result = BuyShopItemCBData;
    Server().WithLord([](const Seat& seat) { seat.holding.ShieldGivenUp = seat.now; });
    const int before = User().m_DiamondCount;
    EXPECT_EQ(Buy(77777), Result::BUY_FAIL_INVALID);
    EXPECT_EQ(Buy(511), Result::BUY_FAIL_INVALID) << "it costs money";
    EXPECT_EQ(Buy(322, "", 0), Result::BUY_FAIL_INVALID);
    EXPECT_EQ(Buy(322, "", -1, 1), Result::BUY_FAIL_INVALID) << "not his town";
    EXPECT_EQ(Buy(322, "", 31), Result::BUY_FAIL_OVER);
    EXPECT_EQ(Buy(312, "", 2), Result::BUY_FAIL_OVER);
    EXPECT_THAT(Buy(BARRIER), AnyOf(Result::BUY_FAIL_SHIELD, Result::BUY_FAIL_RESTRICTSHIELD));
    EXPECT_EQ(Buy(403, User().m_NickName), Result::BUY_INVALID_NICKNAME);
    EXPECT_EQ(Buy(403, "Say \"no\""), Result::BUY_INVALID_INPUT);
    EXPECT_EQ(Buy(404, ""), Result::BUY_INVALID_TERRNAME);
    EXPECT_EQ(Buy(405, R"({"MarkID": 9999})"), Result::BUY_INVALID_INPUT);
    EXPECT_EQ(ASK(BuyShopItemList({201, 101}, callBack)).As<BuyCBData>()->BuyItemResCode, Result::BUY_FAIL_INVALID);
    EXPECT_EQ(ASK(BuyShopItemList(std::vector<int>(500, 204), callBack)).As<BuyCBData>()->BuyItemResCode,
              Result::BUY_FAIL_PAYMENT);
    EXPECT_EQ(User().m_DiamondCount, before);

    EXPECT_EQ(Buy(401), 0);
    EXPECT_EQ(Buy(401), Result::BUY_FAIL_PREMIUMQUEST);
}

TEST_F(ShopTest, WhoGaveUpHisBarrierReadsHowLongHeWaits)
{
    EditUser().m_KingdomActionData = MakePtr<KingdomActionData>();
    Holding().m_RestrictStartTime = TimeMgr().ServerTime().AddSeconds(-3600);
    EXPECT_FALSE(BuyItemManager::CheckBarrier());
    m_Player.Expect("AlertPopup", "again in 2");
}

TEST_F(ShopTest, WhoPaidForANameAndLostTheReplySeesIt)
{
    for (const auto& [item, text] : {std::pair(403, "Wanderer"),
                                     {404, "Harbour"},
                                     {405, R"({"MarkID": 3, "MarkColorID": 2, "FlagID": 111, "FlagColorID": 107})"}})
    {
        Server().Spoil(SHOPITEM_BUY, Fault::Drop());
        Gateway().BuyShopItem(item, -1, text, -1, Reply());
        AnswerDialog();
    }
    EXPECT_TRUE(StepUntil([] { return User().m_MarkID == 3; }));
    EXPECT_EQ(User().m_NickName, "Wanderer");
    EXPECT_EQ(Holding().Name(), "Harbour");
    EXPECT_EQ(Buy(403, "wanderer"), 0) << "nobody else is called so";
}

TEST_F(ShopTest, ABoughtQuestIsAsTheJournalWillListIt)
{
    TakeWarnings();
    const Ptr<UserQuestData> bought =
        ASK(BuyShopItem(401, -1, "", -1, callBack)).As<BuyShopItemCBData>()->userQuestData;
    ASSERT_TRUE(bought);
    EXPECT_THAT(TakeWarnings(), IsEmpty());
    const auto facts = [](const UserQuestData& quest)
    {
        return std::tuple(quest.m_OrderedID, quest.m_MissionID, quest.m_QuestCreatedTime, quest.m_MissionStartTime,
                          quest.m_MissionEndTime, quest.m_ConditionCountDict.Keys());
    };
    const auto told = facts(*bought);
    EXPECT_THAT(bought->m_ConditionCountDict.Keys(), Not(IsEmpty()));
    ASK(QuestList(callBack));
    EXPECT_EQ(told, facts(*User().GetUserQuestValidList(GLEnum::QuestType::Premium).at(0)));
}

TEST_F(ShopTest, ANewStartKeepsThePrimaryTownAndTheHeroes)
{
    const int heroes = Holding().HiredHeroCount();
    LocalServer::Place before;
    Server().WithLord([&](const Seat& seat) { before = seat.holding.Place; });
    ASSERT_EQ(Buy(406, "Nobody"), 0);

    Restart();
    SignInAs("veteran");
    EXPECT_EQ(User().m_NickName, "Nobody");
    EXPECT_EQ(Holding().HiredHeroCount(), heroes);
    Server().WithLord(
        [&](const Seat& seat)
        {
            EXPECT_THAT(seat.realm.HoldingsOf(seat.lord), SizeIs(1));
            EXPECT_NE(seat.holding.Place.KingdomID, before.KingdomID);
            EXPECT_THAT(
                NeighborsOf(seat),
                Contains(Truly([&](const LocalServer::Holding* town)
                               { return PersonaOf(seat, town->OwnerID).Temper == LocalServer::Temper::Friendly; })));
            EXPECT_THAT(AllUnitsOf(seat, seat.lord), IsEmpty()) << "nor are any in drill";
        });
}

TEST_F(ShopTest, OpenGatesAcceptACaravanAndASwornCousinRaisesTheYield)
{
    double before = 0;
    Server().WithLord([&](const Seat& seat) { before = FamilyRate(seat, seat.lord.ID); });
    ASSERT_EQ(Buy(318), 0);
    Server().WithLord([&](const Seat& seat) { EXPECT_GT(FamilyRate(seat, seat.lord.ID), before); });

    ASSERT_EQ(Buy(332), 0);
    Server().WithLord(
        [](const Seat& seat)
        {
            for (const auto& [id, caravan] : seat.realm.Caravans)
                EXPECT_TRUE(caravan.IsAccepted || caravan.ToID != seat.holding.ID) << "it was there before";
            seat.realm.Caravans.clear();
            const Seat neighbor = seat.At(*NeighborsOf(seat).front());
            Grant(neighbor, LocalServer::Resource::TradeGoods, 1);
            LocalServer::Rules::Play(neighbor, REQUEST_TRADE, Json::Object({{"RTerritoryID", seat.holding.ID}}));
            ASSERT_THAT(seat.realm.Caravans, SizeIs(1));
            EXPECT_TRUE(seat.realm.Caravans.begin()->second.IsAccepted);
        });
}

TEST_F(ShopTest, ALinkOpensTheShopAtItsItem)
{
    Gl().OpenCustomURL("voreljadecrown://Popup?name=Shop&tab=Buff&id=330", LinkSource::Server);
    m_Player.Until("[Double Rations]/Buy");
    EXPECT_FALSE(m_Player.Sees("[Hired Builders]"));
}

TEST_F(ShopTest, AVipLevelThatABarrierElsewhereBringsCountsAtOnce)
{
    using LocalServer::Resource;
    int64_t otherTown = 0;
    Server().WithLord(
        [&](const Seat& seat)
        {
            seat.realm.Marches.clear();
            seat.lord.Purse[Resource::VIPPoint] = 14'990;
            for (const LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                if (holding->IsTown() && holding != &seat.holding)
                    otherTown = holding->ID;
        });
    ASK(TerritoryInfoRefresh(callBack));
    const double before = Holding().Rate(Stock::Food);
    ASSERT_EQ(Buy(BARRIER, "", -1, otherTown), 0);
    Server().WithLord([&](const Seat& seat) { EXPECT_GT(seat.holding.Stocks.at(Resource::Food).Rate, before); });
}

TEST_F(ShopTest, ABarrierReachesTheLandOnlyWithItsTerm)
{
    Ptr<KingdomLandData> land;
    Server().WithLord(
        [&](const Seat& seat)
        {
            seat.realm.Marches.clear();
            for (LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                if (holding->IsTown() && holding != &seat.holding)
                    land = User().GetUserTerrKLandData(holding->ID), holding->Shield = {};
        });
    Edit(land)->m_StateDurationTime = 0;
    EditUser().m_KingdomActionData = MakePtr<KingdomActionData>();
    Holding().m_RestrictStartTime = {};
    const auto buyThree = [&]
    {
        Open<ShopItemExtensionPopup>(
            [&](ShopItemExtensionPopup& popup)
            {
                popup.m_ShopItemData = DM::Inst().GetShopItemData(BARRIER);
                popup.m_KingdomLandData = land;
            });
        m_Player.Type("BuyCountInput", "3");
        Tap("ShopItemExtensionPopup/OK");
        Tap("Btn00");
    };
    Server().Spoil(SHOPITEM_BUY, Fault::Answer(Json::Object({{"DiamondCount", User().m_DiamondCount}})));
    buyThree();
    m_Player.UntilGone("ShopItemExtensionPopup");
    EXPECT_EQ(land->m_StateDurationTime, 0);

    // Now the popup is closed before the reply comes.
    Server().Spoil(SHOPITEM_BUY, Fault::Hold());
    buyThree();
    m_Player.UntilGone("AlertPopup");
    PopupMgr().CloseAllPopup();
    m_Player.UntilGone("ShopItemExtensionPopup");
    ASSERT_TRUE(StepUntil([&] { return Server().Release(), land->m_StateDurationTime > 0; }));
    EXPECT_EQ(land->m_StateDurationTime, 3 * 8 * 3600);
}

TEST_F(ShopTest, TheQuestionBeforeAnExtensionWritesItsPriceAsThePageDoes)
{
    Open<ShopItemExtensionPopup>([](ShopItemExtensionPopup& popup)
                                 { popup.m_ShopItemData = DM::Inst().GetShopItemData(OILED_ARMOR); });
    m_Player.Type("BuyCountInput", "30");
    m_Player.Expect("CostUI", "1,260");
    Tap("ShopItemExtensionPopup/OK");
    EXPECT_THAT(AnswerDialog(false), testing::HasSubstr("1,260"));
}

TEST_F(ShopTest, AQuestASymbolAndAPackageAreBoughtThroughPopupsThatAreGoneBeforeTheReply)
{
    const auto buy = [&](int itemID, std::initializer_list<const char*> taps)
    {
        const Ptr<ShopItemData> item = DM::Inst().GetShopItemData(itemID);
        const int left = User().m_DiamondCount - int(item->m_PayCount);
        BuyItemManager::RequestBuyItem(item, User().CurrTerritoryData());
        for (const char* path : taps)
            Tap(path);
        EXPECT_TRUE(StepUntil([&] { return User().m_DiamondCount == left; })) << itemID;
    };
    const auto boosts = std::ranges::count_if(std::array{328, 329, 330}, IsRunning);
    buy(504, {"Btn00"});
    EXPECT_GT(std::ranges::count_if(std::array{328, 329, 330}, IsRunning), boosts);
    buy(405, {"Btn00", "FlagCreatePopup/RandomBtn", "FlagCreatePopup/OKBtn"});
    buy(401, {"PremiumQuestConfirmPopup/OK"});
    m_Player.Until("PremiumQuestPopup/OK");
}

TEST_F(ShopTest, TheUseButtonWorksAgainAfterALostRequest)
{
    const auto stack = StackWhere([](const auto& stack)
                                  { return stack.m_ItemCount > 1 && stack.m_ItemGainedData->m_ItemID / 100 == 20; });
    const Ptr<HeroItemData> item = stack->m_ItemGainedData->m_HeroItemData;
    const int itemID = stack->m_ItemGainedData->m_ItemID, count = stack->m_ItemCount;
    ItemUseResultPopup::ShowUse({item, stack}, item, false);
    Server().Spoil(HERO_ITEM_CONSUME, Fault::Status(502));
    Tap("UseBtn");
    AnswerDialog();
    Tap("UseBtn");
    EXPECT_TRUE(StepUntil([&] { return Holding().GetTerritoryStorageItemCount(itemID) == count - 1; }));
}

TEST_F(ShopTest, AChampionOutOfAnItemIsAnnouncedWithoutAFlyingReward)
{
    const auto stack =
        StackWhere([](const auto& stack)
                   { return stack.m_ItemGainedData->m_HeroItemData->m_ItemType == GLEnum::ItemType::RandomHero; });
    const Ptr<HeroItemData> item = stack->m_ItemGainedData->m_HeroItemData;
    ItemUseResultPopup::ShowUse({item, stack}, item, false);
    Tap("UseBtn");
    EXPECT_TRUE(StepUntil([] { return PopupMgr().IsExistPopup("NewHeroInfoPopup"); }));
    EXPECT_FALSE(m_Player.Sees("CommonRewardEffect"));
}

TEST_F(ShopTest, TickedStacksAreDroppedWholeAndARareOneAfterTwoQuestions)
{
    const auto grade = [](const ITerritoryHeroItemData& stack)
    { return stack.m_ItemGainedData->m_HeroItemData->m_ItemGrade; };
    const auto rare = StackWhere([&](const auto& stack) { return grade(stack) > GLEnum::ItemGrade::Special; });
    const auto many = StackWhere([&](const auto& stack) { return stack.m_ItemCount > 1 && &stack != &*rare; });
    const std::string rareCell = "Item" + std::to_string(rare->m_CurSlotID),
                      manyCell = "Item" + std::to_string(many->m_CurSlotID);
    const size_t before = Holding().GetTerritoryStorageItemDataList(nullptr).size();

    Open<ItemManagePopup>([](ItemManagePopup& popup)
                          { popup.m_ActivatedTab = GLEnum::ItemManagePopupType::Decompose; });
    Tap(manyCell);
    Tap("DecomposeBtn");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::ItemNoSelectedItem));
    m_Player.Back();
    m_Player.UntilGone("ItemManagePopup");

    Open<ItemManagePopup>();
    Tap(rareCell);
    Tap("DropBtn");
    EXPECT_EQ(AnswerDialog(false), Printed(::Message::ItemDeleteConfirmMessage));
    Tap(manyCell);
    Tap("DropBtn");
    EXPECT_THAT(AnswerDialog(), HasSubstr("these " + std::to_string(many->m_ItemCount + 1) + " items"));
    EXPECT_EQ(AnswerDialog(), Printed(::Message::ItemDeleteConfirmLastMessage));
    m_Player.UntilGone("ItemManagePopup");
    EXPECT_EQ(Holding().GetTerritoryStorageItemDataList(nullptr).size(), before - 2);
}

TEST_F(ShopTest, TickedEquipmentIsBrokenTogetherAndTheManagementClosesAfterIt)
{
    const auto isPlainGear = [](const ITerritoryHeroItemData& stack)
    {
        const HeroItemData& item = *stack.m_ItemGainedData->m_HeroItemData;
        return item.m_ItemCategory == GLEnum::ItemCategory::Equipment && item.m_ItemGrade < GLEnum::ItemGrade::Unique;
    };
    const auto first = StackWhere(isPlainGear);
    const auto second = StackWhere([&](const auto& stack) { return isPlainGear(stack) && &stack != &*first; });
    const size_t before = Holding().GetTerritoryStorageItemDataList(nullptr).size();

    Open<ItemManagePopup>([](ItemManagePopup& popup)
                          { popup.m_ActivatedTab = GLEnum::ItemManagePopupType::Decompose; });
    for (const auto& stack : {first, second})
        Tap("Item" + std::to_string(stack->m_CurSlotID));
    Tap("DecomposeBtn");
    Tap("HeroItemBreakPopup/OK");
    Tap("Btn00");
    m_Player.Expect("ResultLabel", "broken");
    Tap("HeroItemBreakPopup/OK");
    m_Player.UntilGone("ItemManagePopup");
    EXPECT_EQ(Holding().GetTerritoryStorageItemDataList(nullptr).size(), before - 2);
}

TEST_F(ShopTest, WhatWasPaidForOnAnotherDeviceIsUsedWhereNothingIsSoldForMoney)
{
    Open<ShopItemListPopup>();
    EXPECT_TRUE(m_Player.Sees("NoStoreUI"));
    Server().WithLord([](const Seat& seat) { seat.lord.Purchases.Undelivered.insert(502); });
    ASK(TerritoryInfoRefresh(callBack));
    m_Player.Until("[Monthly Stipend]/Use");
    EXPECT_FALSE(m_Player.Sees("NoStoreUI"));
    const int diamonds = User().m_DiamondCount;
    Tap("[Monthly Stipend]/Use");
    EXPECT_TRUE(StepUntil([&] { return User().m_DiamondCount == diamonds + 50; }));
}
} // namespace
