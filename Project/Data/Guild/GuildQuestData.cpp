#include "Project/Data/Guild/GuildQuestData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Data/DM.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

namespace
{
using Progress = GLEnum::GuildQuestProgressType;

auto ProgressTypeOrder(Progress progress)
{
    constexpr Progress ORDER[] = {Progress::Reward, Progress::New, Progress::Ordered, Progress::Finish,
                                  Progress::EndMission};
    return std::ranges::find(ORDER, progress) - ORDER;
}

// In seconds; 0 for no limit.
int TimeLimitOf(const GuildSubQuestData& quest)
{
    const Ptr<QuestMissionData> mission = quest.MissionData();
    return mission ? std::max(mission->m_ReqTime, 0) : 0;
}
} // namespace

GuildSubQuestData::GuildSubQuestData(int64_t orderedID, const Json& record)
    : m_OrderedID(orderedID), m_QuestData(DM::Inst().GetQuestData(record.GetInt("QuestID"))),
      m_MissionID(record.GetInt("MissionID")), m_ProgressType(record.GetEnum<Progress>("ProgressType")),
      m_QuestCreatedTime(GetTime(record, "QuestCreatedTime")), m_MissionStartTime(GetTime(record, "MissionStartTime")),
      m_MissionEndTime(GetTime(record, "MissionEndTime"))
{
    for (const Json& condition : record.GetList("EndConditionList"))
    {
        const int id = condition.GetInt("ConditionID");
        if (m_EndConditionCountDict.Add(id, condition.GetInt("ConditionCount1"),
                                        "GuildSubQuestData::AddConditionCount"))
            m_EndConditionDataDict.Set(id, condition.GetString("ConditionData"));
    }
}

Ptr<QuestMissionData> GuildSubQuestData::MissionData() const
{
    return m_QuestData ? m_QuestData->GetMissionData(m_MissionID) : nullptr;
}

bool GuildSubQuestData::IsQuestProgressive() const
{
    return TimeLimitOf(*this) == 0 || IsTimeProgressive();
}

float GuildSubQuestData::ProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_MissionStartTime, TimeLimitOf(*this));
}

int64_t GuildSubQuestData::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), TimeLimitOf(*this));
}

int GuildSubQuestData::QuestTypeOrder(GLEnum::QuestType type)
{
    using enum GLEnum::QuestType;
    constexpr GLEnum::QuestType ORDER[] = {Main, Daily, CondSocial, CondNormal, CondCheck, Premium};
    const GLEnum::QuestType* place = std::ranges::find(ORDER, type);
    return place != std::end(ORDER) ? int(place - ORDER) + 1 : 99;
}

int GuildSubQuestData::CompareTo(const GuildSubQuestData& other) const
{
    return Compare(std::pair(ProgressTypeOrder(m_ProgressType), m_OrderedID),
                   std::pair(ProgressTypeOrder(other.m_ProgressType), other.m_OrderedID));
}

bool GuildSubQuestData::Equals(const GuildSubQuestData& other) const
{
    return m_QuestData == other.m_QuestData && m_MissionID == other.m_MissionID &&
           m_ProgressType == other.m_ProgressType;
}

void GuildQuestData::AddSubQuestData(const Ptr<GuildSubQuestData>& mission)
{
    m_QuestData = mission->m_QuestData;
    if (!m_GuildTopQuestData)
        m_GuildTopQuestData = mission;
    m_SubQuestDataDict.Add(mission->m_MissionID, mission,
                           Format("GuildQuestData[{0}]::AddSubQuestData", m_QuestData->m_ID));
}

std::vector<Ptr<GuildSubQuestData>> GuildQuestData::SubQuestDataList() const
{
    return Sorted(m_SubQuestDataDict.Values());
}

Ptr<GuildSubQuestData> GuildQuestData::GetSubQuestDataByOrderedID(int64_t orderedID) const
{
    for (const auto& [missionID, mission] : m_SubQuestDataDict)
        if (mission->m_OrderedID == orderedID)
            return mission;
    return nullptr;
}

Ptr<GuildSubQuestData> GuildQuestData::GetTopSubQuestData() const
{
    return m_SubQuestDataDict.IsEmpty() ? nullptr : GetSubQuestData(std::ranges::min(m_SubQuestDataDict.Keys()));
}
