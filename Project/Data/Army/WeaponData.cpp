#include "Project/Data/Army/WeaponData.h"

#include "Project/Data/Common/TableRow.h"

WeaponData::WeaponData(const TableRow& row)
{
    READ_FIELDS(row, m_WeaponType, m_WeaponCategory, m_NameFmID, m_ProfileSpriteName);
}
