#pragma once

#include "Engine/Core/Random.h"
#include "Engine/Core/TimeSpan.h"
#include "Programs/Support/Curiosity.h"

#include <functional>
#include <memory>
#include <set>

class GameRun;

// Tests the game with random input: it taps, drags, types, presses the back key, pauses, and lets time pass. The caller
// must watch the log for errors. If the monkey can't get out of a screen, it throws a Player::Failure.
//
// The same seed may give different acts, since replies arrive at different times. So each act is written to the log.
class Monkey
{
public:
    // Every line that the monkey writes to the log begins with this.
    static constexpr std::string_view LOG_MARK = "monkey ";

    Monkey(GameRun& run, int seed) : m_Run(run), m_Seed(seed), m_Chance(uint64_t(seed)) {}

    void Play(int acts);
    // Plays for this long by the wall clock.
    void Play(TimeSpan span);
    // Says how long the monkey has played, and which scenes and popups it has reached or missed.
    std::string Report() const;

private:
    struct Target;
    struct Seen
    {
        int64_t frames = 0;
        std::set<std::string> screens;
    };

    void PlayWhile(const std::function<bool()>& goesOn);
    void Act();
    std::vector<Target> Targets();
    Target Choose(Curiosity& curiosity);
    Target Anywhere();
    void Tap(const Target& target);
    void Scroll(const Target& list);
    void Drag();
    void Type();
    void Back();
    int AnyTime();
    void Pause();
    void Linger();
    void SkipTime();
    void SpoilAReply();
    void LetTimePass();
    void FindWayOut();
    void Watch();
    void Tell(const std::string& act) const;
    bool OneIn(int count) { return m_Chance.Range(0, count) == 0; }

    GameRun& m_Run;
    int m_Seed;
    Random m_Chance;
    Curiosity m_Curiosity;
    // A shared pointer, since event handlers may still use it after the monkey is destroyed.
    std::shared_ptr<Seen> m_Seen = std::make_shared<Seen>();
    int64_t m_Acts = 0;
};
