/*
 * Turns server rows into records of a guild building's level, construction and paid use, and
 * derives progress from the game's clock. Remaining time is computed from the progress value, so a
 * countdown and a progress bar agree.
 */
#include "Project/Data/Guild/GuildBuildingTasks.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Global/Managers/Time/TimeManager.h"

// Passes the row's own count on. The other constructor doesn't read BuildingCount, so a caller can
// supply a count from elsewhere.
BuildingLevelData::BuildingLevelData(const Json& row) : BuildingLevelData(row, row.GetInt("BuildingCount")) {}

BuildingLevelData::BuildingLevelData(const Json& row, int count)
    : m_BuildingType(row.GetInt("BuildingType")), m_BuildingLevel(row.GetInt("BuildingLevel")), m_BuildingCount(count)
{
}

BuildingConstructData::BuildingConstructData(const Json& row)
    : m_BuildingType(row.GetInt("BuildingType")),
      m_BuildingStatus(row.GetEnum<GLEnum::GuildBuildingStatus>("BuildingStatus")),
      m_BuildStartTime(GetTime(row, "BuildStartTime")), m_BuildReqTime(row.GetLong("BuildReqTime"))
{
}

float BuildingConstructData::ProgressValue() const
{
    // A building that isn't under construction reports 1, full progress, whatever its stored times
    // are.
    return IsBuilding() ? TimeMgr().GetTimeProgressValue(m_BuildStartTime, double(m_BuildReqTime)) : 1;
}

int64_t BuildingConstructData::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), m_BuildReqTime);
}

BuildingUsingData::BuildingUsingData(const Json& row)
    : m_BuildingType(row.GetInt("BuildingType")), m_UsingStartTime(GetTime(row, "UsingStartTime")),
      m_DurationTime(row.GetLong("DurationTime"))
{
}

float BuildingUsingData::ProgressValue() const
{
    // There is no status to check here, so the start time and duration alone decide.
    return TimeMgr().GetTimeProgressValue(m_UsingStartTime, double(m_DurationTime));
}

int64_t BuildingUsingData::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), m_DurationTime);
}
