// Tests of the way from the game login to the first scene, and from one holding to another.
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/Chat/ChattingUserData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Chat.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"
#include "Project/Popup/Shop/BuyItemManager.h"
#include "Project/Scenes/MapScene.h"
#include "Tests/Support/SignedInTest.h"

using GLEnum::KingdomLandType;
using GLEnum::SceneType;
using testing::HasSubstr;
using namespace HeaderIDs;

namespace
{
struct WayInTest : SignedInTest
{
    static Ptr<KingdomLandData> Land(KingdomLandType type, bool isCurrent = false)
    {
        for (const Ptr<KingdomLandData>& land : User().GetUserTerrKLandList(type))
            if (land->IsCurrentTerritory() == isCurrent)
                return land;
        throw std::runtime_error("the lord has no " + NameOf(type));
    }
    int64_t ArmyBaseID()
    {
        int64_t id = 0;
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                for (const auto& [holdingID, holding] : seat.realm.Holdings)
                    if (holding.OwnerID == seat.lord.ID && holding.Kind == KingdomLandType::ArmyBaseCapital)
                        id = holdingID;
            });
        return id;
    }

    // Waits for the next scene, and returns its type.
    SceneType Arrive()
    {
        const Ref<SceneBase> left = SceneMgr().CurrScene();
        EXPECT_TRUE(StepUntil([&] { return !left && SettledScene() != SceneType::None; }));
        EXPECT_FALSE(Covered());
        return SceneMgr().CurrSceneType();
    }
};

TEST_F(WayInTest, ANewLordBeginsInTheStoryAndTheOthersInTheirTown)
{
    for (const auto& [lord, scene] : {std::pair("new", SceneType::VisualNovelScene),
                                      {"settled", SceneType::TerritoryScene},
                                      {"veteran", SceneType::TerritoryScene},
                                      {"transmitting", SceneType::TerritoryScene}})
    {
        SCOPED_TRACE(lord);
        // Another data folder, since the old server may still write to this one.
        App().Device().dataFolder /= "another";
        Restart();
        TakeWarnings();
        SignInAs(lord);
        EXPECT_EQ(SettledScene(), scene);
        EXPECT_THAT(TakeWarnings(), testing::IsEmpty());
        EXPECT_THAT(Server().Requests("/archives/"), testing::IsEmpty());
    }
}

TEST_F(WayInTest, EachStepCanFailAndThePlayerGoesOnFromTheStartButton)
{
    const Fault faults[] = {Fault::Drop(), Fault::Status(500),
                            Fault::Refuse(CommonCBData::PLANED_PROTOCOL, "2026-04-16 10:00:00"), Fault::Body("{")};
    const std::pair<const char*, std::vector<int>> chains[] = {
        {"new", {CHAT_CONFIG_DATA, USER_INFO, CHECK_KINGDOMTYPE, VN_SCENE_DATA_LIST, VN_LOGLIST}},
        {"veteran",
         {KINGDOM_ACTION_LIST, TERRITORY_LIST, MY_GUILD_INFO, GUILD_BUILDING_LIST, TERRITORY_INFO, QUEST_LIST}}};
    for (size_t turn = 0; const auto& [lord, steps] : chains)
    {
        // Another data folder, since the old server may still write to this one.
        App().Device().dataFolder /= "another";
        Restart();
        SignInAs(lord);
        for (const int step : steps)
            Server().Spoil(step, faults[turn++ % std::size(faults)]);
        SceneMgr().Reload(SceneType::LoginScene);
        for (const int step : steps)
        {
            SCOPED_TRACE(step);
            EXPECT_NE(AnswerDialog(), "");
            PlayAsGuest();
        }
        SignedInAs();
    }
}

TEST_F(WayInTest, TheFirstSceneWaitsForTheNotice)
{
    SignInAs("settled");
    Server().Change([](LocalServer::Conditions& conditions) { conditions.hasNotice = true; });
    SceneMgr().Reload(SceneType::LoginScene);
    ASSERT_TRUE(Arrived(QUEST_LIST, 2));
    App().StepFor(3);
    EXPECT_EQ(SettledScene(), SceneType::LoginScene);
    Tap("NotifyPopup/Close");
    EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
}

TEST_F(WayInTest, TheVeteranGoesToEachKindOfHoldingAndSignsInWhereHeLeft)
{
    SignInAs("veteran");
    const int64_t town = Land(KingdomLandType::Territory)->m_TerritoryID;
    HoldingSwitch::RequestSetCurrentTerritory(town);
    EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
    EXPECT_EQ(User().m_CurrTerritoryID, town);

    HoldingSwitch::RequestSetCurrentTerritory(Land(KingdomLandType::Shrine)->m_TerritoryID);
    EXPECT_EQ(Arrive(), SceneType::ShrineScene);

    const Ptr<KingdomLandData> land = Land(KingdomLandType::Territory);
    HoldingSwitch::RequestTerritoryKingdomMap(land);
    EXPECT_EQ(Arrive(), SceneType::KingdomScene);
    EXPECT_EQ(User().m_CurrTerritoryID, land->m_TerritoryID);
    EXPECT_EQ(User().m_CurrKingdomID, land->m_Kingdom.m_KingdomID);
    HoldingSwitch::RequestTerritoryInfoForReport();
    EXPECT_THAT(AnswerDialog(), HasSubstr("report"));
    EXPECT_EQ(Arrive(), SceneType::KingdomScene);

    HoldingSwitch::RequestSetCurrentArmyBase(ArmyBaseID());
    EXPECT_EQ(Arrive(), SceneType::ArmyBaseScene);
    HoldingSwitch::RefreshCurrTerritoryInfo();
    EXPECT_EQ(Arrive(), SceneType::ArmyBaseScene);
    Restart();
    SignInAs("veteran");
    EXPECT_EQ(SettledScene(), SceneType::ArmyBaseScene);

    HoldingSwitch::ReturnBaseAlert();
    EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
    EXPECT_EQ(User().m_CurrTerritoryID, User().m_PrimaryTerritoryID);
}

TEST_F(WayInTest, WhoLeftTheGameInABaseThatIsRefusedNowSignsInAtHome)
{
    SignInAs("veteran");
    HoldingSwitch::RequestSetCurrentArmyBase(ArmyBaseID());
    EXPECT_EQ(Arrive(), SceneType::ArmyBaseScene);
    Server().Spoil(ARMY_BASE_ADDR_INFO, Fault::Answer(Json::Object({{"ArmyBaseInfoResCode", 1}})));
    Server().Spoil(SET_CURR_TERRITORY, Fault::Drop());
    SceneMgr().Reload(SceneType::LoginScene);
    EXPECT_EQ(AnswerDialog(), Printed(Message::CantFoundResCodeMessage));
    // The reply about the way home is lost, so the player signs in again.
    EXPECT_NE(AnswerDialog(), "");
    PlayAsGuest();
    EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
}

TEST_F(WayInTest, AHoldingThatTheServerCannotDescribeKeepsNobodyOut)
{
    SignInAs("veteran");
    const int64_t home = User().m_PrimaryTerritoryID, base = ArmyBaseID();
    const int64_t town = Land(KingdomLandType::Territory)->m_TerritoryID;
    const struct
    {
        // Where the player has left the game, and how often which request then fails.
        int64_t left;
        int request, failures;
        Fault fault;
        int64_t entered;
    } WAYS[] = {{town, TERRITORY_INFO, 1, Fault::Drop(), town},
                {town, TERRITORY_INFO, 2, Fault::Status(500), home},
                {town, TERRITORY_INFO, 2, Fault::Status(503), home},
                {home, TERRITORY_INFO, 3, Fault::Body("{"), town},
                {base, ARMY_BASE_ADDR_INFO, 2, Fault::Refuse(CommonCBData::FAIL), home},
                {town, QUEST_LIST, 2, Fault::Drop(), town}};
    for (const auto& way : WAYS)
    {
        SCOPED_TRACE(&way - WAYS);
        Server().WithLord([&](const LocalServer::Seat& seat) { seat.lord.CurrentID = way.left; });
        Server().Spoil(way.request, way.fault, way.failures);
        SceneMgr().Reload(SceneType::LoginScene);
        for (int failure = 0; failure < way.failures; ++failure)
        {
            EXPECT_NE(AnswerDialog(), "");
            // After the status 503, the game starts over and signs in by itself.
            if (way.fault.status != 503)
                PlayAsGuest();
        }
        SignedInAs();
        EXPECT_EQ(User().m_CurrTerritoryID, way.entered);
    }
}

TEST_F(WayInTest, TheOfferOfATalentIsMadeOnceWhereItsHeroIsAndBarsNoOtherTown)
{
    SignInAs("veteran");
    int64_t homeID = 0;
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            const LocalServer::Holding& home = *seat.realm.HoldingsOf(seat.lord)[1];
            homeID = home.ID;
            seat.lord.Transmission = {.TargetID = home.Heroes.begin()->first};
        });
    Restart();
    SignInAs("veteran");
    std::vector<int64_t> offers;
    for (int round = 0; round < 2; ++round)
        for (const KingdomLandType type : {KingdomLandType::Territory, KingdomLandType::Shrine})
            for (const Ptr<KingdomLandData>& land : User().GetUserTerrKLandList(type))
            {
                HoldingSwitch::RequestSetCurrentTerritory(land->m_TerritoryID);
                Arrive();
                WaitAnswered(2);
                EXPECT_FALSE(m_Player.Sees("AlertPopup"));
                EXPECT_EQ(User().m_CurrTerritoryID, land->m_TerritoryID);
                if (m_Player.Sees("HeroAttrTransPopup"))
                    offers.push_back(land->m_TerritoryID);
            }
    EXPECT_THAT(offers, testing::ElementsAre(homeID));
}

TEST_F(WayInTest, ARefusedSwitchIsToldAndLeadsToThePrimaryHolding)
{
    SignInAs("veteran");
    HoldingSwitch::RequestSetCurrentTerritory(Land(KingdomLandType::Shrine)->m_TerritoryID);
    Arrive();
    HoldingSwitch::RequestSetCurrentTerritory(987'654'321);
    EXPECT_NE(AnswerDialog(), "");
    EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
    EXPECT_EQ(User().m_CurrTerritoryID, User().m_PrimaryTerritoryID);

    const Ref<SceneBase> scene = SceneMgr().CurrScene();
    Server().Spoil(KINGDOM_ADDR_INFO,
                   Fault::Answer(Json::Object({{"AddressResCode", KingdomAddrInfoCBData::ADDRRES_BEGINNER}})));
    HoldingSwitch::RequestTargetKingdomMap(Land(KingdomLandType::Shrine));
    EXPECT_THAT(AnswerDialog(), HasSubstr("beginner"));
    EXPECT_FALSE(Covered());
    EXPECT_TRUE(scene) << "he has gone nowhere";
    for (const int refused : {ARMY_BASE_INFO, ARMY_BASE_ADDR_INFO})
    {
        Server().Spoil(refused, Fault::Answer(Json::Object({{"ArmyBaseInfoResCode", 1}})));
        HoldingSwitch::RequestSetCurrentArmyBase(ArmyBaseID());
        EXPECT_EQ(AnswerDialog(), Printed(Message::CantFoundResCodeMessage));
        EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
        const int64_t home = User().m_PrimaryTerritoryID;
        EXPECT_EQ(CurrTerritory()->m_TerritoryID, home);
        Server().WithLord([=](const LocalServer::Seat& seat) { EXPECT_EQ(seat.holding.ID, home); });
    }
}

TEST_F(WayInTest, WhoseMapIsRefusedSeesTheTownWhereHeIsAndHisNextOrderCounts)
{
    SignInAs("veteran");
    const auto refuse = [this](const Fault& fault)
    {
        const Ptr<KingdomLandData> town = Land(KingdomLandType::Territory);
        Server().Spoil(KINGDOM_ADDR_INFO, fault);
        HoldingSwitch::RequestTerritoryKingdomMap(town);
        EXPECT_NE(AnswerDialog(), "");
        return town->m_TerritoryID;
    };
    const auto answer = [](int code) { return Fault::Answer(Json::Object({{"AddressResCode", code}})); };
    for (const Fault& fault : {answer(KingdomAddrInfoCBData::ADDRRES_NOADDR),
                               answer(KingdomAddrInfoCBData::ADDRRES_BEGINNER), answer(9), Fault::Drop()})
    {
        const int64_t townID = refuse(fault);
        EXPECT_EQ(Arrive(), SceneType::TerritoryScene);
        EXPECT_EQ(CurrTerritory()->m_TerritoryID, townID);
        EXPECT_EQ(MapScene::Current()->Holding(), CurrTerritory());

        refuse(fault);
        HoldingSwitch::RequestSetCurrentTerritory(Land(KingdomLandType::Shrine)->m_TerritoryID);
        EXPECT_TRUE(StepUntilScene(SceneType::ShrineScene));
    }
}

TEST_F(WayInTest, WhoseTownHasOutgrownTheBeginnersCityIsLetOutWhateverHeAsksForFirst)
{
    static constexpr int NEW_START = 406;
    const auto begin = [this](int mansion)
    {
        // Another data folder, since the old server may still write to this one.
        App().Device().dataFolder /= "another";
        Restart();
        SignInAs("new");
        m_Player.Back();
        Arrive();
        Tap("RollBookPopup/OKBtn");
        Server().WithLord(
            [=](const LocalServer::Seat& seat)
            {
                seat.lord.Purse[LocalServer::Resource::Diamond] = 5000;
                seat.lord.Arts[GLEnum::TechnologyType::Exploration].Level = 1;
                seat.holding.Slots.front().Level = mansion;
                Hire(seat, 203, GLEnum::HeroSectionType::NPC);
            });
        ASK(TerritoryInfo(callBack));
        ASK(UserInfoRefresh(callBack));
    };
    const auto startAnew = []
    { BuyItemManager::RequestBuyItem(DM::Inst().GetShopItemData(NEW_START), CurrTerritory()); };
    // Applies to join a guild that the player has found through the chat.
    const auto applyToLeague = [this]
    {
        const auto master = ASK(ChatUserInfo("Gongsun Yi", callBack)).As<ChatUserInfoCBData>();
        GuildInfoPopup::Show(master->chattingUserData->m_GuildMasterBaseData);
        Tap("GuildInfoPopup/Join");
    };
    const auto acceptInvitation = [this]
    {
        Server().WithLord(
            [](const LocalServer::Seat& seat)
            {
                seat.lord.Name = "Wen Di";
                const int64_t masterID = seat.realm.Guilds.begin()->second.MasterID;
                LocalServer::Rules::Play(seat.At(seat.realm.Lords.at(masterID)), int(HeaderIDs::GUILD_INVITE_MEMBER),
                                         Json::Object({{"NickName", seat.lord.Name}}));
            });
        Open<MessageListPopup>([](auto& popup) { popup.SetActiveTab(int(GLEnum::MessageListType::Important)); });
        Tap("ItemPanel/BGSprite");
        Tap("Accept");
        AnswerDialog();
    };

    begin(2);
    startAnew();
    AnswerDialog();
    EXPECT_THAT(AnswerDialog(), HasSubstr("more prosperity"));
    applyToLeague();
    EXPECT_THAT(AnswerDialog(), HasSubstr("more prosperity")) << "he couldn't open his league";
    acceptInvitation();
    EXPECT_THAT(AnswerDialog(), HasSubstr("more prosperity")) << "nor one that has invited him";
    begin(6);
    startAnew();
    AnswerDialog();
    m_Player.Expect("AlertPopup", "start anew");

    begin(6);
    applyToLeague();
    EXPECT_THAT(AnswerDialog(), HasSubstr("Plum Garden"));

    begin(6);
    Open<AllExplorePopup>();
    Tap("ExploreBtn");
    m_Player.UntilGone("AllExplorePopup");
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
    Server().WithLord([](const LocalServer::Seat& seat) { EXPECT_EQ(seat.realm.Marches.size(), 1u); });
}
} // namespace
