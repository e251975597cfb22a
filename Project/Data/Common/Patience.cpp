#include "Project/Data/Common/Patience.h"

#include "Project/Global/Managers/Time/TimeManager.h"

bool Patience::MayAsk(DateTime end) const
{
    const double now = TimeManager::Elapsed();
    if (now < m_LastAnswer + SHORTEST_PAUSE)
        return false;
    const auto found = m_Answers.find(end);
    if (found == m_Answers.end())
        return true;
    const auto [first, last] = found->second;
    return now >= last + std::min((last - first) / 4, LONGEST_PAUSE);
}

void Patience::OnAnswer(DateTime end)
{
    m_LastAnswer = TimeManager::Elapsed();
    // Forget tasks that the game has stopped asking about. If it asks again, the pauses are short again.
    std::erase_if(m_Answers,
                  [this](const auto& entry) { return entry.second.last < m_LastAnswer - 2 * LONGEST_PAUSE; });
    m_Answers.try_emplace(end, m_LastAnswer, m_LastAnswer).first->second.last = m_LastAnswer;
}
