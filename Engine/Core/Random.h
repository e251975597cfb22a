// A source of chance. The game's own is App().Single<Random>(); tests give it a seed.
#pragma once

#include <cstdint>
#include <string>

class Random
{
public:
    // Seeded by the system.
    Random();
    explicit Random(uint64_t seed) : m_State(seed) {}

    // From here on the numbers are the same on every run and machine.
    void SetSeed(uint64_t seed) { m_State = seed; }

    // From `low` up to but without `high`; `low` when there is no such number.
    int Range(int low, int high);
    // From `low` to `high`, both included.
    int RangeInclusive(int low, int high);
    // From `low` to `high`, both included.
    float Range(float low, float high);

    // Lower case, 8-4-4-4-12. It follows the seed, so it is no secret: see Ciphers::RandomBytes for those.
    std::string NewGuid();

private:
    uint64_t Next();
    int Pick(int low, int64_t count);

    uint64_t m_State = 0;
};
