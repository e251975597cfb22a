#include "Project/Global/HoldingSwitch.h"

#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/Samples.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"
#include "Project/Scenes/MapScene.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::KingdomLandType;
using GLEnum::SceneType;
using namespace HeaderIDs;

namespace
{
class HoldingSwitchTest : public SignedInTest
{
protected:
    void SetUp() override { SignInAs("veteran"); }

    static Ptr<KingdomLandData> OtherHolding(KingdomLandType kind)
    {
        for (const Ptr<KingdomLandData>& land : User().GetUserTerrKLandList(kind))
            if (!land->IsCurrentTerritory() && !land->IsPrimaryTerritory())
                return land;
        throw std::runtime_error("he has no other");
    }

    // Expects the player to be in this holding on the screen, in the models and on the server, with nothing under way.
    void ExpectAt(int64_t territoryID)
    {
        EXPECT_TRUE(StepUntil(
            [=]
            {
                const Ref<MapScene> map = MapScene::Current();
                return map && SceneMgr().NextSceneType() == SceneType::None && !GL::Inst().IsLoading() &&
                       map->Holding() == CurrTerritory() && CurrTerritory()->m_TerritoryID == territoryID;
            }));
        EXPECT_FALSE(Covered());
        Server().WithLord([=](const LocalServer::Seat& seat) { EXPECT_EQ(seat.holding.ID, territoryID); });
    }
};

TEST_F(HoldingSwitchTest, AfterALostReplyThePlayerIsWhereTheServerHasHim)
{
    const int64_t home = User().m_PrimaryTerritoryID;
    const int64_t other = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    Server().Spoil(TERRITORY_INFO, Fault::Drop());
    HoldingSwitch::RequestSetCurrentTerritory(other);
    AnswerDialog();
    ExpectAt(other);

    // Giving up the town seems to fail, since the reply is lost. But the server has done it.
    HttpNetMgr().TerritoryList({});
    const Ptr<KingdomLandData> land = User().GetUserTerrKLandData(other);
    Server().Spoil(KINGDOM_TERR_ABANDON, Fault::Cut());
    HttpNetMgr().KingdomTerrAbandon(land->m_Kingdom.m_KingdomID, land->m_LandIndex, Reply());
    AnswerDialog();
    ExpectAt(home);
}

TEST_F(HoldingSwitchTest, WhatWasToOpenInAHoldingThatWasNotReachedDoesNotOpenInAnother)
{
    Tap("ButtonPanel/Kingdom");
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    Tap("ButtonPanel/Hero");
    Server().Spoil(SET_CURR_TERRITORY, Fault::Drop());
    Tap("[Dowager Xiao]/ActionBtn");
    AnswerDialog();
    Tap("HeroActionPopup/CloseBtn");
    Tap("ButtonPanel/Territory");
    Tap("[Heron Ford (0, 3, 8)]/Visit");
    ASSERT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    m_Player.Wait(1);
    EXPECT_FALSE(PopupMgr().HasPopup());
}

TEST_F(HoldingSwitchTest, ALateMarchCheckDoesNotPutTheFirstTownsStocksIntoTheSecond)
{
    const int64_t other = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    Server().ForgetRequests();
    Server().Spoil(KINGDOM_ACTION_CHECK, Fault::Trickle(2));
    const Answer check;
    HttpNetMgr().KingdomActionCheck(check, true);
    ASSERT_TRUE(Arrived(KINGDOM_ACTION_CHECK));
    HoldingSwitch::RequestSetCurrentTerritory(other);
    ExpectAt(other);
    const double silver = CurrTerritory()->Count(Stock::Gold);
    const size_t heroes = CurrTerritory()->GetMovableHeroDataList(true).size();
    const int64_t soldiers = CurrTerritory()->GetCorpsUnitCount();
    Server().Release();
    Await(check);
    EXPECT_NEAR(CurrTerritory()->Count(Stock::Gold), silver, 10);
    EXPECT_EQ(CurrTerritory()->GetMovableHeroDataList(true).size(), heroes);
    EXPECT_EQ(CurrTerritory()->GetCorpsUnitCount(), soldiers);
}

TEST_F(HoldingSwitchTest, ALateAccountDoesNotTakeBackANewName)
{
    constexpr int NAME = 403;
    Server().ForgetRequests();
    Server().Spoil(USER_INFO, Fault::Trickle(2));
    const Answer account;
    HttpNetMgr().UserInfoRefresh(account);
    ASSERT_TRUE(Arrived(USER_INFO));
    ASK(BuyShopItem(NAME, -1, "Wanderer", -1, callBack));
    Server().Release();
    Await(account);
    EXPECT_EQ(User().m_NickName, "Wanderer");
}

TEST_F(HoldingSwitchTest, WhatWasMovedOnAnOpenCardStaysMovedWhenTheGameLeadsElsewhere)
{
    const auto stored = [] { return CurrTerritory()->GetTerritoryStorageItemDataList(nullptr); };
    const int64_t home = User().m_CurrTerritoryID;
    const int64_t itemID = stored().at(0)->m_ItemGainedID;
    const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetMovableHeroDataList(false).at(0);
    const int slot = CurrTerritory()->GetEmptySlotID(hero.Get(), GLEnum::ItemStoreType::Inventory);
    HeroCardProfilePopup::Show(hero)->SetLeftActiveTab(HeroCardProfilePopup::LeftTab::Item);
    Settle();
    CurrTerritory()
        ->MovesOf(hero->m_HiredID)
        .TransItemPosition(*stored().at(0), GLEnum::ItemStoreType::Inventory, 1, slot);
    MarchNews::Inst().SentHome.Raise(OtherHolding(KingdomLandType::Territory)->m_TerritoryID);
    ASSERT_TRUE(StepUntil([=] { return User().m_CurrTerritoryID != home; }));
    ExpectAt(User().m_CurrTerritoryID);
    Server().WithLord(
        [=](const LocalServer::Seat& seat)
        { EXPECT_EQ(std::ranges::count(seat.OwnHero(hero->m_HiredID)->Items, itemID, &LocalServer::Item::ID), 1); });
}

TEST_F(HoldingSwitchTest, AnItemWhoseMoveFailsDoesNotKeepThePlayerWhereHeIs)
{
    const int64_t home = User().m_CurrTerritoryID, other = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    int64_t target = other;
    for (const Fault& fault :
         {Fault::Drop(),
          Fault::Answer(Json::Object({{"TransResCode", HeroItemTransferCBData::TRANSFER_FAIL_INVALIDSLOT}}))})
    {
        const Ptr<TerritoryHeroData> hero = CurrTerritory()->GetMovableHeroDataList(false).at(0);
        const auto stored = CurrTerritory()->GetTerritoryStorageItemDataList(nullptr);
        const int slot = CurrTerritory()->GetEmptySlotID(hero.Get(), GLEnum::ItemStoreType::Inventory);
        CurrTerritory()
            ->MovesOf(hero->m_HiredID)
            .TransItemPosition(*stored.at(0), GLEnum::ItemStoreType::Inventory, 1, slot);
        Server().Spoil(HERO_ITEM_TRANSFER, fault);
        HoldingSwitch::RequestSetCurrentTerritory(target);
        ExpectAt(target);
        target = home;
    }
}

TEST_F(HoldingSwitchTest, WhileTheLineIsDownEachOKAsksAgainAndFailuresAtOnceAskTogether)
{
    const int64_t other = OtherHolding(KingdomLandType::Shrine)->m_TerritoryID;
    for (int failure = 0; failure < 3; ++failure)
        Server().Spoil(TERRITORY_INFO, Fault::Drop());
    Server().Spoil(TERRITORY_LIST, Fault::Drop());
    HttpNetMgr().TerritoryList(Reply());
    HoldingSwitch::RequestSetCurrentTerritory(other);
    for (int alert = 0; alert < 3; ++alert)
    {
        ASSERT_TRUE(StepUntil([] { return PopupMgr().IsExistPopup("AlertPopup"); }));
        Settle();
        EXPECT_EQ(SceneMgr().CurrSceneType(), SceneType::TerritoryScene);
        m_Player.Back();
        Settle();
    }
    ExpectAt(other);
    EXPECT_FALSE(PopupMgr().HasPopup());
}

TEST_F(HoldingSwitchTest, AHoldingThatCannotBeShownLeadsBackThenHomeThenToTheTitle)
{
    const int64_t home = User().m_PrimaryTerritoryID;
    const int64_t town = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    const int64_t palace = OtherHolding(KingdomLandType::Shrine)->m_TerritoryID;
    Samples::Find("UI/MainUIPanel.ArmyBase")->open();
    const int64_t base = User().m_CurrTerritoryID;
    const auto goToTown = [=] { HoldingSwitch::RequestSetCurrentTerritory(town); };
    const auto goToBase = [=] { HoldingSwitch::RequestSetCurrentArmyBase(base); };
    const struct
    {
        Handler<> go;
        int ill, failures;
        int64_t target;
    } WAYS[] = {{goToTown, TERRITORY_INFO, 4, palace},
                {goToBase, ARMY_BASE_ADDR_INFO, 4, palace},
                {goToTown, TERRITORY_INFO, 5, home},
                {goToTown, TERRITORY_INFO, 6, home}};
    for (const auto& [go, ill, failures, target] : WAYS)
    {
        HoldingSwitch::RequestSetCurrentTerritory(palace);
        ExpectAt(palace);
        // The game may repeat the request for the map of the army bases before it tells of a failure.
        Server().Spoil(ill, Fault::Refuse(CommonCBData::FAIL), ill == TERRITORY_INFO ? failures : Server().ALWAYS);
        go();
        for (int alert = 0; alert < failures; ++alert)
            EXPECT_NE(AnswerDialog(), "");
        if (failures == 6)
            EXPECT_TRUE(StepUntilScene(SceneType::LoginScene));
        ExpectAt(target);
        Server().Mend();
    }
}

TEST_F(HoldingSwitchTest, IfMaintenanceBeginsOnTheWayBackNoOrderGoesToAHoldingThatIsNotShown)
{
    const int64_t town = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    Samples::Find("UI/MainUIPanel.ArmyBase")->open();
    const int64_t base = User().m_CurrTerritoryID;
    const struct
    {
        void (*go)(int64_t);
        int64_t target;
        int ill, failures;
        Fault fault;
    } WAYS[] = {{HoldingSwitch::RequestSetCurrentTerritory, town, TERRITORY_INFO, 4, Fault::Refuse(CommonCBData::FAIL)},
                {HoldingSwitch::RequestSetCurrentArmyBase, base, ARMY_BASE_INFO, 1,
                 Fault::Answer(Json::Object({{"ArmyBaseInfoResCode", 1}}))}};
    for (const auto& [go, target, ill, failures, fault] : WAYS)
    {
        HoldingSwitch::GoToPrimary();
        ExpectAt(User().m_PrimaryTerritoryID);
        Server().ForgetRequests();
        Server().Spoil(ill, fault, failures);
        go(target);
        ASSERT_TRUE(Arrived(ill));
        Server().Spoil(SET_CURR_TERRITORY, Fault::Refuse(CommonCBData::MAINTENANCE, "Back soon"));
        for (int alert = 0; alert < failures; ++alert)
            EXPECT_NE(AnswerDialog(), "Back soon");
        EXPECT_EQ(AnswerDialog(), "Back soon");
        EXPECT_TRUE(StepUntilScene(SceneType::LoginScene));
        ExpectAt(target);
    }
}

TEST_F(HoldingSwitchTest, AfterHalfAMinuteWithoutALineThePlayerGoesOnWhereHeWas)
{
    const struct
    {
        std::vector<std::string> way;
        // The player taps `wish` in vain while the server is down, and again when it is back. Then `done` must appear.
        std::string wish, done;
    } SCREENS[] = {
        {{"Land05", "MenuItem03", "[Basic]"}, "[The Black Stone]/Research", "[The Black Stone]/Cancel"},
        {{"Btn00_Quest", "[Daily]"}, "QuestItemUI2/Accept", "QuestItemUI2/Reward"},
        {{"ButtonPanel/Hero", "[Dowager Xiao]/Portrait"}, "CommentUI/BoardBtn", "[Write a Review]"},
        {{"Btn01_Mail"}, "[For a hard winter]/BGSprite", "MessageDetailPopup/Gift"},
        {{"ButtonPanel/Kingdom", "Land31", "KingdomLandInfoPopup/Scouting", "[Gu Song]/Select", "CorpsUI/OkBtn"},
         "ResUI/OkBtn",
         "Land31/ActionUI"},
    };
    for (const auto& [way, wish, done] : SCREENS)
    {
        SCOPED_TRACE(wish);
        for (const std::string& step : way)
            Tap(step);
        m_Player.Until(wish);
        ASSERT_FALSE(m_Player.Sees(done));
        Server().GoDown();
        Tap(wish);
        for (int seconds = 0; seconds < 30; seconds += 5)
        {
            m_Player.Wait(5);
            AnswerDialog();
        }
        m_Player.Until("AlertPopup/Btn00");
        Server().ComeBack();
        AnswerDialog();
        WaitAnswered(2);
        EXPECT_FALSE(m_Player.Sees("AlertPopup"));
        Tap(wish);
        m_Player.Until(done);
        PopupMgr().CloseAllPopup();
        Settle();
    }
}

TEST_F(HoldingSwitchTest, MaintenanceIsToldOnceAndARefusalLeadsHome)
{
    const int64_t home = User().m_PrimaryTerritoryID;
    const int64_t other = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    HoldingSwitch::RequestSetCurrentTerritory(other);
    ExpectAt(other);
    Server().Spoil(SET_CURR_TERRITORY, Fault::Refuse(CommonCBData::MAINTENANCE, "Back at noon"));
    HoldingSwitch::RequestSetCurrentTerritory(OtherHolding(KingdomLandType::Shrine)->m_TerritoryID);
    EXPECT_EQ(AnswerDialog(), "Back at noon");
    ExpectAt(other);

    HoldingSwitch::RequestSetCurrentTerritory(77);
    AnswerDialog();
    ExpectAt(home);
}

TEST_F(HoldingSwitchTest, IfMaintenanceBeginsOnTheWayThePlayerSignsInAgainAndSeesWhereHeIs)
{
    const int64_t home = User().m_PrimaryTerritoryID;
    const Ptr<KingdomLandData> town = OtherHolding(KingdomLandType::Territory);
    Samples::Find("UI/MainUIPanel.ArmyBase")->open();
    const int64_t base = User().m_CurrTerritoryID;
    const auto goToTown = [=] { HoldingSwitch::RequestSetCurrentTerritory(town->m_TerritoryID); };
    const auto goToBase = [=] { HoldingSwitch::RequestSetCurrentArmyBase(base); };
    const auto openMap = [=] { HoldingSwitch::RequestTerritoryKingdomMap(town); };
    const struct
    {
        Handler<> go;
        // The first reply to `lost`, if any, doesn't arrive. Then the server refuses `refused` once.
        std::optional<int> lost;
        int refused;
        int64_t target;
    } WAYS[] = {{goToTown, {}, TERRITORY_INFO, town->m_TerritoryID},
                {openMap, {}, TERRITORY_INFO, town->m_TerritoryID},
                {goToBase, {}, ARMY_BASE_INFO, base},
                {goToBase, {}, ARMY_BASE_ADDR_INFO, base},
                {goToTown, TERRITORY_INFO, USER_INFO, town->m_TerritoryID},
                {goToTown, SET_CURR_TERRITORY, USER_INFO, home}};
    for (const auto& [go, lost, refused, target] : WAYS)
    {
        HoldingSwitch::GoToPrimary();
        ExpectAt(home);
        if (lost)
            Server().Spoil(*lost, Fault::Drop());
        Server().Spoil(refused, Fault::Refuse(CommonCBData::MAINTENANCE, "Back soon"));
        go();
        if (lost)
            AnswerDialog();
        EXPECT_EQ(AnswerDialog(), "Back soon");
        EXPECT_TRUE(StepUntilScene(SceneType::LoginScene));
        ExpectAt(target);
        EXPECT_FALSE(PopupMgr().HasPopup());
    }
}

TEST_F(HoldingSwitchTest, ARefreshAtAnArmyBaseBringsNoneOfTheTownsStudies)
{
    ASSERT_GT(CurrTerritory()->GetUnderResearchingCount(), 0);
    Samples::Find("UI/MainUIPanel.ArmyBase")->open();
    const int64_t base = User().m_CurrTerritoryID;
    Server().ForgetRequests();
    HoldingSwitch::FollowServer();
    ASSERT_TRUE(Arrived(TERRITORY_INFO));
    ExpectAt(base);
    EXPECT_EQ(CurrTerritory()->GetUnderResearchingCount(), 0);

    // Go to the main town and back, as a player can do from the list of corps.
    HoldingSwitch::RequestSetCurrentTerritory(User().m_PrimaryTerritoryID);
    ExpectAt(User().m_PrimaryTerritoryID);
    HoldingSwitch::RequestSetCurrentTerritory(base);
    ExpectAt(base);
    EXPECT_EQ(CurrTerritory()->GetUnderResearchingCount(), 0);
}

TEST_F(HoldingSwitchTest, TheLeagueAndTheOtherTownsAreReadAnewToo)
{
    Server().WithLord([](const LocalServer::Seat& seat)
                      { GuildOf(seat)->Stock[GLEnum::GuildResourceType::Diamond] = 300; });
    Samples::Find("Popup/GuildManagerPopup.Manager")->open();
    Server().Spoil(GUILD_CHANGE_NAME, Fault::Drop());
    HttpNetMgr().GuildChangeName("Oath", Reply());
    AnswerDialog();
    EXPECT_TRUE(StepUntil([] { return Guilds().MyGuild()->m_GuildName == "Oath"; }));
    m_Player.Expect("GuildManagerPopup/Property0", "Oath");
    m_Player.Back();

    const Ptr<KingdomLandData> town = OtherHolding(KingdomLandType::Territory);
    const int barrier = DM::Inst().GetShopItemData(GLEnum::ShopItemType::TerritoryProtection)->m_ID;
    Server().Spoil(SHOPITEM_BUY, Fault::Drop());
    HttpNetMgr().BuyShopItem(barrier, town->m_TerritoryID, "", -1, Reply());
    AnswerDialog();
    const auto isProtected = [&]
    { return User().GetUserTerrKLandData(town->m_TerritoryID)->m_LandState == GLEnum::KingdomLandState::Abnormal; };
    EXPECT_TRUE(StepUntil(isProtected));
}

TEST_F(HoldingSwitchTest, TheLordAndHisQuestsAreReadAnewToo)
{
    const int64_t town = OtherHolding(KingdomLandType::Territory)->m_TerritoryID;
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.Settlement = seat.now; });
    Server().Spoil(SET_PRIM_TERRITORY, Fault::Drop());
    HttpNetMgr().SetPrimaryTerritory(town, Reply());
    AnswerDialog();
    EXPECT_TRUE(StepUntil([=] { return User().m_PrimaryTerritoryID == town; }));
    EXPECT_GT(User().SettlementActionRemainingSeconds(), 0);

    Open<QuestListPopup>();
    m_Player.Until("QuestItemUI0/Reward");
    const std::string quest = m_Player.Read("QuestItemUI0/TitleLabel");
    Server().Spoil(QUEST_PROG_END, Fault::Drop());
    Tap("QuestItemUI0/Reward");
    AnswerDialog();
    m_Player.UntilGone("[" + quest + "]/Reward");
}

TEST_F(HoldingSwitchTest, WhoIsLedElsewhereKnowsThatHeHasLeftTheLeague)
{
    Samples::Find("UI/MainUIPanel.ArmyBase")->open();
    Server().Spoil(GUILD_LEAVE, Fault::Drop());
    HttpNetMgr().GuildLeave(Reply());
    AnswerDialog();
    ExpectAt(User().m_PrimaryTerritoryID);
    EXPECT_TRUE(StepUntil([] { return !Guilds().HasJoinedGuild(); }));
}

TEST_F(HoldingSwitchTest, AnOpenQuestionKeepsNobodyInABaseThatIsNoLongerHis)
{
    Samples::Find("UI/MainUIPanel.ArmyBase")->open();
    Open<GuildListPopup>();
    for (const char* button : {"[Manage]", "[My Membership]/OpenBtn", "[Leave]"})
        Tap(button);
    m_Player.Until("AlertPopup/Btn01");
    Server().WithLord([](const LocalServer::Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    ExpectAt(User().m_PrimaryTerritoryID);
}

TEST_F(HoldingSwitchTest, WhatIsReadAfterAFailureBreaksOffNoStoryAndBringsNobodyBackFromTheTitle)
{
    for (const auto& [next, late] :
         {std::pair(SceneType::VisualNovelScene, TERRITORY_INFO), {SceneType::LoginScene, USER_INFO}})
    {
        Server().ForgetRequests();
        Server().Spoil(late, Fault::Hold());
        HoldingSwitch::FollowServer();
        ASSERT_TRUE(Arrived(late));
        Stories().SetCurrVisualNovel(3, nullptr, SceneType::TerritoryScene);
        // The button "Change Server" takes these two steps.
        Config().ServerID.Set(ConfigData::SERVER_ID_NONE);
        SceneMgr().Reload(next);
        EXPECT_TRUE(StepUntilScene(next));
        Server().Release();
        WaitAnswered(1);
        EXPECT_EQ(SceneMgr().CurrSceneType(), next);
        Restart();
        SignInAs("veteran");
    }
}

TEST_F(HoldingSwitchTest, TheOpenScreensShowWhatAFailedExchangeHasDone)
{
    Samples::Find("Popup/LaboratoryInfoPopup.Basic")->open();
    Server().Spoil(START_RESEARCH, Fault::Drop());
    Tap("[The Black Stone]/Research");
    AnswerDialog();
    m_Player.Until("[The Black Stone]/Cancel");
    EXPECT_FALSE(Covered());
}

TEST_F(HoldingSwitchTest, ABuildingsMenuFollowsItsWorkAndItsPopupGoesWithIt)
{
    Tap("Land10");
    Server().Spoil(START_CONST, Fault::Drop());
    Tap("BuildItem");
    AnswerDialog();
    m_Player.Expect("BuildItem", "Finish");
    m_Player.Back();

    Samples::Find("Popup/BarracksInfoPopup")->open();
    Tap("BarracksInfoPopup/Btn00");
    Server().Spoil(DESTROY_CONST, Fault::Drop());
    Tap("BarracksInfoPopup/Destroy");
    for (int dialog = 0; dialog < 3; ++dialog)
        AnswerDialog();
    m_Player.UntilGone("BarracksInfoPopup");
}

TEST_F(HoldingSwitchTest, TheTradePostShowsWhatIsLeftAndKeepsWhatWasChosen)
{
    Samples::Find("Popup/TradePostInfoPopup")->open();
    Server().WithLord([](const LocalServer::Seat& seat) { seat.lord.TradeGold = 500; });
    HoldingSwitch::FollowServer();
    m_Player.Expect("ManageTab/TradeGoldLabel", "500");
    m_Player.Until("ManageTab/Input");
    m_Player.Type("ManageTab/Input", "7\n");
    Server().Spoil(COLLECT_TRADE_GOLD_COUNT, Fault::Refuse(CommonCBData::FAIL));
    Tap("ManageTab/Collect");
    AnswerDialog();
    WaitAnswered(1);
    EXPECT_EQ(m_Player.Read("ManageTab/Input"), "7");
    Server().Spoil(COLLECT_TRADE_GOLD_COUNT, Fault::Drop());
    Tap("ManageTab/Collect");
    AnswerDialog();
    m_Player.Expect("ManageTab/TradeGoldLabel", "493");
}

TEST_F(HoldingSwitchTest, SoldiersAreCountedOnceIfTheRepliesAboutTheirDrillAreLost)
{
    constexpr int SHIELD_BEARER = 103;
    Server().Spoil(TERRITORY_ARMUNIT_INFO, {.isHeld = true, .sentShare = 0});
    Server().Spoil(TERRITORY_ARMUNIT_INFO, Fault::Drop());
    Skip(TimeSpan::FromHours(3));
    // The check of the marches brings them first.
    const int64_t before = CurrTerritory()->GetArmUnitCount(SHIELD_BEARER);
    ASSERT_TRUE(StepUntil([=] { return CurrTerritory()->GetArmUnitCount(SHIELD_BEARER) > before; }));
    // Let the game ask all its other questions, since their replies would correct the number.
    App().StepFor(10);
    Server().Release();
    WaitAnswered(8);
    const int64_t shown = CurrTerritory()->GetArmUnitCount(SHIELD_BEARER);
    Server().WithLord([=](const LocalServer::Seat& seat) { EXPECT_EQ(shown, seat.holding.Units.at(SHIELD_BEARER)); });
}

TEST_F(HoldingSwitchTest, SoldiersComeEvenIfTheServerIsLateAndTheFirstReplyAboutTheirDrillIsLost)
{
    constexpr int SHIELD_BEARER = 103;
    Server().WithLord(
        [=](const LocalServer::Seat& seat)
        { seat.holding.Drills.at(SHIELD_BEARER).Work = LocalServer::Task::From(seat.now, 3 * 3600 + 30); });
    Server().Spoil(TERRITORY_ARMUNIT_INFO, Fault::Drop());
    Skip(TimeSpan::FromHours(3));
    WaitAnswered(60);
    const int64_t shown = CurrTerritory()->GetArmUnitCount(SHIELD_BEARER);
    Server().WithLord([=](const LocalServer::Seat& seat) { EXPECT_EQ(shown, seat.holding.Units.at(SHIELD_BEARER)); });
}
} // namespace
