#pragma once
// A kind of building, with its levels. A hero who is deployed to the building can give a buff. The `HeroStatWeights`
// tell how much each of the hero's stats adds to this buff.

#include "Project/Data/Common/Record.h"
#include "Project/Data/Hero/HeroStatWeights.h"

struct HeroSkillData;
struct HeroUnitData;
struct TerritoryHeroData;

struct BuildingData : HeroStatWeights
{
    struct LevelData
    {
        explicit LevelData(const TableRow& row);

        std::string BuffInfo() const { return FormatText(m_BuffInfoFmID); }
        // 0 if the level has no such effect.
        double GetEffectData(GLEnum::BuffEffectType type) const { return m_EffectDict.Get(type); }

        int m_Level = 0;
        int m_ReqGold = 0;
        int m_ReqFood = 0;
        int m_ReqWood = 0;
        int m_ReqIron = 0;
        int m_ReqWater = 0;
        int m_ReqFire = 0;
        int m_ReqLight = 0;
        int m_ReqWind = 0;
        int m_ReqEarth = 0;
        int m_ReqTime = 0; // seconds
        int m_Prosperity = 0;
        int m_ReqProsperity = 0;
        int64_t m_BuffInfoFmID = 0;
        BuildingLevels m_ReqBuildingDict;
        TechLevels m_ReqTechDict;
        BuffEffects m_EffectDict;
    };

    explicit BuildingData(const TableRow& row);
    // Makes a record for the patrol, which is listed like a building but has no levels.
    explicit BuildingData(GLEnum::BuildingType type) : m_BuildingType(type) {}

    std::string Name() const;
    std::string Tip() const { return FormatText(m_TipFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<LevelData> GetLevelData(int level) const { return m_LevelDataDict.Get(level); }
    bool IsBuildable() const;
    // The patrol is listed among the buildings, but stands on no land.
    bool IsDummy() const { return m_BuildingType == GLEnum::BuildingType::Patrol; }
    // Sorts by the state of the building in the current holding (see `Standing` in IHolding.h), then by type.
    int CompareTo(const BuildingData& other) const;
    bool Equals(const BuildingData& other) const;
    int GetHashCode() const { return int(m_BuildingType); }

    // The effect that this hero has when deployed to this building. The second function returns 0 if the building's
    // effect isn't of this `type`.
    double GetBuildDeployEffectValue(const HeroUnitData& hero) const;
    double GetBuildDeployEffectValue(GLEnum::BuffEffectType type, const HeroUnitData& hero) const;
    // A text that describes the effect of this hero when deployed here.
    std::string BuildBuff(const HeroUnitData& hero) const;
    // The hero's skills that take effect when the hero is deployed here, and their descriptions.
    std::vector<Ptr<HeroSkillData>> HelpingSkills(const TerritoryHeroData& hero) const;
    std::vector<std::string> BuildHeroSkillDescList(const TerritoryHeroData* hero) const;

    GLEnum::BuildingType m_BuildingType{};
    GLEnum::TerritoryLandType m_LandType{};
    int m_MaxLevel = 0;
    int64_t m_NameFmID = 0;
    int64_t m_TipFmID = 0;
    int64_t m_DescriptionFmID = 0;
    GLEnum::BuffEffectType m_StatEffectType{};
    float m_StatDivCoef = 0; // 0: a deployed hero has no effect
    int64_t m_StatEffectDescFmID = 0;
    bool m_StatEffectPercentFlag = false;
    Store<int, LevelData> m_LevelDataDict;
};
