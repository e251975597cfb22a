#include "Tests/Project/Data/DataTest.h"

#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/UserInfoData.h"

using namespace GLEnum;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr auto ID = &HeroUnitData::m_ID;

struct HeroTableTest : DataTest
{
    static void LoadHeroes(const std::string& lists)
    {
        Load(CodeTable::Hero, R"({"HeroSectionDataList": [{"StrengthCoef": 1.5, "LuckCoef": 0.25}], )" + lists + "}");
    }

    // A hero's "Collection" is a bit mask: 1 means collection 0, and 3 means collections 0 and 1.
    static void LoadCollections()
    {
        LoadHeroes(R"("HeroUnitDataList": [
            {"HeroID": 1, "Grade": 3, "Collection": 3, "RegionType": 2},
            {"HeroID": 2, "Grade": 3, "Collection": 3, "LikePosition": 3}, {"HeroID": 3, "Grade": 3, "Collection": 1},
            {"HeroID": 4, "Grade": 4, "Collection": 1}, {"HeroID": 5, "Grade": 3}])");
        Load(CodeTable::ManageInfo, R"({"HeroCollectionList": [
            {"CollectionType": 1, "CollectionStep": 2, "LevelLimit": 20},
            {"CollectionType": 1, "CollectionStep": 1, "LevelLimit": 1},
            {"CollectionType": 0, "CollectionStep": 1, "LevelLimit": 1}, {"CollectionType": 7}]})");
    }
};
} // namespace

TEST_F(HeroTableTest, AHeroIsBuiltFromHisRowAndHisSection)
{
    LoadHeroes(R"("HeroUnitDataList": [{"HeroID": 1, "HitPoint": 100, "Strength": 11, "Luck": 1, "CardType": 1,
        "Collection": 4294967301, "SkillList": [{"SkillID": 7, "SlotID": 3}, {"SkillID": 8, "SlotID": 4}],
        "ItemList": [{"SlotID": 1, "ItemType": 5}, {"SlotID": 1, "ItemType": 6}, {"SlotID": 2, "ItemType": 5}]}])");
    const Ptr<HeroUnitData> hero = Data().GetHeroUnitData(1);
    EXPECT_EQ(hero->m_HitPoint, 116);
    EXPECT_THAT(hero->m_BasicSkillDataDict.Keys(), ElementsAre(7));
    EXPECT_THAT(hero->m_BasicPropertyDataDict.Keys(), ElementsAre(8));
    EXPECT_THAT(hero->m_ItemDataDict.Get(1), ElementsAre(ItemType::Ring, ItemType::LightArmor));
    for (const auto& [type, belongs] : {std::pair(0, true), {1, false}, {32, true}, {34, false}, {66, true}})
        EXPECT_EQ(Data().IsCollectionHeroUnitList(1, type), belongs) << type;
    EXPECT_EQ(DM::GetHeroUnitName(hero, "Mei"), "Mei");

    EXPECT_FALSE(Data().GetHeroUnitData(-1) || Data().GetHeroSkillData(-1) || Data().GetHeroItemData(-1));
    EXPECT_THAT(TakeWarnings(), IsEmpty());

    EXPECT_THROW(LoadHeroes(R"("HeroUnitDataList": [{"HeroID": 2, "ArmSection": 1}])"), JsonError);
    EXPECT_THAT(TakeWarnings(),
                ElementsAre("DataManager::GetHeroSectionData(Cavalry, HitPointCoef): key has not found!"));
    EXPECT_EQ(Data().GetHeroUnitData(1), hero);
}

TEST_F(HeroTableTest, OnlyTheRegionsMayBeLeftOut)
{
    const Json whole = WithAllLists("{}");
    const auto loadWithout = [&](std::string_view list)
    {
        Json table = whole;
        table.Remove(list);
        Data().Extractor().Extract(CodeTable::Hero, table);
    };
    EXPECT_NO_THROW(loadWithout("HeroRegionDataList"));
    EXPECT_THROW(loadWithout("FormationDataList"), JsonError);
}

TEST_F(HeroTableTest, SkillsItemsEnchantsAndFormationsAreFoundByTheirKeys)
{
    Load(CodeTable::Format, R"({"FormatDataList": [{"FID": 1, "Val": "bronze"}, {"FID": 2, "Val": "Iron"}]})");
    LoadHeroes(R"("HeroSkillDataList": [{"SkillID": 1, "SkillTransType": 2},
            {"SkillID": 2, "SkillType": -1, "SkillTransType": 2}, {"SkillID": 3, "SkillType": -1, "SkillTransType": 2}],
        "HeroItemDataList": [{"ItemID": 1, "Grade": 2, "EffectList": [{"PercentFlag": 2}, {"PercentFlag": 1}]},
            {"ItemID": 2, "NameFmID": 2}, {"ItemID": 3, "NameFmID": 1}],
        "ItemEnchantDataList": [{"EnchantValue": 5, "Grade": 1}, {"EnchantValue": 5, "Grade": 2, "ReqEssence": 30}],
        "FormationDataList": [{"FormationID": 1, "PositionList": [{"PositionID": 4, "PostionType": 3}]}])");
    EXPECT_EQ(Data().GetEmptySkillData(2)->m_ID, 2);
    EXPECT_FALSE(Data().GetEmptySkillData(1));
    EXPECT_THAT(IDs(Data().GetHeroItemData(1)->m_EffectList, &HeroItemData::EffectData::m_PercentFlag),
                ElementsAre(0, 1));
    const std::vector items{Data().GetHeroItemData(1), Data().GetHeroItemData(2), Data().GetHeroItemData(3)};
    EXPECT_THAT(IDs(Sorted(items), &HeroItemData::m_ItemID), ElementsAre(3, 2, 1));
    EXPECT_EQ(Data().GetItemEnchantData(5, ItemGrade::Rare)->m_ReqEssence, 30);
    EXPECT_FALSE(Data().GetItemEnchantData(6, ItemGrade::Rare))
        << "it can't be enchanted further, and that is no fault";
    EXPECT_FALSE(Data().GetItemEnchantData(5, ItemGrade::Legend));
    EXPECT_THAT(TakeWarnings(), ElementsAre("DataManager::GetItemEnchantData(5): key has not found!"));
    EXPECT_EQ(Data().GetFormationData(HeroFormation::Wedge)->m_PositionDataDict.Get(4)->m_PostionType,
              HeroLikePosition::Back);
}

TEST_F(HeroTableTest, ADrawOfHeroesKeepsTheirOrderAndRepeatsNone)
{
    LoadHeroes(R"("HeroUnitDataList": [{"HeroID": 1, "ComingSectionList": [0]}, {"HeroID": 2, "ComingSectionList": [1]},
        {"HeroID": 3, "ComingSectionList": [1, 0]}, {"HeroID": 4, "Grade": 2, "ComingSectionList": [0]}])");
    EXPECT_THAT(IDs(Data().GetHeroUnitList(HeroSectionType::Temple, 9), ID), ElementsAre(4, 1, 3));
    EXPECT_THAT(Data().GetHeroUnitList(HeroSectionType::Temple, -1), IsEmpty());
    std::set<std::vector<int>> draws;
    for (int i = 0; i < 100; ++i)
        draws.insert(IDs(Data().GetHeroUnitList(HeroSectionType::Temple, 2), ID));
    EXPECT_EQ(draws, (std::set<std::vector<int>>{{4, 1}, {4, 3}, {1, 3}}));
}

TEST_F(HeroTableTest, TheCollectionKeepsTheHighestLevelsAndCountsOnlyTheAlbum)
{
    LoadCollections();
    for (const auto& [hero, level] : {std::pair(1, 5), {1, 3}, {2, 1}, {5, 1}})
        Data().AddCollectedHero(hero, level);
    EXPECT_EQ(Data().GetCollectedHeroLevel(1), 5);
    EnterHolding().heroLevels.Set(1, 8);
    EXPECT_EQ(Data().GetCollectedHeroLevel(1), 8);
    EXPECT_EQ(Data().GetCollectedHeroLevel(3), 1);
    EXPECT_EQ(Data().GetCollectionHeroLevel(3), 0);

    int total = 0;
    EXPECT_THAT(IDs(Data().GetCollectedGradeHeroList(3, total), ID), ElementsAre(1, 2));
    EXPECT_EQ(total, 3);
    EXPECT_EQ(Data().GetCollectedGradeHeroCount(3), 2);
    EXPECT_EQ(Data().GetCollectedRegionHeroCount(2), 1);
    EXPECT_EQ(Data().GetCollectedPositionHeroCount(HeroLikePosition::Back), 1);
    EXPECT_FALSE(Data().IsCollectedHero(5));
    EXPECT_THAT(IDs(Data().GetCollectionHeroUnitList(0), ID), ElementsAre(4, 3, 1, 2)) << "new heroes come first";
    EXPECT_EQ(Data().CollectedMaxHeroGrade(), 3);

    Data().ClearUserInfoData();
    EXPECT_TRUE(Data().IsCollectedHero(1));
    Data().ClearCollectedHeroData();
    EXPECT_FALSE(Data().IsCollectedHero(1));
    EXPECT_EQ(Data().CollectedMaxHeroGrade(), 0);
}

TEST_F(HeroTableTest, AGainedHeroTellsOfTheStepsThatHeCompletes)
{
    LoadCollections();
    std::vector<std::vector<int>> told;
    Data().CollectionCompletedCallBack.Add([&](const std::vector<Ptr<HeroCollectionData>>& steps)
                                           { told.push_back(IDs(steps, &HeroCollectionData::m_CollectionType)); });
    for (const int hero : {3, 4, 1, 2, 5})
        Data().AddCollectedHero(hero);
    EXPECT_THAT(told, ElementsAre(ElementsAre(0, 1)));

    Edit(Data().UserInfoData())->m_CollectionDataSet = {{0, 1}, {1, 1}};
    Data().AddCollectedHero(1, 25);
    Data().AddCollectedHero(2, 19);
    EXPECT_THAT(Data().ManageData()->GetNewCompleteHeroCollectionDataList(2), IsEmpty());
    Data().AddCollectedHero(2, 20);
    EXPECT_EQ(Data().ManageData()->GetNewCompleteHeroCollectionDataList(2).at(0)->m_CollectionStep, 2);
}

TEST_F(HeroTableTest, FinishedCollectionsComeLastAndOnlyForThePlayerWhoFinishedThem)
{
    LoadCollections();
    Edit(Data().UserInfoData())->m_CollectionDataSet = {{0, 1}, {1, 1}};
    auto steps = Data().ManageData()->GetHeroCollectionDataList();
    EXPECT_THAT(IDs(steps, &HeroCollectionData::m_CollectionType), ElementsAre(1, 0));
    EXPECT_THAT(IDs(steps, &HeroCollectionData::m_CollectionStep), ElementsAre(2, 1));
    EXPECT_THAT(IDs(steps, &HeroCollectionData::m_Complete), ElementsAre(0, 1));
    EXPECT_THAT(TakeWarnings(), ElementsAre("ManageInfoData::GetHeroCollectionDataList 7 is not listed heros."));

    Data().ClearUserInfoData();
    steps = Data().ManageData()->GetHeroCollectionDataList();
    EXPECT_THAT(IDs(steps, &HeroCollectionData::m_Complete), ElementsAre(0, 0));
}
