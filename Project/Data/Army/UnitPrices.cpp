#include "Project/Data/Army/UnitPrices.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"

#include <cmath>

namespace
{
// Nobody can afford this many units. The limit keeps sums of unit counts within 64 bits.
constexpr double COUNT_BOUND = 1e12;

UnitPrice PlainPrice(const ArmUnitData& unit)
{
    using enum GLEnum::ReqResourceType;
    UnitPrice price;
    for (const GLEnum::ReqResourceType type : {Gold, Food, Wood, Iron, Water, Fire, Light, Wind, Earth})
        if (unit.DrillReqRes(type) > 0)
            price.Set(type, unit.DrillReqRes(type));
    return price;
}
} // namespace

DrillPrice::DrillPrice(const ArmUnitData& unit, const TerritoryData& payer, const TerritoryData& barracks)
    : m_Payer(payer), m_First(PlainPrice(unit)), m_Rise(payer.GetArmUnitDrillResIncRateForUnit()),
      m_Counted(
          barracks.DrillTaxEffectValue(payer.GetTotalArmUnitDataCount(unit.m_UnitType), payer.GetLordHero().Get()))
{
}

double DrillPrice::Sum(int64_t first, int64_t count) const
{
    return (double(2 * first) + m_Rise * (double(count - 1) * double(first))) * double(count) * 0.5;
}

UnitPrice DrillPrice::Of(int64_t count) const
{
    UnitPrice price;
    for (const auto& [type, first] : m_First)
        price.Set(type, ToLong(std::floor(Sum(first, m_Counted + count) - Sum(first, m_Counted))));
    return price;
}

double DrillPrice::Tax(int64_t count) const
{
    if (m_First.IsEmpty() || count <= 0)
        return 0;
    const double plain = double(count) * double(m_First.Values().front());
    return (double(Of(count).Values().front()) - plain) / plain;
}

// Solves `Sum(first, N) = Sum(first, m_Counted) + stock` for N. This is a quadratic equation, and the result is its
// positive root.
double DrillPrice::PayableCount(int64_t first, int64_t stock) const
{
    const double f = double(first), r = m_Rise;
    const double worth = double(stock) + std::trunc(Sum(first, m_Counted));
    if (r <= 0)
        return double(m_Counted) + double(stock) / f;
    return (std::sqrt(r * (r * f) - 4 * r * f + 4 * f + 8 * r * worth) + r * std::sqrt(f) - 2 * std::sqrt(f)) /
           (2 * r * std::sqrt(f));
}

int64_t DrillPrice::MaxCount() const
{
    if (m_First.IsEmpty())
        return 0;
    double most = COUNT_BOUND;
    for (const auto& [type, first] : m_First)
        most = std::min(most, PayableCount(first, m_Payer.GetResCount(type)));
    return std::max<int64_t>(ToLong(most) - m_Counted, 0);
}

UnitPrice HealingPrice(const ArmUnitData& unit)
{
    UnitPrice price = PlainPrice(unit);
    for (auto& [type, cost] : price)
        cost = std::max(1, FloorToInt(Tuning().m_ArmUnitHealingResRate * float(cost)));
    return price;
}
