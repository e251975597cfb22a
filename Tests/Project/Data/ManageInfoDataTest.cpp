#include "Tests/Project/Data/DataTest.h"

#include "Project/Data/Edit.h"
#include "Project/Data/Manage/ManageInfoData.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
struct ManageInfoDataTest : DataTest
{
    static ManageInfoData& Read(std::string_view table)
    {
        Load(CodeTable::ManageInfo, table);
        return *Edit(Data().ManageData());
    }
};
} // namespace

TEST_F(ManageInfoDataTest, ConstantsStayAsTheyCameAndTextsAreLookedUpLate)
{
    const ManageInfoData& info = Read(R"({"PolicyTitleFmID": 1, "ChattingFilterTextFmID": 2, "TaskSecondsRedRate": 0.25,
        "ShrineTempBattleKingdomDiff": -1, "DailyQuestTime": "5:00:00", "TaxRateUpdateTime": 5000000000,
        "RealWorldList": [{"WorldID": 3, "WorldNameFmID": 1}]})");
    Load(CodeTable::Format, R"({"FormatDataList": [{"FID": 1, "Val": "Terms"}, {"FID": 2, "Val": "foo,bar"}]})");
    EXPECT_EQ(info.PolicyTitle(), "Terms");
    EXPECT_EQ(info.ChatFilterText(), "foo,bar");
    EXPECT_EQ(info.m_TaskSecondsRedRate, 0.25f);
    EXPECT_EQ(info.m_ShrineTempBattleKingdomDiff, -1);
    EXPECT_EQ(info.m_TaxRateUpdateTime, 5000000000);
    EXPECT_EQ(info.m_HeroMaxLevel, 0);
    EXPECT_EQ(info.RealWorldName(3), "Terms");
    EXPECT_EQ(info.RealWorldName(4), "");
    EXPECT_THAT(TakeWarnings(), IsEmpty());
}

TEST_F(ManageInfoDataTest, EachListHasItsOwnRuleForRepeatsAndAbsence)
{
    const ManageInfoData& info = Read(R"({"BoardDataList": [{"BoardID": 1, "BoardType": 1}, {"BoardID": 1}],
        "ChangeTempleHeroList": [{"HeroGrade": 2, "DiamondCount": 10}, {"HeroGrade": 2, "DiamondCount": 20}],
        "SkillTransPaymentList": [{"HeroGrade": 1, "SkillSlotID": 2, "GoldCount": 5}, {"HeroGrade": 1}],
        "KingdomActionTypeList": [{"ActionType": 1}, {"ActionType": 1}, {"LandHoldingType": 1}]})");
    EXPECT_THAT(TakeWarnings(), ElementsAre("ManageInfoData::AddBoardData(1) key has already existed!"));
    EXPECT_THAT(info.GetBoardList(ManageBoardType::Event), SizeIs(1));
    EXPECT_FALSE(info.GetBoardData(ManageBoardType::Common));
    EXPECT_EQ(info.GetChangeTempleHeroData(2), 20);
    EXPECT_EQ(info.GetSkillTransPaymentData(1, 2)->m_GoldCount, 5);
    EXPECT_THAT(info.GetActionTypeList(KingdomLandType::Territory, KingdomLandHoldingType::Empty),
                ElementsAre(KingdomActionType::Scouting, KingdomActionType::Scouting));

    EXPECT_THROW(Read(R"({"AttributeTransPaymentList": [{"TransType": 1}, {"TransType": 1}]})"), JsonError);
    EXPECT_THROW(Read(R"({"ArmyBaseRouteList": [{"RouteID": 1}, {"RouteID": 1}]})"), JsonError);
    EXPECT_EQ(Data().ManageData().Get(), &info);

    Json table = WithAllLists("{}");
    for (const char* list : {"ArmyBaseDataList", "ArmyBaseRouteList", "WeatherInfoList"})
        table.Remove(list);
    Data().Extractor().Extract(CodeTable::ManageInfo, table);
    EXPECT_THAT(TakeWarnings(),
                ElementsAre("manageInfoCodeData.ArmyBaseDataList null", "manageInfoCodeData.ArmyBaseRouteList null",
                            "manageInfoCodeData.WeatherInfoList null"));
}

TEST_F(ManageInfoDataTest, SteppedTablesAnswerBetweenTheirRows)
{
    const ManageInfoData& info = Read(R"({"BigCrackProbIncList": [{"HeroLevel": 1, "Probability": 0.01},
            {"HeroLevel": 10, "Probability": 0.04}, {"HeroLevel": 20, "Probability": 0.02}],
        "HeroStatRelativeList": [{"HeroStatValue": 1.5, "RelativeValue": 2}, {"HeroStatValue": 0.5, "RelativeValue": 1},
            {"HeroStatValue": 1, "RelativeValue": 1.5}]})");
    for (const auto& [level, chance] : {std::pair(0, 0.f), {9, 0.01f}, {10, 0.04f}, {99, 0.04f}})
        EXPECT_EQ(info.GetBigCrackProbIncData(level), chance) << level;
    for (const auto& [ratio, value] : {std::pair(0.2f, 1.f), {1.f, 1.5f}, {1.49f, 1.5f}, {3.f, 2.f}, {NAN, 1.f}})
        EXPECT_EQ(info.GetHeroStatRelativeValue(ratio), value) << ratio;
    EXPECT_EQ(Read("{}").GetHeroStatRelativeValue(1), 0);
}

TEST_F(ManageInfoDataTest, AColourThatCannotBeReadIsTransparent)
{
    const std::tuple<std::string, Color, size_t> CASES[] = {
        {"ff00FF", {255, 0, 255, 255}, 0},  {"00FF0080", {0, 255, 0, 128}, 0},
        {"FF00FF0", {255, 0, 255, 255}, 0}, {"", {0, 0, 0, 0}, 0},
        {"#FF000", {0, 0, 0, 0}, 1},        {"F0", {0, 0, 0, 0}, 1},
        {"FF0000ZZ", {0, 0, 0, 0}, 1}};
    for (const auto& [text, color, warnings] : CASES)
    {
        const auto& info = Read(R"({"UserSymbolColorList": [{"SymbolType": 1, "ColorValue": ")" + text + R"("}]})");
        EXPECT_EQ(info.GetUserSymbolColorData(UserSymbolType::Flag)->m_Color, color) << text;
        EXPECT_THAT(TakeWarnings(), SizeIs(warnings)) << text;
    }
}

TEST_F(ManageInfoDataTest, ArmyBasesAreKnownByWorldAndLand)
{
    const ManageInfoData& info = Read(R"({"ArmyBaseDataList": [
        {"WorldID": 3, "LandID": 1, "MountainProbability": 0.2, "FlatlandProbability": 0.5, "RiverProbability": 0.3},
        {"WorldID": 3, "LandID": 16, "LandType": 100, "LandNameFmID": "\"Pass\"", "MountainProbability": 0.4,
         "FlatlandProbability": 0.4, "RiverProbability": 0.2}, {"WorldID": 31, "LandID": 6, "RiverProbability": 1}],
        "ArmyBaseRouteList": [{"RouteID": 1, "WorldID": 3, "LandID": 16, "TargetWorldID": 31, "TargetLandID": 6},
                              {"RouteID": 1, "WorldID": 31, "LandID": 6}]})");
    EXPECT_EQ(info.GetArmyBaseCodeData(3, 16)->LandName(), "Pass");
    EXPECT_EQ(info.GetArmyBaseCapitalCodeData(3), info.GetArmyBaseCodeData(3, 16));
    EXPECT_FALSE(info.GetArmyBaseCapitalCodeData(31));
    EXPECT_EQ(info.GetArmyBaseRouteDataList(3, 16).at(0)->TargetTypeKey(), "31:6");
    EXPECT_THAT(info.GetArmyBaseRouteDataList(3, 1), IsEmpty());

    const auto shares = info.GetArmyBaseFieldType(3);
    EXPECT_FLOAT_EQ(shares.flatLand, 0.45f);
    EXPECT_FLOAT_EQ(shares.mountain, 0.3f);
    EXPECT_FLOAT_EQ(shares.river, 0.25f);
    EXPECT_EQ(info.GetArmyBaseFieldType(9).flatLand, 0);
}

TEST_F(ManageInfoDataTest, AWorldIsIntroducedOnceBetweenTwoDailyResets)
{
    Read(R"({"DailyQuestTime": "5:00:00"})");
    const DateTime reset(2030, 1, 2, 5);
    const std::tuple<DateTime, int, bool> VISITS[] = {{reset.AddDays(-1), 1, true},   {reset.AddHours(-1), 1, false},
                                                      {reset.AddHours(-1), 2, true},  {reset, 1, false},
                                                      {reset.AddSeconds(1), 1, true}, {reset.AddHours(9), 1, false}};
    for (const auto& [time, world, shown] : VISITS)
    {
        SetServerTime(time);
        EXPECT_EQ(Data().IsShowWorldView(world), shown) << time << " in world " << world;
    }
}
