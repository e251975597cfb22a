#include "Project/Data/Common/ReplyReading.h"

#include "Project/Global/Managers/Time/TimeManager.h"

DateTime GetTime(const Json& row, std::string_view key)
{
    return TimeManager::ParseExact(row.GetString(key));
}
