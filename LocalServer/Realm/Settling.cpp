#include "LocalServer/Realm/Settling.h"

#include "Engine/Core/Log.h"
#include "LocalServer/State/World.h"

namespace LocalServer
{
namespace
{
// Far more than any absence brings.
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
        list(moment, *this);
}

void Agenda::ApplyFirst() const
{
    Moment then = m_Moment;
    then.now = m_Due;
    try
    {
        m_Apply(then);
    }
    catch (const std::exception& error)
    {
        throw StepFailure(error.what(), m_Due, m_ID);
    }
}

void Settle(const Moment& moment)
{
    for (int step = 0; step < MOST_STEPS; ++step)
    {
        const Agenda agenda(moment);
        if (agenda.IsEmpty())
            return;
        agenda.ApplyFirst();
    }
    throw std::logic_error("something falls due again and again");
}

void CatchUp(const Moment& moment)
{
    if (Agenda(moment).IsEmpty())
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
