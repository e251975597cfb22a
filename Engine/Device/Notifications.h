// Messages that the device shows later, while the game is closed. Here it shows none.
#pragma once

#include <cstdint>
#include <string>

class Notifications
{
public:
    struct Message
    {
        int id = 0;
        int64_t delaySeconds = 0;
        std::string title;
        std::string text;
        bool sound = false;
        bool vibrate = false;
        // For a device that can: its lamp blinks, and this picture is shown in this colour, 0xRRGGBB.
        bool lights = false;
        std::string icon;
        int color = 0;
    };

    virtual ~Notifications() = default;

    virtual bool IsSupported() const { return false; }

    virtual void Schedule(const Message&) {}
    virtual void Cancel(int /*id*/) {}
    virtual void CancelAll() {}
    // Whether the game is in the foreground.
    virtual void SetAppActive(bool /*active*/) {}
};
