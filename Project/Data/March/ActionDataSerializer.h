#pragma once
// Reads the marches of a reply. Its lists of IDs say which marches remain; its lists of objects bring those that are
// new or have changed.

#include "Engine/Core/Ptr.h"

#include <cstdint>
#include <vector>

class Json;
struct ActionData;
struct KingdomActionData;

// The marches of a reply, read aside.
class MarchLists
{
public:
    // Whether the reply has any of the lists. One that has none leaves no march.
    static bool AreIn(const Json& reply);

    explicit MarchLists(const Json& reply);
    void ApplyTo(KingdomActionData& marches) const;

private:
    std::vector<int64_t> m_ActionIDs;
    std::vector<int64_t> m_EnemyIDs;
    std::vector<Ptr<ActionData>> m_Actions;
    std::vector<Ptr<ActionData>> m_Enemies;
};

// When these throw, the model or the march is as it was.
namespace ActionDataSerializer
{
// Also lets the marches ask again after a failed check.
void DoJsonDeserialize(KingdomActionData& marches, const Json& reply);
void DoJsonDeserializeActionData(ActionData& march, const Json& data, bool isEnemyData);
} // namespace ActionDataSerializer
