#pragma once
// A quest that the server has given the player. Only replies move it on; running out of time is no state of its own.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Quest/QuestData.h"

class Json;

struct UserQuestData
{
    UserQuestData() = default;
    UserQuestData(int64_t orderedID, const Json& record);
    // From a record that numbers its progress as shrines do.
    static UserQuestData OfShrine(int64_t orderedID, const Json& record);
    // The quest that a purchase, an item or a hero has just begun; none when the reply names no quest.
    static Ptr<UserQuestData> StartedBy(const Json& reply);
    // A refusal may come without one.
    static bool IsCarriedBy(const Json& reply);

    // None when the table lacks the quest or the mission.
    Ptr<QuestMissionData> MissionData() const;
    int GetConditionCount(int conditionID) const { return m_ConditionCountDict.Get(conditionID); }

    bool IsNew() const { return m_ProgressType == GLEnum::QuestProgressType::New; }
    bool IsOrdered() const { return m_ProgressType == GLEnum::QuestProgressType::Ordered && IsQuestProgressive(); }
    bool IsReward() const { return m_ProgressType == GLEnum::QuestProgressType::Reward && IsQuestProgressive(); }
    bool IsFinish() const { return m_ProgressType == GLEnum::QuestProgressType::Finish; }
    bool IsAbandon() const { return m_ProgressType == GLEnum::QuestProgressType::Abandon; }
    // Given up, or taken and out of time.
    bool IsInvalid() const { return IsAbandon() || (!IsNew() && !IsQuestProgressive()); }

    // It has no time limit, or time left.
    bool IsQuestProgressive() const;
    // It has a time limit, and time left.
    bool IsTimeProgressive() const { return RemainingSeconds() > 0; }
    // Without a limit these are 1 and 0.
    float ProgressValue() const;
    int64_t RemainingSeconds() const;

    // The main story first; then by progress, with rewards on top, and by type.
    int CompareTo(const UserQuestData& other) const;
    bool Equals(const UserQuestData& other) const;
    size_t GetHashCode() const { return size_t(m_MissionID) ^ size_t(m_ProgressType); }

    int64_t m_OrderedID = 0;
    Ptr<QuestData> m_QuestData;
    int m_MissionID = 0;
    GLEnum::QuestProgressType m_ProgressType{};
    DateTime m_QuestCreatedTime;
    DateTime m_MissionStartTime;
    DateTime m_MissionEndTime;
    OrderedMap<int, int> m_ConditionCountDict;
};
