#pragma once
// Reads the marches of a reply. Its lists of IDs say which marches remain; its lists of objects bring those that are
// new or have changed. When a reader throws, the model or the march is as it was.

class Json;
struct ActionData;
struct KingdomActionData;

namespace ActionDataSerializer
{
// Whether the reply has any of the lists. Reading one that has none leaves no march.
bool HasMarches(const Json& reply);
// Also lets the marches ask again after a failed check.
void DoJsonDeserialize(KingdomActionData& marches, const Json& reply);
void DoJsonDeserializeActionData(ActionData& march, const Json& data, bool isEnemyData);
} // namespace ActionDataSerializer
