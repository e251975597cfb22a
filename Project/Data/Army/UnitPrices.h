#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Project/Data/GLEnum.h"

class TerritoryData;
struct ArmUnitData;

// Only the resources that a unit costs, in the order in which they are shown.
using UnitPrice = OrderedMap<GLEnum::ReqResourceType, int64_t>;

// Every unit of a kind that the player has makes the next one dearer. `payer` has the stocks and knows the totals;
// `barracks` is where they are drilled: the same holding, or the village of mercenaries.
class DrillPrice
{
public:
    DrillPrice(const ArmUnitData& unit, const TerritoryData& payer, const TerritoryData& barracks);

    UnitPrice Of(int64_t count) const;
    // By how much that is above the plain price: 0.1 is a tenth.
    double Tax(int64_t count) const;
    // What the stocks pay for.
    int64_t MaxCount() const;

private:
    // Of the first so many units.
    double Sum(int64_t first, int64_t count) const;
    double PayableCount(int64_t first, int64_t stock) const;

    const TerritoryData& m_Payer;
    UnitPrice m_First;
    double m_Rise;
    int64_t m_Counted;
};

// Of one wounded unit.
UnitPrice HealingPrice(const ArmUnitData& unit);
