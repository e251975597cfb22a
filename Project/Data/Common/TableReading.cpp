#include "Project/Data/Common/TableReading.h"

std::vector<int> ReadDistinct(const TableRow& row, std::string_view list, std::string_view who)
{
    OrderedMap<int, bool> seen;
    for (const int number : row.Ints(list))
        seen.Add(number, true, who);
    return seen.Keys();
}

BuildingLevels ReadBuildingLevels(const TableRow& row, std::string_view list, std::string_view who)
{
    BuildingLevels levels;
    for (const TableRow& entry : row.List(list))
        levels.Add(entry.Enum<GLEnum::BuildingType>("ReqBuildingType"), entry.Int("ReqBuildingLevel"), who);
    return levels;
}

TechLevels ReadTechLevels(const TableRow& row, std::string_view list, const std::string& stem, std::string_view who)
{
    TechLevels levels;
    for (const TableRow& entry : row.List(list))
        levels.Add(entry.Int(stem + "Type"), entry.Int(stem + "Level"), who);
    return levels;
}

BuffEffects ReadBuffEffects(const TableRow& row, std::string_view list, std::string_view who)
{
    BuffEffects effects;
    for (const TableRow& entry : row.List(list))
        effects.Add(entry.Enum<GLEnum::BuffEffectType>("EffectType"), entry.Double("EffectValue"), who);
    return effects;
}
