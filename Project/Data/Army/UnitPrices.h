#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Project/Data/GLEnum.h"

class TerritoryData;
struct ArmUnitData;

// A price: the amount of each resource, in display order. A resource that isn't needed has no entry.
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
    // The price of `count` units for a player who has none yet. `first` is the price of the first unit.
    double Sum(int64_t first, int64_t count) const;
    // `m_Counted` plus the number of new units that the payer can afford with `stock`, the payer's amount of one
    // resource. `first` is the first unit's price in that resource.
    double PayableCount(int64_t first, int64_t stock) const;

    const TerritoryData& m_Payer;
    UnitPrice m_First;
    double m_Rise;
    // The number of units that the price counts as the player's. Buffs can make it differ from the real number.
    int64_t m_Counted;
};

UnitPrice HealingPrice(const ArmUnitData& unit);
