#include "Project/Data/Guild/GuildQuestData.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Json.h"
#include "Project/Data/Quest/QuestData.h"

namespace
{
using Progress = GLEnum::GuildQuestProgressType;

auto ProgressTypeOrder(Progress progress)
{
    constexpr Progress ORDER[] = {Progress::Reward, Progress::New, Progress::Ordered, Progress::Finish,
                                  Progress::EndMission};
    return std::ranges::find(ORDER, progress) - ORDER;
}
} // namespace

GuildSubQuestData::GuildSubQuestData(int64_t orderedID, const Json& record)
    : GivenMission(orderedID, record), m_ProgressType(record.GetEnum<Progress>("ProgressType"))
{
    for (const Json& condition : record.GetList("EndConditionList"))
    {
        const int id = condition.GetInt("ConditionID");
        if (m_EndConditionCountDict.Add(id, condition.GetInt("ConditionCount1"),
                                        "GuildSubQuestData::AddConditionCount"))
            m_EndConditionDataDict.Set(id, condition.GetString("ConditionData"));
    }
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
