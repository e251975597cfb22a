#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Project/Data/GLEnum.h"

class TerritoryData;
struct ArmUnitData;

// A price: the amount of each resource. A resource that isn't needed has no entry.
using UnitPrice = OrderedMap<GLEnum::ReqResourceType, int64_t>;

// The price of drilling units of one type. The more units of this type the player has, the more each new one costs.
// `payer` is the holding that pays. `barracks` is the holding that drills the units: the same one, or the mercenaries'
// village.
class DrillPrice
{
public:
    DrillPrice(const ArmUnitData& unit, const TerritoryData& payer, const TerritoryData& barracks);

    UnitPrice Of(int64_t count) const;
    // How much `Of(count)` is above the base price: 0.1 is 10%.
    double Tax(int64_t count) const;
    // How many units the payer can afford.
    int64_t MaxCount() const;

private:
    // The price of the first `count` units, if the very first one costs `first`.
    double Sum(int64_t first, int64_t count) const;
    // How many units the player can have in all: the `m_Counted` existing ones, and those that the stock pays for.
    double PayableCount(int64_t first, int64_t stock) const;

    const TerritoryData& m_Payer;
    UnitPrice m_First;
    double m_Rise;
    int64_t m_Counted;
};

UnitPrice HealingPrice(const ArmUnitData& unit);
