#include "Project/Data/Common/Wait.h"

#include "Engine/Core/Numbers.h"

#include <cmath>

int64_t SecondsLeft(float progress, int64_t seconds)
{
    return ToLong(std::ceil((1 - progress) * float(seconds)));
}
