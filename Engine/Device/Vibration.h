// Makes a phone vibrate. On a computer, nothing happens.
#pragma once

class Vibration
{
public:
    virtual ~Vibration() = default;

    virtual void Vibrate() {}
};
