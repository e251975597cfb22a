#include "Project/Data/Quest/UserQuestData.h"

#include "Engine/Data/Json.h"

using namespace GLEnum;

namespace
{
int ProgressOrder(QuestProgressType progress)
{
    switch (progress)
    {
    case QuestProgressType::Reward: return 1;
    case QuestProgressType::New: return 2;
    case QuestProgressType::Ordered: return 3;
    case QuestProgressType::Finish: return 4;
    case QuestProgressType::Abandon: return 5;
    default: return 99;
    }
}

int QuestProgressTypeOrder(const UserQuestData& quest)
{
    const int progress = ProgressOrder(quest.m_ProgressType);
    switch (quest.m_QuestData ? quest.m_QuestData->m_QuestType : QuestType::None)
    {
    case QuestType::Main: return progress;
    case QuestType::Daily: return progress * 100 + 20;
    case QuestType::CondSocial: return progress * 100 + 30;
    case QuestType::CondNormal: return progress * 100 + 40;
    case QuestType::CondCheck: return progress * 100 + 50;
    case QuestType::Premium: return progress * 100 + 60;
    default: return progress * 100 + 990;
    }
}
} // namespace

UserQuestData::UserQuestData(int64_t orderedID, const Json& record)
    : GivenMission(orderedID, record), m_ProgressType(record.GetEnum<QuestProgressType>("ProgressType"))
{
    for (const Json& condition : record.GetList("EndConditionList"))
        m_ConditionCountDict.Add(condition.GetInt("ConditionID"), condition.GetInt("ConditionCount1"),
                                 "UserQuestData::AddConditionCount");
}

UserQuestData UserQuestData::OfShrine(int64_t orderedID, const Json& record)
{
    UserQuestData quest(orderedID, record);
    const auto sent = ShrineQuestProgressType(quest.m_ProgressType);
    if (sent == ShrineQuestProgressType::Reward)
        quest.m_ProgressType = QuestProgressType::Reward;
    else if (sent == ShrineQuestProgressType::Finish)
        quest.m_ProgressType = QuestProgressType::Finish;
    return quest;
}

Ptr<UserQuestData> UserQuestData::StartedBy(const Json& reply)
{
    if (!IsCarriedBy(reply) || reply.GetInt("QuestID") < 0)
        return nullptr;
    const auto quest = MakePtr<UserQuestData>(reply.GetLong("OrderedID"), reply);
    quest->m_ProgressType = QuestProgressType::Ordered;
    return quest;
}

bool UserQuestData::IsCarriedBy(const Json& reply)
{
    return !reply["QuestID"].IsNull();
}

int UserQuestData::CompareTo(const UserQuestData& other) const
{
    return Compare(std::pair(QuestProgressTypeOrder(*this), m_OrderedID),
                   std::pair(QuestProgressTypeOrder(other), other.m_OrderedID));
}

bool UserQuestData::Equals(const UserQuestData& other) const
{
    return m_QuestData == other.m_QuestData && m_MissionID == other.m_MissionID &&
           m_ProgressType == other.m_ProgressType;
}
