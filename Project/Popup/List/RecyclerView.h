#pragma once

#include "Project/Popup/List/RecyclerRow.h"

class Panel;
class ScrollView;
class Tween;

// The base of contents that show a long list. However many records it has, it keeps a window's worth of rows, and hands
// them other records as the player scrolls. CommonListUI is its panel, bar and empty message. A whole list:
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
// Merging asks a record for `bool Equals(const T&) const` and `GetHashCode() const`; without them it equals only
// itself. Sorting asks for `int CompareTo(const T&) const`. Each fill may bring other classes of rows and records.
class RecyclerView : public Component
{
protected:
    template <class Row>
    using RecordsOf = std::vector<Ptr<typename Row::Record>>;

    // Fills the list anew, and shows its start. The window is the clip area of `itemPanelObj`, which scrolls.
    // `itemSrcObj` is a hidden row below it: the touch area of its "BGSprite" is as high as the step from row to row,
    // and with a widget on its root the rows fade in. A new row has its record and the window's width when
    // `setViewUIData` gives it whatever else it needs, and is created after that.
    template <class Row>
    void SetRecyclerView(const Ref<SceneObject>& itemPanelObj, const Ref<SceneObject>& itemSrcObj,
                         const RecordsOf<Row>& itemDataList, std::function<void(Row&)> setViewUIData = {},
                         bool itemEffect = true)
    {
        Fill(itemPanelObj, itemSrcObj, KindOf<Row>(std::move(setViewUIData)), Erased(itemDataList), itemEffect);
    }
    // Whether there is a list to update: from a fill until it is cleared.
    bool IsListLoaded() const;
    void ClearViewItem();

    // Merges, and stays where it is scrolled to. A record that has an equal in the list takes that one's place, missing
    // ones go, new ones are appended. When none comes or goes, nothing is sorted or drawn again.
    template <class T>
    void UpdateRecyclerView(const std::vector<Ptr<T>>& newDataList, bool isSort)
    {
        if (TakesRecords(typeid(T)))
            Merge(Erased(newDataList), isSort);
    }
    // Shows just these, in this order, and stays where it is scrolled to. With `keepsPlaces`, those that it shows
    // already stay in their order, and new ones are appended.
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
    // The shown rows come in one after another; or only those that the last change has made.
    void ShowEffectItemUI();
    void ShowEffectNewItemUI();

    virtual void ShowEmptyMessageUI(bool isEmpty) = 0;
    // After the list has moved or changed. An override calls this one.
    virtual void OnScrollValueChange();

    void OnDestroy() override { ClearViewItem(); }

private:
    using Record = std::shared_ptr<void>;
    using Records = std::vector<Record>;
    using AnyRow = PopupCommonItemUIBase;

    // All that the list knows of its rows' and records' classes.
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
        // None while it is hidden.
        std::optional<int> dataIndex;
        std::vector<Ref<Tween>> entrance;
    };

    // What the player sees where.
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

    // Not once it is destroyed, which a late reply need not know. Throws for another class than it was filled with.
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
    // As high as all rows together, so that the scroll view measures those that don't exist too.
    Ref<SceneObject> m_SpacerObj;
    float m_ItemSize = 1;
    bool m_IsItemEffect = true;
    size_t m_FirstNewView = 0;
    // What is hidden can't be measured: whether the list then goes back to its start when it is shown.
    std::optional<bool> m_PendingReset;
};
