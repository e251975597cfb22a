#pragma once
// A snapshot of the player's quests: which of them are new, which are accepted, and which have a reward to collect. The
// comparison with a later snapshot shows whether the quests need a "new" mark.

#include "Engine/Data/JsonRecord.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/GLEnum/Quests.h"

struct QuestStateData
{
    // The types of quests that a tab of the quest list shows.
    static std::vector<GLEnum::QuestType> GetQuestType(GLEnum::QuestListType listType);

    // Adds a quest that is new, is accepted or has a reward to collect. Ignores quests in any other state.
    void Add(int64_t orderedID, GLEnum::QuestProgressType progress);

    // Whether `newData` contains a new quest, or a reward to collect, that this snapshot lacks. With `checkOrder`, a
    // newly accepted quest counts too.
    bool IsNewData(const QuestStateData& newData, bool checkOrder) const;
    bool IsEmpty(bool checkOrder) const { return !QuestStateData().IsNewData(*this, checkOrder); }
    // The order of the quests doesn't matter.
    bool IsEqual(const QuestStateData& other) const;

    std::vector<int64_t> m_NewQuestSet;
    std::vector<int64_t> m_OrderedQuestSet;
    std::vector<int64_t> m_RewardQuestSet;
    JSON_FIELDS(m_NewQuestSet, m_OrderedQuestSet, m_RewardQuestSet)
};
