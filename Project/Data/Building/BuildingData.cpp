/*
 * Holds the definition of a type of building, read from one table row, and works out what a hero
 * deployed there contributes. The hero's stats are weighted, summed and divided by the building's
 * coefficient, and `BuildBuff` turns that value into text. Separately, `HelpingSkills` picks the
 * hero's skills that apply to this building, and `BuildHeroSkillDescList` describes them. The
 * methods only read the definition, so their results depend on the hero passed in and on the
 * current texts.
 */
#include "Project/Data/Building/BuildingData.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/TableReading.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"

BuildingData::LevelData::LevelData(const TableRow& row)
{
    READ_FIELDS(row, m_Level, m_ReqGold, m_ReqFood, m_ReqWood, m_ReqIron, m_ReqWater, m_ReqFire, m_ReqLight, m_ReqWind,
                m_ReqEarth, m_ReqTime, m_Prosperity, m_ReqProsperity, m_BuffInfoFmID);
    m_ReqBuildingDict = ReadBuildingLevels(row, "ReqBuildingList", "BuildingData.LevelData::AddReqBuildingData");
    m_ReqTechDict = ReadTechLevels(row, "ReqTechList", "ReqTech", "BuildingData.LevelData::AddReqTechData");
    m_EffectDict = ReadBuffEffects(row, "EffectList", "BuildingData.LevelData::AddEffectData");
}

// The base class reads its part from the same row. The levels are stored under their own
// `m_Level`, so their order in the row doesn't decide which one is level 1.
BuildingData::BuildingData(const TableRow& row) : HeroStatWeights(row)
{
    READ_FIELDS(row, m_BuildingType, m_LandType, m_MaxLevel, m_NameFmID, m_TipFmID, m_DescriptionFmID, m_StatEffectType,
                m_StatDivCoef, m_StatEffectDescFmID);
    // Only 1 turns the flag on.
    m_StatEffectPercentFlag = row.Int("StatEffectPercentFlag") == 1;
    m_LevelDataDict = ReadStore<LevelData>(row, "LevelDataList", &LevelData::m_Level, "BuildingData::AddLevelData");
}

// A dummy building takes its name from a button caption, and its `m_NameFmID` isn't used.
std::string BuildingData::Name() const
{
    if (IsDummy())
        return LocalStringMgr().GetButtonString(Caption::PatrolBuilding);
    return FormatText(m_NameFmID);
}

// More than one level is enough. A building with a single level must also take time to build: with
// a maximum level of 1, a time of 60 gives true, while a time of 0 or a missing first level gives
// false.
bool BuildingData::IsBuildable() const
{
    const Ptr<LevelData> first = GetLevelData(1);
    return m_MaxLevel > 1 || (first && first->m_ReqTime > 0);
}

// The building type only breaks ties of `CompareStanding`.
int BuildingData::CompareTo(const BuildingData& other) const
{
    const int order = CompareStanding(*this, other);
    return order != 0 ? order : Compare(m_BuildingType, other.m_BuildingType);
}

// The land type counts here but not in the tie-break of `CompareTo`, so a result of 0 there
// doesn't imply equality.
bool BuildingData::Equals(const BuildingData& other) const
{
    return m_BuildingType == other.m_BuildingType && m_LandType == other.m_LandType;
}

// A coefficient of 0 means that heroes have no effect here, and the check also prevents a division
// by zero. Otherwise the result is rounded to three decimals: a weighted sum of 100 and a
// coefficient of 3 give 33.333.
double BuildingData::GetBuildDeployEffectValue(const HeroUnitData& hero) const
{
    return m_StatDivCoef == 0 ? 0 : RoundEven(WeightedSum(hero.Stats()) / m_StatDivCoef, 3);
}

// Gives 0 for an effect that this building doesn't have, so callers needn't compare the types
// first.
double BuildingData::GetBuildDeployEffectValue(GLEnum::BuffEffectType type, const HeroUnitData& hero) const
{
    return type == m_StatEffectType ? GetBuildDeployEffectValue(hero) : 0;
}

std::string BuildingData::BuildBuff(const HeroUnitData& hero) const
{
    using enum Message;
    constexpr int64_t MAX_COUNT = 999'999'999;

    const std::string description = FormatText(m_StatEffectDescFmID);
    // Without a description there is nothing to attach a figure to, so the whole text is empty.
    if (description.empty())
        return "";
    const double value = GetBuildDeployEffectValue(hero);
    // The percent flag is tested first, so even a percentage of 100 or more doesn't become a
    // count. Other values from 100 up are shown as whole counts, and smaller ones with at most two
    // decimals, such as 12.5.
    const std::string figure = m_StatEffectPercentFlag ? StringUtil::GetPercentString(value, 0, false, false)
                               : value >= 100          ? StringUtil::GetCountString(MAX_COUNT, ToLong(value))
                                                       : Format("{0:##,#0.##}", value);
    const LocalStringManager& texts = LocalStringMgr();
    return texts.GetMessageString(
        DeployBuffFormat, description,
        texts.GetMessageString(value > 0 ? ItemEffectPlusFormat : ItemEffectMinusFormat, figure));
}

std::vector<Ptr<HeroSkillData>> BuildingData::HelpingSkills(const TerritoryHeroData& hero) const
{
    std::vector<Ptr<HeroSkillData>> skills;
    for (const auto& learned : hero.GetLearnedSkillPropertyDataList(true))
    {
        const Ptr<HeroSkillData> skill = learned->HeroSkillData();
        // A skill must be of the domestic building type and name this very building. The null
        // check comes first because a learned entry may have no skill data.
        if (skill && skill->m_SkillType == GLEnum::HeroSkillType::HeroBuildingDomesticBuff &&
            skill->m_DeployBuildingType == m_BuildingType)
            skills.push_back(skill);
    }
    return skills;
}

// A null `hero` means that nobody is deployed and gives an empty list. `HelpingSkills` has already
// dropped null skills, so each one can be dereferenced.
std::vector<std::string> BuildingData::BuildHeroSkillDescList(const TerritoryHeroData* hero) const
{
    std::vector<std::string> descriptions;
    if (hero)
        for (const Ptr<HeroSkillData>& skill : HelpingSkills(*hero))
            descriptions.push_back(skill->Description());
    return descriptions;
}
