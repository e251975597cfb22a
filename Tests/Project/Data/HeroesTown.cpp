#include "Tests/Project/Data/HeroesTown.h"

#include "Project/Data/Edit.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Tests/Project/Data/DataTest.h"

using namespace GLEnum;

namespace
{
struct Tables : DataTest
{
    using DataTest::Load;
};

void LoadHeroes()
{
    Tables::Load(CodeTable::Hero, R"({
    "HeroSectionDataList": [
        {"ArmSection": 0, "StatCoefType": 0, "StrengthCoef": 1.5}, {"ArmSection": 1, "StatCoefType": 0},
        {"ArmSection": 0, "StatCoefType": 1, "IntelligenceCoef": 0.26}, {"ArmSection": 0, "StatCoefType": 8, "StrengthCoef": 1},
        {"ArmSection": 0, "StatCoefType": 7, "StrengthCoef": 0.0078125}, {"ArmSection": 0, "StatCoefType": 9, "StrengthCoef": 0.002},
        {"ArmSection": 1, "StatCoefType": 9, "StrengthCoef": 0.001}, {"ArmSection": 6, "StatCoefType": 8, "StrengthCoef": 0.005}],
    "HeroSkillDataList": [
        {"SkillID": 11, "SkillType": 2, "SkillCategory": 2, "EffectList": [{"EffectType": 47, "EffectValue": 2.7}, {"EffectType": 150, "EffectValue": 0.5}]},
        {"SkillID": 12, "SkillType": 1, "SkillCategory": 1, "SkillTransType": 1, "EffectArmUnitList": [1],
         "EffectList": [{"EffectType": 30, "EffectValue": 5}, {"EffectType": 29, "EffectValue": 0.2}]},
        {"SkillID": 13, "SkillType": 0, "EffectList": [{"EffectType": 47, "EffectValue": 10.7}, {"EffectType": 150, "EffectValue": 0.25}]},
        {"SkillID": 14, "SkillType": 2, "SkillCategory": 2, "EffectList": [{"EffectType": 47, "EffectValue": 5.9}, {"EffectType": 150, "EffectValue": 0.1}]},
        {"SkillID": 15, "SkillType": 2, "SkillCategory": 2, "EffectList": [{"EffectType": 64, "EffectValue": 0.5}, {"EffectType": 47, "EffectValue": -0.5}]},
        {"SkillID": 16, "SkillType": 2, "SkillCategory": 2, "EffectList": [{"EffectType": 131, "EffectValue": -50}, {"EffectType": 141, "EffectValue": -9}]},
        {"SkillID": 17, "SkillType": 0, "EffectList": [{"EffectType": 4, "EffectValue": 30}]},
        {"SkillID": 21, "SkillType": -1, "SkillTransType": 1}],
    "HeroUnitDataList": [
        {"HeroID": 1, "Grade": 3, "Level": 1, "Strength": 10, "Intelligence": 20, "HitPoint": 100, "AttackPoint": 50,
         "ConvoyPoint": 7, "ExpPoint": 100, "ExpIncRate": 0.5, "Formation": 6, "RegionType": 1, "Collection": 1,
         "SkillList": [{"SkillID": 15, "SlotID": 5, "HeroLevel": 20}, {"SkillID": 14, "SlotID": 4, "HeroLevel": 10},
                       {"SkillID": 12, "SlotID": 1, "HeroLevel": 10}, {"SkillID": 11, "HeroLevel": 1}]},
        {"HeroID": 2, "Grade": 4, "Level": 1, "ArmSection": 1, "Strength": 100, "Intelligence": 10, "HitPoint": 200,
         "AttackPoint": 30, "LightArmorPoint": 1, "HeavyArmorPoint": 2, "MagicArmorPoint": 3, "MovingPoint": 5,
         "BattleReqFood": 10, "RegionType": 2, "LikePosition": 1, "ProCourage": 2, "ProIntellect": 1, "Collection": 1,
         "SkillList": [{"SkillID": 12, "HeroLevel": 5}],
         "ItemList": [{"SlotID": 0, "ItemType": 0}, {"SlotID": 1, "ItemType": 12}, {"SlotID": 2, "ItemType": 12}]}],
    "FormationDataList": [{"FormationID": 1,
        "PositionList": [{"PositionID": 0, "ArmSection": 1, "PostionType": 1}, {"PositionID": 1, "ArmSection": 6}],
        "EffectList": [{"EffectType": 30, "EffectValue": 4, "EffectArmUnitList": [1]},
                       {"EffectType": 30, "EffectValue": 6, "EffectArmUnitList": [1, 2]},
                       {"EffectType": 42, "EffectValue": 1, "EffectArmUnitList": [1]}]}],
    "ItemEquipEffectDataList": [{"EquipEffectType": 1, "EnchantIncRate": 0.1}],
    "HeroItemDataList": [
        {"ItemID": 1, "NameFmID": 1, "Attribute": 1, "RewardList": [{"RewardVal1": 6, "RewardVal2": 5}], "EffectList": [
            {"EquipEffectType": 1, "EffectType": 47, "EffectCategory": 2, "EffectValue": 10, "CollaboHeroID": 2,
             "CollaboEffectValue": 5, "Correction": 1, "DescriptionFmID": 2},
            {"EffectType": 48, "EffectCategory": 0, "EffectValue": 3, "CollaboHeroID": -1},
            {"EffectType": 32, "EffectCategory": 1, "EffectValue": 7, "CollaboHeroID": -1, "EffectArmUnitList": [2]}]},
        {"ItemID": 2, "ItemType": 12, "Attribute": -1},
        {"ItemID": 3, "ItemCategory": 1, "ItemType": 100, "RewardList": [{"RewardVal1": 6, "RewardVal2": 5}]},
        {"ItemID": 4, "ItemCategory": 1, "ItemType": 103, "RewardList": [{"RewardVal1": 6, "RewardVal2": 1000}]}]})");
}

void LoadTheRest()
{
    Tables::Load(CodeTable::Format,
                 R"({"FormatDataList": [{"FID": 1, "Val": "Helmet"}, {"FID": 2, "Val": "{0}/{1}"}]})");
    Tables::Load(CodeTable::ManageInfo, R"({"HeroMaxLevel": 4, "HeroMaxPlusDiaCount": 100, "HeroMaxPlusDiaIncRate": 0.5,
        "HeroCorpsAssignInterval": 60, "ShrineExpInterval": 100, "MasterHeroArmSectionATKBuff": 0.25,
        "SameArmSectionATKBuff": 0.05, "SameLikePositionATKBuff": 0.35, "SameMasterRegionATKBuff": 0.45,
        "DifferentMasterRegionATKDeBuff": -0.1, "SameHeroRegionATKBuff": 0.2, "DifferentHeroRegionATKDeBuff": -0.05,
        "HeroStatRelativeList": [{"HeroStatValue": 0.5, "RelativeValue": -0.01}, {"HeroStatValue": 1, "RelativeValue": 0.1}],
        "PrimaryTerrEffectList": [{"EffectType": 52, "EffectValue": 3}]})");
    Tables::Load(CodeTable::ArmUnit, R"({"ArmUnitDataList": [
        {"ArmUnitType": 1, "HitPoint": 100, "AttackUnitPoint": 1000, "LightArmorPoint": 3, "HeavyArmorPoint": 3,
         "MagicArmorPoint": 3, "MovingPoint": 3, "ConvoyPoint": 10, "BattleReqFood": 3},
        {"ArmUnitType": 2, "ArmSection": 1, "AttackUnitPoint": 7, "MovingPoint": 8},
        {"ArmUnitType": 3, "ArmSection": 6, "AttackUnitPoint": 100, "ConvoyPoint": 1000, "MovingPoint": 4}]})");
    Tables::Load(CodeTable::Tech, R"({"TechDataList": [
        {"TechType": 1, "EffecteeArmUnitList": [1], "EffectList": [{"EffectType": 30, "EffectValue": 10}, {"EffectType": 29, "EffectValue": 0.1}]},
        {"TechType": 2, "EffecteeArmUnitList": [1], "EffectList": [{"EffectType": 64, "EffectValue": 0.05}]},
        {"TechType": 3, "EffecteeArmUnitList": [1], "EffectList": [{"EffectType": 31, "EffectValue": 0.0125}]},
        {"TechType": 4, "EffecteeArmUnitList": [1], "EffectList": [{"EffectType": 33, "EffectValue": 0.25},
            {"EffectType": 36, "EffectValue": 4}, {"EffectType": 41, "EffectValue": -2}]}]})");
    Tables::Load(CodeTable::Building, R"({"BuildingDataList": [
        {"BuildingType": 2, "LevelDataList": [{"Level": 1, "EffectList": [{"EffectType": 107, "EffectValue": 3.9}, {"EffectType": 203, "EffectValue": 5}]}]},
        {"BuildingType": 0, "LevelDataList": [{"Level": 1}]}]})");
    Tables::Load(CodeTable::ShopItem, R"({"ShopItemDataList": [{"ShopItemID": 210, "ItemType": 210},
        {"ShopItemID": 213, "ItemType": 213, "ItemRange": 2, "ItemNameFmID": 1}, {"ShopItemID": 218, "ItemType": 218}]})");
}
} // namespace

HeroesTown::HeroesTown()
{
    LocalStringMgr().Init();
    LoadHeroes();
    LoadTheRest();
    TimeMgr().SetServerTime(NOON);

    m_Town = Edit(TerritoryDataSerializer::DoJsonDeserialize(*Json::Parse(R"({"TerritoryID": 11, "LordHeroHiredID": -1,
        "ResStorageCount": 1000, "PatrolMasterHiredID": -1, "TrainingHiredID": -1, "LandList": [
        {"LandID": 0, "BuildingType": 2, "BuildingLevel": 1, "BuildingStatus": 1, "HiredID": -1},
        {"LandID": 1, "BuildingType": 0, "BuildingLevel": 1, "BuildingStatus": 1, "HiredID": -1}]})")));
    Lord().m_UserID = 1;
    Lord().AddTerritoryData(m_Town);
    Lord().SetCurrTerritoryID(11);

    const auto hear = [this](auto& event, std::string name)
    { event.Add([this, name] { m_Heard += (m_Heard.empty() ? "" : " ") + name; }); };
    hear(m_Town->HeroCountUpdatedCallBack, "count");
    hear(m_Town->HeroDataUpdatedCallBack, "heroes");
    hear(m_Town->LordHeroUpdatedCallBack, "lord");
    hear(m_Town->HeroStatResetCallBack, "stats");
    hear(m_Town->HeroDrillCountUpdatedCallBack, "drill");
    hear(m_Town->HeroHealingDataUpdatedCallBack, "healing");
    hear(m_Town->HeroItemDataUpdatedCallBack, "items");
    hear(m_Town->HeroDeployBuildingUpdateCallBack, "posts");
    hear(m_Town->HeroCorpsDataUpdateCallBack, "corps");
    hear(m_Town->ArmUnitCountUpdatedCallBack, "units");
    hear(m_Town->TempleHeroUpdatedCallBack, "temple");
    hear(m_Town->TerritoryBuildingStatusChangedCallBack, "buildings");
    hear(m_Town->ResCountUpdatedCallBack, "resources");
}

MutablePtr<TerritoryHeroData> HeroesTown::Hire(int64_t hiredID, int heroID, const std::vector<int>& skills)
{
    const auto hero = MakePtr<TerritoryHeroData>(hiredID, 1, *DM::Inst().GetHeroUnitData(heroID), 11,
                                                 HeroSectionType::Temple, NOON, false, false);
    for (int slotID = 0; const int skillID : skills)
    {
        const auto entry = MakePtr<TerritoryHeroData::LearnedSkillData>();
        entry->m_SkillID = skillID;
        entry->m_SlotID = slotID++;
        entry->m_HeroLevel = 1;
        hero->Learn(entry);
    }
    m_Town->AddHeroData(hero);
    return hero;
}

MutablePtr<HeroCorpsData> HeroesTown::FormCorps(int64_t corpsID, int flagID,
                                                const std::vector<int64_t>& masterAndOthers)
{
    const auto corps = MakePtr<HeroCorpsData>();
    corps->m_CorpsID = corpsID;
    corps->m_CorpsFlagID = flagID;
    corps->m_FormationID = HeroFormation::Wedge;
    corps->m_CreatedTime = NOON;
    corps->m_MasterHiredID = masterAndOthers.front();
    for (size_t i = 1; i < masterAndOthers.size(); ++i)
        corps->AddPositionData(int(i) - 1, masterAndOthers[i]);
    m_Town->UpdateHeroCorpsData(corps);
    return corps;
}

void HeroesTown::Dispatch(int64_t dispatchID, int64_t hiredID, int64_t targetID, int64_t corpsID, bool isMaster)
{
    const Edit<DispatchHeroData> dispatch = m_Town->m_DispatchDataDict.Set(dispatchID, MakePtr<DispatchHeroData>());
    dispatch->m_DispatchID = dispatchID;
    dispatch->m_HiredID = hiredID;
    dispatch->m_TargetTerritoryID = targetID;
    dispatch->m_CorpsID = corpsID;
    dispatch->m_CorpsMasterFlag = isMaster;
}

MutablePtr<ActionData> HeroesTown::March(int64_t hiredID, KingdomActionType type)
{
    const auto march = MakePtr<ActionData>();
    march->m_ActionID = hiredID;
    march->m_ActionType = type;
    march->m_HeroHiredIDList = {hiredID};
    EditMarches().AddActionData(march);
    return march;
}

void HeroesTown::Boost(ShopItemType type, double count)
{
    const auto boost = MakePtr<ItemUsingData>();
    boost->m_ItemUsingID = int(type);
    boost->m_ShopItemData = DM::Inst().GetShopItemData(type);
    boost->m_ItemCount = count;
    m_Town->AddItemUsingData(boost);
}

Ptr<ITerritoryHeroItemData> HeroesTown::Put(int64_t gainedID, int itemID, ItemStoreType store, int slotID,
                                            TerritoryHeroData* hero, int count)
{
    m_Town->m_ItemGainedDataDict.Set(gainedID, MakePtr<ItemGainedData>(ItemGainedData{
                                                   gainedID, itemID, 0, false, DM::Inst().GetHeroItemData(itemID)}));
    if (store == ItemStoreType::Storage)
        m_Town->m_ItemStorageDataDict.Set(gainedID, MakePtr<ItemStorageData>(gainedID, gainedID, slotID, count));
    else if (store == ItemStoreType::Inventory)
        hero->AddInvenItemData(MakePtr<TerritoryHeroData::InvenData>(gainedID, gainedID, slotID, count));
    else
        hero->AddEquipItemData(MakePtr<TerritoryHeroData::ItemData>(gainedID, gainedID, slotID));
    return m_Town->GetCurrectHeroItemData(hero, store, gainedID);
}

std::vector<int64_t> HeroesTown::IDs(const TerritoryData::HeroList& heroes)
{
    std::vector<int64_t> ids;
    for (const Ptr<TerritoryHeroData>& hero : heroes)
        ids.push_back(hero->m_HiredID);
    return ids;
}
