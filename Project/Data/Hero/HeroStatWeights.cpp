#include "Project/Data/Hero/HeroStatWeights.h"

#include "Project/Data/Common/TableRow.h"

HeroStatWeights::HeroStatWeights(const TableRow& row)
{
    READ_FIELDS(row, m_StrengthCoef, m_IntelligenceCoef, m_DexterityCoef, m_ConditionCoef, m_CharmCoef, m_LuckCoef,
                m_LeadershipCoef, m_StatesmanshipCoef);
}

float HeroStatWeights::WeightedSum(const HeroStats& stats) const
{
    const float weights[] = {m_StrengthCoef, m_IntelligenceCoef, m_DexterityCoef,  m_ConditionCoef,
                             m_CharmCoef,    m_LuckCoef,         m_LeadershipCoef, m_StatesmanshipCoef};
    float sum = 0;
    for (size_t i = 0; i < stats.size(); ++i)
        sum += weights[i] * static_cast<float>(stats[i]);
    return sum;
}
