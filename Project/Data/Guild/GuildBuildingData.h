#pragma once
// A kind of guild building, with its levels.

#include "Project/Data/Common/Record.h"

struct GuildBuildingData
{
    // What the guild pays to build a level, or to use the building for a while.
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

        // Whether the value is multiplied by the number of shrines.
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
        // 0 if the level has no such effect.
        double GetEffectData(GLEnum::GuildBuffEffectType type, int shrineCount) const;
        double GetPrimaryEffectData(GLEnum::GuildBuffEffectType type, int shrineCount) const;

        int m_Level = 0;
        int m_ReqTime = 0; // seconds
        int m_ReqShrineCount = 0;
        int m_ReqContribution = 0;
        int64_t m_BuffInfoFmID = 0;
        OrderedMap<int, int> m_ReqBuildingDict; // the required level of each building type; type 0 is ignored
        Store<GLEnum::GuildBuffEffectType, EffectData> m_EffectDict;
        Store<GLEnum::GuildBuffEffectType, EffectData> m_PrimaryEffectDict; // effects only in a member's primary town
    };

    explicit GuildBuildingData(const TableRow& row);

    std::string Name() const { return FormatText(m_NameFmID); }
    std::string Description() const { return FormatText(m_DescriptionFmID); }
    Ptr<LevelData> GetLevelData(int level) const { return m_LevelDataDict.Get(level); }
    // The highest level that the table describes, which may differ from m_MaxLevel.
    int GetMaxLevel() const;
    bool HasEffecteeData(GLEnum::GuildBuffEffectType type, int unitType) const;
    // The text for an effect, or "" if the table has none. If the effect depends on the number of shrines, the text has
    // a placeholder for the effect's value.
    std::string GetEffectDesc(GLEnum::GuildBuffEffectType type, bool isPrimary = false) const;
    // Sort order: buildings that the player's guild is constructing, then those that it can construct now, then the
    // others.
    int CompareTo(const GuildBuildingData& other) const;

    int m_BuildingType = 0;
    GLEnum::GuildBuildingCategory m_BuildingCategory{};
    int m_MaxLevel = 0;
    int64_t m_NameFmID = 0;
    int64_t m_DescriptionFmID = 0;
    std::string m_ProfileSpriteName;
    Store<int, LevelData> m_LevelDataDict;
    // The format ID of the text for each effect. The inner key is 1 for effects that apply only in a member's primary
    // town, otherwise 0.
    OrderedMap<GLEnum::GuildBuffEffectType, OrderedMap<int, int64_t>> m_EffectDescDict;
    // The unit types that each effect applies to.
    OrderedMap<GLEnum::GuildBuffEffectType, std::vector<int>> m_EffecteeDict;
    Ptr<UsingData> m_UsingDataInfo;

private:
    void AddEffectDescData(const TableRow& entry);
    void AddEffecteeArmUnitData(const TableRow& entry);
};
