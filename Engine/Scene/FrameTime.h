#pragma once

#include <cstdint>

// Game time can be scaled or stopped. Real time always advances by the full length of each frame.
enum class Clock
{
    Game,
    Real
};

class FrameTime
{
public:
    // The number of the current frame. Between two frames, the number of the last one.
    int64_t Frame() const { return m_Frame; }
    // The length of this frame, in seconds.
    float Delta(Clock clock = Clock::Game) const { return clock == Clock::Game ? m_GameDelta : m_RealDelta; }
    // Seconds since the application started. The time while it is paused doesn't count.
    double Now(Clock clock = Clock::Game) const { return clock == Clock::Game ? m_Game : m_Real; }

    float Scale() const { return m_Scale; }
    // Takes effect in the next frame.
    void SetScale(float scale) { m_Scale = scale; }

private:
    friend class Application;

    void Advance(float seconds)
    {
        ++m_Frame;
        m_Real += m_RealDelta = seconds;
        m_Game += m_GameDelta = seconds * m_Scale;
    }

    int64_t m_Frame = 0;
    float m_Scale = 1;
    float m_GameDelta = 0;
    float m_RealDelta = 0;
    double m_Game = 0;
    double m_Real = 0;
};
