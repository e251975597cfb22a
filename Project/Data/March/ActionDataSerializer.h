#pragma once
// Reads the marches in a reply. The reply lists the IDs of all marches that still exist, but it may describe only those
// that are new or have changed. If a function throws, nothing has changed.

class Json;
struct ActionData;
struct KingdomActionData;

namespace ActionDataSerializer
{
// Whether the reply has any list of marches. Reading a reply without these lists would remove all marches.
bool HasMarches(const Json& reply);
// Updates the marches. Also makes `KingdomActionData::Update` work again if a failed request has stopped it.
void DoJsonDeserialize(KingdomActionData& marches, const Json& reply);
void DoJsonDeserializeActionData(ActionData& march, const Json& data, bool isEnemyData);
} // namespace ActionDataSerializer
