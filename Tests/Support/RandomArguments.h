// What a test sends that plays at random.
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
    // NONE when there is no record.
    template <class Map>
    int64_t KeyOf(const Map& records)
    {
        return records.empty() ? NONE : int64_t(Of(records).first);
    }
    // Mostly of those that suit.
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

// All the arguments that any request has: each reads those that it knows. They are mostly right, and tell of the same
// hero, land and so on.
Json ArgumentsOf(const Seat& seat, Dice& dice);
// Puts nonsense in the place of each with one chance in four.
void Spoil(Json& arguments, Dice& dice);
} // namespace LocalServer
