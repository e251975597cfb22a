#pragma once
// The data of seven code tables, such as buildings and heroes. Each table has its own struct. A table is read
// completely into a new struct, which then replaces the old one. So a table that can't be read changes nothing.

#include "Project/Data/Common/Store.h"
#include "Project/Data/DM.h"
#include "Project/Data/Item/HeroItemData.h"

struct BuildingTable
{
    BuildingTable() = default;
    explicit BuildingTable(const TableRow& table);

    Store<GLEnum::BuildingType, BuildingData> m_BuildingDataDict;
    Store<int, ShrineExplorationData> m_ShrineExplorationDataDict;
};

struct TechTable
{
    TechTable() = default;
    explicit TechTable(const TableRow& table);

    Store<int, TechnologyData> m_TechDataDict;
};

struct ArmUnitTable
{
    ArmUnitTable() = default;
    explicit ArmUnitTable(const TableRow& table);

    Store<int, ArmUnitData> m_ArmUnitDataDict;
    Store<GLEnum::ArmSectionType, ArmSectionData> m_ArmSectionDataDict;
    Store<GLEnum::ArmAttackType, ArmAttackData> m_ArmAttackDataDict;
    Store<GLEnum::WeaponType, WeaponData> m_WeaponDataDict;
};

struct HeroTable
{
    HeroTable() = default;
    explicit HeroTable(const TableRow& table);

    Ptr<HeroSectionData> GetSection(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind) const;

    OrderedMap<GLEnum::ArmSectionType, Store<GLEnum::HeroStatCoefType, HeroSectionData>> m_HeroSectionDataDict;
    Store<int, HeroSkillData> m_HeroSkillDataDict;
    Groups<int, HeroSkillData> m_EmptySkillsBySlot;
    Store<int, HeroUnitData> m_HeroUnitDataDict;
    Store<int, HeroItemData> m_HeroItemDataDict;
    Store<int, HeroItemData::EquipEffectData> m_HeroItemEquipEffectDataDict;
    OrderedMap<GLEnum::ItemGrade, Store<int, HeroItemData::EnchantData>> m_HeroItemEnchantDataDict;
    Store<GLEnum::HeroFormation, FormationData> m_FormationDataDict;
    Store<int, HeroRegionData> m_HeroRegionDataDict;

private:
    void ReadHeroes(const TableRow& table);
    void ReadItems(const TableRow& table);
};

struct QuestTable
{
    QuestTable() = default;
    explicit QuestTable(const TableRow& table);

    Store<int, QuestData> m_QuestDataDict;
    std::map<int, int> m_MainStartIntroList; // the ID of the title screen's picture, by main mission
};

struct ShopTable
{
    ShopTable() = default;
    // Of the app store products, keeps only those that belong to this build.
    explicit ShopTable(const TableRow& table);

    void IndexItems();

    Store<int, ShopItemData> m_ShopItemDataDict;
    Groups<GLEnum::ShopItemType, ShopItemData> m_ItemsByType;
    Store<int, ShopItemCashData> m_ShopItemDataCashDict;
    Groups<int, ShopItemCashData> m_CashByGroup;
    Groups<std::string, ShopItemCashData> m_CashByProduct;
    std::map<int, float> m_ShopDiscountDataDict;
};

struct VIPTable
{
    VIPTable() = default;
    explicit VIPTable(const TableRow& table);

    Store<int, VIPInfoData> m_VIPInfoDataDict;
    std::map<int, Ptr<VIPInfoData>> m_ByPoint; // VIP levels by the points that they need
    Store<int, VIPInfoData> m_ByLevel;
};

struct CodeTables
{
    CodeTables();
    ~CodeTables();

    // `table` must be one of the seven below.
    void Replace(CodeTable table, const TableRow& row);

    BuildingTable buildings;
    TechTable techs;
    ArmUnitTable army;
    HeroTable heroes;
    QuestTable quests;
    ShopTable shop;
    VIPTable vip;
};
