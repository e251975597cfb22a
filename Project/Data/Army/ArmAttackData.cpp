#include "Project/Data/Army/ArmAttackData.h"

#include "Project/Data/Common/TableRow.h"

ArmAttackData::ArmAttackData(const TableRow& row)
{
    READ_FIELDS(row, m_AttackType, m_AttackTypeNameFmID, m_LightArmorCoef, m_HeavyArmorCoef, m_MagicArmorCoef);
}
