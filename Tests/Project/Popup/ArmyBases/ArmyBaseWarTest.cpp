#include "Engine/Interface/Spline.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/Army/MilitaryPopup/MilitaryPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseInfoPopup/ArmyBaseInfoPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseLordSelectPopup/ArmyBaseLordSelectPopup.h"
#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Shop/BuyItemManager.h"
#include "Project/Scenes/MapScene.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::SceneType;
using LocalServer::Seat;
using testing::HasSubstr;

namespace
{
constexpr int CAPITAL = 1, RIVALS_STRONGHOLD = 2, MATES_LAND = 6, WILD_LAND = 7, FAR_MATES_LAND = 10, FAR_LAND = 16;

class ArmyBaseWarTest : public SignedInTest
{
protected:
    static Ptr<ArmyBaseLandData> Base(int landID)
    {
        const ArmyBaseData& map = *User().m_ArmyBaseData;
        return map.GetArmyBaseData(map.CurrBaseWorldID(), landID);
    }
    static LocalServer::Holding& Held(const Seat& seat, int landID)
    {
        return *LandAt(seat, {LocalServer::BasesOf(0), landID}).holding;
    }

    void ShowMap(int worldID = 0)
    {
        MapScene::Current()->GoToArmyBases(worldID);
        Settle();
        ASSERT_TRUE(StepUntilScene(SceneType::ArmyBaseScene));
    }

    void Visit(int landID)
    {
        OpenLand(landID);
        Tap("BaseSelect");
        m_Player.UntilGone("ArmyBaseLandInfoPopup");
        Settle();
        ASSERT_TRUE(Base(landID)->IsCurrentTerritory());
    }

    // Signs in with corps that can carry the food for their way to a base.
    void SignInWithCarts()
    {
        SignInAs("veteran");
        Server().WithLord(
            [](const Seat& seat)
            {
                for (auto& [id, hero] : seat.holding.Heroes)
                    if (seat.holding.CorpsOf(id))
                        hero.Units = {{702, 20}};
            });
        ASK(TerritoryInfo(callBack));
    }

    void StandInTheCapital()
    {
        SignInAs("veteran");
        ShowMap();
        Visit(CAPITAL);
    }

    void StandInAMatesBase()
    {
        SignInAs("veteran");
        Server().WithLord(
            [](const Seat& seat)
            {
                const LocalServer::Holding& own = Held(seat, CAPITAL);
                for (LocalServer::Hero* hero : HeroesAt(seat, LocalServer::PostKind::Base, own.ID))
                    if (hero->ID != own.GovernorID && seat.OwnHero(hero->ID))
                        hero->Post.Target = Held(seat, MATES_LAND).ID;
            });
        ShowMap();
        Visit(MATES_LAND);
    }

    // The player is in a guild mate's base, but no longer has heroes in any army base.
    void StandAloneInAMatesBase()
    {
        StandInAMatesBase();
        Server().WithLord(
            [](const Seat& seat)
            {
                PutInCommand(seat, Held(seat, CAPITAL), Held(seat, MATES_LAND).GovernorID);
                for (const int land : {CAPITAL, MATES_LAND})
                    for (LocalServer::Hero* hero : HeroesAt(seat, LocalServer::PostKind::Base, Held(seat, land).ID))
                        if (seat.OwnHero(hero->ID))
                            hero->Post = {};
            });
    }

    void ExpectSentHomeOnceExpelled()
    {
        Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
        EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
        EXPECT_TRUE(CurrTerritory()->IsPrimaryTerritory());
    }

    static Ref<ArmyBaseLandInfoPopup> OpenLand(int landID)
    {
        return Open<ArmyBaseLandInfoPopup>([=](auto& popup) { popup.m_ArmyBaseLandData = Base(landID); });
    }

    std::string ButtonsAt(int landID)
    {
        const Ref<ArmyBaseLandInfoPopup> popup = OpenLand(landID);
        std::string captions = m_Player.Sees("ManageUI") ? "Decrees " : "";
        for (const Ref<SceneObject>& button : m_Player.Find("ActionButtons")->Children())
            if (button->Name() != "ButtonSrc")
                captions += m_Player.Read("ActionButtons/" + button->Name()) + " ";
        popup->ClosePopup();
        Settle();
        return captions;
    }

    std::string WhyNoAttackOn(int landID)
    {
        const Ref<ArmyBaseLandInfoPopup> popup = OpenLand(landID);
        Tap("BaseAttack");
        const std::string reason = AnswerDialog();
        popup->ClosePopup();
        Settle();
        return reason;
    }

    void Send(int landID, const char* action, const std::string& commander)
    {
        OpenLand(landID);
        for (const std::string& path :
             std::vector<std::string>{action, "[" + commander + "]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"})
            Tap(path);
    }
};

TEST_F(ArmyBaseWarTest, TheHoldersOfficeIsShownAsItWasTyped)
{
    SignInAs("veteran");
    Server().WithLord([](const Seat& seat) { Find(GuildOf(seat)->Members, seat.lord.ID)->Office = "[b]{0} %s"; });
    ShowMap();
    OpenLand(CAPITAL);
    m_Player.Expect("ArmyBaseLandInfoPopup/Repute", "[b]{0} %s");
    ASK(WorldKingdomList(0, 1, 0, callBack));
    Open<ArmyBaseInfoPopup>([](ArmyBaseInfoPopup& popup) { popup.m_WorldData = User().CurrWorldData(); });
    m_Player.Expect("ArmyBaseInfoPopup/Position", "[b]{0} %s");
}

TEST_F(ArmyBaseWarTest, ALegionNeedsNoMoreRoomInTheTownWhereItIsAtHome)
{
    StandInTheCapital();
    for (const Ptr<KingdomLandData>& town : User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory))
        if (town->TerritoryName() == "Heron Ford")
            Open<KingdomActionPopup>(
                [=](KingdomActionPopup& popup)
                {
                    popup.m_SelectedLandData = town;
                    popup.m_SelectedActionType = GLEnum::KingdomActionType::Moving;
                });
    for (const char* path : {"[Commander Dou]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"})
        Tap(path);
    m_Player.UntilGone("KingdomActionPopup");
}

TEST_F(ArmyBaseWarTest, AGiftThatFindsTheMainTownsStorageFullSaysSo)
{
    constexpr int SWORD = 1010;
    StandInTheCapital();
    Server().WithLord(
        [](const Seat& seat)
        {
            const Seat home = AtHome(seat, seat.lord);
            GrantItem(home, SWORD, WarehouseLimit(home));
            seat.realm.Mailboxes.erase(seat.lord.ID);
            SendMail(seat, seat.lord.ID,
                     {.Title = {0, "Sword"}, .Gifts = {{LocalServer::Resource::HeroItem, 1, SWORD}}});
        });
    MessageListPopup::ShowInbox();
    Tap("[Sword]/Gift");
    EXPECT_EQ(AnswerDialog(), Printed(Message::ItemTransFailStorageFull));
}

TEST_F(ArmyBaseWarTest, ABaseOffersWhatCanBeDoneFromWhereThePlayerStands)
{
    SignInAs("veteran");
    ShowMap(1);
    EXPECT_THAT(WhyNoAttackOn(WILD_LAND), HasSubstr("same region"));
    ShowMap();
    EXPECT_EQ(ButtonsAt(CAPITAL), "Visit Deliver Move Retreat ");
    EXPECT_EQ(ButtonsAt(FAR_MATES_LAND), "Deliver Move ");
    EXPECT_EQ(ButtonsAt(FAR_LAND), "Attack Recon ");
    EXPECT_EQ(ButtonsAt(RIVALS_STRONGHOLD), "Attack ");
    EXPECT_THAT(WhyNoAttackOn(RIVALS_STRONGHOLD), HasSubstr("from a town"));

    Visit(CAPITAL);
    EXPECT_EQ(ButtonsAt(CAPITAL), "Decrees Lord Retreat ");
    EXPECT_EQ(ButtonsAt(MATES_LAND), "Deliver Move ");
    EXPECT_EQ(ButtonsAt(RIVALS_STRONGHOLD), "Attack Recon ");
    EXPECT_EQ(ButtonsAt(FAR_MATES_LAND), "");
    EXPECT_EQ(ButtonsAt(FAR_LAND), "");
}

TEST_F(ArmyBaseWarTest, ABoostForTheTradePostOfTheMainTownIsSoldInABaseToo)
{
    constexpr int MORE_GOODS = 325;
    StandInTheCapital();
    BuyItemManager::RequestBuyItem(DM::Inst().GetShopItemData(MORE_GOODS), CurrTerritory());
    AnswerDialog();
    m_Player.Expect("MainEffectPanel", "purchase has been successfully done");
}

TEST_F(ArmyBaseWarTest, AVisitFromTheMapOfAnotherRegionLeadsToTheBasesOwn)
{
    SignInAs("veteran");
    ShowMap();
    const Ptr<ArmyBaseLandData> capital = Base(CAPITAL);
    ShowMap(1);
    // From the list of marches, the player can open this popup for a base that isn't on the current map.
    Open<ArmyBaseLandInfoPopup>([=](auto& popup) { popup.m_ArmyBaseLandData = capital; });
    Tap("BaseSelect");
    m_Player.Expect("Land00/NameLabel", "Jade Springs");
    EXPECT_TRUE(capital->IsCurrentTerritory());
}

TEST_F(ArmyBaseWarTest, ALordWithoutAGuildIsToldWhyHeCannotAttack)
{
    SignInAs("settled");
    ShowMap();
    EXPECT_THAT(WhyNoAttackOn(WILD_LAND), HasSubstr("in a league"));
}

TEST_F(ArmyBaseWarTest, ClientAndServerAgreeOnEachCorpsWayFromATownAndFromABase)
{
    const auto compare = [this](size_t corpsCount)
    {
        const auto masters = CurrTerritory()->GetTerritoryCorpsCommanderDataList(false);
        ASSERT_EQ(masters.size(), corpsCount);
        for (const Ptr<TerritoryHeroData>& master : masters)
        {
            KingdomActionReqData march;
            march.m_TargetLandData = Base(WILD_LAND);
            march.SetStartTerritory(CurrTerritory());
            for (const int64_t id : CurrTerritory()->GetHeroCorpsData(master->m_HiredID)->CorpsHiredIDList())
                march.RegisterCorpsHero(CurrTerritory()->GetHeroData(id));
            Server().WithLord(
                [&](const Seat& seat)
                {
                    std::vector<LocalServer::Hero*> heroes;
                    for (const int64_t id : march.HeroHiredIDList())
                        heroes.push_back(seat.OwnHero(id));
                    const auto journey =
                        JourneyOf(seat, heroes, LocalServer::Place{LocalServer::BasesOf(0), WILD_LAND});
                    EXPECT_EQ(march.ActionReqSeconds(), journey.seconds);
                    EXPECT_EQ(march.ActionReqFood(), journey.food);
                    EXPECT_LE(march.GetCorpsConvoyPoint(), journey.capacity);
                });
        }
    };
    SignInAs("veteran");
    ShowMap();
    compare(1);
    Visit(CAPITAL);
    compare(3);
}

TEST_F(ArmyBaseWarTest, ACorpsGoesToABaseOnlyWhenAllAreThereAndWhoComesHomeJoinsIt)
{
    SignInWithCarts();
    SendOnTotalPatrol(701);
    ShowMap();
    Send(MATES_LAND, "BaseMoving", "Han Tie-qi");
    EXPECT_THAT(AnswerDialog(), HasSubstr("elsewhere"));

    // The hero who was missing comes home while the popup is open.
    for (int leg = 0; leg < 2; ++leg)
    {
        Skip(TimeSpan::FromMinutes(5));
        WaitAnswered(2);
    }
    Tap("ResUI/OkBtn");
    EXPECT_THAT(AnswerDialog(false), HasSubstr("(540/1000)"));
}

TEST_F(ArmyBaseWarTest, NobodyIsOfferedForARaidWhileHeStandsInABase)
{
    StandInTheCapital();
    Open<HeroSelectPopup>();
    m_Player.Until("HeroItemUI1/UnableBtn");
    EXPECT_FALSE(m_Player.Sees("HeroSelectPopup/SelectBtn"));
}

TEST_F(ArmyBaseWarTest, FromATownThePlayerIsWarnedOfTheRoadFirst)
{
    SignInWithCarts();
    ShowMap();
    Send(MATES_LAND, "BaseMoving", "Han Tie-qi");
    EXPECT_THAT(AnswerDialog(false), HasSubstr("(540/1000)"));
    EXPECT_TRUE(Server().Requests(HeaderIDs::ARMY_BASE_ACTION_START).empty());
    Tap("ResUI/OkBtn");
    AnswerDialog();
    m_Player.UntilGone("ArmyBaseLandInfoPopup");

    // In a guild mate's base, the player commands only his own corps. His marches can't take resources along.
    Skip(TimeSpan::FromHours(5));
    WaitAnswered(3);
    Visit(MATES_LAND);
    EXPECT_EQ(CurrTerritory()->GetArmyBaseCorpsCount(), 1);
    EXPECT_TRUE(CurrTerritory()->CheckHiringHeroLineCountCount()) << "his town has room for champions";
    ASK(KingdomActionCheck(callBack, true));
    EXPECT_TRUE(CurrTerritory()->GetArmUnitTypeList().empty()) << "the soldiers are his host's";
    // A reward that the lord gets in an army base goes to his main town. At first the client adds it to the base. Then
    // the server corrects that.
    const double food = CurrTerritory()->Count(Stock::Food);
    EditUser().ExtractCommonRewardData({MakePtr<CommonRewardBase>(GLEnum::QuestRewardType::Food, 5000)});
    EXPECT_GT(CurrTerritory()->Count(Stock::Food), food + 4000);
    Server().WithLord([](const Seat& seat) { Grant(seat, LocalServer::Reward{GLEnum::QuestRewardType::Food, 5000}); });
    EXPECT_TRUE(StepUntil([&] { return CurrTerritory()->Count(Stock::Food) < food + 1000; }));
    EXPECT_EQ(ButtonsAt(MATES_LAND), "Retreat ");
    OpenLand(CAPITAL);
    for (const char* path : {"BaseConvoy", "[Han Tie-qi]/Select", "CorpsUI/OkBtn"})
        Tap(path);
    EXPECT_TRUE(m_Player.Sees("ResUI/OkBtn"));
    EXPECT_FALSE(m_Player.Sees("ResUI/ResBtn"));
    Tap("KingdomActionPopup/CloseBtn");
    Tap("ArmyBaseLandInfoPopup/CloseBtn");
    Settle();
    OpenLand(MATES_LAND);
    Tap("BaseAbandon");
    AnswerDialog();
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(ArmyBaseWarTest, TheReportOfADeliveryNamesAMatesBase)
{
    StandInTheCapital();
    Send(MATES_LAND, "BaseConvoy", "Liang Cang");
    m_Player.UntilGone("ArmyBaseLandInfoPopup");
    Skip(TimeSpan::FromHours(3));
    MessageListPopup::ShowInbox();
    m_Player.Expect("MessageListPopup", "Delivery to North Road");
}

TEST_F(ArmyBaseWarTest, TheArmyPopupFollowsAVisitOnTheMap)
{
    SignInAs("veteran");
    ShowMap();
    Open<MilitaryPopup>([](auto& popup) { popup.SetActiveTab(int(GLEnum::MilitaryType::CorpsDetail)); });
    m_Player.Until("[Han Tie-qi]");
    Visit(CAPITAL);
    m_Player.Until("[Commander Dou]");
    EXPECT_FALSE(m_Player.Sees("[Han Tie-qi]"));
}

TEST_F(ArmyBaseWarTest, ATargetThatHasChangedHandsIsReadAgainAndBothPopupsClose)
{
    StandInTheCapital();
    Server().WithLord([](const Seat& seat) { GiveUp(seat, Held(seat, MATES_LAND)); });
    Send(MATES_LAND, "BaseConvoy", "Liang Cang");
    EXPECT_THAT(AnswerDialog(), HasSubstr("cannot deliver"));
    m_Player.UntilGone("ArmyBaseLandInfoPopup");
    EXPECT_FALSE(Base(MATES_LAND)->IsGuild());
}

TEST_F(ArmyBaseWarTest, WhoFallsInABaseIsHealedThereAndSetsOutAgain)
{
    constexpr int LIANG = 506;
    SignInAs("veteran");
    Server().WithLord(
        [](const Seat& seat)
        {
            for (LocalServer::Hero* hero : HeroesAt(seat, LocalServer::PostKind::Base, Held(seat, CAPITAL).ID))
                hero->HitPoints *= hero->HeroID != LIANG;
            seat.lord.Purse[LocalServer::Resource::VIPPoint] = 0;
        });
    EditUser().m_VIPPoint = 0;
    ShowMap();
    Visit(CAPITAL);
    Tap("Btn00_InjuredHero");
    m_Player.Expect("HealingItemUI0/NameLabel", "Liang Cang");
    EXPECT_FALSE(m_Player.Sees("LinesLabel")) << "the base has none of its own";
    Tap("HealingBtn");
    m_Player.Until("HealingItemUI0/Immediate");
    const Ptr<TerritoryHeroData> healed = CurrTerritory()->GetHeroDataByHeroID(LIANG);
    Server().WithLord([&](const Seat& seat)
                      { EXPECT_EQ(seat.OwnHero(healed->m_HiredID)->HitPoints, healed->m_HitPoint); });
    Tap("HeroHealingPopup/CloseBtn");
    m_Player.UntilGone("HeroHealingPopup");
    Send(WILD_LAND, "BaseScouting", "Liang Cang");
    m_Player.UntilGone("ArmyBaseLandInfoPopup");
}

TEST_F(ArmyBaseWarTest, TheTotalPatrolSetsOutOnlyFromATown)
{
    SignInAs("veteran");
    const auto isOffered = [&]
    {
        const Ref<HeroActionPopup> popup = Open<HeroActionPopup>();
        m_Player.Until("HeroItemUI0");
        const bool isSeen = m_Player.Sees("AllExploreBtn");
        popup->ClosePopup();
        Settle();
        return isSeen;
    };
    EXPECT_TRUE(isOffered());
    ShowMap();
    Visit(CAPITAL);
    EXPECT_FALSE(isOffered());
}

TEST_F(ArmyBaseWarTest, ACorpsThatIsBackFromATownCountsInItsBaseAgain)
{
    StandInTheCapital();
    const auto convoy = MakePtr<KingdomActionReqData>();
    convoy->m_ActionType = GLEnum::KingdomActionType::Convoy;
    convoy->m_TargetLandData = User().GetUserTerrKLandData(User().m_PrimaryTerritoryID);
    convoy->SetStartTerritory(CurrTerritory());
    convoy->SetCorpsHeroes({CurrTerritory()->GetHeroDataByHeroID(506)});
    ASK(KingdomActionStart(convoy, callBack));
    ASK(ArmyBaseAddrInfo(0, -1, callBack));
    EXPECT_EQ(Base(CAPITAL)->m_CorpsCount, 2);
    for (int leg = 0; leg < 2; ++leg)
    {
        Skip(TimeSpan::FromHours(2));
        WaitAnswered(2);
    }
    EXPECT_EQ(Base(CAPITAL)->m_CorpsCount, 3);
}

TEST_F(ArmyBaseWarTest, AVictoryThatTheServerTellsEarlyShowsInTheOpenPopup)
{
    StandInTheCapital();
    Send(WILD_LAND, "BaseAttack", "Commander Dou");
    m_Player.UntilGone("ArmyBaseLandInfoPopup");
    OpenLand(WILD_LAND);
    Server().WithLord([](const Seat& seat) { seat.realm.Marches.rbegin()->second.Leg.Seconds = 1; });
    m_Player.Expect("ArmyBaseLandInfoPopup/Guild", "Jade Banner");
    m_Player.Until("BaseSelect");
}

TEST_F(ArmyBaseWarTest, AnArmyTravelsAlongItsRouteAsTheServersClockGoes)
{
    StandInTheCapital();
    Send(WILD_LAND, "BaseAttack", "Commander Dou");
    m_Player.UntilGone("ArmyBaseLandInfoPopup");
    double seconds = 0;
    Server().WithLord([&](const Seat& seat) { seconds = double(seat.realm.Marches.rbegin()->second.Leg.Seconds); });
    const Spline route = m_Player.Find("Route/1-7")->Get<SplineLine>()->GetSpline();
    for (const float share : {0.f, 0.25f, 0.5f, 0.75f})
    {
        WaitAnswered(0.5);
        EXPECT_LT((m_Player.Find("AttackUI/ActionUnit")->Position() - route.At(share)).Length(), 2) << share;
        Skip(TimeSpan::FromSeconds(seconds / 4));
    }
    m_Player.UntilGone("Marches/AttackUI");
}

TEST_F(ArmyBaseWarTest, WhoHasLostHisGuildIsSentHomeFromItsBase)
{
    StandInTheCapital();
    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), seat.lord.ID); });
    Send(WILD_LAND, "BaseScouting", "Liang Cang");
    EXPECT_THAT(AnswerDialog(), HasSubstr("in a league"));
    m_Player.Until("AlertPopup");
    Tap("AlertPopup/Btn00");
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(ArmyBaseWarTest, WhoLeavesHisGuildInItsBaseIsToldBeforeHeGoesHome)
{
    StandInTheCapital();
    Open<GuildListPopup>();
    for (const char* button : {"[Manage]", "[My Membership]/OpenBtn", "[Leave]"})
        Tap(button);
    AnswerDialog();
    m_Player.Until("AlertPopup/Btn00");
    WaitAnswered(5);
    EXPECT_EQ(AnswerDialog(), "You have left the league.");
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(ArmyBaseWarTest, TheMapFollowsWhoeverLeavesOrJoinsAGuildBeforeIt)
{
    SignInAs("veteran");
    ShowMap();
    ASK(GuildMemberMgrList(0, callBack));
    ASK(GuildForceLeave(Base(FAR_MATES_LAND)->m_UserID, callBack));
    WaitAnswered(1);
    EXPECT_FALSE(Base(FAR_MATES_LAND)->IsGuild()) << "an expelled mate's";

    ASK(GuildLeave(callBack));
    WaitAnswered(1);
    EXPECT_FALSE(m_Player.Sees("Land00/GuildUI"));
    EXPECT_EQ(ButtonsAt(CAPITAL), "Attack ");

    Server().WithLord([](const Seat& seat)
                      { JoinGuild(seat, *GuildOf(seat, Held(seat, MATES_LAND).OwnerID), seat.lord.ID); });
    ASK(MyGuildInfo(callBack));
    WaitAnswered(1);
    EXPECT_GT(Base(MATES_LAND)->m_FoodCount, 0) << "which others aren't told";
}

TEST_F(ArmyBaseWarTest, WhoIsExpelledIsSentHomeFromTheBaseThatHeCommands)
{
    StandInTheCapital();
    ExpectSentHomeOnceExpelled();
}

TEST_F(ArmyBaseWarTest, WhoIsExpelledIsSentHomeFromTheBaseOfAMateAlsoOnAPoorLine)
{
    StandInAMatesBase();
    Server().Spoil(HeaderIDs::KINGDOM_ACTION_CHECK, Fault::Drop());
    ExpectSentHomeOnceExpelled();
}

TEST_F(ArmyBaseWarTest, WhoIsExpelledWhileNoSignalReachesHimIsSentHomeByTheNextCheckOfHisMarches)
{
    StandInAMatesBase();
    ChattingMgr().SetIsLoggedInToChatServer(false);
    WaitAnswered(2);
    Skip(TimeSpan::FromMinutes(11));
    ExpectSentHomeOnceExpelled();
}

TEST_F(ArmyBaseWarTest, WhoIsExpelledIsSentHomeFromABaseThatHisHeroesHaveLeft)
{
    StandAloneInAMatesBase();
    ExpectSentHomeOnceExpelled();
}

TEST_F(ArmyBaseWarTest, AGuestIsSentHomeFromABaseThatFallsWhileHisHeroesAreOut)
{
    StandAloneInAMatesBase();
    Server().WithLord([](const Seat& seat) { GiveUp(seat, Held(seat, MATES_LAND)); });
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(ArmyBaseWarTest, WhoIsExpelledInAMatesBaseStaysInHisTownWhenHeIsLetInAgain)
{
    StandInAMatesBase();
    ExpectSentHomeOnceExpelled();
    Server().WithLord([](const Seat& seat)
                      { JoinGuild(seat, *GuildOf(seat, Held(seat, MATES_LAND).OwnerID), seat.lord.ID); });
    EditMarches().CheckAll();
    WaitAnswered(1);
    EXPECT_GT(CurrTerritory()->Count(Stock::Wood), 0) << "the base's";
}

TEST_F(ArmyBaseWarTest, WhoIsExpelledInAMatesBaseStaysInHisTownWhenHeMakesAnotherHisMainOne)
{
    StandInAMatesBase();
    ExpectSentHomeOnceExpelled();
    const auto towns = User().GetUserTerrKLandList(GLEnum::KingdomLandType::Territory);
    ASK(SetPrimaryTerritory(towns.back()->m_TerritoryID, callBack));
    EXPECT_FALSE(CurrTerritory()->IsPrimaryTerritory());
    Server().WithLord([](const Seat& seat) { EXPECT_EQ(seat.holding.ID, CurrTerritory()->m_TerritoryID); });
}

TEST_F(ArmyBaseWarTest, AGuestStaysInABaseWhoseCommanderChanges)
{
    StandInAMatesBase();
    const int64_t before = CurrTerritory()->m_LordHeroHiredID;
    Server().WithLord(
        [](const Seat& seat)
        {
            LocalServer::Holding& base = Held(seat, MATES_LAND);
            for (const auto& [id, hero] : seat.realm.HomeOf(base.GovernorID)->Heroes)
                if (id != base.GovernorID)
                    return PutInCommand(seat, base, id);
        });
    EditMarches().CheckAll();
    EXPECT_TRUE(StepUntil([=] { return CurrTerritory()->m_LordHeroHiredID != before; }));
    WaitAnswered(1);
    EXPECT_TRUE(CurrTerritory()->GetLordHero());
    EXPECT_TRUE(Base(MATES_LAND)->IsCurrentTerritory());
    EXPECT_EQ(SceneMgr().CurrSceneType(), SceneType::ArmyBaseScene);
}

TEST_F(ArmyBaseWarTest, AGuestWhoseHostIsExpelledFindsHimselfInCommand)
{
    StandInAMatesBase();
    Server().WithLord([](const Seat& seat) { LeaveGuild(seat, *GuildOf(seat), Held(seat, MATES_LAND).OwnerID); });
    EXPECT_TRUE(StepUntil(
        []
        {
            const Ptr<TerritoryHeroData> commander = CurrTerritory()->GetLordHero();
            return commander && commander->m_UserID == User().m_UserID;
        }));
    WaitAnswered(1);
    EXPECT_EQ(ButtonsAt(MATES_LAND), "Lord Retreat ");
}

TEST_F(ArmyBaseWarTest, TheMapShowsTheNamesThatAreChangedOverIt)
{
    StandInTheCapital();
    ASK(GuildChangeName("Willow Guard", callBack));
    EXPECT_EQ(m_Player.Read("Land00/GuildUI"), "Willow Guard");
    EditUser().ChangeUserNickName("Zhao the Younger");
    OpenLand(CAPITAL);
    EXPECT_THAT(m_Player.Read("ArmyBaseLandInfoPopup/Lord"), HasSubstr("Zhao the Younger"));
}

TEST_F(ArmyBaseWarTest, ANoticeThatIsPaidForIsShownAlsoWhenTheReplyWasLost)
{
    StandInTheCapital();
    OpenLand(CAPITAL);
    Tap("PolicyBtn");
    AnswerDialog();
    m_Player.Until("InputPopup/OK");
    m_Player.Type("InputPopup/Input", "The south road opens today");
    Server().Spoil(HeaderIDs::ARMY_BASE_MANAGE, Fault::Drop());
    Tap("InputPopup/OK");
    AnswerDialog();
    m_Player.Expect("Land00/NoticeUI", "The south road opens today");
}

TEST_F(ArmyBaseWarTest, ANoticeOutlastsAReadingOfTheMapThatItHasCrossed)
{
    StandInTheCapital();
    const int64_t baseID = Base(CAPITAL)->m_TerritoryID;
    Json old;
    Server().WithLord(
        [&](const Seat& seat)
        {
            const Json request = Json::Object({{"WorldID", 0}, {"TerritoryID", baseID}});
            old = *LocalServer::Rules::Play(seat, HeaderIDs::ARMY_BASE_ADDR_INFO, request);
        });
    old["ResCode"] = 0;
    Server().ForgetRequests();
    Server().Spoil(HeaderIDs::ARMY_BASE_ADDR_INFO, {.reply = old, .isHeld = true});
    User().m_ArmyBaseData->CheckUpdateArmyBaseLandData(0, baseID);
    ASSERT_TRUE(Arrived(HeaderIDs::ARMY_BASE_ADDR_INFO));
    ASK(ArmyBaseManage(GLEnum::ArmyBaseManageType::Notice, "The south road opens today", callBack));
    Server().Release();
    WaitAnswered(1);
    EXPECT_EQ(m_Player.Read("Land00/NoticeUI"), "The south road opens today");
}

TEST_F(ArmyBaseWarTest, ABaseThatWasGivenUpIsNotOfferedAgainWhenTheReplyWasLost)
{
    SignInAs("veteran");
    ShowMap();
    OpenLand(CAPITAL);
    Server().Spoil(HeaderIDs::ARMY_BASE_ABANDON, Fault::Drop());
    Tap("BaseAbandon");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("ActionButtons/BaseAbandon");
}

TEST_F(ArmyBaseWarTest, WhoGivesUpTheBaseInWhichHeStandsGoesHomeThoughTheReplyWasLost)
{
    StandInTheCapital();
    OpenLand(CAPITAL);
    Server().Spoil(HeaderIDs::ARMY_BASE_ABANDON, Fault::Drop());
    Tap("BaseAbandon");
    AnswerDialog();
    AnswerDialog();
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
}

TEST_F(ArmyBaseWarTest, ARefusedVisitShowsTheBaseAsItIsNow)
{
    SignInAs("veteran");
    ShowMap();
    OpenLand(CAPITAL);
    Server().WithLord([](const Seat& seat) { GiveUp(seat, Held(seat, CAPITAL)); });
    Tap("BaseSelect");
    AnswerDialog();
    m_Player.Expect("ArmyBaseLandInfoPopup/Guild", "None");
    EXPECT_FALSE(CurrTerritory()->IsArmyBase());
    TakeWarnings();
}

TEST_F(ArmyBaseWarTest, WhoCannotEnterABaseAfterAllIsTakenHomeAsTheServerIs)
{
    SignInAs("veteran");
    ShowMap();
    OpenLand(CAPITAL);
    Server().Spoil(HeaderIDs::ARMY_BASE_INFO,
                   Fault::Answer(Json::Object({{"ArmyBaseInfoResCode", ArmyBaseInfoCBData::INFO_FAIL}})));
    Tap("BaseSelect");
    EXPECT_EQ(AnswerDialog(), Printed(Message::CantFoundResCodeMessage));
    EXPECT_TRUE(StepUntilScene(SceneType::TerritoryScene));
    Server().WithLord([](const Seat& seat) { EXPECT_EQ(seat.holding.ID, User().m_CurrTerritoryID); });

    ShowMap();
    OpenLand(CAPITAL);
    Server().Spoil(HeaderIDs::ARMY_BASE_INFO, Fault::Refuse(CommonCBData::MAINTENANCE));
    Tap("BaseSelect");
    AnswerDialog();
    EXPECT_TRUE(StepUntilScene(SceneType::LoginScene));
}

TEST_F(ArmyBaseWarTest, TheListOfCommandersIsAskedForAgainAndAMateTakesTheBaseOver)
{
    StandInTheCapital();
    Server().WithLord([](const Seat& seat)
                      { seat.realm.FindHero(Held(seat, MATES_LAND).GovernorID)->Post.Target = seat.holding.ID; });
    OpenLand(CAPITAL);
    Server().Spoil(HeaderIDs::ARMY_BASE_OTHERUSER, Fault::Drop());
    Tap("BaseLordChange");
    AnswerDialog();
    EXPECT_FALSE(m_Player.Sees("SelectBtn"));
    Tap("ArmyBaseLordSelectPopup/TabButtons/Btn00");
    Tap("HeroItemUI3/SelectBtn");
    m_Player.UntilGone("ArmyBaseLordSelectPopup");
    EXPECT_THAT(m_Player.Read("ArmyBaseLandInfoPopup/Lord"), HasSubstr("Red Pang"));
    EXPECT_FALSE(m_Player.Sees("ManageUI"));
    TakeWarnings();
}

TEST_F(ArmyBaseWarTest, ACommanderWhoWasAppointedIsShownAlsoWhenTheReplyWasLost)
{
    StandInTheCapital();
    OpenLand(CAPITAL);
    Tap("BaseLordChange");
    Server().Spoil(HeaderIDs::ARMY_BASE_LORDSELECT, Fault::Drop());
    Tap("[Liang Cang]/SelectBtn");
    AnswerDialog();
    m_Player.UntilGone("ArmyBaseLordSelectPopup");
    m_Player.Expect("ArmyBaseLandInfoPopup/ProfileUI", "Liang Cang");
}

TEST_F(ArmyBaseWarTest, TheCandidatesCanBeAppointedOnceTheWaitIsOver)
{
    StandInTheCapital();
    Edit(CurrTerritory())->m_LordHeroUpdateTime = Server().Now().AddSeconds(5);
    Open<ArmyBaseLordSelectPopup>();
    m_Player.Until("HeroItemUI1/WaitingBtn");
    EXPECT_FALSE(m_Player.Sees("HeroItemUI1/SelectBtn"));
    m_Player.Until("HeroItemUI1/SelectBtn", 6);
    EXPECT_FALSE(m_Player.Sees("HeroItemUI1/WaitingBtn"));
    EXPECT_FALSE(m_Player.Sees("HeroItemUI0/SelectBtn")) << "the commander's own row";
}
} // namespace
