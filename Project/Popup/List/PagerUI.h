#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Global/DisplayText.h"

#include <optional>

// The four buttons under a list that comes a page at a time: the template "Kit/Pager". It only asks: the page turns
// when it has arrived. Pages count from 0.
class PagerUI : public Component
{
public:
    // False when that page is gone: the last one is asked for instead. No size of a page means one page.
    bool Arrived(int64_t page, int64_t total, int64_t perPage);
    void Reload() { m_Ask(m_Page); }
    // As the two inner buttons do, but `ask` is told the page.
    void Turn(bool isNext, const Handler<int64_t>& ask) { isNext ? Forward(m_Page + 1, ask) : Back(m_Page - 1, ask); }
    int64_t Page() const { return m_Page; }

    Handler<int64_t> m_Ask;
    // The toasts at the ends, where they are not those of a list.
    std::optional<Message> m_AtFirstPage, m_AtLastPage;

private:
    void OnCreate() override;
    void Back(int64_t page, const Handler<int64_t>& ask);
    void Forward(int64_t page, const Handler<int64_t>& ask);

    int64_t m_Page = 0;
    int64_t m_LastPage = 0;
};
