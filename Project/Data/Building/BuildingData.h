#pragma once
// A kind of building, level by level. Its weights give the effect of a hero who is deployed to it.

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
        // Both are 0 where the level has none.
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
    // Without levels: for the patrol.
    explicit BuildingData(GLEnum::BuildingType type) : m_BuildingType(type) {}

    std::string Name() const;
    std::string Tip() const { return FormatText(m_TipFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<LevelData> GetLevelData(int level) const { return m_LevelDataDict.Get(level); }
    bool IsBuildable() const;
    // The patrol is listed among the buildings, but stands on no land.
    bool IsDummy() const { return m_BuildingType == GLEnum::BuildingType::Patrol; }
    // By how they stand in the current holding, then by type.
    int CompareTo(const BuildingData& other) const;
    bool Equals(const BuildingData& other) const;
    int GetHashCode() const { return int(m_BuildingType); }

    // What the stats of this hero give when he is deployed here: the value, its line of text, and his skills that help.
    double GetBuildDeployEffectValue(const HeroUnitData& hero) const;
    double GetBuildDeployEffectValue(GLEnum::BuffEffectType type, const HeroUnitData& hero) const;
    std::string BuildBuff(const HeroUnitData& hero) const;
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
