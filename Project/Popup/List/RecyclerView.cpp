#include "Project/Popup/List/RecyclerView.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Sort.h"
#include "Engine/Input/Input.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Interface/Widget.h"
#include "Project/Global/GL.h"

#include <cmath>

namespace
{
constexpr float SPACER_WIDTH = 32;
constexpr float ENTRANCE_SCALE = 0.8f;
constexpr float ENTRANCE_DURATION = 0.3f;
constexpr float ENTRANCE_GAP = 0.1f;
// A row that overlaps the window by less than this counts as outside.
constexpr double HAIR = 0.01;

struct WhenShown : Component
{
    void OnEnable() override { m_Handler.CallIfAlive(); }

    Handler<> m_Handler;
};
} // namespace

// ---- Filling the list and replacing its records

void RecyclerView::Fill(const Ref<SceneObject>& itemPanelObj, const Ref<SceneObject>& itemSrcObj, Kind kind,
                        Records records, bool itemEffect)
{
    if (!IsAlive())
        return;
    ClearViewItem();
    const Ref<TouchArea> rowArea = itemSrcObj->Find<TouchArea>("BGSprite");
    if (!itemPanelObj->Get<ScrollView>() || !rowArea || rowArea->Size().y < 1)
        throw std::logic_error("a long list needs a panel that scrolls, and a row whose BGSprite has a touch area");

    m_Kind = std::move(kind);
    m_ItemDataList = std::move(records);
    m_ItemPanel = itemPanelObj->Get<Panel>();
    m_ScrollView = itemPanelObj->Get<ScrollView>();
    m_ItemSrcObj = itemSrcObj;
    m_ItemSrcObj->SetActive(false);
    m_ItemSize = rowArea->Size().y;
    m_IsItemEffect = itemEffect;

    m_SpacerObj = GL::LoadCommonTransparentUI(itemSrcObj->Parent());
    m_SpacerObj->SetPosition({itemSrcObj->Position().x, m_ItemSize / 2});
    m_SpacerObj->Get<Widget>()->SetPivot(Pivot::Top);
    m_SpacerObj->Add<WhenShown>()->m_Handler = HANDLER(CatchUp);
    m_ScrollView->OnScroll.Add(HANDLER(OnScrollValueChange));

    if (!m_ItemDataList.empty())
        itemPanelObj->SetActive(true);
    Recount(true);
    if (itemEffect)
        ShowEffectItemUI();
}

bool RecyclerView::IsListLoaded() const
{
    // The list is loaded as long as its spacer exists. If the owner destroys all children of the panel, the spacer is
    // gone too.
    return bool(m_SpacerObj);
}

void RecyclerView::ClearViewItem()
{
    if (m_ScrollView)
        m_ScrollView->OnScroll.Remove(HANDLER(OnScrollValueChange));
    for (const ItemViewStatus& view : std::exchange(m_Views, {}))
        if (view.row)
            Destroy(view.row->Node());
    Destroy(m_SpacerObj);
    m_ItemDataList.clear();
    m_Kind = {};
}

bool RecyclerView::TakesRecords(const std::type_info& type) const
{
    if (IsAlive() && (!IsListLoaded() || *m_Kind.record != type))
        throw std::logic_error("the long list was not filled with records of " + ClassNameOf(type));
    return IsAlive();
}

// Moves the records that are already in the list to the front of `records`, in the list's order. Returns their number.
size_t RecyclerView::KeepPlaces(Records& records) const
{
    // Maps the hash of each record to its index in `records`.
    std::multimap<size_t, size_t> unmatched;
    for (size_t index = 0; index < records.size(); ++index)
        unmatched.emplace(m_Kind.hash(records[index].get()), index);

    Records known;
    for (const Record& old : m_ItemDataList)
    {
        const auto [first, last] = unmatched.equal_range(m_Kind.hash(old.get()));
        const auto equal = std::find_if(
            first, last, [&](const auto& entry) { return m_Kind.equals(old.get(), records[entry.second].get()); });
        if (equal == last)
            continue;
        known.push_back(std::move(records[equal->second]));
        unmatched.erase(equal);
    }
    const size_t count = known.size();
    std::ranges::copy_if(records, std::back_inserter(known), [](const Record& record) { return bool(record); });
    records = std::move(known);
    return count;
}

void RecyclerView::Merge(Records records, bool isSort)
{
    if (isSort && !m_Kind.compare)
        throw std::logic_error(ClassNameOf(*m_Kind.record) + " has no CompareTo to be sorted by");
    const size_t known = KeepPlaces(records);
    if (known == records.size() && known == m_ItemDataList.size())
    {
        m_ItemDataList = std::move(records);
        return;
    }
    if (isSort)
        StableSort(records, [&](const Record& a, const Record& b) { return m_Kind.compare(a.get(), b.get()); });
    Replace(std::move(records));
}

void RecyclerView::Replace(Records records)
{
    const bool wasEmpty = m_ItemDataList.empty();
    const std::vector<Sight> before = Sights();
    m_FirstNewView = m_Views.size();
    m_ItemDataList = std::move(records);
    for (ItemViewStatus& view : m_Views)
        if (view.dataIndex >= std::ssize(m_ItemDataList))
            Hide(view);
        else if (view.dataIndex)
            m_Kind.bind(*view.row, m_ItemDataList[*view.dataIndex]);

    m_ItemPanel->Node().SetActive(!m_ItemDataList.empty());
    Recount(wasEmpty);
    SkipTapsOnMovedRows(before);
    wasEmpty && m_IsItemEffect ? ShowEffectItemUI() : ShowEffectNewItemUI();
}

std::vector<RecyclerView::Sight> RecyclerView::Sights() const
{
    std::vector<Sight> sights;
    for (const ItemViewStatus& view : m_Views)
        if (view.dataIndex && view.row)
            sights.push_back({view.row, view.row->Node().WorldPosition().y, m_ItemDataList[*view.dataIndex]});
    return sights;
}

// Makes a row ignore taps for a moment if another record was in its place before. Does nothing if all visible records
// have changed, as after a page turn.
void RecyclerView::SkipTapsOnMovedRows(const std::vector<Sight>& before) const
{
    const std::vector<Sight> now = Sights();
    const auto same = [this](const Sight& a, const Sight& b) { return m_Kind.equals(a.record.get(), b.record.get()); };
    const auto isLeft = [&](const Sight& old)
    { return std::ranges::any_of(now, [&](const Sight& sight) { return same(old, sight); }); };
    if (std::ranges::none_of(before, isLeft))
        return;
    for (const Sight& old : before)
        for (const Sight& sight : now)
            if (std::abs(sight.y - old.y) < m_ItemSize / 2 && !same(old, sight) && !sight.row->TakesStrayTaps())
                App().Single<Input>().SkipTaps(sight.row->Node());
}

void RecyclerView::ReplaceAt(const Ref<AnyRow>& row, const Record& record)
{
    for (const ItemViewStatus& view : m_Views)
        if (view.row == row && view.dataIndex)
            return m_Kind.bind(*row, m_ItemDataList[*view.dataIndex] = record);
}

// ---- Rows for the visible records

void RecyclerView::Recount(bool isReset)
{
    m_SpacerObj->Get<Widget>()->SetSize({SPACER_WIDTH, m_ItemSize * float(m_ItemDataList.size())});
    if (!m_SpacerObj->IsActive())
        m_PendingReset = isReset || m_PendingReset.value_or(false);
    else if (isReset)
        m_ScrollView->ResetPosition();
    else
        m_ScrollView->KeepInBounds();
    OnScrollValueChange();
    ShowEmptyMessageUI(m_ItemDataList.empty());
}

void RecyclerView::CatchUp()
{
    if (const std::optional<bool> isReset = std::exchange(m_PendingReset, {}))
        Recount(*isReset);
}

void RecyclerView::OnScrollValueChange()
{
    if (!IsListLoaded())
        return;
    GrowPool();
    const auto [start, end] = VisibleRange();
    for (ItemViewStatus& view : m_Views)
        if (view.dataIndex && (*view.dataIndex < start || *view.dataIndex >= end))
            Hide(view);

    for (int index = start; index < end; ++index)
        if (!IsShown(index))
            Show(*std::ranges::find_if(m_Views, [](const ItemViewStatus& view) { return !view.dataIndex; }), index);
}

bool RecyclerView::IsShown(int dataIndex) const
{
    return std::ranges::find(m_Views, dataIndex, &ItemViewStatus::dataIndex) != m_Views.end();
}

size_t RecyclerView::MaxViewItemCount() const
{
    return size_t(std::ceil(m_ItemPanel->ClipSize().y / m_ItemSize)) + 1;
}

void RecyclerView::GrowPool()
{
    while (m_Views.size() < std::min(m_ItemDataList.size(), MaxViewItemCount()))
    {
        const int index = int(m_Views.size());
        const Ref<SceneObject> copy = m_ItemSrcObj->Copy();
        copy->SetName(m_ItemSrcObj->Name() + std::to_string(index));
        copy->SetY(-m_ItemSize * float(index));
        // If another row already shows this record, the new row stays hidden.
        const bool isSpare = IsShown(index);
        m_Views.push_back({m_Kind.addRow(*copy, m_ItemDataList[index], m_ItemPanel->ClipSize().x), index});
        copy->SetActive(true);
        if (isSpare)
            Hide(m_Views.back());
    }
}

std::pair<int, int> RecyclerView::VisibleRange() const
{
    // The distance from the top of the first row down to the top of the visible area.
    double offset = m_ItemSize / 2 - m_ItemPanel->LocalClip().max.y;
    for (Ref<SceneObject> holder = m_ItemSrcObj->Parent(); holder.Get() != &m_ItemPanel->Node();
         holder = holder->Parent())
        offset += holder->Position().y;

    const int count = int(m_ItemDataList.size());
    const int start = std::clamp(ToInt(std::floor((offset + HAIR) / m_ItemSize)), 0, count);
    const int end = ToInt(std::ceil((offset + m_ItemPanel->ClipSize().y - HAIR) / m_ItemSize));
    return {start, std::clamp(end, start, std::min(count, start + int(m_Views.size())))};
}

void RecyclerView::Show(ItemViewStatus& view, int dataIndex)
{
    view.dataIndex = dataIndex;
    view.row->Node().SetY(-m_ItemSize * float(dataIndex));
    m_Kind.bind(*view.row, m_ItemDataList[dataIndex]);
    view.row->Node().SetActive(true);
}

void RecyclerView::Hide(ItemViewStatus& view)
{
    view.dataIndex.reset();
    view.row->Node().SetActive(false);
    EndEntrance(view);
}

std::vector<size_t> RecyclerView::ShownViews() const
{
    std::vector<size_t> shown;
    for (size_t view = 0; view < m_Views.size(); ++view)
        if (m_Views[view].dataIndex && m_Views[view].row)
            shown.push_back(view);
    std::ranges::sort(shown, {}, [&](size_t view) { return m_Views[view].dataIndex; });
    return shown;
}

// ---- The entrance animation of rows

void RecyclerView::ShowEffectItemUI()
{
    m_IsItemEffect = true;
    PlayEntrance(0);
}

void RecyclerView::ShowEffectNewItemUI()
{
    m_IsItemEffect = true;
    PlayEntrance(m_FirstNewView);
}

// Plays the entrance animation of the shown rows whose index in `m_Views` is at least `firstView`. Rows without a
// widget have no animation.
void RecyclerView::PlayEntrance(size_t firstView)
{
    if (!IsListLoaded() || !m_ItemSrcObj->Get<Widget>())
        return;
    int turn = 0;
    for (const size_t index : ShownViews())
    {
        if (index < firstView)
            continue;
        ItemViewStatus& view = m_Views[index];
        EndEntrance(view);
        SceneObject& row = view.row->Node();
        row.SetAlpha(0);
        const TweenTiming timing{ENTRANCE_DURATION, ENTRANCE_GAP * float(turn++), Ease::In};
        view.entrance = {AddTween<TweenScale>(row, Vec2{ENTRANCE_SCALE, ENTRANCE_SCALE}, {1, 1}, timing),
                         AddTween<TweenAlpha>(row, 0.f, 1.f, timing)};
    }
}

// Ends the entrance animation of a row. While a row is hidden, its tweens would only pause, and then continue when the
// row shows its next record.
void RecyclerView::EndEntrance(ItemViewStatus& view)
{
    if (view.entrance.empty())
        return;
    for (const Ref<Tween>& tween : std::exchange(view.entrance, {}))
        Destroy(tween);
    view.row->Node().SetScale(1);
    view.row->Node().SetAlpha(1);
}
