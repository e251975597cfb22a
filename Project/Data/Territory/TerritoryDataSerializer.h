#pragma once
// Reads a holding as the server sends it. A value of the wrong kind throws JsonError.

#include "Engine/Core/Ptr.h"

class Json;
class TerritoryData;
struct TerritoryHeroData;
struct TerritorySimpleData;

namespace TerritoryDataSerializer
{
Ptr<TerritoryData> DoJsonDeserialize(const Json& object);
Ptr<TerritoryData> DoJsonArmyBaseDeserialize(const Json& object);
// Replaces all data of this holding, but not the handlers of its events. If this throws, nothing has changed.
void DoJsonDeserialize(TerritoryData& holding, const Json& object);

// Call this when the caravans have just been read. It schedules the next request for them.
void NoteFreshTrade();

// Each of these functions reads its part of the reply completely before it changes the holding. Only
// `JsonDeserializeShrineExplorationData` raises an event.
void JsonDeserializeArmUnitData(const Json& reply, TerritoryData& holding);
void JsonDeserializeArmUnitInjuredData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTotalArmUnitData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTradeData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroHealingData(const Json& reply, TerritoryData& holding);
void JsonDeserializeItemUsingData(const Json& reply, TerritoryData& holding);
void JsonDeserializeItemHideData(const Json& reply, TerritoryData& holding);
void JsonDeserializeReportData(const Json& reply, TerritoryData& holding);
void JsonDeserializeReportUpdateTimeData(const Json& reply, TerritoryData& holding);

// These are in TerritoryDataSerializer.Heroes.cpp. The gained items must be read before the heroes, who wear and carry
// them.
void JsonDeserializeGainedItemData(const Json& reply, TerritoryData& holding);
void JsonDeserializeStorageItemData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTerritoryHeroData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTerritoryHeroCorpsData(const Json& reply, TerritoryData& holding);
void JsonDeserializeDispatchHeroData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroShrineExpData(const Json& reply, TerritoryData& holding);
void JsonDeserializeShrineExplorationData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroSkillNotifyData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroPatrolData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTrainingHeroData(const Json& reply, TerritoryData& holding);
void JsonDeserializeArmyBaseHeroData(const Json& reply, TerritoryData& holding);
// Reads the list "HeroArmyBaseList" instead of "ArmyBaseHeroInfoList". Also adds each army base to the summary.
void JsonDeserializeArmyBaseHeroData(const Json& reply, TerritoryData& holding, TerritorySimpleData& summary);

// Reads a hero with stats and skills, but without units or items. Null if the code table doesn't contain the hero.
Ptr<TerritoryHeroData> JsonDeserializeHiredHero(const Json& row, int heroID, int64_t userID);
// These two don't set `m_ItemGainedData` of the items.
void JsonDeserializeTerritoryHeroEquipItemData(const Json& reply, TerritoryHeroData& hero);
void JsonDeserializeTerritoryHeroInvenItemData(const Json& reply, TerritoryHeroData& hero);
} // namespace TerritoryDataSerializer
