// Measures how long the client takes to compute the combat values that a list shows for one corps: ten heroes of a high
// level with equipment and an army, in a town with all technologies.

#include "Benchmarks/Bench.h"
#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"

using namespace GLEnum;

namespace
{
Ptr<TerritoryData> GrownTown(const Json& buildings, const Json& techs)
{
    const auto town = MakePtr<TerritoryData>();
    for (int index = 0; index < 12; ++index)
    {
        const auto land = town->m_LandDataDict.Set(TerritoryLandIndex(index), MakePtr<TerritoryLandData>());
        Edit(land)->m_BuildingData =
            DM::Inst().GetBuildingData(buildings.Items().at(index).GetEnum<BuildingType>("BuildingType"));
        Edit(land)->m_BuildingLevel = land->m_BuildingData->m_MaxLevel;
    }
    for (const Json& tech : techs.Items())
        town->SetTechnologyLevel(tech.GetInt("TechType"), tech.GetInt("MaxLevel"));
    EditUser().AddTerritoryData(town);
    EditUser().SetCurrTerritoryID(town->m_TerritoryID);
    return town;
}

// Hires a hero with all skills, and with an enchanted item in every slot.
void Hire(TerritoryData& town, HeroUnitData kind, int64_t hiredID, const Json& items)
{
    kind.m_Level = 100;
    const auto hero = MakePtr<TerritoryHeroData>(kind, town);
    hero->m_HiredID = hiredID;
    hero->SetCommanderHiredID(0);
    town.AddHeroData(hero);
    for (const int slotID : kind.EquipSlotList())
        for (const Json& row : items.Items())
            if (kind.CanEquipItem(slotID, row.GetEnum<ItemType>("ItemType")))
            {
                const int64_t id = 100 * hiredID + slotID;
                const Ptr<HeroItemData> item = DM::Inst().GetHeroItemData(row.GetInt("ItemID"));
                town.m_ItemGainedDataDict.Set(
                    id, MakePtr<ItemGainedData>(ItemGainedData{id, item->m_ItemID, 5, true, item}));
                hero->AddEquipItemData(MakePtr<TerritoryHeroData::ItemData>(id, id, slotID));
                break;
            }
}

TerritoryData::HeroList CorpsOfTen()
{
    const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    LocalServer::CodeTables server(options);
    Json tables = Json::Object();
    for (int id = server.FIRST; id <= server.LAST; ++id)
    {
        const Json table = server.Reply(id, "English");
        EditDM().Extractor().Extract(CodeTable(id - server.FIRST), table);
        tables.Merge(table);
    }
    const Edit<TerritoryData> town = GrownTown(tables["BuildingDataList"], tables["TechDataList"]);

    const auto kinds = DM::Inst().GetHeroUnitList(HeroSectionType::Temple, 1000);
    for (int hiredID = 0; hiredID <= 10; ++hiredID)
        Hire(*town, *kinds.at(hiredID), hiredID, tables["HeroItemDataList"]);
    town->m_LordHeroHiredID = 10;

    const auto corps = MakePtr<HeroCorpsData>();
    corps->m_MasterHiredID = 0;
    corps->m_FormationID = HeroFormation::Wedge;
    for (int64_t hiredID = 1;
         const int positionID : DM::Inst().GetFormationData(corps->m_FormationID)->m_PositionDataDict.Keys())
        corps->AddPositionData(positionID, hiredID++);
    town->UpdateHeroCorpsData(corps);

    // The army has one unit type of each `ArmSectionType`.
    OrderedMap<ArmSectionType, int> army;
    for (const Ptr<ArmUnitData>& unit : DM::Inst().GetArmUnitList(ArmCategoryType::Territory))
        army.Set(unit->m_ArmSectionType, unit->m_UnitType);
    for (const int unitType : army.Values())
        Edit(town->GetHeroData(0))->SetArmUnitCount(unitType, 1000);
    return town->GetHeroData(corps->CorpsHiredIDList());
}

void CorpsCombatValues(benchmark::State& state)
{
    BenchApp app;
    const TerritoryData::HeroList corps = CorpsOfTen();
    if (corps.size() != 10)
        throw std::runtime_error("the formation has no room for ten");
    for (auto _ : state)
        for (const Ptr<TerritoryHeroData>& hero : corps)
            benchmark::DoNotOptimize(hero->GetCorpsAttackPoint(true) + hero->GetCorpsArmorPoint(true) +
                                     hero->GetCorpsHitPoint(true));
}
BENCHMARK(CorpsCombatValues);
LIMIT(CorpsCombatValues, 0.2);
} // namespace
