// Tests of the main screen: the display over the maps, what all map scenes do, and the banners that confirm an order.
#include "Engine/Interface/Label.h"
#include "Engine/Sound/Mixer.h"
#include "LocalServer/Turn.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Scenes/MainUI/FeedbackUI.h"
#include "Project/Scenes/MainUI/MainTitleUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Tests/Support/ScriptedServices.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::KingdomActionType;
using GLEnum::KingdomLandType;
using GLEnum::SceneType;
using testing::HasSubstr;
using namespace HeaderIDs;

namespace
{
struct MainScreenTest : SignedInTest
{
    void SetUp() override { SignInAs("veteran"); }

    static TerritoryData& Holding() { return *Edit(User().CurrTerritoryData()); }
    static MainUIManager& Display() { return MainUIManager::Inst(); }

    std::string Menu() const
    {
        std::string names;
        for (const Ref<SceneObject>& button : m_Player.Find("ButtonPanel")->Children())
            if (button->IsActive())
                names += (names.empty() ? "" : ",") + button->Name();
        return names;
    }
    int64_t HoldingID(KingdomLandType kind)
    {
        int64_t id = 0;
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                for (const auto& [holdingID, holding] : seat.realm.Holdings)
                    if (holding.OwnerID == seat.lord.ID && holding.Kind == kind)
                        id = holdingID;
            });
        return id;
    }
    void GoToArmyBase()
    {
        HoldingSwitch::RequestSetCurrentArmyBase(HoldingID(KingdomLandType::ArmyBaseCapital));
        ASSERT_TRUE(StepUntilScene(SceneType::ArmyBaseScene));
    }
    static void StartMarch(KingdomActionType type, std::optional<KingdomLandType> target = {})
    {
        const MutablePtr<KingdomActionReqData> march = MakePtr<KingdomActionReqData>();
        march->m_ActionType = type;
        if (target)
        {
            const auto land = MakePtr<KingdomLandData>();
            land->m_LandType = *target;
            march->m_TargetLandData = land;
        }
        MarchNews::Inst().Started.Raise(march);
    }
};

TEST_F(MainScreenTest, AStoredMenuOrderCountsOnlyWhileItHoldsTheScenesButtons)
{
    const std::string rest = "Kingdom,World,Building,Hero,Military,Trade,Guild,Ranking,Shop,Collection";
    const std::string usual = "Territory," + rest + ",Option";
    const std::tuple<std::string, std::string, bool> CASES[] = {
        {"Option,Territory," + rest, "Option,Territory," + rest, true},
        {"Option,,Nonsense,3,Territory," + rest + ",Quick", "Option,Territory," + rest + ",Quick", true},
        {"Option,Option," + rest, "Option,Option," + rest, true},
        {"Option," + rest, usual, false},
        {"option,Territory," + rest, usual, false}};
    for (const auto& [stored, shown, isKept] : CASES)
    {
        auto setting = Config().MenuOrder(GLEnum::GameMenuMngPopupType::Territory);
        setting.Set(stored);
        Display().SetButtonUIUpdate();
        EXPECT_EQ(Menu(), shown);
        EXPECT_EQ(setting.Get(), isKept ? stored : "");
    }
}

TEST_F(MainScreenTest, MarksReachTheMenuUntilSeenAndANewCollectionIsScrolledTo)
{
    EXPECT_FALSE(m_Player.Sees("ButtonPanel/Collection"));
    HeroNews::Inst().NewItemMark.Raise(true);
    Display().SetButtonUIUpdate();
    EXPECT_TRUE(m_Player.Sees("ButtonPanel/Hero/IconSprite"));
    DM::Inst().CollectionCompletedCallBack.Raise({});
    Step();
    EXPECT_TRUE(m_Player.Sees("ButtonPanel/Collection/IconSprite"));
    LordNews::Inst().Seen.Raise(LordNews::Novelty::Collection);
    EXPECT_FALSE(m_Player.Sees("ButtonPanel/Collection/IconSprite"));
}

TEST_F(MainScreenTest, StocksCountUpAndTurnRedAtTheCapacity)
{
    const Ref<Label> gold = m_Player.Find("Res00_Gold/CountLabel")->Get<Label>();
    Holding().m_ResStorageCount = 10'000'000;
    Holding().SetRate(Stock::Gold, 3600);
    Holding().SetCount(Stock::Gold, 9'999'997);
    Holding().ResCountUpdatedCallBack.Raise();
    EXPECT_EQ(gold->Text(), "9,999,997");
    EXPECT_EQ(gold->GetColor(), CLConst::COUNTLABEL_TEXT_COLOR);
    WaitAnswered(5);
    EXPECT_EQ(gold->Text(), "10,000K");
    EXPECT_EQ(gold->GetColor(), CLConst::COUNTLABEL_OVER_TEXT_COLOR);

    EditUser().SetDiamondCount(1'000'000);
    EXPECT_EQ(m_Player.Read("Cash_Diamond"), "1,000K");
}

TEST_F(MainScreenTest, OnANarrowScreenTheChatsLineEndsBeforeTheLongestRowOfButtons)
{
    Server().WithLord(
        [](const LocalServer::Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                hero.HitPoints = 0;
        });
    App().Device().screenWidth = 1080;
    Restart();
    SignInAs("veteran");
    m_Player.Until("Btn00_InjuredHero");
    EXPECT_LE(m_Player.Find("ChattingPreviewUI/BGSprite")->Get<Widget>()->WorldRect().max.x,
              m_Player.Find("Btn00_InjuredHero/Label")->Get<Widget>()->WorldRect().min.x);
}

TEST_F(MainScreenTest, OnlyFriendsOnTheWayAreNoAttack)
{
    KingdomActionData& marches = *Edit(User().m_KingdomActionData);
    const std::tuple<std::vector<KingdomActionType>, bool, bool> CASES[] = {
        {{KingdomActionType::Attack, KingdomActionType::Dispatch}, true, false},
        {{KingdomActionType::Dispatch, KingdomActionType::BaseConvoy}, false, true},
        {{KingdomActionType::BaseMoving}, false, false},
        {{}, false, false}};
    for (const auto& [incoming, isAttack, isDispatch] : CASES)
    {
        marches.UpdateActionData({}, {});
        for (int64_t id = 0; const KingdomActionType type : incoming)
        {
            const auto march = MakePtr<ActionData>();
            march->m_ActionID = ++id;
            march->m_ActionType = type;
            marches.AddEnemyData(march);
        }
        User().ActionDataUpdatedCallBack.Raise();
        EXPECT_EQ(m_Player.Find("Btn02_MilitaryMove")->IsActive(), !incoming.empty());
        EXPECT_EQ(m_Player.Find("AttackMark")->IsActive(), isAttack);
        EXPECT_EQ(m_Player.Find("DispatchMark")->IsActive(), isDispatch);
    }
    EXPECT_EQ(m_Player.Find("Btn01_Building")->Position().x, -170) << "the row closes up";
}

TEST_F(MainScreenTest, WithoutAHoldingTheEventButtonsCountNothing)
{
    EXPECT_TRUE(m_Player.Sees("Btn00_Quest/CountBadge"));
    Display().SetCurrTerritoryData(nullptr);
    for (const char* button : {"Btn00_Quest", "Btn01_Mail", "Btn02_Event"})
        for (const char* part : {"/CountBadge", "/NewMark"})
            EXPECT_FALSE(m_Player.Sees(std::string(button) + part)) << button << part;
}

TEST_F(MainScreenTest, TheHintForTheFirstQuestStaysUntilItIsDone)
{
    EXPECT_FALSE(m_Player.Sees("TutorialUI"));
    const Ptr<UserQuestData> any = User().GetUserQuestValidList(GLEnum::QuestType::Main).at(0);
    const auto first = MakePtr<UserQuestData>(*any);
    first->m_OrderedID = 999'999;
    first->m_MissionID = 1;
    EditUser().AddUserQuestData(first);

    Display().SetCurrTerritoryData(User().CurrTerritoryData());
    Tap("TutorialUI/BGSprite");
    m_Player.Until("QuestListPopup");
    EXPECT_TRUE(m_Player.Sees("TutorialUI"));
    Display().TutorialComplete();
    EXPECT_FALSE(m_Player.Sees("TutorialUI"));
}

TEST_F(MainScreenTest, TheDisplayLastsFromMapToMapAndForgetsTheOldHolding)
{
    const Ref<MainUIManager> display = Display();
    const Ptr<TerritoryData> town = User().CurrTerritoryData();
    GoToArmyBase();
    EXPECT_TRUE(display);
    EXPECT_EQ(Menu(), "Territory,World,Hero,Military,Trade,Guild,Ranking,Collection,Option");
    EXPECT_TRUE(m_Player.Sees("Res_Corps") && m_Player.Sees("LandProfileUI/ProfileSprite"));
    EXPECT_NE(m_Player.Read("HeroProfileUI/NameLabel"), "");
    EXPECT_FALSE(m_Player.Sees("Res00_Gold") || m_Player.Sees("Btn05_Report"));
    EXPECT_EQ(m_Player.Find("Btn04_MilitaryCoord")->Position().x, 0);
    for (const Handler<>& listener : town->HeroDataUpdatedCallBack.Handlers())
        EXPECT_TRUE(listener.HasDeadOwner());

    Display().SetSceneType(SceneType::None);
    EXPECT_FALSE(m_Player.Sees("Res_Corps") || m_Player.Sees("ChattingPreviewUI/BGSprite"));
    Display().SetSceneType(SceneType::ArmyBaseScene);
    EXPECT_TRUE(m_Player.Sees("Res_Corps") && m_Player.Sees("ChattingPreviewUI/BGSprite"));

    SceneMgr().Reload(SceneType::LogoScene);
    ASSERT_TRUE(StepUntil([] { return SceneMgr().CurrSceneType() == SceneType::LogoScene; }));
    EXPECT_FALSE(display || MainUIManager::IsInit());
}

TEST_F(MainScreenTest, TheArmyBasesOpenOnlyWhenTheServerHasSentTheirMap)
{
    GoToArmyBase();
    Tap("ButtonPanel/World");
    Tap("ArmyBaseIntroPopup/OKBtn");
    Server().Spoil(ARMY_BASE_ADDR_INFO,
                   Fault::Answer(Json::Object({{"ArmyBaseInfoResCode", ArmyBaseAddrInfoCBData::ADDRRES_FAIL}})));
    Tap("ButtonPanel/Kingdom");
    EXPECT_EQ(AnswerDialog(), Printed(Message::CantFoundResCodeMessage));
    EXPECT_FALSE(Covered());
    EXPECT_EQ(SceneMgr().CurrSceneType(), SceneType::WorldScene);
    Tap("LandProfileUI");
    EXPECT_TRUE(StepUntilScene(SceneType::ArmyBaseScene));
}

TEST_F(MainScreenTest, EachMapHasItsMusicAndNoOther)
{
    const auto musicOf = [this](SceneType scene)
    {
        EXPECT_TRUE(StepUntilScene(scene));
        std::string music;
        for (const std::string& clip : App().Single<Mixer>().Playing())
            if (clip.starts_with("BGM_"))
                music += clip;
        return music;
    };
    const std::string home = "BGM_TerritoryScene", abroad = "BGM_KingdomWorldScene";
    EXPECT_EQ(musicOf(SceneType::TerritoryScene), home);
    Tap("ButtonPanel/Kingdom");
    EXPECT_EQ(musicOf(SceneType::KingdomScene), abroad);
    Tap("ButtonPanel/World");
    EXPECT_EQ(musicOf(SceneType::WorldScene), abroad);
    EXPECT_EQ(Played(abroad), 1) << "it goes on";
    GoToArmyBase();
    EXPECT_EQ(musicOf(SceneType::ArmyBaseScene), abroad);
    HoldingSwitch::RequestSetCurrentTerritory(HoldingID(KingdomLandType::Shrine));
    EXPECT_EQ(musicOf(SceneType::ShrineScene), home);
}

TEST_F(MainScreenTest, ABeginnerIsAskedAboutAndTurnedAwayOnlyIfHeStillIsOne)
{
    EditUser().m_KingdomType = GLEnum::KingdomType::Beginner;
    Server().ForgetRequests();
    Server().Spoil(CHECK_KINGDOMTYPE, Fault::Answer(Json::Object({{"KingdomType", 0}})));
    Tap("ButtonPanel/World");
    EXPECT_FALSE(AnswerDialog().empty());
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(Server().Requests(WORLD_KINGDOM_LIST).empty());

    Tap("ButtonPanel/Kingdom");
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    Tap("ButtonPanel/Kingdom");
    EXPECT_EQ(Server().Requests(KINGDOM_INFO).size(), 1) << "his own kingdom is shown already";
}

TEST_F(MainScreenTest, ResumingChecksTheSessionUnlessAPurchaseIsUnderWay)
{
    Server().ForgetRequests();
    for (const bool isBuying : {true, false})
    {
        Gl().SetIsExternalProcessing(isBuying);
        App().SetPaused(true);
        App().SetPaused(false);
        WaitAnswered(1);
        EXPECT_EQ(Server().Requests(CHECK_SESSION).size(), isBuying ? 0 : 1);
    }
}

TEST_F(MainScreenTest, TheChatsSignalHasMarchesAndMailCheckedOnceAlsoAfterAChangeOfMap)
{
    Tap("ButtonPanel/Kingdom");
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    WaitAnswered(2);
    Server().ForgetRequests();

    const Json signal = Json::Object({{"MessageID", 900'000},
                                      {"NickName", ""},
                                      {"MessageClass", int(GLEnum::ChattingMessageClass::ActionCheck)},
                                      {"Contents", ""},
                                      {"CreatedTime", "2030-05-01 12:00:00"}});
    const Json channel = Json::Object({{"ChattingChannel", "P_7"}, {"MessageList", Json::List({signal})}});
    ChattingMgr().ExtractMessageData(Json::Object({{"ChattingDataList", Json::List({channel})}}));
    WaitAnswered(1);
    EXPECT_EQ(Server().Requests(KINGDOM_ACTION_CHECK).size(), 1);
    EXPECT_EQ(Server().Requests(MESSAGE_COUNT).size(), 1);
}

TEST_F(MainScreenTest, ATitleGoesByItselfAndItsSecondLineLater)
{
    Display().Part<MainTitleUI>()->ShowTitle("Jing", "Tax");
    Display().Part<MainTitleUI>()->ShowTitle("");
    WaitAnswered(1.2f);
    EXPECT_TRUE(m_Player.Sees("TitleParent") && m_Player.Sees("SubTitleParent"));
    WaitAnswered(1);
    EXPECT_TRUE(!m_Player.Sees("TitleParent") && m_Player.Sees("SubTitleParent"));
    WaitAnswered(0.5f);
    EXPECT_FALSE(m_Player.Sees("SubTitleParent"));
}

TEST_F(MainScreenTest, TheGamesServiceHasItsButtonsOnlyForItsSignIn)
{
    EXPECT_FALSE(m_Player.Sees("GoogleButtonUI"));
    const ScriptedGamesService& games = InstallService<ScriptedGamesService>();
    InstallService<ScriptedSignIn>().results = {{.success = true, .userID = "liu", .token = "code"}};
    bool isSignedIn = false;
    AccountMgr().Login(GLEnum::LoginType::GooglePlayID, [&](bool success) { isSignedIn = success; });
    ASSERT_TRUE(StepUntil([&] { return isSignedIn; }));
    MainUIManager::Destroy();
    Display();
    Tap("GoogleButtonUI/LeaderBoard");
    EXPECT_EQ(games.calls.back(), "Show Leaderboards");
}

// ---- Banners about marches and patrols, and news from the town

TEST_F(MainScreenTest, OnlySomeMarchesHaveABannerAndABusyLineDropsTheNext)
{
    const std::tuple<KingdomActionType, std::optional<KingdomLandType>, bool> CASES[] = {
        {KingdomActionType::Attack, KingdomLandType::Territory, true},
        {KingdomActionType::Attack, std::nullopt, true},
        {KingdomActionType::Attack, KingdomLandType::FarmVil, false},
        {KingdomActionType::Dispatch, KingdomLandType::FarmVil, true},
        {KingdomActionType::Scouting, KingdomLandType::Territory, false}};
    for (const auto& [type, target, isShown] : CASES)
    {
        StartMarch(type, target);
        WaitAnswered(1);
        EXPECT_EQ(m_Player.Sees("FeedbackSprite"), isShown);
        if (!isShown)
            continue;
        FeedbackMgr().ShowFeedbackPatrolUI();
        EXPECT_THAT(m_Player.Read("FeedbackLabel"), HasSubstr("army"));
        WaitAnswered(2.3f);
        EXPECT_FALSE(m_Player.Sees("FeedbackUI"));
    }
}

TEST_F(MainScreenTest, AReportWaitsForAFreeMapAndItsGiftFliesToTheMail)
{
    Tap("ResourceBarUI/BGSprite");
    HoldingNews::Inst().Report.Raise(0, 12345, 1);
    WaitAnswered(3);
    EXPECT_FALSE(m_Player.Sees("ReportSprite"));
    m_Player.Back();
    m_Player.Until("ReportSprite");
    // The attendance book opens over the map. The report must wait until the book is closed.
    User().CheckDailyAttendance(true);
    m_Player.Until("RollBookPopup/OKBtn");
    EXPECT_FALSE(m_Player.Sees("ReportSprite"));
    Tap("RollBookPopup/OKBtn");
    m_Player.Until("ReportSprite");
    EXPECT_EQ(m_Player.Read("BuildReport/CountLabel"), "0");
    EXPECT_EQ(m_Player.Read("PatrolReport/CountLabel"), "12K");

    TapBeside();
    m_Player.Until("FlyingGift");
    const Ref<SceneObject> gift = m_Player.Find("FlyingGift");
    EXPECT_TRUE(
        StepUntil([&] { return gift && gift->WorldPosition() == m_Player.Find("Btn01_Mail")->WorldPosition(); }));
    WaitAnswered(3);
    EXPECT_FALSE(m_Player.Sees("FeedbackUI"));
}

TEST_F(MainScreenTest, AReportIsShownOnlyInItsOwnTown)
{
    const int64_t town = User().m_CurrTerritoryID;
    HoldingNews::Inst().Report.Raise(7, 0, 0);
    HoldingSwitch::RequestSetCurrentTerritory(HoldingID(KingdomLandType::Shrine));
    ASSERT_TRUE(StepUntilScene(SceneType::ShrineScene));
    Tap("ButtonPanel/Kingdom");
    ASSERT_TRUE(StepUntilScene(SceneType::KingdomScene));
    WaitAnswered(3);
    EXPECT_FALSE(m_Player.Sees("ReportSprite"));

    HoldingSwitch::RequestSetCurrentTerritory(town);
    m_Player.Until("ReportSprite");
    EXPECT_EQ(m_Player.Read("BuildReport/CountLabel"), "7");
}

TEST_F(MainScreenTest, ATapJustBeforeABannerIsSeenReachesWhatItWasMeantFor)
{
    FeedbackMgr().ShowFeedbackPatrolUI();
    Step();
    m_Player.Press("Btn01_Mail");
    m_Player.Until("MessageListPopup");
}

TEST_F(MainScreenTest, LeavingHidesTheLineAndItsOldClockSparesTheNextBanner)
{
    FeedbackMgr().ShowFeedbackPatrolUI();
    WaitAnswered(1.5f);
    SceneMgr().Reload(SceneType::TerritoryScene);
    EXPECT_FALSE(m_Player.Sees("FeedbackUI"));
    StartMarch(KingdomActionType::Dispatch);
    WaitAnswered(2.4f);
    EXPECT_TRUE(m_Player.Sees("FeedbackSprite"));
}
} // namespace
