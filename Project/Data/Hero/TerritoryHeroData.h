#pragma once
// A hired hero with learned skills, items and units. Some belong to other players, for instance heroes who were
// dispatched to the player's holding.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Item/ItemEntries.h"
#include "Project/Global/DisplayText.h"

class BuffSums;

struct TerritoryHeroData : HeroUnitData, IArmCorpsData
{
    struct LearnedSkillData : BasicSkillData
    {
        int64_t m_LearnedSkillID = 0;
        DateTime m_LearnedTime;
    };
    using LearnedSkills = std::vector<Ptr<LearnedSkillData>>;

    struct ItemData : ITerritoryHeroItemData
    {
        ItemData(int64_t heroItemID, int64_t itemGainedID, int slotID)
            : ITerritoryHeroItemData(GLEnum::ItemStoreType::Equiped, heroItemID, itemGainedID, slotID, 1)
        {
        }
    };

    struct InvenData : ITerritoryHeroItemData
    {
        InvenData(int64_t heroInvenID, int64_t itemGainedID, int slotID, int itemCount)
            : ITerritoryHeroItemData(GLEnum::ItemStoreType::Inventory, heroInvenID, itemGainedID, slotID, itemCount)
        {
        }
    };

    // How strong a section's units are under a hero, compared with their values in the table: 1.2 is 20% more.
    struct SectionRating
    {
        double atkPoint = 0;
        double defPoint = 0;
        double total = 0;
    };

    // A hired hero, still without skills and items.
    TerritoryHeroData(int64_t hiredID, int64_t userID, const HeroUnitData& heroUnitData, int64_t territoryID,
                      GLEnum::HeroSectionType heroSection, DateTime hiredTime, bool isExpLock, bool isDeleteLock);
    // A preview of a hero whom the player doesn't own, with the buffs of this holding.
    TerritoryHeroData(const HeroUnitData& heroUnitData, const TerritoryData& territoryData);
    // Copies a hero, so that changes can be tried out. Don't edit the items in the copy's inventory, since the original
    // hero has the same objects.
    TerritoryHeroData(const TerritoryHeroData& twin);
    ~TerritoryHeroData() override;

    // Sets the holding of the hero and of the hero's units.
    void SetCurrTerritory(const HoldingRef& holding);
    // The commander of the corps in which the hero is about to march; -1 for none.
    void SetCommanderHiredID(int64_t hiredID) { m_ArmCorpsData.m_CommanderHiredID = hiredID; }
    int64_t CommanderHiredID() const { return m_ArmCorpsData.m_CommanderHiredID; }

    bool IsNPCHero() const { return m_HeroSection == GLEnum::HeroSectionType::NPC; }
    bool IsUniqueHero() const { return m_HeroSection == GLEnum::HeroSectionType::Unique; }
    bool IsNPCorUniqueHero() const { return IsNPCHero() || IsUniqueHero(); }
    bool IsHurt() const { return m_HitPoint < 1; }
    // All experience gained since level 1.
    int64_t TotalExpPoint() const;

    // Whether the hero is neither exploring, nor dispatched, nor on a march.
    bool IsExistInTerritory() const;
    // Whether the hero is now in the holding `m_TerritoryData`. Only then can the player equip the hero.
    bool IsHere() const;
    std::string GetCurTerritoryName() const;
    // What the hero is doing, as the roster shows it. If the hero is on a march, the text tells which.
    std::string GetStateInfo() const;
    bool IsStandBy() const;

    // Compares in the sort order that the player has chosen for lists of heroes.
    int CompareTo(const TerritoryHeroData& other) const;
    // Lists use this function to find a hero again after an update. Two copies of a hero are equal only if they have
    // the same values and belong to the same corps. Without a corps, they are never equal.
    bool Equals(const TerritoryHeroData& other) const;

    // ---- Combat values of the hero (TerritoryHeroData.Values.cpp)

    // Adds the hero's own buffs to `shared`, the buffs that all heroes of a holding have.
    HeroBuffs Buffs(HeroBuffs shared) const;
    // The hit points to show on the screen. Unlike m_HitPoint, they already include equipment that the player has just
    // changed.
    int HitPointAfterMoves() const;
    int MovingPoint() const override;
    int ConvoyPoint() const override;
    // The bonus to the attack of this section's units when the hero commands them. The hero's own section gets more.
    float ArmSectionStrength(GLEnum::ArmSectionType section) const;

    // ---- The hero's effects as governor

    // What the holding would produce if this hero governed it. The `Gap...` functions return the increase over the
    // present production, where 0.25 is 25%.
    double LordGoldCountPerHour() const;
    double LordFoodCountPerHour() const;
    double LordWoodCountPerHour() const;
    double LordIronCountPerHour() const;
    double LordGoodsCountPerDay() const;
    double GapLordGoldCountPerHour() const;
    double GapLordFoodCountPerHour() const;
    double GapLordWoodCountPerHour() const;
    double GapLordIronCountPerHour() const;
    double GapLordGoodsCountPerDay() const;
    double LordBuildingTimeRate() const;
    double LordResearchTimeRate() const;
    double LordArmUnitDrillTimeRate() const;
    double LordTradingTimeRate() const;

    // ---- The hero's units

    // The units that the hero leads. Their attack, armour and other values include the hero's own values.
    void SetArmUnitCount(int unitType, int64_t count) override { m_ArmCorpsData.SetArmUnitCount(unitType, count); }
    void AddArmUnitCount(int unitType, int64_t count) override { m_ArmCorpsData.AddArmUnitCount(unitType, count); }
    int64_t GetArmUnitCount(int unitType) const override { return m_ArmCorpsData.GetArmUnitCount(unitType); }
    int64_t GetAllArmUnitCount() const { return m_ArmCorpsData.GetAllArmUnitCount(); }
    int64_t GetCorpsUnitCount() const override { return GetAllArmUnitCount(); }
    std::vector<int> GetArmUnitTypeList() const override { return m_ArmCorpsData.GetArmUnitTypeList(); }
    std::vector<Ptr<ArmUnitData>> GetArmUnitList() const override { return m_ArmCorpsData.GetArmUnitList(); }
    void ClearArmUnitList() override { m_ArmCorpsData.ClearArmUnitList(); }

    // ---- Combined combat values of the hero and the units

    int64_t GetCorpsAttackPoint(bool isCorpsEffect) const;
    int64_t GetCorpsArmorPoint(bool isCorpsEffect) const;
    int64_t GetCorpsHitPoint(bool isCorpsEffect) const;
    int64_t GetCorpsAttackPoint() const override { return GetCorpsAttackPoint(false); }
    int64_t GetCorpsArmorPoint() const override { return GetCorpsArmorPoint(false); }
    int64_t GetCorpsHitPoint() const override { return GetCorpsHitPoint(false); }
    int64_t GetCorpsBattleReqFood() const override;
    double GetCorpsBattleRawReqFood() const;
    int64_t GetCorpsMovingPoint() const override;
    int64_t GetCorpsConvoyPoint() const override;

    // Attack plus armour of the hero's own units of one section.
    int64_t GetArmSectionAtkArmorTotalPoint(GLEnum::ArmSectionType section) const;
    // The hero's `SectionRating` for a small reference army: ten units of each type that a town can drill in this
    // section.
    SectionRating GetArmSectionAtkArmorTotalPointWithBaseUnit(GLEnum::ArmSectionType section) const;
    // Compares this hero with the hero who governs the holding. 0.25 means that units of this section would be 25%
    // stronger under this hero.
    double GetGapArmSectionAtkArmorTotalPointWithBaseUnit(GLEnum::ArmSectionType section) const;

    // ---- Skills and properties (talents)
    // Their source is TerritoryHeroData.Belongings.cpp. With `opened`, the lists contain only what the hero's level has
    // unlocked.

    // Adds a skill or a property, depending on the entry's slot.
    void Learn(const Ptr<LearnedSkillData>& entry);
    LearnedSkills GetLearnedSkillDataList(bool opened) const;
    LearnedSkills GetLearnedPropertyDataList(bool opened) const;
    LearnedSkills GetLearnedSkillPropertyDataList(bool opened) const;
    int GetLearnedSkillDataCount(bool opened) const;
    int GetLearnedPropertyDataCount(bool opened) const;
    Ptr<LearnedSkillData> GetLearnedSkillDataByID(int skillID, bool opened) const;
    Ptr<LearnedSkillData> GetLearnedSkillDataBySlot(int slotID, bool opened) const;
    Ptr<LearnedSkillData> GetLearnedPropertyDataBySlot(int slotID, bool opened) const;
    bool HasLearnedSkillData(int skillTransType, int excludeSlotID, bool opened) const;
    bool HasLearnedPropertyData(int skillTransType, int excludeSlotID, bool opened) const;
    // Replaces a skill. The new skill gets the slot and the level of the old one. If the hero has the new skill
    // already, only the old one is removed.
    void SwapLearnedSkillData(const LearnedSkillData& removeSkillData, const LearnedSkillData& newSkillData);
    // Changes only the key under which the skill is stored. The skill's own `m_SkillID` stays the same.
    void ChangeLearnedSkillData(int befSkillID, int aftSkillID);
    // The number of unlocked domestic skills. Skills that only raise production aren't counted.
    int LordResourceSkillCount() const;
    // The number of unlocked military skills. Skills that only raise attack or armor aren't counted.
    int LordMilitarySkillCount() const;

    // ---- Buffs from skills and equipment

    // Adds the effects of the hero's unlocked skills of this type to `sums`, and returns the result.
    BuffSums SkillBuffSums(GLEnum::HeroSkillType type, BuffSums sums) const;
    // The buffs that the hero gets from unlocked skills and equipment. Pending item moves count as done.
    BuffSums OwnBuffSums() const;
    // Like `OwnBuffSums`, but without pending item moves.
    BuffSums OwnBuffSumsBeforeMoves() const;
    // The buffs that this hero, as the commander, gives to units of this type.
    BuffSums CommanderBuffSums(int unitType) const;

    // ---- Equipment and inventory
    // These are as the server knows them. TerritoryData has them with the pending item moves.

    void ClearEquipItemData() { m_EquipedItemDataDict.Clear(); }
    void AddEquipItemData(const Ptr<ItemData>& item);
    std::vector<Ptr<ItemData>> GetEquipItemDataList() const { return m_EquipedItemDataDict.Values(); }
    Ptr<ItemData> GetEquipItemData(int64_t gainedID) const;
    void RemoveEquipItemData(int64_t gainedID);

    void ClearInvenItemData() { m_InvenDataList.clear(); }
    void AddInvenItemData(const Ptr<InvenData>& entry);
    int GetInvenItemDataCount() const { return int(m_InvenDataList.size()); }
    Ptr<InvenData> GetInvenItemData(int64_t gainedID) const;
    void RemoveInvenItemData(int64_t gainedID);
    bool IsInventoryFull() const { return GetInvenItemDataCount() >= MAX_INVENTORY; }
    bool HaveItem() const { return !m_InvenDataList.empty() || !m_EquipedItemDataDict.IsEmpty(); }

    // For the next four functions, pending item moves count as done.
    bool CanItemMoveToInven() const;
    bool HaveCurrentItem() const;
    // `isLordEffect`: whether to include effects that work only while the hero governs the holding.
    double GetEquipEffectValue(GLEnum::BuffEffectType buffEffectType, bool isLordEffect) const;
    double GetEquipUnitEffectValue(GLEnum::BuffEffectType buffEffectType, int unitType) const;

    // ---- The hero's stored values

    int64_t m_HiredID = -1;
    int64_t m_UserID = 0;
    int64_t m_TerritoryID = 0;  // the hero's home holding, or the army base where the hero is
    HoldingRef m_TerritoryData; // the holding whose m_HeroDataDict contains this record
    GLEnum::HeroSectionType m_HeroSection = GLEnum::HeroSectionType::None;
    bool m_IsExpLock = false;
    bool m_IsDeleteLock = false;
    bool m_AllowEvolveFlag = false;
    DateTime m_HiredTime;
    ArmCorpsData m_ArmCorpsData;
    Store<int, LearnedSkillData> m_LearnedSkillDataDict; // by skill ID
    Store<int, LearnedSkillData> m_LearnedPropertyDataDict;
    Store<int, ItemData> m_EquipedItemDataDict; // by slot
    std::vector<Ptr<InvenData>> m_InvenDataList;

private:
    HeroBuffs Buffs() const override;
};
