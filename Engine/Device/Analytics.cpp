#include "Engine/Device/Analytics.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"

void Analytics::LogEvent(std::string_view name, const std::vector<Parameter>& parameters)
{
    std::string line = Format("event {0}", name);
    for (const Parameter& parameter : parameters)
        line += Format(" {0}={1}", parameter.name, parameter.value);
    Write(line);
}

void Analytics::SetCurrentScreen(std::string_view screen, std::string_view screenClass)
{
    Write(Format(screenClass.empty() ? "screen {0}" : "screen {0} {1}", screen, screenClass));
}

void Analytics::SetUserID(std::string_view userID)
{
    Write(Format("user {0}", userID));
}

void Analytics::Write(const std::string& line)
{
    Log::Info("Analytics: " + line);
}
