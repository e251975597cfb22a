#include "Engine/Scene/Routine.h"

#include "Engine/Scene/Application.h"

#include <algorithm>

namespace
{
// Allows for rounding errors: 30 frames of 1/60 s must count as half a second.
constexpr double TIME_TOLERANCE = 1e-6;
} // namespace

struct RoutineHandle::Run
{
    // Declared first, so that the owner's memory outlasts the routine's variables.
    std::shared_ptr<Object> owner;
    Routine routine;
    int64_t waitingSince = 0;
    bool ended = false;

    bool IsOver() const { return ended || (owner && !owner->IsAlive()); }
};

Routine::~Routine()
{
    if (m_Frame)
        m_Frame.destroy();
}

bool RoutineHandle::IsRunning() const
{
    const std::shared_ptr<Run> run = m_Run.lock();
    return run && !run->IsOver();
}

void RoutineHandle::Stop()
{
    if (const std::shared_ptr<Run> run = m_Run.lock())
        run->ended = true;
}

RoutineHandle StartRoutine(Object* owner, Routine routine)
{
    return App().Routines().Start(owner, std::move(routine));
}

Wait NextFrame()
{
    return {};
}

Wait EndOfFrame()
{
    return {Wait::Kind::EndOfFrame};
}

Wait Seconds(float seconds)
{
    return {Wait::Kind::GameTime, App().Time().Now(Clock::Game) + seconds};
}

Wait RealSeconds(float seconds)
{
    return {Wait::Kind::RealTime, App().Time().Now(Clock::Real) + seconds};
}

Wait Until(const RoutineHandle& routine)
{
    return {Wait::Kind::Condition, 0, [routine] { return !routine.IsRunning(); }};
}

RoutineHandle RoutineRunner::Start(Object* owner, Routine routine)
{
    RoutineHandle handle;
    if (owner && !owner->IsAlive())
        return handle;
    const auto run = std::make_shared<Run>(Run{owner ? owner->shared_from_this() : nullptr, std::move(routine)});
    handle.m_Run = m_Runs.emplace_back(run);
    Resume(*run);
    return handle;
}

void RoutineRunner::ResumeDue(bool atEndOfFrame)
{
    for (size_t i = 0, count = m_Runs.size(); i < count; ++i)
        if (Run& run = *m_Runs[i]; !run.IsOver() && IsDue(run, atEndOfFrame))
            Resume(run);

    // Take the ended routines out of m_Runs before they are freed, since their destructors may start new routines.
    const auto over = std::stable_partition(m_Runs.begin(), m_Runs.end(), [](auto& run) { return !run->IsOver(); });
    const std::vector<std::shared_ptr<Run>> ended(over, m_Runs.end());
    m_Runs.erase(over, m_Runs.end());
}

void RoutineRunner::StopAll()
{
    std::exchange(m_Runs, {}).clear();
}

bool RoutineRunner::IsDue(const Run& run, bool atEndOfFrame)
{
    const Wait& wait = run.routine.m_Frame.promise().wait;
    const FrameTime& time = App().Time();
    if (atEndOfFrame || wait.kind == Wait::Kind::EndOfFrame)
        return atEndOfFrame && wait.kind == Wait::Kind::EndOfFrame;
    if (run.waitingSince == time.Frame())
        return false;

    switch (wait.kind)
    {
    case Wait::Kind::GameTime: return time.Now(Clock::Game) >= wait.until - TIME_TOLERANCE;
    case Wait::Kind::RealTime: return time.Now(Clock::Real) >= wait.until - TIME_TOLERANCE;
    case Wait::Kind::Condition:
    {
        // If the condition throws, the wait ends. Otherwise the condition would throw again in every frame.
        bool holds = true;
        Caller::Run(run.owner.get(), "a routine's condition", [&] { holds = wait.condition(); });
        return holds;
    }
    default: return true;
    }
}

void RoutineRunner::Resume(Run& run)
{
    run.waitingSince = App().Time().Frame();
    Caller::Run(run.owner.get(), "a routine", [&] { run.routine.m_Frame.resume(); });
    run.ended = run.ended || run.routine.m_Frame.done();
}
