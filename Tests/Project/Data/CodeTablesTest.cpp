#include "Tests/Project/Data/DataTest.h"

#include "Project/Data/Army/ArmAttackData.h"
#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/WeaponData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Shrine/ShrineExplorationData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Story/VisualNovelSceneDataList.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;
using CodeTablesTest = DataTest;

TEST_F(CodeTablesTest, EachTableSetsItsOwnFlagAndOnlyWhenItWasRead)
{
    for (const CodeTable table : MembersOf<CodeTable>())
    {
        SCOPED_TRACE(NameOf(table));
        for (const char* broken : {"", "[]", "{}", R"({"BuildingDataList": [)"})
            EXPECT_THROW(Data().Extractor().ExtractText(table, broken), JsonError) << broken;
        EXPECT_FALSE(Data().Extractor().IsLoaded(table));
        Load(table, R"({"FormatDataList": [], "BundleDataList": []})");
        EXPECT_TRUE(Data().Extractor().IsLoaded(table));
    }
}

TEST_F(CodeTablesTest, ABrokenTableLeavesTheOldRecordsAndANewOneLeavesThemToWhoHoldsThem)
{
    Load(CodeTable::Quest, R"({"QuestDataList": [{"QuestID": 1, "QuestTitleFmID": 10}],
        "MainStartIntroList": [{"IntroID": 2, "MissionID": 200}, {"IntroID": 1, "MissionID": 100}]})");
    const Ptr<QuestData> old = Data().GetQuestData(1);

    for (const char* broken :
         {R"({"QuestDataList": []})", R"({"QuestDataList": [{"QuestID": 1}], "MainStartIntroList": []})",
          R"({"QuestDataList": [], "MainStartIntroList": [{"MissionID": "one"}]})",
          R"({"QuestDataList": [], "MainStartIntroList": [{"MissionID": 1}, {"MissionID": 1}]})"})
        EXPECT_THROW(Data().Extractor().ExtractText(CodeTable::Quest, broken), JsonError) << broken;
    EXPECT_EQ(Data().GetQuestData(1), old);
    EXPECT_TRUE(Data().Extractor().IsLoaded(CodeTable::Quest));
    for (const auto& [mission, intro] : {std::pair(50, 0), {100, 1}, {199, 1}, {5000, 2}})
        EXPECT_EQ(Data().GetMainStartIntro(mission), intro) << mission;

    Load(CodeTable::Quest, R"({"QuestDataList": [{"QuestID": 1, "QuestTitleFmID": 11}]})");
    EXPECT_EQ(Data().GetQuestData(1)->m_TitleFmID, 11);
    EXPECT_EQ(old->m_TitleFmID, 10);
    EXPECT_EQ(Data().GetMainStartIntro(5000), 0);
}

TEST_F(CodeTablesTest, BuildingsKeepTheFirstOfARepeatedKeyAndBringTheirTips)
{
    Load(CodeTable::Format, R"({"FormatDataList": [{"FID": 5000000000, "Val": "Farm"}, {"FID": 2, "Val": "Sow."}]})");
    Load(CodeTable::Building, R"({"BuildingDataList": [
        {"BuildingType": 3, "NameFmID": 5000000000, "TipFmID": 2, "LuckCoef": 0.5, "StatEffectPercentFlag": 2,
         "LevelDataList": [{"Level": 1, "ReqGold": 40, "ReqTechList": [{"ReqTechType": 2001, "ReqTechLevel": 3}],
                            "EffectList": [{"EffectType": 1, "EffectValue": 7.5}]}, {"Level": 1, "ReqGold": 99}]},
        {"BuildingType": 3}],
        "ShrineExplorationDataList": [{"HellgateBuildingLevel": 1, "RewardList": [{"RewardType": 6, "RewardCount": 9}]},
                                      {"HellgateBuildingLevel": 1}]})");
    const Ptr<BuildingData> farm = Data().GetBuildingData(BuildingType::Farm);
    EXPECT_EQ(farm->Name(), "Farm");
    EXPECT_EQ(farm->m_LuckCoef, 0.5f);
    EXPECT_FALSE(farm->m_StatEffectPercentFlag);
    EXPECT_EQ(farm->GetLevelData(1)->m_ReqGold, 40);
    EXPECT_EQ(farm->GetLevelData(1)->m_ReqTechDict.Get(2001), 3);
    EXPECT_EQ(farm->GetLevelData(1)->m_EffectDict.Get(BuffEffectType::MakeResFoodPerHour), 7.5);
    EXPECT_EQ(LocalStringMgr().GetRandomTipString(), "Sow.");
    EXPECT_EQ(Data().GetShrineExplorationData(1)->m_RewardList.at(0)->RewardCount(), 9);

    EXPECT_FALSE(Data().GetShrineExplorationData(2));
    EXPECT_FALSE(Data().GetBuildingData(BuildingType::Mine));
    EXPECT_THAT(TakeWarnings(), ElementsAre("BuildingData::AddLevelData(1) key has already existed!",
                                            "DataManager::AddBuildingData(Farm) key has already existed!",
                                            "DataManager::GetBuildingData(Mine): key has not found!"));
}

TEST_F(CodeTablesTest, TheBuildingListFollowsTheLandAndTheHolding)
{
    Load(CodeTable::Building, R"({"BuildingDataList": [
        {"BuildingType": 7, "MaxLevel": 5, "LandType": 3}, {"BuildingType": 6, "MaxLevel": 5},
        {"BuildingType": 4, "MaxLevel": 5}, {"BuildingType": 3, "MaxLevel": 5},
        {"BuildingType": 1, "MaxLevel": 1, "LevelDataList": [{"Level": 1, "ReqTime": 60}]},
        {"BuildingType": 99, "MaxLevel": 1, "LevelDataList": [{"Level": 1}]}]})");
    const auto list = [](TerritoryLandType land, bool includeBuilded)
    { return IDs(Data().GetBuildingList(land, includeBuilded), &BuildingData::m_BuildingType); };
    EXPECT_THAT(list(TerritoryLandType::All, false), ElementsAre(1, 3, 4, 6, 7));
    EXPECT_THAT(list(TerritoryLandType::Hill, true), ElementsAre(7));
    EXPECT_EQ(Data().GetBuildingData(BuildingType::Patrol)->Name(),
              LocalStringMgr().GetButtonString(Caption::PatrolBuilding));

    ScriptedHolding& holding = EnterHolding();
    holding.standings.Set(7, {BuildingStatus::Building, false, 4});
    holding.standings.Set(6, {.canAdvance = true});
    holding.standings.Set(3, {.canAdvance = true, .level = 2});
    holding.standings.Set(1, {BuildingStatus::Destroy, true, 1});
    EXPECT_THAT(list(TerritoryLandType::All, true), ElementsAre(7, 6, 3, 4, 1));
    EXPECT_THAT(list(TerritoryLandType::All, false), ElementsAre(6, 4));
}

TEST_F(CodeTablesTest, TechnologiesAreListedByEffectCategoryAndInactiveFlag)
{
    Load(CodeTable::Tech, R"({"TechDataList": [
        {"TechType": 3, "TechCategory": 1, "EffectList": [{"EffectType": 0, "EffectValue": 1}],
         "EffecteeArmUnitList": [3, 3, 5], "ViewTechList": [{"TechType": 1, "TechLevel": 2}]},
        {"TechType": 2, "TechCategory": 1, "EffectList": [{"EffectType": 0, "EffectValue": -1}]},
        {"TechType": 1, "TechCategory": 1, "EffectList": [{"EffectType": 0, "EffectValue": 2}]}, {"TechType": 9}]})");
    constexpr auto TYPE = &TechnologyData::m_TechnologyType;
    EXPECT_THAT(Data().GetTechData(3)->m_EffecteeList, ElementsAre(3, 5));
    EXPECT_EQ(Data().GetTechData(3)->m_ViewTechDict.Get(1), 2);
    EXPECT_THAT(IDs(Data().GetTechList(BuffEffectType::MakeResGoldPerHour), TYPE), ElementsAre(3, 1));

    int changes = 0;
    Data().TechInactiveChangedCallBack.Add([&] { ++changes; });
    for (const int flipped : {1, 2, 2, 3})
        Data().SetTechnologyInactvie(flipped);
    EXPECT_EQ(changes, 4);
    EXPECT_THAT(IDs(Data().GetTechList(TechCategory::BasicTech, true), TYPE), ElementsAre(1, 3));
    EXPECT_THAT(IDs(Data().GetTechList(TechCategory::BasicTech, false), TYPE), ElementsAre(2));

    EXPECT_EQ(Data().GetTechnologyInactvieCount(nullptr, TechCategory::BasicTech), 0);
    ScriptedHolding& holding = EnterHolding();
    holding.hiddenTechs = {3};
    EXPECT_EQ(Data().GetTechnologyInactvieCount(&holding, TechCategory::BasicTech), 1);
    holding.standings.Set(3, {BuildingStatus::Building});
    EXPECT_EQ(Data().GetTechnologyInactvieCount(&holding, TechCategory::BasicTech), 2);
    EXPECT_THAT(IDs(Data().GetTechList(TechCategory::BasicTech), TYPE), ElementsAre(3, 1, 2));
}

TEST_F(CodeTablesTest, UnitsComeInDrillOrder)
{
    Load(CodeTable::ArmUnit, R"({"ArmUnitDataList": [
        {"ArmUnitType": 1, "AttackUnitPoint": 5, "ReqBuildingList": [{"ReqBuildingType": 0, "ReqBuildingLevel": 4}]},
        {"ArmUnitType": 2, "AttackUnitPoint": 9, "DrillReqTime": 0.5, "WeaponList": [2, 2], "ArmCategory": 1},
        {"ArmUnitType": 3, "AttackUnitPoint": 7, "DrillBuildingType": 1,
         "ReqBuildingList": [{"ReqBuildingType": 0, "ReqBuildingLevel": 9}]}],
        "ArmSectionDataList": [{"ArmSection": 1, "ATKCondDCoef2": 1.5}],
        "AttackTypeDataList": [{"AttackType": -1, "HeavyArmorCoef": 2}],
        "WeaponDataList": [{"WeaponType": 10, "WeaponCategory": 1}]})");
    constexpr auto TYPE = &ArmUnitData::m_UnitType;
    EXPECT_THAT(IDs(Data().GetArmUnitList(), TYPE), ElementsAre(3, 2, 1));
    EnterHolding().standings.Set(1, {.canAdvance = true});
    EXPECT_THAT(IDs(Data().GetArmUnitList(BuildingType::BarracksPrimary), TYPE), ElementsAre(1, 2));
    EXPECT_THAT(IDs(Data().GetArmUnitList(ArmCategoryType::Mercenary), TYPE), ElementsAre(2));

    EXPECT_EQ(Data().GetArmUnitData(2)->m_DrillReqTime, 0.5f);
    EXPECT_THAT(Data().GetArmUnitData(2)->m_WeaponList, ElementsAre(WeaponType::Spear, WeaponType::Spear));
    EXPECT_EQ(Data().GetArmSectionData(ArmSectionType::Cavalry)->m_ATKCondDCoef2, 1.5f);
    EXPECT_EQ(Data().GetArmAttackData(ArmAttackType::Critical)->m_HeavyArmorCoef, 2);
    EXPECT_EQ(Data().GetWeaponData(WeaponType::Shield)->m_WeaponCategory, WeaponCategory::Defence);
}

TEST_F(CodeTablesTest, AMissionHasOneRewardOfEachType)
{
    Load(CodeTable::Quest, R"({"QuestDataList": [{"QuestID": 1, "MissionDataList": [{"MissionID": 4,
        "EndConditionList": [{"ConditionID": 1, "ConditionType": 9, "Condition1": 6000000000}],
        "MissionRewardList": [{"RewardType": 14}, {"RewardType": 2, "RewardCount": 5}, {"RewardType": 6},
                              {"RewardType": 2, "RewardCount": 70}]}]}]})");
    const Ptr<QuestMissionData> mission = Data().GetQuestData(1)->GetMissionData(4);
    EXPECT_EQ(mission->m_EndConditionDict.Get(1)->m_Condition1, 6000000000);
    EXPECT_THAT(IDs(Sorted(mission->m_RewardDataDict.Values()), &MissionRewardData::m_RewardType),
                ElementsAre(6, 2, 14));
    EXPECT_THAT(TakeWarnings(), ElementsAre("QuestMissionData::AddRewardData(Gold) key has already existed!"));

    const Ptr<MissionRewardData> gold = mission->m_RewardDataDict.Get(QuestRewardType::Gold);
    EXPECT_EQ(gold->RewardCount(), 5);
    Edit(gold)->m_FixRewardValue = 1.5f;
    EXPECT_EQ(gold->RewardCount(), 12) << "12.5 goes to the even neighbour";
}

TEST_F(CodeTablesTest, StoriesBelongToTheCategoriesOfTheirBits)
{
    Load(CodeTable::VisualNovel, R"({
        "CategoryList": [{"CategoryID": 2, "MainQuestFlag": 2}, {"CategoryID": 1}, {"CategoryID": 33}],
        "VisualNovelDataList": [{"VisualNovelID": 10, "Category": 6}, {"VisualNovelID": 11}],
        "CharacterList": [{"ID": 5, "BN": "Robe", "EPY": -4.5}], "NPCList": [{"NPCID": 8, "NPCNameFmID": 3}],
        "MapTypeList": [{"StatusType": 1, "ColorValue": "FF0000"}]})");
    const VisualNovelDataMgr& story = Data().VNDataMgr();
    EXPECT_THAT(story.GetCategoryIDList(10), ElementsAre(2, 1, 33));
    EXPECT_THAT(story.GetCategoryIDList(11), IsEmpty());
    EXPECT_TRUE(story.GetCategoryData(2)->m_MainQuestFlag);
    EXPECT_EQ(story.GetCharacterData(5)->m_BodySprite, "Robe");
    EXPECT_EQ(story.GetCharacterData(5)->m_EffectPosY, -4.5f);
    EXPECT_EQ(story.GetNPCData(8)->m_NameFmID, 3);
    EXPECT_EQ(story.GetMapTypeColor(1), "FF0000");

    const auto scenes = FromJson<JStruct::VisualNovelSceneDataList>(
        *Json::Parse(R"({"SceneDataList": [{"SceneID": 1, "BL": [{"NS": 2}], "EL": [], "RL": []}]})"));
    EXPECT_EQ(scenes.SceneDataList.at(0).BL.at(0).NS, 2);
}

TEST_F(CodeTablesTest, AnEventWithoutAReadableStartIsStillListed)
{
    Load(CodeTable::Event, R"({"EventDataList": [{"EventID": 1, "StartTime": "2030-02-03 04:05:06", "MarketType": -1},
                                                 {"EventID": 2, "StartTime": "soon"}],
        "WeeklyDataList": [{"WeeklyID": 1, "ProgressFlag": 1, "WeeklyEventIDList": [4, 3]}],
        "LoginTotalRewardDataList": [{"TotalLoginCount": 7, "RewardType": 6, "RewardCount": 30}]})");
    const EventData& events = *Data().EventData();
    EXPECT_EQ(events.m_EventDataDict.Get(1)->m_StartTime, DateTime(2030, 2, 3, 4, 5, 6));
    EXPECT_TRUE(events.m_EventDataDict.Get(2)->m_StartTime.IsNone());
    EXPECT_THAT(events.m_WeeklyDataDict.Get(1)->m_WeeklyEventIDList, ElementsAre(4, 3));
    EXPECT_EQ(events.m_LoginTotalRewardDataDict.Get(7)->RewardCount(), 30);
}

TEST_F(CodeTablesTest, TheGuildTableKnowsItsPricesOfficesAndBuildings)
{
    Load(CodeTable::Guild, R"({"TaskSecondsPerDiamond": 60, "ContributionPerGold": 0.1, "ContributionPerDiamond": 3,
        "ContributionPerSpecialResource": 0.7,
        "GuildManageDataList": [{"ManageID": 1}, {"ManageID": 2, "AuthorityID": 1}, {"ManageID": 5, "AuthorityID": 6}],
        "GuildBuildingDataList": [{"BuildingType": 1, "UsingDataList": [{"ReqFire": 1}, {"ReqFire": 2}],
            "LevelDataList": [{"Level": 1, "ReqGold": 8, "PrimaryEffectList": [{"EffectType": 4, "EffectValue": 2}]}],
            "EffectDescList": [{"EffectType": 4, "DescriptionFmID": 7}, {"EffectType": 4, "PrimaryEffectFlag": 1}],
            "EffectArmUnitList": [{"EffectType": 4, "EffecteeArmUnit": 10}, {"EffectType": 4, "EffecteeArmUnit": 10},
                                  {"EffectType": 4, "EffecteeArmUnit": 11}]}]})");
    const GuildCodeData& guild = *Data().GuildCodeData();
    for (const auto& [seconds, diamonds] : {std::pair(0, 0), {59, 1}, {61, 2}, {120, 3}})
        EXPECT_EQ(guild.GetRequiredDiaCount(seconds), diamonds) << seconds;
    using enum GuildResourceType;
    for (const auto& [type, earned] : {std::pair(Diamond, 90.), {Gold, 3.}, {Earth, 21.}, {BloodTax, 0.}})
        EXPECT_EQ(guild.GetGuildDonateContribution(type, 30), earned) << NameOf(type);
    EXPECT_THAT(IDs(guild.GetGuildManageData(4), &GuildCodeData::GuildManageData::m_ManageID), ElementsAre(1, 5));

    constexpr auto LINES = GuildBuffEffectType::PlusGuildConstructionLineCount;
    const GuildBuildingData& hall = *guild.m_GuildBuildingDataDict.Get(1);
    EXPECT_EQ(hall.m_UsingDataInfo->m_ReqFire, 2);
    EXPECT_EQ(hall.GetLevelData(1)->m_ReqGold, 8);
    EXPECT_EQ(hall.GetLevelData(1)->m_PrimaryEffectDict.Get(LINES)->m_EffectValue, 2);
    EXPECT_THAT(hall.m_EffectDescDict.Get(LINES).Values(), ElementsAre(7, 0));
    EXPECT_THAT(hall.m_EffecteeDict.Get(LINES), ElementsAre(10, 11));
}
