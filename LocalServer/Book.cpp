#include "LocalServer/Book.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/JsonRecord.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataFiles.h"

namespace LocalServer
{
namespace
{
// Reads a price from keys such as "ReqGold", where "Req" is the prefix.
Price CostOf(const Json& row, const std::string& prefix)
{
    using enum Resource;
    Price cost;
    for (const Resource resource : {Gold, Food, Wood, Iron, Water, Fire, Light, Wind, Earth})
    {
        int64_t count = 0;
        JsonField::ReadAll(row, prefix + NameOf(resource), {count});
        if (count > 0)
            cost[resource] = count;
    }
    return cost;
}

Requirements RequirementsOf(const Json& row)
{
    Requirements needs{.Prosperity = row["ReqProsperity"].AsInt()};
    for (const Json& need : row["ReqBuildingList"].Items())
        needs.Buildings[BuildingType(need["ReqBuildingType"].AsInt())] = need["ReqBuildingLevel"].AsInt();
    for (const Json& need : row["ReqTechList"].Items())
    {
        // The table of technologies has these keys without "Req".
        const std::string prefix = need.Has("TechType") ? "" : "Req";
        needs.Arts[TechnologyType(need[prefix + "TechType"].AsInt())] = need[prefix + "TechLevel"].AsInt();
    }
    needs.Buildings.erase(BuildingType::None);
    needs.Arts.erase(TechnologyType::None);
    return needs;
}

Weights WeightsOf(const Json& row)
{
    Weights weights;
    for (int stat = 0; stat < STAT_COUNT; ++stat)
        weights[stat] = row[NameOf(Stat(stat)) + "Coef"].AsFloat();
    return weights;
}

// `Complete` sets the fields of a row that `FromJson` can't read. By default, there are none.
void Complete(auto&, const Json&) {}

void Complete(LevelRow& level, const Json& row)
{
    level.Cost = CostOf(row, "Req");
    level.Requires = RequirementsOf(row);
}

void Complete(ArtRow& art, const Json& row)
{
    art.Cost = CostOf(row, "Req");
    art.Requires = RequirementsOf(row);
}

void Complete(UnitRow& unit, const Json& row)
{
    unit.Cost = CostOf(row, "DrillReq");
    unit.Requires = RequirementsOf(row);
}

void Complete(HeroRow& hero, const Json& row)
{
    for (int stat = 0; stat < STAT_COUNT; ++stat)
        hero.BasicStats[stat] = row[NameOf(Stat(stat))].AsInt();
}

void Complete(BuildingRow& building, const Json& row);

template <class Key, class Row>
void Read(std::map<Key, Row>& rows, const Json& list, const char* key)
{
    for (const Json& row : list.Items())
    {
        const auto id = Key(row[key].AsInt());
        try
        {
            Complete(rows[id] = FromJson<Row>(row), row);
        }
        catch (const JsonError& error)
        {
            throw JsonError(Format("{0} {1}: {2}", key, id, error.what()));
        }
    }
}

void Complete(BuildingRow& building, const Json& row)
{
    building.StatWeights = WeightsOf(row);
    Read(building.Levels, row["LevelDataList"], "Level");
}

struct WeeklyEventRow
{
    std::map<LocalServer::Bonus, double> Bonus;
    OPTIONAL_FIELDS(Bonus)
};

std::map<EventSeasonType, std::map<Bonus, double>> SeasonBonuses(const Json& table)
{
    std::map<int, WeeklyEventRow> events;
    Read(events, table["WeeklyEventDataList"], "WeeklyEventID");
    std::map<EventSeasonType, std::map<Bonus, double>> bonuses;
    for (const Json& week : table["WeeklyDataList"].Items())
        for (const Json& id : week["WeeklyEventIDList"].Items())
            for (const auto& [bonus, share] : events[id.AsInt()].Bonus)
                bonuses[week.GetEnum<EventSeasonType>("SeasonType")][bonus] += share;
    return bonuses;
}
} // namespace

Book::Book(CodeTables& tables)
    : manage(tables.Reply(MANAGEINFO_CODE_DATA)), rules(ReadData("Data/Rules.json")), m_Tables(tables)
{
    Read(buildings, tables.Reply(BUILDING_CODE_DATA)["BuildingDataList"], "BuildingType");
    Read(arts, tables.Reply(TECH_CODE_DATA)["TechDataList"], "TechType");
    Read(units, tables.Reply(ARMUNIT_CODE_DATA)["ArmUnitDataList"], "ArmUnitType");
    Read(shop, tables.Reply(SHOPITEM_CODE_DATA)["ShopItemDataList"], "ShopItemID");

    const Json& heroTable = tables.Reply(HEROUNIT_CODE_DATA);
    Read(heroes, heroTable["HeroUnitDataList"], "HeroID");
    Read(skills, heroTable["HeroSkillDataList"], "SkillID");
    Read(items, heroTable["HeroItemDataList"], "ItemID");
    Read(formations, heroTable["FormationDataList"], "FormationID");
    for (const Json& row : heroTable["HeroSectionDataList"].Items())
        statWeights[{ArmSectionType(row["ArmSection"].AsInt()), HeroStatCoefType(row["StatCoefType"].AsInt())}] =
            WeightsOf(row);
    for (const Json& row : heroTable["ItemEquipEffectDataList"].Items())
        enchantRates[row["EquipEffectType"].AsInt()] = row["EnchantIncRate"].AsFloat();

    seasonBonuses = SeasonBonuses(tables.Reply(EVENT_CODE_DATA));
    ReadJsonInto(manage["PrimaryTerrEffectList"], primaryEffects);
    for (const Json& row : tables.Reply(VIPINFO_CODE_DATA)["VIPDataList"].Items())
    {
        auto& effects = vipLevels[row["VIPPoint"].AsLong()];
        for (const Json& effect : row["EffectList"].Items())
            effects[VIPBuffEffectType(effect["EffectType"].AsInt())] = effect["EffectValue"].AsDouble();
    }
}

Book::~Book() = default;
} // namespace LocalServer
