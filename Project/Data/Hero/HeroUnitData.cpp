#include "Project/Data/Hero/HeroUnitData.h"

#include "Project/Data/Common/TableRow.h"
#include "Project/Data/GLConst.h"

HeroUnitData::BasicSkillData::BasicSkillData(const TableRow& row)
{
    READ_FIELDS(row, m_SkillID, m_SlotID, m_HeroLevel);
}

int HeroUnitData::BasicSkillData::CompareTo(const BasicSkillData& other) const
{
    return Compare(std::tie(m_SlotID, m_HeroLevel, m_SkillID),
                   std::tie(other.m_SlotID, other.m_HeroLevel, other.m_SkillID));
}

HeroUnitData::HeroUnitData(const TableRow& row)
{
    READ_FIELDS(row, m_NameFmID, m_ModifierFmID, m_FeatureInfoFmID, m_GreetingFmID, m_DescriptionFmID, m_Importance,
                m_Sex, m_Personality, m_CardType, m_Collection, m_CardSpriteName, m_ProfileSpriteName, m_Level, m_Grade,
                m_ExpIncRate, m_LikePosition, m_Formation, m_RegionType, m_ProCourage, m_ProIntellect, m_AttackType,
                m_EvolveQuestID);
    m_ID = row.Int("HeroID");
    m_StrengthBasic = row.Int("Strength");
    m_IntelligenceBasic = row.Int("Intelligence");
    m_DexterityBasic = row.Int("Dexterity");
    m_ConditionBasic = row.Int("Condition");
    m_CharmBasic = row.Int("Charm");
    m_LuckBasic = row.Int("Luck");
    m_LeadershipBasic = row.Int("Leadership");
    m_StatesmanshipBasic = row.Int("Statesmanship");
    m_ExpPointBasic = row.Long("ExpPoint");
    m_ArmSectionType = row.Enum<GLEnum::ArmSectionType>("ArmSection");
    m_HitPointBasic = row.Int("HitPoint");
    m_AttackPointBasic = row.Int("AttackPoint");
    m_LightArmorPointBasic = row.Int("LightArmorPoint");
    m_HeavyArmorPointBasic = row.Int("HeavyArmorPoint");
    m_MagicArmorPointBasic = row.Int("MagicArmorPoint");
    m_BattleReqFoodBasic = row.Int("BattleReqFood");
    m_MovingPointBasic = row.Int("MovingPoint");
    m_ConvoyPointBasic = row.Int("ConvoyPoint");
    m_DeploymentPointBasic = row.Int("DeploymentPoint");
    ReadLists(row);
}

void HeroUnitData::ReadLists(const TableRow& row)
{
    for (const int number : row.Ints("ComingSectionList"))
    {
        const auto section = static_cast<GLEnum::HeroSectionType>(number);
        m_ComingSectionDict.Add(section, section, "HeroUnitData::AddComingSection");
    }
    for (const TableRow& entry : row.List("SkillList"))
    {
        const Ptr<BasicSkillData> skill = MakePtr<BasicSkillData>(entry);
        if (skill->m_SlotID < GLConst::SKILL_SLOT_COUNT)
            m_BasicSkillDataDict.Add(skill->m_SkillID, skill, "HeroUnitData::AddBasicSkillData");
        else
            m_BasicPropertyDataDict.Add(skill->m_SkillID, skill, "HeroUnitData::AddBasicPropertyData");
    }
    for (const TableRow& entry : row.List("ItemList"))
        m_ItemDataDict[entry.Int("SlotID")].push_back(entry.Enum<GLEnum::ItemType>("ItemType"));
}

HeroStats HeroUnitData::BasicStats() const
{
    return {m_StrengthBasic, m_IntelligenceBasic, m_DexterityBasic,  m_ConditionBasic,
            m_CharmBasic,    m_LuckBasic,         m_LeadershipBasic, m_StatesmanshipBasic};
}

int HeroUnitData::CompareTo(const HeroUnitData& other) const
{
    // The sides are swapped where the greater comes first.
    return Compare(std::tuple(other.m_Grade, other.IsNewHero(), m_ID, other.m_Level),
                   std::tuple(m_Grade, IsNewHero(), other.m_ID, m_Level));
}
