#include "Project/Data/Quest/QuestStateData.h"

#include <algorithm>

using namespace GLEnum;

namespace
{
bool HasUnseen(const std::vector<int64_t>& now, const std::vector<int64_t>& seen)
{
    return std::ranges::any_of(now, [&](int64_t id) { return std::ranges::count(seen, id) == 0; });
}
} // namespace

std::vector<QuestType> QuestStateData::GetQuestType(QuestListType listType)
{
    switch (listType)
    {
    case QuestListType::Main:
        return {QuestType::Main, QuestType::CondNormal, QuestType::CondSocial, QuestType::CondCheck};
    case QuestListType::Daily: return {QuestType::Daily};
    case QuestListType::Weekly: return {QuestType::Weekly};
    default: return {};
    }
}

void QuestStateData::Add(int64_t orderedID, QuestProgressType progress)
{
    if (progress == QuestProgressType::New)
        m_NewQuestSet.push_back(orderedID);
    else if (progress == QuestProgressType::Ordered)
        m_OrderedQuestSet.push_back(orderedID);
    else if (progress == QuestProgressType::Reward)
        m_RewardQuestSet.push_back(orderedID);
}

bool QuestStateData::IsNewData(const QuestStateData& newData, bool checkOrder) const
{
    return HasUnseen(newData.m_NewQuestSet, m_NewQuestSet) || HasUnseen(newData.m_RewardQuestSet, m_RewardQuestSet) ||
           (checkOrder && HasUnseen(newData.m_OrderedQuestSet, m_OrderedQuestSet));
}

bool QuestStateData::IsEqual(const QuestStateData& other) const
{
    return std::ranges::is_permutation(m_NewQuestSet, other.m_NewQuestSet) &&
           std::ranges::is_permutation(m_OrderedQuestSet, other.m_OrderedQuestSet) &&
           std::ranges::is_permutation(m_RewardQuestSet, other.m_RewardQuestSet);
}
