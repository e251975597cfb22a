#include "Engine/Input/Input.h"
#include "LocalServer/Realm/Map.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Current.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Network/Http/Protocol/Kin.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Network/Http/Protocol/Trade.h"
#include "Project/Popup/Lands/FamilyPopup/FamilyPopup.h"
#include "Project/Popup/Lands/HoldingActions.h"
#include "Project/Popup/Lands/TerritoryListPopup/TerritoryListPopup.h"
#include "Project/Popup/Trade/AllTradePopup/AllTradePopup.h"
#include "Project/Popup/Trade/TradePostInfoPopup/TradePostInfoPopup.h"
#include "Tests/Support/SignedInTest.h"

namespace
{
class HoldingsTest : public SignedInTest
{
protected:
    static constexpr int AUTO_TRADE = 332;

    void SetUp() override { SignInAs("veteran"); }

    static TerritoryData& Town() { return *Edit(User().CurrTerritoryData()); }

    // The ID of a caravan that isn't accepted yet. It was sent by this town if `isOwn`, else to this town.
    static int64_t OpenCaravan(bool isOwn)
    {
        for (const Ptr<TradeData>& caravan : Town().GetNeighborTradeDataList())
            if (caravan->IsRunning() && (caravan->m_STerritoryID == Town().m_TerritoryID) == isOwn)
                return caravan->m_TradeID;
        throw std::runtime_error("no such caravan");
    }

    void OpenTradePost(GLEnum::TradePostInfoType tab, int64_t neighborID = -1)
    {
        Open<TradePostInfoPopup>(
            [&](TradePostInfoPopup& post)
            {
                post.m_SelectedLandData = Town().GetLandData(GLEnum::BuildingType::TradingPost);
                post.m_TargetTerritoryID = neighborID;
                post.SetActiveTab(int(tab));
            });
    }
};
} // namespace

TEST_F(HoldingsTest, ACaravanIsOnlyItsSendersToEndAndPaysOnce)
{
    ASK(TerritoryNeighborList(callBack));
    const int64_t mine = OpenCaravan(true), theirs = OpenCaravan(false);
    const auto sell = [&](int64_t id) { return ASK(QuickSaleTrade(id, callBack)).As<QuickSaleTradeCBData>(); };
    EXPECT_EQ(sell(theirs)->TradeResCode, QuickSaleTradeCBData::TRADE_FAIL_INVALIDTARGET);
    EXPECT_EQ(sell(mine)->TradeResCode, QuickSaleTradeCBData::TRADE_FAIL_INVALIDTIME);
    EXPECT_EQ(ASK(CancelTrade(theirs, callBack)).As<CancelTradeCBData>()->CancelResCode,
              CancelTradeCBData::CANCEL_FAIL_INVALIDTARGET);
    EXPECT_EQ(ASK(ImmediateTrade(mine, callBack)).As<ImmediateTradeCBData>()->TradeResCode,
              ImmediateTradeCBData::TRADE_FAIL_INVALIDTARGET);
    EXPECT_EQ(ASK(CancelTrade(mine, callBack)).As<CancelTradeCBData>()->CancelResCode, 0);
    EXPECT_FALSE(Town().GetNeighborTradeData(mine));

    const int64_t waiting = Town().m_TotalTradeGoldCount;
    const auto collect = [&](int64_t gold)
    { return ASK(CollectTradeGoldCount(gold, callBack)).As<CollectTradeGoldCountCBData>()->CollectResCode; };
    for (const int64_t wrong : {int64_t(-5), int64_t(0), waiting + 1})
        EXPECT_EQ(collect(wrong), CollectTradeGoldCountCBData::COLLECT_FAIL_INVALIDGOLD);
    EXPECT_EQ(collect(waiting), 0);
    EXPECT_EQ(collect(1), CollectTradeGoldCountCBData::COLLECT_FAIL_INVALIDGOLD);
}

TEST_F(HoldingsTest, AVillageThatWasLostIsNotManagedAnyLonger)
{
    constexpr int RICE_VILLAGE = 19;
    Samples::Find("Popup/TerritoryListPopup.Villages")->open();
    for (const char* button : {"[Rice Village]/Manage", "KingdomLandInfoPopup/Recruiting", "[Camel Train]/Recruit"})
        Tap(button);
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            const LocalServer::Place village = {seat.holding.Place.KingdomID, RICE_VILLAGE};
            GiveUp(seat, *LandAt(seat, village).holding);
        });
    Tap("ArmUnitDrillPopup/OK");
    EXPECT_EQ(AnswerDialog(), Printed(Message::InvalidTargetMessage));
    m_Player.UntilGone("MercenaryRecruitPopup");
    m_Player.UntilGone("KingdomLandInfoPopup");
    m_Player.UntilGone("[Rice Village]");
}

TEST_F(HoldingsTest, ADealCountsInTheTradeStatusOnTheNextDayOnly)
{
    ASK(TerritoryNeighborList(callBack));
    const int64_t caravan = OpenCaravan(false);
    const int64_t partner = Town().GetNeighborTradeData(caravan)->m_STerritoryID;
    ASK(ReceiveTrade(caravan, callBack));
    for (const int expected : {0, 1, 0})
    {
        ASK(TerrTradeStatusList(callBack));
        const auto status = FirstWith(Town().GetTradeStatusDataList(), &TradeStatusData::m_TerritoryID, partner);
        EXPECT_EQ(status->m_DailyTradingCount, expected);
        Skip(TimeSpan::FromDays(1));
    }
}

TEST_F(HoldingsTest, WhenMoreTownsCanTradeByNowTheOneClickTradeAsksAnew)
{
    Server().Spoil(HeaderIDs::ALL_TRADE_INFO,
                   Fault::Answer(Json::Object({{"TerritoryTotalCount", 3}, {"AllTradeCount", 1}})));
    AllTradePopup::Offer();
    Tap("AllTradePopup/OK");
    WaitAnswered(1);
    m_Player.Expect("AllTradePopup/TradeLabel", "Available 2");
    const auto trades = [this] { return Server().Requests(HeaderIDs::TERR_ALL_TRADE).size(); };
    EXPECT_EQ(trades(), 0);
    Tap("AllTradePopup/OK");
    m_Player.UntilGone("AllTradePopup");
    EXPECT_EQ(trades(), 1);
}

TEST_F(HoldingsTest, TheTradePostCanListOneNeighbourAlone)
{
    ASK(TerritoryNeighborList(callBack));
    const Ptr<NeighborLandData> neighbor = Town().GetNeighborKLandDataList().back();
    OpenTradePost(GLEnum::TradePostInfoType::TradeList, neighbor->m_TerritoryID);
    m_Player.Expect("TradeItemUI0", neighbor->m_UserNickName);
    EXPECT_FALSE(m_Player.Sees("TradeItemUI1"));
}

TEST_F(HoldingsTest, ATradeThatTheLordHasMadeOnAnotherDeviceIsRefusedAndTheListReadAgain)
{
    OpenTradePost(GLEnum::TradePostInfoType::TradeList);
    m_Player.Until("[Gongsun Yi]/Receive");
    const auto neighbor =
        FirstWith(Town().GetNeighborKLandDataList(), &NeighborLandData::m_UserNickName, std::string("Lady Mei"));
    const std::tuple<const char*, int, Json> CASES[] = {
        {"[Gongsun Yi]/Receive", HeaderIDs::RECEIVE_TRADE, Json::Object({{"TradeID", OpenCaravan(false)}})},
        {"[Lady Mei]/Send", HeaderIDs::REQUEST_TRADE, Json::Object({{"RTerritoryID", neighbor->m_TerritoryID}})}};
    for (const auto& [button, request, fields] : CASES)
    {
        Server().WithLord([&](const LocalServer::Seat& seat) { LocalServer::Rules::Play(seat, request, fields); });
        Tap(button);
        EXPECT_EQ(AnswerDialog(), Printed(Message::InvalidTargetMessage));
        WaitAnswered(1);
        EXPECT_FALSE(m_Player.Sees(button));
    }
}

TEST_F(HoldingsTest, WhoHasNoGoodsDoesNotPayToSendTheNextCaravanSooner)
{
    int64_t partner = 0;
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            for (auto& [id, caravan] : seat.realm.Caravans)
                if (caravan.FromID == seat.holding.ID)
                {
                    caravan.IsAccepted = true;
                    caravan.Term = LocalServer::Task::From(seat.now, 1800);
                    partner = caravan.ToID;
                }
        });
    OpenTradePost(GLEnum::TradePostInfoType::TradeList, partner);
    Tap("Immediate");
    EXPECT_THAT(AnswerDialog(false), testing::HasSubstr("finish the work"));
    Server().WithLord([](const LocalServer::Seat& seat)
                      { seat.holding.Stocks.at(LocalServer::Resource::TradeGoods).Count = 0; });
    ASK(TerritoryInfoRefresh(callBack));
    Tap("Immediate");
    EXPECT_EQ(AnswerDialog(), Printed(Message::LackTradeGoodsMessage));
}

TEST_F(HoldingsTest, AnOpenTradePostShowsTheProfitOfACaravanThatIsTakenInByItself)
{
    OpenTradePost(GLEnum::TradePostInfoType::TradeManage);
    const std::string before = m_Player.Read("TradeGoldLabel");
    ASK(BuyShopItem(AUTO_TRADE, -1, "", -1, callBack));
    EXPECT_TRUE(StepUntil([&] { return m_Player.Read("TradeGoldLabel") != before; }));
}

TEST_F(HoldingsTest, ACaravanChangesTheAmountToCollectUnlessThePlayerIsTypingOne)
{
    OpenTradePost(GLEnum::TradePostInfoType::TradeManage);
    Input& input = App().Single<Input>();
    const auto amountAfterCaravan = [this]
    {
        Town().m_TotalTradeGoldCount += 100;
        Town().NeighborTradeDataUpdatedCallBack.Raise();
        return m_Player.Read("Amount/Input");
    };
    m_Player.Erase("Amount/Input");
    EXPECT_EQ(amountAfterCaravan(), "");
    input.Type("4");
    App().Step();
    EXPECT_EQ(amountAfterCaravan(), "4");
    input.SetFocus(nullptr);
    EXPECT_EQ(amountAfterCaravan(), std::to_string(Town().m_TotalTradeGoldCount));
}

TEST_F(HoldingsTest, TheTradePostTellsWhatACaravanHasBroughtAlsoToWhoLookedBefore)
{
    const auto hasProfit = [this](const std::string& lord)
    {
        const std::string row = "[" + lord + "]/TradeGoldLabel";
        m_Player.ScrollTo("StatusList", row);
        return m_Player.Read(row) != "Profit  0";
    };
    OpenTradePost(GLEnum::TradePostInfoType::TradeInfo);
    EXPECT_FALSE(hasProfit("Gongsun Yi"));
    Tap("TradePostInfoPopup/Btn02");
    Tap("[Gongsun Yi]/Receive");
    Tap("[Lady Mei]/Send");
    Tap("TradePostInfoPopup/Btn03");
    m_Player.Until("TradeInfoItemUI0");
    EXPECT_TRUE(hasProfit("Gongsun Yi"));

    EXPECT_FALSE(hasProfit("Lady Mei"));
    Skip(TimeSpan::FromHours(1));
    EXPECT_TRUE(StepUntil([&] { return m_Player.Read("[Lady Mei]/TradeGoldLabel") != "Profit  0"; }))
        << "she has taken hers while he reads";
}

TEST_F(HoldingsTest, NeitherALateNorALostReplyEmptiesTheTradeStatus)
{
    const int status = HeaderIDs::TERR_TRADE_STATUS_LIST;
    Server().Spoil(status, {.reply = Json::Object({{"TradeStatusList", Json::List()}}), .isHeld = true});
    Server().Spoil(status, Fault::Drop());
    OpenTradePost(GLEnum::TradePostInfoType::TradeInfo);
    ASSERT_TRUE(Arrived(status));
    ASK(TerritoryTradeList(callBack));
    ASSERT_TRUE(Arrived(status, 2));
    ASSERT_TRUE(StepUntil([] { return PendingRequests() == 1; }));
    EXPECT_FALSE(m_Player.Sees("StatusList/EmptyMessageUI"));
    Server().Release();
    m_Player.Until("TradeInfoItemUI0");
}

TEST_F(HoldingsTest, TheSeatMovesAtThePriceThatIsShownAndNotAgainAtOnce)
{
    ASK(TerritoryList(callBack));
    const auto towns = User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory);
    const int64_t home = User().m_PrimaryTerritoryID;
    const int64_t other = towns[towns[0]->m_TerritoryID == home]->m_TerritoryID;
    const auto move = [&](int64_t id)
    { return ASK(SetPrimaryTerritory(id, callBack)).As<SetPrimaryTerritoryCBData>()->ChangeResCode; };
    const int left = User().m_DiamondCount - User().CurrPrimaryTerrDiaCount();
    EXPECT_EQ(move(other), 0);
    EXPECT_EQ(move(other), 0) << "the first reply may have been lost";
    EXPECT_EQ(move(home), SetPrimaryTerritoryCBData::CHANGE_FAIL_TIME);
    EXPECT_EQ(User().m_DiamondCount, left);
    EXPECT_EQ(User().m_PrimaryTerritoryID, other);
}

TEST_F(HoldingsTest, TheQuestionBeforeTheSeatMovesWritesThePriceAsThePurseDoes)
{
    EditUser().m_PrimaryTerrCount = 5;
    HoldingActions::MakePrimary(User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory).at(0));
    EXPECT_THAT(AnswerDialog(false), testing::HasSubstr("1,518"));
}

TEST_F(HoldingsTest, AutomaticTradeCountsInTheListForTheTownThatHasItWhereverItsLordIs)
{
    ASK(BuyShopItem(AUTO_TRADE, -1, "", -1, callBack));
    ASK(TerritoryNeighborList(callBack));
    const std::string open = m_Player.Read("Btn06_AutoTrade/CountBadge");
    const auto expectBoth = [&]
    {
        Open<TerritoryListPopup>();
        m_Player.ScrollTo("TerritoryListPopup/ListUI", "[Heron Ford]");
        m_Player.Expect("[Jade Terrace]/TradeLabel", "Trade  " + open);
        m_Player.Expect("[Heron Ford]/TradeLabel", "Trade  0");
    };
    expectBoth();
    Tap("[Heron Ford]/Visit");
    m_Player.UntilGone("TerritoryListPopup");
    expectBoth();
}

// Three of the idle heroes follow the master of their corps, and aren't available.
TEST_F(HoldingsTest, TheListCountsATownsAvailableHeroesAlikeWhereverTheirLordIs)
{
    const auto expectFour = [&]
    {
        Open<TerritoryListPopup>();
        m_Player.ScrollTo("TerritoryListPopup/ListUI", "[Heron Ford]");
        m_Player.Expect("[Jade Terrace]/HeroReadyLabel", "Available  4");
    };
    expectFour();
    Tap("[Heron Ford]/Visit");
    m_Player.UntilGone("TerritoryListPopup");
    expectFour();
}

TEST_F(HoldingsTest, WhoAttacksFromOneTownMayStillExtendTheBarrierOfAnother)
{
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            LocalServer::March& march = seat.realm.Marches.begin()->second;
            march.Type = GLEnum::KingdomActionType::Attack;
            march.To = NeighborsOf(seat).at(0)->Place;
        });
    ASK(KingdomActionList(callBack));
    ASSERT_TRUE(User().m_KingdomActionData->HasAttackScoutingAction(Town().m_TerritoryID));
    Open<TerritoryListPopup>();
    m_Player.ScrollTo("TerritoryListPopup/ListUI", "[Plum Hollow]");
    for (int panel = 0; panel < 2; ++panel)
        Tap("[Plum Hollow]/Properties");
    Tap("[Plum Hollow]/AppendUI");
    Tap("ShopItemExtensionPopup/OK");
    EXPECT_THAT(AnswerDialog(), testing::HasSubstr("purchase"));
    m_Player.UntilGone("ShopItemExtensionPopup");
}

TEST_F(HoldingsTest, WhatCameIntoATownsStorageMeanwhileIsWarnedOfBeforeItIsDeserted)
{
    ASK(TerritoryList(callBack));
    const auto towns = User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory);
    const auto land = std::ranges::find_if(towns, [](const Ptr<KingdomLandData>& town)
                                           { return !town->IsPrimaryTerritory() && town->m_ItemStorageCount == 0; });
    ASSERT_NE(land, towns.end());
    Server().WithLord([&](const LocalServer::Seat& seat)
                      { seat.realm.Holdings.at((*land)->m_TerritoryID).Items.push_back(seat.holding.Items.at(0)); });
    HoldingActions::Desert(*land);
    EXPECT_EQ(AnswerDialog(false), Printed(Message::ItemWarningStorageItem));
}

TEST_F(HoldingsTest, WhoThinksOfDesertingATownStillSeesItsFunctions)
{
    Open<TerritoryListPopup>();
    m_Player.Until("TerritoryItemUI1/Properties");
    m_Player.ScrollTo("TerritoryListPopup/ListUI", "TerritoryItemUI3");
    for (int panel = 0; panel < 2; ++panel)
        Tap("TerritoryItemUI3/Properties");
    const float place = m_Player.Find("TerritoryItemUI3")->WorldPosition().y;
    Tap("TerritoryItemUI3/Abandon");
    AnswerDialog(false);
    EXPECT_TRUE(m_Player.Sees("TerritoryItemUI3/Abandon"));
    EXPECT_EQ(m_Player.Find("TerritoryItemUI3")->WorldPosition().y, place);
}

TEST_F(HoldingsTest, AShortListOfTheFamilyIsPulledForTheNextPageAsLongAsThereIsOne)
{
    for (const int userID : {8, 9})
        Server().Spoil(HeaderIDs::FAMILY_LIST,
                       Fault::Answer(Json::Object({{"FamilyList", Json::List({Json::Object({{"UserID", userID}})})},
                                                   {"FamilyCount", 2},
                                                   {"CountPerPage", 1}})));
    Samples::Find("Popup/DiplomacyPopup.Family")->open();
    for (const char* lastRow : {"FamilyItemUI0", "FamilyItemUI1"})
    {
        m_Player.Until(lastRow);
        m_Player.Drag("FamilyItemUI0", {0, 60});
    }
    Settle();
    EXPECT_EQ(Server().Requests(HeaderIDs::FAMILY_LIST).size(), 2u);
}

TEST_F(HoldingsTest, AChangeOfTheFamilyIsReportedWhateverFollowsIt)
{
    int reports = 0;
    const Ref<FamilyPopup> popup = Open<FamilyPopup>(
        [&](FamilyPopup& family)
        {
            family.SetActiveTab(int(GLEnum::FamilyType::FamilyRegister));
            family.m_DataChangeCallBack = [&] { ++reports; };
        });
    Tap("ApproveBtn");
    AnswerDialog();
    Tap("[Tao Qian]/CancelBtn");
    AnswerDialog();
    m_Player.Until("FamilyPopup/EmptyMessageUI");
    EXPECT_EQ(User().m_CurrFamilyReqCount, 0);
    Tap("FamilyPopup/CloseBtn");
    Settle();
    EXPECT_EQ(reports, 1);
}

TEST_F(HoldingsTest, TheFamilysBuffIsShownOnceItIsKnown)
{
    Server().Spoil(HeaderIDs::FAMILY_MGR_LIST, Fault::Hold());
    Open<FamilyPopup>();
    ASSERT_TRUE(Arrived(HeaderIDs::FAMILY_MGR_LIST));
    EXPECT_EQ(m_Player.Read("BuffIncResRate"), "");
    Server().Release();
    m_Player.Expect("BuffIncResRate", "4%");
}

TEST_F(HoldingsTest, WhoHasLeftTheFamilyMeanwhileLeavesItsListToo)
{
    Open<FamilyPopup>();
    Tap("[Old Kuang]/CheckBox");
    Server().Spoil(HeaderIDs::FAMILY_DELETE, Fault::Drop());
    for (int tries = 0; tries < 2; ++tries)
    {
        Tap("FamilyPopup/FamilyDelete");
        AnswerDialog();
        AnswerDialog();
    }
    m_Player.UntilGone("[Old Kuang]");
}

TEST_F(HoldingsTest, AnAnsweredFamilyRequestMakesRoomForAnother)
{
    const auto seemsFull = [] { EditUser().m_CurrFamilyReqCount = User().CurrFamilyMaxCount(); };
    Open<FamilyPopup>([](auto& family) { family.SetActiveTab(int(GLEnum::FamilyType::FamilyRegister)); });
    seemsFull();
    Tap("FamilyPopup/FamilyReq");
    m_Player.Until("FamilyRegPopup");

    Tap("FamilyRegPopup/CloseBtn");
    m_Player.UntilGone("FamilyRegPopup");
    Server().Spoil(HeaderIDs::FAMILY_MGR_REQ_LIST,
                   Fault::Answer(Json::Object({{"ResCode", 0}, {"MyFamilyRequestCount", 99}})));
    seemsFull();
    Tap("FamilyPopup/FamilyReq");
    EXPECT_EQ(AnswerDialog(), Printed(Message::MaxReqFamilyMessage));
}

TEST_F(HoldingsTest, ARefusedFamilyRequestAsksForTheNameAgainIfAnotherMayDo)
{
    using Result = FamilyRequestCBData;
    Open<FamilyPopup>([](auto& family) { family.SetActiveTab(int(GLEnum::FamilyType::FamilyRegister)); });
    for (const auto& [code, asksAgain] : {std::pair(Result::REQ_FAIL_UNKNOW, true),
                                          {Result::REQ_FAIL_MAX, false},
                                          {Result::REQ_FAIL_ALREADY, false},
                                          {Result::REQ_FAIL_ALREADY_REQ, false}})
    {
        SCOPED_TRACE(code);
        Tap("FamilyPopup/FamilyReq");
        m_Player.Until("FamilyRegPopup/OK");
        m_Player.Type("FamilyRegPopup/InputBGSprite", "Luo Fu");
        Server().Spoil(HeaderIDs::FAMILY_REQUEST,
                       Fault::Answer(Json::Object({{"ResCode", 0}, {"RequestResCode", code}})));
        Tap("FamilyRegPopup/OK");
        AnswerDialog();
        Settle();
        ASSERT_EQ(m_Player.Sees("FamilyRegPopup"), asksAgain);
        if (!asksAgain)
            continue;
        EXPECT_EQ(m_Player.Read("FamilyRegPopup/InputBGSprite"), "Luo Fu");
        Tap("FamilyRegPopup/Cancel");
        m_Player.UntilGone("FamilyRegPopup");
    }
}

TEST_F(HoldingsTest, AMapThatDidNotComeLeavesNoTargetForTheNext)
{
    Open<TerritoryListPopup>([](TerritoryListPopup& list)
                             { list.SetActiveTab(int(GLEnum::TerritoryListType::ArmyBaseList)); });
    m_Player.Until("ArmyBaseItemUI1/Map");
    Server().Spoil(HeaderIDs::ARMY_BASE_ADDR_INFO, Fault::Drop());
    Tap("ArmyBaseItemUI1/Map");
    AnswerDialog();
    EXPECT_FALSE(User().m_ArmyBaseData->IsTargetLand());
    WaitAnswered(0.1f);
    EXPECT_FALSE(Covered());
}
