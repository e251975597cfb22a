// A phone's buzzer. Here nothing moves.
#pragma once

class Vibration
{
public:
    virtual ~Vibration() = default;

    virtual void Vibrate() {}
};
