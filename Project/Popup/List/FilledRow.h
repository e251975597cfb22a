#pragma once

#include "Project/Popup/Common/View.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/List/RecyclerRow.h"

// A row that needs no class of its own: the list gets a function that draws the record and binds the buttons.
template <class T>
class FilledRow : public RecyclerRow<T>
{
public:
    std::function<void(View, const Ptr<T>&)> m_Fill;

private:
    void SetUIData() override { m_Fill(View(this->Node()), this->m_Data); }
};

// Fills the list with a row for each record. `fill` draws the record in its row.
//
//     ShowFilledRows(*m_List, "GiftItemUI", Gifts(), std::bind_front(&GiftPopup::FillRow, this));
template <class T>
void ShowFilledRows(PlainListUI& list, std::string_view rowName, const std::vector<Ptr<T>>& records,
                    decltype(FilledRow<T>::m_Fill) fill)
{
    list.Show<FilledRow<T>>(rowName, records, [fill](FilledRow<T>& row) { row.m_Fill = fill; });
}
