#pragma once
// A hero as the table defines him or her.

#include "Project/Data/Common/Record.h"
#include "Project/Data/Hero/HeroStatWeights.h"

struct HeroUnitData
{
    struct BasicSkillData
    {
        explicit BasicSkillData(const TableRow& row);

        int CompareTo(const BasicSkillData& other) const;

        int m_SkillID = 0;
        int m_SlotID = 0;
        int m_HeroLevel = 0; // at which it opens
    };

    explicit HeroUnitData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Modifier() const { return FormatText(m_ModifierFmID); }
    std::string FeatureInfo() const { return FormatText(m_FeatureInfoFmID); }
    std::string Greeting() const { return FormatText(m_GreetingFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    HeroStats BasicStats() const;
    bool IsInCollection(int collectionType) const { return HasBit(m_Collection, collectionType); }
    bool IsNewHero() const { return m_Collection > 0 && !m_IsCollected; }
    bool HasComingSection(GLEnum::HeroSectionType section) const { return m_ComingSectionDict.Contains(section); }
    // The higher grade first, then new heroes, then the lower ID, then the higher level.
    int CompareTo(const HeroUnitData& other) const;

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
    int64_t m_ExpPointBasic = 0; // needed at level 1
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
    OrderedMap<int, std::vector<GLEnum::ItemType>> m_ItemDataDict; // what each slot takes

    // What changes in play.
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

private:
    void ReadLists(const TableRow& row);
};
