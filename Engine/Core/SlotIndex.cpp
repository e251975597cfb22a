#include "Engine/Core/SlotIndex.h"

#include "Engine/Core/Log.h"

template <class Key>
SlotIndex<Key>::SlotIndex() = default;
template <class Key>
SlotIndex<Key>::SlotIndex(const SlotIndex&) = default;
template <class Key>
SlotIndex<Key>::SlotIndex(SlotIndex&&) noexcept = default;
template <class Key>
SlotIndex<Key>& SlotIndex<Key>::operator=(const SlotIndex&) = default;
template <class Key>
SlotIndex<Key>& SlotIndex<Key>::operator=(SlotIndex&&) noexcept = default;
template <class Key>
SlotIndex<Key>::~SlotIndex() = default;

template <class Key>
size_t SlotIndex<Key>::Find(const Key& key) const
{
    const auto found = m_SlotOf.find(key);
    return found == m_SlotOf.end() ? NONE : found->second;
}

template <class Key>
size_t SlotIndex<Key>::Take(const Key& key)
{
    const auto [found, isNew] = m_SlotOf.try_emplace(key, m_Free.empty() ? m_IsTaken.size() : m_Free.back());
    if (isNew && m_Free.empty())
        m_IsTaken.emplace_back();
    else if (isNew)
        m_Free.pop_back();
    m_IsTaken[found->second] = true;
    return found->second;
}

template <class Key>
size_t SlotIndex<Key>::Free(const Key& key)
{
    const size_t slot = Find(key);
    if (slot == NONE)
        return NONE;
    m_SlotOf.erase(key);
    m_IsTaken[slot] = false;
    m_Free.push_back(slot);
    return slot;
}

template <class Key>
size_t SlotIndex<Key>::NextTaken(size_t slot) const
{
    while (slot < m_IsTaken.size() && !m_IsTaken[slot])
        ++slot;
    return slot < m_IsTaken.size() ? slot : NONE;
}

template class SlotIndex<int64_t>;
template class SlotIndex<std::string>;

void WarnRepeatedKey(std::string_view who, std::string_view key)
{
    Log::Warning(std::string(who).append("(").append(key).append(") key has already existed!"));
}

void WarnMissingKey(std::string_view who, std::string_view key)
{
    Log::Warning(std::string(who).append("(").append(key).append("): key has not found!"));
}
