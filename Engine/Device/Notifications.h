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
    };

    virtual ~Notifications() = default;

    virtual bool IsSupported() const { return false; }
    virtual bool CanSound() const { return false; }
    virtual bool CanVibrate() const { return false; }

    virtual void Schedule(const Message&) {}
    virtual void Cancel(int /*id*/) {}
    virtual void CancelAll() {}
};
