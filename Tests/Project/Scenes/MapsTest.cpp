#include "Project/Network/Http/Protocol/Maps.h"
#include "Engine/Interface/DraggableCamera.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Camera.h"
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Treaties.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Formulas/Travel.h"
#include "LocalServer/Realm/Marching.h"
#include "LocalServer/Rules.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Marches/DispatchActionPopup/DispatchActionPopup.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"
#include "Project/Scenes/KingdomScene/UI/KingdomUI.h"
#include "Tests/Support/SignedInTest.h"

using namespace HeaderIDs;
using namespace testing;
using namespace std::string_literals;
using GLEnum::KingdomActionType;
using LocalServer::Seat;

namespace
{
constexpr int NEIGHBOR = 4;

class MapsTest : public SignedInTest
{
protected:
    static TerritoryData& Town() { return *Edit(User().CurrTerritoryData()); }

    void ShowKingdomOf(const std::string& lord)
    {
        SignInAs(lord);
        Tap("ButtonPanel/Kingdom");
        ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::KingdomScene));
    }

    static Ptr<ActionData> Own(KingdomActionType type)
    {
        return FirstWith(User().m_KingdomActionData->GetActionDataList(), &ActionData::m_ActionType, type);
    }

    void SetHitPoints(int heroID, int count)
    {
        Server().WithLord(
            [=](const Seat& seat)
            {
                for (auto& [id, hero] : seat.holding.Heroes)
                    if (hero.HeroID == heroID)
                        hero.HitPoints = count;
            });
    }

    // Sends out the strongest corps, beginning on the first page of the march's popup.
    void SetOut()
    {
        Tap("[Han Tie-qi]/Select");
        Tap("CorpsUI/OkBtn");
        Tap("ResUI/OkBtn");
        for (Settle(); m_Player.Sees("Btn00"); Settle())
            Tap("Btn00");
        m_Player.UntilGone("KingdomActionPopup");
    }

    void TurnGuestOut(const std::string& button)
    {
        SignInAs("veteran");
        Open<DispatchActionPopup>([](auto& popup)
                                  { popup.m_DispatchHeroData = Town().GetDispatchDataList(false).at(0); });
        Tap("DispatchActionPopup/" + button);
        Tap("Btn00");
        m_Player.UntilGone("DispatchActionPopup");
        EXPECT_THAT(Town().GetDispatchDataList(false), IsEmpty());
    }

    // Shows the map of the lord "veteran". Another lord's march of this type comes from the neighbour's land and
    // arrives in five minutes. Returns the march's ID.
    int64_t BeApproachedBy(KingdomActionType type)
    {
        SignInAs("veteran");
        const int64_t enemyID = User().m_KingdomActionData->GetEnemyDataList().at(0)->m_ActionID;
        Server().WithLord(
            [&](const Seat& seat)
            {
                LocalServer::March& march = seat.realm.Marches.at(enemyID);
                march.Type = type;
                march.To = seat.holding.Place;
                march.From = {march.To.KingdomID, NEIGHBOR};
                march.Leg = LocalServer::Task::From(seat.now.AddMinutes(-15), 20 * 60);
            });
        Tap("ButtonPanel/Kingdom");
        EXPECT_TRUE(StepUntilScene(GLEnum::SceneType::KingdomScene));
        return enemyID;
    }

    void TurnSupporterAway(const std::string& button)
    {
        const int64_t marchID = BeApproachedBy(KingdomActionType::Dispatch);
        m_Player.Until("DispatchMark");
        for (const std::string& path :
             {"Btn02_MilitaryMove"s, "MilitaryMovementPopup/Action"s, "DispatchActionPopup/" + button, "Btn00"s})
            Tap(path);
        m_Player.UntilGone("DispatchActionPopup");
        EXPECT_EQ(User().m_KingdomActionData->EnemyDispatchCount(), 0);
        Server().WithLord([&](const Seat& seat) { EXPECT_TRUE(seat.realm.Marches.at(marchID).IsReturning); });
    }

    static Ptr<KingdomLandData> Land(int index)
    {
        return User().CurrKingdomData()->GetLandDataAtIndex(GLEnum::KingdomLandIndex(index));
    }

    void OpenLand(int index)
    {
        Open<KingdomLandInfoPopup>([=](auto& popup) { popup.m_SelectedLandData = Land(index); });
    }

    // Presses OK to start a march, pays to end the cooldown that prevents it, and presses OK again.
    void BuyOffTheWait()
    {
        const auto diamonds = User().m_DiamondCount;
        Tap("ResUI/OkBtn");
        EXPECT_THAT(AnswerDialog(), HasSubstr("still cooldown"));
        EXPECT_THAT(AnswerDialog(), HasSubstr("get rid of the cooldown"));
        EXPECT_TRUE(StepUntil([=] { return User().m_DiamondCount < diamonds; }));
        Tap("ResUI/OkBtn");
    }

    static Json Play(const Seat& seat, int protocolID, std::initializer_list<Json::Member> fields)
    {
        return *LocalServer::Rules::Play(seat, protocolID, Json::Object(fields));
    }
};

TEST(MarchLoadTest, WhatIsTooMuchComesOffTheOthers)
{
    using Popup = KingdomActionResPopup;
    EXPECT_THAT(Popup::Reduced({80, 60, 30, 10}, 0, 100), ElementsAre(80, 6, 7, 7));
    EXPECT_THAT(Popup::Reduced({55, 60, 30, 10}, 0, 100), ElementsAre(55, 17, 18, 10));
    EXPECT_THAT(Popup::Reduced({10, 20, 30, 40}, 2, 100), ElementsAre(10, 20, 30, 40));
    EXPECT_THAT(Popup::Reduced({50, 5, 40, 30}, {}, 100), ElementsAre(32, 5, 33, 30));
    EXPECT_THAT(Popup::Reduced({50, 50, 50, 50}, {}, 0), ElementsAre(0, 0, 0, 0));
    EXPECT_THAT(Popup::Shared({10, 500, 500, 500}, 100), ElementsAre(10, 30, 30, 30));
    EXPECT_THAT(Popup::Shared({1, 2, 3, 4}, 100), ElementsAre(1, 2, 3, 4));
}

TEST_F(MapsTest, TheHistoryKeepsTheLastFivePlacesOnce)
{
    SignInAs("settled");
    for (const int world : {1, 2, 3, 4, 5, 6, 3})
        KingdomAddressData::SaveWorld(world, "Steppe");
    KingdomAddressData::RemoveAddress({.m_AddrWorld = 5});
    for (const int index : {0, 4, -1})
        KingdomAddressData::RemoveAddress(index);
    std::vector<int> worlds;
    for (const auto& address : KingdomAddressData::GetAddressList())
        worlds.push_back(address->m_AddrWorld);
    EXPECT_THAT(worlds, ElementsAre(3, 6, 4));
    KingdomAddressData::SaveWorld(3, "Plain");
    EXPECT_EQ(KingdomAddressData::GetAddressList().front()->LandName(), "Plain") << "the last visit counts";
}

TEST_F(MapsTest, TheKingdomIsDrawnInFewCalls)
{
    ShowKingdomOf("veteran");
    EXPECT_THAT(DrawCalls(), AllOf(Gt(5), Le(40)));
}

TEST_F(MapsTest, TheCameraGoesFromOneLandOfAKindToTheNext)
{
    ShowKingdomOf("veteran");
    const auto map = m_Player.Find("KingdomUI")->Get<KingdomUI>();
    const auto camera = m_Player.Find("KingdomCamera");
    std::vector<GLEnum::KingdomLandIndex> camps;
    for (const auto& land : User().CurrKingdomData()->GetLandDataList(GLEnum::KingdomLandType::Crack))
        if (land->m_LandState == GLEnum::KingdomLandState::Normal)
            camps.push_back(land->m_LandIndex);
    std::ranges::sort(camps);
    ASSERT_EQ(map->ExistLandTypeCount(GLEnum::KingdomLandType::Crack), std::ssize(camps));
    ASSERT_GT(camps.size(), 1u);
    camps.push_back(camps.front());
    for (const GLEnum::KingdomLandIndex camp : camps)
    {
        map->FocusObjectWithLandType(GLEnum::KingdomLandType::Crack);
        m_Player.Wait(1.1f);
        const Vec2 place = camera->Get<DraggableCamera>()->RestingPlace(map->GetLandObject(camp)->WorldPosition(),
                                                                        camera->Get<Camera>()->Size());
        EXPECT_LT((camera->Position() - place).Length(), 1) << NameOf(camp);
    }
}

TEST_F(MapsTest, TheRegionOpensOnHisCityBetweenTheBandsOfMist)
{
    SignInAs("veteran");
    EXPECT_FALSE(m_Player.Sees("Veil"));
    Tap("ButtonPanel/World");
    ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::WorldScene));
    EXPECT_TRUE(m_Player.Sees("Veil"));
    Settle();
    const Rect view = m_Player.Find("WorldCamera")->Get<Camera>()->WorldRect();
    const Vec2 city = m_Player.Find("WorldUI/Land03")->WorldPosition() - view.Center();
    const float unit = view.Size().y / Gl().UICameraScreenSize().y;
    EXPECT_NEAR(city.x, -5 * unit, 1);
    EXPECT_NEAR(city.y, -32 * unit, 1);
    // Land03 is the lord's own city. The name plates of Land02 and of the capital (`BaseUI`) would lie under the
    // buttons at the top of the screen, so they are hidden.
    EXPECT_EQ(m_Player.Find("WorldUI/Land03/Plaque")->Alpha(), 1);
    EXPECT_EQ(m_Player.Find("WorldUI/Land02/Plaque")->Alpha(), 0);
    EXPECT_EQ(m_Player.Find("BaseUI")->Alpha(), 0);
    EXPECT_FALSE(m_Player.Find("BaseUI/InfoBtn")->Get<TouchArea>()->IsEnabled()) << "unseen, it takes no tap";
}

TEST_F(MapsTest, ALeagueThatIsChangedOverTheRegionIsShownThereAtOnce)
{
    constexpr int HORSE = 5;
    SignInAs("veteran");
    Tap("ButtonPanel/World");
    ASSERT_TRUE(StepUntilScene(GLEnum::SceneType::WorldScene));
    const auto hisPalace = [this] { return m_Player.Tree("WorldUI/Land03/Plaque"); };
    EXPECT_THAT(hisPalace(), HasSubstr("Jade Banner"));
    ASK(GuildChangeName("Willow Guard", callBack));
    ASK(GuildBuyMark(HORSE, callBack));
    EXPECT_THAT(hisPalace(), AllOf(HasSubstr("Willow Guard"), HasSubstr("GuildMark_Horse")));
    EXPECT_EQ(m_Player.Read("BaseUI/GuildLabel"), "Willow Guard") << "it holds the capital, too";
}

TEST_F(MapsTest, ATapOnAnAttackSendsAnInterceptionThatMeetsItOnItsWay)
{
    const int64_t enemyID = BeApproachedBy(KingdomActionType::Attack);
    m_Player.Until("AttackMark");
    m_Player.Press("EnemyAttackUI/ActionUnit");
    SetOut();
    const Ptr<ActionData> interception = Own(KingdomActionType::Intercept);
    ASSERT_TRUE(interception);
    EXPECT_TRUE(User().m_KingdomActionData->GetEnemyData(enemyID)->AlreadyInterceptAttack());

    Skip(TimeSpan::FromSeconds(double(interception->RemainingSeconds() + 1)));
    EXPECT_TRUE(StepUntil([] { return !Own(KingdomActionType::Intercept)->IsOutgoing(); }));
    EXPECT_EQ(User().m_KingdomActionData->EnemyCount(), 0);
}

// The whole way to the attacker's town takes longer than the attack. If the player read that time, he would think that
// the interception comes too late.
TEST_F(MapsTest, TheSetUpTellsHowSoonAnInterceptionMeetsTheAttack)
{
    BeApproachedBy(KingdomActionType::Attack);
    m_Player.Until("AttackMark");
    m_Player.Press("EnemyAttackUI/ActionUnit");
    Tap("[Han Tie-qi]/Select");
    Tap("CorpsUI/OkBtn");
    const std::string told = m_Player.Read("ResUI/Time/CountLabel");
    Tap("ResUI/OkBtn");
    m_Player.UntilGone("KingdomActionPopup");

    const auto printed = [](int64_t seconds)
    { return StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds)); };
    const int64_t seconds = Own(KingdomActionType::Intercept)->m_ReqTime;
    EXPECT_THAT(told, AnyOf(printed(seconds), printed(seconds + 1), printed(seconds + 2)));
}

TEST_F(MapsTest, AnAttackThatHasComeMeanwhileIsNotIntercepted)
{
    BeApproachedBy(KingdomActionType::Attack);
    m_Player.Until("AttackMark");
    m_Player.Press("EnemyAttackUI/ActionUnit");
    Tap("[Han Tie-qi]/Select");
    Tap("CorpsUI/OkBtn");
    Skip(TimeSpan::FromMinutes(10));
    EXPECT_TRUE(StepUntil([] { return User().m_KingdomActionData->EnemyCount() == 0; }));
    Tap("ResUI/OkBtn");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::InvalidTargetMessage));
    m_Player.UntilGone("KingdomActionPopup");
}

TEST_F(MapsTest, ClosingTheSetUpLeavesTheHeroesAsTheyWere)
{
    ShowKingdomOf("veteran");
    const auto strengths = []
    {
        std::vector<int64_t> points;
        for (const Ptr<TerritoryHeroData>& hero : Town().GetActionHeroDataList(false))
            points.insert(points.end(), {hero->GetCorpsAttackPoint(), hero->GetCorpsMovingPoint()});
        return points;
    };
    const std::vector<int64_t> before = strengths();
    for (const char* path : {"Land08", "KingdomLandInfoPopup/Convoy", "[Han Tie-qi]/Select", "[He Qu]/Select",
                             "KingdomActionPopup/CloseBtn"})
        Tap(path);
    Settle();
    EXPECT_EQ(strengths(), before);
}

TEST_F(MapsTest, AVillageThatIsWonCountsAsHisOwnAtOnceAndFliesHisFlag)
{
    ShowKingdomOf("veteran");
    const int villages = User().GetUserTerrKLandResourceVilCount();
    ASK(KingdomVilAbandon(Town().m_KingdomID, GLEnum::KingdomLandIndex(15), callBack));
    EXPECT_EQ(User().GetUserTerrKLandResourceVilCount(), villages - 1);
    EXPECT_FALSE(m_Player.Sees("Land18/FlagUI"));
    Tap("Land18");
    Tap("KingdomLandInfoPopup/Attack");
    SetOut();
    Skip(TimeSpan::FromMinutes(10));
    EXPECT_TRUE(StepUntil([=] { return User().GetUserTerrKLandResourceVilCount() == villages; }));
    EXPECT_TRUE(StepUntil([this] { return m_Player.Sees("Land18/FlagUI"); }));
}

TEST_F(MapsTest, ALandWithoutALordFliesNoFlagAlsoIfTheServerSendsNoSymbol)
{
    ShowKingdomOf("veteran");
    const char* reply = R"({"ResCode": 0, "LandList": [{"LandID": 18, "LandType": 7, "UserID": -1, "UserFlagID": 0}]})";
    Server().Spoil(HeaderIDs::KINGDOM_LAND_LIST, LocalServer::Fault::Answer(*Json::Parse(reply)));
    ASK(KingdomLandList(Town().m_KingdomID, GLEnum::KingdomLandIndex(18), callBack));
    Settle();
    EXPECT_FALSE(m_Player.Sees("Land18/FlagUI/FlagSprite"));
}

TEST_F(MapsTest, TheSignOfTheNextTownLeavesAVillagesFlagFree)
{
    ShowKingdomOf("veteran");
    const auto place = [this](const char* path) { return Widget::WorldBounds(*m_Player.Find(path)); };
    const Rect flag = place("Land15/FlagUI");
    for (const char* sign : {"Land02/NameUI/NameBG", "Land02/GuildUI/BGSprite"})
        EXPECT_TRUE(flag.Intersection(place(sign)).IsEmpty()) << sign;
}

TEST_F(MapsTest, AVillageThatWasGivenUpStaysSoWhenAnOlderReadingOfTheMapComesIn)
{
    constexpr int VILLAGE = 15;
    ShowKingdomOf("veteran");
    Json old;
    Server().WithLord(
        [&](const Seat& seat)
        {
            old = Play(seat, KINGDOM_LAND_LIST,
                       {{"KingdomID", seat.holding.Place.KingdomID}, {"LandIDList", Json::List({VILLAGE})}});
        });
    old["ResCode"] = 0;
    Server().ForgetRequests();
    Server().Spoil(KINGDOM_LAND_LIST, {.reply = old, .isHeld = true});
    Skip(TimeSpan::FromMinutes(10));
    ASSERT_TRUE(Arrived(KINGDOM_LAND_LIST));
    ASK(KingdomVilAbandon(Town().m_KingdomID, GLEnum::KingdomLandIndex(VILLAGE), callBack));
    ASSERT_FALSE(Land(VILLAGE)->IsMine());
    Server().Release();
    WaitAnswered(1);
    EXPECT_FALSE(Land(VILLAGE)->IsMine());
}

TEST_F(MapsTest, APalaceThatFallsToAnArmyWhichTheGameNeverSawIsHisNoMore)
{
    SignInAs("veteran");
    const auto palaces = [] { return User().GetUserTerrKLandCount(GLEnum::KingdomLandType::Shrine); };
    ASSERT_EQ(palaces(), 1);
    Server().WithLord(
        [](const Seat& seat)
        {
            const std::vector<LocalServer::Holding*> holdings = seat.realm.HoldingsOf(seat.lord);
            GiveUp(seat, **std::ranges::find_if(holdings, &LocalServer::Holding::IsShrine));
        });
    EXPECT_TRUE(StepUntil([=] { return palaces() == 0; }));
}

TEST_F(MapsTest, AnAllyIsKnownBeforeHeIsAttackedAndTheBonusesOfTheGuildStay)
{
    ShowKingdomOf("veteran");
    const auto bonus = []
    { return Guilds().GetGuildBuffEffectValue(GLEnum::GuildBuffEffectType::PlusGuildMemberCount); };
    const double before = bonus();
    EXPECT_GT(before, 0);
    const Ptr<KingdomLandData> ally =
        FirstWith(User().CurrKingdomData()->GetLandDataList(), &KingdomLandData::m_UserNickName, "Old Kuang"s);
    // The treaty is so new that the client doesn't know of it.
    Edit(Guilds().MyGuild())->RemoveGuildDiplomacy(ally->m_UserGuildID);
    Open<KingdomLandInfoPopup>([=](auto& popup) { popup.m_SelectedLandData = ally; });
    for (const char* path : {"KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"})
        Tap(path);
    EXPECT_EQ(AnswerDialog(), Printed(::Message::ActionAttackNeighborConfirmMessage));
    EXPECT_EQ(AnswerDialog(false), Printed(::Message::ActionAttackAllianceGuildConfirmMessage));
    EXPECT_EQ(bonus(), before);
}

TEST_F(MapsTest, AnAttackOnWhoIsOnTheHitlistCostsNoReputeAndIsNotSaidTo)
{
    ShowKingdomOf("veteran");
    const Ptr<KingdomLandData> target =
        FirstWith(User().CurrKingdomData()->GetLandDataList(), &KingdomLandData::m_UserNickName, "Old Kuang"s);
    Server().WithLord([&](const Seat& seat) { GuildOf(seat)->Grudges[target->m_UserID] = {"Lady Mei", seat.now}; });
    ASK(MyGuildInfo(callBack));
    const auto repute = [this]
    {
        int64_t count = 0;
        Server().WithLord([&](const Seat& seat)
                          { count = LocalServer::CountOf(seat.lord.Purse, LocalServer::Resource::Reputation); });
        return count;
    };

    const int64_t before = repute();
    Open<KingdomLandInfoPopup>([&](auto& popup) { popup.m_SelectedLandData = target; });
    for (const char* path : {"KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"})
        Tap(path);
    // This dialog warns about attacking an ally. The game doesn't warn about attacking a neighbour, since the target is
    // on the guild's hitlist.
    EXPECT_EQ(AnswerDialog(), Printed(::Message::ActionAttackAllianceGuildConfirmMessage));
    m_Player.UntilGone("KingdomActionPopup");
    EXPECT_EQ(repute(), before);
}

TEST_F(MapsTest, AGuestIsSentBack)
{
    TurnGuestOut("Return");
}

TEST_F(MapsTest, AGuestWhoHasLeftNeedsNotBeSentBack)
{
    SignInAs("veteran");
    Open<DispatchActionPopup>([](auto& popup) { popup.m_DispatchHeroData = Town().GetDispatchDataList(false).at(0); });
    Server().WithLord([](const Seat& seat)
                      { SendHome(seat, HeroesAt(seat, LocalServer::PostKind::Guest, seat.holding.ID)); });
    Tap("DispatchActionPopup/Return");
    AnswerDialog();
    m_Player.UntilGone("DispatchActionPopup");
    EXPECT_FALSE(m_Player.Sees("AlertPopup"));
}

TEST_F(MapsTest, AGuestLeavesWhetherHeIsSeizedOrEscapes)
{
    TurnGuestOut("Capture");
}

TEST_F(MapsTest, AnUnknownAnswerEndsACaptureToo)
{
    SignInAs("veteran");
    Server().Spoil(HeaderIDs::DISPATCHED_HERO_CAPTURE, Fault::Answer(Json::Object({{"CaptureResCode", 9}})));
    Open<DispatchActionPopup>([](auto& popup) { popup.m_DispatchHeroData = Town().GetDispatchDataList(false).at(0); });
    Tap("DispatchActionPopup/Capture");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("DispatchActionPopup");
}

TEST_F(MapsTest, ASupporterIsSentBackOnHisWay)
{
    TurnSupporterAway("Return");
}

TEST_F(MapsTest, ASupporterTurnsWhetherHeIsSeizedOrEscapes)
{
    TurnSupporterAway("Capture");
}

TEST_F(MapsTest, ASupporterWhoArrivesWhileThePlayerIsAskedIsNotSaidToTurnBack)
{
    BeApproachedBy(KingdomActionType::Dispatch);
    m_Player.Until("DispatchMark");
    for (const char* path : {"Btn02_MilitaryMove", "MilitaryMovementPopup/Action", "DispatchActionPopup/Return"})
        Tap(path);
    Skip(TimeSpan::FromMinutes(6));
    WaitAnswered(1);
    AnswerDialog();
    EXPECT_EQ(AnswerDialog(), Printed(::Message::InvalidTargetMessage));
    m_Player.UntilGone("DispatchActionPopup");
}

TEST_F(MapsTest, ARaidTakesTheTimeThatWasShownAndBringsItsLootHome)
{
    ShowKingdomOf("veteran");
    OpenLand(NEIGHBOR);
    for (const char* path : {"KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn"})
        Tap(path);
    Settle();
    const std::string shown = m_Player.Read("ResUI/InfoUI/Time/CountLabel");
    Tap("ResUI/OkBtn");
    AnswerDialog();
    m_Player.UntilGone("KingdomActionPopup");

    const KingdomActionData& marches = *User().m_KingdomActionData;
    const int64_t id = marches.GetCurKingdomActionDataList(Town().m_KingdomID).Get(Land(NEIGHBOR)->m_LandIndex).at(0);
    const TimeSpan way = TimeManager::GetTimeSpan(marches.GetActionData(id)->m_ReqTime);
    EXPECT_EQ(shown, StringUtil::GetBuildTimeString(way));

    Skip(way);
    ASSERT_TRUE(StepUntil([&] { return !marches.GetActionData(id)->IsOutgoing(); }));
    int64_t loot = 0;
    Server().WithLord([&](const Seat& seat) { loot = seat.realm.Marches.at(id).Load[LocalServer::Resource::Wood]; });
    ASSERT_GT(loot, 0);
    const int64_t wood = Town().UICount(Stock::Wood);
    Skip(way);
    EXPECT_TRUE(StepUntil([&] { return !FirstWith(marches.GetActionDataList(), &ActionData::m_ActionID, id); }));
    EXPECT_GE(Town().UICount(Stock::Wood), wood + loot);
    for (const auto& [hiredID, hero] : Town().m_HeroDataDict)
        EXPECT_EQ(hero->CommanderHiredID(), -1) << "at home he follows nobody";
}

TEST_F(MapsTest, ACorpsMarchesWithoutThoseWhoAreOnATotalPatrolThoughTheyAreHurt)
{
    ShowKingdomOf("veteran");
    const Ptr<TerritoryHeroData> follower = Town().GetHeroDataByHeroID(701);
    ASSERT_TRUE(Town().IsCorpsFollower(follower->m_HiredID));
    SendOnTotalPatrol(701);
    ASSERT_TRUE(Own(KingdomActionType::TotalExploration));
    Edit(follower)->m_HitPoint = 0;

    Tap("Land34");
    Tap("KingdomLandInfoPopup/Attack");
    SetOut();
    const Ptr<ActionData> attack = User().m_KingdomActionData->GetActionData(*Town().GetHeroDataByHeroID(801));
    ASSERT_TRUE(attack);
    EXPECT_FALSE(attack->HasHero(follower->m_HiredID));

    // Twelve hours later, all four heroes of the corps are back in the town.
    Skip(TimeSpan::FromHours(12));
    const auto countHere = [&]
    { return Town().GetHeroCorpsData(follower->m_HiredID)->HeroesHere(*User().CurrTerritoryData()).size(); };
    EXPECT_TRUE(StepUntil([&] { return countHere() == 4; })) << countHere();
}

TEST_F(MapsTest, AHurtCorpsStaysHomeAndTheChoiceBeforeItIsDropped)
{
    ShowKingdomOf("veteran");
    for (const Ptr<TerritoryHeroData>& hero : Town().GetMovableHeroDataList(false))
        if (Town().IsCorpsFollower(hero->m_HiredID))
            Edit(hero)->m_HitPoint = 0;
    OpenLand(NEIGHBOR);
    for (const char* path : {"KingdomLandInfoPopup/Attack", "[Gu Song]/Select", "[Han Tie-qi]/Select"})
        Tap(path);
    EXPECT_THAT(AnswerDialog(false), HasSubstr("heal the injured"));
    EXPECT_FALSE(m_Player.Sees("Deselect"));
    EXPECT_EQ(m_Player.Read("CorpsUI/InfoUI/ArmUnit"), "0");
}

TEST_F(MapsTest, AWeakerCorpsTakesOverNoMoreThanItCanCarry)
{
    ShowKingdomOf("veteran");
    OpenLand(NEIGHBOR);
    for (const char* path : {"KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/ResBtn",
                             "ResMaxBtn", "KingdomActionResPopup/OK", "ResUI/BackBtn", "[Gu Song]/Select",
                             "CorpsUI/OkBtn", "ResUI/ResBtn", "KingdomActionResPopup/OK"})
        Tap(path);
    Settle();
    EXPECT_EQ(m_Player.Read("ResUI/Convoy/CountLabel"), "3,290 / 3,290");
}

TEST_F(MapsTest, WhoSendsALegionWhereThereIsNoRoomForItIsToldBefore)
{
    constexpr int FULL_TOWN = 8, PALACE = 0;
    ShowKingdomOf("veteran");
    // Give the hero He Qu (702) a corps. Without the technology AppliedMath, the lord's other holdings have room for
    // only one corps each.
    Server().WithLord(
        [](const Seat& seat)
        {
            const int64_t corpsID = seat.NewID();
            seat.holding.Corps[corpsID] = {.ID = corpsID, .MasterID = HiredAs(seat, 702)->ID, .Flag = 2};
            seat.lord.Arts[GLEnum::TechnologyType::AppliedMath].Level = 0;
        });
    ASK(TerritoryInfoRefresh(callBack));
    const auto send = [&](const std::string& commander, int land)
    {
        OpenLand(land);
        for (const std::string& path :
             {"KingdomLandInfoPopup/Moving"s, "[" + commander + "]/Select", "CorpsUI/OkBtn"s, "ResUI/OkBtn"s})
            Tap(path);
    };
    send("Han Tie-qi", FULL_TOWN);
    EXPECT_THAT(AnswerDialog(false), HasSubstr("Room for legions in Heron Ford: 0"));
    Tap("KingdomActionPopup/CloseBtn");
    Tap("KingdomLandInfoPopup/CloseBtn");
    m_Player.UntilGone("KingdomLandInfoPopup");

    send("Han Tie-qi", PALACE);
    m_Player.UntilGone("KingdomLandInfoPopup");
    EXPECT_TRUE(Own(KingdomActionType::Moving));
    send("He Qu", PALACE);
    EXPECT_THAT(AnswerDialog(), HasSubstr("Room for legions in Cloud Gate: 0")) << "the other is on its way";
    m_Player.UntilGone("KingdomActionPopup");
}

TEST_F(MapsTest, PioneersWhoseNewTownCanHaveNoLegionAreToldBefore)
{
    ShowKingdomOf("veteran");
    Server().WithLord(
        [](const Seat& seat)
        {
            using enum GLEnum::TechnologyType;
            seat.lord.Arts[HorseRiding].Level = seat.lord.Arts[AppliedMath].Level = 0;
            seat.lord.Arts[Physics].Level = 3;
        });
    ASK(TerritoryInfoRefresh(callBack));
    OpenLand(9);
    for (const char* path : {"KingdomLandInfoPopup/Settlement", "[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/LordBtn",
                             "[Little Dou]/Select", "CorpsUI/OkBtn", "ResUI/OkBtn"})
        Tap(path);
    EXPECT_THAT(AnswerDialog(), HasSubstr("Room for legions in"));
    m_Player.Until("InputWithTipPopup/OK");
}

TEST_F(MapsTest, ALoneHeroSettlesOnceTheWaitIsBoughtOff)
{
    ShowKingdomOf("veteran");
    ASK(KingdomTerrAbandon(Town().m_KingdomID, GLEnum::KingdomLandIndex(8), callBack));
    Server().WithLord([](const Seat& seat) { EditUser().m_SettlementActionTime = seat.lord.Settlement = seat.now; });
    OpenLand(9);
    for (const char* path : {"KingdomLandInfoPopup/Settlement", "[Gu Song]/Select", "CorpsUI/OkBtn"})
        Tap(path);
    BuyOffTheWait();
    m_Player.Until("InputWithTipPopup/OK");
    m_Player.Type("InputWithTipPopup/Input", "Outpost");
    Tap("InputWithTipPopup/OK");
    AnswerDialog();
    m_Player.UntilGone("KingdomActionPopup");
    EXPECT_TRUE(Own(KingdomActionType::Settlement));
    EXPECT_GT(User().SettlementActionRemainingSeconds(), 0);

    // These pioneers will found his last town. Nobody else should pay to set out, only to turn back at the site.
    OpenLand(10);
    Tap("KingdomLandInfoPopup/Settlement");
    EXPECT_THAT(AnswerDialog(), HasSubstr("Town Limit"));
}

TEST_F(MapsTest, AShrineIsAttackedOnceTheWaitIsBoughtOff)
{
    ShowKingdomOf("veteran");
    Server().WithLord([](const Seat& seat) { EditUser().m_ShrineActionTime = seat.lord.ShrineAction = seat.now; });
    ASK(KingdomInfo(Town().m_KingdomID - 1, callBack));
    OpenLand(0);
    for (const char* path : {"KingdomLandInfoPopup/Attack", "[Gu Song]/Select", "CorpsUI/OkBtn"})
        Tap(path);
    BuyOffTheWait();
    for (Settle(); m_Player.Sees("Btn00"); Settle())
        Tap("Btn00");
    m_Player.UntilGone("KingdomActionPopup");
    EXPECT_EQ(User()
                  .m_KingdomActionData->GetCurKingdomActionDataList(User().m_CurrKingdomID)
                  .Get(Land(0)->m_LandIndex)
                  .size(),
              1u);
    EXPECT_GT(User().ShrineActionRemainingSeconds(), 0);
}

TEST_F(MapsTest, ALandWhoseFateIsUnknownIsNotShownAnyLonger)
{
    ShowKingdomOf("veteran");
    Server().Spoil(KINGDOM_VIL_ABANDON, Fault::Drop());
    OpenLand(15);
    Tap("KingdomLandInfoPopup/ResVilAbandon");
    AnswerDialog();
    AnswerDialog();
    m_Player.UntilGone("KingdomLandInfoPopup");
    EXPECT_TRUE(StepUntil([&] { return !m_Player.Find("Land15/GuildUI")->IsActive(); }));

    Server().Spoil(KINGDOM_TERR_ABANDON, Fault::Drop());
    OpenLand(8);
    Tap("KingdomLandInfoPopup/TerritoryAbandon");
    AnswerDialog();
    AnswerDialog();
    Tap("AlertPopup/Btn00");
    m_Player.Expect("AlertPopup", "Can't connect");
    AnswerDialog();
    m_Player.Expect("Land08/NameLabel", "Abandoned Town");
}

TEST_F(MapsTest, MercenariesAreCountedThoughTheReplyWasLost)
{
    ShowKingdomOf("veteran");
    Server().Spoil(KINGDOM_VIL_RECRUIT, Fault::Drop());
    OpenLand(15);
    for (const char* path : {"KingdomLandInfoPopup/Recruiting", "MercenaryItemUI0/Recruit", "ArmUnitDrillPopup/OK"})
        Tap(path);
    AnswerDialog();
    m_Player.UntilGone("MercenaryRecruitPopup");
    Tap("KingdomLandInfoPopup/Recruiting");
    m_Player.Expect("MercenaryItemUI0/Portrait/CaptionLabel", "1");
}

TEST_F(MapsTest, ALordIsAskedIntoTheFamilyFromHisLandAndTheRequestTakenBack)
{
    ShowKingdomOf("veteran");
    // The client still believes that the limit of open family requests is reached. But all of them have been answered.
    EditUser().m_CurrFamilyReqCount = User().CurrFamilyMaxCount();
    OpenLand(1);
    for (const char* path : {"KingdomLandInfoPopup/FamilyReq", "Btn00", "KingdomLandInfoPopup/FamilyWait", "Btn00"})
        Tap(path);
    m_Player.Until("KingdomLandInfoPopup/FamilyReq");
    EXPECT_EQ(Land(1)->m_FamilyState, GLEnum::FamilyState::None);
}

TEST_F(MapsTest, ACorpsThatIsBeingSentOutWaitsForWhoComesHomeHurt)
{
    ShowKingdomOf("veteran");
    SendOnTotalPatrol(701);
    for (const char* button : {"Land34", "KingdomLandInfoPopup/Attack", "[Han Tie-qi]/Select", "CorpsUI/OkBtn"})
        Tap(button);
    ASSERT_TRUE(m_Player.Sees("ResUI/OkBtn"));
    SetHitPoints(701, 0);
    for (int leg = 0; leg < 2; ++leg)
    {
        Skip(TimeSpan::FromMinutes(5));
        WaitAnswered(2);
    }
    m_Player.UntilGone("ResUI/OkBtn");
    Tap("[Han Tie-qi]/Select");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::CorpsMemberIsHurtMessage));
}

TEST_F(MapsTest, AnArmyThatFallsWhileThePlayerIsAskedIsNotSentOut)
{
    ShowKingdomOf("veteran");
    Tap("Land34");
    Tap("KingdomLandInfoPopup/Attack");
    Tap("[Han Tie-qi]/Select");
    Tap("CorpsUI/OkBtn");
    ASSERT_TRUE(m_Player.Sees("ResUI/OkBtn"));
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
            {
                hero.HitPoints = 0;
                hero.Units.clear();
            }
        });
    ASK(KingdomActionCheck(callBack, true));
    Settle();
    EXPECT_FALSE(m_Player.Sees("ResUI/OkBtn"));
    Tap("CorpsUI/OkBtn");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::CantActionNoHeroMessage));
}

TEST_F(MapsTest, WhoFellUnheardOfStaysAtHomeAndIsShownThere)
{
    ShowKingdomOf("veteran");
    for (const char* button : {"Land34", "KingdomLandInfoPopup/Attack", "[He Qu]/Select", "CorpsUI/OkBtn"})
        Tap(button);
    Server().WithLord(
        [](const Seat& seat)
        {
            for (auto& [id, hero] : seat.holding.Heroes)
                hero.HitPoints = 0;
        });
    Tap("ResUI/OkBtn");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::CantActionAbnormalDataMessage));
    EXPECT_TRUE(StepUntilScene(GLEnum::SceneType::TerritoryScene));
    EXPECT_THAT(Town().GetMovableHeroDataList(true), IsEmpty());
}

TEST_F(MapsTest, WhoIsToGovernAPalaceDoesNotMarchOnItAlone)
{
    ShowKingdomOf("veteran");
    Open<KingdomActionPopup>(
        [](KingdomActionPopup& popup)
        {
            popup.m_SelectedLandData = Land(0);
            popup.m_SelectedActionType = KingdomActionType::Attack;
        });
    for (const char* button : {"[Han Tie-qi]/Select", "CorpsUI/OkBtn", "ResUI/LordBtn", "[He Qu]/Select"})
        Tap(button);
    AnswerDialog();
    m_Player.Until("[He Qu]/Deselect");
    Tap("CorpsUI/OkBtn");
    ASSERT_TRUE(m_Player.Sees("ResUI/OkBtn"));
    const auto fell = [&](int heroID)
    {
        SetHitPoints(heroID, 0);
        ASK(KingdomActionCheck(callBack, true));
        Settle();
    };
    constexpr int HE_QU = 702, HAN_TIE_QI = 801;
    fell(HE_QU);
    EXPECT_FALSE(m_Player.Sees("ResUI/OkBtn")) << "he can't go there himself";

    // Once He Qu is healed, he can be chosen to lead the corps.
    SetHitPoints(HE_QU, 1);
    ASK(KingdomActionCheck(callBack, true));
    Tap("ResUI/BackBtn");
    Tap("[He Qu]/Select");
    m_Player.Expect("CorpsUI/InfoUI/MasterUI", std::to_string(Town().GetHeroDataByHeroID(HE_QU)->m_Level));
    Tap("[Han Tie-qi]/Select");
    Tap("CorpsUI/OkBtn");
    Tap("ResUI/LordBtn");
    Tap("[Gu Song]/Select");
    AnswerDialog();
    m_Player.Until("[Gu Song]/Deselect");
    Tap("CorpsUI/OkBtn");
    ASSERT_TRUE(m_Player.Sees("ResUI/OkBtn"));
    fell(HAN_TIE_QI);
    EXPECT_FALSE(m_Player.Sees("ResUI/OkBtn"));
}

TEST_F(MapsTest, WhoCannotSummonTheYellowTurbansIsToldWhy)
{
    using namespace LocalServer;
    SignInAs("veteran");
    const auto guYan = [](const Seat& seat) { return LordNamed(seat, "Gu Yan")->ID; };
    const std::pair<::Message, std::function<void(const Seat&)>> CASES[] = {
        {::Message::CantActionAttackDependencyMessage, [&](const Seat& seat)
         { Conclude(seat, *GuildOf(seat), *GuildOf(seat, guYan(seat)), GLEnum::GuildDiplomacyStatus::Dependency); }},
        {::Message::CantActionBankruptcyMessage,
         [&](const Seat& seat) { GuildOf(seat, guYan(seat))->BankruptcyTime = seat.now; }},
        {::Message::CantActionAttackGuildMemberMessage,
         [&](const Seat& seat)
         {
             LeaveGuild(seat, *GuildOf(seat, guYan(seat)), guYan(seat));
             JoinGuild(seat, *GuildOf(seat), guYan(seat));
         }},
        {::Message::BaseFailBankruptcy, [](const Seat& seat) { GuildOf(seat)->BankruptcyTime = seat.now; }}};
    for (const auto& [message, bringAbout] : CASES)
    {
        Server().WithLord(bringAbout);
        Restart();
        ShowKingdomOf("veteran");
        ASK(KingdomInfo(Town().m_KingdomID - 1, callBack));
        OpenLand(0);
        Tap("KingdomLandInfoPopup/CallHellArmUnit");
        EXPECT_EQ(AnswerDialog(), Printed(message));
    }
}

TEST_F(MapsTest, TheYellowTurbansCanBeSummonedOnceALeagueIsNoVassalAnyMore)
{
    using namespace LocalServer;
    SignInAs("veteran");
    Server().WithLord(
        [](const Seat& seat)
        {
            Conclude(seat, *GuildOf(seat), *GuildOf(seat, LordNamed(seat, "Gu Yan")->ID),
                     GLEnum::GuildDiplomacyStatus::Dependency);
        });
    Restart();
    ShowKingdomOf("veteran");
    ASK(KingdomInfo(Town().m_KingdomID - 1, callBack));
    OpenLand(0);
    Server().WithLord([](const Seat& seat) { seat.realm.Treaties.clear(); });
    // The game doesn't know this yet, so it refuses once, and then reads the player's guild again.
    Tap("KingdomLandInfoPopup/CallHellArmUnit");
    EXPECT_EQ(AnswerDialog(), Printed(::Message::CantActionAttackDependencyMessage));
    WaitAnswered(1);
    Tap("KingdomLandInfoPopup/CallHellArmUnit");
    m_Player.Expect("AlertPopup", "Repute");
}

TEST_F(MapsTest, NobodyGivesOrdersToAnothersMarchOrLand)
{
    SignInAs("veteran");
    const int64_t enemyID = User().m_KingdomActionData->GetEnemyDataList().at(0)->m_ActionID;
    const int64_t ownID = Own(KingdomActionType::Attack)->m_ActionID;
    Server().WithLord(
        [&](const Seat& seat)
        {
            using namespace LocalServer;
            const auto diamonds = AmountOf(seat, Resource::Diamond);
            EXPECT_THROW(Play(seat, KINGDOM_ACTION_BACK, {{"ActionID", enemyID}}), BadRequest);
            EXPECT_EQ(Play(seat, KINGDOM_ACTION_INACTIVATE, {{"ActionID", ownID}}).GetInt("InactivateResCode"),
                      KingdomActionInactivateCBData::ACTION_FAIL_INVALID)
                << "only what comes at him can be hidden";
            EXPECT_EQ(Play(seat, DISPATCHED_HERO_CAPTURE, {{"ActionID", enemyID}, {"HiredIDList", Json::List({})}})
                          .GetInt("CaptureResCode"),
                      DispatchedHeroCaptureCBData::CAPTURE_FAIL_INVALID);
            // Only a march that is already on its way back can be brought home at once.
            for (const int64_t id : {enemyID, ownID})
                EXPECT_EQ(Play(seat, KINGDOM_ACTION_CANCEL, {{"ActionID", id}}).GetInt("ActionResCode"),
                          KingdomActionCancelCBData::ACTION_FAIL_INVALID);
            for (const Place place : {seat.holding.Place, seat.realm.Marches.at(enemyID).From})
                for (const auto& [abandon, refusal] :
                     std::map<int, int>{{KINGDOM_VIL_ABANDON, KingdomVilAbandonCBData::ABANDON_FAIL_OTHERS},
                                        {KINGDOM_TERR_ABANDON, KingdomTerrAbandonCBData::ABANDON_FAIL_INVALID},
                                        {KINGDOM_SHRINE_ABANDON, KingdomShrineAbandonCBData::ABANDON_FAIL_INVALID}})
                    EXPECT_EQ(Play(seat, abandon, {{"KingdomID", place.KingdomID}, {"KingdomLandID", place.LandID}})
                                  .GetInt("AbandonResCode"),
                              refusal);
            EXPECT_EQ(AmountOf(seat, Resource::Diamond), diamonds);
        });
}
} // namespace
