#pragma once
// The sum of each kind of effect, gathered in one walk over the sources. A hero's values need dozens of kinds, and a
// list shows dozens of heroes.

#include "Project/Data/Common/Record.h"

#include <array>

class BuffSums
{
public:
    // Each effect is rounded to three decimals, and then counts so many times.
    void Add(const BuffEffects& effects, int times = 1);
    // As it is.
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
