#pragma once

#include <algorithm>
#include <type_traits>
#include <vector>

// Negative if a comes before b, 0 if they are equal, positive if a comes after b.
template <class T>
int Compare(const T& a, const T& b)
{
    return a < b ? -1 : b < a ? 1 : 0;
}

// Sorts by `compare`, which returns a negative number, 0 or a positive number. Equal items keep their order. Some of
// the game's compare functions contradict themselves: `std::sort` may crash on them, but this function doesn't. If
// `compare` throws, the list is unchanged.
template <class T, class Comparison>
void StableSort(std::vector<T>& list, Comparison compare)
{
    static_assert(!std::is_same_v<std::invoke_result_t<Comparison, T&, T&>, bool>, "a compare gives a number");
    const size_t count = list.size();
    std::vector<T*> order(count);
    std::vector<T*> merged(count);
    for (size_t i = 0; i < count; ++i)
        order[i] = &list[i];

    for (size_t run = 1; run < count; run *= 2, order.swap(merged))
        for (size_t start = 0; start < count; start += 2 * run)
        {
            const size_t middle = std::min(start + run, count);
            const size_t end = std::min(middle + run, count);
            for (size_t left = start, right = middle, out = start; out < end; ++out)
            {
                const bool takeLeft = left < middle && (right == end || compare(*order[left], *order[right]) <= 0);
                merged[out] = order[takeLeft ? left++ : right++];
            }
        }

    std::vector<T> sorted;
    sorted.reserve(count);
    for (T* item : order)
        sorted.push_back(std::move(*item));
    list = std::move(sorted);
}
