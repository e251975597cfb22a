// A random number generator. Most of the game shares one: App().Single<Random>().
#pragma once

#include <cstdint>
#include <string>

class Random
{
public:
    // Seeded by the system.
    Random();
    explicit Random(uint64_t seed) : m_State(seed) {}

    // The same seed gives the same numbers in every run and on every machine.
    void SetSeed(uint64_t seed) { m_State = seed; }

    // From `low` up to `high` - 1, or `low` if that range is empty.
    int Range(int low, int high);
    int RangeInclusive(int low, int high);
    // From `low` to `high`, both included.
    float Range(float low, float high);

    // In lower case, with groups of 8-4-4-4-12 digits. It can be predicted from the seed, so use Ciphers::RandomBytes
    // for secrets.
    std::string NewGuid();

private:
    uint64_t Next();
    int Pick(int low, int64_t count);

    uint64_t m_State = 0;
};
