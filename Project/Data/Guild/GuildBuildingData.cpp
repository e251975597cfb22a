/*
 * Builds a guild building's description from table rows and answers questions about its levels,
 * effects and sort position. The constructor reads the plain columns first and then the nested
 * lists, whose rows become levels, effect texts, affected unit types and usage costs. The lookups
 * read these containers without adding to them, and an unknown key gives 0, false or an empty
 * text. Only CompareTo depends on live state, the player's current guild, so its result can change
 * while the tables stay the same.
 */
#include "Project/Data/Guild/GuildBuildingData.h"

#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"

namespace
{
// Gives the first sort key for CompareTo. A building with no construction record counts the same
// as a completed one, 1. Construction in progress gives 0 and comes first, and any other status
// gives 99 and comes last.
int BuildingStatusOrder(const Ptr<BuildingConstructData>& construction)
{
    if (!construction || construction->m_BuildingStatus == GLEnum::GuildBuildingStatus::Completed)
        return 1;
    return construction->IsBuilding() ? 0 : 99;
}
} // namespace

GuildBuildingData::UsingData::UsingData(const TableRow& row)
{
    READ_FIELDS(row, m_ReqGold, m_ReqWater, m_ReqFire, m_ReqLight, m_ReqWind, m_ReqEarth);
}

GuildBuildingData::EffectData::EffectData(const TableRow& row)
{
    READ_FIELDS(row, m_EffectType, m_EffectValue, m_ShrineCountFlag);
}

// The base class reads the costs from the same row, so a level's costs and its own columns sit
// side by side in the table.
GuildBuildingData::LevelData::LevelData(const TableRow& row) : UsingData(row)
{
    READ_FIELDS(row, m_Level, m_ReqTime, m_ReqShrineCount, m_ReqContribution, m_BuffInfoFmID);
    for (const TableRow& entry : row.List("ReqBuildingList"))
        m_ReqBuildingDict.Add(entry.Int("ReqBuildingType"), entry.Int("ReqBuildingLevel"),
                              "GuildBuildingData::LevelData::AddReqBuildingData");
    m_EffectDict = ReadStore<EffectData>(row, "EffectList", &EffectData::m_EffectType,
                                         "GuildBuildingData::LevelData::AddEffectData");
    m_PrimaryEffectDict = ReadStore<EffectData>(row, "PrimaryEffectList", &EffectData::m_EffectType,
                                                "GuildBuildingData::LevelData::AddPrimaryEffectData");
}

double GuildBuildingData::LevelData::GetEffectData(GLEnum::GuildBuffEffectType type, int shrineCount) const
{
    // For an effect value of 0.5 and 4 shrines, the result is 2 if the effect's shrine flag is 1,
    // otherwise 0.5.
    const Ptr<EffectData> effect = m_EffectDict.Get(type);
    return effect ? effect->ValueFor(shrineCount) : 0;
}

double GuildBuildingData::LevelData::GetPrimaryEffectData(GLEnum::GuildBuffEffectType type, int shrineCount) const
{
    const Ptr<EffectData> effect = m_PrimaryEffectDict.Get(type);
    return effect ? effect->ValueFor(shrineCount) : 0;
}

GuildBuildingData::GuildBuildingData(const TableRow& row)
{
    READ_FIELDS(row, m_BuildingType, m_BuildingCategory, m_MaxLevel, m_NameFmID, m_DescriptionFmID,
                m_ProfileSpriteName);
    m_LevelDataDict =
        ReadStore<LevelData>(row, "LevelDataList", &LevelData::m_Level, "GuildBuildingData::AddLevelData");
    for (const TableRow& entry : row.List("EffectDescList"))
        AddEffectDescData(entry);
    for (const TableRow& entry : row.List("EffectArmUnitList"))
        AddEffecteeArmUnitData(entry);
    // One record is kept, so if the list has several rows the last one wins. With an empty list,
    // m_UsingDataInfo stays as it was initialized.
    for (const TableRow& entry : row.List("UsingDataList"))
        m_UsingDataInfo = MakePtr<UsingData>(entry);
}

int GuildBuildingData::GetMaxLevel() const
{
    // The check for an empty store has to come first, because std::ranges::max requires at least
    // one element.
    return m_LevelDataDict.IsEmpty() ? 0 : std::ranges::max(m_LevelDataDict.Keys());
}

bool GuildBuildingData::HasEffecteeData(GLEnum::GuildBuffEffectType type, int unitType) const
{
    const std::vector<int>* units = m_EffecteeDict.Find(type);
    return units && std::ranges::count(*units, unitType) > 0;
}

std::string GuildBuildingData::GetEffectDesc(GLEnum::GuildBuffEffectType type, bool isPrimary) const
{
    const OrderedMap<int, int64_t>* texts = m_EffectDescDict.Find(type);
    // The bool converts to the key 1 or 0, which matches the PrimaryEffectFlag column that
    // AddEffectDescData stores.
    const int64_t* formatID = texts ? texts->Find(isPrimary) : nullptr;
    return formatID ? FormatText(*formatID) : "";
}

int GuildBuildingData::CompareTo(const GuildBuildingData& other) const
{
    // Without a guild there is no progress to compare, so the building type alone decides.
    const Ptr<MyGuildData>& guild = Guilds().MyGuild();
    if (!guild)
        return Compare(m_BuildingType, other.m_BuildingType);
    const auto rank = [&](const GuildBuildingData& building)
    {
        const int type = building.m_BuildingType;
        // Tuples compare from left to right, and false sorts before true, hence the negated
        // CanBuild. If types 3 and 7 can both be built and have levels 2 and 1, type 7 comes
        // first. The type comes last and breaks remaining ties.
        return std::tuple(BuildingStatusOrder(guild->GetBuildingConstructData(type)),
                          !guild->CheckCanBuildNextLevel(building).CanBuild(), guild->GetBuildingLevel(type), type);
    };
    return Compare(rank(*this), rank(other));
}

void GuildBuildingData::AddEffectDescData(const TableRow& entry)
{
    const auto type = entry.Enum<GLEnum::GuildBuffEffectType>("EffectType");
    const int primaryFlag = entry.Int("PrimaryEffectFlag");
    // The first text for an effect and flag is kept, and a repeated one is reported and dropped.
    if (m_EffectDescDict[type].Contains(primaryFlag))
        WarnRepeatedKey("GuildBuildingData::AddEffectDescData", NameOf(type));
    else
        m_EffectDescDict[type].Set(primaryFlag, entry.Long("DescriptionFmID"));
}

void GuildBuildingData::AddEffecteeArmUnitData(const TableRow& entry)
{
    const auto type = entry.Enum<GLEnum::GuildBuffEffectType>("EffectType");
    const int unit = entry.Int("EffecteeArmUnit");
    // The reference adds an empty list for a new effect type, so the first unit needs no special
    // case.
    std::vector<int>& units = m_EffecteeDict[type];
    if (std::ranges::count(units, unit) == 0)
        units.push_back(unit);
    else
        Log::Warning("GuildBuildingData::AddEffecteeArmUnitData(" + NameOf(type) + ") key - Unittype " +
                     std::to_string(unit) + " has already existed!");
}
