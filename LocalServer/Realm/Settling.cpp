#include "LocalServer/Realm/Settling.h"

#include "Engine/Core/Log.h"
#include "LocalServer/State/World.h"

namespace LocalServer
{
namespace
{
// If a step is overdue by more days than this, its time must be wrong. It is then applied as if it were this many days
// late.
constexpr double LONGEST_ABSENCE = 1000;
// More steps than this must be an endless loop. Even a long absence needs far fewer.
constexpr int MOST_STEPS = 100'000;

struct StepFailure : std::runtime_error
{
    StepFailure(const std::string& message, DateTime due, int64_t id) : runtime_error(message), step(due, id) {}

    std::pair<DateTime, int64_t> step;
};

auto& Families()
{
    static std::vector<void (*)(const Moment&, Agenda&)> families;
    return families;
}
} // namespace

Settling::Settling(void (*list)(const Moment&, Agenda&))
{
    Families().push_back(list);
}

Agenda::Agenda(const Moment& moment) : m_Moment(moment), m_Due(moment.now)
{
    for (const auto list : Families())
        try
        {
            list(moment, *this);
        }
        catch (const std::exception& error)
        {
            m_Fault = error.what();
        }
}

void Agenda::GiveUp(const std::string& reason) const
{
    throw StepFailure(reason, m_Due, m_ID);
}

void Agenda::ApplyFirst() const
{
    Moment then = m_Moment;
    then.now = std::max(m_Due, m_Moment.now.AddDays(-LONGEST_ABSENCE));
    try
    {
        m_Apply(then);
    }
    catch (const std::exception& error)
    {
        GiveUp(error.what());
    }
}

void Settle(const Moment& moment)
{
    for (int step = 0;; ++step)
    {
        const Agenda agenda(moment);
        if (agenda.IsEmpty())
            return;
        if (step == MOST_STEPS)
            agenda.GiveUp("it falls due again and again");
        agenda.ApplyFirst();
    }
}

void CatchUp(const Moment& moment)
{
    const Agenda first(moment);
    if (!first.Fault().empty())
        Log::Error("Something that falls due can't be told, and its family waits: " + first.Fault());
    if (first.IsEmpty())
        return;
    Realm before = moment.realm;
    const int64_t lastID = moment.world.LastID;
    while (true)
        try
        {
            return Settle(moment);
        }
        catch (const StepFailure& failure)
        {
            Log::Error("What fell due at " + failure.step.first.ToString() +
                       " failed, and is left out: " + failure.what());
            before.Failures.insert(failure.step);
            moment.realm = before;
            moment.world.LastID = lastID;
        }
}
} // namespace LocalServer
