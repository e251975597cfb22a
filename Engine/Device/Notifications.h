// Notifications that the device shows later, while the game is closed. The default implementation shows none.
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
        // Not every device supports these three. `color` is the icon's colour, as 0xRRGGBB.
        bool lights = false;
        std::string icon;
        int color = 0;
    };

    virtual ~Notifications() = default;

    virtual bool IsSupported() const { return false; }

    virtual void Schedule(const Message&) {}
    virtual void Cancel(int /*id*/) {}
    virtual void CancelAll() {}
    // Tells the service whether the game is in the foreground.
    virtual void SetAppActive(bool /*active*/) {}
};
