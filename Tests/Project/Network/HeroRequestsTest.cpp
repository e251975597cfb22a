#include "Tests/Project/Data/HeroesTown.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Tests/Support/RequestTest.h"

using namespace GLEnum;
using namespace HeaderIDs;
using testing::ElementsAre;

namespace
{
struct HeroRequestsTest : RequestTest, HeroesTown
{
    HeroRequestsTest()
    {
        for (const int64_t id : {1, 2, 3})
            Hire(id, 2, {11, 12, 13, 17, 14})->SetArmUnitCount(1, 10 * id);
        Lord().SetDiamondCount(100);
    }

    TerritoryHeroData& Hero(int64_t hiredID) const { return *Edit(m_Town->GetHeroData(hiredID)); }
    int Skill(int64_t hiredID, int slotID) const
    {
        return FirstWith(Hero(hiredID).GetLearnedSkillPropertyDataList(true), &HeroUnitData::BasicSkillData::m_SlotID,
                         slotID)
            ->m_SkillID;
    }
    std::string Offer() const
    {
        std::string ids;
        for (const Ptr<HeroUnitData>& hero : m_Town->m_TempleHeroList)
            ids += std::to_string(hero->m_ID);
        return ids;
    }

    template <class Key = int, class Value = int64_t>
    static OrderedMap<Key, Value> Table(const std::vector<std::pair<int, int>>& entries)
    {
        OrderedMap<Key, Value> table;
        for (const auto& [key, value] : entries)
            table.Set(key, value);
        return table;
    }
};
} // namespace

TEST_F(HeroRequestsTest, TheTempleAndTheRoster)
{
    Hero(3).m_Level = 12;
    AnswerWith(QUEST_COUNT, "{}");
    ExpectRequests({
        {TEMPLE_HERO_LIST, CALL(TempleHeroList(callBack)), "{}", R"({"TempleHeroList": [2, 99, 1]})",
         RESULT(TempleHeroListCBData, EXPECT_EQ(Offer(), "21"); EXPECT_EQ(Heard(), "temple buildings"))},
        {UPDATE_TEMPLE_LIST, CALL(UpdateTempleHeroList(TempleUpdateType::Diamond, callBack)), R"({"UpdateType": 1})",
         R"({"TempleHeroResCode": 1, "DiamondCount": 90, "TempleHeroUpdateCount": 2})",
         RESULT(UpdateTempleHeroListCBData, EXPECT_EQ(result.UpdateListResCode, 1); EXPECT_EQ(Offer(), "21");
                EXPECT_EQ(m_Town->m_TempleFreeUpdateCount, 2); EXPECT_EQ(Lord().m_DiamondCount, 90))},
        {CHANGE_TEMPLE_HERO, CALL(ChangeTempleHero(2, callBack)), R"({"TempleHero": 2})",
         R"({"TempleHeroResCode": 3, "TempleHero": 1})",
         RESULT(ChangeTempleHeroCBData, EXPECT_EQ(result.ChangeResCode, 3); EXPECT_EQ(Offer(), "21"))},
        {CHANGE_TEMPLE_HERO, CALL(ChangeTempleHero(2, callBack)), R"({"TempleHero": 2})", R"({"TempleHero": 1})",
         RESULT(ChangeTempleHeroCBData, EXPECT_EQ(Offer(), "11"); Heard())},
        {HIRE_TEMPLE_HERO, CALL(HireTempleHero(1, 1, callBack)), R"({"HeroID": 1, "HireType": 1})",
         R"({"HiredID": 4, "TempleHeroList": [1]})",
         RESULT(HireTempleHeroCBData, EXPECT_EQ(Heard(), "temple"); EXPECT_TRUE(DM::Inst().IsCollectedHero(1)))},
        {HIRE_TEMPLE_HERO, CALL(HireTempleHero(1, 0, callBack)), R"({"HeroID": 1, "HireType": 0})",
         R"({"HiredID": 4, "HiredLogID": 5000000000, "TerritoryID": 11})",
         RESULT(HireTempleHeroCBData, EXPECT_EQ(Heard(), "count temple"); EXPECT_EQ(Hero(4).m_ID, 1);
                EXPECT_EQ(result.HiredLogID, 5'000'000'000))},
        {HIRE_LORD_HERO, CALL(HireLordHero(1, callBack)), R"({"HiredID": 1})",
         R"({"LordHeroHiredID": 1, "HiringHeroLineCount": 6})",
         RESULT(HireLordHeroCBData, EXPECT_EQ(Heard(), "lord buildings resources");
                EXPECT_TRUE(m_Town->IsLordHero(Hero(1))); EXPECT_EQ(m_Town->HiringHeroMaxCount(), 6))},
        {CHANGE_LORD_HERO_GREETING, CALL(ChangeLordHeroGreeting("Hail", callBack)), R"({"LordHeroGreeting": "Hail"})",
         R"({"ChangeResCode": 2})", RESULT(ChangeLordHeroGreetingCBData, EXPECT_EQ(result.ChangeResCode, 2))},
        {DELETE_TERRITORY_HERO, CALL(DeleteTerritoryHero(4, callBack)), R"({"HiredID": 4})", R"({"DeleteResCode": 4})",
         RESULT(DeleteTerritoryHeroCBData, EXPECT_EQ(Heard(), ""))},
        {DELETE_TERRITORY_HERO, CALL(DeleteTerritoryHero(4, callBack)), R"({"HiredID": 4})", "{}",
         RESULT(DeleteTerritoryHeroCBData, EXPECT_EQ(Heard(), "count heroes"); EXPECT_FALSE(m_Town->GetHeroData(4)))},
        {UNION_TERRITORY_HERO, CALL(UnionTerritoryHero(1, {3, 77, 2}, callBack)),
         R"({"TargetHiredID": 1, "UnionHiredIDList": [3, 77, 2]})", R"({"Level": 4, "LuckPlus": 2})",
         RESULT(UnionTerritoryHeroCBData, EXPECT_EQ(Heard(), "count heroes count heroes"); EXPECT_EQ(Hero(1).Luck(), 2);
                EXPECT_EQ(m_Town->GetArmUnitCount(1), 50); EXPECT_EQ(DM::Inst().GetCollectionHeroLevel(2), 12))},
        {REWARD_HERO_GRADE_COLLECT, CALL(RewardHeroGradeCollect(2, 3, callBack)), R"({"Type": 2, "Step": 3})",
         R"({"CollectionPoint": 40})",
         RESULT(RewardHeroGradeCollectCBData, EXPECT_TRUE(Lord().IsCollectionCollectionData(2, 3));
                EXPECT_EQ(Lord().m_CollectionPoint, 40); EXPECT_TRUE(Arrived(QUEST_COUNT)))},
    });
}

TEST_F(HeroRequestsTest, SkillsAndPropertiesPassFromHeroToHero)
{
    Hire(4, 2, {11, 16});
    Hire(5, 2, {11, 12, 13, 17, 15});
    const auto order = [](int target, int targetSlot, int source, int sourceSlot, std::string last = "")
    {
        return Format(R"({{"TargetHiredID": {0}, "TargetSlotID": {1}, "TransHiredID": {2}, "TransSlotID": {3} {4} }})",
                      target, targetSlot, source, sourceSlot, last);
    };
    const std::string inGold = R"(,"PaymentType":1)", inDiamonds = R"(,"PaymentType":0)";
    ExpectRequests({
        {HERO_ATTRIBUTE_TRANS_INFO, CALL(HeroAttributeTransInfo(1, 4, 5, 4, HeroAttrTransType::SelectBoth, callBack)),
         order(1, 4, 5, 4, R"(,"TransType":2)"), R"({"TargetSlotID": 5, "TransSlotID": 6, "DiamondCount": 70})",
         RESULT(HeroAttributeTransInfoCBData, EXPECT_EQ(result.TargetSlotID * 10 + result.TransSlotID, 56);
                EXPECT_EQ(Lord().m_DiamondCount, 70))},
        {HERO_ATTRIBUTE_TRANS_CANCEL, CALL(HeroAttributeTransCancel(callBack)), "{}", R"({"Level": 2})",
         RESULT(HeroAttributeTransCancelCBData, EXPECT_EQ(Hero(5).m_Level, 2); EXPECT_EQ(Heard(), "heroes stats"))},
        {HERO_ATTRIBUTE_TRANSMISSION, CALL(HeroAttributeTransmission(1, 4, 5, 4, callBack)), order(1, 4, 5, 4), "{}",
         RESULT(HeroAttributeTransmissionCBData, EXPECT_EQ(Skill(1, 4), 15); EXPECT_EQ(Heard(), "count heroes"))},
        {TRANS_HERO_SKILL, CALL(HeroSkillTransmission(1, 2, 4, 1, SkillTransPayType::Gold, callBack)),
         order(1, 2, 4, 1, inGold), R"({"TransResCode": 2, "DiamondCount": 60})",
         RESULT(HeroSkillTransmissionCBData, EXPECT_EQ(Skill(1, 2), 13); EXPECT_EQ(Lord().m_DiamondCount, 60))},
        {TRANS_HERO_SKILL, CALL(HeroSkillTransmission(1, 2, 4, 1, SkillTransPayType::Diamond, callBack)),
         order(1, 2, 4, 1, inDiamonds), R"({"TransResCode": 2})",
         RESULT(HeroSkillTransmissionCBData, EXPECT_EQ(Lord().m_DiamondCount, 0) << "bad luck has cost all diamonds")},
        {TRANS_HERO_SKILL, CALL(HeroSkillTransmission(1, 2, 4, 1, SkillTransPayType::Gold, callBack)),
         order(1, 2, 4, 1, inGold), "{}",
         RESULT(HeroSkillTransmissionCBData, EXPECT_EQ(Skill(1, 2), 16); EXPECT_EQ(Skill(4, 1), 21);
                EXPECT_EQ(Hero(1).m_HitPoint, 150); EXPECT_EQ(Heard(), "heroes"))},
        {TRANS_HERO_SKILL, CALL(HeroSkillTransmission(4, 1, 3, 3, SkillTransPayType::Gold, callBack)),
         order(4, 1, 3, 3, inGold), R"({"TransResCode": 1})",
         RESULT(HeroSkillTransmissionCBData, EXPECT_EQ(Skill(4, 1), 17); EXPECT_FALSE(m_Town->GetHeroData(3)))},
    });
}

TEST_F(HeroRequestsTest, StatsUnitsAndWounds)
{
    Hero(2).m_HitPoint = Hero(3).m_HitPoint = 0;
    ExpectRequests({
        {RESET_HERO_STATS, CALL(HeroStatReset(1, callBack)), R"({"HiredID": 1})",
         R"({"Level": 9, "CharmPlus": 4, "HitPoint": 7})",
         RESULT(HeroStatResetCBData, EXPECT_EQ(Heard(), "stats resources");
                EXPECT_EQ(std::tuple(Hero(1).m_Level, Hero(1).Charm(), Hero(1).m_HitPoint), std::tuple(1, 4, 7)))},
        {HERO_DRILL, CALL(HeroDrill(1, 3, callBack)), R"({"HiredID": 1, "HeroDrillCount": 3})",
         R"({"Level": 3, "ExpPoint": 5000000000})",
         RESULT(HeroDrillCBData, EXPECT_EQ(Heard(), "resources heroes drill");
                EXPECT_EQ(Hero(1).m_ExpPoint, 5'000'000'000))},
        {HERO_LOCK, CALL(HeroLock(1, HeroLockType::Hero, callBack)), R"({"HiredID": 1, "LockType": 1})",
         R"({"ExpLockFlag": 2, "DeleteLockFlag": 0})",
         RESULT(HeroLockCBData, EXPECT_TRUE(Hero(1).m_IsExpLock && !Hero(1).m_IsDeleteLock);
                EXPECT_EQ(Heard(), "stats"))},
        {RELEASE_HERO_ARMUNIT, CALL(ReleaseHeroArmUnit(1, callBack)), R"({"HiredID": 1})",
         R"({"ArmUnitList": [{"UnitType": 1, "UnitCount": 10}]})",
         RESULT(ReleaseHeroArmUnitCBData, EXPECT_EQ(Hero(1).GetAllArmUnitCount(), 0);
                EXPECT_EQ(m_Town->GetArmUnitCount(1), 10))},
        {DEPLOY_HERO_ARMUNIT_LIST, CALL(DeployHeroArmUnitList(1, Table({{2, 1}, {1, 4}}), Table({{1, -4}}), callBack)),
         R"({"HiredID": 1, "ArmUnitList": [{"UnitType": 2, "UnitCount": 1}, {"UnitType": 1, "UnitCount": 4}]})", "{}",
         RESULT(DeployHeroArmUnitListCBData, EXPECT_EQ(Hero(1).GetAllArmUnitCount(), 5);
                EXPECT_EQ(m_Town->GetArmUnitCount(1), 6); EXPECT_EQ(Heard(), "units units"))},
        {START_HERO_HEALING, CALL(StartHeroHealing(2, 0, callBack)), R"({"HiredID": 2, "HealingType": 0})",
         R"({"HeroHealingList": [{"HeroHealingID": 8, "HeroID": 2}]})",
         RESULT(StartHeroHealingCBData, EXPECT_EQ(Hero(2).m_HitPoint - Hero(3).m_HitPoint, 200);
                EXPECT_TRUE(m_Town->GetHeroHealingData(8)))},
        {START_HERO_HEALING, CALL(StartHeroHealing(2, 1, callBack)), R"({"HiredID": -1, "HealingType": 1})", "{}",
         RESULT(StartHeroHealingCBData, EXPECT_EQ(Hero(3).m_HitPoint, 200); EXPECT_TRUE(m_Town->GetHeroHealingData(8));
                EXPECT_EQ(Heard(), "healing healing"))},
        {IMMEDIATE_HEALING, CALL(ImmediateHealing(8, callBack)), R"({"HeroHealingID": 8})",
         R"({"DiamondCount": 1, "HeroHealingList": []})",
         RESULT(ImmediateHealingCBData, EXPECT_FALSE(m_Town->GetHeroHealingData(8));
                EXPECT_EQ(Lord().m_DiamondCount, 1))},
        {TERRITORY_HEALING_LIST, CALL(TerritoryHealingList(callBack)), "{}",
         R"({"HeroHealingList": [{"HeroHealingID": 9, "HeroID": 2}]})",
         RESULT(TerritoryHealingListCBData, EXPECT_TRUE(m_Town->GetHeroHealingData(9)))},
    });
}

TEST_F(HeroRequestsTest, ARefusedOrderIsNotCarriedOut)
{
    Hero(2).m_HitPoint = 0;
    ExpectDoneOnlyWhenAccepted(
        {{HIRE_TEMPLE_HERO, CALL(HireTempleHero(1, 0, callBack)), "HireResCode",
          [&] { return bool(m_Town->GetHeroData(4)); }},
         {RESET_HERO_STATS, CALL(HeroStatReset(1, callBack)), "StatResetResCode", [&] { return Hero(1).Charm() == 4; }},
         {HERO_LOCK, CALL(HeroLock(1, HeroLockType::Hero, callBack)), "LockResCode",
          [&] { return Hero(1).m_IsDeleteLock; }},
         {RELEASE_HERO_ARMUNIT, CALL(ReleaseHeroArmUnit(1, callBack)), "ReleaseResCode",
          [&] { return Hero(1).GetAllArmUnitCount() == 0; }},
         {START_HERO_HEALING, CALL(StartHeroHealing(2, 0, callBack)), "HealingResCode",
          [&] { return Hero(2).m_HitPoint > 0; }},
         {HERO_TRAINING_DEPLOY, CALL(HeroTrainingDeploy(1, callBack)), "DeployResCode",
          [&] { return m_Town->IsTrainingHero(1); }},
         {HERO_ATTRIBUTE_TRANS_INFO, CALL(HeroAttributeTransInfo(1, 4, 2, 4, HeroAttrTransType::SelectBoth, callBack)),
          "InfoResCode", [&] { return m_Town->m_AttrTransHiredID == 2; }},
         {HERO_ATTRIBUTE_TRANS_CANCEL, CALL(HeroAttributeTransCancel(callBack)), "CancelResCode",
          [&] { return m_Town->m_AttrTransHiredID != 2; }},
         {UNION_TERRITORY_HERO, CALL(UnionTerritoryHero(1, {3}, callBack)), "UnionResCode",
          [&] { return !m_Town->GetHeroData(3); }}},
        R"({"HiredID": 4, "TerritoryID": 11, "CharmPlus": 4, "DeleteLockFlag": 1, "TargetSlotID": 4,
            "TransSlotID": 4})");
}

TEST_F(HeroRequestsTest, ItemsAreUsedEnchantedBrokenAndDropped)
{
    const auto sword = Put(7, 2, ItemStoreType::Inventory, 0, &Hero(1));
    m_Town->MovesOf(1).TransItemPosition(*sword, ItemStoreType::Storage, 1, 0);
    const Ptr<HeroItemData> potion = DM::Inst().GetHeroItemData(3);
    const Ptr<HeroItemData> chest = DM::Inst().GetHeroItemData(4);
    const std::string use = R"({"HiredID": -1, "ItemGainedID": 8, "ConsumeType": 2, "ItemCount": 1})";
    const std::string enchant = R"({"HiredID": 1, "EnchantType": 0, "ItemGainedID": 7})";
    const std::string breakUp = R"({"HiredID": 1, "BreakType": 1, "ItemGainedIDList": [7]})";
    ExpectRequests({
        {HERO_ITEM_ENCHANT, CALL(HeroItemEnchant(1, 0, 7, callBack)), enchant,
         R"({"EnchantResCode": 1, "EnchantValue": 2, "HitPoint": 90, "FireCount": 4})",
         RESULT(HeroItemEnchantCBData, EXPECT_EQ(Lord().m_FireCount, 4); EXPECT_EQ(Heard(), "items");
                EXPECT_EQ(Lord().m_DiamondCount, 0) << "bad luck has cost all diamonds")},
        {HERO_ITEM_ENCHANT, CALL(HeroItemEnchant(1, 0, 7, callBack)), enchant, R"({"EnchantResCode": 6})",
         RESULT(HeroItemEnchantCBData, EXPECT_EQ(m_Town->GetItemGainedData(7)->m_EnchantValue, 2);
                EXPECT_EQ(Hero(1).m_HitPoint, 90))},
        {HERO_ITEM_BREAK, CALL(HeroItemBreak(1, 1, {7}, callBack)), breakUp,
         R"({"BreakResCode": 1, "TakenFireCount": 3})",
         RESULT(HeroItemBreakCBData, EXPECT_TRUE(result.TakenResDict.IsEmpty() &&
                                                 m_Town->MovesOf(1).IsExistHeroItemTransData() && Hero(1).HaveItem()))},
        {HERO_ITEM_BREAK, CALL(HeroItemBreak(1, 1, {7}, callBack)), breakUp,
         R"({"DiamondCount": 100, "TakenDiamondCount": 1, "TakenWindCount": 0, "TakenFireCount": 3})",
         RESULT(HeroItemBreakCBData, EXPECT_THAT(result.TakenResDict.Values(), ElementsAre(3, 1));
                EXPECT_FALSE(m_Town->MovesOf(1).IsExistHeroItemTransData() || Hero(1).HaveItem()))},
        {HERO_ITEM_DELETE, CALL(HeroItemDelete(-1, 2, Table<int64_t, int>({{8, 2}}), callBack)),
         R"({"HiredID": -1, "DeleteType": 2, "DeleteItemList": [{"ItemGainedID": 8, "ItemCount": 2}]})",
         R"({"ItemStorageList": [{"ItemGainedID": 8, "ItemCount": 3}]})",
         RESULT(HeroItemDeleteCBData, EXPECT_EQ(m_Town->GetTerritoryStorageItemData(8)->m_ItemCount, 3); Heard())},
        {HERO_ITEM_CONSUME, CALL(HeroItemConsume(potion, -1, 8, 2, 1, callBack)), use, R"({"ConsumeResCode": 3})",
         RESULT(HeroItemConsumeCBData, EXPECT_FALSE(result.UseHeroItemData); EXPECT_EQ(Lord().m_DiamondCount, 100);
                EXPECT_EQ(Heard(), "items heroes"))},
        {HERO_ITEM_CONSUME, CALL(HeroItemConsume(potion, -1, 8, 2, 1, callBack)), use,
         R"({"KeyGroupList": ["Quest", "Unheard", "RandomHero"], "HeroID": 2})",
         RESULT(HeroItemConsumeCBData, EXPECT_EQ(Lord().m_DiamondCount, 105); EXPECT_FALSE(result.UserQuestData);
                EXPECT_EQ(result.HeroID, 2))},
        {HERO_ITEM_CONSUME, CALL(HeroItemConsume(chest, -1, 8, 2, 1, callBack)), use,
         R"({"KeyGroupList": ["RandomItem", "Quest"], "ItemID": 3, "QuestID": 0, "OrderedID": 6})",
         RESULT(HeroItemConsumeCBData, EXPECT_EQ(Lord().m_DiamondCount, 110);
                EXPECT_EQ(result.RewardHeroItemData, potion); EXPECT_EQ(result.UserQuestData->m_OrderedID, 6))},
    });
}

TEST_F(HeroRequestsTest, CorpsPostsAndReports)
{
    ExpectRequests({
        {HERO_CORPS_ASSIGN, CALL(HeroCorpsAssign(-1, 1, 2, 1, Table({{1, 2}, {0, 77}}), callBack)),
         R"({"CorpsID": -1, "MasterHiredID": 1, "CorpsFlagID": 2, "FormationID": 1,
             "PositionList": [{"PositionID": 1, "HiredID": 2}, {"PositionID": 0, "HiredID": 77}]})",
         R"({"CorpsID": 5})",
         RESULT(HeroCorpsAssignCBData, EXPECT_EQ(m_Town->GetHeroCorpsData(2)->m_CorpsID, 5);
                EXPECT_EQ(Hero(1).GetAllArmUnitCount(), 30); EXPECT_EQ(Hero(2).GetAllArmUnitCount(), 0);
                EXPECT_EQ(Heard(), "units corps heroes"))},
        {HERO_CORPS_ASSIGN, CALL(HeroCorpsAssign(5, -1, 2, 0, {}, callBack)),
         R"({"CorpsID": 5, "MasterHiredID": -1, "CorpsFlagID": 2, "FormationID": 0, "PositionList": []})",
         R"({"CorpsID": 5})",
         RESULT(HeroCorpsAssignCBData, EXPECT_FALSE(m_Town->IsHeroCorpsData(1));
                EXPECT_EQ(Hero(1).GetAllArmUnitCount(), 30); Heard())},
        {HERO_BUILDING_DEPLOY, CALL(HeroBuildingDeploy(TerritoryLandIndex::Land01, 1, callBack)),
         R"({"LandID": 1, "HiredID": 1})", R"({"DeployTime": "2024-05-06 07:00:00"})",
         RESULT(HeroBuildingDeployCBData, EXPECT_TRUE(m_Town->IsHeroDeployedBuilding(1));
                EXPECT_EQ(m_Town->GetArmUnitCount(1), 30); EXPECT_EQ(result.DeployTime.Hour(), 7);
                EXPECT_EQ(Heard(), "resources units posts buildings heroes"))},
        {HERO_BUILDING_DEPLOY, CALL(HeroBuildingDeploy(TerritoryLandIndex::Land01, -1, callBack)),
         R"({"LandID": 1, "HiredID": -1})", "{}",
         RESULT(HeroBuildingDeployCBData, EXPECT_FALSE(m_Town->IsHeroDeployedBuilding(1)); Heard())},
        {HERO_TRAINING_DEPLOY, CALL(HeroTrainingDeploy(2, callBack)), R"({"HiredID": 2})", "{}",
         RESULT(HeroTrainingDeployCBData, EXPECT_TRUE(m_Town->IsTrainingHero(2));
                EXPECT_EQ(Heard(), "units posts buildings heroes"))},
        {HERO_PATROL_DEPLOY, CALL(HeroPatrolDeploy(true, {3}, callBack)),
         R"({"DeployFlag": 1, "HeroHiredIDList": [3]})", R"({"PatrolMasterHiredID": 3})",
         RESULT(HeroPatrolDeployCBData, EXPECT_TRUE(m_Town->IsPatrolHero(3)); EXPECT_EQ(m_Town->GetArmUnitCount(1), 60);
                EXPECT_EQ(Heard(), "posts heroes"))},
        {TERRITORY_REPORT, CALL(TerritoryReport(callBack)), "{}",
         R"({"ReportResCode": 1, "PresentCount": 2, "ReportUpdateTime": "2024-05-06 07:00:00"})",
         RESULT(TerritoryReportCBData, EXPECT_EQ(m_Town->m_PresentCount, 0);
                EXPECT_EQ(m_Town->m_ReportUpdateTime.Hour(), 7))},
        {TERRITORY_REPORT, CALL(TerritoryReport(callBack)), "{}", R"({"PresentCount": 2, "DiamondCount": 3})",
         RESULT(TerritoryReportCBData, EXPECT_EQ(m_Town->m_PresentCount, 2); EXPECT_EQ(Lord().m_DiamondCount, 3))},
        {TERRITORY_ETC_FUNCTION,
         CALL(TerritoryETCFunction(FuncType::HellScout, Parsed(R"({"ActionID": 4})"), callBack)),
         R"({"FuncType": 1, "FuncValues": {"ActionID": 4}})", R"({"FuncValues": {"ScoutCount": 2}})",
         RESULT(TerritoryETCFunctionCBData, EXPECT_EQ(result.FuncResCode, -1);
                EXPECT_EQ(result.FuncValues.GetInt("ScoutCount"), 2))},
    });
}

TEST_F(HeroRequestsTest, AReplyThatBreaksOffLateChangesNothing)
{
    const Ptr<HeroItemData> potion = DM::Inst().GetHeroItemData(3);
    const std::tuple<int, Call, const char*> cases[] = {
        {UPDATE_TEMPLE_LIST, CALL(UpdateTempleHeroList(TempleUpdateType::Diamond, callBack)), "TempleHeroList"},
        {HIRE_TEMPLE_HERO, CALL(HireTempleHero(1, 0, callBack)), "TempleHeroList"},
        {HIRE_LORD_HERO, CALL(HireLordHero(1, callBack)), "HiringHeroLineCount"},
        {UNION_TERRITORY_HERO, CALL(UnionTerritoryHero(1, {2}, callBack)), "StatesmanshipPlus"},
        {TRANS_HERO_SKILL, CALL(HeroSkillTransmission(1, 0, 2, 1, SkillTransPayType::Gold, callBack)), "DiamondCount"},
        {RESET_HERO_STATS, CALL(HeroStatReset(1, callBack)), "IronCount"},
        {HERO_DRILL, CALL(HeroDrill(1, 1, callBack)), "HitPoint"},
        {START_HERO_HEALING, CALL(StartHeroHealing(1, 0, callBack)), "HeroHealingList"},
        {HERO_ITEM_CONSUME, CALL(HeroItemConsume(potion, 1, 8, 1, 1, callBack)), "GoldCount"},
        {HERO_ITEM_ENCHANT, CALL(HeroItemEnchant(1, 0, 7, callBack)), "EarthCount"},
        {HERO_ITEM_BREAK, CALL(HeroItemBreak(1, 1, {7}, callBack)), "InvenList"},
        {HERO_BUILDING_DEPLOY, CALL(HeroBuildingDeploy(TerritoryLandIndex::Land01, 1, callBack)),
         "HiringHeroLineCount"},
        {TERRITORY_REPORT, CALL(TerritoryReport(callBack)), "PatrolReportCount"}};
    for (const auto& [id, call, brokenKey] : cases)
    {
        Json reply =
            Parsed(R"({"DiamondCount": 1, "HitPoint": 1, "Level": 9, "HiredID": 4, "KeyGroupList": ["TerrResource"]})");
        reply[brokenKey] = "?";
        EXPECT_EQ(Play(id, call, reply.ToText()).result->ResCode, CommonCBData::FAIL) << id;
        EXPECT_EQ(std::tuple(Heard(), Lord().m_DiamondCount, Hero(1).m_HitPoint, Hero(1).m_Level),
                  std::tuple("", 100, 200, 1))
            << id;
    }
}
