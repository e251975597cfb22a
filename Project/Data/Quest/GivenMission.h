#pragma once
// A mission that the server has given to the player or to the player's guild, and the time left for it.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/Record.h"

class Json;
struct QuestData;
struct QuestMissionData;

struct GivenMission
{
    GivenMission() = default;
    GivenMission(int64_t orderedID, const Json& record);

    // Null if the code table lacks the quest or the mission.
    Ptr<QuestMissionData> MissionData() const;

    // Whether the mission has time left, or no time limit.
    bool IsQuestProgressive() const;
    // Whether the mission has a time limit, and time left.
    bool IsTimeProgressive() const { return RemainingSeconds() > 0; }
    // Without a time limit, these return 1 and 0.
    float ProgressValue() const;
    int64_t RemainingSeconds() const;

    // The server's ID for this mission, which requests contain. `m_MissionID` is the mission's ID within its quest.
    int64_t m_OrderedID = 0;
    Ptr<QuestData> m_QuestData;
    int m_MissionID = 0;
    DateTime m_QuestCreatedTime;
    DateTime m_MissionStartTime;
    DateTime m_MissionEndTime;
};
