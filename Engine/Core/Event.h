#pragma once

#include "Engine/Core/Handler.h"

#include <algorithm>

// A list of handlers, which Raise calls in the order in which they were added. A handler may add or remove handlers, or
// even destroy the event: a handler removed during a raise is skipped, and an added one waits for the next raise.
// Handlers whose owner is dead are removed.
template <class... Args>
class Event
{
public:
    using List = std::vector<Handler<Args...>>;

    Event() = default;
    Event(Event&&) = default;
    Event& operator=(Event&&) = default;

    // A handler that is already in the list is not added again.
    void Add(const Handler<Args...>& handler) const
    {
        if (!m_List)
            m_List = std::make_shared<List>();
        DropTheDead(*m_List);
        if (handler && !Holds(*m_List, handler))
            m_List->push_back(handler);
    }

    void Remove(const Handler<Args...>& handler) const
    {
        RemoveIf([&](const Handler<Args...>& held) { return held == handler; });
    }

    template <class Predicate>
    void RemoveIf(Predicate matches) const
    {
        if (m_List)
            std::erase_if(*m_List, matches);
    }

    void Clear()
    {
        if (m_List)
            m_List->clear();
    }

    size_t Count() const { return m_List ? m_List->size() : 0; }
    List Handlers() const { return m_List ? *m_List : List(); }

    void Raise(Args... args) const
    {
        if (Count() == 0)
            return;
        const std::shared_ptr<List> list = m_List;
        for (const Handler<Args...>& handler : List(*list))
            if (Holds(*list, handler))
                handler.CallIfAlive(args...);
        DropTheDead(*list);
    }

private:
    static void DropTheDead(List& list)
    {
        std::erase_if(list, [](const Handler<Args...>& handler) { return handler.HasDeadOwner(); });
    }

    static bool Holds(const List& list, const Handler<Args...>& handler)
    {
        return std::find(list.begin(), list.end(), handler) != list.end();
    }

    mutable std::shared_ptr<List> m_List;
};
