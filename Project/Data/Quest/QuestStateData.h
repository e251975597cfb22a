#pragma once
// Which of the player's quests were new, taken or waiting with a reward at some moment. Held against a later one, it
// tells whether a quest list deserves its "new" mark.

#include "Engine/Data/JsonRecord.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/GLEnum/Quests.h"

struct QuestStateData
{
    // The types of quest that a tab of the quest list holds.
    static std::vector<GLEnum::QuestType> GetQuestType(GLEnum::QuestListType listType);

    // Quests in any other state are left out.
    void Add(int64_t orderedID, GLEnum::QuestProgressType progress);

    // Whether a quest has come into a state that it was not in; taken quests count only with `checkOrder`.
    bool IsNewData(const QuestStateData& newData, bool checkOrder) const;
    bool IsEmpty(bool checkOrder) const { return !QuestStateData().IsNewData(*this, checkOrder); }
    // In whatever order.
    bool IsEqual(const QuestStateData& other) const;

    std::vector<int64_t> m_NewQuestSet;
    std::vector<int64_t> m_OrderedQuestSet;
    std::vector<int64_t> m_RewardQuestSet;
    JSON_FIELDS(m_NewQuestSet, m_OrderedQuestSet, m_RewardQuestSet)
};
