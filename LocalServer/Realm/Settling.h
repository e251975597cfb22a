// The server has no timers. Instead, before each request, it applies everything that has fallen due since the last one,
// step by step in order of time. Each kind of record lists what it is waiting for:
//
//     const Settling ARRIVALS([](const Moment& moment, Agenda& agenda)
//     {
//         for (auto& [id, march] : moment.realm.Marches)
//             agenda.Add(march.Arrival, id, [&march](const Moment& then) { Arrive(then, march); });
//     });
//
// All lists are built anew after each step, so the functions in them may hold references to records. Each step must
// change its record so that the step is no longer due. Otherwise it would be applied again.
#pragma once

#include "LocalServer/Turn.h"

#include <functional>

namespace LocalServer
{
// Finds the earliest step that is due, such as the arrival of a march.
class Agenda
{
public:
    explicit Agenda(const Moment& moment);

    // An empty time is never due.
    template <class Apply>
    void Add(DateTime due, int64_t id, Apply apply)
    {
        if (!due.IsNone() && (due < m_Due || (due == m_Due && id < m_ID)) &&
            !m_Moment.realm.Failures.contains({due, id}))
        {
            m_Due = due;
            m_ID = id;
            m_Apply = std::move(apply);
        }
    }

    // When the task's time is over, marks it as no longer running and calls `apply`.
    template <class Apply>
    void Add(Task& task, int64_t id, Apply apply)
    {
        if (task.IsRunning)
            Add(task.End(), id,
                [&task, apply](const Moment& then)
                {
                    task.IsRunning = false;
                    apply(then);
                });
    }

    bool IsEmpty() const { return !m_Apply; }
    // The message of the exception that was thrown while looking for due steps. Empty if nothing was thrown.
    const std::string& Fault() const { return m_Fault; }
    // Applies the first step, with `now` set to the time at which it was due.
    void ApplyFirst() const;
    // Throws an error that names the first step as the one that failed. `CatchUp` then skips this step.
    [[noreturn]] void GiveUp(const std::string& reason) const;

private:
    const Moment& m_Moment;
    DateTime m_Due;
    int64_t m_ID = INT64_MAX;
    std::function<void(const Moment&)> m_Apply;
    std::string m_Fault;
};

struct Settling
{
    // Registers the function `list`, which adds coming events to an agenda, for instance the arrival of each march.
    explicit Settling(void (*list)(const Moment& moment, Agenda& agenda));
};

// Applies everything that is due. Call it after a change that makes something end at once, such as a task that the
// player pays to finish.
void Settle(const Moment& moment);
// Applies all that is due before a request. A step that throws is undone, logged and skipped from then on, so that one
// bad record never stops the game. Undoing it copies the old realm back, so nobody may hold a reference into the realm.
void CatchUp(const Moment& moment);
} // namespace LocalServer
