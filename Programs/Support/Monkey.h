#pragma once

#include "Engine/Core/Random.h"

#include <set>

class GameRun;

// Taps, drags, types, presses back and pauses at random, while the server spoils a reply now and then. It knows no
// screen by name. An error in the log is for its caller to notice; a dead end throws a Player::Failure.
class Monkey
{
public:
    Monkey(GameRun& run, uint64_t seed) : m_Run(run), m_Chance(seed) {}

    // So many acts, and then it must find its way back to a bare scene.
    void Play(int acts);
    // The scenes and popups that it has been to.
    const std::set<std::string>& Reached() const { return m_Reached; }
    int64_t Frames() const { return m_Frames; }

private:
    void Act();
    void Tap();
    void Drag();
    void Type();
    void Pause();
    void SpoilAReply();
    void LetTimePass();
    void FindWayOut();
    bool OneIn(int count) { return m_Chance.Range(0, count) == 0; }

    GameRun& m_Run;
    Random m_Chance;
    std::set<std::string> m_Reached;
    int64_t m_Frames = 0;
};
