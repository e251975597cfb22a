#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The part of an OrderedMap that doesn't depend on the type of its values: which key has which slot. It is compiled
// only twice, for integer and for string keys, which keeps the program small.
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
    // The slot of the key. A new key gets the slot that was freed last or, if none is free, a new slot at the end.
    size_t Take(const Key& key);
    // Removes the key. Returns the slot that it had, or NONE if the key was missing.
    size_t Free(const Key& key);
    // The first slot in use at or after `slot`, or NONE.
    size_t NextTaken(size_t slot) const;

private:
    std::unordered_map<Key, size_t> m_SlotOf;
    std::vector<char> m_IsTaken;
    std::vector<size_t> m_Free;
};

extern template class SlotIndex<int64_t>;
extern template class SlotIndex<std::string>;

// Warn that a key was added twice, or that a key is missing. `who` is the function that reports it.
void WarnRepeatedKey(std::string_view who, std::string_view key);
void WarnMissingKey(std::string_view who, std::string_view key);
