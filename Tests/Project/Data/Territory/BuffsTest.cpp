#include "Engine/Core/Format.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTechBuffData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Tests/Project/Data/Territory/SmallGame.h"

using namespace testing;
using enum GLEnum::BuffEffectType;

namespace
{
template <class Type>
using Values = std::vector<std::pair<Type, double>>;
using Effects = Values<GLEnum::BuffEffectType>;
using Guild = GLEnum::GuildBuffEffectType;
using Boost = GLEnum::ShopItemType;
using VIP = GLEnum::VIPBuffEffectType;

// The buffs that a town gets from its castle, its farm and so on. Hero 11 governs the town as its lord, and hero 12
// works on the farm.
struct Sources
{
    Effects castle = {};
    Effects farm = {};
    Effects otherBuilding = {};
    Effects tech = {}; // counts three times, since the technology has level 3
    Effects primary = {};
    Effects lordSkill = {};
    Effects lordItem = {};
    Effects farmerSkill = {};
    Effects commanderSkill = {}; // from a skill of hero 11 that affects only archers
    Values<Guild> guild = {};
    Values<VIP> vip = {};
    Values<Boost> boosts = {};
};

template <class Type>
std::string List(const Values<Type>& values)
{
    Json list = Json::List();
    for (const auto& [type, value] : values)
        list.Add(Json::Object({{"EffectType", int(type)}, {"EffectValue", value}}));
    return list.ToText();
}

// Replaces "$0", "$1" and so on by the texts.
std::string Filled(std::string text, const std::vector<std::string>& texts)
{
    for (size_t at = 0; (at = text.find('$')) != std::string::npos;)
        text.replace(at, 2, texts.at(text[at + 1] - '0'));
    return text;
}

class BuffsTest : public SmallGameTest
{
protected:
    TerritoryData& Town(const Sources& s, std::string_view more = "{}")
    {
        LoadTables(s);
        Json offers = Json::List();
        Json town = Parsed(R"({"LordHeroHiredID": 11, "ResStorageCount": 10000,
            "LandList": [{"LandID": 0, "BuildingType": 2, "BuildingLevel": 1, "HiredID": 11},
                         {"LandID": 1, "BuildingType": 3, "BuildingLevel": 1, "HiredID": 12},
                         {"LandID": 2, "BuildingType": 4, "BuildingLevel": 9, "HiredID": 99}],
            "TotalLandList": [{"BuildingType": 4, "BuildingLevel": 1}, {"BuildingType": -1}],
            "TechLevelList": [{"TechType": 2001, "TechLevel": 3}, {"TechType": 77, "TechLevel": 1}],
            "TotalArmUnitList": [{"UnitType": 2, "UnitCount": 5}, {"UnitType": 1, "UnitCount": 5}],
            "ItemGainedList": [{"ItemGainedID": 1, "ItemID": 1}],
            "HeroList": [
                {"HeroID": 1, "HiredID": 11, "Level": 5, "ItemList": [{"ItemGainedID": 1}],
                 "SkillList": [{"SkillID": 1}, {"SkillID": 2, "SlotID": 1}, {"SkillID": 3, "SlotID": 2},
                               {"SkillID": 4, "SlotID": 4, "HeroLevel": 6}]},
                {"HeroID": 1, "HiredID": 12, "Level": 5, "SkillList": [{"SkillID": 2}]}]})");
        for (const auto& [type, count] : s.boosts)
        {
            offers.Add(Json::Object({{"ShopItemID", int(type)}, {"ItemType", int(type)}}));
            town["ItemUsingList"].Add(
                Json::Object({{"ItemUsingID", int(type)}, {"ShopItemID", int(type)}, {"ItemCount", count}}));
        }
        Load(CodeTable::ShopItem, Json::Object({{"ShopItemDataList", offers}}).ToText());
        town.Merge(Parsed(more));
        EditUser().m_PrimaryTerritoryID = HOLDING_ID;
        return Enter(town.ToText());
    }

    static const TechnologyData& Tech(int type) { return *DM::Inst().GetTechData(type); }

private:
    static void LoadTables(const Sources& s)
    {
        Load(CodeTable::Building, Filled(R"({"BuildingDataList": [
            {"BuildingType": 2, "LevelDataList": [{"Level": 1, "EffectList": $0}]},
            {"BuildingType": 3, "LevelDataList": [{"Level": 1, "EffectList": $1}]},
            {"BuildingType": 4, "LevelDataList": [{"Level": 1, "EffectList": $2}]}]})",
                                         {List(s.castle), List(s.farm), List(s.otherBuilding)}));
        Load(CodeTable::Tech,
             Filled(R"({"TechDataList": [{"TechType": 2001, "EffectList": $0, "EffecteeArmUnitList": [1]},
            {"TechType": 2002, "EffectList": $0}]})",
                    {List(s.tech)}));
        // Skill 2 works only on the farm. Skill 4 needs a higher level than any hero has.
        Load(CodeTable::Hero,
             Filled(R"({"HeroUnitDataList": [{"HeroID": 1, "Strength": 80, "Leadership": 60}],
            "HeroSectionDataList": [{"ArmSection": 0, "StatCoefType": 0},
                                    {"ArmSection": 2, "StatCoefType": 7, "StrengthCoef": 0.00625}],
            "HeroSkillDataList": [{"SkillID": 1, "SkillType": 0, "EffectList": $0},
                {"SkillID": 2, "SkillType": 5, "DeployBuilding": 3, "DescriptionFmID": 6, "EffectList": $1},
                {"SkillID": 3, "SkillType": 1, "EffectList": $3, "EffectArmUnitList": [1]},
                {"SkillID": 4, "SkillType": 0, "EffectList": $0}],
            "HeroItemDataList": [{"ItemID": 1, "EffectList": $2}]})",
                    {List(s.lordSkill), List(s.farmerSkill), List(s.lordItem), List(s.commanderSkill)}));
        Load(CodeTable::ArmUnit, R"({"ArmUnitDataList": [{"ArmUnitType": 2}, {"ArmUnitType": 1, "ArmSection": 2,
            "AttackUnitPoint": 100, "HitPoint": 200, "LightArmorPoint": 11, "HeavyArmorPoint": 21, "MagicArmorPoint": 31,
            "ConvoyPoint": 40, "BattleReqFood": 10}]})");
        Load(CodeTable::ManageInfo, Filled(R"({"PrimaryTerrEffectList": $0})", {List(s.primary)}));
        Load(CodeTable::VIPInfo, Filled(R"({"VIPDataList": [{"EffectList": $0}]})", {List(s.vip)}));
        Load(CodeTable::Guild, Filled(R"({"GuildBuildingDataList": [{"BuildingType": 1,
            "LevelDataList": [{"Level": 1, "EffectList": $0}]}]})",
                                      {List(s.guild)}));
        const Json guild = Parsed(
            R"({"GuildID": 1, "Togetherness": 1, "BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 1}]})");
        EditDM().GuildData().ExtractMyGuildInfo(guild);
        EditDM().GuildData().ExtractGuildBuildingData(guild);
    }
};

TEST_F(BuffsTest, EachSourceCountsInItsOwnSumsAndEachTermIsRoundedByItself)
{
    constexpr auto T = TradingTime;
    TerritoryData& town = Town({.castle = {{T, 0.0125}},
                                .farm = {{T, 0.0135}},
                                .otherBuilding = {{T, 1}},
                                .tech = {{T, 0.0625}},
                                .primary = {{T, 10}},
                                .lordSkill = {{T, 100.0004}},
                                .lordItem = {{T, 1000}},
                                .farmerSkill = {{T, 10000.0004}}});
    const double own = 0.012 + 0.014 + 0.062 * 3;
    EXPECT_EQ(town.GetBuffEffectValueBuildingTech(T), own + 10);
    EXPECT_DOUBLE_EQ(town.GetBuffEffectValueAllBuildingTech(T), own + 11);
    EXPECT_EQ(town.GetBuffEffectValue(T), own + 100 + 10);
    EXPECT_EQ(town.GetBuffEffectValue(T, nullptr), own + 10);
    EXPECT_EQ(town.GetBuffEffectValueDeployedHero(T), 10000);

    EXPECT_EQ(town.GetBuffEffectValueBuildingTech(T, {&Tech(PLOUGHS), 3}), own + 10);
    EXPECT_DOUBLE_EQ(town.GetBuffEffectValueBuildingTech(T, {&Tech(PLOUGHS), 4}), own + 10.062);
    EXPECT_DOUBLE_EQ(town.GetBuffEffectValueBuildingTech(T, {&Tech(CANALS), 1}), own + 10.062);

    EditUser().m_PrimaryTerritoryID = 5;
    EXPECT_EQ(town.GetBuffEffectValueBuildingTech(T), own);
}

TEST_F(BuffsTest, ReductionsOfTimeMultiplyAndStopAtAHundredth)
{
    const auto all = [](double value)
    {
        return Effects{{ReducingBuildingTime, value},    {ReducingResearchTime, value},
                       {ReducingDrillTime, value},       {ReducingTradingTime, value},
                       {ReducingExplorationTime, value}, {ReducingDimMovementTime, value}};
    };
    TerritoryData& town = Town({.castle = all(0.5),
                                .otherBuilding = all(0.25),
                                .lordSkill = all(0.125),
                                .lordItem = all(0.25),
                                .farmerSkill = all(0.125),
                                .guild = {{Guild::ReducingBuildingTime, 0.5},
                                          {Guild::ReducingTradingTime, 0.75},
                                          {Guild::ReducingExplorationTime, 0.25}},
                                .boosts = {{Boost::ReducingDrillTime, 0.25}}});
    EXPECT_EQ(town.BuildingTimeEffectValue(600), 75);
    EXPECT_EQ(town.BuildingTimeEffectValue(600, nullptr), 131.25);
    EXPECT_EQ(town.ResearchTimeEffectValue(800), 100);
    EXPECT_EQ(town.ArmUnitDrillTimeEffectValue(800), 150);
    EXPECT_EQ(town.TradingTimeRateFromTotalEffectValue(), 0.0625);
    EXPECT_EQ(town.ExplorationTimeRateFromEffectValue(), 0.1875);
    EXPECT_EQ(town.DimensionTimeRateFromEffectValue(), 0.25);
    EXPECT_EQ(town.BuildingTimeRateFromEffectValue(), 0.375);
    town.SetLordHeroHiredID(-1);
    EXPECT_EQ(town.DimensionTimeRateFromEffectValue(), 0.4375);

    EXPECT_EQ(Town({.castle = all(1.5)}).BuildingTimeEffectValue(600), 5.999999865889549);
}

TEST_F(BuffsTest, ALordMakesOneResourceByWhatHeWearsAndAllByWhatHeKnows)
{
    const Effects lord = {
        {MakeResWoodPerHour, 8}, {MakeResAllPerHour, 16}, {IncreasingResWood, 0.25}, {IncreasingResAll, 0.5}};
    TerritoryData& town = Town({.castle = {{MakeResWoodPerHour, 100}, {MakeResAllPerHour, 4}, {IncreasingResAll, 0.25}},
                                .tech = {{IncreasingResWood, 0.25}},
                                .lordSkill = lord,
                                .lordItem = lord,
                                .farmerSkill = {{MakeResWoodPerHour, 32}, {IncreasingResAll, 0.25}},
                                .guild = {{Guild::IncreasingResWood, 0.25}, {Guild::IncreasingResCountPerHour, 0.25}},
                                .vip = {{VIP::IncreasingResCountPerHour, 0.5}},
                                .boosts = {{Boost::IncreasingResWood, 1}}});
    EditUser().m_UserVIPEffectDict.Set(VIP::IncreasingResCountPerHour, 0.5);
    EXPECT_EQ(town.RateFromEffectValue(Stock::Wood), 160 * 2 * 2 * 1.5 * 3);
    EXPECT_EQ(town.RateFromEffectValue(Stock::Iron), 20 * 1.25 * 1.75 * 1.25 * 2);
    EXPECT_EQ(town.RateFromEffectValue(Stock::Wood, nullptr), 136 * 2 * 1.25 * 1.5 * 3);
    EXPECT_EQ(town.RateFromEffectValue(Stock::Wood, TechAt{&Tech(PLOUGHS), 4}), 160 * 2.25 * 2 * 1.5 * 3);

    town.m_KingdomLandType = GLEnum::KingdomLandType::Shrine;
    EXPECT_EQ(town.RateFromEffectValue(Stock::Wood), 0);
}

TEST_F(BuffsTest, GoodsStoresAndDrillPrices)
{
    TerritoryData& town =
        Town({.castle = {{MakeTradeGoodsPerDay, 10},
                         {IncreasingTradeGoods, 1},
                         {ResSecretStorageCount, 1000},
                         {ResSecretRate, 0.125},
                         {TradeSecretStorageCount, 50},
                         {ResStorageMaxCount, 4000}},
              .otherBuilding = {{PlusArmUnitDrillResIncRate, 1}, {IncreasingDrillPrice, 0.5}},
              .lordSkill = {{MakeTradeGoodsPerDay, 2},
                            {ResSecretStorageCount, 7.5},
                            {TradeSecretStorageCount, 3},
                            {IncreasingResStorage, 0.5},
                            {IncreasingDrillPrice, 0.125}},
              .lordItem = {{IncreasingTradeGoods, 0.5}, {ResSecretRate, 0.01}, {PlusArmUnitDrillResIncRate, 0.5}},
              .guild = {{Guild::IncreasingArmUnitDrillResIncRate, 1}},
              .boosts = {{Boost::IncreasingTradeGoods, 1}}});
    Tuning().m_ArmUnitDrillResIncRate = 0.1f;
    Tuning().m_ArmUnitWeightedValue = 100;
    EXPECT_EQ(town.RateFromEffectValue(Stock::Goods), (10 * 2 + 2) * 1.5 * 2);
    EXPECT_EQ(town.RateFromEffectValue(Stock::Goods, TechAt{&Tech(PLOUGHS), 3}), (10 + 2) * 2 * 1.5 * 2);
    EXPECT_EQ(town.ResStorageCountFromEffectValue(), 6000);
    EXPECT_EQ(town.ProtectResStorageCount(), 2357);
    EXPECT_EQ(town.SecretStorageCount(), 2410);
    EXPECT_EQ(town.GetArmUnitDrillResIncRateForUnit(), 5 * double(0.1f));
    EXPECT_EQ(town.DrillTaxEffectValue(1000), 1062);
}

TEST_F(BuffsTest, EachLimitRoundsInItsOwnWay)
{
    // The castle allows 0.9 settlements, and each of the technology's three levels adds 0.7. The computed sum is
    // slightly less than 3, but must count as 3.
    TerritoryData& town =
        Town({.castle = {{SettlementMaxCount, 0.9}, {TerritoryHeroMaxCount, 3.9}, {TempleHeroMaxCount, 2.9}},
              .otherBuilding = {{TempleHeroMaxCount, 1}},
              .tech = {{SettlementMaxCount, 0.7}, {ResourceVilMaxCount, 0.5}},
              .lordSkill = {{TerritoryHeroMaxCount, 2.5}},
              .lordItem = {{TerritoryHeroMaxCount, 1.5}},
              .guild = {{Guild::PlusTechResearchLineCount, 1.5}},
              .vip = {{VIP::PlusTempleHeroCount, 1.7}, {VIP::PlusConstructionLineCount, 0.5}},
              .boosts = {{Boost::ConstructionLineCount, 0.5}, {Boost::ArmUnitDrillLineCount, 2.5}}});
    ASSERT_LT(town.GetBuffEffectValue(SettlementMaxCount), 3);
    EXPECT_EQ(town.SettlementMaxCount(), 3);
    EXPECT_EQ(town.SettlementMaxCountWithTech({&Tech(PLOUGHS), 4}), 5);
    EXPECT_EQ(town.ResourceVilMaxCount(), 1);
    EXPECT_EQ(town.ResourceVilMaxCountWithTech({&Tech(PLOUGHS), 5}), 2);
    EXPECT_EQ(town.ResourceVilMaxCountWithTech({&Tech(PLOUGHS), 7}), 4);
    EXPECT_EQ(town.GetHiringHeroMaxCountWithTech({}), 7);
    EXPECT_EQ(town.UpdateTempleHeroCount(), 3);
    EXPECT_EQ(town.HealingHeroCount(), 4);
    EXPECT_EQ(town.GetMaxConstructionCount(false), 0);
    EXPECT_EQ(town.GetArmUnitDrillLineCount(false), 2);
    EXPECT_EQ(town.GetMaxResearchingCount(true), 3);
}

TEST_F(BuffsTest, TheLaboratoryShowsUnitsBeforeAndAfter)
{
    TerritoryData& town = Town({.tech = {{PlusATKPoint, 10},
                                         {IncreasingHitPoint, 0.125},
                                         {IncreasingLArmorPoint, 0.5},
                                         {PlusArmorPoint, 100},
                                         {PlusConvoyPoint, 1},
                                         {ReducingBattleReqFood, 0.125}},
                                .commanderSkill = {{IncreasingATKPoint, 0.5}, {PlusArmorPoint, 1}},
                                .boosts = {{Boost::IncreasingUnitArmorPoint, 0.5}}});
    const Ptr<ArmUnitTechBuffData> preview = town.GetTechArmSectionEffect(Tech(PLOUGHS), 3);
    ASSERT_EQ(preview->m_ArmUnitDataList.size(), 1);
    const auto& row = *preview->m_ArmUnitDataList[0];
    EXPECT_THAT((std::vector{row.m_CurAttackPoint, row.m_CurArmorPoint, row.m_CurHitPoint, row.m_CurMovingPoint,
                             row.m_CurConvoyPoint, row.m_CurReqFoodPoint}),
                ElementsAre(130, 41 + 31 + 46, 275, 1, 43, 6));
    EXPECT_THAT((std::vector{row.m_NextAttackPoint, row.m_NextArmorPoint, row.m_NextHitPoint, row.m_NextMovingPoint,
                             row.m_NextConvoyPoint, row.m_NextReqFoodPoint}),
                ElementsAre(140, 49 + 31 + 46, 300, 1, 44, 5));
    EXPECT_FALSE(town.GetTechArmSectionEffect(Tech(CANALS), 0));

    const TerritoryData::Hero lord = town.GetLordHero().Get();
    const TechAt now{&Tech(PLOUGHS), 3};
    EXPECT_EQ(town.GetUnitBuffAttackPointWithTech(lord, *row.m_ArmUnitData, true, now), 260);
    EXPECT_EQ(town.GetUnitBuffArmorPointWithTech(lord, *row.m_ArmUnitData, false, now), 30 + 22 + 32);

    const auto change = town.GetSkillTransArmSectionEffect({GLEnum::ArmSectionType::Archery}, nullptr, lord);
    EXPECT_EQ(change->m_ArmUnitDataList.at(0)->m_CurAttackPoint, 130);
    EXPECT_EQ(change->m_ArmUnitDataList.at(0)->m_NextAttackPoint, 260);
}

TEST_F(BuffsTest, ADeployedHeroWorksByHisStats)
{
    TerritoryData& town = Town({});
    const TerritoryHeroData& farmer = *town.GetHeroData(12);
    BuildingData& farm = *Edit(town.GetLandData(LAND_1)->m_BuildingData);
    farm.m_StatEffectType = MakeResFoodPerHour;
    farm.m_StrengthCoef = 1;
    farm.m_LeadershipCoef = 0.5f;
    EXPECT_EQ(farm.BuildBuff(farmer), "");

    farm.m_StatEffectDescFmID = 6;
    EXPECT_EQ(farm.BuildBuff(farmer), "Rice [FF5000]0[-]");
    farm.m_StatDivCoef = 0.03f;
    EXPECT_EQ(farm.BuildBuff(farmer), "Rice [FFBF00]3,666[-]");
    farm.m_StatDivCoef = 100;
    EXPECT_EQ(farm.BuildBuff(farmer), "Rice [FFBF00]1.1[-]");
    farm.m_StatEffectPercentFlag = true;
    EXPECT_EQ(farm.BuildBuff(farmer), "Rice [FFBF00]110%[-]");

    EXPECT_EQ(town.GetBuffEffectValueDeployedHero(MakeResFoodPerHour), 1.1);
    EXPECT_EQ(town.GetBuffEffectValueDeployedHero(MakeResWoodPerHour), 0);
    EXPECT_THAT(farm.BuildHeroSkillDescList(&farmer), ElementsAre("Rice"));
}
} // namespace
