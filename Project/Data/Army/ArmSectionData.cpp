#include "Project/Data/Army/ArmSectionData.h"

#include "Project/Data/Common/TableRow.h"

ArmSectionData::ArmSectionData(const TableRow& row)
{
    READ_FIELDS(row, m_ArmSection, m_SectionNameFmID, m_ATKTurnPriority, m_DEFTurnPriority, m_EXPATKTurnPriority,
                m_EXPDEFTurnPriority, m_ATKStrategyName1FmID, m_ATKTGSectionType1, m_ATKTGPriorityType1,
                m_ATKPointCoef1, m_ATKCondASectionType1, m_ATKCondDSectionType1, m_ATKCondACoef1, m_ATKCondDCoef1,
                m_ATKConditionType1, m_ATKStrategyName2FmID, m_ATKStrategyEffectName2FmID, m_ATKTGSectionType2,
                m_ATKTGPriorityType2, m_ATKPointCoef2, m_ATKCondASectionType2, m_ATKCondDSectionType2, m_ATKCondACoef2,
                m_ATKCondDCoef2, m_ATKConditionType2);
}
