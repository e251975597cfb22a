#include "Project/Data/Army/FormationData.h"

#include "Project/Data/Common/TableReading.h"

FormationData::PositionData::PositionData(const TableRow& row)
{
    READ_FIELDS(row, m_PositionID, m_ArmSection, m_PostionType);
}

FormationData::EffectData::EffectData(const TableRow& row)
{
    READ_FIELDS(row, m_EffectType, m_EffectValue, m_DescriptionFmID);
    m_EffectArmUnitList = row.Ints("EffectArmUnitList");
}

FormationData::FormationData(const TableRow& row)
{
    READ_FIELDS(row, m_FormationID, m_FormationTitleFmID, m_ProfileSpriteName);
    m_PositionDataDict =
        ReadStore<PositionData>(row, "PositionList", &PositionData::m_PositionID, "FormationData::Add PositionData");
    m_EffectDataList = ReadRecords<EffectData>(row, "EffectList");
}
