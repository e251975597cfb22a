#include "Tests/Project/Data/HeroesTown.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/ArmUnitTypeData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/BuffSums.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Tests/Project/Data/DataTest.h"

using namespace GLEnum;
using testing::ElementsAre;

namespace
{
struct HeroValuesTest : DataTest, HeroesTown
{
    using DataTest::IDs;

    static const ArmUnitData& Unit(int type) { return *Data().GetArmUnitData(type); }

    // Joins a guild that gives 5% more hit points to unit 1, and 50% more speed to everybody.
    static void JoinGuild()
    {
        Load(CodeTable::Guild, R"({"GuildBuildingDataList": [{"BuildingType": 1,
            "EffectArmUnitList": [{"EffectType": 126, "EffecteeArmUnit": 1}], "LevelDataList": [{"Level": 1,
            "EffectList": [{"EffectType": 126, "EffectValue": 0.05}, {"EffectType": 110, "EffectValue": 0.5}]}]}]})");
        const Json guild = *Json::Parse(R"({"GuildID": 7, "JoinState": 1, "Togetherness": 1,
            "BuildingLevelList": [{"BuildingType": 1, "BuildingLevel": 1}]})");
        Data().GuildData().ExtractMyGuildInfo(guild);
        Data().GuildData().ExtractGuildBuildingData(guild);
    }
};
constexpr auto SKILL = &HeroUnitData::BasicSkillData::m_SkillID;
} // namespace

TEST_F(HeroValuesTest, TheTablesHeroCountsHisOpenSkillsButNoProperties)
{
    HeroUnitData hero = *Data().GetHeroUnitData(1);
    EXPECT_EQ(hero.m_HitPoint, 115);
    EXPECT_EQ(hero.Strength(), 18); // (10 + 2) x 1.5; skill 11 adds 2 and 50%
    EXPECT_EQ(hero.HitPointMax(), 127);
    EXPECT_EQ(hero.AttackPoint(), 55);
    EXPECT_EQ(hero.ConvoyPoint(), 25);
    EXPECT_THAT(IDs(hero.GetLockedBasicPropertyDataList(), SKILL), ElementsAre(14, 15));
    EXPECT_FALSE(hero.GetBasicSkillDataBySlot(1, true));

    hero.m_Level = 10;
    hero.m_StrengthPlus = 3;
    EXPECT_EQ(hero.Strength(), 22);
    EXPECT_THAT(IDs(hero.GetBasicSkillDataList(true), SKILL), ElementsAre(11, 12));
    EXPECT_THAT(IDs(hero.GetBasicSkillDataByLevelList(1, 10), SKILL), ElementsAre(12));
    EXPECT_THAT(hero.FormationDict().Values(),
                ElementsAre(false, true, true, false, false, false, false, false, false, false));
}

TEST_F(HeroValuesTest, GainedPointsAreDealtOutAnewAndNoneIsLost)
{
    HeroUnitData hero = *Data().GetHeroUnitData(1);
    std::set<int> strengths;
    for (int deal = 0; deal < 50; ++deal)
    {
        hero.m_CharmPlus += 10;
        hero.m_LeadershipPlus = 7;
        hero.ResetAdditionalStat();
        strengths.insert(hero.m_StrengthPlus);
        ASSERT_EQ(hero.AdditionalStatPoint(), 10 * (deal + 1) + 7);
        ASSERT_EQ(hero.m_LeadershipPlus, 7);
        ASSERT_GE(std::min({hero.m_StrengthPlus, hero.m_CharmPlus, hero.m_LuckPlus}), 0);
    }
    EXPECT_GT(strengths.size(), 10u);
}

TEST_F(HeroValuesTest, ExperienceClimbsLevelByLevelAndStopsAtTheHighest)
{
    // The levels take 100, 150, 225 and 337 experience points.
    const Edit<TerritoryHeroData> hero = Hire(1, 1);
    for (const auto& [added, level, left, need] :
         {std::tuple(0, 1, 20, 100), {80, 2, 0, 150}, {240, 3, 10, 225}, {1129, 4, 674, 337}})
    {
        const HeroUnitData::ExpProgress next = hero->NextInfoAppendExp(1, 20, added);
        EXPECT_EQ(std::tuple(next.level, next.expPoint, next.expPointMax), std::tuple(level, left, need)) << added;
        EXPECT_EQ(next.slideValue, float(left) / float(need));
    }
    EXPECT_EQ(hero->NextLevelAppendExp(9, 0, 0), 4);

    hero->m_Level = 3;
    hero->m_ExpPoint = 40;
    EXPECT_EQ(hero->TotalExpPoint(), 290);
    EXPECT_EQ(hero->DecreaseExp(3, 15), 25);
    EXPECT_EQ(hero->DecreaseExp(1, 30), 260);
}

TEST_F(HeroValuesTest, TheHoldingRaisesTheBasicValueAndTheHeroTheOutcome)
{
    const Ptr<TerritoryHeroData> hero = Hire(1, 2, {14});
    EXPECT_EQ(hero->Strength(), 115);
    Hire(2, 2, {13});
    m_Town->SetLordHeroHiredID(2);
    EXPECT_EQ(hero->Strength(), 156); // ((100 + 10) x 1.25 + 5) x 1.1: the governor's skill, then the hero's own
    EXPECT_EQ(m_Town->GetHeroBuffStrength(*hero, 200), 294);

    EXPECT_EQ(hero->Luck(), 0);
    Lord().m_PrimaryTerritoryID = 11;
    EXPECT_EQ(hero->Luck(), 3);

    m_Town->SetTechnologyLevel(2, 5);
    const Ptr<TerritoryHeroData> frugal = Hire(3, 2, {15});
    EXPECT_EQ(frugal->Strength(), 136); // skill 15 adds -0.5, which is rounded down to -1
    EXPECT_EQ(frugal->BattleRawReqFood(), 3.75);
    EXPECT_EQ(frugal->BattleReqFood(), 3);
    m_Town->SetTechnologyLevel(2, 24);
    EXPECT_EQ(frugal->BattleRawReqFood(), 0);

    const BuffSums sums = m_Town->GetBuffSums();
    for (int type = -1; type < 400; ++type)
        EXPECT_EQ(sums[BuffEffectType(type)], m_Town->GetBuffEffectValue(BuffEffectType(type))) << type;
}

TEST_F(HeroValuesTest, AHeroMarchesAtThePaceOfTheSlowestAndNeverStandsStill)
{
    const Edit<TerritoryHeroData> hero = Hire(1);
    EXPECT_EQ(hero->GetCorpsMovingPoint(), 5);
    hero->SetArmUnitCount(2, 1);
    EXPECT_EQ(hero->GetCorpsMovingPoint(), 5);
    hero->SetArmUnitCount(1, 1);
    EXPECT_EQ(hero->GetCorpsMovingPoint(), 3);
    EXPECT_EQ(Hire(2, 2, {16})->MovingPoint(), 1);

    JoinGuild();
    Boost(ShopItemType::IncreasingMovSpeed, 1);
    EXPECT_EQ(hero->MovingPoint(), 15);
    EXPECT_EQ(hero->GetCorpsMovingPoint(), 9);
}

TEST_F(HeroValuesTest, EquipmentCountsByItsCategoryItsPartnerAndItsEnchantment)
{
    const auto partner = Hire(1, 2);
    const auto other = Hire(2, 1);
    Put(1, 1, ItemStoreType::Equiped, 0, partner.Get());
    Put(2, 1, ItemStoreType::Equiped, 0, other.Get());
    Edit(m_Town->GetItemGainedData(1))->m_EnchantValue = 3;
    EXPECT_EQ(partner->GetEquipEffectValue(BuffEffectType::PlusStrength, false), 19.5);
    EXPECT_EQ(other->Strength(), 20);

    EXPECT_EQ(partner->Intelligence(), 10);
    m_Town->SetLordHeroHiredID(1);
    EXPECT_EQ(partner->Intelligence(), 13);
    EXPECT_EQ(other->GetEquipUnitEffectValue(BuffEffectType::PlusATKPoint, 1), 0);
    EXPECT_EQ(m_Town->GetUnitBuffAttackPoint(other.Get(), Unit(2), false), 14);
    EXPECT_EQ(m_Town->GetItemBuffEffectValue(BuffEffectType::PlusIntelligence, partner.Get()), 0);
    EXPECT_EQ(m_Town->GetLordItemBuffEffectValue(BuffEffectType::PlusIntelligence, partner.Get()), 3);

    EXPECT_EQ(other->GetArmSectionAtkArmorTotalPointWithBaseUnit(ArmSectionType::Cavalry).total, 2);
    // A cavalry unit has an attack of 14 under `other`, and of 17 under the lord hero.
    EXPECT_DOUBLE_EQ(other->GetGapArmSectionAtkArmorTotalPointWithBaseUnit(ArmSectionType::Cavalry), -3.0 / 17);
    EXPECT_EQ(other->GetArmSectionAtkArmorTotalPointWithBaseUnit(ArmSectionType::Archery).total, 0);
}

TEST_F(HeroValuesTest, AUnitIsWorthWhatTechnologiesCommanderGuildAndBoostsMakeOfIt)
{
    const Ptr<TerritoryHeroData> commander = Hire(1, 1, {12});
    JoinGuild();
    Boost(ShopItemType::IncreasingUnitHitPoint, 0.1);
    for (const auto& [type, level] : {std::pair(1, 1), {2, 2}, {3, 4}, {4, 1}, {99, 1}})
        m_Town->SetTechnologyLevel(type, level);

    EXPECT_EQ(m_Town->GetUnitBuffHitPoint(commander.Get(), Unit(1), true), 175);
    EXPECT_EQ(m_Town->GetUnitBuffHitPoint(commander.Get(), Unit(1), false), 159);
    EXPECT_EQ(m_Town->GetBuffUnitValue(BuffEffectType::PlusHitPoint, 1, commander.Get()), 15);
    EXPECT_EQ(m_Town->GetBuffUnitValue(BuffEffectType::PlusHitPoint, 1, nullptr), 10);
    EXPECT_EQ(m_Town->GetUnitBuffAttackPoint(nullptr, Unit(1), true), 1048);
    EXPECT_EQ(m_Town->GetUnitBuffAttackPoint(commander.Get(), Unit(1), true), 1391); // the commander adds 32.8%
    EXPECT_EQ(m_Town->GetUnitBuffAttackPoint(nullptr, Unit(2), true), 7);
    EXPECT_THAT(m_Town->GetUnitBuffArmorPoints(nullptr, Unit(1), true), ElementsAre(8, 3, 3));
    EXPECT_EQ(m_Town->GetUnitBuffArmorPoint(nullptr, Unit(1), true), 14);
    EXPECT_EQ(m_Town->GetUnitBuffMovingPoint(nullptr, Unit(1), true), 1);
    EXPECT_DOUBLE_EQ(m_Town->GetUnitBuffBattleRawReqFood(nullptr, Unit(1)), 2.7);
    EXPECT_EQ(m_Town->GetUnitBuffBattleReqFood(nullptr, Unit(1)), 2);

    m_Town->AddArmUnitCount(1, 10);
    EXPECT_EQ(m_Town->GetCorpsBattleReqFood(), 20);
    EXPECT_DOUBLE_EQ(m_Town->m_ArmCorpsData->GetCorpsBattleRawReqFood(), 27);
}

TEST_F(HeroValuesTest, ASetOfUnitsHoldsNoNegativeCountsAndSkipsUnknownTypes)
{
    ArmCorpsData units;
    units.SetArmUnitCount(1, 2);
    units.AddArmUnitCount(2, 3);
    units.AddArmUnitCount(9, 5);
    EXPECT_EQ(units.GetCorpsAttackPoint(), 2021);
    EXPECT_EQ(units.GetCorpsUnitCount(), 10);
    EXPECT_THAT(IDs(units.GetArmUnitList(), &ArmUnitData::m_UnitType), ElementsAre(2, 1));
    units.AddArmUnitCount(1, -10);
    units.AddArmUnitCount(2, -3);
    EXPECT_THAT(units.GetArmUnitTypeList(), ElementsAre(9));
    EXPECT_EQ(units.GetCorpsMovingPoint(), 0);

    ArmCorpsTempData change;
    change.AddArmUnitCount(1, -5);
    EXPECT_EQ(change.GetArmUnitCount(1), -5);

    ArmUnitTypeData totals;
    for (const auto& [type, count] : {std::pair(3, 10), {3, -4}, {9, 1}})
        totals.SetArmUnitData(type, count);
    EXPECT_EQ(totals.Count(ArmSectionType::Transport), 6);
    EXPECT_EQ(totals.Count(ArmSectionType::Infantry), 0);
}

TEST_F(HeroValuesTest, ACorpsGivesEachSectionWhatItsHeroesBringInHarmony)
{
    using enum ArmSectionType;
    Hire(1, 2);
    Hire(2, 2);
    Hire(3, 1);
    // The bonus is 0.05 for the commander's own type of units, plus 0.08 from his harmony of 0.8.
    EXPECT_THAT(FormCorps(1, 0, {1})->GetSectionBuff().Values(), ElementsAre(0.13f));

    const Edit<HeroCorpsData> corps = FormCorps(1, 0, {1, 2, 3});
    // All bonuses are 0 until `GetSectionBuff` computes them.
    EXPECT_EQ(corps->GetArmSectionBuffData(Cavalry), 0);
    EXPECT_THAT(corps->GetSectionBuff().Keys(), ElementsAre(Cavalry, Transport));
    // The commander gives the cavalry 0.145, and the second hero gives it 0.15. The third hero comes from another
    // region, so he gives the transport only 0.01.
    EXPECT_THAT(corps->GetArmSectionBuffData().Values(), ElementsAre(0.295f, 0.01f));

    // Now the third hero commands. The second hero comes from another region and is stronger than the commander, so he
    // gives only 0.083. Hero 77 doesn't exist.
    EXPECT_THAT(FormCorps(1, 0, {3, 2, 77})->GetSectionBuff().Values(), ElementsAre(0.065f, 0.083f));
    EXPECT_TRUE(FormCorps(1, 0, {77, 2})->GetSectionBuff().IsEmpty());
    corps->m_FormationID = HeroFormation::Guard;
    EXPECT_TRUE(corps->GetSectionBuff().IsEmpty());

    Edit(m_Town->GetHeroData(1))->m_StrengthPlus = -100;
    for (const auto& [total, rounded] : {std::pair(0.1235f, 0.123f), {0.0625f, 0.062f}, {0.0125f, 0.013f}})
    {
        Edit(Data().ManageData())->m_SameArmSectionATKBuff = total;
        EXPECT_EQ(FormCorps(1, 0, {1})->GetSectionBuff().Get(Cavalry), rounded);
    }
}

TEST_F(HeroValuesTest, ACorpsActsOnlyUnderItsCommanderAndTransportGainsLoadNotAttack)
{
    const Edit<TerritoryHeroData> commander = Hire(1, 2);
    Hire(2, 2);
    Hire(3, 1);
    const Ptr<HeroCorpsData> corps = FormCorps(1, 0, {1, 2, 3});
    for (const int type : {1, 2, 3})
        commander->SetArmUnitCount(type, 1);
    EXPECT_EQ(commander->GetCorpsAttackPoint(true), 30 + 1000 + 7 + 100);
    EXPECT_EQ(m_Town->GetUnitBuffHitPoint(nullptr, Unit(1), true, corps.Get()), 100);

    commander->SetCommanderHiredID(1);
    EXPECT_EQ(commander->GetCorpsAttackPoint(false), 30 + 1781 + 8 + 100);
    EXPECT_EQ(commander->GetCorpsAttackPoint(true), 30 + 1781 + 10 + 100);
    EXPECT_EQ(commander->GetCorpsHitPoint(false), 200 + 100);
    EXPECT_EQ(commander->GetCorpsHitPoint(true), 200 + 110 + 6);
    EXPECT_EQ(commander->GetCorpsArmorPoint(true), 6 + 9);
    // The corps adds 1% to 1000. The result is 1009 instead of 1010, since 0.01f is slightly less than 0.01.
    EXPECT_EQ(commander->GetCorpsConvoyPoint(), 10 + 1009);
    EXPECT_EQ(commander->GetCorpsMovingPoint(), 4);
}

TEST_F(HeroValuesTest, ACopyCanBeChangedAloneAndAPreviewKnowsWhatItsLevelHasOpened)
{
    const Edit<TerritoryHeroData> hero = Hire(1, 2, {14, 12, 13, 17});
    hero->m_IsDeleteLock = true;
    hero->SetArmUnitCount(1, 5);
    EXPECT_EQ(hero->LordResourceSkillCount(), 1);
    EXPECT_EQ(hero->LordMilitarySkillCount(), 1);
    EXPECT_TRUE(hero->HasLearnedSkillData(1, 0, true));
    EXPECT_FALSE(hero->HasLearnedSkillData(1, 1, true));

    TerritoryHeroData copy = *hero;
    EXPECT_FALSE(copy.m_IsDeleteLock);
    copy.AddArmUnitCount(1, 1);
    Edit(copy.GetLearnedSkillDataBySlot(0, true))->m_HeroLevel = 2;
    copy.SwapLearnedSkillData(*hero->GetLearnedSkillDataBySlot(1, true), *hero->GetLearnedSkillDataBySlot(2, true));
    EXPECT_THAT(IDs(copy.GetLearnedSkillDataList(true), SKILL), ElementsAre(13, 17));
    EXPECT_EQ(std::pair(copy.Strength(), hero->Strength()), std::pair(100, 115));
    EXPECT_EQ(std::pair(copy.GetAllArmUnitCount(), hero->GetAllArmUnitCount()), std::pair(6L, 5L));
    EXPECT_EQ(hero->LordGoldCountPerHour(), 30);
    EXPECT_EQ(hero->GapLordGoldCountPerHour(), hero->LordGoldCountPerHour());

    HeroUnitData grown = *Data().GetHeroUnitData(1);
    grown.m_Level = 10;
    const TerritoryHeroData preview(grown, *m_Town);
    EXPECT_THAT(IDs(preview.GetLearnedSkillPropertyDataList(true), SKILL), ElementsAre(11, 12, 14));
    EXPECT_EQ(preview.Strength(), 28); // (10 + 8) x 1.6, rounded down; skills 11 and 14 add 8 and 60%
    EXPECT_FALSE(m_Town->IsLordHero(preview));
}
