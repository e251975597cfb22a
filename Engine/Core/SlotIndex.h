#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The half of an OrderedMap that knows nothing of the values: which key has which slot. It is compiled once for numbers
// and once for texts, so that a hundred kinds of map do not cost a hundred hash tables.
template <class Key>
class SlotIndex
{
public:
    static constexpr size_t NONE = static_cast<size_t>(-1);

    SlotIndex();
    SlotIndex(const SlotIndex&);
    SlotIndex(SlotIndex&&) noexcept;
    SlotIndex& operator=(const SlotIndex&);
    SlotIndex& operator=(SlotIndex&&) noexcept;
    ~SlotIndex();

    size_t Count() const { return m_SlotOf.size(); }
    size_t Find(const Key& key) const;
    // The key's slot. A new key gets the one freed last, or else one behind all others.
    size_t Take(const Key& key);
    // The slot that the key had, or NONE.
    size_t Free(const Key& key);
    // The first taken slot from this one on, or NONE.
    size_t NextTaken(size_t slot) const;

private:
    std::unordered_map<Key, size_t> m_SlotOf;
    std::vector<char> m_IsTaken;
    std::vector<size_t> m_Free;
};

extern template class SlotIndex<int64_t>;
extern template class SlotIndex<std::string>;

// What every keyed table says of a key that is added twice, and of one that it lacks.
void WarnRepeatedKey(std::string_view who, std::string_view key);
void WarnMissingKey(std::string_view who, std::string_view key);
