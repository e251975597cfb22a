#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/List/RecyclerView.h"

// A long list for a popup that does the asking and sending itself, and so needs no contents of its own.
//
//     m_List = PlainListUI::On(view["ListUI"], NoGifts);          a CommonListUI, and what it says when it is empty
//     m_List->Show<GiftItemUI>("GiftItemUI", Gifts(), [this](GiftItemUI& row) { row.m_OnTake = HANDLER(Take); });
class PlainListUI : public RecyclerView
{
public:
    static Ref<PlainListUI> On(const Ref<SceneObject>& listUI, DisplayText emptyMessage = {});

    // The first time, and after Clear, from its start. Later it stays where it is scrolled to, and draws its rows anew.
    template <class Row>
    void Show(std::string_view rowName, const RecordsOf<Row>& records, std::function<void(Row&)> setUp = {})
    {
        if (IsListLoaded())
            ReplaceRecyclerView(records, m_KeepsPlaces);
        else
            SetRecyclerView<Row>(ItemPanel(), ItemPanel()->Find(rowName), records, std::move(setUp));
    }
    // Neither rows nor the message.
    void Clear();
    // Brings this record's row into the middle.
    void ScrollTo(std::string_view rowName, size_t index);

    DisplayText m_EmptyMessage;
    // When it is shown again, no row changes its place, and new ones come last: whoever has chosen one finds it there.
    bool m_KeepsPlaces = false;

private:
    Ref<SceneObject> ItemPanel() const;
    void ShowEmptyMessageUI(bool isEmpty) override;
};
