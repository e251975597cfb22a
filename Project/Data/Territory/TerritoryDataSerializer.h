#pragma once
// Reads a holding as the server sends it. A value of the wrong kind throws JsonError.

#include "Engine/Core/Ptr.h"

class Json;
class TerritoryData;

namespace TerritoryDataSerializer
{
Ptr<TerritoryData> DoJsonDeserialize(const Json& object);
Ptr<TerritoryData> DoJsonArmyBaseDeserialize(const Json& object);
// In the place of all that the holding has; its subscribers stay. When this throws, nothing has changed.
void DoJsonDeserialize(TerritoryData& holding, const Json& object);

// Each of these reads its part whole, and then puts it in the place of the holding's.
void JsonDeserializeHeroShrineExpData(const Json& reply, TerritoryData& holding);
void JsonDeserializeShrineExplorationData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroSkillNotifyData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTerritoryHeroCorpsData(const Json& reply, TerritoryData& holding);
void JsonDeserializeHeroPatrolData(const Json& reply, TerritoryData& holding);
void JsonDeserializeTrainingHeroData(const Json& reply, TerritoryData& holding);
void JsonDeserializeReportData(const Json& reply, TerritoryData& holding);
void JsonDeserializeReportUpdateTimeData(const Json& reply, TerritoryData& holding);
} // namespace TerritoryDataSerializer
