#include "Project/Data/Shrine/ShrineExplorationData.h"

#include "Project/Data/Common/TableReading.h"

ShrineExplorationData::ShrineExplorationData(const TableRow& row)
{
    READ_FIELDS(row, m_HellgateBuildingLevel, m_TitleFmID, m_DescriptionFmID, m_ProfileSpriteName,
                m_EssenceIconSpriteName, m_ItemIconSpriteName, m_HellItemProb, m_MemberMaxCount);
    m_RewardList = ReadRecords<RewardData>(row, "RewardList");
}
