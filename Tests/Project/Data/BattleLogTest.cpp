// Tests of a battle's log, and of what is computed from it for the replays.

#include "Engine/Data/Json.h"
#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/Battle/BattleLogInfoData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/GameTest.h"

namespace
{
using namespace GLEnum;
using testing::ElementsAre;
using Section = ArmSectionType;

// The unit types: 101 is infantry, 201 cavalry and 301 archers.
constexpr std::string_view SIEGE = R"({
    "AttackUserID": 7, "AttackNickNameValue": "\"Liu\"", "AttackMasterHeroID": 102, "AttackHeroCorpsFlagID": 4,
    "DefenseUserID": 8, "DefenseMasterHeroID": 104, "DefenseWallHitPoint": 500, "TerrainType": -1, "WeatherType": 2,
    "BattleRoundCountUserID": -1,
    "BattleLogHeroList": [{"AttackFlag": 1, "HeroID": 101, "HitPoint": 100, "Priority": 9},
                          {"AttackFlag": 1, "HeroID": 102, "HitPoint": 200, "Priority": 2},
                          {"AttackFlag": 1, "HeroID": 103, "HitPoint": 300, "Priority": 9},
                          {"AttackFlag": 0, "HeroID": 104, "HitPoint": 50, "Priority": 5}],
    "BattleLogPositionList": [{"AttackFlag": 1, "PositionID": 3, "HeroID": 103}],
    "BattleLogCorpsList": [
        {"AttackFlag": 1, "ArmUnitType": 201, "ArmUnitCount": 5000000000, "Priority": 3, "AttackGroupUnitCount": 80},
        {"AttackFlag": 1, "ArmUnitType": 301, "ArmUnitCount": 60, "Priority": 1},
        {"AttackFlag": 0, "ArmUnitType": 101, "ArmUnitCount": 120, "Priority": 1},
        {"AttackFlag": 0, "ArmUnitType": 102, "ArmUnitCount": 80, "Priority": 2},
        {"AttackFlag": 0, "ArmUnitType": 987654, "ArmUnitCount": 7}],
    "BattleLogList": [
        {"TurnIndex": 0, "TurnList": [{
            "TurnAttackList": [{"AttackFlag": 0}, {"AttackFlag": 1, "ATKHeroID": -1, "ATKArmUnitType": 201}],
            "TurnActiveSkillList": [3], "TurnAttackTargetList": [
                {"ATKTGHeroID": -1, "ATKTGUnitType": 99, "ATKTGHeroHitPoint": 500, "ATKTGReducedHitPoint": 120},
                {"ATKTGHeroID": -1, "ATKTGUnitType": 99, "ATKTGHeroHitPoint": 380, "ATKTGReducedHitPoint": 80},
                {"ATKTGHeroID": -1, "ATKTGUnitType": 101, "ATKTGUnitCount": 120, "ATKTGKilledCount": 40}]}]},
        {"TurnIndex": 4, "TurnList": [
            {"TurnAttackList": [{"AttackFlag": 0, "ATKHeroID": 104}], "TurnAttackTargetList": [
                {"ATKTGHeroID": 102, "ATKTGHeroHitPoint": 200, "ATKTGReducedHitPoint": 200},
                {"ATKTGHeroID": -1, "ATKTGUnitType": 301, "ATKTGUnitCount": 60, "ATKTGKilledCount": 10}]},
            {"TurnAttackTargetList": [{"ATKTGHeroID": -1, "ATKTGUnitType": 101, "ATKTGKilledCount": 1}]}]}],
    "BattleRoundList": [
        {"TurnIndex": 4, "CorpsList": [{"AttackFlag": 1, "ArmSection": 1, "ArmUnitCount": 100},
                                       {"AttackFlag": 0, "ArmSection": 1, "ArmUnitCount": 50},
                                       {"AttackFlag": 1, "ArmSection": 0, "ArmUnitCount": 30},
                                       {"AttackFlag": 1, "ArmSection": 1, "ArmUnitCount": 20}],
         "ATKStrategyList": [{"ATKArmSection": 99, "ATKCondition": 1}, {"ATKArmSection": 2, "ATKCondition": 1},
                             {"ATKArmSection": 1, "ATKCondition": 0}]},
        {"TurnIndex": 0}, {"TurnIndex": 4}]})";

class BattleLogTest : public GameTest
{
protected:
    BattleLogTest() { LoadGameTables({CodeTable::Format, CodeTable::ArmUnit, CodeTable::Hero}); }

    static BattleLogInfoData& Read(std::string_view changes = "{}", BattleResultType result = BattleResultType::Win)
    {
        Json reply = Json::Parse(SIEGE).value();
        reply.Merge(Json::Parse(changes).value());
        BattleLogDataExtractor::ExtractBattleLogInfoData(31, result, reply);
        return *Edit(DM::Inst().BattleLogInfoData());
    }

    static std::string Cards(const BattleSide& side)
    {
        std::string cards;
        for (const MutablePtr<BattleUnitData>& card : side.m_UnitDataList)
            cards += std::to_string(card->m_ArmUnitType) + ":" + std::to_string(card->m_HP) + " ";
        return cards;
    }
};

TEST_F(BattleLogTest, BothSidesLineUpByPriority)
{
    StartInBareScene();
    OpenArchives();
    const BattleLogInfoData& log = Read();
    EXPECT_EQ(std::tuple(log.m_LogID, log.m_Attack.NickName(), log.m_Attack.m_HeroCorpsFlagID, log.m_Defense.m_UserID,
                         log.m_Defense.m_HeroCorpsFlagID, log.m_WeatherType),
              std::tuple(31, "Liu", 4, 8, -1, BattleWeatherType::Rain));
    EXPECT_EQ(Cards(log.m_Attack), "301:60 -1:600 201:5000000000 ");
    EXPECT_EQ(Cards(log.m_Defense), "99:500 101:120 102:80 -1:50 ") << "without the unit that the table lacks";
    EXPECT_EQ(log.m_Attack.m_UnitDataList[2]->m_MaxHP, 80);
    EXPECT_EQ(log.m_Defense.m_ArmInfoData.GetArmUnitCount(Section::Infantry), 200);
    EXPECT_EQ(log.GetPositionHeroData(1, 3)->m_ID, 103);
    EXPECT_FALSE(log.GetPositionHeroData(0, 3));

    const BattleUnitData& heroes = *log.m_Attack.m_UnitDataList[1];
    const HeroUnitData& commander = *DM::Inst().GetHeroUnitData(102);
    EXPECT_EQ(heroes.m_Name, commander.Name());
    EXPECT_EQ(heroes.GetMainHeroProfileInfo().SpriteName, commander.m_ProfileSpriteName);
    EXPECT_TRUE(log.m_BattleHeroProfileAtlasDict.Contains(heroes.GetMainHeroProfileInfo().AtlasName));

    EXPECT_EQ(Cards(Read(R"({"DefenseMasterHeroID": -1, "DefenseWallHitPoint": 0})").m_Defense), "101:120 102:80 ");
}

TEST_F(BattleLogTest, EachBoardFollowsFromTheOneBefore)
{
    const BattleLogInfoData& log = Read();
    ASSERT_THAT(log.m_BattleBoardDataDict.Keys(), ElementsAre(0, 1, 5));
    const auto stand = [&](int key)
    {
        const BattleBoardData& board = *log.m_BattleBoardDataDict.Get(key);
        return std::tuple(board.m_WallHitPoint, board.m_DefenceArmData.Get(Section::Infantry),
                          board.m_AttackArmData.Get(Section::Archery));
    };
    EXPECT_EQ(stand(0), std::tuple(500, 200, 60));
    EXPECT_EQ(stand(1), std::tuple(300, 160, 60));
    EXPECT_EQ(stand(5), std::tuple(300, 160, 50)) << "a turn without an attacker hits nobody";

    const TurnData& turn = log.m_BattleLogList[0].m_TurnDataList[0];
    EXPECT_EQ(turn.m_TurnAttackData->m_SectionType, Section::Cavalry) << "the last attacker counts";
    EXPECT_EQ(turn.m_TurnAttackTargetList[0].m_ATKTGSectionType, Section::None);
    EXPECT_THAT(turn.m_TurnActiveSkillList, ElementsAre(3));
}

TEST_F(BattleLogTest, StrategiesGiveCaptionsAndMarks)
{
    DM& tables = EditDM();
    for (const auto& [section, strategy] : {std::pair(Section::SiegeUnit, Section::Archery),
                                            {Section::Archery, Section::Archery},
                                            {Section::Cavalry, Section::Cavalry},
                                            {Section::Wizardry, Section::Wizardry},
                                            {Section::Transport, Section::None}})
        Edit(tables.GetArmSectionData(section))->m_ATKCondASectionType1 = strategy;
    Edit(tables.GetHeroSkillData(1))->m_Probability = 1;
    Edit(tables.GetHeroSkillData(2))->m_Probability = 0.3;

    const BattleLogInfoData& log = Read(R"({"BattleRoundCountUserID": 7, "BattleRoundCountPlus": 2, "BattleLogList": [
        {"TurnIndex": 0, "TurnCommanderSkillList": [{"AttackFlag": 0, "SkillID": 1}, {"AttackFlag": 1, "SkillID": 2}],
         "TurnATKStrategyList": [{"AttackFlag": 1, "ATKArmSection": 4, "ATKCondition": 1},
                                 {"AttackFlag": 0, "ATKArmSection": 2, "ATKCondition": 1},
                                 {"AttackFlag": 1, "ATKArmSection": 1, "ATKCondition": 0},
                                 {"AttackFlag": 1, "ATKArmSection": 3, "ATKCondition": 1},
                                 {"AttackFlag": 1, "ATKArmSection": 6, "ATKCondition": 1}]},
        {"TurnIndex": 1}]})");
    const auto captions = [](const BattleLogInfoData& of, int key)
    {
        std::vector<std::string> lines;
        for (const BattleStrategy& each : of.m_BattleBoardDataDict.Get(key)->m_BattleStrategyList)
            lines.push_back(std::to_string(each.m_AttackFlag) + " " + each.m_InfoString + "/" + each.m_SubInfoString);
        return lines;
    };
    const auto effect = [&](Section section) { return tables.GetArmSectionData(section)->ATKStrategyEffectName2(); };
    EXPECT_THAT(captions(log, 1),
                ElementsAre("1 Dominated Battlefield/Round +2", "1 Strategy: Archery/" + effect(Section::SiegeUnit),
                            "0 Strategy: Archery/" + effect(Section::Archery),
                            "1 Strategy: Strategist/" + effect(Section::Wizardry),
                            "0 Commander Skill Activated/" + tables.GetHeroSkillData(1)->Name()));
    EXPECT_EQ(log.m_BattleBoardDataDict.Get(1)->m_AtkMarks, BattleStrategyMarks{.m_IsArchery = true});
    EXPECT_EQ(log.m_BattleBoardDataDict.Get(1)->m_DefMarks, BattleStrategyMarks{.m_IsArchery2 = true});
    EXPECT_EQ(log.m_BattleBoardDataDict.Get(2)->m_AtkMarks, BattleStrategyMarks());
    EXPECT_THAT(captions(log, 2), ElementsAre("1 Dominated Battlefield/Round +2"));
    EXPECT_FALSE(log.IsTurnDataExist());

    EXPECT_THAT(captions(Read(R"({"BattleRoundCountUserID": 8})"), 1),
                ElementsAre("0 Dominated Battlefield/No Change to Round"));
    EXPECT_THAT(captions(Read(), 1), testing::IsEmpty());
}

TEST_F(BattleLogTest, TheSideWhoseHeroesHaveNothingLeftIsWipedOut)
{
    using enum BattleEliminateSide;
    const std::pair<std::string_view, BattleEliminateSide> CASES[] = {
        {"{}", Defense},
        {R"({"BattleLogHeroList": [{"AttackFlag": 1, "HeroID": 102, "HitPoint": 200},
                                   {"AttackFlag": 0, "HeroID": 104, "HitPoint": 50}]})",
         Attack},
        {R"({"BattleLogHeroList": [{"AttackFlag": 1, "HeroID": 102, "HitPoint": 200}]})", Both},
        {R"({"BattleLogHeroList": [{"AttackFlag": 1, "HeroID": 102, "HitPoint": 199}]})", Defense},
        {R"({"AttackMasterHeroID": -1, "BattleLogList": []})", Attack}};
    for (const auto& [changes, side] : CASES)
        EXPECT_EQ(Read(changes).m_EliminateSide, side) << changes;
    EXPECT_TRUE(Read().IsEliminated(0));
    EXPECT_FALSE(Read("{}", BattleResultType::Draw).IsEliminated(0)) << "his commander still stands";
}

TEST_F(BattleLogTest, RoundsAndTheLandChooseTheReplay)
{
    const BattleLogInfoData& log = Read();
    EXPECT_THAT(log.GetBattleRoundIndexList(), ElementsAre(0, 4));
    const BattleRoundData& round = *log.GetBattleRoundData(4);
    EXPECT_THAT(round.GetCorpsArmUnitDict(1).Values(), ElementsAre(120, 30));
    EXPECT_EQ(std::tuple(round.GetCorpsTotalArmUnit(1), round.GetCorpsArmUnit(0, Section::Cavalry),
                         round.GetShowStrategyCount(), round.IsBrokenGate()),
              std::tuple(150, 50, 1, true));

    const std::tuple<std::string_view, SceneType, bool> CASES[] = {
        {"{}", SceneType::BattleFieldScene, false},
        {R"({"BattleRoundList": [{"TurnIndex": 0}]})", SceneType::BattleScene, false},
        {R"({"DefenseKingdomLandType": 13})", SceneType::BattleScene, true},
        {R"({"DefenseKingdomLandType": 7})", SceneType::BattleScene, true},
        {R"({"DefenseKingdomLandType": 11})", SceneType::BattleFieldScene, true}};
    for (const auto& [changes, scene, isWithoutFormation] : CASES)
    {
        const BattleLogInfoData& each = Read(changes);
        EXPECT_EQ(std::pair(each.GetLaunchSceneType(), each.IsExceptionFormation()),
                  std::pair(scene, isWithoutFormation))
            << changes;
    }
}

TEST_F(BattleLogTest, AReplayWearsTheCardsDownAndTheNextBeginsAnew)
{
    BattleLogInfoData& log = Read();
    const auto& storm = log.m_BattleLogList[0].m_TurnDataList[0].m_TurnAttackTargetList;
    EXPECT_EQ(Edit(log.m_Defense.m_UnitDataList[0])->SetDamageData(storm[1]), 80);
    EXPECT_EQ(Edit(log.m_Defense.m_UnitDataList[1])->SetDamageData(storm[2]), 40);
    EXPECT_EQ(Cards(log.m_Defense), "99:300 101:80 102:80 -1:50 ");
    log.m_Defense.m_ArmInfoData.AddArmUnit(Section::Infantry, -50);
    log.m_Defense.m_ArmInfoData.AddArmUnit(Section::Cavalry, -50);
    EXPECT_EQ(log.m_Defense.m_ArmInfoData.GetTotalArmUnitProgress(), 0.75f);

    BattleUnitData& heroes = *Edit(log.m_Attack.m_UnitDataList[1]);
    EXPECT_EQ(heroes.SetDamageData(log.m_BattleLogList[1].m_TurnDataList[0].m_TurnAttackTargetList[0]), 200);
    EXPECT_FLOAT_EQ(heroes.Progress(), 4.f / 6);
    EXPECT_EQ(heroes.GetMainHeroProfileInfo().SpriteName, DM::Inst().GetHeroUnitData(101)->m_ProfileSpriteName)
        << "the first who still stands";

    log.m_IsReqReset = true;
    log.CheckResetBattleData();
    EXPECT_EQ(Cards(log.m_Defense), "99:500 101:120 102:80 -1:50 ");
    EXPECT_EQ(log.m_Defense.m_ArmInfoData.GetTotalArmUnitProgress(), 1);
    EXPECT_FALSE(log.m_IsReqReset);
    EXPECT_EQ(Read(R"({"BattleLogCorpsList": []})").m_Attack.m_ArmInfoData.GetTotalArmUnitProgress(), 0);
}

TEST_F(BattleLogTest, ABrokenLogLeavesTheLastOne)
{
    const BattleLogInfoData* last = &Read();
    EXPECT_THROW(Read(R"({"BattleRoundList": [{"CorpsList": [{"ArmUnitCount": "many"}]}]})"), JsonError);
    EXPECT_EQ(DM::Inst().BattleLogInfoData().Get(), last);
}
} // namespace
