#pragma once

#include "Engine/Core/Random.h"
#include "Engine/Core/TimeSpan.h"
#include "Programs/Support/Curiosity.h"

#include <functional>
#include <memory>
#include <set>

class GameRun;

// Taps, drags, types, presses back, pauses and lets time pass at random, while the server spoils a reply now and then.
// It knows no screen by name, and is drawn to what it has seldom pressed. Every so often it must find its way back to a
// bare scene; in a long run it then starts over in a fresh world, since it ruins its lord.
//
// An error in the log is for its caller to notice; a dead end throws a Player::Failure. A seed repeats a run only until
// a reply comes in another frame than before, so each act is told in the log.
class Monkey
{
public:
    // What its lines in the log begin with.
    static constexpr std::string_view LOG_MARK = "monkey ";

    Monkey(GameRun& run, int seed) : m_Run(run), m_Seed(seed), m_Chance(uint64_t(seed)) {}

    void Play(int acts);
    // By the wall clock.
    void Play(TimeSpan span);
    // Its acts and frames, and the scenes and popups that it has and hasn't been to.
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
    // Shared with the applications that it watches, which may outlive it.
    std::shared_ptr<Seen> m_Seen = std::make_shared<Seen>();
    int64_t m_Acts = 0;
};
