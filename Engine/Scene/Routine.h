#pragma once

#include "Engine/Core/Object.h"

#include <coroutine>
#include <utility>

class Routine;

// What a routine waits for: co_await NextFrame(), EndOfFrame(), Seconds(s), RealSeconds(s) or Until(...).
struct Wait
{
    enum class Kind
    {
        NextFrame,
        EndOfFrame,
        GameTime,
        RealTime,
        Condition
    };

    Kind kind = Kind::NextFrame;
    double until = 0;
    std::function<bool()> condition;

    bool await_ready() const { return kind == Kind::Condition && condition(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> routine)
    {
        routine.promise().wait = std::move(*this);
    }
    void await_resume() const {}
};

// A function that runs over several frames, as a coroutine. It must take its arguments by value, and must not be a
// lambda with captures: they could be gone after the first wait.
class [[nodiscard]] Routine
{
public:
    struct promise_type
    {
        Wait wait;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { throw; }
    };

    Routine(Routine&& other) noexcept : m_Frame(std::exchange(other.m_Frame, {})) {}
    ~Routine();

private:
    friend class RoutineRunner;
    explicit Routine(std::coroutine_handle<promise_type> frame) : m_Frame(frame) {}

    std::coroutine_handle<promise_type> m_Frame;
};

// Identifies a running routine. Stopping a routine that has ended is harmless. A routine may also stop itself: it then
// ends at its next wait.
class RoutineHandle
{
public:
    bool IsRunning() const;
    void Stop();

private:
    friend class RoutineRunner;
    struct Run;

    std::weak_ptr<Run> m_Run;
};

// Runs the routine at once, up to its first wait. It is stopped when its owner is destroyed. Without an owner, it also
// goes on when the scene changes.
RoutineHandle StartRoutine(Object* owner, Routine routine);

Wait NextFrame();
Wait EndOfFrame();
// In game time. A wait of 0 s is over in the next frame.
Wait Seconds(float seconds);
Wait RealSeconds(float seconds);
Wait Until(const RoutineHandle& routine);

// Checks the condition once a frame. If it is already true, the routine doesn't wait.
template <std::predicate Condition>
Wait Until(Condition condition)
{
    // The condition must not capture objects with a destructor by value, since GCC 12 would destroy them twice. Capture
    // the routine's variables by reference: they outlive the wait.
    static_assert(std::is_trivially_destructible_v<Condition>, "capture by reference");
    return {Wait::Kind::Condition, 0, condition};
}

// The application's routines, in the order in which they were started.
class RoutineRunner
{
public:
    RoutineHandle Start(Object* owner, Routine routine);
    void ResumeDue(bool atEndOfFrame);
    void StopAll();

private:
    using Run = RoutineHandle::Run;
    static bool IsDue(const Run& run, bool atEndOfFrame);
    static void Resume(Run& run);

    std::vector<std::shared_ptr<Run>> m_Runs;
};
