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
class Agenda
{
public:
    // A time that is none never comes.
    template <class Apply>
    void Add(DateTime due, int64_t id, Apply apply)
    {
        if (!due.IsNone() && (due < m_Due || (due == m_Due && id < m_ID)))
            m_Due = due, m_ID = id, m_Apply = std::move(apply);
    }

    // Ends the task, then applies the rest.
    template <class Apply>
    void Add(Task& task, int64_t id, Apply apply)
    {
        if (task.IsRunning)
            Add(task.End(), id, [&task, apply](const Moment& then) { task.IsRunning = false, apply(then); });
    }

private:
    friend void Settle(const Moment& moment);
    explicit Agenda(DateTime now) : m_Due(now) {}

    DateTime m_Due;
    int64_t m_ID = INT64_MAX;
    std::function<void(const Moment&)> m_Apply;
};

struct Settling
{
    // The moment is the present one.
    explicit Settling(void (*list)(const Moment& moment, Agenda& agenda));
};

// A rule that has brought an end forward to now may call it too.
void Settle(const Moment& moment);
} // namespace LocalServer
