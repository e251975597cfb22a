#pragma once
// A quest of the own guild, and the missions of it that the server has opened. Finishing one ends the others.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

class Json;
struct QuestData;
struct QuestMissionData;

struct GuildSubQuestData
{
    using Progress = GLEnum::GuildQuestProgressType;

    GuildSubQuestData(int64_t orderedID, const Json& record);

    // None when the table lacks the quest or the mission.
    Ptr<QuestMissionData> MissionData() const;

    bool IsNew() const { return m_ProgressType == Progress::New; }
    bool IsOrdered() const { return m_ProgressType == Progress::Ordered && IsQuestProgressive(); }
    bool IsReward() const { return m_ProgressType == Progress::Reward && IsQuestProgressive(); }
    bool IsFinish() const { return m_ProgressType == Progress::Finish; }
    bool IsEnd() const { return m_ProgressType == Progress::EndMission; }
    // It was taken, and its time is up.
    bool IsInvalid() const { return !IsNew() && !IsQuestProgressive(); }
    // It has time left, or no limit.
    bool IsQuestProgressive() const;
    // It has a limit, and time left.
    bool IsTimeProgressive() const { return RemainingSeconds() > 0; }
    float ProgressValue() const;
    int64_t RemainingSeconds() const;

    int GetConditionCount(int conditionID) const { return m_EndConditionCountDict.Get(conditionID); }
    std::string GetConditionData(int conditionID) const { return m_EndConditionDataDict.Get(conditionID); }

    // From 1 for the main quest; 99 for kinds without a place of their own.
    static int QuestTypeOrder(GLEnum::QuestType type);
    // Rewards first, then the new, the taken, the finished and the ended.
    int CompareTo(const GuildSubQuestData& other) const;
    bool Equals(const GuildSubQuestData& other) const;
    int GetHashCode() const { return m_MissionID ^ int(m_ProgressType); }

    int64_t m_OrderedID;
    Ptr<QuestData> m_QuestData;
    int m_MissionID;
    Progress m_ProgressType;
    DateTime m_QuestCreatedTime;
    DateTime m_MissionStartTime;
    DateTime m_MissionEndTime;
    // By condition: how far the guild has come, and whom or what that names.
    OrderedMap<int, int> m_EndConditionCountDict;
    OrderedMap<int, std::string> m_EndConditionDataDict;
};

struct GuildQuestData
{
    // Of two missions with one ID the first stays.
    void AddSubQuestData(const Ptr<GuildSubQuestData>& mission);

    int SubQuestCount() const { return int(m_SubQuestDataDict.Count()); }
    // Sorted.
    std::vector<Ptr<GuildSubQuestData>> SubQuestDataList() const;
    Ptr<GuildSubQuestData> GetSubQuestData(int missionID) const { return m_SubQuestDataDict.Get(missionID); }
    Ptr<GuildSubQuestData> GetSubQuestDataByOrderedID(int64_t orderedID) const;
    // The one with the lowest mission ID.
    Ptr<GuildSubQuestData> GetTopSubQuestData() const;

    Ptr<QuestData> m_QuestData;
    Ptr<GuildSubQuestData> m_GuildTopQuestData; // the one that was added first
    Store<int, GuildSubQuestData> m_SubQuestDataDict;
};
