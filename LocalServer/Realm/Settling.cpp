#include "LocalServer/Realm/Settling.h"

namespace LocalServer
{
namespace
{
// Far more than any absence brings.
constexpr int MOST_STEPS = 100'000;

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

void Settle(const Moment& moment)
{
    for (int step = 0; step < MOST_STEPS; ++step)
    {
        Agenda agenda(moment.now);
        for (const auto list : Families())
            list(moment, agenda);
        if (!agenda.m_Apply)
            return;
        Moment then = moment;
        then.now = agenda.m_Due;
        agenda.m_Apply(then);
    }
    throw std::logic_error("something falls due again and again");
}
} // namespace LocalServer
