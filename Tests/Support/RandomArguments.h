// Random arguments for requests, for tests that play at random.
#pragma once

#include "LocalServer/Turn.h"

#include <random>

namespace LocalServer
{
class Dice
{
public:
    explicit Dice(uint64_t seed) : m_Engine(seed) {}

    int Below(size_t count) { return int(m_Engine() % std::max<size_t>(count, 1)); }
    bool OneIn(int count) { return Below(count) == 0; }

    template <class Records>
    auto& Of(Records&& records)
    {
        return *std::next(records.begin(), Below(records.size()));
    }
    template <class T>
    T Of(std::initializer_list<T> values)
    {
        return *(values.begin() + Below(values.size()));
    }
    // The key of a random record, or NONE when there is none.
    template <class Map>
    int64_t KeyOf(const Map& records)
    {
        return records.empty() ? NONE : int64_t(Of(records).first);
    }
    // The key of a random record that suits. One time in four, or if none suits, the key of any record.
    template <class Map, class Suits>
    int64_t KeyOf(const Map& records, Suits suits)
    {
        std::vector<int64_t> suiting;
        for (const auto& [key, record] : records)
            if (suits(record))
                suiting.push_back(int64_t(key));
        return suiting.empty() || OneIn(4) ? KeyOf(records) : Of(suiting);
    }

private:
    std::mt19937_64 m_Engine;
};

// One object with the arguments of all requests. Each request reads only those that it needs. Most arguments are valid,
// and they refer to the same hero, land and so on.
Json ArgumentsOf(const Seat& seat, Dice& dice);
// Replaces about one argument in four by nonsense.
void Spoil(Json& arguments, Dice& dice);
} // namespace LocalServer
