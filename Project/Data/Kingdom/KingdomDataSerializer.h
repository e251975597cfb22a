#pragma once
// Reads kingdoms and every kind of land from replies. A missing key gives its default; a value of the wrong kind
// throws, and then the record that was handed in is as it was.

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
// A kingdom with its "LandList".
Ptr<KingdomData> DoJsonDeserialize(const Json& reply);
// Refreshes a land of the map. Its place, its statue and its family state stay.
void DoJsonDeserializeKingdomLandData(KingdomLandData& land, const Json& data);

// One of the player's own holdings; it carries neither nickname nor reputation.
Ptr<KingdomLandData> DoJsonDeserializeTerrKingdomLandData(const Json& data);
void DoJsonDeserializeTerrKingdomLandDataForUpdate(KingdomLandData& land, const Json& data);
// Adds to the units that others have sent there.
void DoJsonDeserializeTerrKingdomLandDispatchedArmUnitData(KingdomLandData& land, const Json& data);
// These two replace what the land had.
void DoJsonDeserializeTerrKingdomLandArmUnitData(KingdomLandData& land, const Json& data);
void DoJsonDeserializeTerrKingdomLandDeployedAndPatrolHero(KingdomLandData& land, const Json& data);

// Other lords' holdings. Without `isNeighborData` it is only the place where a hero stays.
Ptr<NeighborLandData> DoJsonDeserializeNeighborKingdomLandData(const Json& data, bool isNeighborData);
Ptr<NeighborTaxLandData> DoJsonDeserializeNeighborTaxKingdomLandData(const Json& data);
Ptr<TradePromotionData> DoJsonDeserializeTradePromotionData(const Json& data);
Ptr<TradeStatusData> DoJsonDeserializeTradeStatusData(const Json& data);
Ptr<FamilyLandData> DoJsonDeserializeFamilyData(const Json& data);

// Puts the lands of "ArmyBaseList" in the place of those that the map had.
void JsonDeserializeArmyBaseAddrLandData(const Json& reply, ArmyBaseData& armyBase);
void JsonDeserializeArmyBaseLandInfoData(const Json& data, ArmyBaseLandData& land);
// The capital's notice and rates.
void JsonDeserializeArmyBaseSub(const Json& reply, ArmyBaseData& armyBase);
} // namespace KingdomDataSerializer
