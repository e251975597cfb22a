#include "Project/Data/Tables/CodeTables.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmAttackData.h"
#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Army/WeaponData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/Hero/HeroRegionData.h"
#include "Project/Data/Hero/HeroSectionData.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Data/Shrine/ShrineExplorationData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Global/Build.h"

CodeTables::CodeTables() = default;
CodeTables::~CodeTables() = default;

void CodeTables::Replace(CodeTable table, const TableRow& row)
{
    switch (table)
    {
    case CodeTable::Building: buildings = BuildingTable(row); break;
    case CodeTable::Tech: techs = TechTable(row); break;
    case CodeTable::ArmUnit: army = ArmUnitTable(row); break;
    case CodeTable::Hero: heroes = HeroTable(row); break;
    case CodeTable::Quest: quests = QuestTable(row); break;
    case CodeTable::ShopItem: shop = ShopTable(row); break;
    case CodeTable::VIPInfo: vip = VIPTable(row); break;
    default: throw std::logic_error("the table " + NameOf(table) + " has a holder of its own");
    }
}

BuildingTable::BuildingTable(const TableRow& table)
{
    m_BuildingDataDict = ReadStore<BuildingData>(table, "BuildingDataList", &BuildingData::m_BuildingType,
                                                 "DataManager::AddBuildingData");
    for (const auto& exploration : ReadRecords<ShrineExplorationData>(table, "ShrineExplorationDataList"))
        if (!m_ShrineExplorationDataDict.Contains(exploration->m_HellgateBuildingLevel))
            m_ShrineExplorationDataDict.Set(exploration->m_HellgateBuildingLevel, exploration);
}

TechTable::TechTable(const TableRow& table)
{
    m_TechDataDict =
        ReadStore<TechnologyData>(table, "TechDataList", &TechnologyData::m_TechnologyType, "DataManager::AddTechData");
}

ArmUnitTable::ArmUnitTable(const TableRow& table)
{
    m_ArmUnitDataDict =
        ReadStore<ArmUnitData>(table, "ArmUnitDataList", &ArmUnitData::m_UnitType, "DataManager::AddArmUnitData");
    m_ArmSectionDataDict = ReadStore<ArmSectionData>(table, "ArmSectionDataList", &ArmSectionData::m_ArmSection,
                                                     "DataManager::AddArmSectionData");
    m_ArmAttackDataDict = ReadStore<ArmAttackData>(table, "AttackTypeDataList", &ArmAttackData::m_AttackType,
                                                   "DataManager::AddArmAttackData");
    for (const auto& weapon : ReadRecords<WeaponData>(table, "WeaponDataList"))
        if (m_WeaponDataDict.Contains(weapon->m_WeaponType))
            WarnRepeatedKey("DataManager::AddWeaponData", weapon->Name());
        else
            m_WeaponDataDict.Set(weapon->m_WeaponType, weapon);
}

HeroTable::HeroTable(const TableRow& table)
{
    for (const auto& section : ReadRecords<HeroSectionData>(table, "HeroSectionDataList"))
        AddUnderPair(m_HeroSectionDataDict, section->m_HeroArmSection, section->m_HeroStatCoefType, section,
                     "DataManager::AddHeroSectionData");
    m_HeroSkillDataDict =
        ReadStore<HeroSkillData>(table, "HeroSkillDataList", &HeroSkillData::m_ID, "DataManager::AddHeroSkillData");
    const auto isEmpty = [](const HeroSkillData& skill) { return skill.m_SkillType == GLEnum::HeroSkillType::None; };
    m_EmptySkillsBySlot = GroupBy(Where(m_HeroSkillDataDict, isEmpty), &HeroSkillData::m_SkillTransType);
    ReadHeroes(table);
    ReadItems(table);
    m_FormationDataDict = ReadStore<FormationData>(table, "FormationDataList", &FormationData::m_FormationID,
                                                   "DataManager::AddFormationData");
    if (table.Has("HeroRegionDataList"))
        m_HeroRegionDataDict = ReadStore<HeroRegionData>(table, "HeroRegionDataList", &HeroRegionData::m_RegionType,
                                                         "DataManager::AddHeroRegionData");
}

Ptr<HeroSectionData> HeroTable::GetSection(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind) const
{
    return GetUnderPair(m_HeroSectionDataDict, section, kind, "DataManager::GetHeroSectionData");
}

void HeroTable::ReadHeroes(const TableRow& table)
{
    for (const auto& hero : ReadRecords<HeroUnitData>(table, "HeroUnitDataList"))
    {
        const Ptr<HeroSectionData> weights = GetSection(hero->m_ArmSectionType, GLEnum::HeroStatCoefType::HitPointCoef);
        if (!weights)
            throw JsonError(Format("HeroSectionDataList: no hit points for the section of hero {0}", hero->m_ID));
        Edit(hero)->m_HitPoint =
            Low32(int64_t{hero->m_HitPointBasic} + FloorToInt(weights->WeightedSum(hero->BasicStats())));
        m_HeroUnitDataDict.Add(hero->m_ID, hero, "DataManager::AddHeroUnitData");
    }
}

void HeroTable::ReadItems(const TableRow& table)
{
    using EquipEffectData = HeroItemData::EquipEffectData;
    m_HeroItemDataDict =
        ReadStore<HeroItemData>(table, "HeroItemDataList", &HeroItemData::m_ItemID, "DataManager::AddHeroItemData");
    m_HeroItemEquipEffectDataDict =
        ReadStore<EquipEffectData>(table, "ItemEquipEffectDataList", &EquipEffectData::m_EquipEffectType,
                                   "DataManager::AddHeroItemEquipEffectData");
    for (const auto& step : ReadRecords<HeroItemData::EnchantData>(table, "ItemEnchantDataList"))
        m_HeroItemEnchantDataDict[step->m_Grade].Add(step->m_EnchantValue, step, "DataManager::AddHeroItemEnchantData");
}

QuestTable::QuestTable(const TableRow& table)
{
    m_QuestDataDict = ReadStore<QuestData>(table, "QuestDataList", &QuestData::m_ID, "DataManager::AddQuestData");
    for (const TableRow& row : table.List("MainStartIntroList"))
        if (!m_MainStartIntroList.emplace(row.Int("MissionID"), row.Int("IntroID")).second)
            throw JsonError(Format("MainStartIntroList: mission {0} is repeated", row.Int("MissionID")));
}

ShopTable::ShopTable(const TableRow& table)
{
    m_ShopItemDataDict =
        ReadStore<ShopItemData>(table, "ShopItemDataList", &ShopItemData::m_ID, "DataManager::AddShopItemData");
    IndexItems();

    const GLEnum::MarketType market = Build::ClientMarket();
    const std::string package = GLConst::PackageIdentifier();
    for (const auto& product : ReadRecords<ShopItemCashData>(table, "ShopItemCashDataList"))
        if (market != GLEnum::MarketType::None && product->m_MarketType == market &&
            product->m_BundleIdentifier == package)
            m_ShopItemDataCashDict.Add(product->m_ID, product, "DataManager::AddShopItemCashData");
    m_CashByGroup = GroupBy(m_ShopItemDataCashDict.Values(), &ShopItemCashData::m_GroupID);
    m_CashByProduct = GroupBy(m_ShopItemDataCashDict.Values(), &ShopItemCashData::m_MarketItemID);

    for (const TableRow& row : table.List("ShopItemPeriodDiscountList"))
        AddSorted(m_ShopDiscountDataDict, row.Int("ExtensionCount"), row.Float("DiscountRate"),
                  "DataManager::AddShopDiscountData");
}

void ShopTable::IndexItems()
{
    m_ItemsByType = GroupBy(m_ShopItemDataDict.Values(), &ShopItemData::m_ItemType);
}

VIPTable::VIPTable(const TableRow& table)
{
    m_VIPInfoDataDict =
        ReadStore<VIPInfoData>(table, "VIPDataList", &VIPInfoData::m_VIPID, "DataManager::AddVIPInfoData");
    for (const auto& [id, level] : m_VIPInfoDataDict)
    {
        m_ByPoint.emplace(level->m_VIPPoint, level);
        m_ByLevel.Set(level->m_VIPLevel, level);
    }
}
