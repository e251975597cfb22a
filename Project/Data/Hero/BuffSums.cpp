#include "Project/Data/Hero/BuffSums.h"

#include "Engine/Core/Numbers.h"

void BuffSums::Add(const BuffEffects& effects, int times)
{
    for (const auto& [type, value] : effects)
        Add(type, RoundEven(value, 3) * times);
}

void BuffSums::Add(const BuffSums& other)
{
    for (size_t kind = 0; kind < KINDS; ++kind)
        m_Sums[kind] += other.m_Sums[kind];
}
