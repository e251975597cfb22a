// Reads the heroes of a holding: who they are, what they have, and where they are.

#include "Project/Data/Territory/TerritoryDataSerializer.h"
#include "Engine/Core/Format.h"
#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomDataSerializer.h"
#include "Project/Data/Shrine/HeroShrineExpData.h"
#include "Project/Data/Shrine/ShrineExplorationInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritorySimpleData.h"

namespace TerritoryDataSerializer
{
namespace
{
using Worn = TerritoryHeroData::ItemData;
using Carried = TerritoryHeroData::InvenData;
using Explorer = ShrineExplorationInfoData::ExploreHeroData;

std::vector<Ptr<Worn>> ReadWorn(const Json& hero)
{
    std::vector<Ptr<Worn>> items;
    for (const Json& row : hero.GetList("ItemList"))
        items.push_back(MakePtr<Worn>(row.GetLong("HeroItemID"), row.GetLong("ItemGainedID"), row.GetInt("SlotID")));
    return items;
}

std::vector<Ptr<Carried>> ReadCarried(const Json& hero)
{
    std::vector<Ptr<Carried>> items;
    for (const Json& row : hero.GetList("InvenList"))
        items.push_back(MakePtr<Carried>(row.GetLong("HeroInvenID"), row.GetLong("ItemGainedID"), row.GetInt("SlotID"),
                                         row.GetInt("ItemCount")));
    return items;
}

bool FindGained(ITerritoryHeroItemData& item, const TerritoryData& holding, std::string_view store)
{
    item.m_ItemGainedData = holding.GetItemGainedData(item.m_ItemGainedID);
    if (!item.m_ItemGainedData)
        Log::Warning(Format("JsonDeserializeTerritoryHeroData::{0} Item Gained data not exist ItemGainedID{1}", store,
                            item.m_ItemGainedID));
    return bool(item.m_ItemGainedData);
}

Ptr<TerritoryHeroData> ReadHero(const Json& row, const TerritoryData& holding)
{
    const Edit<TerritoryHeroData> hero = JsonDeserializeHiredHero(row, row.GetInt("HeroID"), row.GetLong("UserID"));
    if (!hero)
        return nullptr;
    hero->m_AllowEvolveFlag = row.GetInt("AllowEvolveFlag") > 0;
    for (const Json& units : row.GetList("ArmUnitList"))
        hero->AddArmUnitCount(units.GetInt("UnitType"), units.GetLong("UnitCount"));
    for (const Edit<Worn> item : ReadWorn(row))
        if (FindGained(*item, holding, "Equip"))
            hero->AddEquipItemData(item);
    for (const Edit<Carried> item : ReadCarried(row))
        if (FindGained(*item, holding, "Inventory"))
            hero->AddInvenItemData(item);
    return hero;
}

// The entry of a hero who is away also contains the land where the hero is.
template <class Away>
MutablePtr<Away> ReadAway(const Json& row, std::string_view hiredIDKey, const TerritoryData& holding)
{
    const auto away = MakePtr<Away>();
    away->m_HiredID = row.GetLong(hiredIDKey);
    away->m_CurrTerritoryData = holding.Link();
    away->m_LandData = KingdomDataSerializer::DoJsonDeserializeNeighborKingdomLandData(row, false);
    return away;
}

Ptr<Explorer> ReadExplorer(const Json& row, bool isPresent, int order)
{
    const auto hero = MakePtr<Explorer>();
    hero->m_HiredID = row.GetLong("HiredID");
    hero->m_HeroID = row.GetInt("HeroID");
    hero->m_Level = row.GetInt("Level");
    hero->m_UserNickName = row.GetString("UserNickName");
    hero->m_AttackPoint = isPresent ? row.GetInt("AttackPoint") : -1;
    hero->m_ArmorPoint = isPresent ? row.GetInt("ArmorPoint") : -1;
    hero->m_HitPoint = isPresent ? row.GetInt("HitPoint") : -1;
    hero->m_ParticipatedFlag = isPresent && row.GetInt("ParticipatedFlag") == 1;
    hero->m_IsExplore = isPresent;
    hero->m_OrderSeq = order;
    return hero;
}

Ptr<ShrineExplorationInfoData> ReadExploration(const Json& row)
{
    const auto party = MakePtr<ShrineExplorationInfoData>();
    party->m_ExplorationID = row.GetLong("ExplorationID");
    party->m_ExplorationStatus = row.GetEnum<GLEnum::ExplorationStatus>("ExplorationStatus");
    party->m_StartTime = GetTime(row, "StartTime");
    party->m_EndTime = GetTime(row, "EndTime");
    party->m_InviteTime = GetTime(row, "InviteTime");
    party->m_CheckTime = GetTime(row, "CheckTime");
    party->m_MasterHiredID = row.GetLong("MasterHiredID");
    party->m_HellgateBuildingLevel = row.GetInt("HellgateBuildingLevel");
    int order = 0;
    for (const Json& hero : row.GetList("HeroList"))
        party->AddExploreHeroData(ReadExplorer(hero, true, order++));
    for (const Json& hero : row.GetList("AbsenceHeroList"))
        party->AddNotExploreHeroData(ReadExplorer(hero, false, order++));
    return party;
}

void ReadStationed(const Json& reply, std::string_view list, TerritoryData& holding)
{
    Store<int64_t, ArmyBaseHeroData> stationed;
    for (const Json& row : reply.GetList(list))
    {
        const auto hero = MakePtr<ArmyBaseHeroData>();
        hero->m_HeroHiredID = row.GetLong("HeroHiredID");
        hero->m_HeroUnitData = holding.GetHeroData(hero->m_HeroHiredID);
        hero->m_TerritoryID = row.GetLong("TerritoryID");
        hero->m_WorldID = row.GetInt("WorldID");
        hero->m_WorldAddress = row.GetInt("WorldAddress");
        hero->m_KingdomID = row.GetLong("KingdomID");
        hero->m_KingdomAddress = row.GetLong("KingdomAddress");
        hero->m_LandID = row.GetInt("LandID");
        hero->m_LandType = row.GetEnum<GLEnum::KingdomLandType>("LandType");
        hero->m_ArmyBaseCapitalNameFmID = row.GetString("ArmyBaseCapitalNameFmID");
        hero->m_LandNameFmID = row.GetString("LandNameFmID");
        stationed.Add(hero->m_HeroHiredID, hero, "TerritoryData::AddArmyBaseHeroData");
    }
    holding.m_ArmyBaseHeroDataDict = std::move(stationed);
}
} // namespace

// ---- Reading heroes and their items

Ptr<TerritoryHeroData> JsonDeserializeHiredHero(const Json& row, int heroID, int64_t userID)
{
    const Ptr<HeroUnitData> kind = DM::Inst().GetHeroUnitData(heroID);
    if (!kind)
        return nullptr;
    const auto hero =
        MakePtr<TerritoryHeroData>(row.GetLong("HiredID"), userID, *kind, row.GetLong("TerritoryID"),
                                   row.GetEnum<GLEnum::HeroSectionType>("HiredSection"), GetTime(row, "HiredTime"),
                                   row.GetInt("ExpLockFlag") > 0, row.GetInt("DeleteLockFlag") > 0);
    HeroUnitData::UpdateStat(row).ApplyTo(*hero);
    for (const Json& entry : row.GetList("SkillList"))
    {
        const auto skill = MakePtr<TerritoryHeroData::LearnedSkillData>();
        skill->m_LearnedSkillID = entry.GetLong("HeroSkillID");
        skill->m_SkillID = entry.GetInt("SkillID");
        skill->m_SlotID = entry.GetInt("SlotID");
        skill->m_HeroLevel = entry.GetInt("HeroLevel");
        skill->m_LearnedTime = GetTime(entry, "SkillStartTime");
        hero->Learn(skill);
    }
    return hero;
}

void JsonDeserializeTerritoryHeroData(const Json& reply, TerritoryData& holding)
{
    TerritoryData::HeroList heroes;
    for (const Json& row : reply.GetList("HeroList"))
        if (Ptr<TerritoryHeroData> hero = ReadHero(row, holding))
            heroes.push_back(std::move(hero));
    // Keep the record of a hero who is already known, since screens may hold it. Also keep the hero's commander, which
    // the reply doesn't contain.
    for (Ptr<TerritoryHeroData>& hero : heroes)
        if (const Edit<TerritoryHeroData> known = holding.GetHeroData(hero->m_HiredID))
        {
            Edit(hero)->SetCommanderHiredID(known->CommanderHiredID());
            *known = *hero;
            hero = known;
        }
    holding.m_HeroDataDict.Clear();
    for (const Ptr<TerritoryHeroData>& hero : heroes)
        holding.AddHeroData(hero);
}

void JsonDeserializeTerritoryHeroEquipItemData(const Json& reply, TerritoryHeroData& hero)
{
    const std::vector<Ptr<Worn>> items = ReadWorn(reply);
    hero.ClearEquipItemData();
    for (const Ptr<Worn>& item : items)
        hero.AddEquipItemData(item);
}

void JsonDeserializeTerritoryHeroInvenItemData(const Json& reply, TerritoryHeroData& hero)
{
    const std::vector<Ptr<Carried>> items = ReadCarried(reply);
    hero.ClearInvenItemData();
    for (const Ptr<Carried>& item : items)
        hero.AddInvenItemData(item);
}

void JsonDeserializeGainedItemData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, ItemGainedData> items;
    for (const Json& row : reply.GetList("ItemGainedList"))
    {
        const auto item = MakePtr<ItemGainedData>();
        item->m_ItemGainedID = row.GetLong("ItemGainedID");
        item->m_ItemID = row.GetInt("ItemID");
        item->m_HeroItemData = DM::Inst().GetHeroItemData(item->m_ItemID);
        item->m_EnchantValue = row.GetInt("EnchantValue");
        // The server may not know yet that the player has looked at this item.
        item->m_ItemState = row.GetInt("ItemState") == 1 || holding.IsExistLookedItemGainedID(item->m_ItemGainedID);
        items.Add(item->m_ItemGainedID, item, "TerritoryData::AddItemGainedData");
    }
    holding.m_ItemGainedDataDict = std::move(items);
}

void JsonDeserializeStorageItemData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, ItemStorageData> items;
    for (const Json& row : reply.GetList("ItemStorageList"))
    {
        const auto item = MakePtr<ItemStorageData>(row.GetLong("ItemStorageID"), row.GetLong("ItemGainedID"),
                                                   row.GetInt("SlotID"), row.GetInt("ItemCount"));
        items.Add(item->m_ID, item, "TerritoryData::AddItemStorageData");
    }
    holding.m_ItemStorageDataDict = std::move(items);
}

void JsonDeserializeHeroSkillNotifyData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, HeroSkillNotifyData> notes;
    for (const Json& row : reply.GetList("HeroSkillNotifyList"))
    {
        const HeroSkillNotifyData note{row.GetLong("SkillNotifyID"), row.GetInt("HeroID"), row.GetInt("HeroLevel")};
        notes.Add(note.m_SkillNotifyID, MakePtr<HeroSkillNotifyData>(note), "TerritoryData::AddHeroSkillNotifyData");
    }
    holding.m_HeroSkillNotifyDataDict = std::move(notes);
}

// ---- Reading the heroes' corps and assignments

void JsonDeserializeTerritoryHeroCorpsData(const Json& reply, TerritoryData& holding)
{
    holding.m_HeroCorpsDataDict =
        ReadStore<HeroCorpsData>(reply, "HeroCorpsList", &HeroCorpsData::m_CorpsID, "TerritoryData::AddHeroCorpsData");
}

void JsonDeserializeHeroPatrolData(const Json& reply, TerritoryData& holding)
{
    const int64_t master = reply.GetLong("PatrolMasterHiredID", -1);
    const DateTime since = GetTime(reply, "PatrolMasterDeployTime");
    OrderedMap<int64_t, DateTime> members;
    for (const Json& row : reply.GetList("PatrolList"))
        members.Add(row.GetLong("HiredID"), GetTime(row, "DeployTime"), "TerritoryData::AddHeroPatrolData");
    holding.m_PatrolMasterHiredID = master;
    holding.m_PatrolMasterDeployTime = since;
    holding.m_HeroPatrolDataList = std::move(members);
}

void JsonDeserializeTrainingHeroData(const Json& reply, TerritoryData& holding)
{
    std::tie(holding.m_TrainingHiredID, holding.m_TrainingDeployTime) =
        std::tuple(reply.GetLong("TrainingHiredID", -1), GetTime(reply, "TrainingDeployTime"));
}

void JsonDeserializeDispatchHeroData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, DispatchHeroData> dispatched;
    for (const Json& row : reply.GetList("HeroDispatchList"))
    {
        const auto hero = ReadAway<DispatchHeroData>(row, "HiredID", holding);
        hero->m_DispatchID = row.GetLong("DispatchID");
        hero->m_TargetTerritoryID = row.GetLong("TargetTerritoryID");
        hero->m_DispatchTime = GetTime(row, "DispatchTime");
        hero->m_CorpsID = row.GetLong("CorpsID", -1);
        hero->m_CorpsFlagID = row.GetInt("CorpsFlagID", hero->IsCorps() ? 0 : -1);
        hero->m_CorpsMasterFlag = row.GetInt("CorpsMasterFlag") == 1;
        dispatched.Add(hero->m_DispatchID, hero, "TerritoryData::AddDispatchData");
    }
    holding.m_DispatchDataDict = std::move(dispatched);
}

void JsonDeserializeHeroShrineExpData(const Json& reply, TerritoryData& holding)
{
    Store<int64_t, HeroShrineExpData> explorers;
    for (const Json& row : reply.GetList("HeroShrineExpList"))
    {
        const auto hero = ReadAway<HeroShrineExpData>(row, "HeroHiredID", holding);
        hero->m_ExplorationID = row.GetLong("ExplorationID");
        hero->m_EndTime = GetTime(row, "EndTime");
        hero->m_ExplorationStatus = row.GetEnum<GLEnum::ExplorationStatus>("ExplorationStatus");
        explorers.Add(hero->m_ExplorationID, hero, "TerritoryData::AddHeroShrineExpData");
    }
    holding.m_HeroShrineExpDataDict = std::move(explorers);
}

void JsonDeserializeShrineExplorationData(const Json& reply, TerritoryData& holding)
{
    std::vector<Ptr<ShrineExplorationInfoData>> parties;
    for (const Json& row : reply.GetList("ShrineExplorationList"))
        parties.push_back(ReadExploration(row));
    holding.m_ShrineExplorationDataList = std::move(parties);
    holding.ShrineExplorationDataUpdateCallBack.Raise();
}

void JsonDeserializeArmyBaseHeroData(const Json& reply, TerritoryData& holding)
{
    ReadStationed(reply, "ArmyBaseHeroInfoList", holding);
}

void JsonDeserializeArmyBaseHeroData(const Json& reply, TerritoryData& holding, TerritorySimpleData& summary)
{
    ReadStationed(reply, "HeroArmyBaseList", holding);
    for (const auto& [hiredID, hero] : holding.m_ArmyBaseHeroDataDict)
    {
        const auto base = MakePtr<TerritorySimpleData::TerrInfoData>();
        base->m_TerritoryID = hero->m_TerritoryID;
        base->m_NameValue = hero->m_LandNameFmID;
        base->m_CapitalStringFmId = hero->m_ArmyBaseCapitalNameFmID;
        base->m_LandType = hero->m_LandType;
        base->m_WorldAddress = hero->m_WorldAddress;
        base->m_KingdomAddress = hero->m_KingdomAddress;
        base->m_LandID = hero->m_LandID;
        summary.AddTerrInfoData(base);
    }
}
} // namespace TerritoryDataSerializer
