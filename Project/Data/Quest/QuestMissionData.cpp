#include "Project/Data/Quest/QuestMissionData.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/TableReading.h"

MissionEndCondition::MissionEndCondition(const TableRow& row)
{
    READ_FIELDS(row, m_Condition1, m_Condition2, m_Condition3, m_Condition4, m_Condition5);
    m_ID = row.Int("ConditionID");
    m_EndType = row.Enum<GLEnum::QuestEndType>("ConditionType");
}

int64_t MissionRewardData::RewardCount() const
{
    const int64_t count = CommonRewardBase::RewardCount();
    return m_FixRewardValue == 0 ? count : RoundToLong(static_cast<float>(count) * (m_FixRewardValue + 1));
}

QuestMissionData::QuestMissionData(const TableRow& row)
{
    READ_FIELDS(row, m_ReqTime, m_VisualNovelID);
    m_ID = row.Int("MissionID");
    m_TitleFmID = row.Long("MissionTitleFmID");
    m_MessageFmID = row.Long("MissionMessageFmID");
    m_EndConditionDict = ReadStore<MissionEndCondition>(row, "EndConditionList", &MissionEndCondition::m_ID,
                                                        "QuestMissionData::AddEndCoditionData");
    m_RewardDataDict = ReadStore<MissionRewardData>(row, "MissionRewardList", &MissionRewardData::m_RewardType,
                                                    "QuestMissionData::AddRewardData");
}
