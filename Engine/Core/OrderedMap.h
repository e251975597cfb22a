#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/SlotIndex.h"

#include <iterator>
#include <utility>

// A map whose entries are in the order in which they were added. One exception: a new entry takes the place of a
// removed one, if there is any. The map may change during an iteration. Adding an entry invalidates references to all
// entries. Keys are integers, enumerations or strings.
template <class K, class V>
class OrderedMap
{
public:
    struct Entry
    {
        K first;
        V second;
    };

    // If the key exists already, keeps its value, logs a warning that starts with `who`, and returns false.
    bool Add(const K& key, V value, std::string_view who = "OrderedMap::Add")
    {
        if (Contains(key))
        {
            WarnRepeatedKey(who, KeyText(key));
            return false;
        }
        Set(key, std::move(value));
        return true;
    }

    // Adds or replaces a value. A replaced entry keeps its place in the order.
    V& Set(const K& key, V value)
    {
        const size_t slot = m_Index.Take(IndexKey(key));
        if (slot == m_Slots.size())
            m_Slots.push_back({key, std::move(value)});
        else
            m_Slots[slot] = {key, std::move(value)};
        return m_Slots[slot].second;
    }

    bool Remove(const K& key)
    {
        const size_t slot = m_Index.Free(IndexKey(key));
        if (slot != Index::NONE)
            std::exchange(m_Slots[slot].second, V());
        return slot != Index::NONE;
    }

    void Clear() { *this = {}; }

    size_t Count() const { return m_Index.Count(); }
    bool IsEmpty() const { return Count() == 0; }
    bool Contains(const K& key) const { return m_Index.Find(IndexKey(key)) != Index::NONE; }

    const V* Find(const K& key) const
    {
        const size_t slot = m_Index.Find(IndexKey(key));
        return slot == Index::NONE ? nullptr : &m_Slots[slot].second;
    }
    V* Find(const K& key) { return const_cast<V*>(static_cast<const OrderedMap&>(*this).Find(key)); }

    // The value, or V() if the key is missing. If `who` is given, a missing key is logged.
    V Get(const K& key, std::string_view who = {}) const
    {
        if (const V* value = Find(key))
            return *value;
        if (!who.empty())
            WarnMissingKey(who, KeyText(key));
        return V();
    }

    V& operator[](const K& key)
    {
        V* value = Find(key);
        return value ? *value : Set(key, V());
    }

    std::vector<K> Keys() const { return Column(&Entry::first); }
    std::vector<V> Values() const { return Column(&Entry::second); }

    template <class Map>
    struct Walk
    {
        Map* map;
        size_t slot;

        auto& operator*() const { return map->m_Slots[slot]; }
        auto* operator->() const { return &**this; }
        bool operator==(std::default_sentinel_t) const { return slot == Index::NONE; }
        Walk& operator++()
        {
            slot = map->m_Index.NextTaken(slot + 1);
            return *this;
        }
    };

    auto begin() { return Walk<OrderedMap>{this, m_Index.NextTaken(0)}; }
    auto begin() const { return Walk<const OrderedMap>{this, m_Index.NextTaken(0)}; }
    std::default_sentinel_t end() const { return {}; }

private:
    static constexpr bool HAS_TEXT_KEYS = std::is_same_v<K, std::string>;
    static_assert(HAS_TEXT_KEYS || std::is_integral_v<K> || std::is_enum_v<K>);
    using Index = SlotIndex<std::conditional_t<HAS_TEXT_KEYS, std::string, int64_t>>;

    static decltype(auto) IndexKey(const K& key)
    {
        if constexpr (HAS_TEXT_KEYS)
            return key;
        else
            return static_cast<int64_t>(key);
    }

    static std::string KeyText(const K& key)
    {
        if constexpr (HAS_TEXT_KEYS)
            return key;
        else if constexpr (NamedEnum<K>)
            return NameOf(key);
        else
            return std::to_string(IndexKey(key));
    }

    template <class T>
    std::vector<T> Column(T Entry::*field) const
    {
        std::vector<T> column(Count());
        for (size_t row = 0; const Entry& entry : *this)
            column[row++] = entry.*field;
        return column;
    }

    Index m_Index;
    std::vector<Entry> m_Slots;
};
