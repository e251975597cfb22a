// Benchmarks of long lists. A large number of records must not make scrolling slower.
#include "Benchmarks/Bench.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Popup/List/RecyclerView.h"

namespace
{
struct Unit
{
    bool Equals(const Unit& other) const { return id == other.id; }
    int GetHashCode() const { return id; }

    int id = 0;
};

class UnitItemUI : public RecyclerRow<Unit>
{
    // Every number has seven digits, so that the texts of all rows are equally long.
    void SetUIData() override
    {
        m_AnchorLOffsetObj->Find<Label>("NameLabel")->SetText("Company " + std::to_string(1'000'000 + m_Data->id));
    }
};

struct UnitList : RecyclerView
{
    using RecyclerView::SetRecyclerView;
    using RecyclerView::UpdateRecyclerView;

    void ShowEmptyMessageUI(bool) override {}
};

std::vector<Ptr<Unit>> Units(int first, int count)
{
    std::vector<Ptr<Unit>> units;
    for (int id = first; id < first + count; ++id)
        units.push_back(MakePtr<Unit>(id));
    return units;
}

struct ListScreen
{
    explicit ListScreen(int count)
    {
        const Ref<SceneObject> root = app.Root().Load("Prefabs/Samples/LongList");
        root->SetPosition({-620, 212});
        panel = root->Find("ItemPanel");
        list = root->Add<UnitList>();
        list->SetRecyclerView<UnitItemUI>(panel, panel->Find("UnitItemUI"), Units(0, count), {}, false);
        panel->Get<ScrollView>()->SetAmount(0.5f);
        app.Frame();
    }

    BenchApp app;
    Ref<SceneObject> panel;
    Ref<UnitList> list;
};

// Measures a frame of a fast swipe to and fro in the middle of the list. In every other frame a new row comes into
// view.
void Scroll(benchmark::State& state, int count)
{
    ListScreen screen(count);
    const Ref<ScrollView> view = screen.panel->Get<ScrollView>();
    int frame = 0;
    for (auto _ : state)
    {
        view->MoveBy({0, frame++ / 64 % 2 == 0 ? 71.f : -71.f});
        screen.app.Frame();
    }
}

void ListOf100(benchmark::State& state)
{
    Scroll(state, 100);
}
BENCHMARK(ListOf100);
LIMIT(ListOf100, 0.2);

void ListOf100000(benchmark::State& state)
{
    Scroll(state, 100'000);
}
BENCHMARK(ListOf100000);
LIMIT(ListOf100000, 1.3, "ListOf100");

// Each round removes one record from the list and adds another.
void MergeOf10000(benchmark::State& state)
{
    ListScreen screen(10'000);
    const std::vector<Ptr<Unit>> versions[] = {Units(1, 10'000), Units(0, 10'000)};
    size_t round = 0;
    for (auto _ : state)
        screen.list->UpdateRecyclerView(versions[round++ % 2], false);
}
BENCHMARK(MergeOf10000);
LIMIT(MergeOf10000, 4);
} // namespace
