#pragma once

#include "Project/Popup/List/RecyclerRow.h"

class Panel;
class ScrollView;
class Tween;

// The base class of a long list. However many records there are, it creates only as many rows as are visible at once,
// and gives them other records as the player scrolls. CommonListUI has the panel, the scroll bar and the message for an
// empty list. An example:
//
//     class GiftPopupContentsUI : public RecyclerView
//     {
//         void OnStart() override
//         {
//             m_List = Node().Find<CommonListUI>("Anchor_TL/Offset/ListUI");
//             SetRecyclerView<GiftItemUI>(m_List->ItemPanel(), m_List->ItemPanel()->Find("GiftItemUI"), Gifts());
//         }
//         void OnGiftsChanged() { UpdateRecyclerView(Gifts(), true); }
//         void ShowEmptyMessageUI(bool isEmpty) override { m_List->ShowEmptyMessage(isEmpty, NoGifts); }
//
//         Ref<CommonListUI> m_List;
//     };
//
// The list compares records with their `bool Equals(const T&) const` and `GetHashCode() const`. Without these
// functions, a record equals only itself. Sorting uses `int CompareTo(const T&) const`.
class RecyclerView : public Component
{
protected:
    template <class Row>
    using RecordsOf = std::vector<Ptr<typename Row::Record>>;

    // Fills the list with new records, and shows its start. `itemPanelObj` is the panel that scrolls. `itemSrcObj` is a
    // hidden row inside this panel, from which all rows are copied. The touch area of its "BGSprite" must be as high as
    // the distance between two rows. `setViewUIData` sets further fields of a new row, before the row's OnCreate runs.
    template <class Row>
    void SetRecyclerView(const Ref<SceneObject>& itemPanelObj, const Ref<SceneObject>& itemSrcObj,
                         const RecordsOf<Row>& itemDataList, std::function<void(Row&)> setViewUIData = {},
                         bool itemEffect = true)
    {
        Fill(itemPanelObj, itemSrcObj, KindOf<Row>(std::move(setViewUIData)), Erased(itemDataList), itemEffect);
    }
    // True from the time when the list is filled until it is cleared.
    bool IsListLoaded() const;
    void ClearViewItem();

    // Removes the records that are missing from `newDataList`, and appends those that are new. Then sorts the list if
    // `isSort` is true. If no record is removed or added, the rows are neither sorted nor redrawn.
    template <class T>
    void UpdateRecyclerView(const std::vector<Ptr<T>>& newDataList, bool isSort)
    {
        if (TakesRecords(typeid(T)))
            Merge(Erased(newDataList), isSort);
    }
    // Replaces the records, and keeps the scroll position. The rows have the order of `newDataList`. But with
    // `keepsPlaces`, records that are already in the list keep their old order, and new ones are appended.
    template <class T>
    void ReplaceRecyclerView(const std::vector<Ptr<T>>& newDataList, bool keepsPlaces = false)
    {
        if (!TakesRecords(typeid(T)))
            return;
        Records records = Erased(newDataList);
        if (keepsPlaces)
            KeepPlaces(records);
        Replace(std::move(records));
    }
    // Replaces the record that the row shows.
    template <class Row>
    void UpdateRecyclerViewData(const Ref<Row>& row, const Ptr<typename Row::Record>& newData)
    {
        ReplaceAt(row, newData.Shared());
    }
    // The rows that are shown, from the top.
    template <class Row>
    std::vector<Ref<Row>> ViewItemUIDataList() const
    {
        std::vector<Ref<Row>> rows;
        for (const size_t view : ShownViews())
            if (const Ref<Row> row = m_Views[view].row.As<Row>())
                rows.push_back(row);
        return rows;
    }
    // `ShowEffectItemUI` plays the entrance animation of all shown rows. `ShowEffectNewItemUI` plays it only for the
    // rows that the last change has created.
    void ShowEffectItemUI();
    void ShowEffectNewItemUI();

    virtual void ShowEmptyMessageUI(bool isEmpty) = 0;
    // Called after the list has scrolled or changed. An override must call the base function.
    virtual void OnScrollValueChange();

    void OnDestroy() override { ClearViewItem(); }

private:
    using Record = std::shared_ptr<void>;
    using Records = std::vector<Record>;
    using AnyRow = PopupCommonItemUIBase;

    // What the list knows of the classes of its rows and records.
    struct Kind
    {
        const std::type_info* record = nullptr;
        std::function<Ref<AnyRow>(SceneObject&, const Record&, float width)> addRow;
        void (*bind)(AnyRow&, const Record&) = nullptr;
        bool (*equals)(const void*, const void*) = [](const void* a, const void* b) { return a == b; };
        size_t (*hash)(const void*) = [](const void* record) { return reinterpret_cast<size_t>(record); };
        int (*compare)(const void*, const void*) = nullptr;
    };

    struct ItemViewStatus
    {
        Ref<AnyRow> row;
        // The index of the shown record; nothing while the row is hidden.
        std::optional<int> dataIndex;
        std::vector<Ref<Tween>> entrance;
    };

    // The place of a shown row, and its record. SkipTapsOnMovedRows compares these before and after a change of the
    // list.
    struct Sight
    {
        Ref<AnyRow> row;
        float y = 0;
        Record record;
    };

    template <class T>
    static Records Erased(const std::vector<Ptr<T>>& list)
    {
        Records records;
        records.reserve(list.size());
        for (const Ptr<T>& record : list)
            if (record)
                records.push_back(record.Shared());
        return records;
    }

    template <class Row, class T = typename Row::Record>
    static Kind KindOf(std::function<void(Row&)> setViewUIData)
    {
        Kind kind{.record = &typeid(T)};
        kind.addRow = [setViewUIData](SceneObject& object, const Record& record, float width) -> Ref<AnyRow>
        {
            const Ref<Row> row = object.Add<Row>();
            row->m_Data = std::static_pointer_cast<T>(record);
            row->m_StretchXWidth = width;
            if (setViewUIData)
                setViewUIData(*row);
            return row;
        };
        kind.bind = [](AnyRow& row, const Record& record)
        { static_cast<Row&>(row).UpdateItemUI(std::static_pointer_cast<T>(record)); };
        constexpr bool EQUALS = requires(const T& record) {
            {
                record.Equals(record)
            } -> std::same_as<bool>;
        };
        constexpr bool COMPARES = requires(const T& record) {
            {
                record.CompareTo(record)
            } -> std::same_as<int>;
        };
        static_assert(
            EQUALS || !requires { &T::Equals; }, "a list needs bool Equals(const T&) const");
        static_assert(
            COMPARES || !requires { &T::CompareTo; }, "a list needs int CompareTo(const T&) const");
        if constexpr (EQUALS)
        {
            kind.equals = [](const void* a, const void* b) { return a == b || As<T>(a).Equals(As<T>(b)); };
            kind.hash = [](const void* record) { return static_cast<size_t>(As<T>(record).GetHashCode()); };
        }
        if constexpr (COMPARES)
            kind.compare = [](const void* a, const void* b) { return As<T>(a).CompareTo(As<T>(b)); };
        return kind;
    }

    template <class T>
    static const T& As(const void* record)
    {
        return *static_cast<const T*>(record);
    }

    // Returns false once the list is destroyed, since a late reply may still try to update it. Throws if the list isn't
    // filled with records of this class.
    bool TakesRecords(const std::type_info& type) const;
    void Fill(const Ref<SceneObject>& itemPanelObj, const Ref<SceneObject>& itemSrcObj, Kind kind, Records records,
              bool itemEffect);
    size_t KeepPlaces(Records& records) const;
    void Merge(Records records, bool isSort);
    void Replace(Records records);
    std::vector<Sight> Sights() const;
    void SkipTapsOnMovedRows(const std::vector<Sight>& before) const;
    void ReplaceAt(const Ref<AnyRow>& row, const Record& record);

    void Recount(bool isReset);
    void CatchUp();
    bool IsShown(int dataIndex) const;
    size_t MaxViewItemCount() const;
    void GrowPool();
    std::pair<int, int> VisibleRange() const;
    void Show(ItemViewStatus& view, int dataIndex);
    void Hide(ItemViewStatus& view);
    std::vector<size_t> ShownViews() const;
    void PlayEntrance(size_t firstView);
    static void EndEntrance(ItemViewStatus& view);

    Kind m_Kind;
    Records m_ItemDataList;
    std::vector<ItemViewStatus> m_Views;
    Ref<Panel> m_ItemPanel;
    Ref<ScrollView> m_ScrollView;
    Ref<SceneObject> m_ItemSrcObj;
    // An empty object that is as high as all rows together. The scroll view needs it, since only the visible rows are
    // created.
    Ref<SceneObject> m_SpacerObj;
    float m_ItemSize = 1;
    bool m_IsItemEffect = true;
    size_t m_FirstNewView = 0;
    // For a list that has changed while it was hidden: whether it scrolls to its start when it is shown again.
    std::optional<bool> m_PendingReset;
};
