#include "Project/Popup/List/RecyclerView.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollBar.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Popup/Common/PopupCommonIconTextUI.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Tests/Support/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
struct Unit
{
    bool Equals(const Unit& other) const { return id == other.id; }
    // A weak hash on purpose: records with the same hash need not be equal.
    int GetHashCode() const { return id / 2; }
    int CompareTo(const Unit& other) const { return Compare(id, other.id); }

    int id = 0;
    int count = 0;
};

std::vector<Ptr<Unit>> Units(const std::vector<int>& ids, int count = 0)
{
    std::vector<Ptr<Unit>> units;
    for (const int id : ids)
        units.push_back(MakePtr<Unit>(id, count));
    return units;
}

std::vector<int> Range(int first, int end)
{
    std::vector<int> ids;
    while (first < end)
        ids.push_back(first++);
    return ids;
}

struct PlainRow : RecyclerRow<Unit>
{
    using RecyclerRow::SetIconTextUI;

    void SetUIData() override
    {
        drawn = *m_Data;
        ++draws;
    }

    Unit drawn;
    int draws = 0;
};

struct List : RecyclerView
{
    using RecyclerView::ClearViewItem, RecyclerView::IsListLoaded, RecyclerView::ReplaceRecyclerView,
        RecyclerView::SetRecyclerView, RecyclerView::UpdateRecyclerView, RecyclerView::UpdateRecyclerViewData,
        RecyclerView::ViewItemUIDataList;

    void ShowEmptyMessageUI(bool isEmpty) override { Node().Get<CommonListUI>()->ShowEmptyMessage(isEmpty, "Nobody"); }
};

// Rows 100 units high in a view 530 units high.
class RecyclerViewTest : public GameTest
{
protected:
    void SetUp() override
    {
        m_Root = Build(R"(<use template="Popup/Common/CommonListUI" name="ListUI" at="-300 265" size="600 530">
                            <object name="ItemPanel">
                              <use template="Popup/Common/CommonItemRowUI" name="Row">
                                <sprite name="BGSprite" size="600 92" touch="600 100"/>
                              </use>
                            </object>
                          </use>)");
        m_Panel = m_Root->Find("ItemPanel");
        m_View = m_Panel->Get<ScrollView>();
        m_List = m_Root->Add<List>();
    }

    void Fill(const std::vector<int>& ids, bool itemEffect = false)
    {
        m_List->SetRecyclerView<PlainRow>(m_Panel, m_Panel->Find("Row"), Units(ids), {}, itemEffect);
    }
    std::vector<Ref<PlainRow>> Rows() const { return m_List->ViewItemUIDataList<PlainRow>(); }
    size_t PoolSize() const { return m_Panel->AllBelow<PlainRow>(Hidden::Include).size(); }

    template <class Read>
    auto OfRows(Read read) const
    {
        std::vector<decltype(read(std::declval<PlainRow&>()))> values;
        for (const Ref<PlainRow>& row : Rows())
            values.push_back(read(*row));
        return values;
    }
    std::vector<int> Shown() const
    {
        return OfRows([](PlainRow& row) { return row.Node().IsActive() ? row.drawn.id : -1; });
    }
    std::vector<float> Alphas() const
    {
        return OfRows([](PlainRow& row) { return row.Node().Alpha(); });
    }

    Ref<SceneObject> m_Root;
    Ref<SceneObject> m_Panel;
    Ref<ScrollView> m_View;
    Ref<List> m_List;
};

TEST_F(RecyclerViewTest, FilledInAHiddenTabItShowsItsRowsWithTheTab)
{
    const Ref<SceneObject> tab = App().Root().CreateChild("Tab", false);
    m_Root = tab->Load("Prefabs/Samples/LongList");
    m_Panel = m_Root->Find("ItemPanel");
    m_List = m_Root->Add<List>();
    m_List->SetRecyclerView<PlainRow>(m_Panel, m_Panel->Find("UnitItemUI"), Units(Range(0, 20)), {}, false);
    tab->SetActive(true);
    EXPECT_THAT(Shown(), testing::IsSupersetOf({0, 1, 2}));
    EXPECT_EQ(m_Panel->Get<ScrollView>()->Amount(), 0);
    EXPECT_TRUE(m_Panel->Get<ScrollView>()->CanScroll());
}

TEST_F(RecyclerViewTest, RecordsWithoutAnOrderCannotBeSorted)
{
    struct Row : RecyclerRow<int>
    {
        void SetUIData() override {}
    };
    m_List->SetRecyclerView<Row>(m_Panel, m_Panel->Find("Row"), {});
    EXPECT_THROW(m_List->UpdateRecyclerView(std::vector<Ptr<int>>{MakePtr<int>(1)}, true), std::logic_error);
}

TEST_F(RecyclerViewTest, ShowsJustTheRowsThatReachIntoTheWindow)
{
    Fill(Range(0, 20));
    for (const auto& [amount, first, end] : {std::tuple{0.f, 0, 6}, {0.5f, 7, 13}, {0.53f, 7, 14}, {1.f, 14, 20}})
    {
        m_View->Bar()->SetValue(amount);
        EXPECT_EQ(Shown(), Range(first, end)) << amount;
        for (const Ref<PlainRow>& row : Rows())
            EXPECT_EQ(row->Node().Position(), (Vec2{300, -100.f * row->drawn.id}));
    }
    EXPECT_EQ(PoolSize(), 7u);
    EXPECT_TRUE(m_Panel->Find("Row6"));

    m_View->SetAmount(0.5f);
    m_Panel->Get<Panel>()->SetClip({300, -365}, {600, 730});
    m_View->MoveBy({0, 1});
    EXPECT_EQ(Shown(), Range(7, 15)) << "a window that has grown";
}

TEST_F(RecyclerViewTest, TenThousandRecordsScrollOverAWindowsWorthOfRows)
{
    Fill(Range(0, 10'000));
    Step();
    m_Player.Drag("Row2/BGSprite", {0, 250});
    EXPECT_EQ(Shown().front(), 2);

    m_View->SetAmount(0.5f);
    const auto draws = [&]
    {
        int sum = 0;
        for (const Ref<PlainRow>& row : m_Panel->AllBelow<PlainRow>(Hidden::Include))
            sum += row->draws;
        return sum;
    };
    const int before = draws();
    for (int step = 0; step < 100; ++step)
        m_View->MoveBy({0, 10});
    EXPECT_EQ(draws() - before, 10) << "only a row that comes in is drawn";

    m_View->SetAmount(1);
    EXPECT_EQ(Shown(), Range(9994, 10'000));
    EXPECT_NEAR(Rows().back()->Node().WorldPosition().y, -265 + 50, 0.1);
    EXPECT_EQ(PoolSize(), 7u);
}

TEST_F(RecyclerViewTest, MergesByTheRecordsOwnEquality)
{
    const struct
    {
        std::vector<int> old, fresh;
        bool isSort;
        std::vector<int> shown;
    } cases[] = {
        {{1, 2, 3}, {4, 3, 1}, false, {1, 3, 4}}, {{3, 2}, {2, 3, 1}, true, {1, 2, 3}},
        {{3, 2, 1}, {1, 2, 3}, true, {3, 2, 1}},  {{5, 5, 6}, {6, 5, 5, 5}, false, {5, 5, 6, 5}},
        {{5, 5, 6}, {6, 5}, false, {5, 6}},       {{}, Range(0, 9), false, Range(0, 6)},
    };
    for (const auto& [old, fresh, isSort, shown] : cases)
    {
        Fill(old);
        m_List->UpdateRecyclerView(Units(fresh), isSort);
        EXPECT_EQ(Shown(), shown);
    }
    m_List->ReplaceRecyclerView(Units({8, 2, 2}));
    EXPECT_THAT(Shown(), ElementsAre(8, 2, 2));
    m_List->ReplaceRecyclerView(Units({1, 2, 8}), true);
    EXPECT_THAT(Shown(), ElementsAre(8, 2, 1));
}

TEST_F(RecyclerViewTest, ARowThatStandsWhereAnotherStoodTakesNoTapsYet)
{
    const struct
    {
        std::vector<int> before;
        float amount;
        std::vector<int> after, taking;
    } cases[] = {
        {{1, 2, 3, 4}, 0, {1, 3, 4}, {1}},
        {{1, 2, 3}, 0, {9, 1, 2, 3}, {3}},
        {{1, 2, 3}, 0, {1, 9, 3}, {1, 3}},
        // Every record is new, as after a page turn. So all rows take taps immediately.
        {{1, 2, 3}, 0, {4, 5, 6}, {4, 5, 6}},
        {{}, 0, {1, 2}, {1, 2}},
        // The list is scrolled to its end. Removing the last record moves all visible rows, so none takes taps yet.
        {Range(0, 20), 1, Range(0, 19), {}},
        // The list is scrolled to its end again. Removing the first record moves no visible row, so all take taps.
        {Range(0, 20), 1, Range(1, 20), Range(14, 20)},
    };
    for (const auto& [before, amount, after, taking] : cases)
    {
        Fill(before);
        m_View->SetAmount(amount);
        m_List->ReplaceRecyclerView(Units(after));
        std::vector<int> found;
        for (const Ref<PlainRow>& row : Rows())
            if (App().Single<Input>().TakesTaps(row->Node().Find<TouchArea>("BGSprite")))
                found.push_back(row->drawn.id);
        EXPECT_EQ(found, taking);
        App().StepFor(0.5f);
    }
}

TEST_F(RecyclerViewTest, MergingKeepsThePlaceAndDrawsOnlyWhenRecordsComeOrGo)
{
    Fill(Range(0, 10'000));
    m_View->MoveBy({0, 500'030});
    m_List->UpdateRecyclerView(Units(Range(0, 10'000), 1), true);
    EXPECT_EQ(Rows().front()->drawn.count, 0);
    m_View->MoveBy({0, 100});
    EXPECT_EQ(Rows().back()->drawn.count, 1) << "a row that scrolls in has the new record";

    const float y = Rows().front()->Node().WorldPosition().y;
    m_List->UpdateRecyclerView(Units(Range(0, 12'000), 2), true);
    EXPECT_EQ(Shown(), Range(5001, 5007));
    EXPECT_EQ(Rows().front()->drawn.count, 2);
    EXPECT_EQ(Rows().front()->Node().WorldPosition().y, y);

    m_List->UpdateRecyclerViewData(Rows()[1], MakePtr<Unit>(5002, 3));
    EXPECT_EQ(Rows()[1]->drawn.count, 3);
    m_View->MoveBy({0, 2000});
    m_View->MoveBy({0, -2000});
    EXPECT_EQ(Rows()[1]->drawn.count, 3);

    m_List->UpdateRecyclerView(Units(Range(0, 50)), true);
    EXPECT_EQ(Shown(), Range(44, 50)) << "the place is gone, so the end shows";
    m_List->UpdateRecyclerView(Units({7, 8}), true);
    EXPECT_THAT(Shown(), ElementsAre(7, 8));
    EXPECT_NEAR(Rows().front()->Node().WorldPosition().y, 265 - 50, 0.1) << "what fits stands at the top";
}

TEST_F(RecyclerViewTest, AnEmptyListSaysSoAndStartsAtTheTopWhenItFillsAgain)
{
    Fill(Range(0, 50));
    m_View->SetAmount(1);
    m_List->UpdateRecyclerView(Units({}), false);
    Step();
    EXPECT_EQ(m_Player.Read("EmptyMessageUI"), "Nobody");
    EXPECT_FALSE(m_Player.Sees("ScrollBar"));
    EXPECT_THAT(Rows(), IsEmpty());

    m_List->UpdateRecyclerView(Units(Range(0, 50)), false);
    EXPECT_EQ(Shown(), Range(0, 6));
    EXPECT_FALSE(m_Player.Sees("EmptyMessageUI"));
}

TEST_F(RecyclerViewTest, RowsComeInOneAfterAnotherWhileTheGameStandsStill)
{
    App().Time().SetScale(0);
    Fill({0, 1, 2}, true);
    EXPECT_THAT(Alphas(), ElementsAre(0, 0, 0));
    App().StepFor(0.15f);
    EXPECT_THAT(Alphas(), ElementsAre(testing::Gt(Alphas()[1]), testing::Gt(0), 0));
    App().StepFor(0.4f);

    m_List->UpdateRecyclerView(Units({0, 1, 2, 3}), false);
    EXPECT_THAT(Alphas(), ElementsAre(1, 1, 1, 0));

    // Rows that are reused while their entrance is playing are fully shown at once.
    Fill(Range(0, 50), true);
    App().StepFor(0.1f);
    m_View->SetAmount(1);
    Step();
    EXPECT_THAT(Alphas(), testing::Each(1));
    EXPECT_THAT(OfRows([](PlainRow& row) { return row.Node().Scale().x; }), testing::Each(1));
}

TEST_F(RecyclerViewTest, AnotherFillMayBringOtherClassesAlsoWhileHidden)
{
    struct WordRow : RecyclerRow<std::string>
    {
        void SetUIData() override { m_BGSprite->Node().SetName(prefix + *m_Data); }
        std::string prefix;
    };
    Fill(Range(0, 50));
    m_View->SetAmount(1);
    m_Root->SetActive(false);
    const std::vector<Ptr<std::string>> words = {MakePtr<std::string>("one"), MakePtr<std::string>("two")};
    m_List->SetRecyclerView<WordRow>(m_Panel, m_Panel->Find("Row"), words, [](WordRow& row) { row.prefix = "Word_"; });
    m_List->UpdateRecyclerView(std::vector<Ptr<std::string>>{words[1], MakePtr<std::string>("one")}, false);
    m_Root->SetActive(true);
    EXPECT_EQ(PoolSize(), 0u);
    EXPECT_TRUE(m_Panel->Find("Row0/Word_two") && m_Panel->Find("Row1/Word_one"));
    EXPECT_THROW(m_List->UpdateRecyclerView(Units({1}), false), std::logic_error);

    // After its rows have been destroyed from outside, the list can be filled again.
    DestroyChildren(m_Panel);
    EXPECT_FALSE(m_List->IsListLoaded());
    m_View->MoveBy({0, 300});
    Fill({4});
    EXPECT_THAT(Shown(), ElementsAre(4));

    Destroy(m_Root);
    EXPECT_NO_THROW(m_List->UpdateRecyclerView(Units({1}), false)) << "a reply may come after the popup has gone";
}

TEST_F(RecyclerViewTest, ARowFitsItsWidth)
{
    const Ref<SceneObject> holder = Build(R"(<object name="Holder"><use template="Popup/Common/CommonItemRowUI">
                                               <sprite name="ShadowBGSprite" size="10 90"/>
                                               <object name="Anchor_M" at="33 0"/>
                                             </use></object>)");
    const Ref<SceneObject> object = holder->Child(0);
    const Ref<PlainRow> row = object->Add<PlainRow>();
    row->m_Data = MakePtr<Unit>();
    row->m_StretchXWidth = 600;
    row->m_MarginOffset = 15;
    object->SetActive(true);
    EXPECT_EQ(object->Find<Sprite>("BGSprite")->Size(), (Vec2{562, 134}));
    EXPECT_EQ(object->Find<Sprite>("ShadowBGSprite")->Size(), (Vec2{570, 90}));
    for (const auto& [path, x] : {std::pair{"Anchor_L/Offset", 20}, {"Anchor_M", 333}, {"Anchor_R/Offset", 580}})
        EXPECT_EQ(object->Find(path)->WorldPosition().x, x) << path;

    const Ref<SceneObject> place = object->Find("Anchor_M/Offset");
    PlainRow::SetIconTextUI(place, GLEnum::PopupIconType::Guild, Caption::Close);
    PlainRow::SetIconTextUI(place, GLEnum::PopupIconType::Hero, Caption::OK);
    EXPECT_EQ(place->ChildCount(), 1u);
    EXPECT_EQ(m_Player.Read("CommonIconTextUI"), "OK");
    EXPECT_EQ(place->InChildren<PopupCommonIconTextUI>()->m_Align, PopupCommonIconTextUI::Align::Center);
}
} // namespace
