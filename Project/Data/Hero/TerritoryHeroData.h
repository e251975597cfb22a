#pragma once
// A hero that the player has hired: a copy of the table's hero, with what he has learned, what he carries and the units
// that he leads. His values include the buffs of his holding; without a holding he has only his own.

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

    // A section's units under some hero, against the same units as the table has them: 1.2 is a fifth more.
    struct SectionRating
    {
        double atkPoint = 0;
        double defPoint = 0;
        double total = 0;
    };

    // Hired, and as yet without skills, items or a holding.
    TerritoryHeroData(int64_t hiredID, int64_t userID, const HeroUnitData& heroUnitData, int64_t territoryID,
                      GLEnum::HeroSectionType heroSection, DateTime hiredTime, bool isExpLock, bool isDeleteLock);
    // How a hero who is not owned would be in this holding, with all that his level has opened.
    TerritoryHeroData(const HeroUnitData& heroUnitData, const TerritoryData& territoryData);
    // To try a change on. It is not locked, and shares only the entries of the inventory.
    TerritoryHeroData(const TerritoryHeroData& twin);
    ~TerritoryHeroData() override;

    // These two go for the hero's units as well.
    void SetCurrTerritory(const HoldingRef& holding);
    void SetCommanderHiredID(int64_t hiredID) { m_ArmCorpsData.m_CommanderHiredID = hiredID; }
    // The master of the corps in which he is about to march; -1 for none.
    int64_t CommanderHiredID() const { return m_ArmCorpsData.m_CommanderHiredID; }

    bool IsNPCHero() const { return m_HeroSection == GLEnum::HeroSectionType::NPC; }
    bool IsUniqueHero() const { return m_HeroSection == GLEnum::HeroSectionType::Unique; }
    bool IsNPCorUniqueHero() const { return IsNPCHero() || IsUniqueHero(); }
    bool IsHurt() const { return m_HitPoint < 1; }
    // Gathered since level 1.
    int64_t TotalExpPoint() const;

    // Neither exploring, dispatched nor on a march.
    bool IsExistInTerritory() const;
    // And in this holding, not in another of his lord's: only here can he be equipped.
    bool IsHere() const;
    std::string GetCurTerritoryName() const;
    // What he is doing, as the roster says it; of a march, which.
    std::string GetStateInfo() const;
    bool IsStandBy() const;

    // In the order that the player has chosen for hero lists.
    int CompareTo(const TerritoryHeroData& other) const;
    // Two records are equal only within one corps.
    bool Equals(const TerritoryHeroData& other) const;

    // ---- Values (TerritoryHeroData.Values.cpp)

    // With what he shares with the other heroes of a holding.
    HeroBuffs Buffs(HeroBuffs shared) const;
    // To be shown beside HitPointMax(), which counts the pending moves: he keeps his share of it. The server's
    // m_HitPoint knows nothing of them.
    int HitPointAfterMoves() const;
    int MovingPoint() const override;
    int ConvoyPoint() const override;
    // What he adds to the attack of a section under his command; most to his own.
    float ArmSectionStrength(GLEnum::ArmSectionType section) const;

    // What the holding would make with him as its lord, and how much more that is than now: 0.25 is a quarter.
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

    // His units. The totals include the hero himself.
    void SetArmUnitCount(int unitType, int64_t count) override { m_ArmCorpsData.SetArmUnitCount(unitType, count); }
    void AddArmUnitCount(int unitType, int64_t count) override { m_ArmCorpsData.AddArmUnitCount(unitType, count); }
    int64_t GetArmUnitCount(int unitType) const override { return m_ArmCorpsData.GetArmUnitCount(unitType); }
    int64_t GetAllArmUnitCount() const { return m_ArmCorpsData.GetAllArmUnitCount(); }
    int64_t GetCorpsUnitCount() const override { return GetAllArmUnitCount(); }
    std::vector<int> GetArmUnitTypeList() const override { return m_ArmCorpsData.GetArmUnitTypeList(); }
    std::vector<Ptr<ArmUnitData>> GetArmUnitList() const override { return m_ArmCorpsData.GetArmUnitList(); }
    void ClearArmUnitList() override { m_ArmCorpsData.ClearArmUnitList(); }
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

    // Attack plus armour of his own units of one section.
    int64_t GetArmSectionAtkArmorTotalPoint(GLEnum::ArmSectionType section) const;
    // Measured on ten of each of the section's town units.
    SectionRating GetArmSectionAtkArmorTotalPointWithBaseUnit(GLEnum::ArmSectionType section) const;
    // How much stronger those are under him than under the present lord.
    double GetGapArmSectionAtkArmorTotalPointWithBaseUnit(GLEnum::ArmSectionType section) const;

    // ---- Skills and properties (TerritoryHeroData.Belongings.cpp). `opened` keeps what his level has reached.

    // As a skill or as a property, by its slot.
    void Learn(const Ptr<LearnedSkillData>& entry);
    LearnedSkills GetLearnedSkillDataList(bool opened) const;
    LearnedSkills GetLearnedPropertyDataList(bool opened) const;
    LearnedSkills GetLearnedSkillPropertyDataList(bool opened) const;
    int GetLearnedSkillDataCount(bool opened) const;
    int GetLearnedPropertyDataCount(bool opened) const;
    Ptr<LearnedSkillData> GetLearnedSkillDataByID(int skillID, bool opened) const;
    Ptr<LearnedSkillData> GetLearnedSkillDataBySlot(int slotID, bool opened) const;
    Ptr<LearnedSkillData> GetLearnedPropertyDataBySlot(int slotID, bool opened) const;
    // Whether another slot holds one of the same kind.
    bool HasLearnedSkillData(int skillTransType, int excludeSlotID, bool opened) const;
    bool HasLearnedPropertyData(int skillTransType, int excludeSlotID, bool opened) const;
    // The new one takes the slot and the level of the old. The old one goes even when he knows the new one already.
    void SwapLearnedSkillData(const LearnedSkillData& removeSkillData, const LearnedSkillData& newSkillData);
    // Files the entry under another skill ID; the entry itself stays as it is.
    void ChangeLearnedSkillData(int befSkillID, int aftSkillID);
    // The skills that the castle's figures for production and for the army do not show.
    int LordResourceSkillCount() const;
    int LordMilitarySkillCount() const;

    // `sums`, with the effects of his open skills of one type on top.
    BuffSums SkillBuffSums(GLEnum::HeroSkillType type, BuffSums sums) const;
    // What his open skills and his equipment do for himself, with and without the pending moves, and for one type of
    // unit under his command.
    BuffSums OwnBuffSums() const;
    BuffSums OwnBuffSumsBeforeMoves() const;
    BuffSums CommanderBuffSums(int unitType) const;

    // ---- Equipment and inventory, as the server knows them. The holding shows them with the pending moves.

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

    // These four count the pending moves.
    bool CanItemMoveToInven() const;
    bool HaveCurrentItem() const;
    // A lord's equipment also has its domestic effects.
    double GetEquipEffectValue(GLEnum::BuffEffectType buffEffectType, bool isLordEffect) const;
    double GetEquipUnitEffectValue(GLEnum::BuffEffectType buffEffectType, int unitType) const;

    int64_t m_HiredID = -1;
    int64_t m_UserID = 0;
    int64_t m_TerritoryID = 0;  // where he stands
    HoldingRef m_TerritoryData; // whose table holds him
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
