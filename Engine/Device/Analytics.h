// Records what players do, for the company that runs the game. The default implementation only writes to the local log.
#pragma once

#include "Engine/Core/AnyValue.h"
#include "Engine/Core/TimeSpan.h"

#include <vector>

class Analytics
{
public:
    struct Parameter
    {
        std::string name;
        AnyValue value;
    };

    virtual ~Analytics() = default;

    // Starts collecting events. An event that comes later than `timeout` after the last one begins a new session.
    virtual void Start(TimeSpan /*timeout*/) {}
    virtual void LogEvent(std::string_view name, const std::vector<Parameter>& parameters = {});
    virtual void SetCurrentScreen(std::string_view screen, std::string_view screenClass = {});
    virtual void SetUserID(std::string_view userID);

protected:
    // A line is for instance "event login type=Guest", "screen KingdomScene InputPopup" or "user 17".
    virtual void Write(const std::string& line);
};
