// The phone's vibration. The default implementation does nothing.
#pragma once

class Vibration
{
public:
    virtual ~Vibration() = default;

    virtual void Vibrate() {}
};
