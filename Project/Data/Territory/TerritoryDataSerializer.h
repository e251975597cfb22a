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
// In the place of all that the holding has; its subscribers stay. When this throws, nothing has changed.
void DoJsonDeserialize(TerritoryData& holding, const Json& object);

// The caravans have just been read: they are asked for again when they have aged.
void NoteFreshTrade();

// Each of these reads its part whole, and then puts it in the place of the holding's. An entry about a technology, a
// unit to drill or a hero that the tables don't know is passed over. Only the explorations raise their event.
void JsonDeserializeArmUnitData(const Json& reply, TerritoryData& holding);
void JsonDeserializeArmUnitInjuredData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTotalArmUnitData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTradeData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroHealingData(const Json& reply, TerritoryData& holding);
void JsonDeserializeItemUsingData(const Json& reply, TerritoryData& holding);
void JsonDeserializeItemHideData(const Json& reply, TerritoryData& holding);
void JsonDeserializeReportData(const Json& reply, TerritoryData& holding);
void JsonDeserializeReportUpdateTimeData(const Json& reply, TerritoryData& holding);

// These are in TerritoryDataSerializer.Heroes.cpp. The heroes come after the gained items, which they wear and carry.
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
// From a list of another name; the summary gains each base.
void JsonDeserializeArmyBaseHeroData(const Json& reply, TerritoryData& holding, TerritorySimpleData& summary);

// A hero with his growth and skills, but without units or items. None when the table doesn't know him.
Ptr<TerritoryHeroData> JsonDeserializeHiredHero(const Json& row, int heroID, int64_t userID);
// These two don't look for the gained items.
void JsonDeserializeTerritoryHeroEquipItemData(const Json& reply, TerritoryHeroData& hero);
void JsonDeserializeTerritoryHeroInvenItemData(const Json& reply, TerritoryHeroData& hero);
} // namespace TerritoryDataSerializer
