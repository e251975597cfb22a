#include "Project/Data/Hero/HeroUnitData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/Hero/HeroRegionData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

#include <climits>
#include <cmath>

namespace
{
using Skill = HeroUnitData::BasicSkillData;

constexpr std::pair<const char*, int HeroUnitData::*> GAINED_STATS[] = {
    {"StrengthPlus", &HeroUnitData::m_StrengthPlus},     {"IntelligencePlus", &HeroUnitData::m_IntelligencePlus},
    {"DexterityPlus", &HeroUnitData::m_DexterityPlus},   {"ConditionPlus", &HeroUnitData::m_ConditionPlus},
    {"CharmPlus", &HeroUnitData::m_CharmPlus},           {"LuckPlus", &HeroUnitData::m_LuckPlus},
    {"LeadershipPlus", &HeroUnitData::m_LeadershipPlus}, {"StatesmanshipPlus", &HeroUnitData::m_StatesmanshipPlus},
};

HeroUnitData::BasicSkills OpenedBetween(const Store<int, Skill>& skills, int64_t above, int upTo)
{
    return Sorted(
        Where(skills, [&](const Skill& skill) { return above < skill.m_HeroLevel && skill.m_HeroLevel <= upTo; }));
}

template <class Number>
std::optional<Number> IfTold(const Json& reply, std::string_view key)
{
    return Tells(reply, key) ? std::optional(Number(reply.GetLong(key))) : std::nullopt;
}
} // namespace

HeroUnitData::BasicSkillData::BasicSkillData(const TableRow& row)
{
    READ_FIELDS(row, m_SkillID, m_SlotID, m_HeroLevel);
}

int HeroUnitData::BasicSkillData::CompareTo(const BasicSkillData& other) const
{
    return Compare(std::tie(m_SlotID, m_HeroLevel, m_SkillID),
                   std::tie(other.m_SlotID, other.m_HeroLevel, other.m_SkillID));
}

Ptr<HeroSkillData> HeroUnitData::BasicSkillData::HeroSkillData() const
{
    return DM::Inst().GetHeroSkillData(m_SkillID);
}

HeroUnitData::UpdateStat::UpdateStat(const Json& reply)
    : m_Level(IfTold<int>(reply, "Level")), m_ExpPoint(IfTold<int64_t>(reply, "ExpPoint")),
      m_HitPoint(IfTold<int>(reply, "HitPoint"))
{
    for (size_t i = 0; i < m_Plus.size(); ++i)
        m_Plus[i] = IfTold<int>(reply, GAINED_STATS[i].first);
}

void HeroUnitData::UpdateStat::ApplyTo(HeroUnitData& hero) const
{
    hero.m_Level = m_Level.value_or(hero.m_Level);
    hero.m_ExpPoint = m_ExpPoint.value_or(hero.m_ExpPoint);
    hero.m_HitPoint = m_HitPoint.value_or(hero.m_HitPoint);
    for (size_t i = 0; i < m_Plus.size(); ++i)
        if (m_Plus[i])
            hero.*GAINED_STATS[i].second = *m_Plus[i];
}

void HeroUnitData::UpdateStat::UpdateStatData(TerritoryHeroData& heroData) const
{
    ApplyTo(heroData);
    if (const Ptr<TerritoryData> holding = CurrTerritory())
    {
        holding->HeroDataUpdatedCallBack.Raise();
        holding->HeroStatResetCallBack.Raise(heroData.m_HiredID);
    }
}

HeroUnitData::HeroUnitData() = default;
HeroUnitData::HeroUnitData(const HeroUnitData&) = default;
HeroUnitData::~HeroUnitData() = default;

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

Ptr<HeroRegionData> HeroUnitData::RegionData() const
{
    return DM::Inst().GetHeroRegionData(m_RegionType);
}

std::string HeroUnitData::RegionName() const
{
    const Ptr<HeroRegionData> region = RegionData();
    return region ? region->Name() : "";
}

std::string HeroUnitData::RegionIconSpriteName() const
{
    const Ptr<HeroRegionData> region = RegionData();
    return region ? region->m_IconSpriteName : "";
}

Ptr<QuestData> HeroUnitData::EvolveQuestData() const
{
    return m_EvolveQuestID == -1 ? nullptr : DM::Inst().GetQuestData(m_EvolveQuestID);
}

int HeroUnitData::CompareTo(const HeroUnitData& other) const
{
    // Higher grades, new heroes and higher levels come first, so `other` and `this` are swapped for these three.
    return Compare(std::tuple(other.m_Grade, other.IsNewHero(), m_ID, other.m_Level),
                   std::tuple(m_Grade, IsNewHero(), other.m_ID, m_Level));
}

bool HeroUnitData::Equals(const HeroUnitData& other) const
{
    return std::tie(m_ID, m_Level, m_ExpPoint, m_HitPoint) ==
           std::tie(other.m_ID, other.m_Level, other.m_ExpPoint, other.m_HitPoint);
}

// ---- Experience and levels

int64_t HeroUnitData::ExpPointMaxWithLevel(int64_t level) const
{
    return ToLong(std::floor(double(m_ExpPointBasic) * std::pow(1 + double(m_ExpIncRate), double(level - 1))));
}

int64_t HeroUnitData::ExpPointTotalMax(int64_t level) const
{
    int64_t total = 0;
    for (int64_t each = 1; each <= level && total < INT64_MAX; ++each)
        total = SaturatedSum(total, ExpPointMaxWithLevel(each));
    return total;
}

int HeroUnitData::NextLevelAppendExp(int baseLevel, int64_t baseExp, int64_t appendExp) const
{
    return std::min(NextInfoAppendExp(baseLevel, baseExp, appendExp).level, Tuning().m_HeroMaxLevel);
}

HeroUnitData::ExpProgress HeroUnitData::NextInfoAppendExp(int beforeLevel, int64_t beforExp, int64_t appendExp) const
{
    const int maxLevel = Tuning().m_HeroMaxLevel;
    ExpProgress next{beforeLevel, beforExp + appendExp, ExpPointMaxWithLevel(beforeLevel)};
    while (next.level < maxLevel && next.expPoint >= next.expPointMax)
    {
        next.expPoint -= next.expPointMax;
        next.expPointMax = ExpPointMaxWithLevel(++next.level);
    }
    if (next.expPointMax != 0)
        next.slideValue = float(next.expPoint) / float(next.expPointMax);
    return next;
}

int64_t HeroUnitData::DecreaseExp(int nextLevel, int64_t nextExp) const
{
    int64_t loss = m_ExpPoint - nextExp;
    for (int level = nextLevel; level < m_Level; ++level)
        loss += ExpPointMaxWithLevel(level);
    return loss;
}

// ---- Basic skills and properties (talents)

HeroUnitData::BasicSkills HeroUnitData::GetBasicSkillDataList(bool opened) const
{
    return OpenedBetween(m_BasicSkillDataDict, INT64_MIN, opened ? m_Level : INT_MAX);
}

int HeroUnitData::GetBasicSkillDataCount(bool opened) const
{
    return int(GetBasicSkillDataList(opened).size());
}

Ptr<Skill> HeroUnitData::GetBasicSkillDataByID(int skillID, bool opened) const
{
    return FirstWith(GetBasicSkillDataList(opened), &Skill::m_SkillID, skillID);
}

Ptr<Skill> HeroUnitData::GetBasicSkillDataBySlot(int slotID, bool opened) const
{
    return FirstWith(GetBasicSkillDataList(opened), &Skill::m_SlotID, slotID);
}

Ptr<Skill> HeroUnitData::GetBasicSkillDataByLevel(int level) const
{
    return FirstWith(m_BasicSkillDataDict.Values(), &Skill::m_HeroLevel, level);
}

HeroUnitData::BasicSkills HeroUnitData::GetBasicSkillDataByLevelList(int startLevel, int endLevel) const
{
    return OpenedBetween(m_BasicSkillDataDict, startLevel, endLevel);
}

HeroUnitData::BasicSkills HeroUnitData::GetBasicPropertyDataList(bool opened) const
{
    return OpenedBetween(m_BasicPropertyDataDict, INT64_MIN, opened ? m_Level : INT_MAX);
}

HeroUnitData::BasicSkills HeroUnitData::GetLockedBasicPropertyDataList() const
{
    return OpenedBetween(m_BasicPropertyDataDict, m_Level, INT_MAX);
}

int HeroUnitData::GetBasicPropertyDataCount(bool opened) const
{
    return int(GetBasicPropertyDataList(opened).size());
}

Ptr<Skill> HeroUnitData::GetBasicPropertyDataBySlot(int slotID, bool opened) const
{
    return FirstWith(GetBasicPropertyDataList(opened), &Skill::m_SlotID, slotID);
}

Ptr<Skill> HeroUnitData::GetBasicPropertyDataByLevel(int level) const
{
    return FirstWith(m_BasicPropertyDataDict.Values(), &Skill::m_HeroLevel, level);
}

HeroUnitData::BasicSkills HeroUnitData::GetBasicPropertyDataByLevelList(int startLevel, int endLevel) const
{
    return OpenedBetween(m_BasicPropertyDataDict, startLevel, endLevel);
}

// ---- Formations that the hero can lead

std::vector<GLEnum::HeroFormation> HeroUnitData::FormationOrder()
{
    using enum GLEnum::HeroFormation;
    return {Wedge, Lure, Cross, Wing, Mallet, Sniper, Quick, Guard, Delivery, NoFormation};
}

OrderedMap<GLEnum::HeroFormation, bool> HeroUnitData::FormationDict() const
{
    OrderedMap<GLEnum::HeroFormation, bool> usable;
    for (int formation = 0; formation < int(GLEnum::HeroFormation::Count); ++formation)
        usable.Set(GLEnum::HeroFormation(formation), HasBit(m_Formation, formation));
    return usable;
}

// ---- Equipment slots and their item types

bool HeroUnitData::CanEquipItem(int slotID, GLEnum::ItemType type) const
{
    return std::ranges::count(GetEquipItemTypeList(slotID), type) > 0;
}

bool HeroUnitData::CanEquipItemInAllSlot(GLEnum::ItemType type) const
{
    return std::ranges::any_of(EquipSlotList(), [&](int slotID) { return CanEquipItem(slotID, type); });
}
