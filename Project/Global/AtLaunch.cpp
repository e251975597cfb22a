#include "Project/Global/AtLaunch.h"

#include <vector>

namespace
{
std::vector<void (*)()>& Steps()
{
    static std::vector<void (*)()> steps;
    return steps;
}
} // namespace

AtLaunch::AtLaunch(void (*step)())
{
    Steps().push_back(step);
}

void AtLaunch::RunAll()
{
    for (const auto step : Steps())
        step();
}
