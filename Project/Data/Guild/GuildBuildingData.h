#pragma once
// A kind of guild building, level by level.

#include "Project/Data/Common/Record.h"

struct GuildBuildingData
{
    // What the guild's stock pays for a level, or for one period of use.
    struct UsingData
    {
        explicit UsingData(const TableRow& row);

        int64_t m_ReqGold = 0;
        int64_t m_ReqWater = 0;
        int64_t m_ReqFire = 0;
        int64_t m_ReqLight = 0;
        int64_t m_ReqWind = 0;
        int64_t m_ReqEarth = 0;
    };

    struct EffectData
    {
        explicit EffectData(const TableRow& row);

        // The value counts once for each shrine.
        bool IsShrineCountFlag() const { return m_ShrineCountFlag == 1; }
        double ValueFor(int shrineCount) const { return m_EffectValue * (IsShrineCountFlag() ? shrineCount : 1); }

        GLEnum::GuildBuffEffectType m_EffectType{};
        double m_EffectValue = 0;
        int m_ShrineCountFlag = 0;
    };

    struct LevelData : UsingData
    {
        explicit LevelData(const TableRow& row);

        std::string BuffInfo() const { return FormatText(m_BuffInfoFmID); }
        std::vector<Ptr<EffectData>> GetEffectList() const { return m_EffectDict.Values(); }
        std::vector<Ptr<EffectData>> GetPrimaryEffectList() const { return m_PrimaryEffectDict.Values(); }
        // 0 when the level has no such effect.
        double GetEffectData(GLEnum::GuildBuffEffectType type, int shrineCount) const;
        double GetPrimaryEffectData(GLEnum::GuildBuffEffectType type, int shrineCount) const;

        int m_Level = 0;
        int m_ReqTime = 0; // seconds
        int m_ReqShrineCount = 0;
        int m_ReqContribution = 0;
        int64_t m_BuffInfoFmID = 0;
        OrderedMap<int, int> m_ReqBuildingDict; // levels by type; type 0 stands for none
        Store<GLEnum::GuildBuffEffectType, EffectData> m_EffectDict;
        Store<GLEnum::GuildBuffEffectType, EffectData> m_PrimaryEffectDict; // for a member's capital only
    };

    explicit GuildBuildingData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<LevelData> GetLevelData(int level) const { return m_LevelDataDict.Get(level); }
    // The highest that has its data, whatever the table states.
    int GetMaxLevel() const;
    bool HasEffecteeData(GLEnum::GuildBuffEffectType type, int unitType) const;
    // Empty when the table has none. That of an effect which counts shrines has a place for its value.
    std::string GetEffectDesc(GLEnum::GuildBuffEffectType type, bool isPrimary = false) const;
    // By what the own guild has: those under construction, those that can be built, the lower ones.
    int CompareTo(const GuildBuildingData& other) const;

    int m_BuildingType = 0;
    GLEnum::GuildBuildingCategory m_BuildingCategory{};
    int m_MaxLevel = 0;
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    Store<int, LevelData> m_LevelDataDict;
    OrderedMap<GLEnum::GuildBuffEffectType, OrderedMap<int, int64_t>> m_EffectDescDict; // format IDs by primary flag
    OrderedMap<GLEnum::GuildBuffEffectType, std::vector<int>> m_EffecteeDict;           // unit types
    Ptr<UsingData> m_UsingDataInfo;

private:
    void AddEffectDescData(const TableRow& entry);
    void AddEffecteeArmUnitData(const TableRow& entry);
};
