#include "Project/Popup/List/PagerUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT(PagerUI, "pager");

void PagerUI::OnCreate()
{
    const View view = Node();
    view.OnTap("PrevEnd", {this, [this] { Back(0, m_Ask); }});
    view.OnTap("Prev", {this, [this] { Back(m_Page - 1, m_Ask); }});
    view.OnTap("Next", {this, [this] { Forward(m_Page + 1, m_Ask); }});
    view.OnTap("NextEnd", {this, [this] { Forward(m_LastPage, m_Ask); }});
}

void PagerUI::Back(int64_t page, const Handler<int64_t>& ask)
{
    if (m_Page == 0)
        return GL::Inst().ShowInstantMessage(m_AtFirstPage.value_or(Message::NoInfoPrevMessage));
    ask(page);
}

void PagerUI::Forward(int64_t page, const Handler<int64_t>& ask)
{
    if (m_Page >= m_LastPage)
        return GL::Inst().ShowInstantMessage(m_AtLastPage.value_or(Message::NoInfoNextMessage));
    ask(page);
}

bool PagerUI::Arrived(int64_t page, int64_t total, int64_t perPage)
{
    m_LastPage = total > 0 && perPage > 0 ? (total - 1) / perPage : 0;
    if (page > m_LastPage)
    {
        m_Ask(m_LastPage);
        return false;
    }
    m_Page = std::max<int64_t>(page, 0);
    View(Node()).SetText("PageLabel", Format("{0} / {1}", m_Page + 1, m_LastPage + 1));
    return true;
}
