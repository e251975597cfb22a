// Tests of marches under way and the requests that check them, and of the costs of a march that is being prepared.

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/ActionDataSerializer.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Tests/Project/Data/MapTest.h"

namespace
{
using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int CHECK = HeaderIDs::KINGDOM_ACTION_CHECK;
constexpr std::string_view ENDED = R"({"ReqTime": 0})";

class MarchTest : public MapTest
{
protected:
    MarchTest()
    {
        for (const int followUp : {HeaderIDs::MESSAGE_COUNT, HeaderIDs::KINGDOM_LAND_LIST})
            AnswerWith(followUp, "{}", 20);
        AnswerWith(HeaderIDs::ARMY_BASE_ADDR_INFO, R"({"ArmyBaseInfoResCode": 1})", 20);
        m_Setup.SetStartTerritory(m_Town);
    }

    static void Read(const Json& reply) { ActionDataSerializer::DoJsonDeserialize(Marches(), reply); }

    void Target(LandType type, int world, int64_t kingdom, int64_t userID = 8)
    {
        const auto land = m_Setup.m_TargetLandData = MakePtr<KingdomLandData>();
        Edit(land)->m_LandType = type;
        Edit(land)->m_Kingdom = {.m_WorldAddress = world, .m_KingdomID = kingdom * 100, .m_KingdomAddress = kingdom};
        Edit(land)->m_LandIndex = Index::Land09;
        Edit(land)->m_UserID = userID;
        Edit(land)->m_AddrX = 30;
        Edit(land)->m_AddrY = -40;
    }

    KingdomActionReqData m_Setup;
};

TEST_F(MarchTest, AMarchIsReadByWhoseItIs)
{
    const Json data = March(5, R"({"SubActionID": 6, "InactiveFlag": 1, "StartTime": "2030-05-01 11:59:45",
        "RemainingReqTime": 180, "GoldCount": 1.5, "FoodCount": 2, "WoodCount": 3, "IronCount": 4, "HeroMasterID": 101,
        "CorpsFlagID": 9, "Value": "2", "CorpsHeroList": [101, 102], "S_MarkID": 11, "S_FamilyState": 1, "S_Value1": 4,
        "T_FamilyState": 1, "T_Value1": 3, "T_KingdomLandType": 1, "T_WorldAddress": 12, "T_KingdomAddress": 44,
        "T_KingdomLandNameValue": "\"Moor\"", "T_UserNickName": "Cao", "T_GuildID": 61})");
    Read(MarchLists({data}, {data}));

    ActionData& own = *Edit(Marches().GetActionData(5));
    EXPECT_EQ(std::tie(own.m_InactiveFlag, own.m_GoldCount, own.m_FoodCount, own.m_WoodCount, own.m_IronCount,
                       own.m_MasterHeroData->m_ID, own.m_CorpsFlagID, own.m_Value),
              std::tuple(KingdomInactiveFlag::InActive, 1.5, 2, 3, 4, 101, 9, "2"));
    EXPECT_EQ(std::tuple(own.ProgressValue(), own.RemainingSeconds(), own.RealActionReqSeconds(), own.CrashProcess(),
                         own.IsInterceptAttack()),
              std::tuple(0.25f, 45, 240, 0.25f, true));
    const KingdomLandData& target = *own.m_TargetLandData;
    EXPECT_EQ(std::tuple(target.AddrString(), target.IsShrine(), target.LandName(), target.m_UserNickName,
                         target.m_UserGuildID),
              std::tuple("12, 44, 9", true, "Moor", "Cao", 61));

    const auto sides = [](const ActionData& march)
    {
        const KingdomLandData &start = *march.m_StartLandData, &end = *march.m_TargetLandData;
        return std::tuple(march.m_IsEnemyData, march.m_HeroHiredIDList.size(), start.m_MarkID, int(start.m_FamilyState),
                          start.m_Value1, int(end.m_FamilyState), end.m_Value1);
    };
    EXPECT_EQ(sides(own), std::tuple(false, 2u, -1, 0, 4, 1, 3));
    EXPECT_EQ(sides(*Marches().GetEnemyData(5)), std::tuple(true, 0u, 11, 1, -1, 0, -1));

    ActionDataSerializer::DoJsonDeserializeActionData(own, data, false);
    EXPECT_THAT(own.m_HeroHiredIDList, ElementsAre(101, 102)) << "not twice";
}

TEST_F(MarchTest, TheListsOfIDsDecideWhoStays)
{
    Read(MarchLists({March(5), March(6), March(7)}));
    const Ptr<ActionData> kept = Marches().GetActionData(5);
    Read(With(MarchLists({March(8)}), R"({"ActionIDList": [5, 7]})"));
    EXPECT_THAT(IDs(Marches().GetActionDataList()), testing::UnorderedElementsAre(5, 7, 8));
    EXPECT_THAT(IDs(Marches().LastRemovedActionDataSet()), ElementsAre(6));
    EXPECT_EQ(Marches().GetActionData(5), kept);
    Read(Parsed(R"({"ActionIDList": [5, 7, 8]})"));
    EXPECT_THAT(Marches().LastRemovedActionDataSet(), IsEmpty());

    const Json coming = MarchLists({}, {March(1), March(2, R"({"ActionType": 5})"), March(3, R"({"ActionType": 33})")});
    Read(coming);
    Read(coming);
    EXPECT_EQ(std::tuple(Marches().TotalActionCount(), Marches().EnemyAttackCountExceptHideAction(),
                         Marches().EnemyDispatchCount()),
              std::tuple(3, 2, 1))
        << "a march that comes again counts once";

    Marches().RemoveEnemyData(2);
    Marches().RemoveActionData(5);
    EXPECT_EQ(std::pair(Marches().TotalActionCount(), Marches().EnemyDispatchCount()), std::pair(2, 0));
    EXPECT_THAT(TakeWarnings(), testing::Contains("KingdomActionData::RemoveActionData(5): key has not found!"));
}

TEST_F(MarchTest, MapsAndScreensFindTheirMarches)
{
    Read(MarchLists({March(1), March(2, R"({"ActionType": 5, "CorpsHeroList": [11]})"),
                     March(3, R"({"ActionFlag": 0, "T_TerritoryID": 81, "S_TerritoryID": 71})"),
                     March(4, R"({"T_KingdomID": 400, "T_KingdomLandID": 2, "T_UserID": -1, "S_TerritoryID": 72})")},
                    {March(9)}));
    EXPECT_THAT(Marches().GetCurKingdomActionDataList(300).Values(), ElementsAre(ElementsAre(1, 2)));
    EXPECT_THAT(Marches().GetCurKingdomEnemyDataList(300).Get(Index::Land09), ElementsAre(9));
    EXPECT_THAT(Marches().GetEtcKingdomActionDataList(300).Keys(), ElementsAre(Index::Land02));
    EXPECT_THAT(Marches().GetCurArmyBaseActionIDList(400), ElementsAre(4));
    EXPECT_THAT(Marches().GetCurArmyBaseActionDataList(400).Get(Index::Land02), ElementsAre(4));

    EXPECT_TRUE(Marches().HasAttackingAction(80) && Marches().HasDispatchingAction(80));
    EXPECT_FALSE(Marches().HasAttackingAction(81)) << "on its way back";
    EXPECT_TRUE(Marches().HasAttackScoutingAction(71));
    EXPECT_FALSE(Marches().HasAttackScoutingAction(72)) << "against nobody";
    EXPECT_TRUE(Marches().IsMovingHero(*Hero(11)));
    EXPECT_FALSE(Marches().IsMovingHero(*Hero(12)));

    Target(LandType::Territory, 1, 3);
    for (const auto& [type, isUnderWay] :
         {std::pair(ActionType::Attack, true), {ActionType::Scouting, false}, {ActionType::Dispatch, false}})
    {
        m_Setup.m_ActionType = type;
        EXPECT_EQ(Marches().HasAlreadyMovingAction(m_Setup), isUnderWay) << NameOf(type);
    }
}

TEST_F(MarchTest, ThePlayersChangesReachTheCopiesOfHisLands)
{
    Read(MarchLists({March(1)},
                    {March(2, R"({"S_UserID": 8, "S_TerritoryID": 80, "T_UserID": 7, "T_TerritoryID": 70})")}));
    EditUser().m_NickName = "Liu";
    Marches().UpdateUserNickName();
    Marches().UpdateTerrName(70, "Lin");
    Marches().UpdateKingdomLordHero(Hero(11));

    const auto facts = [](const Ptr<KingdomLandData>& land)
    { return std::tuple(land->m_UserNickName, land->TerritoryName(), land->m_LordHeroHiredID); };
    const ActionData &own = *Marches().GetActionData(1), &enemy = *Marches().GetEnemyData(2);
    for (const auto& mine : {own.m_StartLandData, enemy.m_TargetLandData})
        EXPECT_EQ(facts(mine), std::tuple("Liu", "Lin", 11));
    for (const auto& others : {own.m_TargetLandData, enemy.m_StartLandData})
        EXPECT_EQ(facts(others), std::tuple("", "", 0));
}

// ---- Requesting the results of ended marches

TEST_F(MarchTest, MarchesThatEndTogetherSendOneCheckAndTheNextWaits)
{
    const std::string_view soon = R"({"ReqTime": 1})";
    const Json lists = MarchLists({March(1, soon), March(2, soon)}, {March(3, soon)});
    Read(lists);
    AnswerWith(CHECK, lists.ToText(), 2);
    Watch(0.75);
    EXPECT_EQ(Asked(CHECK), 0u);
    Watch(2);
    EXPECT_EQ(Asked(CHECK), 1u);
    EXPECT_TRUE(Marches().IsActionChecking());
    Watch(1.5);
    EXPECT_EQ(Asked(CHECK), 2u);
}

TEST_F(MarchTest, ABadLineIsTriedAgainButARefusalWaitsForTheNextList)
{
    const Json lists = MarchLists({March(1, ENDED)});
    Read(lists);
    Server().Spoil(CHECK, Fault::Drop());
    Watch(1);
    Server().Spoil(CHECK, Fault::Refuse(CommonCBData::UNDEFINED_PROTOCOL));
    Watch(10);
    EXPECT_EQ(Asked(CHECK), 2u);

    Read(lists);
    AnswerWith(CHECK, "{}");
    Watch(10);
    EXPECT_EQ(std::pair(Asked(CHECK), Marches().ActionCount()), std::pair(size_t(3), 0));
}

TEST_F(MarchTest, WhatTheServerHasSignalledIsAskedAgainAfterABadLine)
{
    Server().Spoil(CHECK, Fault::Drop(), 2);
    AnswerWith(CHECK, MarchLists({}, {March(1)}).ToText());
    Marches().CheckAll();
    Watch(10);
    EXPECT_EQ(std::pair(Asked(CHECK), Marches().EnemyCount()), std::pair(size_t(3), 1));
}

TEST_F(MarchTest, ALineThatStaysDeadIsAskedLessAndLess)
{
    Server().Spoil(CHECK, Fault::Drop(), LocalServer::Server::ALWAYS);
    Marches().CheckAll();
    Watch(300);
    EXPECT_THAT(Asked(CHECK), testing::AllOf(testing::Gt(5), testing::Lt(20)));

    // After a successful reply, the pause before a retry is short again.
    Server().Mend();
    AnswerWith(CHECK, "{}");
    Watch(31);
    Server().Spoil(CHECK, Fault::Drop());
    AnswerWith(CHECK, "{}");
    Server().ForgetRequests();
    Marches().CheckAll();
    Watch(5);
    EXPECT_EQ(Asked(CHECK), 2u);

    // While the connection is down, the game asks about an ended march less and less often.
    Server().Spoil(CHECK, Fault::Drop(), LocalServer::Server::ALWAYS);
    Read(MarchLists({March(1, ENDED)}));
    Server().ForgetRequests();
    Watch(300);
    EXPECT_THAT(Asked(CHECK), testing::AllOf(testing::Gt(5), testing::Lt(20)));
}

TEST_F(MarchTest, WhatHasEndedRefreshesTheLandsThatItTouched)
{
    EditUser().m_CurrKingdomID = 300;
    const auto capital = MakePtr<ArmyBaseLandData>();
    capital->m_Kingdom.m_WorldID = 1;
    Edit(User().m_ArmyBaseData)->m_CapitalLandData = capital;
    const std::string_view toBase = R"({"ActionType": 30, "T_KingdomID": 901, "T_KingdomLandType": 102})";
    Read(MarchLists({March(1, ENDED), March(2, R"({"T_KingdomLandID": 12})"),
                     March(3, R"({"ActionType": 11, "T_KingdomLandID": 13})"),
                     March(4, R"({"T_KingdomID": 400, "T_KingdomLandID": 14})"), March(5, toBase), March(6, toBase)}));
    AnswerWith(CHECK, "{}");
    Watch(1);

    EXPECT_EQ(Asked(HeaderIDs::MESSAGE_COUNT), 1u);
    // One request asks for all the lands. It may be repeated if another reply has made its answer outdated.
    ASSERT_GE(Asked(HeaderIDs::KINGDOM_LAND_LIST), 1u);
    for (const LocalServer::Request& request : Server().Requests(HeaderIDs::KINGDOM_LAND_LIST))
        EXPECT_EQ(request.fields["LandIDList"].ToText(), "[9,12]");
    ASSERT_EQ(Asked(HeaderIDs::ARMY_BASE_ADDR_INFO), 1u);
    EXPECT_FALSE(Server().Requests(HeaderIDs::ARMY_BASE_ADDR_INFO)[0].fields.Has("TerritoryID"));
}

TEST_F(MarchTest, WhoeverScoutsSearchesOrFightsMayFulfilAQuest)
{
    LoadGameTables({CodeTable::Quest});
    // Quest 202 asks for a scouting march. Quest 201 asks the player to own a village.
    EditUser().ExtractUserQuestList(
        Parsed(R"({"QuestList": [{"OrderedID": 1, "QuestID": 202, "MissionID": 1, "ProgressType": 1},
                                 {"OrderedID": 2, "QuestID": 201, "MissionID": 1, "ProgressType": 1}]})"));
    using enum ActionType;
    const std::pair<ActionType, bool> CASES[] = {{Moving, false},          {Scouting, true},   {BaseScouting, true},
                                                 {Attack, true},           {BaseAttack, true}, {Exploration, true},
                                                 {TotalExploration, true}, {Intercept, true},  {BaseMoving, false}};
    AnswerWith(HeaderIDs::QUEST_COUNT, "{}", std::size(CASES) + 1);
    AnswerWith(CHECK, "{}", std::size(CASES) + 1);
    size_t asked = 0;
    for (const auto& [type, mayCount] : CASES)
    {
        Json march = March(1, ENDED);
        march["ActionType"] = int(type);
        Read(MarchLists({march}));
        Watch(3);
        EXPECT_EQ(Asked(HeaderIDs::QUEST_COUNT), asked += mayCount) << NameOf(type);
    }

    Read(MarchLists({With(March(1, ENDED), R"({"ActionType": 3})"), March(2, ENDED)}));
    Watch(3);
    EXPECT_EQ(Asked(HeaderIDs::QUEST_COUNT), asked + 1) << "an attack that has ended together with another march";
}

TEST_F(MarchTest, AnAssaultOnWhereThePlayerIsSendsHimHome)
{
    std::vector<int64_t> homes;
    MarchNews::Inst().SentHome.Add([&](int64_t territoryID) { homes.push_back(territoryID); });
    EditUser().m_PrimaryTerritoryID = 60;
    const std::pair<std::string_view, size_t> CASES[] = {
        {R"({"T_KingdomLandType": 1, "T_KingdomLandID": 5})", 1},
        {R"({"T_KingdomLandType": 1, "T_KingdomLandID": 6})", 0},
        {R"({"T_KingdomLandType": 0, "T_KingdomLandID": 5})", 0},
        {R"({"T_KingdomLandType": 1, "T_KingdomLandID": 5, "ActionType": 1})", 0},
        {R"({"T_KingdomLandType": 101, "T_KingdomLandID": 5, "ActionType": 30})", 1}};
    AnswerWith(CHECK, "{}", std::size(CASES));
    for (const auto& [march, times] : CASES)
    {
        Read(MarchLists({}, {With(March(1, ENDED), march)}));
        Watch(3);
        EXPECT_EQ(std::exchange(homes, {}), std::vector<int64_t>(times, 60)) << march;
    }
}

// For the server, a march may end a second earlier than for the game.
TEST_F(MarchTest, AnAssaultThatHasJustEndedForTheServerSendsHimHomeToo)
{
    size_t sentHome = 0;
    MarchNews::Inst().SentHome.Add([&] { ++sentHome; });
    AnswerWith(CHECK, MarchLists({}).ToText(), 2);
    for (const auto& [seconds, times] : {std::pair(1, 1u), {60, 0u}})
    {
        const Json coming = Json::Object({{"T_KingdomLandType", 1}, {"T_KingdomLandID", 5}, {"ReqTime", seconds}});
        Read(MarchLists({}, {With(March(1), coming.ToText())}));
        Marches().CheckAll();
        Watch(0.5);
        EXPECT_EQ(Marches().EnemyCount(), 0);
        EXPECT_EQ(std::exchange(sentHome, 0), times) << seconds;
    }
}

TEST_F(MarchTest, AnAssaultThatEndsTogetherWithAMarchOfHisOwnSendsHimHomeToo)
{
    size_t sentHome = 0;
    MarchNews::Inst().SentHome.Add([&] { ++sentHome; });
    AnswerWith(CHECK, MarchLists({}).ToText());
    Read(MarchLists({With(March(1, ENDED), R"({"ActionType": 3})")},
                    {With(March(2, ENDED), R"({"T_KingdomLandType": 1, "T_KingdomLandID": 5})")}));
    Watch(3);
    EXPECT_EQ(sentHome, 1u);
}

// ---- Preparing a march

TEST_F(MarchTest, TheFirstHeroCommandsAndAllBringTheirUnits)
{
    EXPECT_EQ(std::tuple(m_Setup.GetCorpsMovingPoint(), m_Setup.HeroAvgLevel(), m_Setup.GetBigCrackProbability()),
              std::tuple(1, 0, 0.f));
    const auto a = Hero(1), b = Hero(2), c = Hero(3);
    Edit(a)->SetArmUnitCount(101, 10);
    Edit(b)->SetArmUnitCount(101, 5);
    Edit(c)->SetArmUnitCount(103, 2);
    Edit(c)->m_Level = 20;
    for (const auto& hero : {a, b, c})
        EXPECT_TRUE(m_Setup.RegisterCorpsHero(hero));
    EXPECT_EQ(m_Setup.Corps()->GetArmUnitCount(101), 15);
    EXPECT_EQ(m_Setup.GetCorpsMovingPoint(), DM::Inst().GetArmUnitData(103)->m_MovingPoint) << "the slowest";

    EXPECT_FALSE(m_Setup.RegisterCorpsHero(a));
    EXPECT_EQ(std::tuple(a->CommanderHiredID(), b->CommanderHiredID(), c->CommanderHiredID(), m_Setup.HeroAvgLevel(),
                         m_Setup.GetCorpsUnitCount(), m_Setup.Corps()->GetArmUnitCount(101)),
              std::tuple(-1, 2, 2, 10, 7, 5));
    const ManageInfoData& rules = *Edit(DM::Inst().ManageData());
    EXPECT_FLOAT_EQ(m_Setup.GetBigCrackProbability(),
                    rules.m_ExpBigCrackProb * (rules.GetBigCrackProbIncData(10) + rules.m_CreateBigCrackProb) * 2);

    m_Setup.UnregisterCorpsAllHero();
    EXPECT_EQ(std::pair(c->CommanderHiredID(), m_Setup.Corps()->GetAllArmUnitCount()),
              std::pair(int64_t(-1), int64_t(0)));
    EXPECT_TRUE(m_Setup.RegisterLordHero(a) && m_Setup.RegisterLordHero(b));
    EXPECT_THAT(m_Setup.HeroHiredIDList(), ElementsAre(2));
    EXPECT_EQ(m_Setup.LordHeroData(), b);
    EXPECT_FALSE(m_Setup.RegisterLordHero(b));
    EXPECT_EQ(m_Setup.LordHeroHiredID(), -1);
}

TEST_F(MarchTest, TheWayTakesItsTime)
{
    ManageInfoData& rules = *Edit(DM::Inst().ManageData());
    rules.m_KingdomDistance = 100;
    rules.m_WorldDistance = 1000;
    rules.m_ExploreDistance = 70;
    EditUser().m_DistanceScaleRate = 2;
    const auto hero = Hero(1);
    Edit(hero)->m_MovingPointBasic = 3;
    m_Setup.RegisterCorpsHero(hero);
    ASSERT_EQ(m_Setup.GetCorpsMovingPoint(), 3);
    EXPECT_EQ(m_Setup.ActionReqSeconds(), 47) << "an exploration";

    const struct
    {
        LandType from, to;
        int world, kingdom;
        double distance, betweenWorlds;
        int seconds;
    } CASES[] = {{LandType::Territory, LandType::Territory, 1, 3, 100, 0, 34},
                 {LandType::Territory, LandType::Crack, 1, 2, 300, 0, 100},
                 {LandType::Territory, LandType::Territory, 3, 3, 100, 4000, 34 + 1334},
                 {LandType::Territory, LandType::ArmyBaseLand, 3, 9, 2600, 0, 867},
                 {LandType::ArmyBaseLand, LandType::Territory, 3, 5, 3000, 0, 1000},
                 {LandType::ArmyBaseLand, LandType::ArmyBaseCapital, 1, 9, 2000, 0, 667}};
    for (const auto& each : CASES)
    {
        m_Town->m_KingdomLandType = each.from;
        Target(each.to, each.world, each.kingdom);
        EXPECT_EQ(
            std::tuple(m_Setup.ActionMovDistance(), m_Setup.ActionDimensionDistance(), m_Setup.ActionReqSeconds()),
            std::tuple(each.distance, each.betweenWorlds, each.seconds));
    }
}

TEST_F(MarchTest, TheLoadIncludesTheFoodForTheWay)
{
    Target(LandType::Territory, 1, 3);
    m_Setup.RegisterCorpsHero(Hero(1));
    Edit(DM::Inst().ManageData())->m_ActionReqFoodRate = 0.001f;
    m_Setup.m_FoodCount = 5;
    m_Setup.m_IronCount = 4.9;
    EXPECT_EQ(std::pair(m_Setup.ActionReqFood(), m_Setup.TotalResCount()), std::pair(int64_t(1), int64_t(10)));

    for (const auto& [food, iron, isLacking] : {std::tuple(6, 5, false), {5, 5, true}, {6, 4, true}})
    {
        m_Town->SetCount(Stock::Food, food);
        m_Town->SetCount(Stock::Iron, iron);
        EXPECT_EQ(m_Setup.IsLackResources(), isLacking) << food << " " << iron;
    }
}

TEST_F(MarchTest, WhichMarchesEndAShield)
{
    const struct
    {
        ActionType action;
        LandType land;
        int holder, units;
        bool endsIt;
    } CASES[] = {{ActionType::Scouting, LandType::Territory, 8, 0, true},
                 {ActionType::Scouting, LandType::Shrine, -1, 5, false},
                 {ActionType::Attack, LandType::MilitaryGarrison, 8, 0, true},
                 {ActionType::Attack, LandType::Shrine, -1, 5, true},
                 {ActionType::Attack, LandType::Shrine, -1, 0, false},
                 {ActionType::Attack, LandType::FarmVil, 8, 5, false},
                 {ActionType::Moving, LandType::Territory, 7, 5, true},
                 {ActionType::Settlement, LandType::Territory, -1, 0, false},
                 {ActionType::Convoy, LandType::Territory, 8, 5, false}};
    m_Setup.RegisterCorpsHero(Hero(1));
    m_Town->m_StateStartTime = NOON;
    m_Town->m_StateDurationTime = 3600;
    for (const auto& each : CASES)
    {
        m_Setup.m_ActionType = each.action;
        Edit(m_Setup.MasterHero())->SetArmUnitCount(101, each.units);
        Target(each.land, 1, 3, each.holder);
        m_Town->m_KingdomLandState = KingdomLandState::Normal;
        EXPECT_FALSE(m_Setup.IsShieldAction());
        m_Town->m_KingdomLandState = KingdomLandState::Abnormal;
        EXPECT_EQ(m_Setup.IsShieldAction(), each.endsIt) << NameOf(each.action) << " " << NameOf(each.land);
    }
}
} // namespace
