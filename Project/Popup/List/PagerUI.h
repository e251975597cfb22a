#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Global/DisplayText.h"

#include <optional>

// The four buttons below a list that is loaded page by page; the template is "Kit/Pager". A tap only requests a page
// through `m_Ask`, and the page turns when `Arrived` is called. Pages count from 0.
class PagerUI : public Component
{
public:
    // Must be called when a page has been loaded. If this page no longer exists, requests the last page and returns
    // false. If `perPage` is 0, there is only one page.
    bool Arrived(int64_t page, int64_t total, int64_t perPage);
    void Reload() { m_Ask(m_Page); }
    void Turn(bool isNext, const Handler<int64_t>& ask) { isNext ? Forward(m_Page + 1, ask) : Back(m_Page - 1, ask); }
    int64_t Page() const { return m_Page; }

    Handler<int64_t> m_Ask;
    // The messages for a tap on "back" on the first page, and for a tap on "next" on the last page. If not set, the
    // usual messages are shown.
    std::optional<Message> m_AtFirstPage, m_AtLastPage;

private:
    void OnCreate() override;
    void Back(int64_t page, const Handler<int64_t>& ask);
    void Forward(int64_t page, const Handler<int64_t>& ask);

    int64_t m_Page = 0;
    int64_t m_LastPage = 0;
};
