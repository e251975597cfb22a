#pragma once
// A quest of the player's guild, and its missions. When one mission is finished, the others end.

#include "Project/Data/Quest/GivenMission.h"

struct GuildSubQuestData : GivenMission
{
    using Progress = GLEnum::GuildQuestProgressType;

    GuildSubQuestData(int64_t orderedID, const Json& record);

    bool IsNew() const { return m_ProgressType == Progress::New; }
    bool IsOrdered() const { return m_ProgressType == Progress::Ordered && IsQuestProgressive(); }
    bool IsReward() const { return m_ProgressType == Progress::Reward && IsQuestProgressive(); }
    bool IsFinish() const { return m_ProgressType == Progress::Finish; }
    bool IsEnd() const { return m_ProgressType == Progress::EndMission; }
    // Whether the mission was accepted and its time is up.
    bool IsInvalid() const { return !IsNew() && !IsQuestProgressive(); }

    int GetConditionCount(int conditionID) const { return m_EndConditionCountDict.Get(conditionID); }
    std::string GetConditionData(int conditionID) const { return m_EndConditionDataDict.Get(conditionID); }

    // The place of a quest type in lists: 1 for the main quest, and 99 for types without a place of their own.
    static int QuestTypeOrder(GLEnum::QuestType type);
    // Sorts missions by their state. Those whose reward can be collected come first.
    int CompareTo(const GuildSubQuestData& other) const;
    bool Equals(const GuildSubQuestData& other) const;
    int GetHashCode() const { return m_MissionID ^ int(m_ProgressType); }

    Progress m_ProgressType;
    // The guild's progress, by condition ID.
    OrderedMap<int, int> m_EndConditionCountDict;
    // The name of the condition's target, by condition ID. "" if there is no target.
    OrderedMap<int, std::string> m_EndConditionDataDict;
};

struct GuildQuestData
{
    // If two missions have the same ID, only the first is kept.
    void AddSubQuestData(const Ptr<GuildSubQuestData>& mission);

    int SubQuestCount() const { return int(m_SubQuestDataDict.Count()); }
    // The missions, sorted by `GuildSubQuestData::CompareTo`.
    std::vector<Ptr<GuildSubQuestData>> SubQuestDataList() const;
    Ptr<GuildSubQuestData> GetSubQuestData(int missionID) const { return m_SubQuestDataDict.Get(missionID); }
    Ptr<GuildSubQuestData> GetSubQuestDataByOrderedID(int64_t orderedID) const;
    // The mission with the lowest ID.
    Ptr<GuildSubQuestData> GetTopSubQuestData() const;

    Ptr<QuestData> m_QuestData;
    Ptr<GuildSubQuestData> m_GuildTopQuestData; // the mission that was added first
    Store<int, GuildSubQuestData> m_SubQuestDataDict;
};
