#include "Project/Data/Army/ArmUnitTypeData.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/DM.h"

void ArmUnitTypeData::SetArmUnitData(int unitType, int64_t unitCount)
{
    const Ptr<ArmUnitData> unit = DM::Inst().GetArmUnitData(unitType);
    if (!unit)
        Log::Warning(Format("ArmUnitTypeData::SetArmUnitData ArmUnitType({0}) is not exist", unitType));
    else if (const auto section = size_t(unit->m_ArmSectionType); section < m_Counts.size())
        m_Counts[section] = SaturatedSum(m_Counts[section], unitCount);
}

int64_t ArmUnitTypeData::Count(GLEnum::ArmSectionType section) const
{
    return size_t(section) < m_Counts.size() ? m_Counts[size_t(section)] : 0;
}

std::string ArmUnitTypeData::ToString() const
{
    return Format("ArmUnit Infantry : {0} / Cavalry : {1} / Archery : {2} / Wizardry : {3} / SiegeUnit : {4} / "
                  "SpecialForces : {5} / Transport : {6}",
                  m_Counts[0], m_Counts[1], m_Counts[2], m_Counts[3], m_Counts[4], m_Counts[5], m_Counts[6]);
}
