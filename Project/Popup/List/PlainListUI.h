#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/List/RecyclerView.h"

// A ready-made long list. `On` takes the object of a CommonListUI, and the message for an empty list:
//
//     m_List = PlainListUI::On(view["ListUI"], NoGifts);
//     m_List->Show<GiftItemUI>("GiftItemUI", Gifts(), [this](GiftItemUI& row) { row.m_OnTake = HANDLER(Take); });
class PlainListUI : public RecyclerView
{
public:
    static Ref<PlainListUI> On(const Ref<SceneObject>& listUI, DisplayText emptyMessage = {});

    // The first call, and the first one after Clear, shows the start of the list. Later calls redraw the rows and keep
    // the scroll position.
    template <class Row>
    void Show(std::string_view rowName, const RecordsOf<Row>& records, std::function<void(Row&)> setUp = {})
    {
        if (IsListLoaded())
            ReplaceRecyclerView(records, m_KeepsPlaces);
        else
            SetRecyclerView<Row>(ItemPanel(), ItemPanel()->Find(rowName), records, std::move(setUp));
    }
    // Removes the rows, and hides the message for an empty list.
    void Clear();
    // Scrolls until the row with this index is in the middle.
    void ScrollTo(std::string_view rowName, size_t index);

    DisplayText m_EmptyMessage;
    // If true, a later call of Show keeps the order of the known records and appends the new ones, so that a chosen row
    // stays where the player has found it.
    bool m_KeepsPlaces = false;

private:
    Ref<SceneObject> ItemPanel() const;
    void ShowEmptyMessageUI(bool isEmpty) override;
};
