#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopupContensUI.h"

namespace
{
std::vector<int> TickedOf(const std::vector<SelectBoxPopup::CheckBoxItem>& items)
{
    std::vector<int> ticked;
    for (size_t index = 0; index < items.size(); ++index)
        if (items[index].IsCheck)
            ticked.push_back(int(index));
    return ticked;
}
} // namespace

void SelectBoxPopup::InitDefaults()
{
    m_TitleString = DisplayText(Caption::SortTitle);
    m_ContentsTitleString = DisplayText(Caption::SortSubTitle);
}

void SelectBoxPopup::InitScripts()
{
    AddContents<SelectBoxPopupContensUI>([this](SelectBoxPopupContensUI& ui) { ui.m_Popup = this; });
    ScalablePopupBase::InitScripts();
}

void SelectBoxPopup::DestroyPopup()
{
    if (m_IsChange && m_SelectBoxCallback)
    {
        Report(m_SelectBoxCallback, TickedOf(m_CheckBoxItemList));
        Report(m_SubSelectBoxCallback, TickedOf(m_SubCheckBoxItemList));
    }
    ScalablePopupBase::DestroyPopup();
}
