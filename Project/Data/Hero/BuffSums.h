#pragma once
// The sums of many buffs, one sum for each type of buff effect. They are computed in one pass, which is faster than one
// pass for each type.

#include "Project/Data/Common/Record.h"

#include <array>

class BuffSums
{
public:
    // Rounds the value of each effect to three decimals, multiplies it by `times`, and adds the product.
    void Add(const BuffEffects& effects, int times = 1);
    // Adds the value without rounding.
    void Add(GLEnum::BuffEffectType type, double value)
    {
        if (IsKnown(type))
            m_Sums[size_t(type)] += value;
    }
    void Add(const BuffSums& other);

    double operator[](GLEnum::BuffEffectType type) const { return IsKnown(type) ? m_Sums[size_t(type)] : 0; }

private:
    static constexpr size_t KINDS = size_t(GLEnum::BuffEffectType::MaxTradeTaxRate) + 1;
    static bool IsKnown(GLEnum::BuffEffectType type) { return size_t(type) < KINDS; }

    std::array<double, KINDS> m_Sums{};
};
