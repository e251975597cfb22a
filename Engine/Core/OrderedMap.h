#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Core/NamedEnum.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <unordered_map>
#include <vector>

// A keyed table that walks its entries in the order of their slots; a new entry takes the slot freed last. A walk goes
// on safely when the table changes under it, but a reference to an entry does not outlive an addition.
template <class K, class V>
class OrderedMap
{
public:
    using Entry = std::pair<K, V>;

    // Keeps the first entry of a key, and warns in the name of `who`.
    bool Add(const K& key, V value, std::string_view who = "OrderedMap::Add")
    {
        if (Contains(key))
        {
            Log::Warning(std::string(who) + "(" + KeyText(key) + ") key has already existed!");
            return false;
        }
        Set(key, std::move(value));
        return true;
    }

    // A replaced entry keeps its slot.
    V& Set(const K& key, V value)
    {
        const auto [found, isNew] = m_SlotOf.try_emplace(key, m_Free.empty() ? m_Slots.size() : m_Free.back());
        if (isNew && m_Free.empty())
            m_Slots.emplace_back();
        else if (isNew)
            m_Free.pop_back();
        return m_Slots[found->second].emplace(found->first, std::move(value)).second;
    }

    bool Remove(const K& key)
    {
        const auto found = m_SlotOf.find(key);
        if (found == m_SlotOf.end())
            return false;
        m_Free.push_back(found->second);
        m_SlotOf.erase(found);
        m_Slots[m_Free.back()].reset();
        return true;
    }

    void Clear() { *this = {}; }

    size_t Count() const { return m_SlotOf.size(); }
    bool IsEmpty() const { return m_SlotOf.empty(); }
    bool Contains(const K& key) const { return m_SlotOf.contains(key); }

    const V* Find(const K& key) const
    {
        const auto found = m_SlotOf.find(key);
        return found == m_SlotOf.end() ? nullptr : &m_Slots[found->second]->second;
    }
    V* Find(const K& key) { return const_cast<V*>(static_cast<const OrderedMap&>(*this).Find(key)); }

    // The value, or the default of its type; a miss warns in the name of `who`, if one is given.
    V Get(const K& key, std::string_view who = {}) const
    {
        if (const V* value = Find(key))
            return *value;
        if (!who.empty())
            Log::Warning(std::string(who) + "(" + KeyText(key) + "): key has not found!");
        return V();
    }

    // The value, added as the default of its type when it is missing.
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

        auto& operator*() const { return *map->m_Slots[slot]; }
        auto* operator->() const { return &**this; }
        bool operator==(std::default_sentinel_t) const { return slot >= map->m_Slots.size(); }
        Walk& operator++()
        {
            do
                ++slot;
            while (slot < map->m_Slots.size() && !map->m_Slots[slot]);
            return *this;
        }
    };

    auto begin() { return ++Walk<OrderedMap>{this, BEFORE_FIRST}; }
    auto begin() const { return ++Walk<const OrderedMap>{this, BEFORE_FIRST}; }
    std::default_sentinel_t end() const { return {}; }

private:
    static constexpr size_t BEFORE_FIRST = static_cast<size_t>(-1);

    static std::string KeyText(const K& key)
    {
        if constexpr (NamedEnum<K>)
            return NameOf(key);
        else if constexpr (std::is_integral_v<K> || std::is_enum_v<K>)
            return std::to_string(static_cast<long long>(key));
        else
            return std::string(key);
    }

    template <class T>
    std::vector<T> Column(T Entry::*field) const
    {
        std::vector<T> column;
        column.reserve(Count());
        for (const Entry& entry : *this)
            column.push_back(entry.*field);
        return column;
    }

    std::vector<std::optional<Entry>> m_Slots;
    std::vector<size_t> m_Free;
    std::unordered_map<K, size_t> m_SlotOf;
};
