#pragma once
// Rows of the game's data tables: the lands of the army-base maps, and the routes between them.

#include "Project/Data/Common/Record.h"

// Returns a key for a land: "3:16" is land 16 of world 3.
std::string ArmyBaseTypeKey(int worldID, int landID);

struct ArmyBaseCodeData
{
    explicit ArmyBaseCodeData(const TableRow& row);

    std::string LandName() const { return FormatText(m_LandNameFmID); }
    std::string TypeKey() const { return ArmyBaseTypeKey(m_WorldID, m_LandID); }

    int m_WorldID = 0;
    int m_LandID = 0;
    GLEnum::KingdomLandType m_LandType{};
    std::string m_LandNameFmID;
    float m_MountainProbability = 0;
    float m_FlatlandProbability = 0;
    float m_RiverProbability = 0;
    int m_UIX = 0;
    int m_UIY = 0;
    int m_AddrX = 0;
    int m_AddrY = 0;
};

struct ArmyBaseRouteData
{
    explicit ArmyBaseRouteData(const TableRow& row);

    std::string TypeKey() const { return ArmyBaseTypeKey(m_WorldID, m_LandID); }
    std::string TargetTypeKey() const { return ArmyBaseTypeKey(m_TargetWorldID, m_TargetLandID); }

    int m_RouteID = 0; // unique among the routes from one land
    int m_WorldID = 0;
    int m_LandID = 0;
    int m_TargetWorldID = 0;
    int m_TargetLandID = 0;
};
