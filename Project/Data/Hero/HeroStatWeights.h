#pragma once
// How much each of a hero's eight stats adds to a value such as the attack.

#include <array>

class TableRow;

// Strength, intelligence, dexterity, condition, charm, luck, leadership, statesmanship.
using HeroStats = std::array<int, 8>;

struct HeroStatWeights
{
    HeroStatWeights() = default;
    explicit HeroStatWeights(const TableRow& row);

    // Calculates in single precision, as the server does.
    float WeightedSum(const HeroStats& stats) const;

    float m_StrengthCoef = 0;
    float m_IntelligenceCoef = 0;
    float m_DexterityCoef = 0;
    float m_ConditionCoef = 0;
    float m_CharmCoef = 0;
    float m_LuckCoef = 0;
    float m_LeadershipCoef = 0;
    float m_StatesmanshipCoef = 0;
};
