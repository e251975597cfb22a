#include "Project/Popup/List/ColumnTitleUI.h"

#include "Engine/Scene/Templates.h"
#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Popup/Common/PopupCommonIconTextUI.h"
#include "Project/Popup/Common/PopupCommonItemUIBase.h"

REGISTER_COMPONENT(ColumnTitleUI, "column-title");

namespace
{
using Align = PopupCommonIconTextUI::Align;

Align AlignOf(Pivot pivot)
{
    return pivot == Pivot::Left ? Align::Left : pivot == Pivot::Right ? Align::Right : Align::Center;
}
} // namespace

void ColumnTitleUI::SetData(GLEnum::PopupIconType icon, DisplayText title)
{
    m_Icon = icon;
    m_Title = std::move(title);
    const Ref<PopupCommonIconTextUI> pair = PopupCommonItemUIBase::SetIconTextUI(Node(), icon, m_Title);
    pair->m_Align = AlignOf(GetPivot());
    pair->m_MaxWidth = Size().x;
    pair->m_Ground = m_Ground;
    pair->UpdateUIData();
}

void ColumnTitleUI::OnResized()
{
    if (Node().InChildren<PopupCommonIconTextUI>())
        SetData(m_Icon, m_Title);
}

void ColumnTitleUI::Read(const Attributes& attributes)
{
    Widget::Read(attributes);
    m_Icon = attributes.Choice("icon", GLEnum::PopupIconType::None);
    m_Title = attributes.Choice("title", Caption::None);
    m_Ground = attributes.Choice("ground", m_Ground);
}
