#pragma once
// A quest that the server has given to the player. When its time runs out, `m_ProgressType` doesn't change.

#include "Project/Data/Quest/GivenMission.h"
#include "Project/Data/Quest/QuestData.h"

struct UserQuestData : GivenMission
{
    UserQuestData() = default;
    UserQuestData(int64_t orderedID, const Json& record);
    // Reads a quest of a shrine. Converts its progress from a ShrineQuestProgressType to a QuestProgressType.
    static UserQuestData OfShrine(int64_t orderedID, const Json& record);
    // Reads a newly started quest from the reply. Null if the reply has no quest.
    static Ptr<UserQuestData> StartedBy(const Json& reply);
    // Whether the reply contains a quest. It may contain none if the server has refused the request.
    static bool IsCarriedBy(const Json& reply);

    int GetConditionCount(int conditionID) const { return m_ConditionCountDict.Get(conditionID); }

    bool IsNew() const { return m_ProgressType == GLEnum::QuestProgressType::New; }
    bool IsOrdered() const { return m_ProgressType == GLEnum::QuestProgressType::Ordered && IsQuestProgressive(); }
    bool IsReward() const { return m_ProgressType == GLEnum::QuestProgressType::Reward && IsQuestProgressive(); }
    bool IsFinish() const { return m_ProgressType == GLEnum::QuestProgressType::Finish; }
    bool IsAbandon() const { return m_ProgressType == GLEnum::QuestProgressType::Abandon; }
    // Whether the quest was abandoned, or was accepted and has run out of time.
    bool IsInvalid() const { return IsAbandon() || (!IsNew() && !IsQuestProgressive()); }

    // Sorts the main story first, then by progress, and then by type. Quests with a reward to collect come before new
    // ones.
    int CompareTo(const UserQuestData& other) const;
    bool Equals(const UserQuestData& other) const;
    size_t GetHashCode() const { return size_t(m_MissionID) ^ size_t(m_ProgressType); }

    GLEnum::QuestProgressType m_ProgressType{};
    OrderedMap<int, int> m_ConditionCountDict;
};
