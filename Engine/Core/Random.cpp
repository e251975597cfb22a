#include "Engine/Core/Random.h"

#include <cmath>
#include <random>

Random::Random()
{
    std::random_device system;
    m_State = std::uniform_int_distribution<uint64_t>()(system);
}

int Random::Range(int low, int high)
{
    return Pick(low, int64_t(high) - low);
}

int Random::RangeInclusive(int low, int high)
{
    return Pick(low, int64_t(high) - low + 1);
}

float Random::Range(float low, float high)
{
    constexpr uint32_t STEPS = (1 << 24) - 1;
    return std::lerp(low, high, float(Next() & STEPS) / STEPS);
}

std::string Random::NewGuid()
{
    // The 4 is the version number of random GUIDs. The y becomes 8, 9, a or b, which marks the standard layout.
    std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& c : guid)
        if (c == 'x' || c == 'y')
            c = "0123456789abcdef"[c == 'x' ? Range(0, 16) : Range(8, 12)];
    return guid;
}

// SplitMix64: its whole state is one number, which keeps <random> out of the header.
uint64_t Random::Next()
{
    uint64_t bits = m_State += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

int Random::Pick(int low, int64_t count)
{
    return count <= 0 ? low : int(low + int64_t(Next() % uint64_t(count)));
}
