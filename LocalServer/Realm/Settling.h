// Nothing ticks. Before each request, whatever has fallen due is applied at its own time, the earliest first. A family
// of records tells what it has waiting:
//
//     const Settling ARRIVALS([](const Moment& moment, Agenda& agenda)
//     {
//         for (auto& [id, march] : moment.realm.Marches)
//             agenda.Add(march.Arrival, id, [&march](const Moment& then) { Arrive(then, march); });
//     });
//
// All are asked anew after each step, so a reference is good. A step has to remove its cause or put it off.
#pragma once

#include "LocalServer/Turn.h"

#include <functional>

namespace LocalServer
{
// Of all that waits, the first that is due.
class Agenda
{
public:
    explicit Agenda(const Moment& moment);

    // A time that is none never comes.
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

    // Ends the task, then applies the rest.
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
    // What kept a family from telling all that it has waiting; the others go on.
    const std::string& Fault() const { return m_Fault; }
    // At its own time.
    void ApplyFirst() const;
    // Throws as the first would.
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
    // The moment is the present one.
    explicit Settling(void (*list)(const Moment& moment, Agenda& agenda));
};

// For a rule that has brought an end forward to now.
void Settle(const Moment& moment);
// Before a request, while nobody holds a reference into the realm: a step that throws is undone, logged and left out
// from then on, so that one bad record never stops the game.
void CatchUp(const Moment& moment);
} // namespace LocalServer
