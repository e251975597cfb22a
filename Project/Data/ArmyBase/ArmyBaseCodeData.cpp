#include "Project/Data/ArmyBase/ArmyBaseCodeData.h"

#include "Project/Data/Common/TableRow.h"

std::string ArmyBaseTypeKey(int worldID, int landID)
{
    return std::to_string(worldID) + ":" + std::to_string(landID);
}

ArmyBaseCodeData::ArmyBaseCodeData(const TableRow& row)
{
    READ_FIELDS(row, m_WorldID, m_LandID, m_LandType, m_LandNameFmID, m_MountainProbability, m_FlatlandProbability,
                m_RiverProbability, m_UIX, m_UIY, m_AddrX, m_AddrY);
}

ArmyBaseRouteData::ArmyBaseRouteData(const TableRow& row)
{
    READ_FIELDS(row, m_RouteID, m_WorldID, m_LandID, m_TargetWorldID, m_TargetLandID);
}
