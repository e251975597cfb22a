// What players do, for those who run the game. Here it goes to the local log and is sent nowhere.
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

    // Switches collecting on. After so long without an event, the next one begins a new visit.
    virtual void Start(TimeSpan /*timeout*/) {}
    virtual void LogEvent(std::string_view name, const std::vector<Parameter>& parameters = {});
    virtual void SetCurrentScreen(std::string_view screen, std::string_view screenClass = {});
    virtual void SetUserID(std::string_view userID);

protected:
    // Takes "event login type=Guest", "screen KingdomScene InputPopup" or "user 17".
    virtual void Write(const std::string& line);
};
