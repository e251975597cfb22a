#include "Project/Data/Quest/GivenMission.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Data/DM.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
// In seconds; 0 for no limit.
int TimeLimitOf(const GivenMission& given)
{
    const Ptr<QuestMissionData> mission = given.MissionData();
    return mission ? std::max(mission->m_ReqTime, 0) : 0;
}
} // namespace

GivenMission::GivenMission(int64_t orderedID, const Json& record)
    : m_OrderedID(orderedID), m_QuestData(DM::Inst().GetQuestData(record.GetInt("QuestID"))),
      m_MissionID(record.GetInt("MissionID")), m_QuestCreatedTime(GetTime(record, "QuestCreatedTime")),
      m_MissionStartTime(GetTime(record, "MissionStartTime")), m_MissionEndTime(GetTime(record, "MissionEndTime"))
{
}

Ptr<QuestMissionData> GivenMission::MissionData() const
{
    return m_QuestData ? m_QuestData->GetMissionData(m_MissionID) : nullptr;
}

bool GivenMission::IsQuestProgressive() const
{
    return TimeLimitOf(*this) == 0 || IsTimeProgressive();
}

float GivenMission::ProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_MissionStartTime, TimeLimitOf(*this));
}

int64_t GivenMission::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), TimeLimitOf(*this));
}
