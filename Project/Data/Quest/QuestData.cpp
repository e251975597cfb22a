#include "Project/Data/Quest/QuestData.h"

#include "Project/Data/Common/TableReading.h"

QuestData::QuestData(const TableRow& row)
{
    READ_FIELDS(row, m_QuestType, m_DailyQuestType, m_QuestTarget, m_DescriptionFmID);
    m_ID = row.Int("QuestID");
    m_TitleFmID = row.Long("QuestTitleFmID");
    m_ProfileSprite = row.Text("ProfileSpriteName");
    m_MissionDataDict =
        ReadStore<QuestMissionData>(row, "MissionDataList", &QuestMissionData::m_ID, "QuestData::AddMissionData");
}
