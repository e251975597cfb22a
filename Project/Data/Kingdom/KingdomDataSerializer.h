#pragma once
// Parses kingdoms and every kind of land from replies. A missing key gives its default; a value of the wrong type
// throws, and then the record that was passed in is unchanged.

#include "Engine/Core/Ptr.h"

class Json;
struct ArmyBaseData;
struct ArmyBaseLandData;
struct FamilyLandData;
struct KingdomData;
struct KingdomLandData;
struct NeighborLandData;
struct NeighborTaxLandData;
struct TradePromotionData;
struct TradeStatusData;

namespace KingdomDataSerializer
{
// Reads a kingdom with all its lands.
Ptr<KingdomData> DoJsonDeserialize(const Json& reply);
// Refreshes a land of the map. Its kingdom, its index, its guild's statue and its family state don't change.
void DoJsonDeserializeKingdomLandData(KingdomLandData& land, const Json& data);

// Both read one of the player's own holdings, but not the player's nickname and reputation.
Ptr<KingdomLandData> DoJsonDeserializeTerrKingdomLandData(const Json& data);
void DoJsonDeserializeTerrKingdomLandDataForUpdate(KingdomLandData& land, const Json& data);
// Reads how many units each dispatched hero has brought to this land. A hero who isn't in `data` keeps the old number.
void DoJsonDeserializeTerrKingdomLandDispatchedArmUnitData(KingdomLandData& land, const Json& data);
// These two replace the units of the land's garrison, and the lists of heroes who are on patrol or in buildings there.
void DoJsonDeserializeTerrKingdomLandArmUnitData(KingdomLandData& land, const Json& data);
void DoJsonDeserializeTerrKingdomLandDeployedAndPatrolHero(KingdomLandData& land, const Json& data);

// These five read a holding, usually another player's. `isNeighborData`: whether `data` has the values for trading.
Ptr<NeighborLandData> DoJsonDeserializeNeighborKingdomLandData(const Json& data, bool isNeighborData);
Ptr<NeighborTaxLandData> DoJsonDeserializeNeighborTaxKingdomLandData(const Json& data);
Ptr<TradePromotionData> DoJsonDeserializeTradePromotionData(const Json& data);
Ptr<TradeStatusData> DoJsonDeserializeTradeStatusData(const Json& data);
Ptr<FamilyLandData> DoJsonDeserializeFamilyData(const Json& data);

// Replaces the lands of the map with those in "ArmyBaseList".
void JsonDeserializeArmyBaseAddrLandData(const Json& reply, ArmyBaseData& armyBase);
void JsonDeserializeArmyBaseLandInfoData(const Json& data, ArmyBaseLandData& land);
// Reads the values for the whole army-base map, such as the tax rate.
void JsonDeserializeArmyBaseSub(const Json& reply, ArmyBaseData& armyBase);
} // namespace KingdomDataSerializer
