#pragma once
// Three records about a guild building: its level, its construction, and the bonus that the guild has paid for.

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum/Guilds.h"

class Json;

struct BuildingLevelData
{
    explicit BuildingLevelData(const Json& row);
    BuildingLevelData(const Json& row, int count);

    int m_BuildingType;
    int m_BuildingLevel; // while under construction, the level that it will reach
    int m_BuildingCount; // for a shrine building: the number of shrines where it stands
};

struct BuildingConstructData
{
    explicit BuildingConstructData(const Json& row);

    bool IsBuilding() const { return m_BuildingStatus == GLEnum::GuildBuildingStatus::Building; }
    float ProgressValue() const;
    int64_t RemainingSeconds() const;

    int m_BuildingType;
    GLEnum::GuildBuildingStatus m_BuildingStatus;
    DateTime m_BuildStartTime;
    int64_t m_BuildReqTime; // seconds
};

struct BuildingUsingData
{
    explicit BuildingUsingData(const Json& row);

    float ProgressValue() const;
    int64_t RemainingSeconds() const;

    int m_BuildingType;
    DateTime m_UsingStartTime;
    int64_t m_DurationTime; // seconds
};
