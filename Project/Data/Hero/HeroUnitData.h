#pragma once
// The definition of a hero in the code table. A hero whom the player owns is a TerritoryHeroData.

#include "Project/Data/Common/Record.h"
#include "Project/Data/Hero/HeroStatWeights.h"

#include <optional>

class Json;
struct HeroBuffs;
struct HeroRegionData;
struct HeroSkillData;
struct QuestData;
struct TerritoryHeroData;

struct HeroCombatValues
{
    int ArmorPoint() const;

    int hitPointMax = 0;
    int attackPoint = 0;
    int lightArmorPoint = 0;
    int heavyArmorPoint = 0;
    int magicArmorPoint = 0;
    int movingPoint = 0;
};

struct HeroUnitData
{
    static constexpr int MAX_INVENTORY = 10;

    // A skill (slots 0 to 3) or a property (from 4 on).
    struct BasicSkillData
    {
        BasicSkillData() = default;
        explicit BasicSkillData(const TableRow& row);

        Ptr<::HeroSkillData> HeroSkillData() const;
        int CompareTo(const BasicSkillData& other) const;

        int m_SkillID = 0;
        int m_SlotID = 0;
        int m_HeroLevel = 0; // the hero's level at which the skill opens
    };

    using BasicSkills = std::vector<Ptr<BasicSkillData>>;

    // New values of a hero from a reply. Those that are `nullopt` stay unchanged.
    struct UpdateStat
    {
        explicit UpdateStat(const Json& reply);

        void ApplyTo(HeroUnitData& hero) const;
        // Like `ApplyTo`, but also raises the current holding's `HeroDataUpdatedCallBack` and `HeroStatResetCallBack`.
        void UpdateStatData(TerritoryHeroData& heroData) const;

        std::optional<int> m_Level;
        std::array<std::optional<int>, 8> m_Plus; // in the order of HeroStats
        std::optional<int64_t> m_ExpPoint;
        std::optional<int> m_HitPoint;
    };

    // A hero's level and experience after gaining some more experience.
    struct ExpProgress
    {
        int level = 0;
        int64_t expPoint = 0;
        int64_t expPointMax = 0;
        float slideValue = 0; // fill of the progress bar; may exceed 1 at the highest level
    };

    HeroUnitData();
    explicit HeroUnitData(const TableRow& row);
    HeroUnitData(const HeroUnitData& other);
    virtual ~HeroUnitData();

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Modifier() const { return FormatText(m_ModifierFmID); }
    std::string FeatureInfo() const { return FormatText(m_FeatureInfoFmID); }
    std::string Greeting() const { return FormatText(m_GreetingFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<HeroRegionData> RegionData() const;
    std::string RegionName() const;
    std::string RegionIconSpriteName() const;
    Ptr<QuestData> EvolveQuestData() const;
    int GetMaxInventoryCount() const { return MAX_INVENTORY; }
    bool IsInCollection(int collectionType) const { return HasBit(m_Collection, collectionType); }
    bool IsNewHero() const { return m_Collection > 0 && !m_IsCollected; }
    bool HasComingSection(GLEnum::HeroSectionType section) const { return m_ComingSectionDict.Contains(section); }
    // Sorts the higher grade first, then new heroes, then the lower ID, then the higher level.
    int CompareTo(const HeroUnitData& other) const;
    bool Equals(const HeroUnitData& other) const;
    int GetHashCode() const { return m_ID; }

    // ---- Stats and combat values with all buffs (HeroUnitData.Values.cpp).
    // Each call computes its whole group and caches nothing. To read several values, call Stats() or CombatValues()
    // once.

    // The hero's stats without buffs.
    HeroStats BasicStats() const;
    HeroStats Stats() const;
    HeroStats Stats(const HeroBuffs& buffs) const;
    int Strength() const { return Stats()[0]; }
    int Intelligence() const { return Stats()[1]; }
    int Dexterity() const { return Stats()[2]; }
    int Condition() const { return Stats()[3]; }
    int Charm() const { return Stats()[4]; }
    int Luck() const { return Stats()[5]; }
    int Leadership() const { return Stats()[6]; }
    int Statesmanship() const { return Stats()[7]; }
    int AdditionalStatPoint() const;
    bool HasAdditionalStat() const { return AdditionalStatPoint() > 0; }
    // Redistributes the gained points of the first six stats at random.
    void ResetAdditionalStat();

    // The combat values that follow from the hero's stats. `CombatValues` adds the buffs to attack, armor and so on.
    HeroCombatValues CombatValuesByStat() const;
    HeroCombatValues CombatValues() const;
    HeroCombatValues CombatValues(const HeroBuffs& buffs) const;
    int HitPointMax() const { return CombatValues().hitPointMax; }
    int AttackPoint() const { return CombatValues().attackPoint; }
    int LightArmorPoint() const { return CombatValues().lightArmorPoint; }
    int HeavyArmorPoint() const { return CombatValues().heavyArmorPoint; }
    int MagicArmorPoint() const { return CombatValues().magicArmorPoint; }
    int ArmorPoint() const { return CombatValues().ArmorPoint(); }
    virtual int MovingPoint() const { return CombatValues().movingPoint; }
    virtual int ConvoyPoint() const;
    int BattleReqFood() const;
    double BattleRawReqFood() const;
    float DomesticIncRate() const;

    // The total of this effect in the hero's original passive skills, as far as they are unlocked. Transferred skills
    // don't count.
    double GetBuffHeroOwnValue(GLEnum::BuffEffectType type) const;
    int64_t CaptureProbabilityBuff() const;
    int64_t CaptureEvasionProbabilityBuff() const;
    int64_t CapturePeriodBuff() const;
    int64_t CaptureEvasionPeriodBuff() const;

    // ---- Experience and levels

    // The experience that a hero of this level needs for the next level.
    int64_t ExpPointMaxWithLevel(int64_t level) const;
    int64_t ExpPointMax() const { return ExpPointMaxWithLevel(m_Level); }
    // The experience that all levels from 1 to `level` need together.
    int64_t ExpPointTotalMax(int64_t level) const;
    int64_t TotalExpPointMax() const { return ExpPointTotalMax(m_Level); }
    int NextLevelAppendExp(int baseLevel, int64_t baseExp, int64_t appendExp) const;
    ExpProgress NextInfoAppendExp(int beforeLevel, int64_t beforExp, int64_t appendExp) const;
    // How much experience the hero loses if the level drops to `nextLevel` and the experience to `nextExp`.
    int64_t DecreaseExp(int nextLevel, int64_t nextExp) const;

    // ---- Basic skills and properties (talents)
    // They are the same for every hero of this kind. Lists are sorted. With `opened`, they contain only what the hero's
    // level has unlocked.

    BasicSkills GetBasicSkillDataList(bool opened) const;
    int GetBasicSkillDataCount(bool opened) const;
    Ptr<BasicSkillData> GetBasicSkillDataByID(int skillID, bool opened) const;
    Ptr<BasicSkillData> GetBasicSkillDataBySlot(int slotID, bool opened) const;
    // The first skill that opens at exactly this level.
    Ptr<BasicSkillData> GetBasicSkillDataByLevel(int level) const;
    // The skills that open between these levels: after `startLevel`, and up to `endLevel`.
    BasicSkills GetBasicSkillDataByLevelList(int startLevel, int endLevel) const;

    BasicSkills GetBasicPropertyDataList(bool opened) const;
    BasicSkills GetLockedBasicPropertyDataList() const;
    int GetBasicPropertyDataCount(bool opened) const;
    Ptr<BasicSkillData> GetBasicPropertyDataBySlot(int slotID, bool opened) const;
    Ptr<BasicSkillData> GetBasicPropertyDataByLevel(int level) const;
    BasicSkills GetBasicPropertyDataByLevelList(int startLevel, int endLevel) const;

    // ---- Formations that the hero can lead

    // All formations, in the order in which screens list them.
    static std::vector<GLEnum::HeroFormation> FormationOrder();
    // For each formation, whether the hero can lead it.
    OrderedMap<GLEnum::HeroFormation, bool> FormationDict() const;

    // ---- Equipment slots and their item types

    std::vector<int> EquipSlotList() const { return m_ItemDataDict.Keys(); }
    std::vector<GLEnum::ItemType> GetEquipItemTypeList(int slotID) const { return m_ItemDataDict.Get(slotID); }
    bool CanEquipItem(int slotID, GLEnum::ItemType type) const;
    bool CanEquipItemInAllSlot(GLEnum::ItemType type) const;

    // ---- The hero's stored values

    int m_ID = 0;
    int64_t m_NameFmID = 0;
    int64_t m_ModifierFmID = 0;
    int64_t m_FeatureInfoFmID = 0;
    int64_t m_GreetingFmID = 0;
    int64_t m_DescriptionFmID = 0;
    int m_Importance = 0;
    GLEnum::UnitSexType m_Sex{};
    GLEnum::UnitPersonalityType m_Personality{};
    GLEnum::HeroCardType m_CardType{};
    int64_t m_Collection = 0; // a bit for each collection type
    std::string m_CardSpriteName;
    std::string m_ProfileSpriteName;
    int m_Level = 0;
    int m_Grade = 0;
    int m_StrengthBasic = 0;
    int m_IntelligenceBasic = 0;
    int m_DexterityBasic = 0;
    int m_ConditionBasic = 0;
    int m_CharmBasic = 0;
    int m_LuckBasic = 0;
    int m_LeadershipBasic = 0;
    int m_StatesmanshipBasic = 0;
    int64_t m_ExpPointBasic = 0; // what a hero of level 1 needs for the next level
    float m_ExpIncRate = 0;
    GLEnum::HeroLikePosition m_LikePosition{};
    int m_Formation = 0; // a bit for each usable formation
    int m_RegionType = 0;
    int m_ProCourage = 0;
    int m_ProIntellect = 0;
    GLEnum::ArmSectionType m_ArmSectionType{};
    GLEnum::ArmAttackType m_AttackType{};
    int m_HitPointBasic = 0;
    int m_AttackPointBasic = 0;
    int m_LightArmorPointBasic = 0;
    int m_HeavyArmorPointBasic = 0;
    int m_MagicArmorPointBasic = 0;
    int m_BattleReqFoodBasic = 0;
    int m_MovingPointBasic = 0;
    int m_ConvoyPointBasic = 0;
    int m_DeploymentPointBasic = 0;
    int m_EvolveQuestID = 0; // -1 for none
    OrderedMap<GLEnum::HeroSectionType, GLEnum::HeroSectionType> m_ComingSectionDict;
    Store<int, BasicSkillData> m_BasicSkillDataDict; // by skill ID
    Store<int, BasicSkillData> m_BasicPropertyDataDict;
    OrderedMap<int, std::vector<GLEnum::ItemType>> m_ItemDataDict; // the item types that each slot takes

    // Values that change during the game.
    bool m_IsCollected = false;
    int m_HitPoint = 0;
    int64_t m_ExpPoint = 0;
    int m_StrengthPlus = 0;
    int m_IntelligencePlus = 0;
    int m_DexterityPlus = 0;
    int m_ConditionPlus = 0;
    int m_CharmPlus = 0;
    int m_LuckPlus = 0;
    int m_LeadershipPlus = 0;
    int m_StatesmanshipPlus = 0;

protected:
    virtual HeroBuffs Buffs() const;

private:
    HeroCombatValues CombatValuesByStat(const HeroStats& stats) const;
    void ReadLists(const TableRow& row);
};
